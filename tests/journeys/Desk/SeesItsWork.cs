using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>From the view that each machine begins with, its driver sees the ground before it, and its bucket at work.</summary>
public sealed class SeesItsWork : Journey
{
    private const float Ahead = 10;

    public override bool IsLong => IsAboutASibling;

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
        KrMachineComponent? bucket = Array.Find(machine.machineComponents, IsDiggerAtWork);
        if (bucket) Dig(machine, bucket);
        Hold(KeyCode.W, 3);
        Picture("drives");
        CheckGroundAhead(machine, "while it drives");
    }

    private static bool IsDiggerAtWork(KrMachineComponent part) =>
        part is KrDiggingComponent && part.machineState.HasFlag(KrMachineState.Function1);

    /// <summary>Reaches down to the ground, further out and close to the machine.</summary>
    private void Dig(KrMachine machine, KrMachineComponent bucket)
    {
        machine.SetMachineState(KrMachineState.Function1);
        Pass(1);
        Hold(KeyCode.W, 1.5f); // some drive with their arm folded
        Hold(KeyCode.DownArrow, 2);
        Picture("reaches down");
        CheckTool(bucket, "further out");
        Hold(KeyCode.S, 1.5f);
        Picture("pulls in");
        CheckTool(bucket, "close to the machine");
        machine.SetMachineState(KrMachineState.Drive);
        Pass(1);
    }

    private static void CheckTool(KrMachineComponent bucket, string where)
    {
        Vector3 place = bucket.Get<Body>()!.WorldCenterOfMass, seen = Camera.Main!.WorldToView(place);
        Check(seen is { X: > 0.1f and < 0.9f, Y: > 0.2f and < 0.9f }, $"{where}, the bucket is in the picture ({seen})");
        bool isHit = Physics.Linecast(Camera.Main.Transform.Position, place, out RayHit hit, ~0, TriggerQuery.Ignore);
        Body? hider = isHit ? hit.Collider.Body : null;
        Check(!hider || hider!.Object.Name is "Boom" or "Stick" or "Bucket", $"{where}, nothing hides the bucket ({hider})");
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
