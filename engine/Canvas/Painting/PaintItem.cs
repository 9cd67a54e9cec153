using System.Numerics;
using SkiaSharp;

namespace Kr.Engine;

/// <summary>What the painter knows of one graphic: where it lies on the picture, what cuts it off and how clear it is.</summary>
internal sealed class PaintItem(Graphic graphic)
{
    private readonly List<GraphicEffect> effects = [];
    private bool isMarked;

    public Graphic Graphic { get; } = graphic;

    /// <summary>The list that holds it; null while the graphic cannot be seen.</summary>
    public PaintList? List;

    /// <summary>The nearest mask above.</summary>
    public Mask? Clip;

    public SKMatrix Matrix;

    public float Alpha;

    /// <summary>Pixels that it may touch; empty when there are none.</summary>
    public SKRect Bounds;

    public IReadOnlyList<GraphicEffect> Effects => effects;

    public void Mark()
    {
        if (isMarked || List is null) return;
        isMarked = true;
        List.Marked.Add(this);
    }

    public void Leave()
    {
        if (List is null) return;
        List.Damage.Add(Bounds);
        List.IsStale = true;
        List = null;
        Bounds = SKRect.Empty;
        isMarked = false;
    }

    /// <summary>Finds its place anew and asks for painting where it was and where it is.</summary>
    public void Update(Canvas canvas)
    {
        isMarked = false;
        if (List is null) return;
        List.Damage.Add(Bounds);
        UiRect rect = Graphic.UiRect;
        Alpha = CanvasGroup.AlphaAt(rect);
        Bounds = SKRect.Empty;
        if (Alpha <= 0 || Graphic.Color.A <= 0 || !Project(canvas, rect, out Matrix)) return;
        effects.Clear();
        foreach (Component c in rect.Object.ComponentList) if (c is GraphicEffect { IsLive: true } effect) effects.Add(effect);
        float reach = Graphic.Overhang;
        foreach (GraphicEffect effect in effects) reach = MathF.Max(reach, effect.Reach);
        SKRect area = SKRect.Create(-reach, -reach, rect.Size.X + 2 * reach, rect.Size.Y + 2 * reach);
        Bounds = Matrix.MapRect(area);
        Bounds.Inflate(1, 1);
        for (Mask? mask = Clip; mask && !Bounds.IsEmpty; mask = mask.Above) Bounds = Cut(Bounds, mask.BoundsOn(canvas));
        Bounds = Cut(Bounds, SKRect.Create(canvas.SheetSize.X, canvas.SheetSize.Y));
        List.Damage.Add(Bounds);
    }

    private static SKRect Cut(SKRect a, SKRect b) => a.IntersectsWith(b) ? SKRect.Intersect(a, b) : SKRect.Empty;

    /// <summary>
    /// From a rectangle's own units, y downwards from its upper left corner, to pixels. False when it lies behind the camera.
    /// </summary>
    public static bool Project(Canvas canvas, UiRect rect, out SKMatrix matrix)
    {
        Matrix4x4 m = rect.LocalToWorld;
        float left = -rect.Pivot.X * rect.Size.X, top = (1 - rect.Pivot.Y) * rect.Size.Y;
        if (canvas.Space == CanvasSpace.World) return ProjectWorld(canvas, m, left, top, out matrix);
        matrix = new(
            m.M11, -m.M21, m.M41 + left * m.M11 + top * m.M21,
            -m.M12, m.M22, canvas.SheetSize.Y - (m.M42 + left * m.M12 + top * m.M22),
            0, 0, 1);
        return true;
    }

    private static bool ProjectWorld(Canvas canvas, Matrix4x4 m, float left, float top, out SKMatrix matrix)
    {
        matrix = default;
        Camera? camera = canvas.View;
        if (!camera) return false;
        m *= camera.View * camera.Projection;
        var across = Row(m.M11, m.M12, m.M14);
        var up = Row(m.M21, m.M22, m.M24);
        Vector3 corner = Row(m.M41, m.M42, m.M44) + across * left + up * top;
        if (corner.Z <= 0) return false;
        matrix = new(across.X, -up.X, corner.X, across.Y, -up.Y, corner.Y, across.Z, -up.Z, corner.Z);
        return true;

        // Clip space to pixels, still to be divided by the depth.
        static Vector3 Row(float x, float y, float w) => new((x + w) / 2 * Display.Width, (w - y) / 2 * Display.Height, w);
    }
}
