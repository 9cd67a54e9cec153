namespace Kr.Engine;

/// <summary>Children one after the other.</summary>
public abstract class LinearLayout(int axis) : LayoutGroup
{
    private float spacing;
    private bool controlsWidth = true, controlsHeight = true, expandsWidth, expandsHeight;

    protected int Axis { get; } = axis;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Children get the width they ask for; otherwise they keep their own.</summary>
    public bool ControlsWidth { get => controlsWidth; set => Set(ref controlsWidth, value); }

    public bool ControlsHeight { get => controlsHeight; set => Set(ref controlsHeight, value); }

    /// <summary>Children share the room that is left over, whether they ask for it or not.</summary>
    public bool ExpandsWidth { get => expandsWidth; set => Set(ref expandsWidth, value); }

    public bool ExpandsHeight { get => expandsHeight; set => Set(ref expandsHeight, value); }

    public override void ComputeHorizontal() => throw new NotImplementedException();

    public override void ComputeVertical() => throw new NotImplementedException();

    public override void SetHorizontal() => throw new NotImplementedException();

    public override void SetVertical() => throw new NotImplementedException();
}

/// <summary>Children side by side, from left to right.</summary>
public sealed class HorizontalLayout() : LinearLayout(0);

/// <summary>Children below one another.</summary>
public sealed class VerticalLayout() : LinearLayout(1);
