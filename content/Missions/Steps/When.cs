using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>Situations in which a player may want a hint. Places are on the site.</summary>
internal static class When
{
    /// <summary>Metres over the ground at which teeth look as if they touched it.</summary>
    private const float TOUCHES = 0.04f;

    /// <summary>Metres from the middle of a truck's bed to its side: what falls there still falls into it.</summary>
    private const float SIDE = 0.8f;

    /// <summary>Is due from one situation on until another: a hint would come and go if one measure decided both.</summary>
    public static Situation From(Situation begin, Situation end)
    {
        var attention = new Attention();
        bool isDue = false;
        return task =>
        {
            if (attention.HasLapsed) isDue = false;
            return isDue = isDue ? !end(task) : begin(task);
        };
    }

    /// <summary>Is due when it has been so for some seconds.</summary>
    public static Situation For(float seconds, Situation situation)
    {
        var attention = new Attention();
        double since = 0;
        return task =>
        {
            if (attention.HasLapsed || !situation(task)) since = Clock.Now;
            return Clock.Now - since >= seconds;
        };
    }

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

    /// <summary>What a machine has to do that the company doesn't have, as dealers sort them.</summary>
    public static string NameLacking(KrMissionCondition task)
    {
        if (FindLacking(task) is not { } job) return "";
        string name = job.GetCategoryLocaKey().Translate();
        if (job.rank > KrMachineCategoryRank.Rank1) name += ", " + KrTextManager.GetTranslation(job.rank);
        return job.workingHeight > 0 ? $"{name}, {MathF.Ceiling(job.workingHeight):0} m" : name;
    }

