using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

// Ground that is pushed about.
public sealed partial class MachineHintTests
{
    /// <summary>
    /// The middle of the road was done, earth lay beside it, and "Push" sent him ahead, where nothing was left. Wheels can't turn there:
    /// "Turn" led graders round in circles beside their work.
    /// </summary>
    /// <param name="bank">Metres from the middle of the road to the earth, to the right.</param>
    [Theory]
    [InlineData(BR_Z36_Dozer, 8, KrText.Hint_turnToPush, "LeftRight")]
    [InlineData(BR_Z36_Dozer, -8, KrText.Hint_turnToPush, "LeftLeft")]
    [InlineData(TREVA_G85_MotorGrader, -8, KrText.Hint_lowerBlade)]
    public void Who_has_the_earth_beside_him_is_told_where_to_turn(KrMachine.MachineID id, float bank, KrText hint, params string[] turn)
    {
        machine = Drive(id);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        var middle = new Vector3(12.5f, Ground, 12.5f);
        machine.SetObject(middle, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(1);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(middle, out KrTerrain? cell));
        Heap(cell, middle.X + bank, 0.3f);
        MarkLevel(cell);
        Word told = new BladeCoach(Vector2.Zero).Decide(Mark(middle, half: 10))!.Value;
        Assert.Equal(hint, told.Text);
        Assert.Equal(turn, told.Keys);
    }

    /// <summary>
    /// He was to lower "the blade" to a yellow line, but a loader's edge only works while the bucket is tipped, and shows no such line.
    /// </summary>
    [Theory, InlineData(Ostrin_W50_WheelLoader), InlineData(Kobbin_E05_CompactExcavator)]
    public void Who_comes_to_level_ground_without_a_blade_is_told_to_change_the_machine(KrMachine.MachineID id)
    {
        machine = Drive(id);
        Assert.Equal(KrText.Hint_blade, new BladeCoach(Vector2.Zero).Decide(Mark(machine.GetPosition(), half: 10))?.Text);
    }

    /// <summary>
    /// Nothing was said of the blade's height, which is what matters: a minute and a half of "Turn" and "Push" went by with it in the air.
    /// </summary>
    [Theory, InlineData(1, KrText.Hint_lowerBlade), InlineData(0.25f, KrText.Hint_lowerBlade), InlineData(0.1f, KrText.Hint_push)]
    public void Who_pushes_is_told_how_high_the_blade_has_to_stand(float lift, KrText expected)
    {
        const float FromBlade = 18;
        machine = Drive(BR_Z36_Dozer);
        Heap(PushOnLevelGround(), machine.GetPosition().X, 0.3f, FromBlade);
        machine.GetInChildren<KrFlattenComponent>()!.movementComponent!.MoveToState(lift);
        Seconds(8);
        Assert.Equal(expected, new BladeCoach(Vector2.Zero).Decide(Mark(machine.GetPosition(), half: 10))!.Value.Text);
    }

    /// <summary>"Dig: Dig out the marked area" was all that a player heard who asked what to do with his dozer.</summary>
    [Fact]
    public void Who_asks_what_is_to_be_done_reads_the_parts_name_and_that_a_heap_is_cleared()
    {
        KrMission gorge = Array.Find(AllMissions.Plans, static plan => plan.Id == "EVOI_Gatekeeper_50x50_01")!.Build().Get<KrMission>()!;
        var tasks = new List<KrMissionCondition>();
        gorge.submissions[0].GetAllChildConditions(tasks);
        KrMissionCondition heap = tasks.OfType<KrConditionDigging>().Single();
        Assert.NotEqual("", heap.DescriptionHeader);
        Assert.Equal(gorge.submissions[0].metaData.Header, heap.DescriptionHeader);
        Assert.Equal(KrText.Clearing_description.Translate(), heap.GetDescription());
    }

