using System.Collections;

namespace Kr.UI;

/// <summary>Asks the player something, or tells something important, over a blurred picture of the game.</summary>
public sealed partial class KrUIConfirmWindow : KrUIWindow<KrUIConfirmWindow.KrUIConfirmWindowData>
{
    /// <summary>A gamepad button that has just opened the window must not answer it at once.</summary>
    private const float DeafSeconds = 0.5f;

    public KrUIWindowSheet sheet = null!;
    public RawImage backgroundImage = null!;

    /// <summary>Covers a plain text, which a press anywhere closes.</summary>
    public KrUIButton buttonBody = null!;

    /// <summary>Below a plain text, which has no button: the key that closes it, too.</summary>
    private SceneObject closingKey = null!;
    private KrUIText closingWord = null!;

    private AnswerRows rows = null!;
    private KrUIConfirmWindowData currentData = null!;
    private double opened;

    /// <summary>That of what is shown, or was shown last.</summary>
    internal int Ticket => currentData.ticket;

    private bool IsDeaf => EventSystem.Device == UsedDevice.Gamepad && Clock.UnscaledNow - opened < DeafSeconds;

    private bool IsInfo => currentData.dataType == KrUIConfirmWindowData.DataType.Info;

    private bool IsQuestion => currentData.dataType == KrUIConfirmWindowData.DataType.Confirm;

    internal override void Build()
    {
        AddContent();
        backgroundImage = groupContent.AddChild<RawImage>("Blurred game");
        backgroundImage.UiRect.Stretch();
        backgroundImage.Color = new(0.33f, 0.33f, 0.33f); // as dark as the shade behind it
        sheet = KrUIWindowSheet.Build(groupContent);
        rows = new AnswerRows(sheet);
        AddClosingKey();
        Image body = groupContent.AddChild<Image>("Body");
        body.UiRect.Stretch();
        body.Color = Color.Clear;
        buttonBody = body.Object.Add<KrUIButton>();
        buttonBody.Navigation = Navigation.None; // it lies over all others
        FadeContent(Motion.Window, sheet.UiRect);
    }

    private void AddClosingKey()
    {
        const int Gap = 28;
        HorizontalLayout row = sheet.Extras.AddChild<HorizontalLayout>("Closing key");
        row.Spacing = 12;
        row.Alignment = new(1, 0.5f);
        row.Padding = new Padding(0, 0, Gap, 0);
        row.Object.Add<LayoutElement>(static e => e.SetWidth(KrUIWindowSheet.Width - 2 * KrUIWindowSheet.Margin));
        KeyCap.InRow(row.Object, KeyCode.Escape);
        closingWord = KrUIHUDHelpTemplate.Line(row.Object, "");
        closingKey = row.Object;
    }

    public override void InitWindow()
    {
        sheet.buttonAccept.onClick += OnAccept;
        sheet.buttonCancel.onClick += OnCancel;
        buttonBody.onClick += OnAccept;
        base.InitWindow();
    }

    protected override void OpenWindow(KrUIConfirmWindowData data)
    {
        currentData = data;
        opened = Clock.UnscaledNow;
        backgroundImage.Object.SetActive(false);
        if (!KrDeviceSpecs.isLowMemoryDevice) StartRoutine(SetBackground());
        bool isOnlyText = IsInfo && EventSystem.Device != UsedDevice.Gamepad;
        buttonBody.SetActive(IsInfo);
        rows.Fill(data.choices, action => { if (!IsDeaf) Answer(action); });
        sheet.Fill(data.header, data.text, data.textAccept, IsQuestion ? data.textCancel : null, hasButtons: !isOnlyText);
        closingKey.SetActive(isOnlyText);
        closingWord.Content = data.textAccept;
        bool canAccept = data.choices.Length == 0 || data.textAccept.Length > 0;
        sheet.buttonAccept.SetActive(canAccept);
        rows.LeadTo(canAccept ? sheet.buttonAccept : sheet.buttonCancel);
        sheet.SetAcceptKey(data.useSecureConfirm ? "Y" : "A");
        sheet.SetCancelKey(data.isCancelAnOffer ? "Y" : "B");
        sheet.Recommend(isAccepting: canAccept && !data.useSecureConfirm);
        aniControl.StartAnimation(KrUIAnimation.State.Default, aniControl.duration);
        if (isOnlyText) buttonBody.Select();
        else (canAccept && !data.useSecureConfirm ? sheet.buttonAccept : sheet.buttonCancel).Select();
        InputModeChanged(EventSystem.Device == UsedDevice.Gamepad);
    }

    /// <summary>What is asked costs something: a gamepad's A doesn't say yes to it.</summary>
    public bool IsAcceptedByY => IsOpen && currentData.useSecureConfirm;

    /// <summary>Where only Y accepts, the gamepad's A stays on the other button.</summary>
    public override void InputModeChanged(bool useController)
    {
        if (!IsAcceptedByY) return;
        sheet.buttonCancel.Navigation = sheet.buttonCancel.Navigation with { Right = useController ? null : sheet.buttonAccept };
        if (useController) sheet.buttonCancel.Select();
    }

    /// <summary>Taken at the end of the opening frame, while the window itself is still clear.</summary>
    private IEnumerator SetBackground()
    {
        yield return Wait.EndOfFrame;
        if (BlurredScreen.OfWindow() is not { } picture) yield break;
        backgroundImage.Texture = picture;
        backgroundImage.Object.SetActive(true);
    }

    private void OnAccept() { if (!IsDeaf) Answer(currentData.actionAccept); }

    private void OnCancel() { if (IsQuestion && !IsDeaf) Answer(currentData.actionCancel); }

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, Leave, instant: false);

    private void Leave()
    {
        backgroundImage.Texture = null;
        DeactivateWindow();
    }

    public override void OnBackButton(KrInputManager.ButtonState state)
    {
        if (IsQuestion && !currentData.isCancelAnOffer) PressByKey(sheet.buttonCancel, state, OnCancel);
        else AcceptBy(state);
    }

    /// <summary>A usually presses the selected button; this is for when a mouse click has left none selected.</summary>
    public override void OnControllerConfirmButton(KrInputManager.ButtonState state)
    {
        if (currentData.useSecureConfirm || !sheet.buttonAccept.IsActiveAndEnabled) return;
        if (EventSystem.Current && EventSystem.Current.Selected == null) AcceptBy(state);
    }

    public override void OnControllerHelpButton(KrInputManager.ButtonState state)
    {
        if (currentData.useSecureConfirm) AcceptBy(state);
        else if (currentData.isCancelAnOffer) PressByKey(sheet.buttonCancel, state, OnCancel);
    }

    private void AcceptBy(KrInputManager.ButtonState state) => PressByKey(sheet.buttonAccept, state, OnAccept);
}
