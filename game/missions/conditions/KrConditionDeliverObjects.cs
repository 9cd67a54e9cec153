using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>The player has to bring cargo to a location, into a marked area, or into slots where each piece has its place.</summary>
public sealed partial class KrConditionDeliverObjects : KrConditionDeliverObjectsBase
{
    public enum DeliverMethod { Undefined = 0, Location = 1, Area = 2, Position = 3 }

    private static readonly Vector3 aboveLocation = new(0, 5, 0);

    /// <summary>What the truck must be able to carry.</summary>
    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;
    public DeliverMethod deliverMethod;

    /// <summary>How long the pieces that count stay.</summary>
    public KrMissionObjectLifespan lifespan = KrMissionObjectLifespan.SubmissionEnd;
    public string locationID = "mission";
    public float locationCheckHeight = 5;
    [Unused] public bool snapMarkersToDiggingTerrain;
    public bool enableNavigation;

    /// <summary>What stands on a truck counts, too.</summary>
    [Unused] public bool triggerLoadedObjects;

    /// <summary>For a location or area each with its amount; otherwise one for each slot.</summary>
    public List<string> cargoIDs = [];
    public List<int> cargoAmounts = [];

    /// <summary>
    /// The slots, in this object's space or in the world, and the uids under which the mission finds what stands in them.
    /// </summary>
    [Unused] public bool useWorldPosition;
    public List<string> guids = [];
    public List<Vector3> positions = [];
    public List<Quaternion> rotations = [];

    /// <summary>The corners of the area.</summary>
    public List<Vector3> markerPoints = [];
    public bool showMarkers = true;
    public bool showPosts = true;
    public float postHeight = 10;
    [Unused] public bool showIndicator;

    /// <summary>Pieces that the player has bought, or those that the mission has laid out.</summary>
    public ObjectSource objectSource = ObjectSource.Bought;
    public string sourceLocationID = "BuildingMerchantEVO1";
    public bool useCustomSourceLocation;

    /// <summary>The guids of the slots that are done.</summary>
    private readonly HashSet<string> setPieces = [];

    /// <summary>Pieces that the merchant's crew has set, and what they have cost. Its work isn't the player's.</summary>
    private int piecesOfCrew, costsOfCrew;

    private KrLocation? location;
    private SceneObject? indicator;
    private List<KrDiggingAreaMarker> markers = [];
    private bool isSubscribed;

    public override string InfoText => $"{deliverMethod} | {cargoIDs.Count}";

    public override bool PlayFulfillSound => true;

    public override KrAchievements? Trade => KrAchievements.CompleteCraneMissions;

    public override bool RequiresCargoObjects => objectSource == ObjectSource.Bought;

    /// <summary>Where the pieces are wanted; nothing for slots.</summary>
    public KrLocation? Location => location;

    private bool HasSlots => deliverMethod == DeliverMethod.Position;

    private int TotalAmount => HasSlots ? cargoIDs.Count : cargoAmounts.Sum();

    internal override float OwnProgress => TotalAmount == 0 ? Progress : MathF.Max(0, Progress - (float)piecesOfCrew / TotalAmount);

    internal override int CostsOfOthers => costsOfCrew;

    internal override float CostsOfGoods => costsOfCrew + OwnProgress * metaData.requiredCargoObjects.Sum(
        static cargo => KrEconomyManager.Instance.GetTotalCargoPrice(cargo.Key, cargo.Value));

    /// <summary>Pieces came right into their slots: the client pays what they have cost, and no wage.</summary>
    internal void NoteCrew(int pieces, int costs)
    {
        piecesOfCrew += pieces;
        costsOfCrew += costs;
    }

    public override void OnResetCondition() => RecallCrew(null);

    private void RecallCrew(KrMissionConditionRestoreDataDeliverObjects? saved)
    {
        piecesOfCrew = saved?.piecesOfCrew ?? 0;
        costsOfCrew = saved?.costsOfCrew ?? 0;
    }

    /// <summary>The crane must lift the heaviest piece to the highest slot.</summary>
    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions()
    {
        KrMachineCategoryRank hook = cargoIDs.Select(static id => KrMissionCargo.FindEntry(id)?.cargoRank ?? 0)
            .Append(KrMachineCategoryRank.Rank1).Max();
        IEnumerable<Vector3> places =
            useWorldPosition ? [] : HasSlots ? positions : deliverMethod == DeliverMethod.Area ? markerPoints : [];
        float height = places.Select(static place => place.Y).Append(0).Max();
        return [new(KrMachineCategory.Hook, hook, height), new(KrMachineCategory.TransportGoods, rank, 0)];
    }

