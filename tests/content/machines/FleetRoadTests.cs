using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Content.Roads;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Roads;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Content.Tests;

public sealed class FleetRoadTests : FleetFixture
{
    private const float Width = 1.5f, Length = 12, Start = 12;

    private static readonly Vector3 middle = new(5, Ground + RoadTemplates.Rise, Start + Length / 2 + 4);

    public static TheoryData<KrMachine.MachineID> Planers => Those(static machine => machine is Planer);

    public static TheoryData<KrMachine.MachineID> Pavers => Those(static machine => machine is Paver);

    public static TheoryData<KrMachine.MachineID> Rollers => Those(static machine => machine is TandemRoller);

    [Theory, MemberData(nameof(Planers))]
    public void A_planer_mills_a_lane_and_keeps_what_comes_off(KrMachine.MachineID id)
    {
        KrRoadParent road = Lay(KrRoadVertexState.Compacted, KrRoadVertexState.Sand);
        KrRoadPaveComponent tool = Begin(id);
        Assert.Equal(KrMachineCategory.Milling, tool.MachineCategory);
        DriveOver(road, tool);
        Assert.True(road.State > 0.9f, $"{road.State} of the road is milled");
        Assert.InRange(tool.CurrentFillAmount, 0.01, tool.maxBufferFillAmount);
        Assert.Empty(Errors);
    }

    [Theory, MemberData(nameof(Pavers))]
    public void A_paver_lays_as_much_as_its_hopper_loses(KrMachine.MachineID id)
    {
        KrRoadParent road = Lay(KrRoadVertexState.Sand, KrRoadVertexState.Paved);
        KrRoadPaveComponent tool = Begin(id);
        KrBulkCargoComponent hopper = tool.machine.GetInChildren<KrBulkCargoComponent>()!;
        hopper.FillState = 1;
        Seconds(0.5f);
        Assert.Equal(GroundType.ASPHALT_HOT_CARGO, hopper.ContainedMaterial);
        Assert.False(tool.PrerequisitesComplied);
        tool.TogglePrerequisiteComponents();
        Seconds(8);
        Assert.True(tool.PrerequisitesComplied, "the screed is wide");
        DriveOver(road, tool);
        Assert.True(road.State > 0.9f, $"{road.State} of the road is paved");
        float laid = road.CubicVolume * road.State;
        Assert.Equal(laid, 1 - hopper.FillState, laid * 0.01f);

        hopper.FillState = 0;
        if (!tool.PavingActive) tool.TogglePaving(false);
        Seconds(0.5f);
        Assert.False(tool.PavingActive, "an empty paver stops");
        Assert.Empty(Errors);
    }

    [Theory, MemberData(nameof(Rollers))]
    public void A_roller_presses_hot_asphalt_only(KrMachine.MachineID id)
    {
        KrRoadParent road = Lay(KrRoadVertexState.Paved, KrRoadVertexState.Compacted);
        KrRoadPaveComponent tool = Begin(id);
        DriveOver(road, tool);
        Assert.True(road.State > 0.9f, $"{road.State} of the road is rolled");
        road.startState = KrRoadVertexState.Sand;
        road.ResetRoadParent();
        Pedals(-1);
        Seconds(12);
        Pedals(0);
        Assert.Equal(0, road.State);
        Assert.Empty(Errors);
    }

    /// <summary>Whoever had switched the drum on as he was told read that there was no road, which lay right before him.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Only_who_drives_nowhere_is_told_that_there_is_no_road(bool isRoadAhead)
    {
        if (isRoadAhead) Lay(KrRoadVertexState.Compacted, KrRoadVertexState.Sand);
        KrRoadPaveComponent tool = Begin(KrMachine.MachineID.Pelgar_K20_ColdPlaner);
        int told = Listen(() =>
        {
            tool.TogglePaving(skipAutoInput: false);
            Seconds(1);
            Pedals(1);
            Seconds(3);
        });
        Assert.Equal(isRoadAhead ? 1 : 2, told); // that it works now, and perhaps that there is no road
        told = Listen(() =>
        {
            Pedals(-1);
            Seconds(6);
            Pedals(0);
        });
        Assert.Equal(1, told); // a second notice would get lost
    }

