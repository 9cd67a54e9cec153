using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while cargo is lifted into its places, whichever crane the player has.</summary>
internal static class SettingCoach
{
    /// <summary>Metres from the site's middle within which the work is plain to see.</summary>
    private const float NEAR = 24;

    /// <param name="place">Where the pieces are wanted on the site.</param>
    /// <param name="origin">Told while none of them is there.</param>
    /// <param name="seller">Where they are to be had; nothing for the company's own warehouse, as long as they are in it.</param>
    /// <param name="needsTower">The middle of a high roof: the booms of mobile cranes would meet the walls.</param>
    public static Act Setting(Vector2 place, KrText origin, Vector3? seller = null, bool needsTower = false)
    {
        KrMissionHint get = new(seller is null ? KrText.Hint_buyCargo : origin, static task => !HasPieces(task))
        {
            Goal = _ => seller ?? Merchant,
        };
        KrMissionHint fetch = new(KrText.Hint_fromWarehouse, static task => !HasPieces(task) && HasStored(task))
        {
            Goal = static _ => Home,
        };
        Func<KrMissionCondition, bool> isNotNear = When.PlayerFar(place, NEAR);
        Func<KrMissionCondition, bool> lacksCrane = task => !isNotNear(task) && !CanLift(task);
        Func<KrMissionCondition, bool> isFar = task => !IsLifting && (TruckCraneCoach.IsTruckCrane ? isNotNear(task)
            : CraneReach.IsTooShortFor(NearestSlot(task, place)) || CraneReach.IsTooShortFor(NearestLeft(task)));
        Func<KrMissionCondition, bool> brings = static task => IsLifting && !TruckCraneCoach.IsTruckCrane && !IsOverPlace(task);
        Func<KrMissionCondition, bool> fetches = static _ => !IsLifting && !TruckCraneCoach.IsTruckCrane && !Hook!.HasMarked;
        return Coaches.Coach([
            .. CranePadCoach.SettingUp(task => needsTower || CranePadCoach.HasCraneForPad && !CanLift(task)),
            new(KrText.Hint_goodsTruck, static task => !HasPieces(task) && !CarriesGoods),
            new(origin, task => seller is null && IsAtHome && fetch.IsDue(task)),
            fetch,
            get,
            new(KrText.Hint_unstrap, task => CarriesGoods && lacksCrane(task) && HasStoppedWithStraps(task))
            {
                MenuEntry = TruckCraneCoach.Straps,
            },
            new(KrText.Hint_craneMachine, static _ => !Hook),
            new(KrText.Crane_seat, task => CarriesGoods && lacksCrane(task)), // he thinks of his truck, not of its crane
            new(KrText.Hint_largerCrane, lacksCrane),
            .. TruckCraneCoach.Carrying(HasLoaded, NearestLeft, task => NearestSlot(task, place), KrText.Hint_cargoToSite),
            new(KrText.Hint_unload, task => IsLifting && CraneReach.IsTooShortFor(NearestSlot(task, place))),
            new(KrText.Hint_packUp, task => isFar(task) && TruckCraneCoach.IsUnfolded) { MenuEntry = TruckCraneCoach.Folds },
            new(KrText.Hint_tooFar, task => isFar(task) && !TruckCraneCoach.IsDriving),
            new(KrText.Hint_craneToSite, task => isFar(task) && (!TruckCraneCoach.IsTruckCrane || LiesThere(task, place)))
            {
                Goal = task => When.OnSite(task, place),
            },
            new(KrText.Hint_cargoToSite, task => isFar(task) && !TruckCraneCoach.CanFetch(HasLoaded(task), NearestLeft(task)))
            {
                Goal = task => When.OnSite(task, place),
            },
            new(KrText.Hint_strapsOnTruck, static task => HasStrapped(task) && !HasLoaded(task)),
            new(KrText.Hint_unstrap, HasStrapped) { MenuEntry = TruckCraneCoach.Straps },
            .. TruckCraneCoach.GettingReady,
            .. TruckCraneCoach.ReachingClose,
            new(KrText.Hint_notWanted, static task => IsLifting && !IsWanted(task)),
            .. HookCoach.LiftingOver(brings, NextSlot),
            HookCoach.LookingCloser(brings, NextSlot),
            .. HookCoach.GoingOver(brings, NextSlot),
            .. TruckCraneCoach.Unloading(KrText.Crane_turn, static task => IsLifting && !IsOverPlace(task) ? NextSlot(task) : null),
            .. HookCoach.TurningLoad(static task => IsLifting && !IsOverPlace(task) ? NextPicture(task) : null),
            new(KrText.Hint_letGo, static task => IsLifting && IsOverPlace(task)),
            new(KrText.Hint_setDown, static _ => IsLifting),
            new(KrText.Hint_setUpright, HasToppled),
            .. TruckCraneCoach.Aiming(NextMark),
            HookCoach.ClearingTop(static task => TruckCraneCoach.IsTruckCrane ? null : NextMark(task)),
            HookCoach.RaisingCaught,
            HookCoach.LookingCloser(fetches, NextMark),
            .. HookCoach.GoingOverNext(fetches, NextMark),
            HookCoach.LettingDown(static _ => true),
            new(KrText.Hint_takeUp, static _ => true)]);
    }

