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

        /// <summary>It tells of a part of the machine that is to be seen meanwhile.</summary>
        public bool isBesideMachine;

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

    /// <summary>Units between the dashboard and a notice: in the middle it would lie on the work.</summary>
    private const float OverDashboard = 16;

    /// <summary>Shares of the picture's width at which a notice stands: in the middle, or where it doesn't hide the machine.</summary>
    private const float Middle = 0.5f, BesideMachine = 0.02f;

    /// <summary>Units. In a single line it would reach to the middle, where the machine works.</summary>
    private const float WidthBesideMachine = 520;

    /// <summary>The keys to the office, as texts name them. In a menu they lead out, or nowhere.</summary>
    private static readonly string[] waysToOffice = ["{KEY.Company}", "{KEY.Mission}"];

    public KrUIButton buttonMessageWindow = null!;

    private NoticePlate plate = null!;
    private Routine? timer;
    private float across = Middle;

    public override bool CountsAsOpen => false;

    internal override void Build()
    {
        plate = NoticePlate.Build(AddContent(), new(0.5f, 0), OverDashboard, Palette.Yellow);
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
        KrUIManager.ActiveMenu && Array.Exists(waysToOffice, data.messageText.Contains);

    /// <summary>A menu has opened.</summary>
    internal void CloseIfPast()
    {
        if (IsOpen && IsPast(dataQueue[0])) Close(requeue: false);
    }

    protected override void OpenWindow(KrUIMessageWindowData data)
    {
        across = data.isBesideMachine ? BesideMachine : Middle;
        Place(isInMenu: KrUIManager.ActiveMenu || KrUIWindowController.IsContextMenuOpen());
        plate.Fill(data.messageText, data.isBesideMachine ? WidthBesideMachine : NoticePlate.MostWidth);
        actionOnDeactivate = data.actionClose;
        aniControl.StartAnimation(KrUIAnimation.State.Default, () => timer = StartRoutine(AutoCloseWindow(data.messageDuration)),
            instant: false);
    }

    /// <summary>
    /// Over the world, right above the dashboard. Above the pages of a menu and above the ring nothing else stands in the middle.
    /// </summary>
    internal void Place(bool isInMenu)
    {
        float up = isInMenu ? -20 : KrUIHUDController.UpperEdgeOfDashboard + OverDashboard;
        plate.MoveTo(isInMenu ? new(Middle, 1) : new(across, 0), up, isInMenu);
        plate.GrowWithHud(!isInMenu);
    }

    private IEnumerator AutoCloseWindow(float duration)
    {
        yield return Wait.RealSeconds(duration);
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
