using System.Numerics;
using SkiaSharp;

namespace Kr.Engine;

public enum CanvasSpace
{
    Screen,
    /// <summary>Stands in the world and is seen through a camera, in front of everything.</summary>
    World,
    /// <summary>Is painted on a texture, for displays and signs in the world.</summary>
    Texture,
}

/// <summary>
/// The sheet that interface objects are drawn on. The topmost canvas of a branch is its root: it covers the screen, or stands in the world.
/// </summary>
public sealed class Canvas : UiComponent
{
    // Sizes are right when the late frame hooks of the next frame ask for them, with or without a window.
    static Canvas() => GameLoop.FrameIsSet += static () =>
    {
        FollowAll();
        LayoutPass.Run();
    };

    private static readonly List<Canvas> all = [], roots = [], onTextures = [];

    private float scaleFactor = 1;
    private int order;
    private Matrix4x4 seenFrom;
    private static Vector2 screen;

    /// <summary>All root canvases that are switched on, the lowest first.</summary>
    public static IReadOnlyList<Canvas> Roots => roots;

    /// <summary>Set before the canvas is switched on.</summary>
    public CanvasSpace Space { get; set; }

    /// <summary>What a canvas of the space <see cref="CanvasSpace.Texture"/> is painted on.</summary>
    public Texture? Target
    {
        get;
        set
        {
            field = value;
            CoverScreen();
        }
    }

    /// <summary>The camera through which a canvas in the world is seen; the main camera when there is none.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Canvases of a higher order lie on top.</summary>
    public int Order
    {
        get => order;
        set
        {
            if (order == value) return;
            order = value;
            Sort();
        }
    }

    /// <summary>Pixels of one canvas unit.</summary>
    public float ScaleFactor
    {
        get => scaleFactor;
        set
        {
            if (scaleFactor == value || !(value > 0)) return;
            scaleFactor = value;
            CoverScreen();
        }
    }

    /// <summary>Shares of the screen that the canvas leaves free: those at the left and below, and those at the right and above.</summary>
    public (Vector2 Low, Vector2 High) Margins
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            CoverScreen();
        }
    }

    /// <summary>Picture pixels of one canvas unit, times 100: a sprite made for 200 pixels per unit is half as large.</summary>
    public float ReferencePixelsPerUnit { get; set; } = 100;

    public bool IsRoot => UiRect.RootCanvas == this;

    internal PaintList Items => field ??= new(Space == CanvasSpace.Texture ? new Damage() : CanvasPainter.Damage);

    /// <summary>Canvases that are painted on textures. A plain list: walking it in each frame allocates nothing.</summary>
    internal static List<Canvas> OnTextures => onTextures;

    /// <summary>Pixels of the sheet it is painted on.</summary>
    internal Vector2 SheetSize => Space == CanvasSpace.Texture && Target is { } target ? new(target.Width, target.Height) : Display.Size;

    internal void MarkOrder() => Items.IsStale = true;

    // Also on an inactive object: screens measure themselves while they are set up.
    protected internal override void OnCreate()
    {
        UiRect.OwnCanvas = this;
        all.Add(this);
        CoverScreen();
    }

    protected internal override void OnEnable()
    {
        if (!IsRoot) return;
        (Space == CanvasSpace.Texture ? onTextures : roots).Add(this);
        CoverScreen();
        Sort();
    }

    protected internal override void OnDisable()
    {
        roots.Remove(this);
        onTextures.Remove(this);
        Items.Drop();
    }

    protected internal override void OnDestroy()
    {
        UiRect.OwnCanvas = null;
        all.Remove(this);
    }

    private static void Sort()
    {
        // A stable order: of two equal canvases the later one lies on top.
        for (int i = 1; i < roots.Count; i++)
            for (int j = i; j > 0 && roots[j].order < roots[j - 1].order; j--) (roots[j], roots[j - 1]) = (roots[j - 1], roots[j]);
        foreach (Canvas canvas in roots) canvas.UiRect.MarkBranch();
    }

    /// <summary>Follows the window's size and, in the world, the camera.</summary>
    internal static void FollowAll()
    {
        if (screen != Display.Size)
        {
            screen = Display.Size;
            foreach (Canvas canvas in all) canvas.CoverScreen();
            CanvasPainter.Damage.Add(SKRect.Create(Display.Width, Display.Height));
        }
        foreach (Canvas canvas in roots) if (canvas.Space == CanvasSpace.World) canvas.FollowCamera();
    }

    private void FollowCamera()
    {
        Camera? camera = View;
        Matrix4x4 now = camera ? camera.View * camera.Projection : default;
        if (now == seenFrom) return;
        seenFrom = now;
        UiRect.MarkBranch();
    }

    private void CoverScreen()
    {
        if (!IsCreated || Space == CanvasSpace.World || !IsRoot) return;
        Vector2 size = SheetSize * (Vector2.One - Margins.Low - Margins.High), middle = SheetSize * Margins.Low + size / 2;
        UiRect.Pin(Vector2.Zero, new(0.5f), middle, size / scaleFactor);
        UiRect.LocalScale = new(scaleFactor);
        UiRect.SetPose(new(middle, 0), Quaternion.Identity);
    }

    internal Camera? View => Camera ? Camera : Camera.Main;

    internal Vector2 ToScreen(Vector3 world)
    {
        Camera? camera = View;
        if (!camera) return default;
        Vector3 seen = camera.WorldToView(world);
        return new Vector2(seen.X, seen.Y) * Display.Size;
    }

    /// <summary>Where the ray through a screen point meets the plane of a rectangle in the world.</summary>
    internal Vector3 OnPlane(Vector2 screen, UiRect rect)
    {
        Camera? camera = View;
        if (!camera) return rect.Position;
        Ray ray = camera.ViewRay(screen / Display.Size);
        float slope = Vector3.Dot(ray.Direction, rect.Forward);
        return MathF.Abs(slope) < 1e-6f
            ? rect.Position
            : ray.Origin + ray.Direction * (Vector3.Dot(rect.Position - ray.Origin, rect.Forward) / slope);
    }
}
