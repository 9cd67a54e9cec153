namespace Kr.Xbox;

/// <summary>Lets the gamepads of one console shake. Everywhere else nothing shakes.</summary>
[Unused]
public static class KrXBoxController
{
    public static void UpdatePlugin() { }

    public static void SetPadVibration(int controllerId, float leftMotor, float rightMotor, float leftTrigger, float rightTrigger) { }

    /// <summary>Shakes the gamepad in use.</summary>
    public static void SetPadVibration(float leftMotor, float rightMotor, float leftTrigger, float rightTrigger) { }

    public static void ResetPadVibration(int controllerId) { }

    public static void ResetPadVibration() { }
}
