using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Game.Tests;

public sealed class LessonTests : MissionsFixture
{
    private static KrMissionMetaData Lesson(string id, KrMachine.MachineID machine) => new()
    {
        missionID = id,
        missionType = KrMissionType.Tutorial,
        tutorialMachines = [Ostrin_E49_Excavator, Kobbin_E05_CompactExcavator],
        selectedMachine = machine,
    };

    /// <summary>The catalogue has a record for each machine that a lesson explains.</summary>
    [Fact]
    public void A_lesson_for_several_machines_is_offered_once()
    {
        KrMissionMetaData big = Lesson("Digging", Ostrin_E49_Excavator), small = Lesson("Digging", Kobbin_E05_CompactExcavator),
            other = Lesson("Loading", Undefined);
        Assert.Equal([big, other], MissionFacts.WithoutSiblings([big, small, other]));
        KrMissionManager.Instance.missionMetaData = [big, small, other];
        Assert.Equal([big, small], MissionFacts.FindSiblings(small));
        Assert.Empty(MissionFacts.FindSiblings(other));
    }

    /// <summary>A paver came full and was emptied for money, because the lesson had begun with another machine.</summary>
    [Fact]
    public void What_any_of_its_machines_holds_belongs_to_the_lesson()
    {
        KrMissionMetaData lesson = Lesson("Digging", Ostrin_E49_Excavator);
        Assert.True(lesson.IsTutorialOf(Kobbin_E05_CompactExcavator));
        Assert.False(lesson.IsTutorialOf(Ostrin_W50_WheelLoader));
    }
}
