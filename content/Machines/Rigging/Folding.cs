using Kr.Localization;

namespace Kr.Content.Machines;

/// <summary>Cranes and booms that lie folded on their trucks while these drive.</summary>
internal static class Folding
{
    /// <summary>One entry of the machine's menu brings all parts back to where they lie on the road.</summary>
    /// <param name="foot">The part that carries the others.</param>
    /// <param name="last">Parts that wait until the others lie in place.</param>
    public static KrAutoInputComponent AddFolding(
        this Rigging rig, string foot, List<KrMovementComponent> parts, KrText entry, params List<KrMovementComponent> last)
    {
        foreach (KrMovementComponent part in parts.Concat(last))
            part.autoInputExtendDirection = part.autoInputRetractDirection = KrMovementComponent.AutoInputDirection.Negative;
        return rig[foot].Add<KrAutoInputComponent>(fold =>
        {
            fold.machineState = KrMachineState.Function1;
            fold.componentOrder = 58;
            fold.movementComponents = parts;
            fold.lastComponents = last;
            fold.ignoreParents = true;
            fold.contextMenuText = entry;
            fold.contextMenuPlace = 5;
        });
    }
}
