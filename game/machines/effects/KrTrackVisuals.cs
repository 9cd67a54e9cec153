namespace Kr.MachineSystem;

/// <summary>Runs the shoes of both tracks round as fast as the machine's wheels turn.</summary>
public sealed class KrTrackVisuals : KrMachineComponent
{
    private const int FirstLeftWheel = 1, FirstRightWheel = 5;

    public KrTrackController trackController = null!;
    public IKrTread[] left = [], right = [];

    public override void UpdateComponent()
    {
        if (trackController.wheelState.Length == 0) return;
        Run(left, trackController.wheelState[FirstLeftWheel].wheelCol);
        Run(right, trackController.wheelState[FirstRightWheel].wheelCol);
    }

    private static void Run(IKrTread[] treads, Wheel wheel)
    {
        foreach (IKrTread tread in treads) tread.Travel += wheel.AngularVelocity * wheel.Radius * Clock.Delta;
    }
}
