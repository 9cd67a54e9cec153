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

    /// <summary>Those of diggers and pumps aren't among them: these know more about what holds their arms, and tell it.</summary>
    private KrMovementComponent[] ArmParts => armParts ??= diggingComponents.Length > 0 || Parts<KrBoomGuide>().Length > 0
        ? [] : [.. Parts<KrMovementComponent>().Where(part => !part.isStabilizer && (part.Swings || CarriesRope(part)))];

    /// <summary>Other parts that rise or slide, such as forks and blades, are meant to press on things.</summary>
    private bool CarriesRope(KrMovementComponent part) =>
        Array.Exists(Parts<KrHookMovementComponent>(), winch => winch.ropeStart?.IsChildOf(part.Transform) == true);

    /// <summary>A passing touch is no reason to speak. Who is led hears from his coach which key brings the arm past.</summary>
    private void TellWhatHoldsArm()
    {
        const float Patience = 0.8f; // seconds
        if (KrMachineManager.CurrentMachine != this) return;
        KrMovementComponent? held = Array.Find(ArmParts, static part => part.IsHeldBack);
        armHeldFor = !held ? MathF.Max(0, armHeldFor - Clock.Delta) : MathF.Min(armHeldFor, Patience) + Clock.Delta;
        if (!held || armHeldFor < Patience || KrActionCoach.LeadsArmPast) return;
        refusals.Tell(held.Swings && held.Touch is not null ? KrText.hud_SwingBack : KrText.hud_ArmBlocked);
    }
}
