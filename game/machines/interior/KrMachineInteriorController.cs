namespace Kr.MachineSystem;

/// <summary>
/// The cockpit, which exists only while the player looks out of it. It takes the place of what is seen there from outside.
/// </summary>
public class KrMachineInteriorController : KrMachineComponent
{
    /// <summary>The cockpit's template among the resources.</summary>
    public string interiorPath = "";

    /// <summary>Seen from outside only, and from inside only.</summary>
    public SceneObject[] hideObjects = [], showObjects = [];

    public KrMachineInteriorGlassController glassController = new() { hasNoWindows = true };

    /// <summary>Without a cab around it, all is heard as outside.</summary>
    public bool isOpenVehicle;

    private KrMachineInteriorLoader? interiorInstance;

    /// <summary>The player sits in a cockpit.</summary>
    public static bool IsInteriorControllerActive { get; private set; }

    private bool IsLoaded => interiorInstance;

    public override void InitComponent()
    {
        glassController.Init(machine);
        SwitchCollider(enableInterior: false);
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (newState == KrMachineState.Off) DeactivateInterior();
    }

    public void ActivateInterior()
    {
        if (IsLoaded) return;
        LoadInterior();
        if (KrCameraManager.Instance) KrCameraManager.Instance.NearClipPlane = 0.2f;
        Announce(activated: true);
    }

    public void DeactivateInterior()
    {
        if (!IsLoaded) return;
        UnRegisterContextMenuColliders();
        interiorInstance!.DeactivateInterior();
        glassController.Deactivate();
        interiorInstance.Object.Destroy();
        interiorInstance = null;
        SwitchCollider(enableInterior: false);
        if (KrCameraManager.Instance) KrCameraManager.Instance.ResetNearClipPlane();
        Announce(activated: false);
    }

    private void LoadInterior()
    {
        SceneObject? made = Resources.Create(interiorPath, parent: Object);
        KrMachineInteriorLoader? cockpit = made ? made.Get<KrMachineInteriorLoader>() : null;
        if (!cockpit)
        {
            Log.Error($"Interior template is not set for machine {machine.data.machineID}", this);
            return;
        }
        interiorInstance = cockpit;
        cockpit.ActivateInterior(machine);
        SwitchCollider(enableInterior: true);
        glassController.Activate();
        RegisterContextMenuColliders();
    }

    /// <summary>Whoever points at the cockpit means the machine, and so does whoever points at its boom or its bonnet outside.</summary>
    private void RegisterContextMenuColliders() =>
        machine.SetContextMenuToInteriorColliders([.. interiorInstance!.contextMenuCollider, .. machine.contextColliders]);

    private void UnRegisterContextMenuColliders() => machine.SetContextMenuToExteriorColliders();

    private void SwitchCollider(bool enableInterior)
    {
        foreach (SceneObject outside in hideObjects) outside.SetActive(!enableInterior);
        foreach (SceneObject inside in showObjects) inside.SetActive(enableInterior);
    }

    private void Announce(bool activated)
    {
        IsInteriorControllerActive = activated;
        KrEvents.MachineInteriorCameraActivated.Fire(this, new KrMachineInteriorCameraArgs(activated, isOpenVehicle));
    }
}
