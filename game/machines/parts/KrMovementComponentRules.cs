using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Unlocks parts in stages: some stay still until another part has moved far enough. Locked controls are shown as such.</summary>
public sealed class KrMovementComponentRules : KrMachineComponent
{
    private const int AllPassed = -1;

    /// <summary>The stages in their order.</summary>
    public KrMovementComponentRulesWrapper[] checkComponents = [];

    /// <summary>The stage that is waited for.</summary>
    private int currentStage;

    private static bool IsSwitchedOff => KrAdministration.Instance && KrAdministration.Instance.ignoreMovementComponentRules;

    public override void InitComponent()
    {
        if (!IsSwitchedOff) ResetInternal();
    }

    public override void UpdateComponent()
    {
        if (IsSwitchedOff || currentStage == AllPassed || !checkComponents[currentStage].CheckComponents()) return;
        HighlightCurrent(false);
        currentStage = currentStage + 1 < checkComponents.Length ? currentStage + 1 : AllPassed;
        if (currentStage == AllPassed) return;
        HighlightCurrent(true);
        checkComponents[currentStage].ResetValues();
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (!IsSwitchedOff && machine.IsPlayers) HighlightCurrent(IsStateActive);
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        if (!IsSwitchedOff) ResetAll();
    }

    public void ResetAll()
    {
        if (IsStateActive) HighlightCurrent(false);
        ResetInternal();
        if (IsStateActive) HighlightCurrent(true);
    }

    public void ResetInternal()
    {
        foreach (KrMovementComponentRulesWrapper stage in checkComponents) stage.ResetValues();
        currentStage = checkComponents.Length > 0 ? 0 : AllPassed;
        // A later stage may have locked it.
        if (currentStage == 0) checkComponents[0].baseComponent.canMoveComponent = true;
    }

    /// <summary>Shows on the touch controls what the present stage locks.</summary>
    public void HighlightCurrent(bool value)
    {
        if (currentStage != AllPassed) checkComponents[currentStage].BlockAxis(value);
    }
}
