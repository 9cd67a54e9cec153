using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Kr.MachineSystem;

// The legs on which a machine stands while it works.
public abstract partial class KrMachine
{
    /// <summary>The template has outriggers.</summary>
    public bool hasStabilizer;

    /// <summary>The outriggers hold the machine, or its working state does if it has none.</summary>
    public bool isStabilized;

    /// <summary>Outriggers, as their parts register them.</summary>
    protected readonly List<KrMovementComponent> stabilizerComponents = [];

    private readonly HeldLegs heldLegs = new();

    /// <summary>An outrigger has hit something: none may move until the physics step ends.</summary>
    public bool StabilizersBlocked { get; set; }

    public bool StabilizersMoving => hasStabilizer && stabilizerComponents.Exists(static leg => leg.StabilizerChainIsAutoMoving);

    /// <summary>They move, and towards the ground.</summary>
    public bool StabilizersComeOut => hasStabilizer && stabilizerComponents.Exists(static leg => leg.IsAutoMovingExtended);

    public void RegisterStabilizer(KrMovementComponent component) => stabilizerComponents.AddIfNotContained(component);

    public void UnregisterStabilizer(KrMovementComponent component) => stabilizerComponents.Remove(component);

    /// <summary>Sets all outriggers out, or takes them in.</summary>
    public void ToggleStabilizer()
    {
        if (!hasStabilizer) return;
        foreach (KrMovementComponent leg in stabilizerComponents) leg.ToggleAutoInput(null, ignoreParents: false);
    }

    /// <summary>
    /// Takes the outriggers in again when they come out but no longer get on. One of them may push against something from the side, or
    /// stand on it, so that the machine leans and the others may not lift it.
    /// </summary>
    private void WatchStabilizers()
    {
        if (isStabilized || !StabilizersMoving || !StabilizersComeOut)
        {
            heldLegs.BeginAnew();
            return;
        }
        float way = 0;
        foreach (KrMovementComponent leg in stabilizerComponents) way += leg.Outrigger!.Way;
        if (!heldLegs.AreHeld(way)) return;
        if (this == KrMachineManager.CurrentMachine) TellOfLeg();
        foreach (KrMovementComponent leg in stabilizerComponents) leg.ToggleAutoInput(KrMovementComponent.AutoInputMovement.Retract);
    }

    internal void NoteTouchOfLeg(Collider thing, ContactPoint touch) => heldLegs.Sides.Touch(thing, touch);

    /// <summary>Says what to do when the machine can't stand on its legs here.</summary>
    internal void TellOfLeg()
    {
        KrText reason = heldLegs.Sides.IsBarred ? KrText.legBarred : KrText.legWithoutGround;
        KrText text = KrActionCoach.MarksStand ? KrText.legOffMarkedPlace : reason;
        heldLegs.Warning = new(text.Translate(), 4, 0, soundOnOpen: true) { isStillSo = () => StabilizersMoving };
        KrUIWindowController.ShowMessageWindow(heldLegs.Warning);
    }

    /// <summary>Outriggers that move are in at once: who gets out can't wait for them, and one without ground would never arrive.</summary>
    public void TakeLegsIn()
    {
        if (!StabilizersMoving) return;
        foreach (KrMovementComponent leg in stabilizerComponents) leg.Outrigger!.TakeIn();
        SetDown();
    }

    /// <summary>Puts the wheels on the ground. Legs that have only just begun to come in had still lifted them.</summary>
    private void SetDown()
    {
        const float Highest = 1; // metres
        float gap = Highest;
        foreach (Wheel wheel in Object.GetAllInChildren<Wheel>())
        {
            if (wheel.IsGrounded) return;
            float reach = wheel.SuspensionDistance + wheel.Radius;
            if (Physics.Raycast(wheel.Transform.Position, -Vector3.UnitY, out RayHit hit, reach + gap, KrLayerManager.SolidObjects))
                gap = hit.Distance - reach;
        }
        if (gap is <= 0 or Highest) return;
        StoreMachineComponentOffsets(initialOffsets: false);
        PrepareMainRigidbody(true);
        Place.Position -= gap * Vector3.UnitY;
        RestoreMachineComponentOffsets(initialOffsets: false);
        PrepareMainRigidbody(false);
    }

    /// <summary>The outriggers have reached the pose that holds the machine, or left it.</summary>
    public void SetStabilizedMode(bool enable, bool showMessage)
    {
        if (enable == isStabilized) return;
        isStabilized = enable;
        PrepareMainRigidbody(enable);
        if (!enable || !KrAdministration.GameStarted) return;
        if (HasConnectedActiveCoupling) ConnectedActiveCoupling!.DisconnectCoupling(skipChecks: false);
        else if (HasMultipleStates() && !SetNextMachineState()) ToggleStabilizer();
        if (isActivated && showMessage) KrUIWindowController.ShowMessageWindow(KrText.machineStabilized, 1, SwitchMessageID, true);
    }
}
