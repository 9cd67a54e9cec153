using System.Numerics;

namespace Kr.Engine;

/// <summary>From where one pass looks, and what it may see.</summary>
internal struct View
{
    public Matrix4x4 ToClip;
    public Frustum Frustum;

    /// <summary>Distances are measured from here: in shadow passes from the camera that sees the shadows.</summary>
    public Vector3 Eye;

    public uint LayerMask;
    public float[]? LayerDistances;
    public float Far;

    /// <summary>Factor on distances that makes up for a narrow field of view.</summary>
    public float Zoom;

    public Camera? Camera;

    /// <summary>Only what throws shadows.</summary>
    public bool IsShadow;

    /// <summary>Things that reach less far are left out.</summary>
    public float SmallestRadius;
}
