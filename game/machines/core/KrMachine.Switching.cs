using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Getting in, getting out, and what then answers to the player.
public abstract partial class KrMachine
{
    private KrGameSettings.KrMachineInputMode inputMode = KrGameSettings.KrMachineInputMode.Undefined;
    private Collider[] interiorContextColliders = [];

    /// <summary>Why the last attempt to enter or leave was refused.</summary>
    public string ErrorMessageMachineSwitch { get; protected set; } = "";

    public virtual bool CanEnterMachine() =>
        IgnoresSwitchRules || IsAllowed(Array.Find(preventMachineSwitchComponents, static part => !part.CanEnterMachine()));

    public virtual bool CanExitMachine() => CanExitOnceHalted();

    /// <summary>However fast it is now.</summary>
    public bool CanExitOnceHalted()
    {
        if (IgnoresSwitchRules) return true;
        if (!IsOnTransportArea || IsInTransportMode)
            return IsAllowed(Array.Find(preventMachineSwitchComponents, static part => !part.CanExitMachine()));
        ErrorMessageMachineSwitch = KrText.prepareMachineForTransportation.Translate();
        return false;
    }

    private bool IsAllowed(IKrPreventMachineSwitch? refusing)
    {
        if (!refusing.IsAlive()) return true;
        ErrorMessageMachineSwitch = refusing.ErrorMessageMachineSwitch;
        return false;
    }

    /// <summary>A refusal of the target leaves its reason there.</summary>
    [Unused]
    public virtual bool CanSwitchToMachine(KrMachine targetMachine) =>
        IgnoresSwitchRules || CanExitMachine() && targetMachine.CanEnterMachine();

    /// <summary>Builds the controls anew when the player has chosen another layout.</summary>
    public void UpdateInputMode()
    {
        if (inputMode == KrGameSettings.DataInstance.inputMode) return;
        foreach (KrMachineComponent part in machineComponents)
            if (part is KrMovementComponent moving) moving.UpdateInputMode();
            else if (part is KrHookComponent hook) hook.UpdateInputMode();
        GatherInputElements();
        inputMode = KrGameSettings.DataInstance.inputMode;
    }

    /// <summary>The control that does in the player's layout what another does in the one with which a company begins.</summary>
    public string InPlayersLayout(string control)
    {
        if (KrGameSettings.DataInstance.inputMode == KrGameSettings.KrMachineInputMode.Default) return control;
        foreach (KrMachineComponent part in machineComponents)
            if (part is KrMovementComponent moving && moving.InPlayersLayout(control) is { } his) return his;
        return control;
    }

    /// <summary>While the player looks out of the cab, its colliders open the context menu.</summary>
    public void SetContextMenuToInteriorColliders(Collider[] interiorCollider)
    {
        interiorContextColliders = interiorCollider;
        KrUIContextMenu.UnregisterCollider(contextColliders);
        if (ContextMenu) KrUIContextMenu.RegisterCollider(ContextMenu, interiorContextColliders);
    }

    public void SetContextMenuToExteriorColliders()
    {
        KrUIContextMenu.UnregisterCollider(interiorContextColliders);
        if (ContextMenu) KrUIContextMenu.RegisterCollider(ContextMenu);
    }
}
