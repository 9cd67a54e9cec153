/*
 * Switches a machine's wheels between their normal springs and longer, softer ones by rewriting
 * each wheel's distance, spring rate and damper rate. InitComponent has to run first: it records
 * the rates that ToggleSuspension scales or puts back, and without them a toggle changes only the
 * flag and wakes the body. The menu item and a reset both go through ToggleSuspension.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

/// <summary>Lets a machine on four wheels sit on soft, long springs.</summary>
public class KrMachineLowriderComponent : KrMachineComponent, IKrContextMenuPart
{
    /// <summary>
    /// Switching off gives each recorded wheel this distance, whatever it had before, since only
    /// the rates are remembered.
    /// </summary>
    private const float NormalDistance = 0.1f;

    public Wheel? vWheelColFL, vWheelColFR, vWheelColRL, vWheelColRR;
    public float suspensionDistanceMid = 0.5f, suspensionDistanceLow = 1;
    public float springRateFactorMid = 0.5f, springRateFactorLow = 0.1f;
    public float damperRateFactorMid = 0.5f, damperRateFactorLow = 0.1f;
    public bool isActivated;

    /// <summary>
    /// Scaling starts from these rates, not the current ones, so repeated toggling doesn't add up:
    /// a spring of 1000 becomes 500 at factor 0.5, then 1000 again.
    /// </summary>
    private readonly List<(Wheel Wheel, float Spring, float Damper)> initial = [];

    public KrMachineLowriderComponent() => componentOrder = 100;

    public override void InitComponent()
    {
        foreach (Wheel? wheel in (Wheel?[])[vWheelColFL, vWheelColFR, vWheelColRL, vWheelColRR])
            if (wheel) initial.Add((wheel, wheel.SpringRate, wheel.DamperRate));
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        if (isActivated) ToggleSuspension(false);
    }

    public void ToggleSuspension(bool active)
    {
        isActivated = active;
        foreach (var (wheel, spring, damper) in initial)
            if (active) Set(wheel, suspensionDistanceMid, spring * springRateFactorMid, damper * damperRateFactorMid);
            else Set(wheel, NormalDistance, spring, damper);
        Body? body = machine.machineController ? machine.machineController.cachedRigidbody : null;
        if (body) body.WakeUp(); // it sleeps while it stands
    }

    /// <summary>Lets one wheel down, or up from there.</summary>
    [Unused]
    public void ToggleSingleWheel(Wheel vWheelCol, float initialSpringRate, float initialDamperRate)
    {
        // Any distance but exactly the low one counts as up: with the defaults a wheel at 0.1 goes
        // to 1, then 0.5, then 1 again. The caller passes unscaled rates, and isActivated stays as
        // it is.
        if (vWheelCol.SuspensionDistance == suspensionDistanceLow)
            Set(vWheelCol, suspensionDistanceMid, initialSpringRate * springRateFactorMid, initialDamperRate * damperRateFactorMid);
        else Set(vWheelCol, suspensionDistanceLow, initialSpringRate * springRateFactorLow, initialDamperRate * damperRateFactorLow);
    }

    private static void Set(Wheel wheel, float distance, float spring, float damper)
    {
        wheel.SuspensionDistance = distance;
        wheel.SpringRate = spring;
        wheel.DamperRate = damper;
    }

    // The springs in the machine's menu.

    public int ContextMenuRank => 1;

    public void OfferToDriver(KrMachineContextMenu menu) =>
        menu.Offer(menu.Entry(3, KrSprite.x50_Inputs_RotateUp,
            () => (isActivated ? KrText.lowerSuspension : KrText.raiseSuspension).Translate(),
            () => isActivated ? Function.Machine_DisableAutoInput : Function.Machine_EnableAutoInput, ContextMenuItemToggleSuspension));

    public void ContextMenuItemToggleSuspension() => ToggleSuspension(!isActivated);
}
