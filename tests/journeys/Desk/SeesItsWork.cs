using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>From the view that each machine begins with, its driver sees the ground before it.</summary>
public sealed class SeesItsWork : Journey
{
    private const float Ahead = 10;

    public override IEnumerable<string> Cases => Vehicles;

    protected override void Play()
    {
        TakeTheSeat();
        KrMachine machine = SitInCase();
        machine.SetObject(Yard.Middle + new Vector3(62, 0.1f, 12), Turn.Euler(0, 20, 0), SetObjectParams.ResetStore,
            ResetObjectType.ResetDrive);
        Pass(3);
        Picture("stands");
        CheckGroundAhead(machine, "on its stand");
        Hold(KeyCode.W, 3);
        Picture("drives");
        CheckGroundAhead(machine, "while it drives");
    }

    private static void CheckGroundAhead(KrMachine machine, string when)
    {
        Transform main = machine.MainTransform!;
        float front = machine.machineTrigger!.Center.Z + machine.machineTrigger.Size.Z / 2;
        Vector3 eye = Camera.Main!.Transform.Position, place = main.ToWorldPoint(new Vector3(0, 0.3f, front + Ahead));
        Vector3 seen = Camera.Main.WorldToView(place);
        Check(seen is { X: > 0.1f and < 0.9f, Y: > 0.2f and < 0.95f }, $"{when}, the ground ahead is in the picture ({seen})");
        bool isHidden = Physics.Linecast(eye, place, out RayHit hit, ~0, TriggerQuery.Ignore) && hit.Collider.Body;
        Check(!isHidden, $"{when}, nothing of the machine hides the ground ahead");
    }
}
