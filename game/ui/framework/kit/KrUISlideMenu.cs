namespace Kr.UI;

/// <summary>A panel that slides in over a darkened screen and out again.</summary>
[Unused]
public sealed class KrUISlideMenu : KrBehaviour
{
    public enum State { Closed = 0, Closing = 1, Open = 2, Opening = 3 }

    /// <summary>How far it slides, in its own widths and heights.</summary>
    public int moveX, moveY;

    /// <summary>Darkens the rest; a press on it closes the panel.</summary>
    public Image backgroundImage = null!;
    public bool tapBackgroundToClose = true;

    /// <summary>Turns by these degrees while the panel opens.</summary>
    public Image? expandIcon;
    public Vector3 targetRotation;

    /// <summary>The duration in seconds.</summary>
    public float animationDuration = 0.5f;

    private readonly KrValueTween<float> alphaTween = new(float.Lerp);
    private readonly KrValueTween<Vector2> posTween = new(Vector2.Lerp);
    private readonly KrValueTween<Quaternion> rotTween = new(Quaternion.Lerp);
    private Vector2 positionOpen, positionClosed;
    private Quaternion rotationClosed, rotationOpen;
    private UiRect rectTrans = null!;
    private CanvasGroup backgroundCanvasGroup = null!;

    public State CurrentState { get; private set; }

    public override void Init()
    {
        rectTrans = Object.UiRect;
        backgroundCanvasGroup = backgroundImage.Object.GetOrAdd<CanvasGroup>();
        backgroundCanvasGroup.Alpha = 0;
        backgroundCanvasGroup.BlocksPointer = false;
        if (backgroundImage.Get<Button>() is { } button) button.Clicked.Add(BackgroundTap);
        positionClosed = rectTrans.AnchoredPosition;
        positionOpen = positionClosed + new Vector2(moveX, moveY) * rectTrans.Size;
        rotationClosed = expandIcon ? expandIcon.Transform.LocalRotation : Quaternion.Identity;
        rotationOpen = Turn.Euler(targetRotation.X, targetRotation.Y, targetRotation.Z);
    }

    public void Open() { if (CurrentState != State.Open) Slide(State.Opening, 1, positionOpen, rotationOpen); }

    public void Close() { if (CurrentState != State.Closed) Slide(State.Closing, 0, positionClosed, rotationClosed); }

    public void Toggle()
    {
        if (CurrentState is State.Open or State.Opening) Close(); else Open();
    }

    public void BackgroundTap() { if (tapBackgroundToClose) Close(); }

    /// <summary>Starts from where the panel is now, whatever it was doing.</summary>
    private void Slide(State state, float alpha, Vector2 position, Quaternion rotation)
    {
        CurrentState = state;
        backgroundCanvasGroup.BlocksPointer = state == State.Opening;
        alphaTween.Start(backgroundCanvasGroup.Alpha, alpha, animationDuration, Ease.Quintic);
        posTween.Start(rectTrans.AnchoredPosition, position, animationDuration, Ease.Quintic);
        if (expandIcon) rotTween.Start(expandIcon.Transform.LocalRotation, rotation, animationDuration, Ease.Quintic);
        RegisterForUpdate(KrUIManager.Instance);
    }

    public override void OnUpdate()
    {
        float seconds = Clock.UnscaledDelta;
        alphaTween.Update(seconds);
        posTween.Update(seconds);
        rotTween.Update(seconds);
        backgroundCanvasGroup.Alpha = alphaTween.Value;
        rectTrans.AnchoredPosition = posTween.Value;
        if (expandIcon) expandIcon.Transform.LocalRotation = rotTween.Value;
        if (alphaTween.State != TweenState.Stopped) return;
        CurrentState = CurrentState == State.Opening ? State.Open : State.Closed;
        UnregisterFromUpdate();
    }
}
