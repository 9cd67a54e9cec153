namespace Kr.MachineSystem;

/// <summary>The mark that tools show on what lies below their outlet.</summary>
internal static class KrGroundIndicator
{
    private static Material? ring;

    /// <summary>
    /// Shows it for one frame where nothing stands before it. Seen through a silo, a place behind that would seem to lie inside.
    /// </summary>
    public static void ShowInSight(Vector3 at, float size)
    {
        Mesh? mesh = KrCargoManager.hookIndicatorMeshClear;
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (mesh && material) Draw.Mesh(mesh, Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(at), material);
    }

    /// <summary>Shows it for one frame. Uneven ground never covers it, nor the edge of a hole.</summary>
    public static void Show(Vector3 at, float size, Color? tint = null)
    {
        Mesh? mesh = KrCargoManager.hookIndicatorMeshClear;
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (!mesh || !material) return;
        if (!ring)
        {
            ring = material.Copy();
            ring.Blend = Blend.Alpha;
            ring.TestsDepth = false;
        }
        Draw.Mesh(mesh, Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(at), ring, tint: tint);
    }
}
