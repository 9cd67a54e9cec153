using System.Numerics;

namespace Kr.Engine;

public enum CanvasScaling { ConstantPixels, WithScreenSize, PhysicalSize }

public enum ScreenMatch { WidthOrHeight, Expand, Shrink }

/// <summary>Keeps a root canvas at the right scale for the screen.</summary>
public sealed class CanvasScaler : UiComponent, ILateFrameHook
{
    public CanvasScaling Scaling { get; set; } = CanvasScaling.WithScreenSize;

    /// <summary>Canvas units that the screen holds.</summary>
    public Vector2 ReferenceResolution { get; set; } = new(1920, 1080);

    public ScreenMatch Match { get; set; } = ScreenMatch.Expand;

    /// <summary>0 keeps the reference width, 1 the height.</summary>
    public float MatchWidthOrHeight { get; set; }

    /// <summary>
    /// Pixels of one unit for <see cref="CanvasScaling.ConstantPixels"/>; units per inch for <see cref="CanvasScaling.PhysicalSize"/>.
    /// </summary>
    public float Value { get; set; } = 1;

    /// <summary>The player's own scale of the interface, on top of that for the screen.</summary>
    public float ExtraFactor { get; set; } = 1;

    public void Apply()
    {
        if (Get<Canvas>() is { IsRoot: true } canvas) canvas.ScaleFactor = ExtraFactor * Factor;
    }

    private float Factor => Scaling switch
    {
        CanvasScaling.ConstantPixels => Value,
        CanvasScaling.PhysicalSize => Display.Dpi / Value,
        _ => FactorFor(Display.Size, ReferenceResolution, Match, MatchWidthOrHeight),
    };

    /// <summary>Pixels of one unit, so that a screen of this size shows the reference resolution in the way asked for.</summary>
    public static float FactorFor(Vector2 screen, Vector2 reference, ScreenMatch match, float matchWidthOrHeight = 0)
    {
        Vector2 each = screen / reference;
        return match switch
        {
            ScreenMatch.Expand => MathF.Min(each.X, each.Y),
            ScreenMatch.Shrink => MathF.Max(each.X, each.Y),
            _ => MathF.Pow(2, float.Lerp(MathF.Log2(each.X), MathF.Log2(each.Y), Math.Clamp(matchWidthOrHeight, 0, 1))),
        };
    }

    protected internal override void OnEnable() => Apply();

    public void OnLateFrame() => Apply();
}
