/*
 * Keeps this machine's two tow links and the flags that follow from them. Passive means the
 * coupling of the machine towed by this one, Active the coupling of the machine that tows it. Each
 * property setter stores its reference and passes the matching bit to SetCouplingState. The two
 * Set...Coupling methods are the entry points for connecting and releasing, and each records one
 * side only, so a complete link needs a call on both machines.
 */
namespace Kr.MachineSystem;

// Towing and being towed.
public abstract partial class KrMachine
{
    private KrMachineCoupling? connectedPassiveCoupling, connectedActiveCoupling;

    public KrCouplingState currentCouplingState { get; private set; } = KrCouplingState.Solo;

    /// <summary>The coupling of the machine that this one tows.</summary>
    public KrMachineCoupling? ConnectedPassiveCoupling
    {
        get => connectedPassiveCoupling;
        set
        {
            connectedPassiveCoupling = value;
            // The bit tells this machine's own role: holding a passive coupling makes it the
            // active one. The reference counts as a bool, so null clears the bit.
            SetCouplingState(KrCouplingState.Active, value);
        }
    }

    /// <summary>The coupling of the machine that tows this one.</summary>
    public KrMachineCoupling? ConnectedActiveCoupling
    {
        get => connectedActiveCoupling;
        set
        {
            connectedActiveCoupling = value;
            SetCouplingState(KrCouplingState.Passive, value);
        }
    }

    [AliveOrNull] public KrMachine? ConnectedPassiveMachine => connectedPassiveCoupling ? connectedPassiveCoupling.machine : null;

    public KrMachine? ConnectedActiveMachine => connectedActiveCoupling ? connectedActiveCoupling.machine : null;

    /// <summary>This machine tows another, also while its autopilot drives.</summary>
    public bool HasConnectedPassiveCoupling => connectedPassiveCoupling;

    /// <summary>This machine is towed.</summary>
    public bool HasConnectedActiveCoupling => connectedActiveCoupling;

    private void SetCouplingState(KrCouplingState bit, bool isCoupled)
    {
        // Only Solo and the given bit are dropped, so a machine in the middle of a train keeps its
        // other link. A Solo machine that takes one in tow ends as Active alone; letting go leaves
        // no link, so Solo returns.
        KrCouplingState others = currentCouplingState & ~(KrCouplingState.Solo | bit);
        if (isCoupled) currentCouplingState = others | bit;
        else if ((others & KrCouplingState.Coupled) != 0) currentCouplingState = others;
        else currentCouplingState = others | KrCouplingState.Solo;
    }

    /// <summary>Another machine's coupling takes this machine in tow, or lets it go. A towed machine is activated.</summary>
    public virtual void SetConnectedActiveCoupling(KrMachineCoupling coupling, bool connect)
    {
        if (connect)
        {
            // Stored before activation, so whatever ActivateMachine runs already finds this
            // machine towed.
            ConnectedActiveCoupling = coupling;
            ActivateMachine();
            if (MachineType == KrMachineType.Trailer) FollowLights(coupling.machine);
            KrEvents.MachineConnected.Fire(this, new KrMachineConnectedArgs(coupling.machine, this, true));
            return;
        }
        // A late release from a coupling that no longer holds this machine must not cut its
        // present link.
        if (coupling != connectedActiveCoupling)
        {
            Log.Warning($"Trying to clear wrong Connected Active Coupling: {data.machineID}");
            return;
        }
        // The link is cleared last, so listeners and DeactivateMachine can still ask who was
        // towing.
        KrEvents.MachineConnected.Fire(this, new KrMachineConnectedArgs(coupling.machine, this, false));
        DeactivateMachine();
        ConnectedActiveCoupling = null;
    }

    private void FollowLights(KrMachine towing)
    {
        // Copies the main lights once, at coupling; without a lights wrapper on both machines
        // nothing changes.
        if (LightsWrapper && towing.LightsWrapper)
            LightsWrapper.EnableLights(KrVehicleLights.MainLights, towing.LightsWrapper.LightIsEnabled(KrVehicleLights.MainLights));
    }

    /// <summary>This machine takes another in tow by that one's coupling, or lets it go.</summary>
    public virtual void SetConnectedPassiveCoupling(KrMachineCoupling coupling, bool connect)
    {
        // Stores or clears the link without activation or event; those come from the towed
        // machine's SetConnectedActiveCoupling.
        if (connect) ConnectedPassiveCoupling = coupling;
        else if (coupling == connectedPassiveCoupling) ConnectedPassiveCoupling = null;
        else Log.Warning($"Trying to clear wrong Connected Passive Coupling: {data.machineID}");
    }

    /// <summary>
    /// Wakes the towed machine over a link that already exists and reports it as connected again,
    /// this time with the towing machine as sender.
    /// </summary>
    private void ActivateTowedMachine()
    {
        if (!HasConnectedPassiveCoupling) return;
        KrMachine towed = ConnectedPassiveMachine!;
        towed.ActivateMachine();
        KrEvents.MachineConnected.Fire(this, new KrMachineConnectedArgs(this, towed, true));
    }
}
