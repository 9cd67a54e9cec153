using Kr.Sound;

namespace Kr.UI;

/// <summary>
/// Moves an element between its default, highlighted and disabled look by running all its animations together, on unscaled time.
/// A new control counts as default; its default look is the one it has when it is set up.
/// </summary>
public class KrUIAnimationControl : KrBehaviour
{
    /// <summary>The duration in seconds.</summary>
    public float duration = 0.1f, pingPongDuration = 1;

    /// <summary>The sounds played when a timed change towards each state begins.</summary>
    public KrUISoundId soundDefault, soundHighlight, soundDisabled;

    public KrUIAnimationColor[] colorAnimations = [];
    public KrUIAnimationTransform[] transformAnimations = [];
    public KrUIAnimationCanvasGroup[] canvasAnimations = [];
    [Unused] public KrUIAnimationFillAmount[] fillAmountAnimations = [];
    public KrUIAnimationRectTransform[] rectTransformAnimations = [];
    [Unused] public KrUIAnimationLayoutElement[] layoutElementAnimations = [];
    [Unused] public KrUIAnimationOutlineShadow[] outlineShadowAnimations = [];

    protected bool isActive = true, initialized;

    private KrUIAnimation[] uiAnimations = [];
    private Action? callback;

    public KrUIAnimation.State CurrentState { get; private set; }

    /// <summary>The state that the control is changing to, or is in.</summary>
    public KrUIAnimation.State TargetState { get; private set; }

    public bool IsPingPongActive { get; private set; }

    private IEnumerable<KrUIAnimation> AllAnimations =>
    [
        .. colorAnimations, .. transformAnimations, .. canvasAnimations, .. fillAmountAnimations,
        .. rectTransformAnimations, .. layoutElementAnimations, .. outlineShadowAnimations,
    ];

    public override void Init()
    {
        if (initialized) return;
        uiAnimations = [.. AllAnimations];
        foreach (KrUIAnimation animation in uiAnimations) animation.SetupAnimation(duration);
        initialized = true;
    }

    /// <summary>A request for the state it is in or on the way to is ignored, together with its callback.</summary>
    public void StartAnimation(KrUIAnimation.State targetState, bool instant) => StartAnimation(targetState, null, instant);

    public void StartAnimation(KrUIAnimation.State targetState, float customDuration) => StartAnimation(targetState, null, customDuration);

    public void StartAnimation(KrUIAnimation.State targetState, Action? callback, bool instant)
    {
        if (!Accepts(targetState, callback)) return;
        if (instant) InstantTransition(targetState);
        else StartTransition(targetState, duration);
    }

    public void StartAnimation(KrUIAnimation.State targetState, Action? callback, float customDuration)
    {
        if (Accepts(targetState, callback)) StartTransition(targetState, customDuration);
    }

    private bool Accepts(KrUIAnimation.State targetState, Action? callback)
    {
        IsPingPongActive = false;
        if (targetState == CurrentState || targetState == TargetState) return false;
        this.callback = callback;
        return true;
    }

    private void StartTransition(KrUIAnimation.State targetState, float duration)
    {
        Init();
        PlaySound(targetState);
        CurrentState = KrUIAnimation.State.Transition;
        TargetState = targetState;
        foreach (KrUIAnimation animation in uiAnimations) animation.StartAnimation(targetState, duration);
        RegisterForUpdate(KrUIManager.Instance);
    }

    public override void OnUpdate()
    {
        bool isOver = true;
        foreach (KrUIAnimation animation in uiAnimations)
        {
            animation.UpdateAnimation(Clock.UnscaledDelta);
            isOver &= animation.TweenState == TweenState.Stopped;
        }
        if (isOver) StopTransition();
    }

    /// <summary>Jumps to the end of the change.</summary>
    public void StopTransition()
    {
        Init();
        CurrentState = TargetState;
        if (IsPingPongActive)
        {
            StartPingPong();
            return;
        }
        UnregisterFromUpdate();
        foreach (KrUIAnimation animation in uiAnimations) animation.StopAnimation(CurrentState);
        Action? waiting = callback;
        callback = null; // it may start the next motion with a callback of its own
        waiting?.Invoke();
    }

    /// <summary>Jumps to a state, whatever it is doing now.</summary>
    public void InstantTransition(KrUIAnimation.State targetState)
    {
        TargetState = targetState;
        StopTransition();
    }

    /// <summary>Pulses between the default and the highlighted look, to draw the player's attention.</summary>
    public void StartPingPong()
    {
        IsPingPongActive = true;
        bool isHigh = CurrentState == KrUIAnimation.State.Highlight || TargetState == KrUIAnimation.State.Highlight;
        StartTransition(isHigh ? KrUIAnimation.State.Default : KrUIAnimation.State.Highlight, pingPongDuration);
    }

    public void StopPingPong()
    {
        if (!IsPingPongActive) return;
        IsPingPongActive = false;
        StartTransition(KrUIAnimation.State.Default, duration);
    }

    public void SetEnabled(bool enable)
    {
        StartAnimation(enable ? KrUIAnimation.State.Default : KrUIAnimation.State.Disabled, instant: false);
        isActive = enable;
    }

    /// <summary>Shows the look of a state at once, also before the control is set up. It stays in the state that it is in.</summary>
    [Unused]
    public void DebugSetState(KrUIAnimation.State targetState)
    {
        foreach (KrUIAnimation animation in AllAnimations) animation.SetValues(targetState);
    }

    /// <summary>Logs when an animation has nothing to animate.</summary>
    [Unused]
    public void CheckIntegrity()
    {
        bool isBroken = false;
        foreach (KrUIAnimation animation in uiAnimations) isBroken |= animation.IntegrityTest();
        if (isBroken) Log.Error($"[{GetType().Name}] has broken setup. ({Object.Path})", this);
    }

    private void PlaySound(KrUIAnimation.State targetState)
    {
        KrUISoundId sound = targetState switch
        {
            KrUIAnimation.State.Disabled => soundDisabled,
            KrUIAnimation.State.Highlight => soundHighlight,
            _ => soundDefault,
        };
        if (sound != KrUISoundId.NONE) KrSoundManager.PlayUISound(sound);
    }
}
