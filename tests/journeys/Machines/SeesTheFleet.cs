using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Every machine of the yard from all its views, for a look at what the player gets to see.</summary>
public sealed class SeesTheFleet : Journey
{
    public override bool IsLong => true;

    protected override void Play()
    {
        TakeTheSeat();
        foreach (KrMachine machine in Scenes.FindAll<KrVehicle>().ToArray())
        {
            SitIn(machine.data.machineID);
            KrPoint stand = new(machine.GetPosition(), machine.GetRotation());
            machine.SetObject(Yard.Middle + new Vector3(62, 0.1f, 12), Turn.Euler(0, 20, 0), SetObjectParams.ResetStore,
                ResetObjectType.ResetDrive);
            LookThrough(machine, KrMachineState.Drive);
            if (machine.availableStates.HasFlag(KrMachineState.Function1)) LookThrough(machine, KrMachineState.Function1);
            machine.SetObject(stand, SetObjectParams.ResetStore | SetObjectParams.IgnoreCenterOffset, ResetObjectType.ResetDrive);
        }
    }

    private void LookThrough(KrMachine machine, KrMachineState state)
    {
        machine.SetMachineState(state);
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(state).ToArray())
        {
            KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
            Pass(1.5f);
            Picture($"{machine.data.machineID} {state} {view.CameraName}");
        }
    }
}