    /// <summary>No truck has to fetch what lies on the site.</summary>
    public override IEnumerable<KrMachine.MachineData.FunctionCategory> GetOpenJobs() =>
        base.GetOpenJobs().Where(job => job.category != KrMachineCategory.TransportGoods || !AreAllOnSite);

    /// <summary>What is to be set there: the client has laid it out, or the player has brought all of it.</summary>
    public bool AreAllOnSite => HasSlots && (objectSource == ObjectSource.Loaded
        || State == KrMissionConditionState.Active && cargoIDs.Distinct().All(id => NeedCargo(id) <= CountOnSite(id)));

    private int CountOnSite(string cargoID) =>
        Mission.location?.Cargos.Count(piece => piece.data.cargoID == cargoID && !piece.IsInPlace) ?? 0;

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        var saved = restoreData as KrMissionConditionRestoreDataDeliverObjects;
        RecallCrew(saved);
        if (HasSlots) OpenSlots(saved?.fulfilledCargos);
        else FindPlace();
        if (CheckCondition() >= 1) return true;
        if (location is { } place)
        {
            if (showIndicator) indicator = KrMissionHelper.CreateIndicator(Transform, place.center + aboveLocation, Quaternion.Identity);
            if (showMarkers && deliverMethod == DeliverMethod.Area)
                markers = KrMissionEarthLogicCommon.CreateAreaMarker(
                    markerPoints, Object, !useWorldPosition, color: null, snapMarkersToDiggingTerrain, showPosts, postHeight);
            KrEvents.CargoLocationToggle += OnCargoLocationToggle;
            KrEvents.CargoConnected += OnCargoConnected;
            isSubscribed = true;
        }
        if (enableNavigation && restoreData is null) NavigateToLocation();
        return false;
    }

    private void FindPlace()
    {
        cargoCounts = new int[cargoAmounts.Count];
        location = deliverMethod switch
        {
            DeliverMethod.Location => KrMissionHelper.GetLocation(locationID, Mission),
            DeliverMethod.Area => MakeArea(),
            _ => null,
        };
        if (location is not { } place) return;
        KrLocationManager.Instance.CheckLocation(place);
        Count();
    }

    private KrLocation? MakeArea()
    {
        KrLocation? area = KrMissionHelper.GetLocation(
            markerPoints, useWorldPosition ? null : Transform, enterOnCompleteOverlap: false, KrLocationType.Custom,
            KrLocation.CheckForTypes.Everything);
        if (area is null) return null;
        area.checkForHeight = true;
        area.checkHeight = locationCheckHeight;
        area.SampleCargoSpawnPoints();
        return area;
    }

    private void OpenSlots(List<bool>? areDone)
    {
        for (int i = 0; i < cargoIDs.Count; i++)
        {
            if (areDone is not null && i < areDone.Count && areDone[i])
            {
                PlaceCopy(i);
                continue;
            }
            KrPoint pose = PoseOf(i);
            var slot = new SceneObject("Trigger " + i, Object);
            slot.Transform.SetPose(pose.position, pose.rotation);
            var trigger = slot.Add<KrConditionDeliverObjectsTrigger>();
            triggers.Add(trigger);
            trigger.Init(this, cargoIDs[i], i, guids[i]);
        }
    }

    public KrPoint PoseOf(int slot) => useWorldPosition ? new(positions[slot], rotations[slot])
        : new(Transform.ToWorldPoint(positions[slot]), Transform.Rotation * rotations[slot]);

    public override float CheckCondition()
    {
        if (areCountsOld) Count();
        int total = TotalAmount;
        if (total == 0) return 1;
        return HasSlots ? (float)(total - triggers.Count) / total
            : deliverMethod == DeliverMethod.Undefined ? 0
            : (float)cargoCounts.Sum() / total;
    }

    protected override void Release()
    {
        if (isSubscribed)
        {
            KrEvents.CargoLocationToggle -= OnCargoLocationToggle;
            KrEvents.CargoConnected -= OnCargoConnected;
        }
        isSubscribed = false;
        if (HasSlots && positions.Count > 0 && UI.KrUIManager.Instance) UI.KrUIManager.CloseNavigationIndicator(PoseOf(0).position);
        if (indicator) indicator.Destroy();
        indicator = null;
        KrMissionEarthLogicCommon.RemoveAreaMarkers(markers);
        CloseSlots();
        if (deliverMethod == DeliverMethod.Area && location is { } area && KrLocationManager.Instance)
            KrLocationManager.UnregisterLocation(area.uid);
        location = null;
    }

    private void CloseSlots()
    {
        foreach (KrConditionDeliverObjectsTrigger trigger in triggers)
            if (trigger) trigger.ClearTrigger(removeFromCondition: false, fulfill: false, buyCargo: false);
        triggers.Clear();
        triggeredCargos.Clear();
    }
}
