/*
 * Blends up to seven Vector2 values of one rectangle between the states of a KrUIAnimationControl.
 * Each value has a flag and three state fields: StoreDefaultValues fills the default from the live
 * rectangle, while the other two are set from outside. FindProperties turns each flagged value
 * into a property through Of, and leaves the rest of the rectangle alone.
 */
namespace Kr.UI;

/// <summary>Changes the place of a rectangle.</summary>
public sealed class KrUIAnimationRectTransform : KrUIAnimation
{
    public required UiRect rectTrans;

    /// <summary>
    /// With this flag and the six below all off, FindProperties yields nothing and the rectangle
    /// stays as it is.
    /// </summary>
    public bool animateAnchoredPosition;
    /// <summary>
    /// The highlighted and disabled values are absolute, not offsets from the default, and start at
    /// (0, 0). To shift an element from (40, 10) by 5 to the right, the highlight must be (45, 10).
    /// </summary>
    public Vector2 defaultAnchoredPosition, highlightAnchoredPosition, disabledAnchoredPosition;

    [Unused] public bool animateAnchorMin;
    public Vector2 defaultAnchorMin, highlightAnchorMin, disabledAnchorMin;

    [Unused] public bool animateAnchorMax;
    public Vector2 defaultAnchorMax, highlightAnchorMax, disabledAnchorMax;

    [Unused] public bool animateOffsetMin;
    public Vector2 defaultOffsetMin, highlightOffsetMin, disabledOffsetMin;

    [Unused] public bool animateOffsetMax;
    public Vector2 defaultOffsetMax, highlightOffsetMax, disabledOffsetMax;

    [Unused] public bool animateSizeDelta;
    public Vector2 defaultSizeDelta, highlightSizeDelta, disabledSizeDelta;

    [Unused] public bool animatePivot;
    public Vector2 defaultPivot, highlightPivot, disabledPivot;

    public override AnimationType AniType => AnimationType.RectTransform;

    protected override EngineObject? Target => rectTrans.Object;

    public override void StoreDefaultValues()
    {
        // All seven are read, flagged or not, and whatever was preset in the default fields is
        // lost.
        defaultAnchoredPosition = rectTrans.AnchoredPosition;
        defaultAnchorMin = rectTrans.AnchorMin;
        defaultAnchorMax = rectTrans.AnchorMax;
        defaultOffsetMin = rectTrans.OffsetMin;
        defaultOffsetMax = rectTrans.OffsetMax;
        defaultSizeDelta = rectTrans.SizeDelta;
        defaultPivot = rectTrans.Pivot;
    }

    // The order counts: anchors, offsets and size depend on one another.
    private protected override IEnumerable<Property> FindProperties()
    {
        // This is an iterator, so the flags are read while the sequence is enumerated, not when
        // the method is called.
        if (animateAnchoredPosition)
            yield return Of(() => rectTrans.AnchoredPosition, v => rectTrans.AnchoredPosition = v,
                s => Choose(s, defaultAnchoredPosition, highlightAnchoredPosition, disabledAnchoredPosition));
        if (animateAnchorMax)
            yield return Of(() => rectTrans.AnchorMax, v => rectTrans.AnchorMax = v,
                s => Choose(s, defaultAnchorMax, highlightAnchorMax, disabledAnchorMax));
        if (animateAnchorMin)
            yield return Of(() => rectTrans.AnchorMin, v => rectTrans.AnchorMin = v,
                s => Choose(s, defaultAnchorMin, highlightAnchorMin, disabledAnchorMin));
        if (animateOffsetMax)
            yield return Of(() => rectTrans.OffsetMax, v => rectTrans.OffsetMax = v,
                s => Choose(s, defaultOffsetMax, highlightOffsetMax, disabledOffsetMax));
        if (animateOffsetMin)
            yield return Of(() => rectTrans.OffsetMin, v => rectTrans.OffsetMin = v,
                s => Choose(s, defaultOffsetMin, highlightOffsetMin, disabledOffsetMin));
        if (animateSizeDelta)
            yield return Of(() => rectTrans.SizeDelta, v => rectTrans.SizeDelta = v,
                s => Choose(s, defaultSizeDelta, highlightSizeDelta, disabledSizeDelta));
        if (animatePivot)
            yield return Of(() => rectTrans.Pivot, v => rectTrans.Pivot = v, s => Choose(s, defaultPivot, highlightPivot, disabledPivot));
    }

    /// <summary>
    /// Fixes the blend for all seven: halfway from (0, 0) to (10, 20) gives (5, 10).
    /// </summary>
    private static Property<Vector2> Of(Func<Vector2> read, Action<Vector2> write, Func<State, Vector2> valueOf) =>
        new(read, write, valueOf, Vector2.Lerp);
}
