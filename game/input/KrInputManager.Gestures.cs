/*
 * Turns pointer gestures on the game world into calls of replaceable handlers, and some into
 * direct effects such as cancelling a context menu or highlighting meshes and terrain.
 * SetupGestures ties each gesture object to a private method here and only then lets the shared
 * pointers watch it; the setters that follow start and stop that watching at any later time. Most
 * of the private methods ask the state of the game, put the position or movement into one of two
 * argument objects that serve for all events, and call the handler if one is set.
 */
using Kr.UI;
using Kr.VisualFx;
using static Kr.KrAdministration;

namespace Kr;

// What fingers and mouse do on the world, not on the interface.
public partial class KrInputManager
{
    /// <summary>
    /// Where and how far, both as shares of the screen. For a pinch, x of <see cref="Delta"/> grows with the distance of the fingers.
    /// </summary>
    public sealed class KrInputEventArgs
    {
        public Vector2 Delta { get; set; }

        public Vector2 Position { get; set; }
    }

    /// <summary>A place on the screen in pixels.</summary>
    public sealed class KrVector2EventArgs
    {
        public Vector2 Value { get; set; }
    }

    /// <summary>
    /// SetupGestures attaches to the objects that stand here when it runs and skips those that are
    /// null. An object put in later has no method attached and would report to nobody.
    /// </summary>
    public KrTransformGesture? panGesture = new(), scaleGesture = new() { withWheel = true };
    /// <summary>
    /// Only singleTapGesture has waitsForMore set, which lets OnSingleTap keep silent when a second
    /// tap follows; its NoDelay twin reports without that wait.
    /// </summary>
    public KrTapGesture? singleTapGesture = new() { waitsForMore = true }, singleTapNoDelayGesture = new(),
        doubleTapGesture = new() { numberOfTaps = 2 }, multiTapGesture = new() { numberOfTaps = 5 };
    public KrPressGesture? pressGesture = new(onRelease: false), releaseGesture = new(onRelease: true);
    public KrLongPressGesture? longPressGesture = new();

    private readonly KrPointers pointers = new();
    /// <summary>
    /// Pan and pinch write into the same object, so each overwrites the numbers of the other.
    /// </summary>
    private readonly KrInputEventArgs moved = new();
    private readonly KrVector2EventArgs touched = new();
    /// <summary>
    /// Set by the number of touches at the start of a pan, and cleared together when it completes.
    /// </summary>
    private bool singlePanActive, doublePanActive;

    /// <summary>
    /// One handler each; whoever needs them only for a while puts the old one back. The arguments serve again in the next call.
    /// </summary>
    public Action<object, KrInputEventArgs>? OnSinglePan { get; set; }

    public Action<object, KrInputEventArgs>? OnDoublePan { get; set; }

    public Action<object, KrInputEventArgs>? OnPinch { get; set; }

    public Action<object, KrInputEventArgs>? OnPinchStart { get; set; }

    /// <summary>A single tap, told only when no second one follows.</summary>
    public Action<object, KrVector2EventArgs>? OnSingleTap { get; set; }

    public Action<object, KrVector2EventArgs>? OnSingleTapNoDelay { get; set; }

    public Action<object, KrVector2EventArgs>? OnMultiTap { get; set; }

    public Action<object, KrVector2EventArgs>? OnDoubleTap { get; set; }

    public Action<object, KrVector2EventArgs>? OnPress { get; set; }

    public Action<object, KrVector2EventArgs>? OnRelease { get; set; }

    /// <summary>The player drags the world with one finger or the mouse.</summary>
    public static bool SinglePanActive => Instance && Instance.singlePanActive;

    [Unused] public static bool DoublePanActive => Instance && Instance.doublePanActive;

    /// <summary>Whether a touch at this place means the world: nothing of the interface lies there.</summary>
    public static bool IsValidInputPosition(Vector2 screenPos, bool reverseY)
    {
        // While loading, or without an event system to ask, no place counts as world.
        if (GameLoading || !EventSystem.Current) return false;
        // Flips a Y counted from the other edge: on a screen 1080 high, 200 becomes 880.
        if (reverseY) screenPos.Y = Display.Height - screenPos.Y;
        SceneObject? top = EventSystem.TopObjectAt(screenPos);
        // Only the topmost object decides. Nothing hit at all is open world and valid.
        return top == null || top.Layer != (int)KrLayer.UI;
    }

    /// <summary>A gesture that the scene does without is left out.</summary>
    private void SetupGestures()
    {
        // These subscriptions are not taken back, so a second call would make each gesture run its
        // method twice.
        if (panGesture is not null)
        {
            panGesture.Transformed += GesturePanEvent;
            panGesture.TransformStarted += GesturePanStarted;
            panGesture.TransformCompleted += GesturePanCompleted;
        }
        if (scaleGesture is not null)
        {
            scaleGesture.Transformed += GestureScaleEvent;
            scaleGesture.TransformStarted += GestureScaleStartedEvent;
        }
        if (singleTapGesture is not null) singleTapGesture.Tapped += GestureSingleTapEvent;
        if (singleTapNoDelayGesture is not null) singleTapNoDelayGesture.Tapped += GestureSingleTapNoDelayEvent;
        if (multiTapGesture is not null) multiTapGesture.Tapped += GestureMultiTapEvent;
        if (doubleTapGesture is not null) doubleTapGesture.Tapped += GestureDoubleTapEvent;
        if (pressGesture is not null) pressGesture.Happened += GesturePressEvent;
        if (releaseGesture is not null) releaseGesture.Happened += GestureReleasedEvent;
        SetPanGestureActive(true);
        SetScaleGestureActive(true);
        SetSingleTapGestureActive(true);
        SetSingleTapNoFailGestureActive(true);
        SetMultiTapGestureActive(true);
        SetDoubleTapGestureActive(true);
        SetLongPressGestureActive(true);
        SetPressGestureActive(true);
        SetReleaseGestureActive(true);
    }

