/*
 * Decides whether the wanted machine has entered or left a place. InitCondition finds the place,
 * ends at once if the goal already holds, and otherwise puts up the signs and subscribes to
 * MachineLocationToggle. OnMachineEnterLocation then sets triggered, which stays set until
 * OnResetCondition, and CheckCondition turns it into 1, or into a smaller share while the machine
 * is on its way or hasn't stopped. IsMeant filters the machines for the event and for the checks
 * of the place. Release takes back the signs, the subscription and an area's location.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Sound;
using Kr.UI;

namespace Kr.Mission;

/// <summary>The player has to bring a machine to a place, or take it away from there.</summary>
public sealed partial class KrConditionMachineTrigger : KrMissionCondition
{
    public enum TriggerDirection { Exit = 0, Enter = 1 }

    private static readonly Vector3 aboveLocation = new(0, 5, 0);
    private static readonly Color markerColor = new(0.157f, 0.502f, 0.722f);

    public TriggerDirection triggerDirection = TriggerDirection.Enter;
    public KrMissionAreaType areaType = KrMissionAreaType.Location;

    /// <summary>A location of the map, or "mission" for the site.</summary>
    public string locationID = "mission";

    /// <summary>The corners of an area of its own, in the condition's space or the world's.</summary>
    public List<Vector3> markerPoints = [];
    public bool useWorldPosition;

    /// <summary>The machine has to be inside with all its corners.</summary>
    [Unused] public bool enterOnCompleteOverlap;
    public KrMissionMachineSelection selectionType;

    /// <summary>Undefined stands for the machine that the player is in.</summary>
    public KrMachine.MachineID machineID;
    public KrMachineCategory category = KrMachineCategory.None;
    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;
    public bool checkCurrentMachine, checkMachineIsStanding, setLastTriggeredMachine = true;

    /// <summary>A sign over the place.</summary>
    public bool showIndicator;

    /// <summary>With the sign goes the way there, on the map and by the arrow. Only one place can have that at a time.</summary>
    public bool leadsThere = true;
    public bool showMarkers = true, showPosts = true;
    public float postHeight = 10;

    /// <summary>Where a machine is put when the player skips the task; nowhere if not set.</summary>
    public KrPoint fulfillPosition;

    private KrLocation? location;
    private SceneObject? indicator;
    private List<KrDiggingAreaMarker> markers = [];
    private KrMachine? machine;
    /// <summary>
    /// A toggle the other way doesn't clear triggered. Release goes by isSubscribed, because
    /// InitCondition may end before it subscribes.
    /// </summary>
    private bool triggered, isSubscribed, startDistanceSet;
    private float startDistance = float.PositiveInfinity, approach;

    public override string InfoText => KrMissionHelper.GetMachineSelectionInfoText(selectionType, machineID, category, rank);

    public override Type MetaDataType => typeof(KrConditionMachineTriggerMetaData);

    public override bool PlayFulfillSound => showIndicator && (enterOnCompleteOverlap || checkMachineIsStanding) && IsImportant;

    public override bool RequiresMachinesForSkipping => true;

    public override string DefaultDescriptionHeader => KrText.ConditionMachineTrigger_h.Translate();

    private bool IsImportant => priority == KrMissionConditionPriority.Important;

    /// <summary>
    /// FindPlace, InitCondition and Release all go by this value, so the fields behind it must not
    /// change in between, or Release could leave a shown way open.
    /// </summary>
    private bool ShowsWay => showIndicator && leadsThere && IsImportant;

    public override List<KrMachine.MachineID> GetRequieredMachineIDs() =>
        selectionType == KrMissionMachineSelection.MachineID && machineID != KrMachine.MachineID.Undefined ? [machineID] : [];

    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() =>
        selectionType == KrMissionMachineSelection.MachineCategory && category != KrMachineCategory.None ? [new(category, rank, 0)] : [];

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        // MeasureApproach compares the driven machine with machineID, so the mission's selection
        // has to be copied in first. An undefined ID under MachineID becomes a check for the
        // current machine.
        if (selectionType == KrMissionMachineSelection.SelectedMachine) machineID = Mission.selectedMachine;
        if (selectionType == KrMissionMachineSelection.MachineID && machineID == KrMachine.MachineID.Undefined) checkCurrentMachine = true;
        location = FindPlace();
        if (location is null)
        {
            Log.Warning("No Location Found");
            return false;
        }
        // A toggle raised by these checks wouldn't reach this condition, which subscribes further
        // down. HoldsAlready reads location.Machines instead.
        foreach (KrMachine.MachineData active in KrMachineManager.Instance.ActiveMachineDataCopy)
            KrLocationManager.Instance.CheckLocations(active);
        if (HoldsAlready()) return true;

        if (showIndicator) indicator = KrMissionHelper.CreateIndicator(Transform, location.center + aboveLocation, Quaternion.Identity);
        if (ShowsWay) KrUIManager.ShowNavigationIndicator(location, showMessage: false);
        if (showMarkers && areaType == KrMissionAreaType.Area)
            markers = KrMissionEarthLogicCommon.CreateAreaMarker(
                markerPoints, Object, !useWorldPosition, markerColor, alignToTerrain: false, showPosts, postHeight);
        KrEvents.MachineLocationToggle += OnMachineEnterLocation;
        isSubscribed = true;
        return false;
    }

    /// <summary>
    /// An area gets its location from the corners here, which is why Release unregisters it.
    /// Corners in world space go with a null Transform. The last case keeps the field as it is; if
    /// that is null, InitCondition gives up with a warning.
    /// </summary>
    private KrLocation? FindPlace() => areaType switch
    {
        KrMissionAreaType.Location => KrMissionHelper.GetLocation(locationID, Mission),
        KrMissionAreaType.Area => KrMissionHelper.GetLocation(markerPoints, useWorldPosition ? null : Transform, enterOnCompleteOverlap,
            ShowsWay ? KrLocationType.CheckPoint : KrLocationType.Custom, KrLocation.CheckForTypes.Machines),
        _ => location,
    };

    /// <summary>
    /// For Exit the goal holds when no meant machine is inside. For Enter the first meant one found
    /// is remembered here, because the subscription comes too late for its arrival.
    /// </summary>
    private bool HoldsAlready()
    {
        KrMachine.MachineData? inside = location!.Machines.Find(IsMeant);
        if (triggerDirection == TriggerDirection.Exit) return inside is null;
        if (inside is null) return false;
        Remember(inside);
        if (!checkMachineIsStanding || !inside.machineInstance!.IsDriving) return true;
        triggered = true; // it is there, and has only to stop
        return false;
    }

    private void Remember(KrMachine.MachineData arrived)
    {
        if (setLastTriggeredMachine) Mission.lastTriggeredMachine = arrived.machineID;
        if (checkMachineIsStanding) machine = arrived.machineInstance;
    }

    private bool IsMeant(KrMachine.MachineData data)
    {
        if (!data.IsInstantiated) return false;
        if (checkCurrentMachine && data.machineInstance != KrMachineManager.CurrentMachine) return false;
        return selectionType == KrMissionMachineSelection.TriggeredMachine
            ? data.HasMachineCategory(category, rank) : CheckMachineData(data, selectionType, machineID, category, rank);
    }

    public void OnMachineEnterLocation(KrMachineLocationToggleArgs args)
    {
        if (args.location != location || !IsMeant(args.machineData)) return;
        if (args.value && setLastTriggeredMachine) Mission.lastTriggeredMachine = args.machineData.machineID;
        // Enter wants value to be true and Exit wants false, so one comparison covers both:
        // leaving under Exit gives false == false, which sets triggered. The |= keeps an earlier
        // success.
        triggered |= args.value == (triggerDirection == TriggerDirection.Enter);
        if (checkMachineIsStanding) machine = args.machineData.machineInstance;
    }

    /// <summary>
    /// Once triggered, the approach no longer counts. With checkMachineIsStanding, a machine that
    /// reaches the place with a share of 0.99 and still drives gives 0 until it stops on the right
    /// side.
    /// </summary>
    public override float CheckCondition()
    {
        if (HasMachineToGet) return 1;
        if (!triggered && IsDrivenThere()) triggered = true;
        if (!triggered) return MeasureApproach();
        if (!checkMachineIsStanding || !machine) return 1;
        return !machine.IsDriving && IsOnRightSide(machine) ? 1 : 0;
    }

    /// <summary>The player has got into a machine that stood there before, such as one just bought.</summary>
    private bool IsDrivenThere()
    {
        // With checkCurrentMachine, IsMeant turns down a machine that arrives without being the
        // current one, so the place has to be asked again here once the player drives it.
        if (!checkCurrentMachine || triggerDirection != TriggerDirection.Enter) return false;
        if (KrMachineManager.CurrentMachine is not { } driven) return false;
        if (!location!.Contains(driven.data) || !IsMeant(driven.data)) return false;
        Remember(driven.data);
        return true;
    }

    private bool IsOnRightSide(KrMachine machine)
    {
        Transform? frame = machine.machineTrigger ? machine.machineTrigger.Transform : null;
        // With enterOnCompleteOverlap a machine is inside only if it passes both tests, so under
        // Exit failing the overlap is enough to count as out.
        bool isInside = location!.Contains(machine.data)
            && (!enterOnCompleteOverlap || location.PolygonOverlap(machine.MachineBounds, frame));
        return isInside == (triggerDirection == TriggerDirection.Enter);
    }

    /// <summary>The share of the squared way that has been covered. Whoever has to drive round something loses nothing of it.</summary>
    private float MeasureApproach()
    {
        bool isOneMachine = selectionType is KrMissionMachineSelection.MachineID or KrMissionMachineSelection.SelectedMachine;
        if (triggerDirection != TriggerDirection.Enter || location is null || !isOneMachine) return 0;
        // In another machine the share is 0, but approach keeps its value and counts again once
        // the player is back in the right one.
        if (KrMachineManager.CurrentMachine is not { } current || !checkCurrentMachine && current.data.machineID != machineID)
            return 0;
        float distance = KrUtil.Distance2dSqr(location.center, current.GetPosition());
        if (!startDistanceSet)
        {
            startDistanceSet = true;
            startDistance = distance;
        }
        // Starting 100 away gives a startDistance of 10000; at 50 away 2500 is left, and the share
        // is 0.75. The lower bound is the best share so far, so driving back doesn't lower it. A
        // start of 0 would mean dividing by zero and leaves approach as it is.
        if (startDistance > 0) approach = Math.Clamp((startDistance - distance) / startDistance, approach, LargestApproach);
        return approach;
    }

    /// <summary>Being near is not being there.</summary>
    private const float LargestApproach = 0.99f;

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        // A skip plays no sound. It moves a machine only for an important condition with a
        // fulfillPosition, and otherwise does nothing here.
        bool isSkip = operation is KrMissionOperation.AbortCondition or KrMissionOperation.AbortSubmission;
        if (isSkip && IsImportant && !fulfillPosition.IsNull()) PlaceMachine();
        else if (!isSkip && (showIndicator || showMarkers)) KrSoundManager.PlayUISound(KrUISoundId.MACHINE_TRIGGER);
    }

    public override void OnResetCondition()
    {
        triggered = false;
        // Clearing the flag is enough for startDistance, which the next measurement overwrites.
        startDistanceSet = false;
        approach = 0;
        machine = null;
    }

    protected override void Release()
    {
        if (isSubscribed) KrEvents.MachineLocationToggle -= OnMachineEnterLocation;
        isSubscribed = false;
        if (indicator) indicator.Destroy();
        indicator = null;
        KrMissionEarthLogicCommon.RemoveAreaMarkers(markers);
        if (location is null) return;
        // Both calls need the location, so the field is cleared after them. The Instance tests
        // skip a manager that is gone.
        if (ShowsWay && KrUIManager.Instance) KrUIManager.CloseNavigationIndicator(location, showMessage: false);
        if (areaType == KrMissionAreaType.Area && KrLocationManager.Instance) KrLocationManager.UnregisterLocation(location.uid);
        if (areaType != KrMissionAreaType.Undefined) location = null;
    }
}
