/*
 * Turns pointer events into state requests to the inherited StartAnimation, which ignores a state
 * already reached or under way.
 */
namespace Kr.UI;

/// <summary>Highlights its element while it is pressed.</summary>
public sealed class KrUIAnimationControlPointer : KrUIAnimationControl, IPointerDownHook, IPointerUpHook, IPointerExitHook
{
    /// <summary>Leaving the element ends the highlight.</summary>
    public bool defaultOnExit = true;

    /// <summary>
    /// False until Init has run and after SetEnabled(false), so that a press can't pull a disabled
    /// element out of its look.
    /// </summary>
    private bool Reacts => initialized && isActive;

    public void OnPointerDown(PointerEvent e) { if (Reacts) StartAnimation(KrUIAnimation.State.Highlight, instant: false); }

    public void OnPointerUp(PointerEvent e) { if (Reacts) StartAnimation(KrUIAnimation.State.Default, instant: false); }

    public void OnPointerExit(PointerEvent e)
    {
        // While the highlight is still coming up, CurrentState is Transition, so leaving at that
        // moment turns it back too.
        if (Reacts && defaultOnExit && CurrentState != KrUIAnimation.State.Default)
            StartAnimation(KrUIAnimation.State.Default, instant: false);
    }
}
