using static Kr.KrInputManager;

namespace Kr;

/// <summary>
/// Moves the bed of a truck, or the ramps of a trailer. On a gamepad the shoulder buttons do that: who drives looks round with the right
/// stick, and must never tip his load by it.
/// </summary>
internal static class KrRearLever
{
    private static readonly KrInputBehaviour gamepad = new KrHeardInput(KrForeground.World, deaf: InputBehaviourType.TouchAndKeyBoard),
        others = new KrHeardInput(KrForeground.World, deaf: InputBehaviourType.Controller);

    /// <summary>From -1, down, to 1, up.</summary>
    public static float Push =>
        Math.Clamp(ButtonPush + (KrCameraManager.HasRightStick ? 0 : others.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL)), -1, 1);

    private static int ButtonPush =>
        (gamepad.GetButton(InputData.BUTTON_BUMPER_RIGHT) ? 1 : 0) - (gamepad.GetButton(InputData.BUTTON_BUMPER_LEFT) ? 1 : 0);
}
