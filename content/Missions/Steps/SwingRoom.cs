namespace Kr.Content.Missions;

/// <summary>Tells before a crane turns whether its boom, or the rope with the load, would meet something.</summary>
internal sealed class SwingRoom(KrMachine crane, Transform axis)
{
    /// <summary>Radians between two looks along the way.</summary>
    private const float STEP = 0.1f;

    private static readonly List<RayHit> hits = [];

    /// <param name="from">The upper end of a line that turns with the crane, as it is now, and the other end.</param>
    /// <param name="turn">Radians to the right, or to the left below 0. For 0 the line is looked at where it is.</param>
    /// <param name="load">What hangs on the hook is in nobody's way.</param>
    public bool IsBarred(Vector3 from, Vector3 to, float turn, KrCargoObject? load)
    {
        int steps = Math.Max(1, (int)MathF.Ceiling(MathF.Abs(turn) / STEP));
        for (int i = 1; i <= steps; i++)
        {
            Quaternion turned = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn * i / steps);
            if (IsBetween(Turned(from, turned), Turned(to, turned), load)) return true;
        }
        return false;
    }

    private Vector3 Turned(Vector3 place, Quaternion turn) => axis.Position + Vector3.Transform(place - axis.Position, turn);

    private bool IsBetween(Vector3 from, Vector3 to, KrCargoObject? load)
    {
        Physics.RaycastAll(from, to - from, hits, Vector3.Distance(from, to), KrLayerManager.SolidObjects, TriggerQuery.Ignore);
        foreach (RayHit hit in hits)
            if (hit.Collider.GetInParents<KrMachine>() != crane && (!load || hit.Collider.GetInParents<KrCargoObject>() != load)) return true;
        return false;
    }
}
