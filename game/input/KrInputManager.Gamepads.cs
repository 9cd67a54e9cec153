using System.Collections;
using Kr.UI;

namespace Kr;

// Gamepads come and go while the game runs.
public partial class KrInputManager
{
    private const float SecondsBetweenScans = 5;

    private bool controllerIsAvailable, isControllerUnwanted;

    /// <summary>A gamepad is plugged in.</summary>
    public bool ControllerIsAvailable => controllerIsAvailable;

    public KrControllerInputBehaviour? GetControllerBehaviour => activeInputBehaviour.GetControllerBehaviour();

    private static bool IsAnyPluggedIn => KrControllerInputBehaviour.ConnectedDeviceID.Length > 0;

    /// <summary>The player's own choice: switched off, a gamepad stays off whatever is pressed on it.</summary>
    public void SetActiveControllerSupport(bool value)
    {
        isControllerUnwanted = !value;
        if (value) activeInputBehaviour.AddBehaviourType(InputBehaviourType.Controller);
        else activeInputBehaviour.RemoveBehaviourType(InputBehaviourType.Controller);
    }

    public void ToggleControllerBehaviour() => SetActiveControllerSupport(!IsControllerActive);

    /// <summary>Uses another mapping from now on and keeps it for this device.</summary>
    public void UpdateControllerBehaviour(KrControllerInputBehaviour behaviour)
    {
        activeInputBehaviour.UpdateControllerBehaviour(behaviour);
        behaviour.SaveCurrentMappingAsJSON(KrControllerInputBehaviour.ConnectedDeviceID);
    }

    /// <summary>Plugging a gamepad in only lights its sign; the first button pressed on it brings it into play.</summary>
    private void WelcomeUsedGamepad()
    {
        if (IsControllerActive || isControllerUnwanted || !Buttons.AnyWentDown || !IsAnyButtonOfPadPressed()) return;
        activeInputBehaviour.AddBehaviourType(InputBehaviourType.Controller);
        controllerIsAvailable = true;
        ShowControllerSign(isActive: true);
    }

    private static bool IsAnyButtonOfPadPressed()
    {
        for (int button = 0; button < Gamepads.ButtonCount; button++) if (Buttons.WentDown(Gamepads.Code(1, button))) return true;
        return false;
    }

    private IEnumerator ScanForGamepads()
    {
        while (true)
        {
            if (KrAdministration.GameStarted && IsAnyPluggedIn != controllerIsAvailable)
            {
                controllerIsAvailable = !controllerIsAvailable;
                if (controllerIsAvailable) ShowControllerSign(isActive: false);
                else activeInputBehaviour.RemoveBehaviourType(InputBehaviourType.Controller);
            }
            yield return Wait.Seconds(SecondsBetweenScans);
        }
    }

    private static void ShowControllerSign(bool isActive)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.SetControllerIndicator(true, isActive);
    }
}
