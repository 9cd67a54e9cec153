using Kr.Content.Sounds;
using Kr.Roads;
using Kr.UI;

namespace Kr.Content.Machines;

// How planers mill a road and load a truck that drives in front of them. Masses and forces are those of one of 21 tonnes.
internal abstract partial class Planer
{
    private const float UsualTonnes = 21;

    /// <summary>Degrees of the conveyor: lowest, on the road and highest, and how far it swings to each side.</summary>
    private const float LowestConveyor = 8, RestOfConveyor = 21, HighestConveyor = 30, ConveyorSwing = 40;

    private const float BeltWidth = 0.57f;

    /// <summary>Metres by which the drum goes down to work.</summary>
    private const float DrumWay = 0.12f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.ColdPlaner;

    public override float SpeedAfterThreeSeconds => 4;

    internal override EngineKind? Engine => EngineSounds.Dozer;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 17.5f);
        KrTrackController tracks = rig.AddFourTracks(chassis);
        tracks.normalSpeed = 11;

        rig.AddBody("MillBox", KrLayer.M_CompIgnore, 2.2f);
        KrMovementComponent box = rig.Slides("MillBox", 10, -Vector3.UnitY, DrumWay, part =>
        {
            part.MovesByItself();
            part.machineState = KrMachineState.Active;
            part.maxSpeed = 0.2f;
            part.ignoreRetractionState = true;
        });
        AddConveyor(rig, out KrConveyorBelt belt);
        rig.AddRoadTool(KrRoadVertexState.Sand, 11, tool =>
        {
            tool.maxSpeedWhilePaving = 6;
            tool.conveyorBelt = belt;
            tool.conveyorBeltFake = rig.AddRubber(belt, BeltWidth);
            tool.autoToggleComponents = [box];
            tool.helixDrill = rig["MillDrum"].Transform;
            tool.dustOnlyWhenPaving = true;
        });
        rig.LookAtTool();
        rig.AddViews(chassis, 13).longWayBack = Views.LongerThanALane;
        return rig.Finish<KrVehicle>(KrMachineDriveType.Track, chassis);
    }

    /// <summary>The driver aims it at the truck's bed while he drives.</summary>
    private static void AddConveyor(Rigging rig, out KrConveyorBelt belt)
    {
        rig.AddBody("ConveyorFoot", KrLayer.M_CompIgnore, 1);
        rig.Swings("ConveyorFoot", 20, part =>
        {
            part.Bucket();
            part.iconType = KrUIVirtualInput.IconType.Swing_Left_Right;
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.25f;
            part.ignoreRetractionState = true;
        }, ConveyorSwing, ConveyorSwing);
        rig.AddBody("Conveyor", KrLayer.M_Comp, 0.6f);
        rig.Tips("Conveyor", 30, LowestConveyor, HighestConveyor, part =>
        {
            part.LiftWhileDriving();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.12f;
            part.ignoreRetractionState = true;
        });
        belt = rig.AddConveyor(BeltWidth - 0.07f);
    }
}