    private static KrMachine.MachineData.FunctionCategory? FindLacking(KrMissionCondition task)
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        return FindLacking(task, [.. fleet.ActiveMachineData, .. fleet.StoredMachineData]);
    }

    /// <summary>A tower crane is of use only where the mission has a place for one.</summary>
    internal static KrMachine.MachineData.FunctionCategory? FindLacking(KrMissionCondition task, List<KrMachine.MachineData> fleet)
    {
        List<KrMachine.MachineData> usable = task.Mission.hasCraneArea ? fleet : fleet.FindAll(MovesByItself);
        foreach (KrMachine.MachineData.FunctionCategory job in JobsOf(task)) if (!CanDo(usable, job)) return job;
        return null;
    }

    /// <summary>A mission may name them itself.</summary>
    private static List<KrMachine.MachineData.FunctionCategory> JobsOf(KrMissionCondition task) =>
        task.metaData.useCustomFunctionCategories ? task.metaData.requiredFunctionCategories : task.GetRequieredFunctions();

    private static bool MovesByItself(KrMachine.MachineData machine) => machine.type != KrMachineType.Stationary;

    /// <summary>What the work needs stands in the hall, where the list of machines doesn't show it.</summary>
    public static bool HasItInTheHall(KrMissionCondition task)
    {
        bool comesToPad = task is KrConditionDeliverObjects && CranePadCoach.HasCraneForPad;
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
            KrMachineManager.CurrentMachineData, KrMachineNeed.OwnForRunningMission);
    }

    /// <param name="seat">The machine in which the player sits.</param>
    /// <param name="marked">
    /// Finds those that are marked for the mission, which takes a while. Another one at work doesn't count beside them: nobody would find
    /// it in the list.
    /// </param>
    internal static KrMachine.MachineData? FindInTheHall(KrMissionCondition task, List<KrMachine.MachineData> atWork,
        List<KrMachine.MachineData> hall, KrMachine.MachineData? seat, Func<List<KrMachine.MachineData>> marked)
    {
        bool isOnSite = !task.GetOpenJobs().Any(static job => job.category == KrMachineCategory.TransportGoods);
        foreach (KrMachine.MachineData.FunctionCategory job in JobsOf(task))
        {
            bool liesThere = job.category == KrMachineCategory.TransportGoods && isOnSite;
            if (liesThere || DoesAnyway(seat, job) || !hall.Exists(machine => machine.HasFunctionCategory(job))) continue;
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
    public static Vector3 Player => KrMachineManager.CurrentMachine is var machine && machine
        ? machine.GetPosition() : KrCameraManager.CameraPositionBuffered;

    /// <summary>The player's machine isn't at that place of the map.</summary>
    public static Situation AwayFrom(string place) => _ => KrMachineManager.CurrentMachineData is { } data && !data.IsOnLocation(place);

    /// <summary>The player looks through a dealer's list.</summary>
    public static bool AtDealer(KrMissionCondition task) => KrUIManager.OpenScreen == KrUIScreen.ScreenType.VehicleTrader;

    /// <summary>The machine is ready to drive, and not to work.</summary>
    public static Situation Drives(KrMachine.MachineID machine) =>
        _ => Find(machine) is { } found && found && found.currentMachineState == KrMachineState.Drive;

    /// <summary>The machine is farther away than that.</summary>
    public static Situation Far(KrMachine.MachineID machine, Vector2 place, float metres) =>
        task => Find(machine) is { } found && found && KrUtil.Distance2d(found.GetPosition(), OnSite(task, place)) > metres;

    /// <summary>The machine in which the player sits is farther away. A tower crane couldn't come nearer.</summary>
    public static Situation PlayerFar(Vector2 place, float metres) => task => KrMachineManager.CurrentMachine is var machine && machine
        && machine.MachineType != KrMachineType.Stationary && KrUtil.Distance2d(machine.GetPosition(), OnSite(task, place)) > metres;

    /// <summary>The machine in which the player sits is ready to drive, and not to work.</summary>
    public static bool IsDriving =>
        KrMachineManager.CurrentMachine is var machine && machine && machine.currentMachineState == KrMachineState.Drive;

    /// <summary>Its legs and arms are folded, or at rest: it could drive.</summary>
    public static bool IsFolded => KrMachineManager.CurrentMachine is var machine && machine && Array.TrueForAll(machine.machineComponents,
        static part => part is not KrMovementComponent arm || arm.CanSwitchMode(KrMachineState.Drive));

    /// <summary>Its crane or boom is on its way there, and needs nothing but time.</summary>
    public static bool IsFolding => PlayersPart<KrAutoInputComponent>() is var menu && menu && menu.IsAtWork;

    /// <summary>What to do with a machine that stands on its legs and has to go elsewhere.</summary>
    /// <param name="fold">Told while its crane or boom isn't folded.</param>
    /// <param name="start">Told when it could drive.</param>
    public static KrText ToDriveOff(KrText fold, KrText start = KrText.Hint_driveOff) =>
        IsFolded ? start : IsFolding ? KrText.autoRetractingComponents : fold;

    /// <summary>It works only when its legs stand. Whoever pressed the key again meanwhile would call them back.</summary>
    public static bool AreLegsMoving => KrMachineManager.CurrentMachine is var machine && machine
        && Array.Exists(machine.machineComponents, static part => part is KrMovementComponent { isStabilizer: true, IsAutoMoving: true });

    /// <summary>The machine in which the player sits can dig.</summary>
    public static bool HasBucket => PlayersPart<KrDiggingComponent>();

    /// <summary>It has a blade, and no bucket that would dig as well.</summary>
    public static bool Pushes => !HasBucket && PlayersPart<KrFlattenComponent>();

    /// <summary>A part of the machine in which the player sits.</summary>
    public static T? PlayersPart<T>() where T : KrMachineComponent =>
        KrMachineManager.CurrentMachine is var machine && machine ? machine.GetInChildren<T>() : null;

    /// <summary>What the machine in which the player sits has, or else its trailer.</summary>
    public static T? OfRig<T>(Func<KrMachine, T?> find) where T : KrMachineComponent
    {
        for (KrMachine? machine = KrMachineManager.CurrentMachine; machine; machine = machine.ConnectedPassiveMachine)
            if (find(machine) is var part && part) return part;
        return null;
    }

    /// <summary>Where its goods stand.</summary>
    public static KrCargoAreaMobile? GoodsBed => OfRig(static machine => machine.CargoArea);

    /// <summary>The bucket, bed or drum holds at least this share.</summary>
    public static Situation Filled(KrMachine.MachineID machine, float share, int part = -1) =>
        _ => FindHolder(machine, part) is IKrFillState holder && holder.FillState >= share;

    /// <summary>The arm points over the bed of a truck, but the bucket hangs before it, or beyond.</summary>
    public static Situation MissesBed(Digger digger, KrMachine.MachineID truck, bool isBeyond) => _ =>
    {
        const float LONGEST = 10, STEP = 0.25f;
        if (FindPart(digger.Machine, digger.Boom) is not KrMachineComponent boom || BedOf(truck) is var bed && !bed
            || FindPart(digger.Machine, digger.Bucket) is not KrMachineComponent bucket) return false;
        Vector3 foot = boom.Transform.Position, ahead = Ahead(boom);
        float reach = KrUtil.Distance2d(bucket.Transform.Position, foot);
        for (float way = isBeyond ? 0 : reach; way < (isBeyond ? reach : LONGEST); way += STEP)
            if (IsOver(bed, foot + ahead * way)) return true;
        return false;
    };

    /// <summary>Level, however steep the boom stands.</summary>
    private static Vector3 Ahead(KrMachineComponent boom) => Vector3.Cross(boom.Transform.Right, Vector3.UnitY);

    /// <summary>
    /// For some seconds after a good part of a load has left the bucket, which hung nowhere over the bed of a truck: says where it fell.
    /// </summary>
    public static Func<KrMissionCondition, KrText?> Spilt(Digger digger, KrMachine.MachineID truck)
    {
        const float GoodPart = 0.3f, Told = 5, Beside = 6; // share of a bucket, seconds, and metres from the middle of the bed
        var attention = new Attention();
        float held = 0;
        double until = 0;
        KrText? told = null;
        return task =>
        {
            if (BucketOf(digger) is var bucket && !bucket) return null;
            if (BedOf(truck) is var bed && !bed) return null;
            float holds = bucket.FillState;
            if (attention.HasLapsed) held = holds;
            bool isOver = IsOver(bed, bucket.Transform.Position)
                || Array.Exists(bucket.earthCheckPoints, tooth => IsOver(bed, bucket.Transform.ToWorldPoint(tooth)));
            bool hasLost = !isOver && holds < held - GoodPart;
            if (hasLost && FindWhere(task, bucket, bed) is { } where)
            {
                told = where;
                until = Clock.Now + Told;
            }
            if (hasLost || isOver || holds > held) held = holds;
            return Clock.Now < until ? told : null;
        };

        static KrText? FindWhere(KrMissionCondition task, KrDiggingComponent bucket, KrBulkCargoComponent bed)
        {
            Vector3 place = bucket.Transform.Position;
            if (ArmReach.IsOverMarks(task, place)) return KrText.Hint_fellBack;
            return KrUtil.Distance2d(place, bed.Middle) < Beside ? KrText.Hint_fellBeside : null;
        }
    }

    /// <summary>The arm doesn't come to the bed of a truck, however it is turned.</summary>
    public static Situation OutOfReach(Digger digger, KrMachine.MachineID truck) => _ =>
        Find(digger.Machine) is { } machine && machine && BucketOf(digger) is var bucket && bucket
        && BedOf(truck) is var bed && bed && ArmReach.Swing(machine, bucket) is var (axis, reach)
        && KrUtil.Distance2d(axis, bed.Middle) > reach + SIDE;

    /// <summary>Radians by which the arm points to the right of the middle of a truck's bed.</summary>
    public static Func<KrMissionCondition, float?> AsideOfBed(Digger digger, KrMachine.MachineID truck) =>
        _ => BedOf(truck) is var bed && bed ? Aside(digger, bed.Middle) : null;

    /// <summary>The arm points to a place, or so many radians beside it at most.</summary>
    public static Situation PointsTo(Digger digger, Vector2 place, float aside) =>
        task => Aside(digger, OnSite(task, place)) is { } angle && MathF.Abs(angle) < aside;

    /// <summary>Radians by which the arm points to the right of a place.</summary>
    internal static float? Aside(Digger digger, Vector3 place) =>
        Find(digger.Machine) is { } machine && machine && BucketOf(digger) is var bucket && bucket
        && ArmReach.Swing(machine, bucket) is var (axis, _)
            ? ArmAim.AngleBetween((bucket.Transform.Position - axis).OnMap(), (place - axis).OnMap()) : null;

    /// <summary>The arm would have to swing farther round than it can.</summary>
    /// <param name="aside">Radians by which it points to the right of where it should.</param>
    public static Situation SwungOut(Digger digger, Func<KrMissionCondition, float?> aside)
    {
        const float End = 0.01f, Enough = 0.1f;
        return task =>
        {
            if (aside(task) is not { } left || BucketOf(digger) is var bucket && !bucket) return false;
            KrMovementComponent? swing = ArmReach.FindSwing(bucket.Transform, Find(digger.Machine)!);
            return swing && swing!.HasLimits && (left > Enough ? swing.state < End : left < -Enough && swing.state > 1 - End);
        };
    }

    /// <summary>A part of the machine isn't above the bed of a truck.</summary>
    public static Situation NotOver(KrMachine.MachineID machine, int part, KrMachine.MachineID truck) =>
        _ => FindPart(machine, part) is KrMachineComponent found && BedOf(truck) is var bed && bed
            && !IsOver(bed, found.Transform.Position);

    /// <summary>A place is above the bed of a truck, or in it.</summary>
    /// <param name="around">Metres beyond its sides that count, too.</param>
    public static bool IsOver(KrBulkCargoComponent bed, Vector3 place, float around = 0)
    {
        Vector3 local = bed.Transform.ToLocalPoint(place);
        return local.X > bed.minBounds.X - around && local.X < bed.maxBounds.X + around
            && local.Z > bed.minBounds.Z - around && local.Z < bed.maxBounds.Z + around;
    }

    /// <summary>There is less room than that below the bucket, however it is turned.</summary>
    public static Situation Lower(Digger digger, float metres) =>
        _ => BucketOf(digger) is var bucket && bucket && HeightOver(bucket.Transform.Position) < ArmAim.LengthOf(bucket) + metres;

    /// <summary>Metres by which a part of the machine is above the ground on which a truck stands.</summary>
    public static Func<KrMissionCondition, float?> HeightOverTruck(KrMachine.MachineID machine, int part, KrMachine.MachineID truck) =>
        _ => FindPart(machine, part) is KrMachineComponent found && Find(truck) is { } below && below
            ? found.Transform.Position.Y - below.GetPosition().Y : null;

    /// <summary>A part of the machine stands higher over its tracks or wheels.</summary>
    public static Situation Raised(KrMachine.MachineID machine, int part, float metres) =>
        _ => FindPart(machine, part) is KrMachineComponent found && found.Transform.Position.Y > Find(machine)!.GetPosition().Y + metres;

    /// <summary>It stands on a low loader.</summary>
    public static Situation OnDeck(KrMachine.MachineID machine) => _ => Find(machine) is { } found && found && found.IsOnTransportArea;

    /// <summary>The teeth of the bucket are clear of the ground.</summary>
    public static Situation InTheAir(Digger digger) => InTheAir(() => BucketOf(digger));

    public static Situation InTheAir(Func<KrDiggingComponent?> find) =>
        _ => find() is var bucket && bucket && HeightOfTeeth(bucket!) >= TOUCHES;

    /// <summary>The teeth of the bucket are so many metres below the ground.</summary>
    public static Situation InTheGround(Func<KrDiggingComponent?> find, float metres) =>
        _ => find() is var bucket && bucket && HeightOfTeeth(bucket!) <= -metres;

    private static float HeightOfTeeth(KrDiggingComponent bucket)
    {
        float lowest = float.MaxValue;
        foreach (Vector3 tooth in bucket.earthCheckPoints) lowest = MathF.Min(lowest, HeightOver(bucket.Transform.ToWorldPoint(tooth)));
        return lowest;
    }

    /// <summary>The teeth of the bucket are clear of its hole: above the ground below them, and above the site.</summary>
    public static Situation OutOfTheHole(Digger digger, float metres) => task =>
        BucketOf(digger) is var bucket && bucket && HeightOfTeeth(bucket) >= TOUCHES
        && LowestTooth(bucket) >= task.Transform.Position.Y + metres;

    private static float LowestTooth(KrDiggingComponent bucket) =>
        bucket.earthCheckPoints.Min(tooth => bucket.Transform.ToWorldPoint(tooth).Y);

    /// <summary>A part of the arm has moved so far from its rest that the machine can't drive.</summary>
    /// <param name="isPast">It has gone on from there, and not back.</param>
    public static Situation KeepsFromDriving(KrMachine.MachineID machine, int part, bool isPast) => _ =>
        FindPart(machine, part) is KrMovementComponent found && found.state > found.initialState == isPast
        && !found.CanSwitchMode(KrMachineState.Drive);

    /// <summary>The machine's legs come down or go up.</summary>
    public static Situation MovesItsLegs(KrMachine.MachineID machine) =>
        _ => Find(machine) is { } found && found && found.StabilizersMoving;

    /// <summary>The player has pushed a part's lever for some time, but what it touches is stronger.</summary>
    public static Situation Stuck(KrMachine.MachineID machine, int part, float seconds) =>
        Stuck(() => FindPart(machine, part) as KrMovementComponent, seconds);

    public static Situation Stuck(Func<KrMovementComponent?> part, float seconds)
    {
        const float Still = 0.01f;
        var attention = new Attention();
        float before = 0;
        double since = 0;
        return _ =>
        {
            if (part() is var found && !found) return false;
            bool isPushed = !attention.HasLapsed && (found!.DidMove || found.IsHeldBack);
            if (isPushed && MathF.Abs(found!.state - before) <= Still) return Clock.Now - since >= seconds;
            before = found.state;
            since = Clock.Now;
            return false;
        };
    }

    /// <summary>Something is in the bucket's way, and will be until it has left that place.</summary>
    public static Situation Barred(Digger digger, float seconds) =>
        Barred(Stuck(digger.Machine, digger.Bucket, seconds), () => BucketOf(digger));

    public static Situation Barred(Situation isStuck, Func<KrDiggingComponent?> load)
    {
        const float Away = 0.4f, Forgotten = 8;
        var attention = new Attention();
        Vector3 caught = default;
        double until = 0;
        return task =>
        {
            if (attention.HasLapsed) until = 0;
            if (load() is var bucket && !bucket) return false;
            Vector3 place = bucket!.Transform.Position;
            if (isStuck(task))
            {
                caught = place;
                until = Clock.Now + Forgotten;
            }
            if (Vector3.Distance(place, caught) > Away) until = 0;
            return Clock.Now < until;
        };
    }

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
    public static Situation Past(KrMachine.MachineID machine, int part, float state) => Not(Before(machine, part, state));

    /// <summary>A part has moved less than this share of its way.</summary>
    public static Situation Before(KrMachine.MachineID machine, int part, float state) =>
        _ => FindPart(machine, part) is KrMovementComponent found && found.state < state;

    public static Situation Not(Situation other) => task => !other(task);

    public static Situation All(params Situation[] all) => task => Array.TrueForAll(all, one => one(task));

    private static KrMachine? Find(KrMachine.MachineID machine) => KrMachineManager.Instance.GetMachine(machine);

    private static KrMachineComponent? FindPart(KrMachine.MachineID machine, int part) =>
        Find(machine) is { } found && found ? found.GetMachineComponent((uint)part) : null;

    private static KrDiggingComponent? BucketOf(Digger digger) => FindPart(digger.Machine, digger.Load) as KrDiggingComponent;

    private static KrBulkCargoComponent? BedOf(KrMachine.MachineID truck) => FindHolder(truck, -1) as KrBulkCargoComponent;

    private static IKrFillState? FindHolder(KrMachine.MachineID machine, int part)
    {
        if (part >= 0) return FindPart(machine, part) as IKrFillState;
        return Find(machine) is { } found && found && found.fillStateProvider.Length > 0 ? found.fillStateProvider[0] : null;
    }

    public static Vector3 OnSite(KrMissionCondition task, Vector2 place) => task.Transform.ToWorldPoint(new(place.X, 0, place.Y));

    private static float HeightOver(Vector3 place) => place.Y - KrTerrainManager.GetTerrainHeightAtPosition(place);
}
