using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// An upper carriage or a boom that doesn't swing, since something stands beside it, says so.
public abstract partial class KrMachine
{
    private readonly Refusals refusals = new();
    private KrMovementComponent[]? swings;

    /// <summary>Those of diggers and pumps aren't among them: these know more about what holds their arms, and tell it.</summary>
    private KrMovementComponent[] Swings => swings ??= diggingComponents.Length > 0 || Parts<KrBoomGuide>().Length > 0
        ? [] : [.. Parts<KrMovementComponent>().Where(static part => part.Swings && !part.isStabilizer)];

    private void TellWhatHoldsSwing()
    {
        if (KrMachineManager.CurrentMachine != this) return;
        foreach (KrMovementComponent part in Swings)
            if (part.IsHeldBack) refusals.Tell(part.Touch is null ? KrText.hud_ArmBlocked : KrText.hud_SwingBack);
    }
}
