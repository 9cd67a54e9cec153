/*
 * Reports a long press by gesture state and screen position for LongPressChanged.
 */
namespace Kr.Events;

public sealed class KrLongPressArgs(KrGestureState state, Vector2 screenPosition) : KrEventArgs
{
    [KrEventParameter(0)] public KrGestureState state = state;
    [KrEventParameter(1)] public Vector2 screenPosition = screenPosition;
}
