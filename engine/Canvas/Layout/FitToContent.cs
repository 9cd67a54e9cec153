/*
 * Registers itself as its rectangle's fitter and marks the layout whenever a switch or the size
 * changes. Apply then sets the rectangle to its preferred size, one axis per call.
 */
namespace Kr.Engine;

/// <summary>Gives its object the size that its content asks for: a window as high as its text.</summary>
public sealed class FitToContent : UiComponent
{
    private bool width, height = true;

    public bool Width
    {
        get => width;
        set
        {
            width = value;
            Mark();
        }
    }

    public bool Height
    {
        get => height;
        set
        {
            height = value;
            Mark();
        }
    }

    /// <summary>
    /// Axis 0 is the width, 1 the height; a side that is switched off keeps its size.
    /// </summary>
    internal void Apply(int axis)
    {
        if (axis == 0 && width) UiRect.Width = LayoutSize.Of(UiRect, 0).Preferred;
        if (axis == 1 && height) UiRect.Height = LayoutSize.Of(UiRect, 1).Preferred;
    }

    /// <summary>
    /// Before the object is live a mark is needless, since OnEnable makes one.
    /// </summary>
    private void Mark() { if (IsLive) LayoutPass.Mark(UiRect); }

    protected internal override void OnResized() => Mark();

    protected internal override void OnEnable()
    {
        UiRect.Fitter = this;
        LayoutPass.Mark(UiRect);
    }

    protected internal override void OnDisable() => UiRect.Fitter = null;
}
