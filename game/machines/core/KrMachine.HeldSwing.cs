using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// An upper carriage or a boom that doesn't move, since something stands beside it, says so.
public abstract partial class KrMachine
{
    private readonly Refusals refusals = new();
    private KrMovementComponent[]? told;

    /// <summary>Those of diggers and pumps aren't among them: these know more about what holds their arms, and tell it.</summary>
    private KrMovementComponent[] Told => told ??= diggingComponents.Length > 0 || Parts<KrBoomGuide>().Length > 0
        ? [] : [.. Parts<KrMovementComponent>().Where(part => !part.isStabilizer && (part.Swings || IsBoomSection(part)))];

    /// <summary>Forks and blades slide, too, but are meant to press on things.</summary>
    private bool IsBoomSection(KrMovementComponent part) =>
        hookComponents.Length > 0 && part.movementType == KrMovementComponent.KrMovementType.Translation;

    private void TellWhatHoldsSwing()
    {
        if (KrMachineManager.CurrentMachine != this) return;
        foreach (KrMovementComponent part in Told)
            if (part.IsHeldBack) refusals.Tell(part.Swings && part.Touch is not null ? KrText.hud_SwingBack : KrText.hud_ArmBlocked);
    }
}
