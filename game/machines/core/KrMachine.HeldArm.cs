using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Kr.MachineSystem;

// An upper carriage or a boom that doesn't move, since something stands in its way, says so.
public abstract partial class KrMachine
{
    private readonly Refusals refusals = new();
    private KrMovementComponent[]? armParts;
    private float armHeldFor;

    /// <summary>The part that the player pushes against something.</summary>
    public KrMovementComponent? HeldArm => Array.Find(ArmParts, static part => part.IsHeldBack);

    private KrMovementComponent[] ArmParts => armParts ??=
        [.. Parts<KrMovementComponent>().Where(part => !part.isStabilizer && (part.Swings || CarriesRope(part)))];

    /// <summary>Other parts that rise or slide, such as forks and blades, are meant to press on things.</summary>
    private bool CarriesRope(KrMovementComponent part) =>
        Array.Exists(Parts<KrHookMovementComponent>(), winch => winch.ropeStart?.IsChildOf(part.Transform) == true);

    /// <summary>Diggers and pumps know more about it, and tell it themselves.</summary>
    private bool HasOwnWords => Array.Exists(machineComponents, static part => part is KrDiggingComponent or KrBoomGuide);

    /// <summary>A passing touch is no reason to speak. Whoever is led hears from his coach which key brings the arm past.</summary>
    private void TellWhatHoldsArm()
    {
        const float Patience = 0.8f; // seconds
        if (KrMachineManager.CurrentMachine != this) return;
        KrMovementComponent? held = HeldArm;
        armHeldFor = !held ? MathF.Max(0, armHeldFor - Clock.Delta) : MathF.Min(armHeldFor, Patience) + Clock.Delta;
        if (!held || armHeldFor < Patience || KrActionCoach.LeadsArmPast || HasOwnWords) return;
        refusals.Tell(held.Swings && held.Touch is not null ? KrText.hud_SwingBack : KrText.hud_ArmBlocked);
    }
}
