using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// A machine that follows the player's by itself.
public abstract partial class KrMachine
{
    private const int HelperMessageID = 21;

    private bool isInAutoPilotMode;

    /// <summary>While the autopilot drives, nothing else counts as the machine's coupling state.</summary>
    public bool IsInAutoPilotMode
    {
        get => isInAutoPilotMode;
        set
        {
            isInAutoPilotMode = value;
            currentCouplingState = value ? KrCouplingState.AutoPilot : KrCouplingState.Solo;
        }
    }

    /// <summary>The autopilot of another machine that follows this one.</summary>
    public KrMachineAutoPilot? ConnectedAutoPilot { get; set; }

    public bool HasConnectedAutoPilot => ConnectedAutoPilot;

    public void ActivateAutoPilot(KrMachineAutoPilot.Target target)
    {
        if (IsInTransportMode || !AutoPilot) return;
        IsInAutoPilotMode = true;
        AutoPilot.AutoPilotTarget = target;
        if (target.targetMachine) target.targetMachine.ConnectedAutoPilot = AutoPilot;
        if (BatchComponent) BatchComponent.UnBatchVehicle();
        ActivateRigidbodies(enable: true, forceValues: true);
        if (isStabilized) PrepareMainRigidbody(true);
        RegisterForDispatch();
        ReturnToLastState();
        StartEngine();
        Honk();
        ActivateTowedMachine();
        isActivated = true;
        CheckLocations();
        KrUIWindowController.ShowMessageWindow(KrText.msgHelperActivated, 2, HelperMessageID, true);
        data.CheckLocation = true;
    }

    public void DeactivateAutoPilot()
    {
        ClearComponentHighlight();
        if (HasConnectedPassiveCoupling) ConnectedPassiveMachine!.DeactivateMachine();
        Park();
        SetMachineState(KrMachineState.Off);
        UnregisterFromDispatch();
        StopEngine();
        ActivateRigidbodies(enable: false, forceValues: true);
        Batch();
        isActivated = false;
        if (AutoPilot)
        {
            if (AutoPilot.AutoPilotTarget is { } target && target.targetMachine) target.targetMachine.ConnectedAutoPilot = null;
            AutoPilot.AutoPilotTarget = null;
        }
        IsInAutoPilotMode = false;
        // The machine may still hang on another or tow one: their bits come back.
        ConnectedPassiveCoupling = connectedPassiveCoupling;
        ConnectedActiveCoupling = connectedActiveCoupling;
        KrUIWindowController.ShowMessageWindow(KrText.msgHelperDeactivated, 2, HelperMessageID, true);
        data.CheckLocation = false;
    }
}
