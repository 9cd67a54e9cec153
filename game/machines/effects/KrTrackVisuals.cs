namespace Kr.MachineSystem;

/// <summary>
/// Runs the shoes of both tracks round as fast as the machine's wheels turn, and presses down what was torn up below them.
/// </summary>
public sealed class KrTrackVisuals : KrMachineComponent
{
    private const int FirstLeftWheel = 1, FirstRightWheel = 5;

    /// <summary>Radians a second from which a wheel turns.</summary>
    private const float Turns = 0.1f;

    public KrTrackController trackController = null!;
    public IKrTread[] left = [], right = [];

    public override void UpdateComponent()
    {
        if (trackController.wheelState.Length == 0) return;
        Run(left, trackController.wheelState[FirstLeftWheel].wheelCol);
        Run(right, trackController.wheelState[FirstRightWheel].wheelCol);
        foreach (KrWheelState wheel in trackController.wheelState)
            if (MathF.Abs(wheel.wheelCol.AngularVelocity) > Turns)
                KrTornGround.Press(wheel.wheelCol.Transform.Position, trackController.Transform.Right);
    }

    private static void Run(IKrTread[] treads, Wheel wheel)
    {
        foreach (IKrTread tread in treads) tread.Travel += wheel.AngularVelocity * wheel.Radius * Clock.Delta;
    }
}
