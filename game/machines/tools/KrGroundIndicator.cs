namespace Kr.MachineSystem;

/// <summary>The mark that tools show on what lies below their outlet.</summary>
internal static class KrGroundIndicator
{
    /// <summary>Shows it for one frame.</summary>
    public static void Show(Vector3 at, float size)
    {
        Mesh? mesh = KrCargoManager.hookIndicatorMeshClear;
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (!mesh || !material) return;
        Draw.Mesh(mesh, Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(at), material);
    }
}
