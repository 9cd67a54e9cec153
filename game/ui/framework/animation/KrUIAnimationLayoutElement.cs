/*
 * Blends the preferred width, the preferred height or both between three state values, for the
 * layoutElementAnimations of KrUIAnimationControl.
 */
namespace Kr.UI;

/// <summary>Changes the size that an element asks its layout for.</summary>
public sealed class KrUIAnimationLayoutElement : KrUIAnimation
{
    [Unused] public required LayoutElement targetLayoutElement;
    [Unused] public bool animateWidth, animateHeight;
    /// <summary>
    /// Highlighted and disabled sizes start at 0, so an axis that is switched on needs both set, or
    /// the element asks for no room there.
    /// </summary>
    public float defaultWidth, highlightWidth, disabledWidth;
    public float defaultHeight, highlightHeight, disabledHeight;

    public override AnimationType AniType => AnimationType.LayoutElement;

    protected override EngineObject? Target => targetLayoutElement;

    public override void InitAnimation()
    {
        // The error doesn't end the setup: the base still runs, but FindProperties yields nothing
        // to animate.
        if (!animateWidth && !animateHeight) Log.Error("UI: Transform Animation not properly set up");
        base.InitAnimation();
    }

    public override void StoreDefaultValues()
    {
        // Both sizes are stored whatever the flags say; a flag decides only whether its axis
        // becomes a property.
        defaultWidth = targetLayoutElement.PreferredWidth;
        defaultHeight = targetLayoutElement.PreferredHeight;
    }

    private protected override IEnumerable<Property> FindProperties()
    {
        if (animateWidth)
            yield return new Property<float>(() => targetLayoutElement.PreferredWidth, v => targetLayoutElement.PreferredWidth = v,
                s => Choose(s, defaultWidth, highlightWidth, disabledWidth), float.Lerp);
        if (animateHeight)
            yield return new Property<float>(() => targetLayoutElement.PreferredHeight, v => targetLayoutElement.PreferredHeight = v,
                s => Choose(s, defaultHeight, highlightHeight, disabledHeight), float.Lerp);
    }
}