    /// <summary>Where the company's goods come out of store.</summary>
    private static Vector3 Home => Layout.Shared[KrLocationManager.Instance.LastHomebase].FromMiddle(0);

    /// <summary>The player sits in a truck with a bed for goods, or one that has such a trailer.</summary>
    private static bool CarriesGoods => KrMachineManager.CurrentMachine is { } machine && machine
        && (machine.HasCargoArea || machine.ConnectedPassiveMachine is var trailer && trailer && trailer!.HasCargoArea);

    /// <summary>The player's machine stands where the warehouse can load it.</summary>
    private static bool IsAtHome =>
        KrMachineManager.CurrentMachineData is { } machine && machine.IsOnLocation(KrLocationManager.Instance.LastHomebase);

    /// <summary>Where the town's merchant has what he sells.</summary>
    public static Vector3 Merchant => GoodsOf("BuildingMerchantEVO1");

    /// <summary>Where a seller puts his goods down.</summary>
    /// <param name="right">Metres from the middle of the place, as seen from the street, and away from it.</param>
    public static Vector3 GoodsOf(string location, float right = 0, float deep = 0)
    {
        Parcel yard = Layout.Shared[location];
        Vector2 middle = AllPlaces.Get(location).Goods!.Value.Middle;
        return yard.At(middle.X + right, middle.Y + deep).At(yard.Level + 0.1f);
    }

    /// <summary>Fetches the client's pieces from elsewhere and sets them down on the site.</summary>
    /// <param name="from">Where they stand in the world.</param>
    public static Act Hauling(string cargo, int amount, Vector3 from, Vector2 place) =>
        Moving(cargo, amount, _ => from, task => When.OnSite(task, place), KrText.Hint_cargoToSite);

    /// <summary>Takes the client's pieces from the site to a location.</summary>
    /// <param name="place">Where they stand on the site.</param>
    public static Act Delivering(string cargo, int amount, Vector2 place, string to)
    {
        Vector3 yard = GoodsOf(to);
        return Moving(cargo, amount, task => When.OnSite(task, place), _ => yard, KrText.Hint_cargoThere);
    }