    /// <summary>The hint named the bulldozer, and the list of machines began with an excavator, whose button was the yellow one.</summary>
    /// <param name="away">Metres to the heap.</param>
    [Theory]
    [InlineData(Kobbin_E05_CompactExcavator, 200, true)]
    [InlineData(Kobbin_E05_CompactExcavator, 5, true)]
    [InlineData(Ostrin_T66_Dumper6x4, 200, true)]
    [InlineData(Ostrin_T66_Dumper6x4, 20, true)]
    [InlineData(Dunmar_E34_Excavator, 200, false)]
    public void What_a_hint_names_for_a_heap_is_what_lists_of_machines_begin_with(KrMachine.MachineID seat, float away, bool isDozerNamed)
    {
        foreach (KrMachine.MachineID id in new[] { Dunmar_E34_Excavator, TREVA_G85_MotorGrader, TREVA_Z20_Dozer, seat }.Distinct())
            KrMachineManager.Instance.ActiveMachineData.Add(Own(id));
        machine = Drive(seat);
        KrMission gorge = Array.Find(AllMissions.Plans, static plan => plan.Id == "EVOI_Gatekeeper_50x50_01")!.Build().Get<KrMission>()!;
        gorge.Transform.Position = machine.GetPosition() + new Vector3(0, 0, away);
        var tasks = new List<KrMissionCondition>();
        gorge.submissions[0].GetAllChildConditions(tasks);
        KrMissionCondition heap = tasks.OfType<KrConditionDigging>().Single();
        KrActionCoach coach = heap.initActions.OfType<KrActionCoach>().Single();

        Word due = coach.Next(heap)!.Value;
        Assert.Equal(isDozerNamed, due.Text == KrText.Hint_changeTo);
        Assert.Equal(isDozerNamed ? TREVA_Z20_Dozer : null, coach.findMachine!(heap)?.machineID);
        if (isDozerNamed) Assert.Equal(KrTextManager.GetTranslation(TREVA_Z20_Dozer), due.Name);
    }

    /// <summary>"Push the earth" stood over "Something is in the way. Drive away from it", and named the other key.</summary>
    /// <param name="way">1 ahead, -1 back.</param>
    /// <param name="aside">Metres to the site. In the yard he was told to back up for the next push, too.</param>
    [Theory, InlineData(1, KrText.Hint_nextPush), InlineData(-1, KrText.Hint_rest), InlineData(1, KrText.Hint_nextPush, 900)]
    public void Who_is_held_by_something_is_told_to_get_away_from_it_and_nothing_else(int way, KrText expected, float aside = 0)
    {
        const float ToWall = 6;
        machine = Drive(BR_Z36_Dozer);
        if (way < 0) PushOnLevelGround();
        Vector3 marked = machine.GetPosition() + new Vector3(aside, 0, way > 0 ? 3 * ToWall : -ToWall / 2);
        KrMissionCondition task = Mark(marked, half: 3);
        PutBox(machine.GetPosition() + new Vector3(0, 1, way * ToWall), new(8, 2, 0.5f));
        var coach = new BladeCoach(Vector2.Zero);
        foreach (string track in new[] { "TrackLeft", "TrackRight" }) Push(track, way);
        var told = new HashSet<KrText>();
        for (int i = 0; i < 80; i++)
        {
            Seconds(0.1f);
            bool isHeld = machine.machineController!.IsStuck && machine.machineController.IsBarred;
            KrText next = coach.Decide(task)!.Value.Text;
            if (isHeld) told.Add(next);
        }
        Assert.Equal([expected], told);
    }

    /// <summary>Nothing is left there to be pushed.</summary>
    private KrTerrain PushOnLevelGround()
    {
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        machine.SetObject(new(12.5f, Ground, 12.5f), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(1);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(machine.GetPosition(), out KrTerrain? cell));
        MarkLevel(cell);
        LowerBlade();
        return cell;
    }

    /// <summary>Whatever lies higher is to be pushed away.</summary>
    private static void MarkLevel(KrTerrain cell)
    {
        cell.SetPlanarMinHeight(0, recalculateCondition: false);
        cell.SetConditionIndices([.. Enumerable.Range(0, 128 * 128)], TerrainConditionType.FLATTEN, TerrainDataState.NONE,
            GroundType.NONE, showIndicator: false, restoredProgress: 0);
    }

    /// <summary>Before it is down, he is told that.</summary>
    private void LowerBlade()
    {
        KrFlattenComponent blade = machine.GetInChildren<KrFlattenComponent>()!;
        for (float state = blade.movementComponent!.state; blade.HeightOverGoal > 0; state -= 0.05f)
        {
            Assert.True(state > 0, "the blade comes down");
            blade.movementComponent.MoveToState(state);
            Seconds(0.5f);
        }
    }

    /// <summary>A bank along the road, three metres wide.</summary>
    /// <param name="from">Metres along the road at which it begins.</param>
    private static void Heap(KrTerrain cell, float middle, float height, float from = 0)
    {
        const float Half = 1.5f, Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        int first = (int)(from / Texel);
        for (float x = middle - Half; x < middle + Half; x += Texel)
            for (int z = first; z < 128; z++) cell.SetHeightDeltaAtTextureIndex((int)(x / Texel), z, height, GroundType.SOIL, true);
    }
}
