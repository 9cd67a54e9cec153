namespace Kr.UI;

/// <summary>
/// Lets a shine pass over its element again and again, until it is stopped. On unscaled time, so also while the game is paused.
/// </summary>
public sealed class SoftMaskAnimation : KrBehaviour
{
    public SoftMask softMask = null!;

    /// <summary>Seconds: one pass, the rest between two, and the wait before the first.</summary>
    public float animationLength = 3;
    public float animationDelay = 5;
    public float startDelay = 1;

    /// <summary>What the passing time moves, and whether a curve shapes it.</summary>
    public bool animatePosition = true;
    public bool useQuadric;
    [Unused] public bool usePositionCurve;
    [Unused] public Curve? positionCurve;
    [Unused] public bool animateOpacity;
    [Unused] public bool useOpacityCurve;
    [Unused] public Curve? opacityCurve;
    [Unused] public bool animateSize;
    [Unused] public bool useSizeCurve;
    [Unused] public Curve? sizeCurve;

    private bool isPlaying;

    /// <summary>Time within the pass, and within rest and pass together.</summary>
    private float currentAnimationTime;
    private float currentGlobalTime;

    public void StartAnimation()
    {
        currentGlobalTime = animationDelay - startDelay;
        currentAnimationTime = 0;
        isPlaying = true;
        RegisterForUpdate(KrUIManager.Instance);
    }

    /// <summary>The mask stays as it is.</summary>
    public void StopAnimation()
    {
        UnregisterFromUpdate();
        isPlaying = false;
    }

    public override void OnUpdate()
    {
        if (isPlaying && animationLength > 0) Advance(Clock.UnscaledDelta);
    }

    private void Advance(float passed)
    {
        currentGlobalTime += passed;
        if (currentGlobalTime > animationDelay)
        {
            currentAnimationTime = currentAnimationTime + passed >= animationLength ? 0 : currentAnimationTime + passed;
            ShowAt(currentAnimationTime / animationLength);
        }
        float cycle = animationDelay + animationLength;
        if (currentGlobalTime >= cycle) currentGlobalTime %= cycle;
    }

    private void ShowAt(float t)
    {
        if (animatePosition) softMask.Offset = useQuadric ? Quartic(t) : Shape(t, usePositionCurve, positionCurve);
        if (animateOpacity) softMask.AlphaMultiplier = Shape(t, useOpacityCurve, opacityCurve);
        if (animateSize) softMask.WidthFactor = Shape(t, useSizeCurve, sizeCurve);
    }

    private static float Shape(float t, bool useCurve, Curve? curve) => useCurve && curve is not null ? curve.Evaluate(t) : t;

    private static float Quartic(float t) => t < 0.5f ? 8 * t * t * t * t : 1 - 8 * MathF.Pow(1 - t, 4);
}
