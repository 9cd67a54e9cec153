using System.Numerics;

namespace Kr.Engine;

/// <summary>What a camera's picture is filled with before the world is drawn into it.</summary>
public enum Background
{
    /// <summary>The sky.</summary>
    Sky,

    /// <summary><see cref="Camera.BackgroundColor"/>.</summary>
    Color,

    /// <summary>The picture of the cameras before it stays; all that is drawn now stands in front.</summary>
    Overlay,
}

/// <summary>Looks along its object's forward axis.</summary>
public sealed partial class Camera : Component
{
    internal static readonly List<Camera> All = [];
    private static readonly ViewList counting = new();

    /// <summary>The enabled camera that draws the world to the window; null in a game without a picture.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (Camera c in All) if (c.Object.Tag == "MainCamera") return c;
            return All.Count > 0 ? All[0] : null;
        }
    }

    /// <summary>Vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 50;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1000;

    /// <summary>Half the height of the picture in metres; 0 gives a perspective picture.</summary>
    public float OrthographicSize { get; set; }

    /// <summary>Bit n shows layer n.</summary>
    public uint LayerMask { get; set; } = uint.MaxValue;

    /// <summary>Cameras draw in rising order.</summary>
    public int Order { get; set; }

    public Background Background { get; set; }

    public Color BackgroundColor { get; set; } = Color.Black;

    /// <summary>Another camera's picture, in place of the background: the world beyond <see cref="Far"/>.</summary>
    public RenderTexture? Backdrop { get; set; }

    /// <summary>Draws here in place of the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>Whether things throw shadows in its picture.</summary>
    public bool ShowsShadows { get; set; } = true;

    /// <summary>Its picture is always lit as at noon, as a map is.</summary>
    public bool SeesNoon { get; set; }

    /// <summary>Towards the sun in pictures that look the same all day.</summary>
    public static readonly Vector3 UsualNoonSun = Vector3.Normalize(new(-0.35f, 0.85f, -0.4f));

    /// <summary>Where the sun stands then.</summary>
    public Vector3 NoonSun { get; set; } = UsualNoonSun;

    /// <summary>Metres beyond which the things of a layer are left out; 0 shows them up to <see cref="Far"/>.</summary>
    public float[] LayerDistances { get; } = new float[32];

    /// <summary>Width over height of its picture; set by the renderer.</summary>
    public float Aspect { get; set; } = 16f / 9;

    /// <summary>World to camera space: x right, y up, z forward.</summary>
    public Matrix4x4 View
    {
        get
        {
            Matrix4x4 rotation = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation));
            return Matrix4x4.CreateTranslation(-Transform.Position) * rotation;
        }
    }

    /// <summary>Camera space to clip space, z from -w to w.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            if (OrthographicSize > 0) return Optics.Box(OrthographicSize * Aspect, OrthographicSize, Near, Far);
            return Optics.Perspective(FieldOfView, Aspect, Near, Far);
        }
    }

    public Frustum Frustum => new(View * Projection);

    /// <summary>World to view coordinates: x and y from 0 (left, bottom) to 1, z metres in front of the camera.</summary>
    public Vector3 WorldToView(Vector3 world)
    {
        Vector4 clip = Vector4.Transform(new Vector4(world, 1), View * Projection);
        float depth = Vector3.Dot(world - Transform.Position, Transform.Forward);
        float w = clip.W == 0 ? 1e-6f : clip.W;
        return new(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, depth);
    }

    /// <summary>The ray through a point of the picture, 0 to 1 from its lower left corner.</summary>
    public Ray ViewRay(Vector2 point)
    {
        float x = (point.X * 2 - 1) * Aspect, y = point.Y * 2 - 1;
        if (OrthographicSize > 0)
            return new(Transform.ToWorldPoint(new(x * OrthographicSize, y * OrthographicSize, 0)), Transform.Forward);
        float t = MathF.Tan(FieldOfView * MathF.PI / 360);
        return new(Transform.Position, Vector3.Normalize(Transform.ToWorldDirection(new(x * t, y * t, 1))));
    }

    /// <summary>
    /// Draws at once into <see cref="Target"/>, also while switched off and several times in a frame; into one face of a cube
    /// (+x, -x, +y, -y, +z, -z). Does nothing in a game without a picture.
    /// </summary>
    public void Render(int face = 0) => WorldPicture.Current?.Render(this, face);

    /// <summary>
    /// Number of draws and triangles that its view of the world asks for, without shadows; also in a game without a picture.
    /// </summary>
    public (int Draws, long Triangles) Count()
    {
        counting.Fill(new View(this));
        long triangles = 0;
        foreach (ref readonly Batch batch in counting.Batches) triangles += batch.Mesh.SizeOf(batch.Part) / 3 * (long)batch.Count;
        return (counting.BatchCount, triangles);
    }

    protected internal override void OnEnable()
    {
        All.Add(this);
        All.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    protected internal override void OnDisable() => All.Remove(this);
}
