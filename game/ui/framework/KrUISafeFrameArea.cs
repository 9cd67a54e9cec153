namespace Kr.UI;

/// <summary>
/// Keeps a canvas, or a rectangle that fills one, clear of notches, and by the player's own margin away from the screen's edges.
/// </summary>
public sealed class KrUISafeFrameArea : UiComponent
{
    /// <summary>Share of the screen's width and height that one step of the margin takes.</summary>
    public const float UISafeFrameScalingStep = 0.005f;

    /// <summary>Switched off, the rectangle reaches the left and right edge, or the upper and lower one.</summary>
    public bool horizontalSafeFrame = true, verticalSafeFrame = true;

    private UiRect? rectTransform;

    /// <summary>The player's margin in steps.</summary>
    public static int UISafeFrameSize
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            KrEvents.DeviceOrientationChanged.Fire(null, new(DeviceOrientation.LandscapeLeft));
        }
    }

    /// <summary>Keeps another rectangle clear in place of that on the same object.</summary>
    [Unused]
    public void SetRectTransform(UiRect rect)
    {
        rectTransform = rect;
        Recalculate();
    }

    // Anchors are shares of the canvas, so the margins follow when the window changes its size.
    public void Recalculate()
    {
        float margin = UISafeFrameSize * UISafeFrameScalingStep;
        var (corner, size) = Display.SafeArea;
        Vector2 screen = Display.Size;
        Vector2 low = corner / screen + new Vector2(margin);
        Vector2 high = (screen - corner - size) / screen + new Vector2(margin);
        var wanted = new Vector2(horizontalSafeFrame ? 1 : 0, verticalSafeFrame ? 1 : 0);
        if (rectTransform is null && Get<Canvas>() is { IsRoot: true } canvas)
        {
            canvas.Margins = (low * wanted, high * wanted);
            return;
        }
        UiRect rect = rectTransform ?? UiRect;
        rect.AnchorMin = low * wanted;
        rect.AnchorMax = Vector2.One - high * wanted;
        rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
    }

    private void OnOrientationChanged(KrDeviceOrientationChangedArgs args)
    {
        if (args.orientation is DeviceOrientation.LandscapeLeft or DeviceOrientation.LandscapeRight or DeviceOrientation.FaceUp)
            Recalculate();
    }

    protected override void OnEnable()
    {
        KrEvents.DeviceOrientationChanged += OnOrientationChanged;
        Recalculate();
    }

    protected override void OnDisable() => KrEvents.DeviceOrientationChanged -= OnOrientationChanged;
}
