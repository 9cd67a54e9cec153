using System.Collections;
using Kr.UI;

namespace Kr;

// Gamepads come and go while the game runs.
public partial class KrInputManager
{
    private const float SecondsBetweenScans = 5;

    /// <summary>Axes that a player moves: sticks, D-pad and triggers.</summary>
    private static readonly int[] movedAxes = [0, 1, 3, 4, 5, 6, 8, 9];

    private bool controllerIsAvailable, isControllerUnwanted;

    /// <summary>Seconds since all axes came to rest. Some devices have one that always stands at its end.</summary>
    private float axesRest;

    /// <summary>A gamepad is plugged in.</summary>
    public bool ControllerIsAvailable => controllerIsAvailable;

    [Unused] public KrControllerInputBehaviour? GetControllerBehaviour => activeInputBehaviour.GetControllerBehaviour();

    private static bool IsAnyPluggedIn => KrControllerInputBehaviour.ConnectedDeviceID.Length > 0;

    /// <summary>The player's own choice: switched off, a gamepad stays off whatever is pressed on it.</summary>
    public void SetActiveControllerSupport(bool value)
    {
        isControllerUnwanted = !value;
        if (value) activeInputBehaviour.AddBehaviourType(InputBehaviourType.Controller);
        else activeInputBehaviour.RemoveBehaviourType(InputBehaviourType.Controller);
    }

    /// <summary>Wanted, a gamepad comes into play as soon as something is pressed on it.</summary>
    public bool IsGamepadWanted
    {
        get => !isControllerUnwanted;
        set
        {
            if (value) isControllerUnwanted = false;
            else if (KrUIHUDController.Instance) KrUIHUDController.Instance.DisableController(showNotification: false);
            else SetActiveControllerSupport(false);
        }
    }

    [Unused] public void ToggleControllerBehaviour() => SetActiveControllerSupport(!IsControllerActive);

    /// <summary>Uses another mapping from now on and keeps it for this device. A gamepad that isn't there finds it when it comes.</summary>
    public void UpdateControllerBehaviour(KrControllerInputBehaviour behaviour)
    {
        if (IsAnyPluggedIn) activeInputBehaviour.UpdateControllerBehaviour(behaviour);
        behaviour.SaveCurrentMappingAsJSON(KrControllerInputBehaviour.ConnectedDeviceID);
    }

    /// <summary>Plugging a gamepad in only lights its icon; the first button pressed or stick pushed on it brings it into play.</summary>
    private void WelcomeUsedGamepad()
    {
        if (IsControllerActive || isControllerUnwanted) return;
        if (!IsAnyAxisOfPadPushed() && !(Buttons.AnyWentDown && IsAnyButtonOfPadPressed())) return;
        activeInputBehaviour.AddBehaviourType(InputBehaviourType.Controller);
        controllerIsAvailable = true;
        ShowControllerSign(isActive: true);
    }

    private static bool IsAnyButtonOfPadPressed()
    {
        for (int button = 0; button < Gamepads.ButtonCount; button++) if (Buttons.WentDown(Gamepads.Code(1, button))) return true;
        return false;
    }

    private bool IsAnyAxisOfPadPushed()
    {
        float push = 0;
        foreach (int axis in movedAxes) push = MathF.Max(push, MathF.Abs(Gamepads.Axis(1, axis)));
        if (push < 0.2f) axesRest = IsAnyPluggedIn ? axesRest + Clock.UnscaledDelta : 0;
        if (push < 0.5f) return false;
        bool isPushed = axesRest > 0.5f;
        axesRest = 0;
        return isPushed;
    }

    private IEnumerator ScanForGamepads()
    {
        while (true)
        {
            if (KrAdministration.GameStarted && IsAnyPluggedIn && !controllerIsAvailable)
            {
                controllerIsAvailable = true;
                ShowControllerSign(IsControllerActive);
            }
            yield return Wait.Seconds(SecondsBetweenScans);
        }
    }

    /// <summary>A machine drives far in the seconds between two scans.</summary>
    private void MissLostGamepad()
    {
        if (!controllerIsAvailable || !KrAdministration.GameStarted || IsAnyPluggedIn) return;
        controllerIsAvailable = false;
        LoseGamepad();
    }

    /// <summary>Shows again what the gamepad had hidden on the screen. Nobody drives on without having a hand on the controls.</summary>
    private void LoseGamepad()
    {
        if (IsControllerActive && KrAdministration.GameRunning && KrUIManager.Instance)
            KrUIManager.Instance.OpenControllerEngagementScreen(null);
        activeInputBehaviour.RemoveBehaviourType(InputBehaviourType.Controller);
        if (!KrUIHUDController.Instance) return;
        KrUIHUDController.Instance.SetControllerIndicator(imageActive: false, controllerActive: false);
        KrUIHUDController.Instance.OfferControls();
    }

    private static void ShowControllerSign(bool isActive)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.SetControllerIndicator(true, isActive);
    }
}
