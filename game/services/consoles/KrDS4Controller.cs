/*
 * Every call ends in one of four methods with empty bodies and so changes nothing; overloads
 * without a controller number pass KrPS4Manager.PLAYER_ID, which is 0.
 */
namespace Kr;

/// <summary>Light and vibration of another console's gamepads. Everywhere else there is none.</summary>
[Unused]
public static class KrDS4Controller
{
    /// <summary>Channels from 0 to 255.</summary>
    public static void SetLightBar(int controllerId, int red, int green, int blue) { }

    public static void SetLightBar(int red, int green, int blue) => SetLightBar(KrPS4Manager.PLAYER_ID, red, green, blue);

    /// <summary>
    /// The casts cut the fraction off, so 0.5 gives 127.5 and then 127. Nothing is clamped: a
    /// component above 1 leaves the range of a channel.
    /// </summary>
    public static void SetLightBar(int controllerId, Color color) =>
        SetLightBar(controllerId, (int)(color.R * 255), (int)(color.G * 255), (int)(color.B * 255));

    public static void SetLightBar(Color color) => SetLightBar(KrPS4Manager.PLAYER_ID, color);

    public static void ResetLightBar(int controllerId) { }

    public static void ResetLightBar() => ResetLightBar(KrPS4Manager.PLAYER_ID);

    public static void SetPadVibration(int controllerId, int largeMotor, int smallMotor) { }

    /// <summary>
    /// With two numbers both are motors; with three, the first is the controller.
    /// </summary>
    public static void SetPadVibration(int largeMotor, int smallMotor) => SetPadVibration(KrPS4Manager.PLAYER_ID, largeMotor, smallMotor);

    public static void ResetPadVibration(int controllerId) { }

    public static void ResetPadVibration() => ResetPadVibration(KrPS4Manager.PLAYER_ID);
}
