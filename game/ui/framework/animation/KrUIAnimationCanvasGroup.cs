/*
 * Hands the base class one float property, the group's alpha, which KrUIAnimationControl runs with
 * its other animations through canvasAnimations.
 */
namespace Kr.UI;

/// <summary>Fades a group.</summary>
public sealed class KrUIAnimationCanvasGroup : KrUIAnimation
{
    public required CanvasGroup cGroup;
    public float defaultAlpha, highlightAlpha = 1, disabledAlpha;

    public override AnimationType AniType => AnimationType.Canvas;

    protected override EngineObject? Target => cGroup;

    /// <summary>
    /// Overwrites a preset defaultAlpha: a group found at 0.5 gets 0.5 as its default.
    /// </summary>
    public override void StoreDefaultValues() => defaultAlpha = cGroup.Alpha;

    private protected override IEnumerable<Property> FindProperties() =>
        [new Property<float>(() => cGroup.Alpha, v => cGroup.Alpha = v,
            s => Choose(s, defaultAlpha, highlightAlpha, disabledAlpha), float.Lerp)];
}
