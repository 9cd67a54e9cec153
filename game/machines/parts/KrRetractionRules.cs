using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Lets the machine, or the one that tows it, drive only slowly while a part is away from its rest state.</summary>
public sealed class KrRetractionRules : KrMachineComponent
{
    /// <summary>A part that is watched.</summary>
    /// <param name="threshold">States that it may be away from its initial one.</param>
    /// <param name="maxSpeed">km/h while it is further away.</param>
    public sealed class RetractionWrapper(KrMovementComponent component, float threshold = 0.1f, float maxSpeed = 10)
    {
        public readonly KrMovementComponent component = component;
        public readonly float threshold = threshold, maxSpeed = maxSpeed;

        public bool IsOut => MathF.Abs(component.state - component.initialState) > threshold;
    }

    /// <summary>The first one that stands out decides.</summary>
    public RetractionWrapper[] checkComponents = [];

    private readonly Refusals refusals = new();
    private KrBulkCargoComponent? bed;

    public KrRetractionRules() => componentOrder = 90;

    /// <summary>Whose speed counts: the towing machine's, if this one is towed.</summary>
    private KrMachine? LimitedMachine => machine.currentCouplingState switch
    {
        KrCouplingState.Solo or KrCouplingState.Active => machine,
        KrCouplingState.Passive => machine.ConnectedActiveMachine,
        _ => null,
    };

    public override void InitComponent()
    {
        bed = Object.Get<KrBulkCargoComponent>();
        foreach (RetractionWrapper part in checkComponents)
            if (!part.component.HasLimits)
                Log.Error($"{part.component.Name} has no Limits, RetractionRules might not work properly", part.component.Object);
    }

    public override void UpdateComponent()
    {
        KrMachine? limited = LimitedMachine;
        if (!limited) return;
        RetractionWrapper? standingOut = null;
        foreach (RetractionWrapper part in checkComponents)
        {
            if (!part.IsOut) continue;
            standingOut = part;
            break;
        }
        if (standingOut is not null) limited.maxClampSpeed = standingOut.maxSpeed;
        limited.ClampSpeedSetActive(standingOut is not null, this);
        if (standingOut is not null && limited.ClampSpeed && limited == KrMachineManager.CurrentMachine) TellWhy(standingOut.component);
    }

    /// <summary>The driver hardly sees a bed that is a little raised: he is told by which lever it comes down.</summary>
    private void TellWhy(KrMovementComponent part)
    {
        if (part.IsPushed) return;
        if (bed && bed.dumperMovementComponent == part) refusals.Tell(KrText.Hint_lowerBed);
        else if (refusals.Tell(KrText.retractHighlightedComponents)) part.HighlightChain();
    }

    public override void ResetComponent(ResetObjectType setType) => ClearClampSpeed();

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) => ClearClampSpeed();

    public void ClearClampSpeed()
    {
        KrMachine? limited = LimitedMachine;
        if (IsMachineActive && limited) limited.ClampSpeedSetActive(false, this);
    }
}
