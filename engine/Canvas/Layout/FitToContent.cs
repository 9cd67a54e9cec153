namespace Kr.Engine;

/// <summary>Gives its object the size that its content asks for: a window as high as its text.</summary>
public sealed class FitToContent : UiComponent
{
    private bool width, height = true;

    public bool Width { get => width; set { width = value; Mark(); } }

    public bool Height { get => height; set { height = value; Mark(); } }

    private void Mark() { if (Object is not null) LayoutPass.Mark(Rect); }

    protected internal override void OnEnable() => Mark();
}