    private static Act Moving(string cargo, int amount, Func<KrMissionCondition, Vector3> from, Func<KrMissionCondition, Vector3> to,
        KrText bring)
    {
        Func<KrMissionCondition, bool> isAway = task => IsFar(to(task));
        Func<KrMissionCondition, bool> hasAll = _ => Count(cargo, static piece => piece.IsLoaded) == amount;
        Func<KrMissionCondition, bool> isLoading = task => isAway(task) && !hasAll(task);
        return Coaches.Coach([
            new(KrText.Hint_craneMachine, static _ => !Hook),
            new(KrText.Hint_toCargo, task => isLoading(task) && IsFar(from(task))) { Goal = from },
            .. TruckCraneCoach.Carrying(task => !isLoading(task), _ => NearestLeft(cargo), task => isAway(task) ? to(task) : Player, bring),
            .. TruckCraneCoach.PackingUp(task => isAway(task) && hasAll(task)),
            new(bring, task => isAway(task) && hasAll(task)) { Goal = to },
            new(KrText.Hint_unstrap, _ => Count(cargo, static piece => piece.IsFixated) > 0) { MenuEntry = TruckCraneCoach.Straps },
            .. TruckCraneCoach.GettingReady,
            .. TruckCraneCoach.ReachingClose,
            .. TruckCraneCoach.Loading(task => isAway(task) && Hook!.HasConnectedCargo),
            new(KrText.Hint_unload, static _ => Hook!.HasConnectedCargo),
            new(KrText.Hint_setUpright, _ => Count(cargo, static piece => piece.obj && piece.obj!.HasToppled) > 0),
            HookCoach.LettingDown(task => !isAway(task)),
            new(KrText.Hint_takeUp, isLoading) { Goal = _ => HookCoach.NextMark(Left(cargo)) ?? NearestLeft(cargo), IsSpot = true },
            new(KrText.Hint_takeUp, static _ => true)]);
    }

    private static int Count(string cargo, Func<KrCargoManager.CargoRef, bool> isMeant) =>
        KrCargoManager.Instance.GetCargosById(cargo, excludeMissionObjects: false).Count(isMeant);

    /// <summary>A drill has one, too, but only for its casings.</summary>
    private static KrHookComponent? Hook => KrMachineManager.CurrentMachine is var machine && machine
        && machine.drillingPipeConnectorComponents.Length == 0 ? When.PlayersPart<KrHookComponent>() : null;

    private static bool IsLifting => Hook is var hook && hook && hook.HasConnectedCargo;

    /// <summary>The player's crane is strong enough for the next piece that is wanted, and comes up to its place.</summary>
    private static bool CanLift(KrMissionCondition task)
    {
        KrHookComponent? hook = Hook;
        if (!hook) return false;
        if (task is not KrConditionDeliverObjects { triggers: [var slot, ..] }) return true;
        KrCargoObject.CargoData? piece = KrCargoManager.Instance.GetCargoData(slot.CargoID);
        float height = slot.Transform.Position.Y - task.Transform.Position.Y;
        return piece is not null && (piece.cargoRank & hook.cargoRank) != 0 && height <= hook.workingHeight;
    }

    /// <summary>One that is still wanted stands somewhere in the world.</summary>
    private static bool HasPieces(KrMissionCondition task) => task is KrConditionDeliverObjects wanted && wanted.triggers.Exists(
        static slot => KrCargoManager.Instance.GetCargosById(slot.CargoID, excludeMissionObjects: false).Count > 0);

    /// <summary>One that is still wanted waits beside its place, and only the crane is missing.</summary>
    private static bool LiesThere(KrMissionCondition task, Vector2 place)
    {
        Vector3 work = When.OnSite(task, place);
        return task is KrConditionDeliverObjects wanted && wanted.triggers.Exists(slot =>
            Count(slot.CargoID, piece => !piece.IsLoaded && KrUtil.Distance2d(piece.Position, work) < NEAR) > 0);
    }

    private static IEnumerable<KrCargoManager.CargoRef> Pieces(KrMissionCondition task) => task is not KrConditionDeliverObjects wanted ? []
        : wanted.triggers.SelectMany(static slot => KrCargoManager.Instance.GetCargosById(slot.CargoID, excludeMissionObjects: false));

    /// <summary>One is on the player's truck, and not on another.</summary>
    private static bool HasLoaded(KrMissionCondition task)
    {
        const float Bed = 9;
        return TruckCraneCoach.IsTruckCrane
            && Pieces(task).Any(static piece => piece.IsLoaded && KrUtil.Distance2d(piece.Position, Player) < Bed);
    }

    private static Vector3? NextMark(KrMissionCondition task) => HookCoach.NextMark(Pieces(task));

