namespace Kr.MachineSystem;

/// <summary>A part that moves between two limits, such as a boom.</summary>
public partial class KrMovementComponent : KrMachineComponent, IKrPreventFunctionSwitch, IKrPreventMachineSwitch
{
    /// <summary>0 at one limit, 1 at the other.</summary>
    public float state;

    /// <summary>An outrigger that moves by itself does not brake its vehicle.</summary>
    public bool ignoreRulesOnAutoMoving;

    public bool hasHighlightMesh;
    public MeshRenderer? highlightMesh;

    /// <summary>The outermost part that hangs on this one.</summary>
    public KrMovementComponent? lastComponentInChain;

    /// <summary>The part on which this one hangs.</summary>
    public KrMovementComponent? ParentComponent { get; private set; }

    /// <summary>Some part of this outrigger moves by itself.</summary>
    public bool StabilizerChainIsAutoMoving { get; private set; }

    public bool HasHighlightMesh => hasHighlightMesh;

    public MeshRenderer? HighlightMesh => highlightMesh;

    public string ErrorMessageFunctionSwitch => "";

    public string ErrorMessageMachineSwitch => "";

    public virtual bool CanSwitchMode(KrMachineState targetState) => true;

    public virtual bool CanEnterMachine() => true;

    public virtual bool CanExitMachine() => true;

    public virtual bool CanSwitchToMachine(KrMachine targetMachine) => true;

    /// <summary>Extends the part by itself, or retracts it.</summary>
    public virtual void ToggleAutoInput(Action? callback = null, bool ignoreParents = false) { }

    /// <summary>Reads the control that the player's layout gives the part.</summary>
    public virtual void UpdateInputMode() { }

    /// <summary>Shows where the part should be for the machine to drive.</summary>
    public virtual void HighlightRetractionState() { }
}
