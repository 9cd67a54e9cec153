using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>A mission is given up, or a part of it begins anew, over several frames, and the player can quit in each of them.</summary>
public sealed class GivingUpTests : MissionsFixture
{
    private const int Longest = 100;

    private readonly KrMission mission;

    public GivingUpTests()
    {
        KrManagerBase.managerList = [KrMissionManager.Instance];
        KrMachineManager.Instance.machineHandler.currentMachine = new SceneObject("machine").Add<KrVehicle>();
        KrAdministration.Instance.skipProfileAutoSave = false;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        mission = Create([Task(1000)], [Task(500)], [Task(500)]);
        Start(mission);
        Frames(mission, 12);
        TasksOf(mission, 0)[0].Done = 1;
        Frames(mission, 12);
    }

    /// <summary>The next start found the second part done, and nobody had paid for it.</summary>
    [Fact]
    public void Whoever_quits_meanwhile_finds_the_mission_as_it_was()
    {
        Profile.AdjustPlayerMoney(-7); // since the last save
        int money = Profile.PlayerMoney;
        BeginToGiveUp(mission);
        int frames = 0;
        for (; mission && frames < Longest; frames++)
        {
            KrMissionPersistence saved = Save();
            Assert.Equal((true, 1), (saved.isActiveMission, saved.activeSubmissionIndex));
            Assert.Equal([KrSubmissionState.Finished, KrSubmissionState.Active, KrSubmissionState.Inactive],
                saved.submissionRestoreData.Values.Select(static part => part.state));
            Frames(mission, 1);
        }
        Assert.InRange(frames, 2, Longest - 1);
        Assert.False(Save().isActiveMission);
        Assert.Equal(money, Reload().PlayerMoney);
    }

    [Fact]
    public void The_game_is_saved_again_when_giving_up_fails_halfway()
    {
        SceneObject menu = BeginToGiveUp(mission);
        Frames(mission, 2);
        menu.DestroyNow();
        Profile.AdjustPlayerMoney(-7);
        int money = Profile.PlayerMoney;
        Save();
        Assert.Equal(money, Reload().PlayerMoney);
    }

    /// <summary>A part that begins anew takes some frames, too: pieces that were on their way to the warehouse then were nowhere.</summary>
    [Fact]
    public void Whoever_quits_while_a_part_begins_anew_finds_what_he_had_done()
    {
        const float Half = 0.5f;
        TestTask task = TasksOf(mission, 1)[0];
        (KrSubmissionState, float) Saved()
        {
            KrSubmissionRestoreData part = Save().submissionRestoreData["S1"];
            return (part.state, part.conditionRestoreData[task.UID].progress);
        }
        task.Done = Half;
        Frames(mission, 1);
        mission.RestartCurrentSubmission();
        task.Done = 0;
        int frames = 0;
        for (; mission.ActiveSubmission!.RestartSubmissionRunning && frames < Longest; frames++)
        {
            Assert.Equal((KrSubmissionState.Active, Half), Saved());
            Frames(mission, 1);
        }
        Assert.InRange(frames, 2, Longest - 1);
        Assert.Equal((KrSubmissionState.Active, 0), Saved());
    }

    /// <summary>As the game does when it is left. Tells what the next start would find.</summary>
    private static KrMissionPersistence Save()
    {
        KrAdministration.Instance.SaveProfile(requestCloudSync: false, immediately: true);
        return KrSerializableObjectManager.LoadMissionPersistence();
    }
}
