using System.Collections;

namespace Kr.Content.Machines;

/// <summary>The legs of a semitrailer come down when its tractor leaves.</summary>
internal sealed class LandingLegs : KrMachineComponent
{
    private const float Speed = 0.35f, Lowered = 0.03f;

    private Transform[] legs = [];
    private float raised, height;
    private Routine? movement;

    /// <summary>Their places in the model are those of a trailer on the road.</summary>
    public void Set(params Transform[] legs)
    {
        this.legs = legs;
        raised = legs[0].LocalPosition.Y;
    }

    public override void InitComponent() => Place(Lowered);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        movement?.Stop();
        movement = StartRoutine(MoveTo(machine.HasConnectedActiveCoupling ? raised : Lowered));
    }

    private IEnumerator MoveTo(float goal)
    {
        while (height != goal)
        {
            Place(KrMath.MoveTowards(height, goal, Speed * Clock.Delta));
            yield return null;
        }
    }

    private void Place(float height)
    {
        this.height = height;
        foreach (Transform leg in legs) leg.LocalPosition = leg.LocalPosition with { Y = height };
    }
}
