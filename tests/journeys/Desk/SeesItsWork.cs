using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>From the view that each machine begins with, its driver sees the ground before it, and its bucket at work.</summary>
public sealed class SeesItsWork : Journey
{
    /// <summary>Metres before the front end: while a machine works there, and while it only comes there.</summary>
    private const float AtItsTool = 6, OnItsWay = 18;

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
        CheckGroundAhead(machine, OnItsWay, "on its stand");
        KrMachineComponent? bucket = Array.Find(machine.machineComponents, IsDiggerAtWork);
        if (bucket) Dig(machine, bucket);
        bool isToolAhead = Array.Exists(machine.machineComponents, IsToolAhead);
        if (isToolAhead) Hold(KeyCode.DownArrow, 1);
        Hold(KeyCode.W, 3);
        Picture("drives");
        CheckGroundAhead(machine, isToolAhead ? AtItsTool : OnItsWay, "while it drives");
        KrMachineComponent? tool = Array.Find(machine.machineComponents, IsToolAhead);
        if (tool) CheckToolAhead(tool!);
        if (tool is KrFlattenComponent blade) LookFromTheSides(machine, blade);
    }

    /// <summary>A small loader's bucket was hidden by its cab all the time.</summary>
    private void CheckToolAhead(KrMachineComponent tool)
    {
        const float Enough = 0.45f;
        float seen = ShareSeen(tool.Get<MeshRenderer>() ? tool.Object : tool.Object.Parent!);
        Console.WriteLine($"{Case}: {seen:0%} of its tool is seen");
        Check(seen > Enough, $"the tool is seen from behind the cab, not {seen:0%} of it");
    }

    /// <summary>Whoever has turned the view goes on pushing, and no panel covers what he pushes next.</summary>
    private void LookFromTheSides(KrMachine machine, KrFlattenComponent blade)
    {
        const float BeforeBlade = 5;
        foreach (float way in (ReadOnlySpan<float>)[0.2f, -0.45f])
        {
            Vector2 middle = 0.5f * Display.Size;
            Drag(middle, middle + way * Display.Width * Vector2.UnitX);
            Hold(KeyCode.W, 3);
            Picture($"turned {way}");
            Vector3 seen = Camera.Main!.WorldToView(blade.Transform.Position + BeforeBlade * machine.MainTransform!.Forward);
            bool isCovered = KrUIHUDController.Covers(new Vector2(seen.X, seen.Y) * Display.Size);
            Check(seen is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 } && !isCovered, $"the ground before the blade is seen ({seen})");
        }
    }

    private static bool IsToolAhead(KrMachineComponent part) => part.machineState.HasFlag(KrMachineState.Drive)
        && part is KrDiggingComponent or KrFlattenComponent { holdsLevel: true } or KrCargoForkLiftComponent;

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
        Hold(KeyCode.S, 1); // longer, and the feet of a small machine would stand before it
        Picture("pulls in");
        CheckTool(bucket, "close to the machine");
        machine.SetMachineState(KrMachineState.Drive);
        Pass(1);
    }

    private static void CheckTool(KrMachineComponent bucket, string where)
    {
        Vector3 place = bucket.Get<MeshRenderer>()!.WorldBounds.Center, seen = Camera.Main!.WorldToView(place);
        Check(seen is { X: > 0.1f and < 0.9f, Y: > 0.2f and < 0.9f }, $"{where}, the bucket is in the picture ({seen})");
        bool isHit = Physics.Linecast(Camera.Main.Transform.Position, place, out RayHit hit, ~0, TriggerQuery.Ignore);
        Body? hider = isHit ? hit.Collider.Body : null;
        Check(!hider || hider!.Object.Name is "Boom" or "Stick" or "Coupler" or "Bucket", $"{where}, nothing hides the bucket ({hider})");
    }

    /// <summary>A folded arm or a belt may stand before a part of the way, but not before most of it.</summary>
    private static void CheckGroundAhead(KrMachine machine, float away, string when)
    {
        BoxCollider box = machine.machineTrigger!;
        Transform main = machine.MainTransform!;
        int seen = 0;
        for (int side = -2; side <= 2; side++)
        {
            Vector3 ahead = box.Center with { Y = 0.3f } + new Vector3(side * box.Size.X / 4, 0, box.Size.Z / 2 + away);
            if (IsInPicture(main.ToWorldPoint(ahead))) seen++;
        }
        Check(seen >= 3, $"{when}, the driver sees the ground ahead (at {seen} of 5 places)");
    }

    private static bool IsInPicture(Vector3 place)
    {
        if (Camera.Main!.WorldToView(place) is not { X: > 0.1f and < 0.9f, Y: > 0.2f and < 0.95f }) return false;
        bool isHit = Physics.Linecast(Camera.Main.Transform.Position, place, out RayHit hit, ~0, TriggerQuery.Ignore);
        return !isHit || !hit.Collider.Body;
    }
}