    public void SetPanGestureActive(bool active) => pointers.Watch(panGesture, active);

    public void SetScaleGestureActive(bool active) => pointers.Watch(scaleGesture, active);

    public void SetSingleTapGestureActive(bool active) => pointers.Watch(singleTapGesture, active);

    public void SetSingleTapNoFailGestureActive(bool active) => pointers.Watch(singleTapNoDelayGesture, active);

    public void SetMultiTapGestureActive(bool active) => pointers.Watch(multiTapGesture, active);

    public void SetDoubleTapGestureActive(bool active) => pointers.Watch(doubleTapGesture, active);

    public void SetPressGestureActive(bool active) => pointers.Watch(pressGesture, active);

    public void SetReleaseGestureActive(bool active) => pointers.Watch(releaseGesture, active);

    public void SetLongPressGestureActive(bool active)
    {
        pointers.Watch(longPressGesture, active);
        // Removing first keeps it at one subscription, however often this is switched on; removing
        // one that isn't there does nothing.
        KrEvents.LongPressChanged -= longPressMenus.OnLongPress;
        if (active) KrEvents.LongPressChanged += longPressMenus.OnLongPress;
    }

    /// <summary>
    /// The event lies outside this object and would go on calling longPressMenus after the manager
    /// is gone.
    /// </summary>
    protected override void OnDestroy() => SetLongPressGestureActive(false);

    private void GesturePanEvent(KrTransformGesture pan)
    {
        if (!GesturesActive) return;
        // The step since the last event, not since the start: from 0.40 to 0.43 across gives an X
        // of 0.03. The touches are counted anew each time, so a finger that joins moves the calls
        // from OnSinglePan to OnDoublePan.
        moved.Delta = pan.NormalizedScreenPosition - pan.PreviousNormalizedScreenPosition;
        moved.Position = pan.NormalizedScreenPosition;
        (pan.NumTouches > 1 ? OnDoublePan : OnSinglePan)?.Invoke(this, moved);
    }

    private void GesturePanStarted(KrTransformGesture pan)
    {
        if (!GesturesActive) return;
        if (pan.NumTouches > 1) doublePanActive = true;
        else singlePanActive = true;
    }

    /// <summary>
    /// Doesn't ask GesturesActive: a pan that ends after gestures were switched off must still
    /// clear its flag, or it would stay set.
    /// </summary>
    private void GesturePanCompleted(KrTransformGesture pan) => singlePanActive = doublePanActive = false;

    private void GestureScaleEvent(KrTransformGesture pinch)
    {
        if (IsPinch(pinch)) OnPinch?.Invoke(this, moved);
    }

    private void GestureScaleStartedEvent(KrTransformGesture pinch)
    {
        if (!IsPinch(pinch)) return;
        // Comes after the check, so a scale with fewer than two touches leaves the menu open.
        KrUIWindowController.CancelContextMenu();
        OnPinchStart?.Invoke(this, moved);
    }

    private bool IsPinch(KrTransformGesture pinch)
    {
        // Half of the relative change: a scale of 1.1 gives 0.05, 0.9 gives -0.05, and fingers
        // that keep their distance give 0. Both callers rely on this method to fill the arguments
        // before they call a handler.
        moved.Delta = new((pinch.DeltaScale - 1) * 0.5f, 0);
        moved.Position = pinch.NormalizedScreenPosition;
        return GesturesActive && pinch.NumTouches > 1;
    }

    private void GestureSingleTapEvent(Vector2 position) => Tell(GesturesActive, OnSingleTap, position);

    private void GestureSingleTapNoDelayEvent(Vector2 position)
    {
        Tell(GesturesActive, OnSingleTapNoDelay, position);
        // GesturesActive is read again after the handler has run, so a handler that switches
        // gestures off also prevents the pick-up.
        if (GesturesActive) longPressMenus.PickUpAt(position);
    }

    /// <summary>Testers tap five times to report a fault. In a build for players nothing opens.</summary>
    private void GestureMultiTapEvent(Vector2 position)
    {
        Tell(GesturesActive, OnMultiTap, position);
        if (GesturesActive) KrUIWindowController.OpenMantisWindow();
    }

    private static void GestureDoubleTapEvent(Vector2 position)
    {
        // Asks for a running game rather than GesturesActive, and does nothing while no effects
        // system exists.
        if (!GameRunning || !KrVisualFxSystem.Instance) return;
        KrVisualFxSystem.Instance.ActivateMeshHighlighting();
        KrVisualFxSystem.Instance.ActivateTerrainHighlighting();
    }

    private void GesturePressEvent(Vector2 position) => Tell(GameRunning, OnPress, position);

    /// <summary>
    /// Told whatever the state of the game, so whoever heard a press also hears its end when the
    /// game has stopped in between.
    /// </summary>
    private void GestureReleasedEvent(Vector2 position) => Tell(true, OnRelease, position);

    private void Tell(bool isAllowed, Action<object, KrVector2EventArgs>? handler, Vector2 position)
    {
        // Written even when nobody is told; a missing handler is simply passed over.
        touched.Value = position;
        if (isAllowed) handler?.Invoke(this, touched);
    }
}
