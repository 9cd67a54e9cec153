namespace Kr.MachineSystem;

/// <summary>The cab, while the player looks out of it: the world sounds dull behind its panes.</summary>
public partial class KrMachineInteriorController : KrMachineComponent
{
    /// <summary>Has no panes.</summary>
    public bool isOpenVehicle;

    private bool isActive;

    public void ActivateInterior() => Set(true);

    public void DeactivateInterior() => Set(false);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (newState == KrMachineState.Off) DeactivateInterior();
    }

    private void Set(bool active)
    {
        if (isActive == active) return;
        isActive = active;
        KrEvents.MachineInteriorCameraActivated.Fire(this, new(active, isOpenVehicle));
    }
}