    [Theory, InlineData(true, false, true), InlineData(false, false, false), InlineData(true, true, false)]
    public void A_drum_rests_while_its_planer_backs_up_and_goes_on_before_a_road(bool isRoadAhead, bool isSwitchedOff, bool goesOn)
    {
        if (isRoadAhead) Lay(KrRoadVertexState.Compacted, KrRoadVertexState.Sand);
        KrRoadPaveComponent tool = Begin(KrMachine.MachineID.Pelgar_K20_ColdPlaner);
        tool.TogglePaving(skipAutoInput: false);
        Pedals(-1);
        Seconds(3);
        Assert.False(tool.PavingActive);
        for (int i = 0; isSwitchedOff && i < 2; i++) tool.TogglePaving(skipAutoInput: false);
        Pedals(1);
        Seconds(5);
        Pedals(0);
        Assert.Equal(goesOn, tool.PavingActive);
    }

    [Theory, InlineData(-2, -1), InlineData(-0.3f, 0), InlineData(0, 0), InlineData(2, 1)]
    public void A_strip_that_the_track_would_miss_is_known_to_be_on_that_side(float aside, int side)
    {
        KrRoadParent road = Lay(KrRoadVertexState.Compacted, KrRoadVertexState.Sand);
        KrRoadPaveComponent tool = Begin(KrMachine.MachineID.Pelgar_K20_ColdPlaner);
        road.Transform.Position += new Vector3(aside, 0, 0);
        Assert.Equal(side, tool.FindSideOfRest(road));
    }

    /// <summary>How many notices the player gets meanwhile.</summary>
    private static int Listen(Action work)
    {
        int told = 0;
        KrUIWindowController.Requested += Count;
        work();
        KrUIWindowController.Requested -= Count;
        return told;

        void Count(KrUIWindowData window) => told += window is KrUIMessageWindow.KrUIMessageWindowData ? 1 : 0;
    }

    [Fact]
    public void A_roller_switched_on_at_full_speed_slows_down_and_goes_on()
    {
        KrRoadPaveComponent tool = Begin(KrMachine.MachineID.Pelgar_R14_AsphaltCompactor);
        Pedals(1);
        Seconds(4);
        Assert.True(tool.machine.AbsCurrentSpeed > tool.maxSpeedWhilePaving + 2, $"{tool.machine.AbsCurrentSpeed} km/h before");
        tool.TogglePaving(skipAutoInput: false);
        Seconds(5);
        Pedals(0);
        Assert.InRange(tool.machine.AbsCurrentSpeed, tool.maxSpeedWhilePaving * 0.7f, tool.maxSpeedWhilePaving + 1);
    }

    [Theory, InlineData(GroundType.ASPHALT_HOT_CARGO, true), InlineData(GroundType.ASPHALT_OLD_CARGO, false)]
    public void A_truck_tips_hot_asphalt_into_a_hopper_and_nothing_else(GroundType material, bool isTaken)
    {
        const float Load = 3;
        KrBulkCargoComponent hopper = Park(KrMachine.MachineID.Pelgar_F60_AsphaltPaver, new(5, 0, -3.5f))
            .GetInChildren<KrBulkCargoComponent>()!;
        KrMachine truck = Drive(KrMachine.MachineID.DROVIK_VS_AM12_AsphaltDumper);
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        bed.terrain!.SpawnVehicleTerrain(Load, material);
        Seconds(1);
        Push(bed.dumperMovementComponent!.inputAxis, 1);
        Seconds(25);
        Push(bed.dumperMovementComponent.inputAxis, 0);
        Assert.Equal(isTaken ? Load : 0, hopper.CurrentFillAmount, isTaken ? 0.3 : 0);
        Assert.Equal(Load, hopper.CurrentFillAmount + bed.CurrentFillAmount, 0.03);
        Assert.Empty(Errors);
    }

    private static KrRoadParent Lay(KrRoadVertexState start, KrRoadVertexState target)
    {
        SceneObject section = Resources.Create(RoadTemplates.Section(Width, Length), middle)!;
        KrRoadParent road = section.Add<KrRoadParent>(r =>
        {
            r.startState = start;
            r.targetState = target;
        });
        road.InitRoadParent(null);
        return road;
    }

    private static KrRoadPaveComponent Begin(KrMachine.MachineID id)
    {
        Pedals(0);
        KrMachine machine = Drive(id);
        Seconds(1);
        return machine.GetInChildren<KrRoadPaveComponent>()!;
    }

    private static void DriveOver(KrRoadParent road, KrRoadPaveComponent tool)
    {
        if (!tool.PavingActive) tool.TogglePaving(skipAutoInput: false);
        Seconds(1);
        Pedals(1);
        for (int i = 0; i < 35 && road.State < 0.99f && tool.PavingActive; i++) Seconds(1);
        Pedals(0);
    }

    private static void Pedals(float throttle)
    {
        Push("ThrottleAxis", throttle);
        Push("TrackLeft", throttle);
        Push("TrackRight", throttle);
    }
}
