namespace Kr.MachineSystem;

/// <summary>A lever that leans forwards, backwards and to the sides.</summary>
public sealed class KrMachineInteriorJoystick : KrMachineInteriorComponent
{
    /// <summary>The player's axes that push it; empty for none.</summary>
    public string inputAxisHorizontal = "", inputAxisVertical = "";

    /// <summary>Degrees.</summary>
    public float horizontalMaxRotation = 16, verticalMaxRotation = 16;

    protected override Quaternion Turned =>
        Turn.Euler(verticalMaxRotation * Axis(inputAxisVertical), 0, -horizontalMaxRotation * Axis(inputAxisHorizontal));
}
