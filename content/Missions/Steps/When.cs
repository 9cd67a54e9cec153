using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Situations in which a player may want a hint. Places are on the site.</summary>
internal static class When
{
    /// <summary>The player sits in another machine.</summary>
    public static Situation Outside(KrMachine.MachineID machine) => _ => KrMachineManager.CurrentMachineID != machine;

    /// <summary>The company has the machine, bought or rented.</summary>
    public static Situation Has(KrMachine.MachineID machine) =>
        _ => KrMachineManager.Instance.GetMachineData(machine).IsInCompany;

    /// <summary>It stands on a location of the map.</summary>
    public static Situation StandsAt(KrMachine.MachineID machine, string place) =>
        _ => KrMachineManager.Instance.GetMachineData(machine).IsOnLocation(place);

    /// <summary>The machine stands in the hall, where the list of machines doesn't show it.</summary>
    public static Situation InTheHall(KrMachine.MachineID machine) =>
        _ => KrMachineManager.Instance.StoredMachineData.Exists(stored => stored.machineID == machine);

    /// <summary>None of the company's machines is strong enough for the work, bought or rented.</summary>
    public static bool LacksMachine(KrMissionCondition task) => FindLacking(task) is not null;

    /// <summary>The machine that a dealer has for it.</summary>
    public static string NameLacking(KrMissionCondition task) =>
        FindLacking(task) is { } job ? KrMachineNeed.Of(task, job).NameForSale : "";

