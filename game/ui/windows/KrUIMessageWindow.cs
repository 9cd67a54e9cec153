using System.Collections;

namespace Kr.UI;

/// <summary>A short notice that goes by itself, or when it is pressed.</summary>
public sealed class KrUIMessageWindow : KrUIWindow<KrUIMessageWindow.KrUIMessageWindowData>
{
    public sealed class KrUIMessageWindowData : KrUIWindowData
    {
        /// <summary>May hold the usual tags.</summary>
        public string messageText;

        /// <summary>Seconds from when the notice has fully appeared.</summary>
        public float messageDuration;
        public Action? actionClose;

        /// <summary>
        /// Set for what is told of the machine at the moment: the notice stays as long as this is so, or until another one waits. In a menu
        /// and on the map it has nothing to say.
        /// </summary>
        public Func<bool>? isStillSo;

        /// <summary>Languages that write a word as one sign or two have short texts: those need the shortest time.</summary>
        private const float LettersPerSecond = 10, ShortestTime = 4;

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_MESSAGE;

        /// <summary>Seconds in which a text is read by somebody who looks elsewhere at first.</summary>
        public static float TimeToRead(string text) => MathF.Max(ShortestTime, text.Length / LettersPerSecond);

        public KrUIMessageWindowData(string text, float duration = 3, int id = 0, Action? actionClose = null) =>
            (messageText, messageDuration, windowID, this.actionClose) = (text, duration, id, actionClose);

        public KrUIMessageWindowData(string text, float duration, int id, bool soundOnOpen) : this(text, duration, id) =>
            this.soundOnOpen = soundOnOpen;
    }

    /// <summary>From the upper edge, over a menu: nothing else stands there. A ring may have its title there.</summary>
    private static readonly Vector2 overMenu = new(0, -20), besideRing = new(-40, -20);

    /// <summary>In the lower left corner: anywhere else it would cover icons or the menu of one.</summary>
    private static readonly Vector2 onMap = new(40, 40);

    /// <summary>The controls that lead to the office, where texts name them. In a menu they lead out, or nowhere.</summary>
    private static readonly string[] waysToOffice = ["Company", "Mission"];

    public KrUIButton buttonMessageWindow = null!;

    private NoticePlate plate = null!;
    private Routine? timer;

    public override bool CountsAsOpen => false;

    internal override void Build()
    {
        // As wide as a glance: the arrow of the way stands beside it.
        plate = NoticePlate.Build(AddContent(), new(0.5f, 1), overMenu.Y, Palette.Yellow, mostOverWorld: 500);
        buttonMessageWindow = plate.Object.Add<KrUIButton>(b =>
        {
            b.Navigation = Navigation.None;
            b.textLabel = plate.Label;
        });
        FadeContent(Motion.Hud);
    }

    public override void InitWindow()
    {
        base.InitWindow();
        buttonMessageWindow.onClick += () => Close(requeue: false);
    }

    protected override bool IsPast(KrUIMessageWindowData data) =>
        data.isStillSo is not null && (KrUIManager.ActiveMenu || KrAdministration.MapActive)
            || KrUIManager.ActiveMenu && Array.Exists(waysToOffice, way => ControlIcons.IsIn(data.messageText, way));

    /// <summary>A menu or the map has opened.</summary>
    internal void CloseIfPast()
    {
        if (!IsOpen) return;
        if (IsPast(dataQueue[0])) Close(requeue: false);
        else Place();
    }

    protected override void OpenWindow(KrUIMessageWindowData data)
    {
        Place();
        plate.Fill(data.messageText);
        actionOnDeactivate = data.actionClose;
        aniControl.StartAnimation(KrUIAnimation.State.Default, () => timer = StartRoutine(AutoCloseWindow(data)),
            instant: false);
    }

    /// <summary>Over the world, below a hint: where one looks to work or to back up, it would be in the way.</summary>
    internal void Place()
    {
        if (KrUIWindowController.IsRingOpen) plate.MoveTo(Vector2.One, besideRing, isSolid: true);
        else if (KrAdministration.MapActive) plate.MoveTo(Vector2.Zero, onMap, isSolid: true);
        else if (KrUIManager.ActiveMenu) plate.MoveTo(new(0.5f, 1), overMenu, isSolid: true);
        else plate.MoveOverWorld();
    }

    internal void StandBelow(NoticePlate hint) => plate.Upper = hint;

    private IEnumerator AutoCloseWindow(KrUIMessageWindowData data)
    {
        yield return Wait.RealSeconds(data.messageDuration);
        while (data.isStillSo?.Invoke() == true && dataQueue.Count == 1) yield return null;
        aniControl.StartAnimation(KrUIAnimation.State.Disabled, () => Close(requeue: false), instant: false);
    }

    protected override void CloseWindow()
    {
        StopRoutine(timer);
        aniControl.StartAnimation(KrUIAnimation.State.Disabled, instant: true);
        DeactivateWindow();
    }

    public override void OnBackButton(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) Close(requeue: false);
    }
}
