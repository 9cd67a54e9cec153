using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// An upper carriage or a boom that doesn't move, since something stands in its way, says so.
public abstract partial class KrMachine
{
    private readonly Refusals refusals = new();
    private KrMovementComponent[]? armParts;

    /// <summary>Those of diggers and pumps aren't among them: these know more about what holds their arms, and tell it.</summary>
    private KrMovementComponent[] ArmParts => armParts ??= diggingComponents.Length > 0 || Parts<KrBoomGuide>().Length > 0
        ? [] : [.. Parts<KrMovementComponent>().Where(part => !part.isStabilizer && (part.Swings || CarriesRope(part)))];

    /// <summary>Other parts that rise or slide, such as forks and blades, are meant to press on things.</summary>
    private bool CarriesRope(KrMovementComponent part) =>
        Array.Exists(Parts<KrHookMovementComponent>(), winch => winch.ropeStart?.IsChildOf(part.Transform) == true);

    private void TellWhatHoldsArm()
    {
        if (KrMachineManager.CurrentMachine != this) return;
        foreach (KrMovementComponent part in ArmParts)
            if (part.IsHeldBack) refusals.Tell(part.Swings && part.Touch is not null ? KrText.hud_SwingBack : KrText.hud_ArmBlocked);
    }
}
