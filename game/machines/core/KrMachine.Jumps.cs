using System.Collections;
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

// Being brought to a free place somewhere on the map.
public abstract partial class KrMachine
{
    private const float BarrierThickness = 0.6f;

    private SceneObject? fallBarrier;

    /// <summary>Some machines stay where they were set up, and whoever is paid to carry one drives himself.</summary>
    internal bool CanBeDelivered =>
        MachineType != KrMachineType.Stationary && data.machineExistence != KrMachineExistence.PermanentRent && !CarriesForMission;

    /// <summary>On its deck or its trailer's stands a machine that a mission has lent.</summary>
    private bool CarriesForMission => HasLentMachineOnDeck || HasConnectedPassiveCoupling && ConnectedPassiveMachine!.HasLentMachineOnDeck;

    private bool HasLentMachineOnDeck => OwnTransportArea is { } deck
        && deck.fixatedMachines.Exists(static carried => carried.data.machineExistence == KrMachineExistence.Temporary);

    public virtual bool CanSetToPosition()
    {
        if (!IsInTransportMode) return true;
        KrUIWindowController.ShowMessageWindow(KrText.machineInTransportMode, 2);
        return false;
    }

    private bool MayMove(SetObjectParams setParams) => setParams.Has(SetObjectParams.Clear) || CanSetToPosition();

    /// <summary>A machine that lets go first leaves its trailer behind, so only its own footprint needs room.</summary>
    private static bool BringsTrailer(SetObjectParams setParams) => !setParams.Has(SetObjectParams.Clear);

    /// <summary>To a place, or if that is taken and global points count, to the nearest free one of those.</summary>
    public bool SetToPosition(Vector3 position, Quaternion rotation, bool includeGlobalPoints, SetObjectParams setParams)
    {
        if (!MayMove(setParams)) return false;
        KrBounds box = GetMachineTriggerBounds(BringsTrailer(setParams), backToTheWall: false);
        KrPoint target = new(position, rotation);
        if (KrPositionManager.Instance.CheckAllObjectsInAreaExludingMachine(position, rotation, box.size, box.center, data.machineID,
                KrPositionManager.SweepTestParams.BlockTestAreaIfFree, KrLayer.Default))
            target = includeGlobalPoints ? GlobalPointNear(position, setParams) : default;
        return JumpTo(target, setParams);
    }

    public bool SetToNextGlobalJumpPoint(Vector3 position, SetObjectParams setParams) =>
        MayMove(setParams) && JumpTo(GlobalPointNear(position, setParams), setParams);

    private KrPoint GlobalPointNear(Vector3 position, SetObjectParams setParams) =>
        KrLocationManager.Instance.GetFreeGlobalJumpPoint(this, position, BringsTrailer(setParams));

    private bool JumpTo(KrPoint target, SetObjectParams setParams)
    {
        if (IsNowhere(target)) return false;
        SetObject(target, setParams, ResetObjectType.SetPosition);
        return true;
    }

    private static bool IsNowhere(KrPoint target)
    {
        if (!target.IsNull()) return false;
        KrUIWindowController.ShowMessageWindow(KrText.noJumpPointAvailable, 2, 1, true);
        return true;
    }

    /// <summary>
    /// To a free place of a location, for the price of the delivery if asked. A far place is reached behind the loading screen, unless
    /// the move is to be instant.
    /// </summary>
    public bool SetToLocation(KrLocation? location, bool includeGlobalPoints, bool calcDeliveryCost,
        SetObjectParams setParams, bool instant)
    {
        if (location is null || !MayMove(setParams)) return false;
        KrPoint target = location.GetFreeJumpPoint(this, includeGlobalPoints, BringsTrailer(setParams));
        int cost = 0;
        if (IsNowhere(target) || calcDeliveryCost && !CanPayDelivery(location, target, out cost)) return false;

        setParams |= SetObjectParams.BackToTheWallInsteadOfCenterOffset;
        bool isNear = IsNear(target.position)
            && (location.type != KrLocationType.MissionLocation || Array.TrueForAll(location.bounds, IsNear));
        if (isNear || instant || KrAdministration.MenuActive)
        {
            ClearPlace(target, setParams);
            SetObject(target, setParams, ResetObjectType.SetPosition);
            PayDelivery(cost);
            if (isNear) KrArrivalAtWork.GoOn(this, location, target);
        }
        else JumpBehindLoadingScreen(location, target, setParams, cost);
        return true;
    }

    /// <summary>What is solid there stands already. On a whole site it must, before a machine goes on to its work.</summary>
    private bool IsNear(Vector3 place) => KrUtil.Distance2d(GetPosition(), place) < KrMachineManager.SKIP_LOADING_SCREEN_DISTANCE;