    private static KrMachine.MachineData.FunctionCategory? FindLacking(KrMissionCondition task)
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        return FindLacking(task, [.. fleet.ActiveMachineData, .. fleet.StoredMachineData]);
    }

    internal static KrMachine.MachineData.FunctionCategory? FindLacking(KrMissionCondition task, List<KrMachine.MachineData> fleet)
    {
        List<KrMachine.MachineData> usable = fleet.FindAll(machine => KrMachineNeed.IsOfUse(machine, task));
        foreach (KrMachine.MachineData.FunctionCategory job in task.GetOpenJobs()) if (!CanDo(usable, job)) return job;
        return null;
    }

    /// <summary>Names the machine that lists mark for what has to be done now.</summary>
    /// <param name="kind">Told where they mark none but the player's: what it has to be.</param>
    /// <param name="job">Where a task asks for several.</param>
    public static Word ChangeTo(KrText kind, KrMachineCategory job = KrMachineCategory.None) => KrMachineNeed.OwnForNow(job)
        .Find(static machine => machine != KrMachineManager.CurrentMachineData && !machine.IsTowable) is { } right ? ChangeTo(right) : kind;

    /// <summary>A machine in the hall isn't in the list from which one changes.</summary>
    public static Word ChangeTo(KrMachine.MachineData right) => right.machineExistence == KrMachineExistence.Stored
        ? FromTheHall(NameWithKind(right)) : new(KrText.Hint_changeTo, KrTextManager.GetTranslation(right.machineID));

    /// <param name="name">Of the machine that stands there.</param>
    public static Word FromTheHall(string name = "") => new(KrText.Hint_inTheHall, name) { IsForOtherMachine = true };

    private static bool MovesByItself(KrMachine.MachineData machine) => machine.type != KrMachineType.Stationary;

    /// <summary>What the work needs stands in the hall, where the list of machines doesn't show it.</summary>
    public static bool HasItInTheHall(KrMissionCondition task)
    {
        bool comesToPad = task is KrConditionDeliverObjects && SitesCrane.HasOneForPad;
        return !comesToPad && FindInTheHall(task) is not null;
    }

    /// <summary>The fleet's page marks the same machine for the job. Not everybody knows from its name what it does.</summary>
    public static string NameInTheHall(KrMissionCondition task) =>
        FindInTheHall(task) is { } found ? NameWithKind(found) : "";

    public static string NameWithKind(KrMachine.MachineData machine) =>
        $"{machine.KindName} {KrTextManager.GetTranslation(machine.machineID)}";

    private static KrMachine.MachineData? FindInTheHall(KrMissionCondition task)
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        return fleet.StoredMachineData.Count == 0 ? null : FindInTheHall(task, fleet.ActiveMachineData, fleet.StoredMachineData,
            KrMachineManager.CurrentMachineData, static () => KrMachineNeed.OwnForNow());
    }

    /// <param name="seat">The machine in which the player sits.</param>
    /// <param name="marked">
    /// Finds those that are marked for the mission, which takes a while. Another one at work doesn't count beside them: nobody would find
    /// it in the list.
    /// </param>
    internal static KrMachine.MachineData? FindInTheHall(KrMissionCondition task, List<KrMachine.MachineData> atWork,
        List<KrMachine.MachineData> hall, KrMachine.MachineData? seat, Func<List<KrMachine.MachineData>> marked)
    {
        foreach (KrMachine.MachineData.FunctionCategory job in task.GetOpenJobs())
        {
            if (DoesAnyway(seat, job) || !hall.Exists(machine => machine.HasFunctionCategory(job))) continue;
            List<KrMachine.MachineData> able = FindAble(marked(), job);
            if (able.Count == 0) able = FindAble([.. atWork, .. hall], job);
            if (able.Exists(atWork.Contains)) continue;
            if (able.Find(machine => hall.Contains(machine) && MovesByItself(machine)) is { } found) return found;
        }
        return null;
    }

    /// <summary>A crane could pour from a bucket. While a pump waits in the hall, nobody should have to.</summary>
    private static List<KrMachine.MachineData> FindAble(
        List<KrMachine.MachineData> machines, KrMachine.MachineData.FunctionCategory job) => machines.FindAll(machine =>
        machine.HasFunctionCategory(job) && !(job.category == KrMachineCategory.PourConcrete && machine.PoursFromBucket));

    /// <summary>A small shovel digs as well, only longer. A small crane lifts nothing heavy, and a chute reaches no roof.</summary>
    private static bool DoesAnyway(KrMachine.MachineData? machine, KrMachine.MachineData.FunctionCategory job)
    {
        if (machine is null) return false;
        bool canBeWeaker = job.category != KrMachineCategory.Hook && job.workingHeight == 0;
        return canBeWeaker ? machine.HasMachineCategory(job.category) : machine.HasFunctionCategory(job);
    }

    private static bool CanDo(List<KrMachine.MachineData> machines, KrMachine.MachineData.FunctionCategory job) =>
        machines.Exists(machine => machine.HasFunctionCategory(job));

    /// <summary>Of those in the stages that are open to the company.</summary>
    public static Vector3 NearestDealer(KrMissionCondition task)
    {
        KrEVOStage reached = KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;
        return KrLocationManager.Instance.staticLocations.Values
            .Where(place => place.type == KrLocationType.VehicleTrader && place.evoStage <= reached)
            .Select(static place => place.center).DefaultIfEmpty(Player).MinBy(static place => KrUtil.Distance2d(place, Player));
    }

    /// <summary>Where he is. Whoever has stored or sold all machines sits in none.</summary>
    public static Vector3 Player => KrMachineManager.CurrentMachine is { } machine
        ? machine.GetPosition() : KrCameraManager.CameraPositionBuffered;

    /// <summary>The player's machine isn't at that place of the map.</summary>
    public static Situation AwayFrom(string place) => _ => KrMachineManager.CurrentMachineData is { } data && !data.IsOnLocation(place);

    /// <summary>The player looks through a dealer's list.</summary>
    public static bool AtDealer(KrMissionCondition task) => KrUIManager.OpenScreen == KrUIScreen.ScreenType.VehicleTrader;

    /// <summary>The machine in which the player sits is farther away. A tower crane couldn't come nearer.</summary>
    public static Situation PlayerFar(Vector2 place, float metres) => task => KrMachineManager.CurrentMachine is { } machine
        && machine.MachineType != KrMachineType.Stationary && KrUtil.Distance2d(machine.GetPosition(), OnSite(task, place)) > metres;

    /// <summary>The machine in which the player sits is ready to drive, and not to work.</summary>
    public static bool IsDriving =>
        KrMachineManager.CurrentMachine is { } machine && machine.currentMachineState == KrMachineState.Drive;

    /// <summary>Its legs and arms are folded, or at rest: it could drive.</summary>
    public static bool IsFolded => KrMachineManager.CurrentMachine is { } machine && Array.TrueForAll(machine.machineComponents,
        static part => part is not KrMovementComponent arm || arm.CanSwitchMode(KrMachineState.Drive));

    /// <summary>Its crane or boom is on its way there, and needs nothing but time.</summary>
    public static bool IsFolding => PlayersPart<KrAutoInputComponent>() is var menu && menu && menu.IsAtWork;

    /// <summary>What to do with a machine that stands on its legs and has to go elsewhere.</summary>
    /// <param name="fold">Told while its crane or boom isn't folded.</param>
    /// <param name="start">Told when it could drive.</param>
    public static Word ToDriveOff(KrText fold, KrText start = KrText.Hint_driveOff)
    {
        if (IsFolded) return start;
        if (IsFolding) return KrText.autoRetractingComponents;
        return Word.Choose(fold, Function.Machine_EnableAutoInput, Function.Machine_DisableAutoInput);
    }

    /// <summary>It works only when its legs stand. Whoever pressed the key again meanwhile would call them back.</summary>
    public static bool AreLegsMoving => KrMachineManager.CurrentMachine is { } machine
        && Array.Exists(machine.machineComponents, static part => part is KrMovementComponent { isStabilizer: true, IsAutoMoving: true });

    /// <summary>The machine in which the player sits can dig.</summary>
    public static bool HasBucket => PlayersPart<KrDiggingComponent>();

    /// <summary>A part of the machine in which the player sits.</summary>
    [AliveOrNull] public static T? PlayersPart<T>() where T : KrMachineComponent =>
        KrMachineManager.CurrentMachine is { } machine ? machine.GetInChildren<T>() : null;

    /// <summary>What the machine in which the player sits has, or else its trailer.</summary>
    public static T? OfRig<T>(Func<KrMachine, T?> find) where T : KrMachineComponent
    {
        for (KrMachine? machine = KrMachineManager.CurrentMachine; machine; machine = machine.ConnectedPassiveMachine)
            if (find(machine) is var part && part) return part;
        return null;
    }

    /// <summary>Where its goods stand.</summary>
    public static KrCargoAreaMobile? GoodsBed => OfRig(static machine => machine.CargoArea);

    /// <summary>A place is above the bed of a truck, or in it.</summary>
    /// <param name="around">Metres beyond its sides that count, too.</param>
    public static bool IsOver(KrBulkCargoComponent bed, Vector3 place, float around = 0)
    {
        Vector3 local = bed.Transform.ToLocalPoint(place);
        return local.X > bed.minBounds.X - around && local.X < bed.maxBounds.X + around
            && local.Z > bed.minBounds.Z - around && local.Z < bed.maxBounds.Z + around;
    }

    /// <summary>A part of the machine stands higher over its tracks or wheels.</summary>
    public static Situation Raised(KrMachine.MachineID machine, int part, float metres) =>
        _ => FindPart(machine, part) is KrMachineComponent found && found.Transform.Position.Y > Find(machine)!.GetPosition().Y + metres;

    /// <summary>It stands on a low loader.</summary>
    public static Situation OnDeck(KrMachine.MachineID machine) => _ => Find(machine) is { } found && found.IsOnTransportArea;

    /// <summary>The bed isn't quite down. Its truck hardly drives like that, also when nothing slides out any more.</summary>
    public static bool IsTipped(KrBulkCargoComponent bed)
    {
        const float Down = 0.05f;
        return bed.dumperMovementComponent is var ram && ram && (!bed.locked || ram!.state > Down);
    }

    /// <summary>The player's machine stands below a chute for this material.</summary>
    public static Situation Below(GroundType material) =>
        _ => KrGravelPlantUnloader.ActiveUnloader is var chute && chute && chute.suppliedMaterial == material;

    /// <summary>A part has moved more than this share of its way.</summary>
    public static Situation Past(KrMachine.MachineID machine, int part, float state) =>
        _ => FindPart(machine, part) is KrMovementComponent found && found.state >= state;

    public static Situation Not(Situation other) => task => !other(task);

    public static Situation All(params Situation[] all) => task => Array.TrueForAll(all, one => one(task));

    [AliveOrNull] private static KrMachine? Find(KrMachine.MachineID machine) => KrMachineManager.Instance.GetMachine(machine);

    private static KrMachineComponent? FindPart(KrMachine.MachineID machine, int part) =>
        Find(machine) is { } found ? found.GetMachineComponent((uint)part) : null;

    public static Vector3 OnSite(KrMissionCondition task, Vector2 place) => task.Transform.ToWorldPoint(new(place.X, 0, place.Y));
}