    /// <summary>The player's machine stands, and pieces are still tied to a bed.</summary>
    private static bool HasStoppedWithStraps(KrMissionCondition task)
    {
        const float Stopped = 1;
        return HasStrapped(task) && KrMachineManager.CurrentMachine!.AbsCurrentSpeed < Stopped;
    }

    private static bool HasStrapped(KrMissionCondition task) => Pieces(task).Any(static piece => piece.IsFixated);

    /// <summary>Where the nearest piece stands that isn't on a truck.</summary>
    private static Vector3 NearestLeft(KrMissionCondition task) => NearestLeft(Pieces(task));

    private static Vector3 NearestLeft(string cargo) => NearestLeft(Left(cargo));

    /// <summary>Those that aren't on a truck.</summary>
    private static IEnumerable<KrCargoManager.CargoRef> Left(string cargo) =>
        KrCargoManager.Instance.GetCargosById(cargo, excludeMissionObjects: false).Where(static piece => !piece.IsLoaded);

    private static Vector3 NearestLeft(IEnumerable<KrCargoManager.CargoRef> pieces) =>
        Nearest(pieces.Where(static piece => !piece.IsLoaded).Select(static piece => piece.Position));

    private static Vector3 NearestSlot(KrMissionCondition task, Vector2 place) =>
        task is KrConditionDeliverObjects { triggers: { Count: > 0 } slots } ? Nearest(slots.Select(static slot => slot.Transform.Position))
        : When.OnSite(task, place);

    /// <summary>What hangs on the hook would snap into its place now.</summary>
    private static bool IsOverPlace(KrMissionCondition task) =>
        SideBySide(task).Any(static wanted => wanted.triggeredCargos.Contains(Hook!.ConnectedCargo!));

    /// <summary>What hangs on the hook has a place.</summary>
    private static bool IsWanted(KrMissionCondition task) => Slots(task).Any();

    private static Vector3? NextSlot(KrMissionCondition task) => NextPicture(task) is var slot && slot ? slot!.Transform.Position : null;

    /// <summary>The free place that is nearest to what hangs on the hook.</summary>
    private static KrConditionDeliverObjectsTrigger? NextPicture(KrMissionCondition task) =>
        Slots(task).MinBy(static slot => KrUtil.Distance2d(slot.Transform.Position, Hook!.Transform.Position));

    /// <summary>The free places for what hangs on the hook.</summary>
    private static IEnumerable<KrConditionDeliverObjectsTrigger> Slots(KrMissionCondition task) =>
        SideBySide(task).SelectMany(static wanted => wanted.triggers).Where(static slot => slot.CargoID == Hook!.ConnectedCargo!.cargoID);

    /// <summary>This task and those that are done beside it: the player may set down pieces of either.</summary>
    private static IEnumerable<KrConditionDeliverObjects> SideBySide(KrMissionCondition task)
    {
        IEnumerable<KrMissionCondition> tasks = task.Submission ? task.Submission.ActiveConditions : [task];
        return tasks.OfType<KrConditionDeliverObjects>();
    }

    private static Vector3 Nearest(IEnumerable<Vector3> places) =>
        places.DefaultIfEmpty(Player).MinBy(static place => KrUtil.Distance2d(place, Player));

    private static Vector3 Player => KrMachineManager.CurrentMachine!.GetPosition();

    /// <summary>One that is still wanted lies on its side, where no hook can take it.</summary>
    private static bool HasToppled(KrMissionCondition task) => task is KrConditionDeliverObjects wanted && wanted.triggers.Exists(
        static slot => Count(slot.CargoID, static piece => piece.obj && piece.obj!.HasToppled) > 0);

    /// <summary>One that is still wanted lies in the company's warehouse.</summary>
    private static bool HasStored(KrMissionCondition task) => task is KrConditionDeliverObjects wanted && wanted.triggers.Exists(
        static slot => KrCargoManager.Instance.GetStoredCargoAmount(slot.CargoID) > 0);

    private static bool IsFar(Vector3 place) => KrUtil.Distance2d(KrMachineManager.CurrentMachine!.GetPosition(), place) > NEAR;
}
