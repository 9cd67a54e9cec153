using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// An upper carriage or a boom that doesn't swing, since something stands beside it, says so.
public abstract partial class KrMachine
{
    private readonly Refusals refusals = new();
    private KrMovementComponent[]? swings;

    /// <summary>Diggers aren't among them: they know more about what holds their bucket, and tell it.</summary>
    private KrMovementComponent[] Swings => swings ??= diggingComponents.Length > 0
        ? [] : [.. Parts<KrMovementComponent>().Where(static part => part.Swings && !part.isStabilizer)];

    private void TellWhatHoldsSwing()
    {
        if (KrMachineManager.CurrentMachine != this) return;
        foreach (KrMovementComponent part in Swings) if (part.IsHeldBack) refusals.Tell(KrText.hud_ArmBlocked);
    }
}
