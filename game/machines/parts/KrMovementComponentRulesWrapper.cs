using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// One stage of <see cref="KrMovementComponentRules"/>: parts that stay still until another one stands out further than a state.
/// </summary>
public sealed class KrMovementComponentRulesWrapper(KrMovementComponent baseComponent, float reachState,
    params KrMovementComponent[] blockComponents)
{
    public readonly KrMovementComponent baseComponent = baseComponent;
    public readonly float reachState = reachState;
    public readonly KrMovementComponent[] blockComponents = blockComponents;

    private bool isFree;

    /// <summary>True once, when the stage is passed.</summary>
    public bool CheckComponents()
    {
        if (isFree || baseComponent.state <= reachState) return false;
        isFree = true;
        foreach (KrMovementComponent part in blockComponents) part.canMoveComponent = true;
        return true;
    }

    public void ResetValues()
    {
        isFree = false;
        foreach (KrMovementComponent part in blockComponents) part.canMoveComponent = false;
    }

    public void BlockAxis(bool value)
    {
        if (!KrUIHUDController.Instance) return;
        foreach (KrMovementComponent part in blockComponents) KrUIHUDController.Instance.BlockAxis(part.inputAxis, value);
    }
}
