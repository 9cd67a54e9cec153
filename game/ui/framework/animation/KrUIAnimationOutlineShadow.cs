/*
 * Blends the colour of a graphic effect between three state colours, for the
 * outlineShadowAnimations of KrUIAnimationControl.
 */
namespace Kr.UI;

/// <summary>Changes the colour of an outline or shadow.</summary>
public sealed class KrUIAnimationOutlineShadow : KrUIAnimation
{
    [Unused] public required GraphicEffect target;
    public Color defaultColor, highlightColor = Color.Black, disabledColor = Color.Black;

    /// <summary>
    /// The same type as KrUIAnimationColor reports, so AniType alone can't tell the two classes
    /// apart.
    /// </summary>
    public override AnimationType AniType => AnimationType.Color;

    protected override EngineObject? Target => target;

    public override void StoreDefaultValues() => defaultColor = target.Color;

    private protected override IEnumerable<Property> FindProperties() =>
        [new Property<Color>(() => target.Color, v => target.Color = v,
            s => Choose(s, defaultColor, highlightColor, disabledColor), Color.Mix)];
}
