namespace Kr.Content.Missions;

/// <summary>Tells before a crane moves whether its boom, or what hangs from it, would meet something on its way.</summary>
internal sealed class SwingRoom(KrMachine crane, Transform axis)
{
    private static readonly List<RayHit> hits = [];

    /// <summary>A line that turns with the crane, such as its boom, would meet something.</summary>
    /// <param name="turn">Radians to the right, or to the left below 0. For 0 the line is looked at where it is.</param>
    public bool IsBarred(Vector3 from, Vector3 to, float turn, KrCargoObject? load)
    {
        const float Step = 0.1f; // radians
        int steps = Math.Max(1, (int)MathF.Ceiling(MathF.Abs(turn) / Step));
        for (int i = 1; i <= steps; i++)
        {
            Vector3 start = Turned(from, turn * i / steps), way = Turned(to, turn * i / steps) - start;
            Physics.RaycastAll(start, way, hits, way.Length(), KrLayerManager.SolidObjects, TriggerQuery.Ignore);
            if (HasHitOther(load)) return true;
        }
        return false;
    }

    /// <summary>Hook or load would meet something at their height while the crane turns and brings them in or out.</summary>
    /// <param name="near">Metres before the goal that aren't looked at.</param>
    /// <param name="half">Of the width.</param>
    /// <param name="meant">The load, or the piece to which the hook comes.</param>
    public bool IsWayBarred(Vector3 from, Vector3 goal, float near, float turn, float half, KrCargoObject? meant)
    {
        const float Step = 1.5f, Height = 0.4f; // metres
        float start = KrUtil.Distance2d(axis.Position, from), end = KrUtil.Distance2d(axis.Position, goal);
        int steps = 1 + (int)((MathF.Abs(turn) * start + MathF.Abs(end - start)) / Step);
        Vector3 last = from;
        for (int i = 1; i <= steps && KrUtil.Distance2d(last, goal) > near; i++)
        {
            Vector3 next = axis.Position + (Turned(from, turn * i / steps) - axis.Position) * float.Lerp(1, end / start, (float)i / steps);
            next.Y = from.Y;
            Physics.BoxCastAll(last, new(half, Height, half), next - last, hits, axis.Rotation, Vector3.Distance(last, next),
                KrLayerManager.SolidObjects, TriggerQuery.Ignore);
            if (HasHitOther(meant)) return true;
            last = next;
        }
        return false;
    }

    private Vector3 Turned(Vector3 place, float turn) =>
        axis.Position + Vector3.Transform(place - axis.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn));

    /// <summary>Pieces on the crane's own bed are in its way, too.</summary>
    private bool HasHitOther(KrCargoObject? meant)
    {
        foreach (RayHit hit in hits)
        {
            KrCargoObject? piece = hit.Collider.GetInParents<KrCargoObject>();
            if (piece ? piece != meant : hit.Collider.GetInParents<KrMachine>() != crane) return true;
        }
        return false;
    }
}
