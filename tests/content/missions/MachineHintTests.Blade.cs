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
    /// He was told to push on with the marked ground beside him. In a wheel loader, "Turn: D" turned nothing but the wheels.
    /// </summary>
    [Theory]
    [InlineData(BR_Z36_Dozer, 0)]
    [InlineData(BR_Z36_Dozer, 12, "LeftRight")]
    [InlineData(BR_Z36_Dozer, -12, "LeftLeft")]
    [InlineData(TREVA_G85_MotorGrader, -12, "Accelerate", "LeftLeft")]
    [InlineData(Ostrin_W50_WheelLoader, 12, "Accelerate", "LeftRight")]
    public void Who_has_the_marked_ground_beside_him_is_told_where_to_turn(KrMachine.MachineID id, float aside, params string[] keys)
    {
        const float Half = 4;
        machine = Drive(id);
        KrMissionCondition task = Mark(machine.MainTransform!.ToWorldPoint(new(aside, 0, 8)), Half);
        var coach = new BladeCoach(Vector2.Zero);
        Word told = coach.Decide(task)!.Value;
        Assert.Equal(keys.Length > 0, told.Text == KrText.Hint_turnToMarks);
        if (keys.Length == 0) return;
        Assert.Equal(keys, told.Keys);
        machine.MainTransform.Rotation *= Turn.Euler(0, 55 * MathF.Sign(aside), 0);
        Assert.NotEqual(KrText.Hint_turnToMarks, coach.Decide(task)!.Value.Text); // he has turned there
    }

    /// <summary>
    /// The middle of the road was done, earth lay to the left and right of it, and "Push" sent him ahead, where nothing was left.
    /// </summary>
    /// <param name="bank">Metres from the middle of the road to the more of it, to the right.</param>
    [Theory, InlineData(8, "LeftRight"), InlineData(-8, "LeftLeft"), InlineData(4.5f, "LeftRight"), InlineData(-4.5f, "LeftLeft")]
    public void Who_has_pushed_the_earth_before_him_away_is_told_where_more_is_left(float bank, string key)
    {
        const float Half = 10;
        machine = Drive(BR_Z36_Dozer);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        var middle = new Vector3(12.5f, Ground, 12.5f);
        machine.SetObject(middle - new Vector3(0, 0, 4), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(1);
        KrMissionCondition task = Mark(middle, Half);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(middle, out KrTerrain? cell));
        Heap(cell, middle.X - bank, 0.2f);
        Heap(cell, middle.X + bank, 0.3f);
        MarkLevel(cell);
        LowerBlade();
        var coach = new BladeCoach(Vector2.Zero);
        Assert.Equal((KrText.Hint_turnToMarks, ControlIcons.TagOf(key)), Told());

        // He turns there a little at a time, and sways as he does: each thing is said once.
        var told = new List<(KrText, string)>();
        for (int degrees = 0; degrees <= 30; degrees += 2)
            foreach (int sway in new[] { 2, -2 })
            {
                machine.MainTransform!.Rotation = Turn.Euler(0, MathF.Sign(bank) * (degrees + sway), 0);
                if (told.Count == 0 || told[^1] != Told()) told.Add(Told());
            }
        Assert.Equal([(KrText.Hint_turnToMarks, ControlIcons.TagOf(key)), (KrText.Hint_push, "")], told);

        (KrText, string) Told()
        {
            Word next = coach.Decide(task)!.Value;
            return (next.Text, next.Detail);
        }
    }

    /// <summary>The hint named the bulldozer, and the list of machines began with an excavator, whose button was the yellow one.</summary>
    /// <param name="away">Metres to the heap.</param>
    [Theory]
    [InlineData(Kobbin_E05_CompactExcavator, 200, true)]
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
        Assert.Equal(isDozerNamed, due.Text == KrText.Hint_blade);
        Assert.Equal(isDozerNamed ? TREVA_Z20_Dozer : null, coach.findMachine!(heap)?.machineID);
        if (isDozerNamed) Assert.Equal(KrTextManager.GetTranslation(TREVA_Z20_Dozer), due.Name);
    }

    /// <summary>"Push the earth" stood over "Something is in the way. Drive away from it", and named the other key.</summary>
    /// <param name="way">1 ahead, -1 back.</param>
    /// <param name="aside">Metres to the site. In the yard he was told to back up for the next push, too.</param>
    [Theory, InlineData(1, KrText.Hint_nextPush), InlineData(-1, KrText.Hint_push), InlineData(1, KrText.Hint_toHole, 900)]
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

    /// <summary>He stood before his heap for a minute, with the rest beside him, and nobody said what was next.</summary>
    [Fact]
    public void Who_stops_with_a_heap_before_his_blade_is_shown_the_rest()
    {
        const float Half = 2;
        machine = Drive(BR_Z36_Dozer);
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        var start = new Vector3(8, Ground, 8);
        machine.SetObject(start, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(1);
        KrMissionCondition task = Mark(start + new Vector3(8, 0, 8), Half);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(start, out KrTerrain? cell));
        KrFlattenComponent blade = machine.GetInChildren<KrFlattenComponent>()!;
        Heap(cell, start.X, 1, from: blade.Transform.Position.Z + 0.2f);
        Heap(cell, start.X + 8, 0.3f);
        MarkLevel(cell);
        LowerBlade();
        var coach = new BladeCoach(Vector2.Zero);
        Word next = default;
        for (int i = 0; i < 10; i++)
        {
            next = coach.Decide(task)!.Value;
            Seconds(0.25f);
        }
        Assert.True(blade.Load > 0.1f, "a heap lies before the blade");
        Assert.Equal((KrText.Hint_turnToMarks, task.Transform.Position), (next.Text, next.Goal));
    }

    /// <summary>Nothing is left there but to go on.</summary>
    private void PushOnLevelGround()
    {
        KrTerrainManager.Instance.LoadTerrain(0, 0, 0, planar: true, GroundType.SOIL, Ground, fromBackup: false);
        machine.SetObject(new(12.5f, Ground, 12.5f), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Seconds(1);
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(machine.GetPosition(), out KrTerrain? cell));
        MarkLevel(cell);
        LowerBlade();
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
        for (float state = blade.movementComponent!.state; blade.IsRaised; state -= 0.05f)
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
