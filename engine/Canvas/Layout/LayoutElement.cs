namespace Kr.Engine;

/// <summary>Sets the sizes that layout groups give its object. Below 0 means not set.</summary>
public sealed class LayoutElement : UiComponent, ILayoutElement
{
    private float minWidth = -1, preferredWidth = -1, flexibleWidth = -1, minHeight = -1, preferredHeight = -1, flexibleHeight = -1;
    private bool isIgnored;

    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }

    public float PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }

    public float FlexibleWidth { get => flexibleWidth; set => Set(ref flexibleWidth, value); }

    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }

    public float PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }

    public float FlexibleHeight { get => flexibleHeight; set => Set(ref flexibleHeight, value); }

    /// <summary>The group above leaves the object where it is.</summary>
    public bool IsIgnored { get => isIgnored; set => Set(ref isIgnored, value); }

    public int LayoutPriority { get; set; } = 1;

    /// <summary>Smallest and preferred width in one: the object keeps it, however little room there is.</summary>
    public void SetWidth(float width)
    {
        MinWidth = width;
        PreferredWidth = width;
    }

    public void SetHeight(float height)
    {
        MinHeight = height;
        PreferredHeight = height;
    }

    public void SetSize(float width, float height)
    {
        SetWidth(width);
        SetHeight(height);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Object) LayoutPass.Mark(UiRect);
    }

    protected internal override void OnEnable() => LayoutPass.Mark(UiRect);

    protected internal override void OnDisable() => LayoutPass.Mark(UiRect);
}
