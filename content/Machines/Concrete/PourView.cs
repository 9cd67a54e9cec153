namespace Kr.Content.Machines;

/// <summary>
/// Has the player look down at the hose while that hangs over the boards, which he hardly sees from behind the pump. Whoever turns back to
/// the other view keeps it until the machine has driven.
/// </summary>
internal sealed class PourView : KrMachineComponent
{
    /// <summary>Seconds for which the hose is away until the view goes back: beside the boards one wants to see by how much.</summary>
    private const float Patience = 6;

    public KrConcretePouringComponent outlet = null!;
    public KrCameraTarget fromAfar = null!, fromAbove = null!;

    private bool isShown, isUnwanted;
    private float away;

    /// <summary>While it is folded it lies over its own drum.</summary>
    private bool IsOverBoards => outlet.IsOverConcrete && Array.TrueForAll(outlet.checkComponents, static arm => arm.Check());

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) => isShown = isUnwanted = false;

    public override void UpdateComponent()
    {
        KrCameraManager manager = KrCameraManager.Instance;
        if (!manager || machine != KrMachineManager.CurrentMachine || KrAdministration.CinematicActive) return;
        away = IsOverBoards ? 0 : away + Clock.Delta;
        bool isOver = away < Patience;
        if (isShown && manager.CurrentTarget != fromAbove)
        {
            isShown = false;
            isUnwanted = true;
        }
        else if (isShown && !isOver) Show(manager, fromAfar);
        else if (!isShown && !isUnwanted && away == 0 && manager.CurrentTarget == fromAfar) Show(manager, fromAbove);
    }

    private void Show(KrCameraManager manager, KrCameraTarget view)
    {
        manager.SwitchCameraTarget(view, clear: true);
        isShown = view == fromAbove;
    }
}
