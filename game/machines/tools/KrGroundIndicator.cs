namespace Kr.MachineSystem;

/// <summary>The mark that tools show on what lies below their outlet.</summary>
internal static class KrGroundIndicator
{
    private static Material? ring;

    /// <summary>
    /// Shows it for one frame where nothing stands before it. Seen through a silo, a place behind that would seem to lie inside.
    /// </summary>
    public static void ShowInSight(Vector3 at, float size) => Show(at, size, KrCargoManager.hookIndicatorMaterial, null);

    /// <summary>Shows it for one frame. Uneven ground never covers it, nor the edge of a hole.</summary>
    public static void Show(Vector3 at, float size, Color? tint = null) => Show(at, size, FindRing(), tint);

    private static void Show(Vector3 at, float size, Material? material, Color? tint)
    {
        Mesh? mesh = KrCargoManager.hookIndicatorMeshClear;
        if (mesh && material) Draw.Mesh(mesh, Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(at), material, tint: tint);
    }

    /// <summary>Shows a mark of another shape for one frame, also through what stands before it.</summary>
    public static void ShowThrough(Mesh mesh, Matrix4x4 at, Color tint)
    {
        if (FindRing() is var material && material) Draw.Mesh(mesh, at, material, tint: tint, shadows: ShadowCasting.Off);
    }

    private static Material? FindRing()
    {
        if (ring || KrCargoManager.hookIndicatorMaterial is not { } material) return ring;
        ring = material.Copy();
        ring.Blend = Blend.Alpha;
        ring.TestsDepth = false;
        return ring;
    }
}
