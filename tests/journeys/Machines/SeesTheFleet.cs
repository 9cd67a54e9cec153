using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// A machine from all its views, for a look at what the player gets to see: "./journeys SeesTheFleet/Ostrin_E49_Excavator", or the whole
/// fleet without a name.
/// </summary>
public sealed class SeesTheFleet : Journey
{
    public override bool IsLong => true;

    public override IEnumerable<string> Cases => Vehicles;

    protected override void Play()
    {
        TakeTheSeat();
        KrMachine machine = SitInCase();
        machine.SetObject(Yard.Middle + new Vector3(62, 0.1f, 12), Turn.Euler(0, 20, 0), SetObjectParams.ResetStore,
            ResetObjectType.ResetDrive);
        LookThrough(machine, KrMachineState.Drive);
        if (machine.availableStates.HasFlag(KrMachineState.Function1)) LookThrough(machine, KrMachineState.Function1);
    }

    private void LookThrough(KrMachine machine, KrMachineState state)
    {
        machine.SetMachineState(state);
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(state).ToArray())
        {
            KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
            Pass(1.5f);
            Picture($"{state} {view.CameraName}");
        }
    }
}
