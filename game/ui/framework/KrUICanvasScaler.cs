namespace Kr.UI;

/// <summary>
/// Keeps a canvas at the right scale for the screen, the device and, where it is wanted, the player's own size of the interface.
/// </summary>
public sealed class KrUICanvasScaler : UiComponent, ILateFrameHook
{
    public enum ScaleMode { ConstantPixelSize = 0, ScaleWithScreenSize = 1, ConstantPhysicalSize = 2 }

    public enum ScreenMatchMode { MatchWidthOrHeight = 0, Expand = 1, Shrink = 2 }

    public enum Unit { Centimeters = 0, Millimeters = 1, Inches = 2, Points = 3, Picas = 4 }

    private const float uiScaleStep = 0.075f, PhoneFactor = 1.2f, UsualPixelsPerUnit = 100;
    private const int MostSteps = 10;

    /// <summary>
    /// Pixels per unit below which nobody could read the HUD: its smallest letters, in panels that take less room there, are 9 high.
    /// </summary>
    public const float LeastOfHud = 0.65f;

    private static float uiScaleFactor = 1;

    private float extraScaleFactor = 1;

    /// <summary>The player's size of the interface, 0 to 10.</summary>
    public static int UIScaleFactor
    {
        get => Math.Clamp((int)MathF.Round((uiScaleFactor - 1) / uiScaleStep), 0, MostSteps);
        set
        {
            uiScaleFactor = 1 + value * uiScaleStep;
            KrEvents.UIScalingChanged.Fire(null, new());
            KrEvents.DeviceOrientationChanged.Fire(null, new(DeviceOrientation.LandscapeLeft));
        }
    }

    /// <summary>
    /// For what lies over the world on a canvas that doesn't follow the player's size: 1 is usual. In a small window, the HUD is larger
    /// than what he has chosen.
    /// </summary>
    public static float PlayersScale => MathF.Max(uiScaleFactor,
        LeastOfHud / CanvasScaler.FactorFor(Display.Size, new(Kit.Frame.Width, Kit.Frame.Height), ScreenMatch.Expand));

    /// <summary>Follows the player's size of the interface.</summary>
    public bool hasCustomScaling;

    public ScaleMode uiScaleMode { get; set; }

    public float referencePixelsPerUnit { get; set; } = UsualPixelsPerUnit;

    /// <summary>Pixels per canvas unit in the mode with a constant pixel size.</summary>
    public float scaleFactor { get; set; } = 1;

    /// <summary>Canvas units that the screen holds.</summary>
    public Vector2 referenceResolution { get; set; } = new(800, 600);

    public ScreenMatchMode screenMatchMode { get; set; }

    /// <summary>0 keeps the reference width, 1 the height.</summary>
    public float matchWidthOrHeight { get; set; }

    public Unit physicalUnit { get; set; } = Unit.Points;

    /// <summary>Dots per inch assumed for screens that do not report theirs.</summary>
    public float fallbackScreenDPI { get; set; } = 96;

    public float defaultSpriteDPI { get; set; } = 96;

    /// <summary>Pixels per unit of texts on a canvas that stands in the world.</summary>
    public float dynamicPixelsPerUnit { get; set; } = 1;

    /// <summary>Pixels of one unit, so that the screen shows the reference resolution in the way asked for.</summary>
    public float GetScaleFactor() => CanvasScaler.FactorFor(Display.Size, referenceResolution, screenMatchMode switch
    {
        ScreenMatchMode.Expand => ScreenMatch.Expand,
        ScreenMatchMode.Shrink => ScreenMatch.Shrink,
        _ => ScreenMatch.WidthOrHeight,
    }, matchWidthOrHeight);

    /// <summary>Finds out how much larger than usual the canvas must be.</summary>
    public void AdjustToAspectRatio() =>
        extraScaleFactor = hasCustomScaling ? 1 + UIScaleFactor * uiScaleStep : KrDeviceSpecs.isPhone ? FactorForPhone() : 1;

    /// <summary>A small screen shows things larger, unless notches or the player's own margins take the room.</summary>
    private static float FactorForPhone()
    {
        float lost = 1 - Display.SafeArea.Size.Y / Display.Height
            + KrUISafeFrameArea.UISafeFrameSize * KrUISafeFrameArea.UISafeFrameScalingStep * 2;
        return float.Lerp(PhoneFactor, 1, Math.Clamp(lost / 0.2f, 0, 1));
    }

    public void Handle()
    {
        if (Get<Canvas>() is not { IsRoot: true } canvas) return;
        float factor = 1, pixelsPerUnit = referencePixelsPerUnit;
        if (canvas.Space == CanvasSpace.World) factor = dynamicPixelsPerUnit;
        else
            switch (uiScaleMode)
            {
                case ScaleMode.ConstantPixelSize: factor = scaleFactor; break;
                case ScaleMode.ScaleWithScreenSize: factor = GetScaleFactor(); break;
                case ScaleMode.ConstantPhysicalSize:
                    float unitDpi = UnitsPerInch(physicalUnit);
                    factor = (Display.Dpi > 0 ? Display.Dpi : fallbackScreenDPI) / unitDpi;
                    pixelsPerUnit *= unitDpi / defaultSpriteDPI;
                    break;
            }
        canvas.ScaleFactor = MathF.Max(extraScaleFactor * factor, hasCustomScaling ? LeastOfHud : 0);
        canvas.ReferencePixelsPerUnit = pixelsPerUnit;
    }

    private static float UnitsPerInch(Unit unit) => unit switch
    {
        Unit.Centimeters => 2.54f, Unit.Millimeters => 25.4f, Unit.Points => 72, Unit.Picas => 6, _ => 1,
    };

    public void OnLateFrame() => Handle();

    private void OnUIScalingChanged(KrEventArgs args) => extraScaleFactor = uiScaleFactor;

    protected override void OnEnable()
    {
        AdjustToAspectRatio();
        Handle();
        if (hasCustomScaling) KrEvents.UIScalingChanged += OnUIScalingChanged;
    }

    protected override void OnDisable()
    {
        if (Get<Canvas>() is { } canvas) canvas.ReferencePixelsPerUnit = UsualPixelsPerUnit;
        KrEvents.UIScalingChanged -= OnUIScalingChanged;
    }
}