    private void JumpBehindLoadingScreen(KrLocation location, KrPoint target, SetObjectParams setParams, int cost)
    {
        if (location.type != KrLocationType.CraneArea) GenerateFallBarrier(target);
        PrepareMainRigidbody(true);
        if (KrPersistenceManager.Instance) KrPersistenceManager.Instance.Prepare(target.position);
        KrUILoadingScreenController.OpenLoadingScreen(
            ArriveAndPay(target, setParams, cost), GoOn, failedCallback: null, waitForTileLoading: true,
            KrUILoadingScreenController.ScreenType.Tip | KrUILoadingScreenController.ScreenType.Black, instantBlack: false);

        void GoOn()
        {
            ClearfallBarrier();
            // Only now is there ground on the site, and what was pushed about there.
            if (ClearPlace(target, setParams)) SetObject(target, setParams, ResetObjectType.SetPosition);
            KrArrivalAtWork.GoOn(this, location, target);
        }
    }

    /// <summary>Both in one frame: whoever quits before it has neither paid nor moved.</summary>
    private IEnumerator ArriveAndPay(KrPoint target, SetObjectParams setParams, int cost)
    {
        IEnumerator arrival = Internal_SetObject(target.position, target.rotation, setParams, ResetObjectType.SetPosition);
        arrival.MoveNext();
        PayDelivery(cost);
        yield return arrival.Current;
    }

    /// <summary>The way home is never refused for lack of money.</summary>
    private bool CanPayDelivery(KrLocation location, KrPoint target, out int cost)
    {
        cost = 0;
        if (!CanBeDelivered)
        {
            string reason = CarriesForMission ? KrText.storeTemporaryMachine.Translate() : TowerCraneWay.Explain(data);
            KrUIWindowController.ShowConfirmWindow(KrText.notAvailable.Translate(), reason, null);
            return false;
        }
        cost = DeliveryCost(location, target);
        if (location.type != KrLocationType.Homebase && !KrEconomyManager.CanPay(cost)) return false;
        cost = Affordable(location, cost);
        return true;
    }

    internal static void PayDelivery(int cost)
    {
        if (cost > 0)
            KrProfileManager.ActiveProfile.Spend(TransactionItem.Delivery, cost, KrAnalytics.MoneySpentCategory.FastTravel);
    }

    private int DeliveryCost(KrLocation location, KrPoint target) =>
        DeliveryCost(data.machineID, GetPosition(), location, target.position);

    /// <summary>What it costs to bring a machine from one place to another, which lies at that location.</summary>
    internal static int DeliveryCost(MachineID machine, Vector3 from, KrLocation location, Vector3 to)
    {
        if (KrLocationManager.Instance.IsReachedFree(location.uid)) return 0;
        float distance = KrLocationManager.Instance.DistanceToPay(from, to);
        return KrMoney.Round(KrEconomyManager.Instance.GetMachineDeliveryCosts(machine, distance));
    }

    /// <summary>What <see cref="SetToLocation"/> would charge now.</summary>
    public int CalculateJumpCosts(KrLocation location, bool includeGlobalPoints, SetObjectParams setParams, bool instant)
    {
        KrPoint target = location.GetFreeJumpPoint(this, includeGlobalPoints, BringsTrailer(setParams));
        return target.IsNull() ? 0 : Affordable(location, DeliveryCost(location, target));
    }

    /// <summary>Whoever has too little for the way home pays what there is.</summary>
    internal static int Affordable(KrLocation location, int cost) =>
        location.type == KrLocationType.Homebase ? Math.Min(cost, KrProfileManager.ActiveProfile.PlayerMoney) : cost;

    public IEnumerator Internal_SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType)
    {
        SetObject(position, rotation, setParams, setType);
        if (KrCameraManager.Instance) KrCameraManager.Instance.UpdateMachineTarget(true);
        yield return null;
    }

    /// <summary>
    /// Carries the machine on a construction site until the ground there has been loaded. It reaches from a jump point forward over
    /// the whole footprint.
    /// </summary>
    public void GenerateFallBarrier(KrPoint jumpPoint)
    {
        if (!KrConstructionSiteManager.Instance
            || !KrConstructionSiteManager.Instance.PointOnConstructionSite(jumpPoint.position, out _, includeLockedSites: false)) return;
        ClearfallBarrier();
        KrBounds box = GetMachineTriggerBounds(combineWithCoupledMachine: true, backToTheWall: true);
        fallBarrier = new SceneObject("Fall Barrier");
        fallBarrier.Transform.SetPose(jumpPoint.position, jumpPoint.rotation);
        fallBarrier.Add<BoxCollider>(barrier =>
        {
            barrier.Center = new Vector3(box.center.X, -BarrierThickness / 2, box.size.Z / 2);
            barrier.Size = box.size with { Y = BarrierThickness };
        });
    }

    /// <summary>Under the machine where it stands.</summary>
    public void GenerateFallBarrier()
    {
        Quaternion rotation = GetRotation();
        GenerateFallBarrier(new KrPoint(GetPosition() - Vector3.Transform(BackToTheWallOffset, rotation), rotation));
    }

    public void ClearfallBarrier()
    {
        if (fallBarrier) fallBarrier.Destroy();
        fallBarrier = null;
    }
}
