namespace Kr.Pooling;

/// <summary>Put on something large in the scene that is only to be seen from within an area.</summary>
public sealed class KrStaticRangeObject : Component
{
    /// <summary>Metres from <see cref="checkPosition"/>.</summary>
    public float distance;

    /// <summary>Empty for all renderers on the object and below it.</summary>
    public MeshRenderer[] objectRenderers = [];

    /// <summary>It is switched off while it is out of view.</summary>
    [Unused] public bool cullBehindCamera;

    [Unused] public KrRangeMeshWrapper.CheckMethod checkMethod;
    public Vector3 checkPosition;

    /// <summary>Corners of the area, for one that is no circle.</summary>
    public Vector3[] areaBounds = [];

    /// <summary>A mesh that is loaded while the camera is in range; empty when the scene has it.</summary>
    public string resourcePath = "";

    /// <summary>Where whoever builds the world has the thing from.</summary>
    [Unused] public string assetPath = "";
}
