using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

// The player's way out when a machine is stuck, and what keeps lent machines on their location.
public abstract partial class KrMachine
{
    private const int SecondsToComeBack = 10;

    /// <summary>How upright a machine still stands on the steepest ground: 1 on level ground, 0 on its side.</summary>
    private const float LeastUpright = 0.7f;

    private Routine? returnCountdown;

    private static bool IsOnTestTrack => KrAdministration.Instance && KrAdministration.Instance.loadTestTrack;

    /// <summary>A reset would only carry the machine off: it drives, and stands on its wheels.</summary>
    public bool StandsUpright => isActivated && currentMachineState == KrMachineState.Drive && !HasFallenOver;

    internal bool HasFallenOver => MainTransform is { } body && body.Up.Y < LeastUpright;

    /// <summary>It pulls, and doesn't get on.</summary>
    public bool IsStuck => machineController && machineController.IsStuck;

    private WayOut WayOut => field ??= new(this);

    /// <summary>The driver has just been told to set the machine upright.</summary>
    public bool IsToBeReset => WayOut.IsFresh;

    /// <summary>The driver is being told how to get away from what holds the machine or a leg of it. Nothing else comes first.</summary>
    public bool TellsWayOut => WayOut.IsTold || heldLegs.Warning is { } warning && KrUIWindowController.Has(warning);

    /// <summary>
    /// The player's reset: of the working parts, or of the whole machine while it is driven or when it fell over at work.
    /// </summary>
    public virtual void ResetObject()
    {
        if (!isActivated) return;
        if (currentMachineState != KrMachineState.Drive && !HasFallenOver)
            ResetMachineComponents(resetAll: false, ResetObjectType.ResetFunction);
        else if (HasConnectedActiveCoupling) ConnectedActiveMachine!.ResetObject();
        else if (!ResetToAutoPilotTarget() && (IsOnTestTrack || !ResetWithinLocation()) && !ResetToNearestPoint()) ResetToHomebase();
    }

    private bool ResetToNearestPoint()
    {
        KrPoint target = KrLocationManager.Instance.GetFreeGlobalJumpPoint(this, GetPosition(), includeCoupledMachine: true,
            ahead: MainTransform!.Forward);
        if (target.IsNull()) return false;
        SetObject(target, SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        CountReset();
        return true;
    }

    /// <summary>Alone: what the machine tows finds its own way home.</summary>
    public bool ResetToHomebase()
    {
        KrPoint target = KrLocationManager.Instance.GetFreeHomebaseJumpPoint(this, includeGlobalPoints: true, includeCoupledMachine: false);
        if (IsNowhere(target)) return false;
        SetObject(target, SetObjectParams.ClearResetStore | SetObjectParams.BackToTheWallInsteadOfCenterOffset,
            ResetObjectType.ResetHomebase);
        return true;
    }

    /// <summary>To one of the locations on which the machine stands.</summary>
    public bool ResetToLocation() => data.locationUIDs.ToArray().Any(ResetToLocation);

    public bool ResetToLocation(string locationID) => ResetTo(KrLocationManager.Instance.GetFreeLocationJumpPoint(this, locationID,
        includeGlobalPoints: false, includeCoupledMachine: true));

    /// <summary>The player goes on working where the machine is, so the nearest place will do.</summary>
    private bool ResetWithinLocation() => data.locationUIDs.ToArray().Any(id =>
        KrLocationManager.Instance.GetLocation(id) is { } location && ResetTo(location.GetNearestFreeJumpPoint(this)));

    private bool ResetTo(KrPoint target)
    {
        if (target.IsNull()) return false;
        SetObject(target, SetObjectParams.ResetStore | SetObjectParams.BackToTheWallInsteadOfCenterOffset, ResetObjectType.SetPosition);
        CountReset();
        return true;
    }

    public bool ResetToAutoPilotTarget()
    {
        if (!IsInAutoPilotMode || !AutoPilot || AutoPilot.AutoPilotTarget is not { } leader) return false;
        KrPoint target = leader.GetResetPoint();
        if (!KrLocationManager.Instance.CheckSinglePoint(this, target, includeCoupledMachine: true)) return false;
        SetObject(target, SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        CountReset();
        return true;
    }

    private void CountReset()
    {
        if (!IsOnTestTrack) KrAnalytics.LogVehicleReset(data.machineID.ToString());
    }

    public void OnMachineLocationToggle(KrMachineLocationToggleArgs args)
    {
        bool isStatic = KrLocationManager.Instance && KrLocationManager.Instance.staticLocations.ContainsKey(args.location.uid);
        if (args.machineData == data && isActivated)
        {
            if (args.value) OfferLocation();
            else if (isStatic) LeaveLocation(args.location.uid);
            else if (IsCurrentMachine) LeaveSite();
        }
        if (!args.value) TakeBackLentMachines(args.location);
    }

    private void OfferLocation()
    {
        if (!hasConnectedHookCargo)
            KrUIHUDController.CheckLocationHelpItem(data, KrUIHUDHelpController.HelpType.LocationMenu, KrMenuControllerButtons.A);
    }

    /// <summary>The menu of its crane pad can't be opened from elsewhere. Another location may have one.</summary>
    private void LeaveSite()
    {
        KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.LocationMenu);
        OfferLocation();
    }

    /// <summary>Lent machines stay where they are lent. Only cars go anywhere.</summary>
    private void LeaveLocation(string locationUID)
    {
        // Whoever backs out with a trailer is still there himself when it has left.
        if (IsCurrentMachine) KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.LocationMenu);
        bool mustStay = data.machineExistence == KrMachineExistence.PermanentRent && data.machineClass != MachineClass.Civil;
        if (mustStay && returnCountdown is not { IsDone: false })
            returnCountdown = StartRoutine(ResetPermanentRentToLocation(locationUID));
    }

    /// <summary>Machines that belong to a location leave the world when nobody there needs them any more.</summary>
    private static void TakeBackLentMachines(KrLocation location)
    {
        if (!location.ContextMenu) return;
        foreach (MachineID id in location.ContextMenu!.LocationBoundMachines.ToArray())
        {
            MachineData lent = KrMachineManager.Instance.GetMachineData(id);
            if (lent.machineExistence == KrMachineExistence.PermanentRent && lent.machineInstance && !lent.machineInstance!.IsActive)
                KrMachineManager.Instance.UnloadMachine(id, MachineUnloadMode.Destroy, out _, UnloadTime.EndOfFrame);
        }
    }

    /// <summary>Counts down while a lent machine is away from its location, then puts it back there.</summary>
    public IEnumerator ResetPermanentRentToLocation(string locationUID)
    {
        if (KrLocationManager.Instance.GetLocation(locationUID) is not { } location) yield break;
        for (int seconds = SecondsToComeBack; seconds > 0; seconds--)
        {
            if (location.Machines.Contains(data)) yield break;
            KrUIWindowController.ShowMessageWindow(KrText.locationBoundMachineReset.Translate(seconds), 1, 47, true);
            yield return Wait.Seconds(1);
        }
        if (!location.Machines.Contains(data)) ResetToLocation(locationUID);
    }
}
