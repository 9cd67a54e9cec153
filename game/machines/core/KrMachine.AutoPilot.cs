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

    /// <summary>It follows the player by itself, or is towed by one that does.</summary>
    public bool IsHelper => IsInAutoPilotMode || HasConnectedActiveCoupling && ConnectedActiveMachine!.IsHelper;

    private readonly List<KrMachineAutoPilot> followers = [];

    /// <summary>The autopilot of the machine that has followed this one last.</summary>
    public KrMachineAutoPilot? ConnectedAutoPilot => followers.Count > 0 ? followers[^1] : null;

    [Unused] public bool HasConnectedAutoPilot => ConnectedAutoPilot;

    public void ActivateAutoPilot(KrMachineAutoPilot.Target target)
    {
        if (IsInTransportMode || !AutoPilot) return;
        IsInAutoPilotMode = true;
        StopFollowing();
        AutoPilot.AutoPilotTarget = target;
        if (target.targetMachine) target.targetMachine.followers.Add(AutoPilot);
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
        StopFollowing();
        IsInAutoPilotMode = false;
        // The machine may still hang on another or tow one: their bits come back.
        ConnectedPassiveCoupling = connectedPassiveCoupling;
        ConnectedActiveCoupling = connectedActiveCoupling;
        KrUIWindowController.ShowMessageWindow(KrText.msgHelperDeactivated, 2, HelperMessageID, true);
        data.CheckLocation = false;
    }

    private void StopFollowing()
    {
        if (!AutoPilot) return;
        if (AutoPilot.AutoPilotTarget is { } target && target.targetMachine) target.targetMachine.followers.Remove(AutoPilot);
        AutoPilot.AutoPilotTarget = null;
    }

    /// <summary>Whoever follows this machine stops where it is.</summary>
    private void DismissFollowers()
    {
        foreach (KrMachineAutoPilot follower in followers.ToArray())
            if (follower) follower.machine.DeactivateAutoPilot();
        followers.Clear();
    }
}
