namespace Kr.VisualFx;

/// <summary>What stands between a flare and the camera, and for how long nobody has seen it.</summary>
public sealed class FlareOcclusion
{
    public bool occluded;

    /// <summary>Fades after <see cref="occluded"/>: 0 hidden, 1 fully shown.</summary>
    public float occlusionScale = 1;

    public CullingState _CullingState;

    /// <summary>Seconds until it may leave the mesh.</summary>
    public float CullTimer;
}
