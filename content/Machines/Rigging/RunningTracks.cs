/*
 * Moves the belts of each side by the distance that one wheel of that side rolls per update, so
 * Set has to come before the first UpdateComponent.
 */
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Runs the shoes of both tracks round as fast as the machine's wheels turn.</summary>
internal sealed class RunningTracks : KrMachineComponent
{
    private KrTrackController controller = null!;
    private BeltRun[] left = [], right = [];

    public void Set(KrTrackController controller, IEnumerable<BeltRun> belts)
    {
        this.controller = controller;
        // Matching is case-sensitive; a belt with neither word in its name is not moved here.
        left = [.. belts.Where(static belt => belt.Name.Contains("Left"))];
        right = [.. belts.Where(static belt => belt.Name.Contains("Right"))];
    }

    public override void UpdateComponent()
    {
        // An array that isn't empty needs at least six entries, since index 5 is read below.
        if (controller.wheelState.Length == 0) return;
        Run(left, controller.wheelState[1].wheelCol);
        Run(right, controller.wheelState[5].wheelCol);
    }

    private static void Run(BeltRun[] belts, Wheel wheel)
    {
        // Rim speed times frame time: 4 rad/s × 0.5 × 0.02 s adds 0.04.
        foreach (BeltRun belt in belts) belt.Travel += wheel.AngularVelocity * wheel.Radius * Clock.Delta;
    }
}
