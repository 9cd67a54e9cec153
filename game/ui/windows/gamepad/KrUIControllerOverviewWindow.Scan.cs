using System.Globalization;
using Kr.Localization;
using static Kr.KrControllerSetupWizard;
using static Kr.KrInputManager;

namespace Kr.UI;

// What the player presses while a gamepad is taught.
public sealed partial class KrUIControllerOverviewWindow
{
    /// <summary>An axis pushed so far is meant, and one let go so far is free again.</summary>
    private const float Pushed = 0.9f, Released = 0.3f;

    /// <summary>Seconds after which the next input is asked for.</summary>
    private const float Pause = 0.25f;

    /// <summary>Seconds after which a button that is held leads out: no other way does, while all buttons are being asked for.</summary>
    private const float HeldToCancel = 1.5f;

    /// <summary>Seconds after which a button does what it says on the page. Until then it is only tried out.</summary>
    private const float HeldToChoose = 1;

    /// <summary>Without the keyboard's.</summary>
    private static readonly KrInputBehaviour buttons = new KrHeardInput(KrForeground.Question, deaf: InputBehaviourType.Keyboard);

    private static readonly string[] buttonsToHold = [InputData.BUTTON_A, InputData.BUTTON_B, InputData.BUTTON_Y];

    /// <summary>Axes that stand at their end without being touched, as some triggers do.</summary>
    private readonly List<int> blockedAxis = [];

    private ScanType scanFlag = ScanType.Axis;
    private KeyCode currentKeyCode;
    private int currentAxis = -1;
    private double goesOnAt, pressedSince;

    /// <summary>The button that has begun the lesson is still held, and means nothing in it.</summary>
    private bool waitsForRelease;

    private string heldButton = "";
    private double heldSince;

    private bool HasCapture => currentKeyCode != KeyCode.None || currentAxis >= 0;

    /// <summary>Only a gamepad does: mouse and fingers press the page's buttons themselves.</summary>
    private void ChooseByHolding()
    {
        string held = Array.Find(buttonsToHold, static button => buttons.GetButton(button)) ?? "";
        if (held != heldButton)
        {
            heldButton = held;
            heldSince = Clock.UnscaledNow;
        }
        if (held.Length == 0 || Clock.UnscaledNow - heldSince < HeldToChoose) return;
        heldButton = "";
        TakeAll();
        if (held == InputData.BUTTON_B) Close(requeue: false);
        else if (held == InputData.BUTTON_Y) OnDefaultConfigCallback();
        else OnNewConfigCallback();
        waitsForRelease = true;
    }

    private void UpdateWizardMode()
    {
        if (KrControllerInputBehaviour.ConnectedDeviceID.Length == 0)
        {
            EndWizard(KrText.hud_GamepadLost);
            return;
        }
        // Once everything is known, the gamepad chooses between keeping it and not.
        if (wizard.AllStepsFinished()) return;
        waitsForRelease = waitsForRelease && HeldButton != KeyCode.None;
        if (waitsForRelease) return;
        bool isButton = ScanButton();
        if (!isButton) pressedSince = Clock.UnscaledNow;
        if (Clock.UnscaledNow - pressedSince > HeldToCancel)
        {
            TakeAll();
            OnCancelWizardCallback();
            return;
        }
        if (isButton || ScanAxis()) goesOnAt = Clock.UnscaledNow + Pause;
        else if (HasCapture && Clock.UnscaledNow >= goesOnAt) OnNextItem();
    }

    /// <summary>Only buttons of gamepads count: whoever presses Escape wants to leave.</summary>
    private bool ScanButton()
    {
        if (wizard.CurrentItemID <= PossibleInputs.Start) ScanAutoFireAxis();
        KeyCode held = HeldButton;
        if (held != KeyCode.None) Capture(ScanType.Button, held, -1);
        return held != KeyCode.None;
    }

    private static KeyCode HeldButton
    {
        get
        {
            for (int pad = 1; pad <= Gamepads.MostPads; pad++)
                for (int button = 0; button < Gamepads.ButtonCount; button++)
                    if (Buttons.IsHeld(Gamepads.Code(pad, button))) return Gamepads.Code(pad, button);
            return KeyCode.None;
        }
    }

    private bool ScanAxis()
    {
        for (int axis = 0; axis < Gamepads.AxisCount; axis++)
            if (!blockedAxis.Contains(axis) && MathF.Abs(Gamepads.Axis(1, axis)) > Pushed)
            {
                // A trigger that is a button as well tells both; the button came first.
                if (currentKeyCode == KeyCode.None) Capture(ScanType.Axis, KeyCode.None, axis);
                return true;
            }
        return false;
    }

    private void Capture(ScanType type, KeyCode key, int axis)
    {
        scanFlag = type;
        currentKeyCode = key;
        currentAxis = axis;
        ShowInput(type == ScanType.Button ? key.ToString() : string.Create(CultureInfo.InvariantCulture,
            $"Axis_{axis} | {Gamepads.Axis(1, axis):#.##}"));
    }

    private void ShowInput(string input) => currentInput.Content = KrText.controller_Input.Translate(input);

    private void ScanAutoFireAxis()
    {
        for (int axis = 0; axis < Gamepads.AxisCount; axis++)
            if (scanFlag != ScanType.Axis && MathF.Abs(Gamepads.Axis(1, axis)) > Pushed) blockedAxis.AddIfNotContained(axis);
        blockedAxis.RemoveAll(static axis => MathF.Abs(Gamepads.Axis(1, axis)) < Released);
    }

    private void SetCurrentScanItem()
    {
        SetupItem step = wizard.CurrentItem;
        scanFlag = step.type;
        currentKeyCode = KeyCode.None;
        currentAxis = -1;
        if (step.finished) ShowInput(step.Input);
        else currentInput.SetText(KrText.controller_HoldToCancel);
        textWizardOutput.Content = string.Join('\n', wizard.Items.Values);
    }

    /// <summary>Keeps what was pressed for the present input. Nothing pressed leaves it as it was.</summary>
    private void DispatchCurrentScanItem()
    {
        if (!HasCapture) return;
        if (scanFlag != wizard.CurrentScanType) wizard.UpdateCurrentScanFlag(scanFlag);
        wizard.ClearCurrentItem();
        if (scanFlag == ScanType.Button) wizard.UpdateCurrentItem(currentKeyCode);
        else wizard.UpdateCurrentItem(currentAxis, add: true);
        currentKeyCode = KeyCode.None;
        currentAxis = -1;
        if (wizard.AllStepsFinished()) TakeAll(); // the last button may be the one that leads back
    }
}
