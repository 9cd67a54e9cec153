/*
 * Answers for a machine without a drive: its default state is Function1, and setting a brake has
 * no effect. Its transform, centre of mass and body come from stationaryController, which keeps
 * the body kinematic whatever is asked.
 */
namespace Kr.MachineSystem;

/// <summary>A machine that never moves from its place, such as a tower crane.</summary>
public sealed class KrStationary : KrMachine
{
    public KrStationaryController? stationaryController;

    public override KrMachineType MachineType => KrMachineType.Stationary;

    public override KrMachineState DefaultState => KrMachineState.Function1;

    public override bool ForceBrake { get => false; set { } }

    public override bool SmoothBrake { set { } }

    protected override void SetupReferences()
    {
        // Without a controller both references stay as they were, and PrepareMainRigidbody does
        // nothing.
        if (!stationaryController)
        {
            Log.Error("No StationaryController set. Couldn't set up common references!", Object);
            return;
        }
        mainTransform = stationaryController.Transform;
        mainCenterOfMass = stationaryController.centerOfMass;
    }

    protected internal override void PrepareMainRigidbody(bool prepareForManipulation)
    {
        if (stationaryController) stationaryController.PrepareRigidbody(prepareForManipulation);
    }
}
