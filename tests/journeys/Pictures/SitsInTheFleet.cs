using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Small pictures of every cab from its driver's seat, for a look at all of them at once.</summary>
public sealed class SitsInTheFleet : Journey
{
    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (640, 400);

    protected override void Play()
    {
        TakeTheSeat();
        KrMachine.MachineID? last = null;
        foreach (string name in Vehicles)
        {
            var id = Enum.Parse<KrMachine.MachineID>(name);
            KrMachine machine = SitInParked(id);
            if (last is { } seen)
                KrMachineManager.Instance.UnloadMachine(seen, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
            last = id;
            LookOut(machine);
        }
    }

    /// <summary>Sits down in a machine that stands in the yard.</summary>
    private KrMachine SitInParked(KrMachine.MachineID id)
    {
        Vector3 place = Yard.Middle + new Vector3(62, 0.1f, 12);
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, place);
        Step();
        KrMachine machine = SitIn(id);
        machine.SetObject(place, Turn.Euler(0, -90, 0), SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        return machine;
    }

    /// <summary>Some machines have a seat for the road and one for the work.</summary>
    private void LookOut(KrMachine machine)
    {
        foreach (KrMachineState state in new[] { KrMachineState.Drive, KrMachineState.Function1, KrMachineState.Function2 })
        {
            KrCameraTarget? seat = KrCameraManager.GetCameraTargets(state).OfType<KrCameraTargetInterieur>().FirstOrDefault();
            if (!seat) continue;
            machine.SetMachineState(state);
            KrCameraManager.SetCameraTarget(seat, clearCurrentSelected: true);
            Pass(1.5f);
            PictureSettings.Apply(QualityOr(PictureLevel.High));
            PictureWithoutDisplay($"{machine.data.machineID} {state}");
        }
    }
}
