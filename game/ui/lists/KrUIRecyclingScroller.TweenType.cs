/*
 * Names the curves that TweenPosition hands to Tweens.Between to get from the start of a jump to
 * its end.
 */
namespace Kr.UI;

public sealed partial class KrUIRecyclingScroller
{
    /// <summary>How a jump gathers and loses speed.</summary>
    public enum TweenType
    {
        /// <summary>
        /// With immediate, TweenPosition skips its loop and sets the end position at once, even if
        /// a time is given.
        /// </summary>
        immediate = 0, linear = 1, spring = 2,
        easeInQuad = 3, easeOutQuad = 4, easeInOutQuad = 5,
        easeInCubic = 6, easeOutCubic = 7, easeInOutCubic = 8,
        easeInQuart = 9, easeOutQuart = 10, easeInOutQuart = 11,
        easeInQuint = 12, easeOutQuint = 13, easeInOutQuint = 14,
        easeInSine = 15, easeOutSine = 16, easeInOutSine = 17,
        easeInExpo = 18, easeOutExpo = 19, easeInOutExpo = 20,
        easeInCirc = 21, easeOutCirc = 22, easeInOutCirc = 23,
        easeInBounce = 24, easeOutBounce = 25, easeInOutBounce = 26,
        easeInBack = 27, easeOutBack = 28, easeInOutBack = 29,
        easeInElastic = 30, easeOutElastic = 31, easeInOutElastic = 32,
    }
}
