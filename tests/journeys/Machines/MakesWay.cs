using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// Cranes and pumps lie folded on their trucks: a boom has to rise before other parts may move, and all of it has to lie there again before
/// the truck can drive.
/// </summary>
internal static class MakesWay
{
    /// <summary>Moves whatever a part waits for, by its key.</summary>
    public static void For(KrMovementComponent part, KrMachine machine, Action step)
    {
        foreach (KrMovementComponentRules rules in machine.machineComponents.OfType<KrMovementComponentRules>())
            foreach (KrMovementComponentRulesWrapper stage in rules.checkComponents)
            {
                if (!stage.blockComponents.Contains(part) || PartKeys.Of(stage.baseComponent) is not { } keys) continue;
                Buttons.Press(keys.More);
                for (int i = 0; i < 1200 && stage.baseComponent.state < stage.reachState + 0.1f; i++) step();
                Buttons.Release(keys.More);
                step();
            }
    }

    /// <summary>
    /// Folds an arm as the machine's menu does. Cranes without such an entry are brought back part by part, the last one first.
    /// </summary>
    public static void FoldUp(KrMachine machine, Action step)
    {
        KrMovementComponent[] parts = [.. machine.machineComponents.OfType<KrMovementComponent>()
            .Where(static part => part.machineState == KrMachineState.Function1).OrderByDescending(static part => part.componentOrder)];
        KrAutoInputComponent? menu = machine.hasStabilizer ? machine.GetInChildren<KrAutoInputComponent>() : null;
        if (menu) menu.ToggleAutoInput();
        else foreach (KrMovementComponent part in parts) Wait(part);
        for (int i = 0; i < 4000 && Array.Exists(parts, static part => part.IsAutoMoving || !part.CanSwitchMode(KrMachineState.Drive)); i++)
            step();

        void Wait(KrMovementComponent part)
        {
            part.MoveToState(part.initialState);
            for (int i = 0; i < 2400 && part.IsAutoMoving; i++) step();
        }
    }
}
