/*
 * Blends one graphic's colour between three state colours, as a member of the colorAnimations that
 * KrUIAnimationControl runs in step.
 */
namespace Kr.UI;

/// <summary>Changes a graphic's colour.</summary>
public sealed class KrUIAnimationColor : KrUIAnimation
{
    public required Graphic graphic;
    /// <summary>
    /// StoreDefaultValues replaces defaultColor; the other two stay black unless they are set.
    /// </summary>
    public Color defaultColor, highlightColor = Color.Black, disabledColor = Color.Black;

    public override AnimationType AniType => AnimationType.Color;

    protected override EngineObject? Target => graphic;

    public override void StoreDefaultValues() => defaultColor = graphic.Color;

    private protected override IEnumerable<Property> FindProperties() =>
        [new Property<Color>(() => graphic.Color, v => graphic.Color = v,
            s => Choose(s, defaultColor, highlightColor, disabledColor), Color.Mix)];
}
