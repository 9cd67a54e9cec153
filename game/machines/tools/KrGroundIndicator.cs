namespace Kr.MachineSystem;

/// <summary>The mark that tools show on what lies below their outlet.</summary>
internal static class KrGroundIndicator
{
    /// <summary>
    /// Out of the cab, a mark is drawn at this share of its distance, and as much smaller: it looks the same, and the ground is behind it,
    /// but the cab's bars are before it.
    /// </summary>
    private const float Nearer = 0.5f;

    private static Material? ring, ringBehindBars;

    /// <summary>
    /// Shows it for one frame where nothing stands before it. Seen through a silo, a place behind that would seem to lie inside.
    /// </summary>
    public static void ShowInSight(Vector3 at, float size) => Show(at, size, KrCargoManager.hookIndicatorMaterial, null);

    /// <summary>Shows it for one frame. Uneven ground never covers it, nor the edge of a hole.</summary>
    public static void Show(Vector3 at, float size, Color? tint = null)
    {
        if (!KrMachineInteriorController.IsInteriorControllerActive) Show(at, size, FindRing(), tint);
        else Show(Vector3.Lerp(KrCameraManager.CameraPositionBuffered, at, Nearer), Nearer * size, FindRingBehindBars(), tint);
    }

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

    private static Material? FindRingBehindBars()
    {
        if (ringBehindBars || FindRing() is not { } seenThrough) return ringBehindBars;
        ringBehindBars = seenThrough.Copy();
        ringBehindBars.TestsDepth = true;
        return ringBehindBars;
    }
}
