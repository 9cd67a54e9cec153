namespace Kr.Content.Missions;

/// <summary>Tells before a crane moves whether its boom, or what hangs from it, would meet something on its way.</summary>
internal sealed class SwingRoom(KrMachine crane)
{
    /// <summary>What the crane swings about. It looks where the boom points.</summary>
    public Transform Axis { get; } = crane.transformChains[0].transformChain[0];

    private static readonly List<RayHit> hits = [];

    /// <summary>A line that turns with the crane, such as its boom, would meet something.</summary>
    /// <param name="turn">Radians to the right, or to the left below 0. For 0 the line is looked at where it is.</param>
    public bool IsBarred(Vector3 from, Vector3 to, float turn, KrCargoObject? load)
    {
        const float Step = 0.1f, Thin = 0.05f; // radians, and metres
        int steps = Math.Max(1, (int)MathF.Ceiling(MathF.Abs(turn) / Step));
        for (int i = 1; i <= steps; i++)
            if (Meets(Turned(from, turn * i / steps), Turned(to, turn * i / steps), new(Thin), load)) return true;
        return false;
    }

    /// <summary>Hook or load would meet something at their height while the crane turns and brings them in or out.</summary>
    /// <param name="near">Metres before the goal that aren't looked at.</param>
    /// <param name="half">Of the width.</param>
    /// <param name="meant">The load, or the piece to which the hook comes.</param>
    public bool IsWayBarred(Vector3 from, Vector3 goal, float near, float turn, float half, KrCargoObject? meant)
    {
        const float Step = 1.5f, Height = 0.4f; // metres
        float start = KrUtil.Distance2d(Axis.Position, from), end = KrUtil.Distance2d(Axis.Position, goal);
        int steps = 1 + (int)((MathF.Abs(turn) * start + MathF.Abs(end - start)) / Step);
        Vector3 last = from;
        for (int i = 1; i <= steps && KrUtil.Distance2d(last, goal) > near; i++)
        {
            Vector3 next = Axis.Position + (Turned(from, turn * i / steps) - Axis.Position) * float.Lerp(1, end / start, (float)i / steps);
            next.Y = from.Y;
            if (Meets(last, next, new(half, Height, half), meant)) return true;
            last = next;
        }
        return false;
    }

    private Vector3 Turned(Vector3 place, float turn) =>
        Axis.Position + Vector3.Transform(place - Axis.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn));

    /// <summary>A box would meet something on its way. Pieces on the crane's own bed count, too.</summary>
    private bool Meets(Vector3 from, Vector3 to, Vector3 half, KrCargoObject? meant)
    {
        Physics.BoxCastAll(from, half, to - from, hits, Axis.Rotation, Vector3.Distance(from, to), KrLayerManager.SolidObjects,
            TriggerQuery.Ignore);
        foreach (RayHit hit in hits)
        {
            KrCargoObject? piece = hit.Collider.GetInParents<KrCargoObject>();
            if (piece ? piece != meant : hit.Collider.GetInParents<KrMachine>() != crane) return true;
        }
        return false;
    }
}
