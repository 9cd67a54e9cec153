using System.Numerics;

namespace Kr.Engine;

/// <summary>Where one drawing pass looks from, and what it may see.</summary>
internal struct View
{
    public Matrix4x4 ToClip;
    public Frustum Frustum;

    /// <summary>Distances are measured from here: in shadow passes from the camera that sees the shadows.</summary>
    public Vector3 Eye;

    public uint LayerMask;
    public float[]? LayerDistances;
    public float Far;

    /// <summary>Above 1 when a narrow field of view brings things nearer.</summary>
    public float Zoom;

    public Camera? Camera;

    /// <summary>This pass draws a shadow map: it sees only what throws shadows.</summary>
    public bool IsShadow;

    /// <summary>Looks only for what darkens the ground below it: neither for the ground itself nor for leaves and houses.</summary>
    public bool IsFromBelow;

    /// <summary>Things that reach less far are left out.</summary>
    public float SmallestRadius;

    public View(Camera camera)
    {
        Aim(camera.View * camera.Projection);
        Eye = camera.Transform.Position;
        Far = camera.Far;
        Camera = camera;
        LayerMask = camera.LayerMask;
        LayerDistances = camera.LayerDistances;
        Zoom = camera.OrthographicSize > 0
            ? 1
            : MathF.Tan(25 * MathF.PI / 180) / MathF.Tan(Math.Clamp(camera.FieldOfView, 1, 170) * MathF.PI / 360);
    }

    public void Aim(in Matrix4x4 toClip)
    {
        ToClip = toClip;
        Frustum = new Frustum(toClip);
    }
}
