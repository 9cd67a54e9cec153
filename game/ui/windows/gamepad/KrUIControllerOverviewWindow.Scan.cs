using System.Globalization;
using Kr.Localization;
using static Kr.KrControllerSetupWizard;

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

    /// <summary>Axes that stand at their end without being touched, as some triggers do.</summary>
    private readonly List<int> blockedAxis = [];

    private ScanType scanFlag = ScanType.Axis;
    private KeyCode currentKeyCode;
    private int currentAxis = -1;
    private double goesOnAt, pressedSince;

    private bool HasCapture => currentKeyCode != KeyCode.None || currentAxis >= 0;

    private void UpdateWizardMode()
    {
        if (KrControllerInputBehaviour.ConnectedDeviceID.Length == 0)
        {
            EndWizard(KrText.hud_GamepadLost);
            return;
        }
        // Once everything is known, the gamepad chooses between keeping it and not.
        if (wizard.AllStepsFinished()) return;
        bool isButton = ScanButton();
        if (!isButton) pressedSince = Clock.UnscaledNow;
        if (Clock.UnscaledNow - pressedSince > HeldToCancel)
        {
            KrInputManager.TakeAll();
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
        for (int pad = 1; pad <= Gamepads.MostPads; pad++)
            for (int button = 0; button < Gamepads.ButtonCount; button++)
                if (Buttons.IsHeld(Gamepads.Code(pad, button)))
                {
                    Capture(ScanType.Button, Gamepads.Code(pad, button), -1);
                    return true;
                }
        return false;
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
        if (wizard.AllStepsFinished()) KrInputManager.TakeAll(); // the last button may be the one that leads back
    }
}
