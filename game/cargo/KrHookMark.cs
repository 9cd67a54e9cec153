namespace Kr.MachineSystem;

/// <summary>Draws the mark on the ground below a crane's hook, and that on a roof's edge which a load doesn't clear.</summary>
internal static class KrHookMark
{
    /// <summary>Metres before a load within which a wall is marked that it doesn't clear, and from its face onto its edge.</summary>
    private const float BeforeLoad = 12, OntoEdge = 0.3f;

    /// <summary>Metres over the place on a roof from which its edge is looked for.</summary>
    private const float AboveEdge = 5;

    /// <summary>Metres from the load to its goal up to which it stands over it already.</summary>
    private const float OverGoal = 3;

    private static readonly Color notClear = new(1, 0.25f, 0.25f);

    private static readonly ShaderValue nearness = "_Value";
    private static readonly ShaderValue tint = "_TintColor";
    private static readonly Color triggeredTint = new(1, 0.8f, 0, 0);
    private static readonly Color usualTint = new(0, 0, 0, 1);

    /// <summary>Whether the hook touches cargo that it can take.</summary>
    public static void Tint(bool isTriggered)
    {
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (material) material.Values.Set(tint, isTriggered ? triggeredTint : usualTint);
    }

    /// <summary>Turned by degrees. Near cargo is shown by a value up to 1.</summary>
    public static void Show(Mesh? mesh, Vector3 at, float size, float turn, float value)
    {
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (!mesh || !material) return;
        material.Values.Set(nearness, value);
        Matrix4x4 place = Matrix4x4.CreateScale(size)
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(turn))
            * Matrix4x4.CreateTranslation(at);
        Draw.Mesh(mesh, place, material);
    }

    /// <summary>Marks the edge of the house to which a load goes. Says no where the load hangs high enough.</summary>
    public static bool ShowEdge(Vector3 foot, Vector3 goal, float size)
    {
        if (FindEdge(foot, goal) is not { } edge) return false;
        KrGroundIndicator.Show(edge, size, notClear);
        return true;
    }

    private static Vector3? FindEdge(Vector3 foot, Vector3 goal)
    {
        Vector3 way = (goal - foot) with { Y = 0 };
        float length = way.Length();
        if (length < OverGoal) return null;
        way /= length;
        if (!Physics.Raycast(foot, way, out RayHit wall, MathF.Min(length, BeforeLoad), KrHookComponent.Houses)) return null;
        Vector3 above = (wall.Point + way * OntoEdge) with { Y = MathF.Max(goal.Y, foot.Y) + AboveEdge };
        return Physics.Raycast(above, -Vector3.UnitY, out RayHit edge, above.Y - foot.Y, KrHookComponent.Houses) ? edge.Point : null;
    }
}
