using SkiaSharp;

namespace Kr.Engine;

/// <summary>The visible graphics of one root canvas in the order in which they are painted.</summary>
internal sealed class PaintList(Damage damage)
{
    private readonly List<PaintItem> items = [];
    private int stamp;

    /// <summary>Objects have come, gone or changed their order.</summary>
    public bool IsStale = true;

    public Damage Damage { get; } = damage;

    /// <summary>Graphics that have changed since the last refresh.</summary>
    public List<PaintItem> Marked { get; } = [];

    public List<PaintItem> Items => items;

    public void Refresh(Canvas canvas)
    {
        if (IsStale) Rebuild(canvas);
        for (int i = 0; i < Marked.Count; i++) Marked[i].Update(canvas);
        Marked.Clear();
    }

    private void Rebuild(Canvas canvas)
    {
        IsStale = false;
        stamp++;
        items.Clear();
        Visit(canvas.UiRect, null);
    }

    private void Visit(UiRect rect, Mask? clip)
    {
        if (rect.Graphic && rect.Graphic.IsLive)
        {
            PaintItem item = rect.Graphic.Item;
            items.Add(item);
            if (item.List != this || item.Clip != clip)
            {
                if (item.List != this) item.Leave();
                item.List = this;
                item.Clip = clip;
                item.Mark();
            }
        }
        if (rect.Mask)
        {
            rect.Mask.Above = clip;
            clip = rect.Mask;
        }
        List<SceneObject> children = rect.Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i].ActiveInHierarchy && children[i].Transform is UiRect child) Visit(child, clip);
    }

    /// <summary>The canvas is no longer shown.</summary>
    public void Drop()
    {
        foreach (PaintItem item in items) if (item.List == this) item.Leave();
        items.Clear();
        Marked.Clear();
        IsStale = true;
    }
}
