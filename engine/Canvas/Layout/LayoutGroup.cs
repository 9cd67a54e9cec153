using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Places the objects below it. Sizes are asked for from the lowest groups up, then places are given from the top down, first across and
/// then along the height, since the height of a text depends on its width.
/// </summary>
public abstract class LayoutGroup : UiComponent, ILayoutElement
{
    private Padding padding;
    private Vector2 alignment = new(0, 1);
    private readonly List<UiRect> children = [];

    public Padding Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Where the children lie in room that is left over: (0, 1) upper left, (0.5, 0.5) middle.</summary>
    public Vector2 Alignment { get => alignment; set => Set(ref alignment, value); }

    public virtual float MinWidth => 0;

    public virtual float PreferredWidth => 0;

    public virtual float FlexibleWidth => -1;

    public virtual float MinHeight => 0;

    public virtual float PreferredHeight => 0;

    public virtual float FlexibleHeight => -1;

    public abstract void ComputeHorizontal();

    public abstract void ComputeVertical();

    public abstract void SetHorizontal();

    public abstract void SetVertical();

    /// <summary>The active objects below that take part, in order.</summary>
    protected List<UiRect> Children
    {
        get
        {
            children.Clear();
            foreach (SceneObject child in Object.Children)
                if (child.ActiveInHierarchy && child.Transform is UiRect rect && child.Get<LayoutElement>() is not { IsIgnored: true })
                    children.Add(rect);
            return children;
        }
    }

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        MarkLayout();
    }

    /// <summary>Asks for a new layout before the next picture.</summary>
    public void MarkLayout() { if (IsLive) LayoutPass.Mark(UiRect); }

    protected internal override void OnResized() => MarkLayout();

    protected internal override void OnEnable()
    {
        UiRect.Layout = this;
        MarkLayout();
    }

    protected internal override void OnDisable()
    {
        MarkLayout();
        UiRect.Layout = null;
    }
}
