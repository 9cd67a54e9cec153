/*
 * Moves the content of a scroll view by drag, by wheel and on its own. OnBeginDrag stores where
 * pointer and content were, and OnDrag places the content from these. Once a frame OnLateFrame
 * follows the selection, then either measures the speed of the drag or lets the content roll and
 * spring back, and reports last. Velocity carries the speed from MeasureSpeed to Roll, and Gap
 * tells how far the content is from its allowed place.
 */
using System.Numerics;

namespace Kr.Engine;

public partial class ScrollView
{
    /// <summary>Seconds in which elastic ends pull back about two thirds of the way.</summary>
    private const float SpringTime = 0.1f;

    public virtual void OnPotentialDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) Velocity = Vector2.Zero;
    }

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || Content is null || !IsActiveAndEnabled) return;
        dragFrom = View.FromScreen(e.Position);
        contentFrom = Content.AnchoredPosition;
        isDragged = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!isDragged || Content is null) return;
        Vector2 by = View.FromScreen(e.Position) - dragFrom;
        // Reckoned from the start of the drag, not from the last event, so the resistance below is
        // not applied twice to the same distance.
        Content.AnchoredPosition = contentFrom + new Vector2(Horizontal ? by.X : 0, Vertical ? by.Y : 0);
        Vector2 gap = Gap, size = View.Size;
        // Beyond an end the content follows the finger less and less.
        if (Limit == ScrollLimit.Elastic) gap -= new Vector2(Stretch(gap.X, size.X), Stretch(gap.Y, size.Y));
        Content.AnchoredPosition += gap;
    }

    /// <summary>
    /// Distance to leave open beyond an end, which stays below the view's size: in a view of 400, a
    /// gap of 100 leaves about 48.
    /// </summary>
    private static float Stretch(float gap, float size) =>
        size <= 0 ? 0 : (1 - 1 / (MathF.Abs(gap) * 0.55f / size + 1)) * size * MathF.Sign(gap);

    public virtual void OnEndDrag(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) isDragged = false;
    }

    public virtual void OnScroll(PointerEvent e)
    {
        if (Content is null || !IsActiveAndEnabled) return;
        // A plain wheel moves a list that only goes sideways, too.
        Vector2 by = Vertical ? new(Horizontal ? -e.Scroll.X : 0, -e.Scroll.Y) : new(e.Scroll.Y - e.Scroll.X, 0);
        Content.AnchoredPosition += by * WheelStep;
        // Gap is read again after the move, so the wheel stops at the ends even when they are
        // elastic.
        Content.AnchoredPosition += Gap;
        Velocity = Vector2.Zero;
    }

    public void OnLateFrame()
    {
        if (Content is null) return;
        float seconds = Clock.UnscaledDelta;
        if (FollowsSelection && EventSystem.ShowsFocus) Follow(seconds);
        if (isDragged) MeasureSpeed(seconds);
        else Roll(seconds);
        // Stored after all moves of this frame, so that MeasureSpeed sees only what comes after
        // it.
        lastPosition = Content.AnchoredPosition;
        Report();
    }

    private void Follow(float seconds)
    {
        SceneObject? selected = EventSystem.Current ? EventSystem.Current.Selected : null;
        if (isDragged || !selected || selected.Transform is not UiRect chosen || !chosen.IsChildOf(Content!)) return;
        Vector2 way = WayTo(chosen, 16);
        if (way.LengthSquared() < 1) return;
        // The exponential makes the pace independent of the frame rate: at 1/60 second, about 26
        // percent of the way is covered.
        Content!.AnchoredPosition += way * (1 - MathF.Exp(-seconds * 18));
        Velocity = Vector2.Zero;
    }

    private void MeasureSpeed(float seconds)
    {
        // A frame without time would divide by zero.
        if (seconds <= 0) return;
        Vector2 speed = (Content!.AnchoredPosition - lastPosition) / seconds;
        // Blending smooths uneven pointer steps: at 1/60 second a sixth of the new speed is taken,
        // from 0.1 seconds on all of it.
        Velocity = HasInertia ? Vector2.Lerp(Velocity, speed, Math.Clamp(seconds * 10, 0, 1)) : Vector2.Zero;
    }

    private void Roll(float seconds)
    {
        Vector2 gap = Gap;
        // Squared length, so gaps up to half a unit count as closed.
        if (gap.LengthSquared() > 0.25f)
        {
            if (Limit == ScrollLimit.Clamped)
            {
                Content!.AnchoredPosition += gap;
                Velocity = Vector2.Zero;
                return;
            }
            // Spring works on springSpeed; copying Velocity in and out lets a fling run into the
            // spring without a jump in speed.
            springSpeed = Velocity;
            Vector2 left = Spring(gap, seconds);
            Content!.AnchoredPosition += gap - left;
            Velocity = springSpeed;
            return;
        }
        if (Velocity == Vector2.Zero) return;
        // The power makes the loss depend on time, not on frames: with 0.135, a speed of 1000 is
        // about 367 after half a second.
        Velocity *= MathF.Pow(Deceleration, seconds);
        if (!HasInertia || Velocity.LengthSquared() < 1) Velocity = Vector2.Zero;
        Content!.AnchoredPosition += Velocity * seconds;
        if (Limit == ScrollLimit.Clamped) Content.AnchoredPosition += Gap;
    }

    /// <summary>Lets a gap close without overshooting; gives what is left of it.</summary>
    private Vector2 Spring(Vector2 gap, float seconds)
    {
        float pull = 2 / SpringTime, fade = MathF.Exp(-pull * seconds);
        // A critically damped spring, solved exactly for the time step. The gap shrinks as the
        // content advances, hence the minus before springSpeed. A gap of 100 at rest has about 41
        // left after 0.1 seconds: pull 20, drift 200, fade 0.135.
        Vector2 drift = (-springSpeed + pull * gap) * seconds;
        springSpeed = (springSpeed + pull * drift) * fade;
        Vector2 left = (gap + drift) * fade;
        // The same half unit as in Roll; the rest is closed at once, so the spring comes to an
        // end.
        if (left.LengthSquared() < 0.25f)
        {
            left = Vector2.Zero;
            springSpeed = Vector2.Zero;
        }
        return left;
    }

    private void Report()
    {
        var now = (ViewArea, ContentArea);
        // Both rectangles are compared, so a resized view or content is reported as well as a
        // scrolled one.
        if (now == last) return;
        last = now;
        var (view, content) = now;
        if (horizontalBar) horizontalBar.SetQuietly(HorizontalPosition, content.Width <= 0 ? 1 : view.Width / content.Width);
        if (verticalBar) verticalBar.SetQuietly(VerticalPosition, content.Height <= 0 ? 1 : view.Height / content.Height);
        Changed.Invoke(NormalizedPosition);
    }

    /// <summary>
    /// Ends the drag and the rolling, so that neither goes on when the view is enabled again.
    /// </summary>
    protected internal override void OnDisable()
    {
        isDragged = false;
        Velocity = Vector2.Zero;
    }
}
