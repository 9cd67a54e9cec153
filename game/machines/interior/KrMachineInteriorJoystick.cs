namespace Kr.MachineSystem;

/// <summary>A lever that leans forwards, backwards and to the sides.</summary>
public sealed class KrMachineInteriorJoystick : KrMachineInteriorComponent
{
    /// <summary>Levers count as equal up to this difference: the machine drives straight on.</summary>
    private const float StraightOn = 0.1f;

    /// <summary>The player's axes that push it; empty for none.</summary>
    public string inputAxisHorizontal = "", inputAxisVertical = "";

    /// <summary>Degrees.</summary>
    public float horizontalMaxRotation = 16, verticalMaxRotation = 16;

    /// <summary>The lever drives both tracks while the machine drives. It shows a turn by twisting, or by leaning to the side.</summary>
    public bool isTrackControl, trackRotationByTilt;

    private KrTrackInput? trackInput;

    protected override Quaternion Turned
    {
        get
        {
            if (isTrackControl && trackInput && Machine.currentMachineState == KrMachineState.Drive)
                return TurnedByTracks(trackInput.LeftTrackValue, trackInput.RightTrackValue);
            return Turn.Euler(verticalMaxRotation * Axis(inputAxisVertical), 0, -horizontalMaxRotation * Axis(inputAxisHorizontal));
        }
    }

    private Quaternion TurnedByTracks(float left, float right)
    {
        float difference = left - right;
        bool isStraight = MathF.Abs(difference) < StraightOn;
        float lean = isStraight ? horizontalMaxRotation * (left + right) / 2 : 0;
        float turn = isStraight ? 0 : verticalMaxRotation * difference / 2;
        return trackRotationByTilt ? Turn.Euler(lean, 0, -turn) : Turn.Euler(lean, turn, 0);
    }

    protected override void OnActivate()
    {
        if (isTrackControl) trackInput = Machine.GetInChildren<KrTrackInput>();
    }
}
