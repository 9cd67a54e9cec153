/*
 * Follows the device in use while enabled, and hides the group by its alpha, so its objects stay
 * active.
 */
namespace Kr.UI;

/// <summary>Hides its group while the player uses a gamepad.</summary>
public sealed class PointerOnly : Component
{
    protected override void OnEnable()
    {
        EventSystem.DeviceChanged.Add(Show);
        // Changes made while this was disabled went unheard.
        Show(EventSystem.Device);
    }

    protected override void OnDisable() => EventSystem.DeviceChanged.Remove(Show);

    private void Show(UsedDevice device)
    {
        CanvasGroup group = Object.GetOrAdd<CanvasGroup>();
        bool isShown = device != UsedDevice.Gamepad;
        group.Alpha = isShown ? 1 : 0;
        group.BlocksPointer = isShown;
    }
}
