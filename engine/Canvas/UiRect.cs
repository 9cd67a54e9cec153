using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// The place of an interface object: a rectangle whose anchors are points of its parent's rectangle, from (0, 0) lower left to (1, 1).
/// Its position is where its pivot lies; x points right and y up.
/// </summary>
public sealed class UiRect : Transform
{
    private Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchoredPosition, sizeDelta = new(100),
        size = new(100);
    private Vector2 placed;
    private bool isPlacing;

    // What the painter and the event system ask for at every rectangle; each is registered by the component itself.
    internal Graphic? Graphic;
    internal CanvasGroup? Group;
    internal Mask? Mask;
    internal Canvas? OwnCanvas;
    internal LayoutGroup? Layout;
    internal FitToContent? Fitter;

    internal bool IsLaidOut => Layout || Fitter;

    /// <summary>Makes an object with a rectangle. Without a place it is 100 by 100 in the middle of its parent.</summary>
    public static SceneObject Create(string name, SceneObject? parent = null) => new(name, parent, new UiRect()) { Layer = 5 };

    public UiRect? ParentRect => Parent as UiRect;

    /// <summary>The point of the parent's rectangle that the lower left corner keeps its distance from.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set
        {
            anchorMin = value;
            Place();
        }
    }

    /// <summary>The same for the upper right corner.</summary>
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set
        {
            anchorMax = value;
            Place();
        }
    }

    /// <summary>The point of the rectangle, from 0 to 1, that is placed, turned about and scaled from.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            if (pivot == value) return;
            pivot = value;
            Place(movesChildren: true);
        }
    }

    /// <summary>From the anchors' reference point to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            anchoredPosition = value;
            Place();
        }
    }

    /// <summary>The size, less the distance between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            sizeDelta = value;
            Place();
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set
        {
            Vector2 by = value - OffsetMin;
            sizeDelta -= by;
            anchoredPosition += by * (Vector2.One - pivot);
            Place();
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            Vector2 by = value - OffsetMax;
            sizeDelta += by;
            anchoredPosition += by * pivot;
            Place();
        }
    }

    public Vector2 Size => size;

    public float Width { get => size.X; set => SizeDelta = new(value - (anchorMax.X - anchorMin.X) * ParentSize.X, sizeDelta.Y); }

    public float Height { get => size.Y; set => SizeDelta = new(sizeDelta.X, value - (anchorMax.Y - anchorMin.Y) * ParentSize.Y); }

    /// <summary>The rectangle as its children see it: measured from its pivot.</summary>
    public Rect Local => new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);

    /// <summary>Keeps these distances from the parent's sides.</summary>
    public UiRect Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        Vector2 low = new(left, bottom), high = new(-right, -top);
        sizeDelta = high - low;
        anchoredPosition = low + (high - low) * pivot;
        Place();
        return this;
    }

    /// <summary>Fixes the size, and the distance of the pivot from one point of the parent.</summary>
    public UiRect Pin(Vector2 anchor, Vector2 pivot, Vector2 position, Vector2 size)
    {
        anchorMin = anchor;
        anchorMax = anchor;
        anchoredPosition = position;
        sizeDelta = size;
        bool turns = this.pivot != pivot;
        this.pivot = pivot;
        Place(turns);
        return this;
    }

    /// <summary>Takes the place of an area of its parent, which is measured from the parent's upper left corner.</summary>
    public UiRect Cover(Area area) =>
        Pin(new(0, 1), pivot, new(area.X + area.Width * pivot.X, -area.Y - area.Height * (1 - pivot.Y)), new(area.Width, area.Height));

    /// <summary>Places it along one axis, 0 across or 1 down, at a distance from the parent's left or upper edge.</summary>
    internal void SetAlong(int axis, float inset, float length, bool setsLength)
    {
        if (!setsLength) length = axis == 0 ? size.X : size.Y;
        if (axis == 0)
        {
            anchorMin.X = 0;
            anchorMax.X = 0;
            sizeDelta.X = length;
            anchoredPosition.X = inset + length * pivot.X;
        }
        else
        {
            anchorMin.Y = 1;
            anchorMax.Y = 1;
            sizeDelta.Y = length;
            anchoredPosition.Y = -inset - length * (1 - pivot.Y);
        }
        Place();
    }

    /// <summary>The canvas that this rectangle is drawn on, or null.</summary>
    public Canvas? RootCanvas
    {
        get
        {
            Canvas? found = null;
            for (UiRect? r = this; r is not null; r = r.ParentRect) if (r.OwnCanvas) found = r.OwnCanvas;
            return found;
        }
    }

    /// <summary>Screen pixels, from the lower left corner, to a point measured from the pivot.</summary>
    public Vector2 FromScreen(Vector2 screen)
    {
        Canvas? canvas = RootCanvas;
        Vector3 world = canvas && canvas.Space == CanvasSpace.World ? canvas.OnPlane(screen, this) : new(screen, 0);
        Vector3 local = ToLocalPoint(world);
        return new(local.X, local.Y);
    }

    /// <summary>A point measured from the pivot to screen pixels.</summary>
    public Vector2 ToScreen(Vector2 local)
    {
        Vector3 world = ToWorldPoint(new(local, 0));
        Canvas? canvas = RootCanvas;
        return canvas && canvas.Space == CanvasSpace.World ? canvas.ToScreen(world) : new(world.X, world.Y);
    }

    /// <summary>The smallest upright rectangle around it, in screen pixels.</summary>
    public Rect OnScreen
    {
        get
        {
            Rect r = Local;
            Vector2 a = ToScreen(r.Position);
            Vector2 b = ToScreen(new(r.XMax, r.Y));
            Vector2 c = ToScreen(new(r.X, r.YMax));
            Vector2 d = ToScreen(new(r.XMax, r.YMax));
            Vector2 low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
            return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        }
    }

    public bool Contains(Vector2 screen) => Local.Contains(FromScreen(screen));

    private Vector2 ParentSize => Parent is UiRect parent ? parent.size : Vector2.Zero;

    /// <summary>The point between the anchors that the position is measured from, as the parent's children see it.</summary>
    private Vector2 Reference =>
        Parent is UiRect parent ? parent.size * (anchorMin + (anchorMax - anchorMin) * pivot - parent.pivot) : Vector2.Zero;

    private void Place(bool movesChildren = false)
    {
        Vector2 wanted = (anchorMax - anchorMin) * ParentSize + sizeDelta, place = Reference + anchoredPosition;
        bool resized = wanted != size;
        size = wanted;
        if (place != placed)
        {
            placed = place;
            isPlacing = true;
            LocalPosition = new(place, LocalPosition.Z);
            isPlacing = false;
        }
        if (!resized && !movesChildren) return;
        MarkGraphic();
        List<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++) if (children[i].Transform is UiRect child) child.Place();
        if (!resized) return;
        List<Component> components = Object.ComponentList;
        for (int i = 0; i < components.Count; i++) if (components[i] is UiComponent { IsLive: true } c) c.OnResized();
    }

    protected override void OnMoved()
    {
        MarkGraphic();
        if (isPlacing) return;
        Vector2 now = new(LocalPosition.X, LocalPosition.Y);
        if (now == placed) return;
        anchoredPosition += now - placed;
        placed = now;
    }

    protected override void OnParentChanged(Transform? from, bool keepWorld)
    {
        if (keepWorld)
        {
            sizeDelta = size - (anchorMax - anchorMin) * ParentSize;
            placed = new(LocalPosition.X, LocalPosition.Y);
            anchoredPosition = placed - Reference;
        }
        else Place();
        OnOrderChanged();
        LayoutPass.Mark(this);
        if (from is UiRect left) LayoutPass.Mark(left);
    }

    protected override void OnOrderChanged()
    {
        MarkBranch();
        MarkOrder();
        if (ParentRect is { } parent) LayoutPass.Mark(parent);
    }

    protected internal override void OnActiveChanged() { if (ParentRect is { IsLaidOut: true } parent) LayoutPass.Mark(parent); }

    /// <summary>The graphic on this object is painted again.</summary>
    internal void MarkGraphic()
    {
        if (Graphic) Graphic.MarkChanged();
    }

    /// <summary>The canvas finds out anew what it has to paint, and in which order.</summary>
    internal void MarkOrder()
    {
        Canvas? canvas = RootCanvas;
        if (canvas) canvas.MarkOrder();
    }

    /// <summary>Everything at and below this rectangle is painted again.</summary>
    internal void MarkBranch()
    {
        MarkGraphic();
        List<SceneObject> children = Object.Children;
        for (int i = 0; i < children.Count; i++) if (children[i].Transform is UiRect child) child.MarkBranch();
    }
}
