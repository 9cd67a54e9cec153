using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions;

/// <summary>Looks on while cargo is lifted into its places, whichever crane the player has.</summary>
internal sealed class SettingCoach(Vector2 site, KrText buy, Vector3? seller, bool needsTower) : CraneErrand
{
    /// <summary>Where what hangs on the hook belongs. Nowhere if it isn't wanted.</summary>
    private KrConditionDeliverObjectsTrigger? picture;

    /// <summary>It would snap into its place now.</summary>
    private bool fitsNow;

    /// <param name="place">Where the pieces are wanted on the site.</param>
    /// <param name="buy">Told while none of them is there.</param>
    /// <param name="seller">Where they are to be had; nothing for the town's merchant.</param>
    /// <param name="needsTower">The middle of a high roof: the booms of mobile cranes would meet the walls.</param>
    public static Act Setting(Vector2 place, KrText buy = KrText.Hint_buyCargo, Vector3? seller = null, bool needsTower = false) =>
        Coaches.Coach(() => new SettingCoach(place, buy, seller, needsTower));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (CranePadCoach.Next(() => !IsAtSeller && (needsTower || SitesCrane.HasOneForPad && !CanLift(task))) is { } pad)
            return IsAway(task) ? DriveOff(pad) : pad;
        if (Piece is null) return Fetch(task);
        if (ChangeMachine(task) is { } change) return change;
        if (Crane is not { } crane) return DriveOff(ToSite(task));
        if (crane.Load is var load && load) return Bring(crane);
        if ((DriveThere(task, crane) ?? Untie()) is { } first) return first;
        bool isOnTruck = crane is TruckCrane { IsDriving: true } && !SitesCrane.IsOutOfReach(Piece.Position);
        return isOnTruck && IsPieceNear(NearestSlot(task)) && HasCraneNear(When.OnSite(task, site))
            ? When.ChangeTo(KrText.Crane_seat, KrMachineCategory.Hook) : TakeUp(crane);
    }

    /// <summary>On a large site, the work may be farther off than one would still drive.</summary>
    private bool IsAway(KrMissionCondition task) => When.PlayerFar(site, NEAR)(task)
        && !(task.Mission is var mission && mission && mission.site is { } ground && ground && ground.PointOnSite(When.Player));

    private Word ToSite(KrMissionCondition task) => Word.To(When.OnSite(task, site), KrText.Hint_cargoToSite);

    /// <summary>None of what is wanted is anywhere in the world.</summary>
    private Word Fetch(KrMissionCondition task)
    {
        string[] kinds = [.. KindsOf(task)];
        if (IsBroughtToSite(kinds) && !IsAway(task)) return KrText.Hint_haveBrought;
        if (When.GoodsBed is var bed && !bed) return GoodsTruck.Find(task);
        Int3[] sizes = Array.ConvertAll(kinds, static kind => KrCargoManager.Instance.GetCargoData(kind)!.dimensions);
        if (Array.TrueForAll(sizes, bed.IsTooLarge)) return GoodsTruck.Find(task, KrText.Hint_truckTooSmall);
        if (!Array.Exists(sizes, size => bed.CountRoomFor(size) > 0)) return KrText.Hint_noRoomOnTruck;
        if (!Array.Exists(kinds, IsStored))
            return IsAtSeller ? Word.Choose(KrText.Hint_buyHere, Function.Location_OpenLocation)
                : DriveOff(Word.To(seller ?? Merchant, buy));
        string home = KrLocationManager.Instance.LastHomebase;
        if (KrMachineManager.CurrentMachineData!.IsOnLocation(home)) return KrText.Hint_takeOut;
        return DriveOff(Word.To(Layout.Shared[home].FromMiddle(0), KrText.Hint_fromWarehouse));
    }

    /// <summary>Who has learned to have goods brought needs no truck for what lies in his warehouse, if he can pay for the way.</summary>
    private static bool IsBroughtToSite(string[] kinds) =>
        KrSkillSystem.SkillProperties.IsCargoSiteDeliveryEnabled && Array.Exists(kinds, static kind => IsStored(kind) && CanSend(kind));

    private static bool IsStored(string kind) => KrCargoManager.Instance.GetStoredCargoAmount(kind) > 0;

    private static bool CanSend(string kind) => KrEconomyManager.HasMoneyFor(KrMoney.Round(
        KrEconomyManager.Instance.GetCargoDeliveryCosts(kind, 1, KrCargoManager.BuyCargoOption.ToLocation, toGo: false)));

    /// <summary>The player stands with a truck in the yard where the goods are to be had.</summary>
    private bool IsAtSeller => When.GoodsBed && KrMachineManager.CurrentMachineData!.locationUIDs.Exists(
        uid => KrLocationManager.Instance.GetLocation(uid) is { } yard && yard.ContainsPosition(seller ?? Merchant));

    /// <summary>
    /// The player's machine can't lift what is there. It may still fetch something, until it has stopped on the site, if not all is there.
    /// </summary>
    private Word? ChangeMachine(KrMissionCondition task)
    {
        bool carries = When.GoodsBed, isAllThere = !HasLoaded && task is KrConditionDeliverObjects { AreAllOnSite: true };
        bool isBelowTower = HasLoaded && SitesCrane.Reaches(Piece!.Position);
        bool isOnTheWay = !isAllThere && !isBelowTower && (IsAway(task) || !IsPieceNear(NearestSlot(task)));
        if (CanLift(task) || IsToLoad || carries && isOnTheWay && (Crane is not null || HasLoaded)) return null;
        if (HasLoaded && SitesCrane.IsOutOfReach(Piece!.Position)) return Crane?.PackUp() ?? CranePadCoach.ComeCloser(task);
        if (HasLoaded && KrMachineManager.CurrentMachine!.IsDriving) return ToSite(task);
        if (HasLoaded && Untie() is { } untie) return untie;
        KrText kind = carries ? KrText.Crane_seat : KrText.Hint_largerCrane; // he thinks of his truck, not of its crane
        return When.ChangeTo(Crane is null ? KrText.Hint_craneMachine : kind, KrMachineCategory.Hook);
    }

    /// <summary>It hangs on the truck's own hook, or lies on the ground where the site's crane doesn't reach it.</summary>
    private bool IsToLoad =>
        Crane is TruckCrane { Load: var load } && (load || !HasLoaded && SitesCrane.IsOutOfReach(Piece!.Position));

    /// <summary>Piece or place are beyond the crane's reach.</summary>
    private Word? DriveThere(KrMissionCondition task, PlayersCrane crane)
    {
        Vector3 place = NearestSlot(task);
        if (crane is TruckCrane && HasLoaded)
        {
            if (crane.Reaches(place)) return null;
            Word way = IsAway(task) ? ToSite(task) : Word.To(place, KrText.Hint_intoRing);
            return DriveOff(way.Within(task, place, () => crane.ReachAt(place.Y)));
        }
        if (crane is TruckCrane) return GoToPiece(task, crane);
        if (SitesCrane.IsPlayersSeat && IsPieceNear(place) && SitesCrane.IsOutOfReach(Piece!.Position))
            return Piece.IsLoaded ? KrText.Hint_truckFar : GoodsTruck.Find(task);
        Word? drive = GoBetween(crane, place, When.OnSite(task, site));
        return drive is null || IsPieceNear(place) ? drive : GoodsTruck.Find(task); // such a crane carries nothing along
    }

    /// <summary>A crane that carries nothing along can work with it.</summary>
    private bool IsPieceNear(Vector3 place) => IsPieceNear(Piece!, place);

    private static bool IsPieceNear(KrCargoManager.CargoRef piece, Vector3 place) => KrUtil.Distance2d(piece.Position, place) <= 2 * NEAR;

    private Word Bring(PlayersCrane crane)
    {
        if (!picture) return KrText.Hint_notWanted;
        if (fitsNow) return KrText.Hint_letGo;
        if (crane.Reaches(picture.Transform.Position)) return GoTo(crane, Goal!.Value) ?? TurnLoad(crane, picture) ?? KrText.Hint_setDown;
        return When.GoodsBed is var bed && bed ? LoadOnto(bed, crane) : crane.GetReady() ?? KrText.Hint_unload;
    }

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load)
    {
        picture = NextPicture(task, crane, load);
        fitsNow = IsOverPlace(task, load);
        if (!picture || fitsNow) return null;
        Transform place = picture.Transform;
        return When.GoodsBed && !crane.Reaches(place.Position) ? RoomOnOwnBed(load) : crane.PlaceToSetDown(place);
    }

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

    /// <summary>The player's crane is strong enough for the next piece that is wanted, and comes up to its place.</summary>
    private bool CanLift(KrMissionCondition task)
    {
        if (Crane is not { } crane) return false;
        if (task is not KrConditionDeliverObjects { triggers: [var slot, ..] }) return true;
        float height = slot.Transform.Position.Y - task.Transform.Position.Y;
        return crane.IsStrongEnoughFor(slot.CargoID) && height <= crane.Hook.workingHeight;
    }

    private static IEnumerable<string> KindsOf(KrMissionCondition task) =>
        task is KrConditionDeliverObjects wanted ? wanted.triggers.Select(static slot => slot.CargoID).Distinct() : [];

    /// <summary>Who loads his truck with its own crane takes along what else is needed and has room, until he straps it down.</summary>
    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task)
    {
        List<KrCargoManager.CargoRef> all =
        [
            .. KindsOf(task).SelectMany(static kind => KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false))
                .Where(CanBeMoved),
        ];
        if (Crane is not TruckCrane || !IsAway(task) || When.GoodsBed is var bed && (!bed || bed.CargosFixated)) return all;
        List<KrCargoManager.CargoRef> beside = all.FindAll(piece => !IsOnOwnBed(piece) && IsPieceNear(piece, When.Player)
            && IsMissing(piece.data.cargoID));
        return beside.Count > 0 ? beside : all;

        bool IsMissing(string kind) => bed.CountRoomFor(KrCargoManager.Instance.GetCargoData(kind)!.dimensions) > 0
            && all.Count(piece => piece.data.cargoID == kind && IsOnOwnBed(piece)) < ((KrConditionDeliverObjects)task).NeedCargo(kind);
    }

    private Vector3 NearestSlot(KrMissionCondition task) => task is KrConditionDeliverObjects { triggers: { Count: > 0 } slots }
        ? slots.Select(static slot => slot.Transform.Position).MinBy(static place => KrUtil.Distance2d(place, When.Player))
        : When.OnSite(task, site);

    private static bool IsOverPlace(KrMissionCondition task, KrCargoObject load) =>
        Wanted(task).Any(wanted => wanted.triggeredCargos.Contains(load));

    /// <summary>The free place that is nearest to what hangs on the hook, rather one that the crane reaches from here.</summary>
    private static KrConditionDeliverObjectsTrigger? NextPicture(KrMissionCondition task, PlayersCrane crane, KrCargoObject load) =>
        Wanted(task).SelectMany(static wanted => wanted.triggers).Where(slot => slot.CargoID == load.cargoID)
            .OrderBy(slot => !crane.Reaches(slot.Transform.Position))
            .ThenBy(slot => KrUtil.Distance2d(slot.Transform.Position, crane.Hook.Transform.Position)).FirstOrDefault();

    /// <summary>The player may set down pieces for any of them.</summary>
    private static IEnumerable<KrConditionDeliverObjects> Wanted(KrMissionCondition task) =>
        SideBySide(task).OfType<KrConditionDeliverObjects>();
}
