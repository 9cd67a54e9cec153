using Kr.Localization;
using static Kr.KrControllerSetupWizard;

namespace Kr.UI;

/// <summary>
/// Draws a gamepad whose buttons light up as they are pressed. A gamepad that the game doesn't know is taught here: the player presses one
/// marked button after the other.
/// </summary>
public sealed partial class KrUIControllerOverviewWindow : KrUIWindow<KrUIControllerOverviewWindow.KrUIControllerOverviewWindowData>
{
    public sealed class KrUIControllerOverviewWindowData : KrUIWindowData
    {
        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_DISRUPTIVE;
    }

    /// <summary>The buttons that the window offers.</summary>
    [Flags]
    public enum ButtonStates
    {
        None = 1, NewConfig = 2, DefaultConfig = 4, SaveConfig = 8, CancelWizard = 16, CloseWindow = 32,
        Overview = NewConfig | DefaultConfig | CloseWindow, Taught = SaveConfig | CancelWizard,
    }

    private const float MessageSeconds = 3;

    private KrControllerSetupWizard wizard = new();
    private Routine? message;

    /// <summary>The player is teaching a gamepad: meanwhile its buttons do nothing else.</summary>
    public bool IsWizardActive { get; private set; }

    /// <summary>What has been pressed for each input so far.</summary>
    public KrControllerSetupWizard Wizard => wizard;

    public override void InitWindow()
    {
        buttonNewConfig.onClick += OnNewConfigCallback;
        buttonDefaultConfig.onClick += OnDefaultConfigCallback;
        buttonSaveConfig.onClick += OnSaveConfigCallback;
        buttonCancelWizard.onClick += OnCancelWizardCallback;
        buttonCloseWindow.onClick += OnCloseWindowCallback;
        buttonNextItem.onClick += OnNextItem;
        buttonPreviousItem.onClick += OnPreviousItem;
        buttonMessageWindow.onClick += HideMessage;
        base.InitWindow();
    }

    protected override void OpenWindow(KrUIControllerOverviewWindowData data)
    {
        SetWizardActive(false);
        HideMessage();
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: false);
        RegisterForUpdate(KrUIManager.Instance);
        SetButtonsActive(ButtonStates.Overview);
    }

    protected override void CloseWindow()
    {
        UnregisterFromUpdate();
        SetWizardActive(false);
        HideMessage();
        aniControl.StartAnimation(KrUIAnimation.State.Disabled, DeactivateWindow, instant: false);
    }

    /// <summary>Shows just these buttons, and gives the first of them to keys and gamepad.</summary>
    private void SetButtonsActive(ButtonStates shown)
    {
        KrUIButton? first = null;
        foreach (var (button, state) in (ReadOnlySpan<(KrUIButton, ButtonStates)>)[(buttonSaveConfig, ButtonStates.SaveConfig),
            (buttonNewConfig, ButtonStates.NewConfig), (buttonDefaultConfig, ButtonStates.DefaultConfig),
            (buttonCancelWizard, ButtonStates.CancelWizard), (buttonCloseWindow, ButtonStates.CloseWindow)])
        {
            bool isShown = shown.HasFlag(state);
            button.SetActive(isShown);
            if (isShown && !first) first = button;
        }
        if (first) first.Select();
    }

    private void SetWizardActive(bool active)
    {
        IsWizardActive = active;
        if (active)
        {
            wizard = new();
            SetCurrentScanItem();
        }
        infoBox.SetActive(active && KrAdministration.DevelopmentBuild);
        buttonNextItem.SetActive(active);
        buttonPreviousItem.SetActive(active);
        ShowStep();
    }

    private void OnNewConfigCallback()
    {
        if (KrControllerInputBehaviour.ConnectedDeviceID.Length == 0)
        {
            ShowOverlayMessage(KrText.controller_NoneConnected);
            return;
        }
        SetWizardActive(true);
        SetButtonsActive(ButtonStates.CancelWizard);
    }

    private void OnDefaultConfigCallback()
    {
        KrInputManager.Instance.UpdateControllerBehaviour(new KrControllerInputBehaviour(defaultMapping: true));
        ShowOverlayMessage(KrText.controller_DefConfigLoaded);
        SetButtonsActive(ButtonStates.Overview);
    }

    /// <summary>Offered only when every input is known.</summary>
    private void OnSaveConfigCallback()
    {
        if (IsWizardActive && !wizard.AllStepsFinished())
        {
            ShowOverlayMessage(KrText.controller_Incomplete);
            return;
        }
        if (IsWizardActive)
        {
            KrInputManager.Instance.UpdateControllerBehaviour(new KrControllerInputBehaviour(wizard));
            ShowOverlayMessage(KrText.controller_ConfigSaved);
            SetWizardActive(false);
        }
        SetButtonsActive(ButtonStates.Overview);
    }

    private void OnCancelWizardCallback() => EndWizard(KrText.controller_Cancelled);

    private void EndWizard(KrText reason)
    {
        if (IsWizardActive)
        {
            SetWizardActive(false);
            ShowOverlayMessage(reason);
        }
        SetButtonsActive(ButtonStates.Overview);
    }

    private void OnCloseWindowCallback() => Close(requeue: false);

    /// <summary>Goes to the next input that is still unknown.</summary>
    private void OnNextItem() => GoOn(isForward: true, () =>
    {
        do wizard.Next();
        while (wizard.CurrentItemFinished && !wizard.AllStepsFinished());
    });

    /// <summary>Once every input is known, a step back asks for that one anew.</summary>
    private void OnPreviousItem() => GoOn(isForward: false, () =>
    {
        bool wasComplete = wizard.AllStepsFinished();
        wizard.Previous();
        if (!wasComplete) return;
        wizard.ClearCurrentItem();
        SetButtonsActive(ButtonStates.CancelWizard);
    });

    private void GoOn(bool isForward, Action step)
    {
        if (!IsWizardActive) return;
        DispatchCurrentScanItem();
        PossibleInputs before = wizard.CurrentItemID;
        step();
        bool isRoundOver = isForward && before == PossibleInputs.ThumbstickRightVertical && wizard.CurrentItemID < before;
        SetCurrentScanItem();
        ShowStep();
        if (wizard.AllStepsFinished())
        {
            HideMessage();
            SetButtonsActive(ButtonStates.Taught);
        }
        else if (isRoundOver) ShowOverlayMessage(KrText.controller_Incomplete);
    }

    /// <summary>
    /// Escape leads out of the wizard, then out of the window. The buttons of a gamepad that is being taught lead nowhere.
    /// </summary>
    public override void OnAndroidBackButton()
    {
        if (IsWizardActive) OnCancelWizardCallback();
        else Close(requeue: false);
    }

    /// <summary>A short press only lights up, as that of any other button.</summary>
    public override void OnControllerBackButton(KrInputManager.ButtonState state) { }

    private void ShowOverlayMessage(KrText text)
    {
        labelMessage.SetText(text);
        StopRoutine(message);
        message = StartRoutine(ShowForAWhile());
    }

    private System.Collections.IEnumerator ShowForAWhile()
    {
        labelMessage.Object.SetActive(true);
        yield return KrAdministration.WaitForRealSeconds(MessageSeconds);
        labelMessage.Object.SetActive(false);
    }

    private void HideMessage()
    {
        StopRoutine(message);
        labelMessage.Object.SetActive(false);
    }
}
