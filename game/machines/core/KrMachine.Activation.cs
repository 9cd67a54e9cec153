using System.Collections;
using Kr.Localization;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.MachineSystem;

// An activated machine is simulated; a deactivated one stands frozen and costs nothing.
public abstract partial class KrMachine
{
    /// <summary>The player may drive the machine only on locations that it belongs to.</summary>
    public bool driveOnlyOnLocations;

    private bool isActivated;
    private Routine? engineStart;
    private Routine? allowedToDrive;

    /// <summary>Driven by the player, towed by an activated machine, or driven by its autopilot.</summary>
    public bool IsActive => isActivated;

    /// <summary>The engine runs.</summary>
    public bool IsStarted { get; private set; }

    public void ActivateMachine()
    {
        if (BatchComponent) BatchComponent.UnBatchVehicle();
        if (!IsInTransportMode) ActivateRigidbodies(enable: true, forceValues: true);
        if (isStabilized) PrepareMainRigidbody(true);
        RegisterForDispatch();
        if (MachineType != KrMachineType.Trailer && KrCameraManager.Instance) KrCameraManager.SetCameraTargets(CameraTargets);
        UpdateInputMode();
        if (!IsInTransportMode) ReturnToLastState();
        else if (KrCameraManager.Instance) KrCameraManager.ActivateDefaultTarget();
        if (!IsInTransportMode) StartEngine();
        else KrUIHUDController.NameMachine(this); // its mode doesn't change, which would tell it
        ClearSpeedLimit();
        MoveContextColliders(KrLayer.M_CompIgnore, KrLayer.M_CompIgnore_Active);
        isActivated = true;
        ShowActions(); // while it became active, its controls were built without them
        ActivateTowedMachine();
        if (MachineType == KrMachineType.Vehicle && redLightCharger) redLightCharger.HandleTriggerComponent(true);
        CheckLocations();
        allowedToDrive?.Stop();
        allowedToDrive = StartRoutine(AllowedToDrive());
        FlattenDiggingTerrain();
        KrEvents.MachineLocationToggle -= OnMachineLocationToggle; // a machine may be activated twice
        KrEvents.MachineLocationToggle += OnMachineLocationToggle;
        KrUIHUDController.CheckLocationHelpItem(data, KrUIHUDHelpController.HelpType.LocationMenu, KrMenuControllerButtons.A);
        NotifySkillTreeChange();
        SetCubemap(true);
        data.IdleTime = 0;
        if (KrQualitySettings.Shadow) CastShadows();
    }

    /// <summary>What holds cargo, perhaps since a saved game, needs the button that lets it go.</summary>
    public void ShowActions()
    {
        foreach (KrMachineComponent part in machineComponents) if (part is IKrAnswersAction tool) tool.ShowAction();
    }

    public void DeactivateMachine()
    {
        if (isActivated && MachineType != KrMachineType.Trailer && KrCameraManager.Instance)
            LastActiveCameraTarget = KrCameraManager.Instance.CurrentTarget;
        KrEvents.MachineLocationToggle -= OnMachineLocationToggle;
        if (IsCurrentMachine) RemoveHelp();
        WayOut.TakeBack(); // in the next machine, the same key does something else
        allowedToDrive?.Stop();
        allowedToDrive = null;
        ClearComponentHighlight();
        if (HasConnectedPassiveCoupling) ConnectedPassiveMachine!.DeactivateMachine();
        DismissFollowers();
        Park();
        ClearSpeedLimit();
        SetMachineState(KrMachineState.Off);
        UnregisterFromDispatch();
        StopEngine();
        ActivateRigidbodies(enable: false, forceValues: true);
        currentSpeed = 0; // otherwise the dial shows it to whoever comes back
        Batch();
        if (MachineType == KrMachineType.Vehicle && redLightCharger) redLightCharger.HandleTriggerComponent(false);
        MoveContextColliders(KrLayer.M_CompIgnore_Active, KrLayer.M_CompIgnore);
        isActivated = false;
    }

    /// <summary>The lines that tell the driver what can be done here. Others are parked while he drives on.</summary>
    private static void RemoveHelp()
    {
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.LocationMenu);
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.FillMachine);
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.ConnectCargo);
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.DisconnectCargo);
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.RotateCargo);
    }

    /// <summary>Lets all bodies of the machine go, or freezes them.</summary>
    public void ActivateRigidbodies(bool enable, bool forceValues) => TellParts(part => part.PrepareRigidbody(!enable, forceValues));

    /// <summary>Freezes the main body so that it can be moved, or lets it go.</summary>
    protected internal virtual void PrepareMainRigidbody(bool prepareForManipulation)
    {
        if (machineController) machineController.PrepareRigidbody(prepareForManipulation, forceValues: false);
    }

    /// <summary>Freezes or releases this machine and all that it tows.</summary>
    public void ActivateFreezeState(bool enable)
    {
        for (KrMachine? machine = this; machine; machine = machine.ConnectedPassiveMachine)
            machine.ActivateRigidbodies(!enable, forceValues: false);
    }

    /// <summary>With sound, the engine runs when its start has been heard.</summary>
    private void StartEngine()
    {
        if (IsStarted || engineStart is { IsDone: false }) return;
        if (engineAudio) engineStart = StartRoutine(engineAudio.PlayEngineStartSound(StartSoundFinished));
        else IsStarted = true;
    }

    public void StartSoundFinished() => IsStarted = true;

    private void StopEngine()
    {
        if (!IsStarted) engineStart?.Stop();
        engineStart = null;
        IsStarted = false;
    }

    private void Batch()
    {
        if (BatchComponent && !KrAdministration.GameRestarting) BatchComponent.BatchVehicle();
    }

    private static void ClearComponentHighlight()
    {
        if (!KrVisualFxSystem.Instance) return;
        if (KrVisualFxSystem.Instance.componentHighlight) KrVisualFxSystem.Instance.componentHighlight.UnregisterAllMesh();
        else Log.Error("Machine Component Highlight is null. How is this possible!??");
    }

    private void CheckLocations()
    {
        if (KrLocationManager.Instance) KrLocationManager.Instance.CheckLocations(data);
    }

    private void MoveContextColliders(KrLayer from, KrLayer to)
    {
        foreach (Collider collider in contextColliders)
            if (collider && collider.Object.Layer == (int)from) collider.Object.Layer = (int)to;
    }

    private void CastShadows()
    {
        foreach (MeshRenderer renderer in Object.GetAllInChildren<MeshRenderer>())
        {
            renderer.Shadows = ShadowCasting.On;
            renderer.ReceivesShadows = true;
        }
    }

    /// <summary>Reminds the player every 15 seconds that a machine belongs to its locations.</summary>
    public IEnumerator AllowedToDrive()
    {
        while (isActivated)
        {
            if (driveOnlyOnLocations && !data.IsOnLocation())
                KrUIWindowController.ShowMessageWindow(KrText.notAllowedToDriveHere, 3, -78, true);
            yield return Wait.Seconds(15);
        }
    }

    public void NotifySkillTreeChange() => TellParts(static part => part.OnSkillTreeChange());
}
