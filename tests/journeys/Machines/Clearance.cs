using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Notices when one part of a machine goes through another that it is not hinged to.</summary>
internal sealed class Clearance
{
    /// <summary>Metres by which the boxes, which are larger than the steel, may overlap.</summary>
    private const float Allowed = 0.22f;

    private readonly List<(BoxCollider A, BoxCollider B)> pairs = [];

    public Clearance(KrMachine machine)
    {
        BoxCollider[] boxes = [.. machine.Object.GetAllInChildren<BoxCollider>().Where(static box => !box.IsTrigger && box.Enabled)];
        for (int i = 0; i < boxes.Length; i++)
            for (int j = i + 1; j < boxes.Length; j++)
                if (CanMeet(machine, boxes[i], boxes[j])) pairs.Add((boxes[i], boxes[j]));
    }

    /// <summary>Boxes that overlap at rest say nothing.</summary>
    private static bool CanMeet(KrMachine machine, BoxCollider a, BoxCollider b) =>
        AreApart(a, b) && !IsArmOverFoot(machine, a, b) && Overlap(a, b) < Allowed / 2;

    /// <summary>They belong to bodies that neither carry each other nor hang on the same one.</summary>
    private static bool AreApart(BoxCollider a, BoxCollider b)
    {
        Body? one = a.Object.GetInParents<Body>(), two = b.Object.GetInParents<Body>();
        return one && two && one != two && CarrierOf(one) != two && CarrierOf(two) != one;
    }

    /// <summary>
    /// Whoever digs can hit his own tracks: no stop keeps a real arm from that either, as it has to reach below them in a pit.
    /// </summary>
    private static bool IsArmOverFoot(KrMachine machine, BoxCollider a, BoxCollider b) =>
        IsOnArm(a) && IsOnMain(machine, b) || IsOnArm(b) && IsOnMain(machine, a);

    private static bool IsOnArm(BoxCollider box) =>
        box.Object.GetInParents<KrMovementComponent>() is { } part && part.machineState == KrMachineState.Function1;

    private static bool IsOnMain(KrMachine machine, BoxCollider box) =>
        box.Object.GetInParents<Body>()!.Transform == machine.MainTransform
            || box.Object.GetInParents<KrMovementComponent>() is { } leg && leg.isStabilizer;

    private static Body? CarrierOf(Body body) => body.Get<ConfigurableJoint>() is { } joint ? joint.ConnectedBody : null;

    public void Check(string moved)
    {
        foreach (var (a, b) in pairs)
            if (Overlap(a, b) is var metres && metres > Allowed)
                throw new JourneyException($"not so: {moved} moves, and {a.Object.Name} goes {metres:0.00} m into {b.Object.Name}");
    }

    /// <summary>The least way by which the boxes would have to part; below 0 when they don't touch.</summary>
    private static float Overlap(BoxCollider a, BoxCollider b)
    {
        Span<Vector3> sides = [a.Transform.Right, a.Transform.Up, a.Transform.Forward, b.Transform.Right, b.Transform.Up,
            b.Transform.Forward];
        Vector3 way = b.Transform.ToWorldPoint(b.Center) - a.Transform.ToWorldPoint(a.Center);
        float least = float.MaxValue;
        for (int i = 0; i < 15 && least > 0; i++)
        {
            Vector3 axis = i < 6 ? sides[i] : Vector3.Cross(sides[(i - 6) / 3], sides[3 + (i - 6) % 3]);
            if (axis.LengthSquared() < 0.01f) continue;
            axis = Vector3.Normalize(axis);
            least = MathF.Min(least, Reach(a, sides[..3], axis) + Reach(b, sides[3..], axis) - MathF.Abs(Vector3.Dot(way, axis)));
        }
        return least;
    }

    private static float Reach(BoxCollider box, ReadOnlySpan<Vector3> sides, Vector3 axis) =>
        MathF.Abs(Vector3.Dot(sides[0], axis)) * box.Size.X / 2
        + MathF.Abs(Vector3.Dot(sides[1], axis)) * box.Size.Y / 2 + MathF.Abs(Vector3.Dot(sides[2], axis)) * box.Size.Z / 2;
}
