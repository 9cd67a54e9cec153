using System.Numerics;

namespace Kr.Engine;

// In a world whose ground comes and goes, bodies must not fall where there is none.
public static partial class Physics
{
    private static readonly HashSet<Body> held = [];

    /// <summary>
    /// Tells whether the ground at a place has still to come. Bodies there stay where they are; null where all ground is there.
    /// </summary>
    public static Func<Vector3, bool>? LacksGround { get; set; }

    /// <summary>To be called when ground has come: bodies that were held look whether it was theirs.</summary>
    public static void ReleaseHeldBodies()
    {
        foreach (Body body in held)
            if (body) body.WakeUp();
        held.Clear();
    }

    private static void HoldBodiesWithoutGround()
    {
        if (LacksGround is null) return;
        foreach (Body body in bodies)
        {
            if (body.IsKinematic || !body.IsAwake || !LacksGround(body.Transform.Position)) continue;
            body.HoldBack(0);
            held.Add(body);
        }
        // Only now: one that sleeps sends all that touch it to sleep, too, and those have to be held back before.
        foreach (Body body in held)
            if (body && body.IsAwake) body.Sleep();
    }
}
