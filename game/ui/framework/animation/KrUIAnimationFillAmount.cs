/*
 * Blends an image's fill amount between three state values, as a member of the
 * fillAmountAnimations of KrUIAnimationControl.
 */
namespace Kr.UI;

/// <summary>Fills and empties an image.</summary>
public sealed class KrUIAnimationFillAmount : KrUIAnimation
{
    [Unused] public required Image sprite;
    public float defaultFillAmount, highlightFillAmount = 1, disabledFillAmount;

    public override AnimationType AniType => AnimationType.FillAmount;

    protected override EngineObject? Target => sprite;

    public override void StoreDefaultValues() => defaultFillAmount = sprite.FillAmount;

    /// <summary>
    /// The last lambda reads the three fields when it is called, so a default stored after the
    /// property is built still counts.
    /// </summary>
    private protected override IEnumerable<Property> FindProperties() =>
    [
        new Property<float>(() => sprite.FillAmount, v => sprite.FillAmount = v,
            s => Choose(s, defaultFillAmount, highlightFillAmount, disabledFillAmount), float.Lerp),
    ];
}
