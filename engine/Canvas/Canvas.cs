using System.Numerics;

namespace Kr.Engine;

public enum CanvasSpace { Screen, World }

/// <summary>
/// The sheet that interface objects are drawn on. The topmost canvas of a branch is its root: it covers the screen, or stands in the world.
/// </summary>
public sealed class Canvas : UiComponent
{
    private static readonly List<Canvas> all = [], roots = [];

    private float scaleFactor = 1;
    private int order;

    /// <summary>All root canvases that are switched on, the lowest first.</summary>
    public static IReadOnlyList<Canvas> Roots => roots;

    /// <summary>The size of the window's picture in pixels; every screen canvas follows it.</summary>
    public static Vector2 ScreenSize
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (Canvas canvas in all) canvas.CoverScreen();
        }
    } = new(1920, 1080);

    public CanvasSpace Space { get; set { field = value; CoverScreen(); } }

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

    /// <summary>Picture pixels of one canvas unit, times 100: a sprite made for 200 pixels per unit is half as large.</summary>
    public float ReferencePixelsPerUnit { get; set; } = 100;

    public bool IsRoot => Rect.RootCanvas == this;

    internal readonly PaintList Items = new();

    internal void MarkOrder() => Items.IsStale = true;

    // Also on an inactive object: screens measure themselves while they are set up.
    protected internal override void OnCreate()
    {
        Rect.OwnCanvas = this;
        all.Add(this);
        CoverScreen();
    }

    protected internal override void OnEnable()
    {
        if (!IsRoot) return;
        roots.Add(this);
        CoverScreen();
        Sort();
    }

    protected internal override void OnDisable()
    {
        roots.Remove(this);
        CanvasPainter.MarkAll();
    }

    protected internal override void OnDestroy()
    {
        Rect.OwnCanvas = null;
        all.Remove(this);
    }

    private static void Sort()
    {
        // A stable order: of two equal canvases the later one lies on top.
        for (int i = 1; i < roots.Count; i++)
            for (int j = i; j > 0 && roots[j].order < roots[j - 1].order; j--) (roots[j], roots[j - 1]) = (roots[j - 1], roots[j]);
        CanvasPainter.MarkAll();
    }

    private void CoverScreen()
    {
        if (!IsCreated || Space != CanvasSpace.Screen || !IsRoot) return;
        Rect.Pin(Vector2.Zero, new(0.5f), ScreenSize / 2, ScreenSize / scaleFactor);
        Rect.LocalScale = new(scaleFactor);
        Rect.SetPose(new(ScreenSize / 2, 0), Quaternion.Identity);
    }

    private Camera? View => Camera ? Camera : Camera.Main;

    internal Vector2 ToScreen(Vector3 world)
    {
        if (View is not { } view) return default;
        Vector3 seen = view.WorldToView(world);
        return new Vector2(seen.X, seen.Y) * ScreenSize;
    }

    /// <summary>Where the ray through a screen point meets the plane of a rectangle in the world.</summary>
    internal Vector3 OnPlane(Vector2 screen, UiRect rect)
    {
        if (View is not { } view) return rect.Position;
        Ray ray = view.ViewRay(screen / ScreenSize);
        float slope = Vector3.Dot(ray.Direction, rect.Forward);
        return MathF.Abs(slope) < 1e-6f ? rect.Position : ray.Origin + ray.Direction * (Vector3.Dot(rect.Position - ray.Origin, rect.Forward) / slope);
    }
}
