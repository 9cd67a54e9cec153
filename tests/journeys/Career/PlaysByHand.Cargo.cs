using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Work with cargo.
public sealed partial class PlaysByHand
{
    private const string ToTheJob = "Way 4", ToTheSite = "Way 3";

    /// <summary>
    /// What is bought is set into its places by the sellers. LIFT=crane has it brought to the site only, for a large crane; LIFT=truck has
    /// a truck fetch it and set it with its own.
    /// </summary>
    private static string? Lifter => Environment.GetEnvironmentVariable("LIFT");

    /// <summary>Round the Old Lime asks for a tower crane; elsewhere a pad may stay empty.</summary>
    private const string OverATree = "EVOIII_Residential_50x25_01";

    /// <summary>Metres from which on the smaller of the mobile cranes has to stand very near.</summary>
    private const float HighForASmallCrane = 18;

    private void Deliver(KrConditionDeliverObjects task)
    {
        bool isToBeSet = task.deliverMethod == KrConditionDeliverObjects.DeliverMethod.Position;
        if (task.RequiresCargoObjects && isToBeSet && Lifter == "truck") SetByTruck(task);
        else if (task.RequiresCargoObjects && isToBeSet && Lifter == "crane") BuyAndLift(task);
        else if (task.RequiresCargoObjects) BuyFor(task, ToTheJob);
        else if (isToBeSet) Lift(task);
        else if (IsHeavy(task.cargoIDs[0])) HaulHeavy(task, task.cargoIDs[0]);
        else if (task.sourceLocationID.StartsWith("SteelFactory")) Haul(task);
        else Carry(task);
    }

    /// <summary>Only the largest crane and trailer take it.</summary>
    private static bool IsHeavy(string cargo) => KrCargoManager.Instance.GetCargoData(cargo)!.cargoRank > KrMachineCategoryRank.Rank3;

    /// <summary>Out of the warehouse it is brought to the site.</summary>
    private void BuyAndLift(KrConditionDeliverObjects task)
    {
        (string Cargo, int Pieces)[] order = [.. task.cargoIDs.Distinct().Select(cargo => (cargo, task.NeedCargo(cargo)))];
        BuyFor(task, IntoTheWarehouse);
        BringTo(Mission!.location!);
        EnterRoom(KrUIScreen.ScreenType.Warehouse);
        foreach (var (cargo, pieces) in order) Order(cargo, pieces, ToTheSite);
        LeaveMenu();
        See("brought to the site");
        Lift(task);
    }

    /// <summary>Orders what is wanted at its seller's.</summary>
    private void BuyFor(KrConditionDeliverObjects task, string way)
    {
        bool canGo = Machine.MachineType != KrMachineType.Stationary && Machine.currentMachineState == KrMachineState.Drive;
        if (!canGo) Take(DROVIK_VS_D31_DumperCrane);
        bool areSetDown = way == ToTheJob && task.Location is null;
        string[] wanted = [.. task.cargoIDs.Distinct().Where(cargo => task.NeedCargo(cargo) > 0)];
        foreach (var same in wanted.GroupBy(SellerOf))
        {
            BringTo(same.Key);
            KrLocationType type = KrLocationManager.Instance.GetLocation(same.Key)!.type;
            OpenPlace(type == KrLocationType.SteelFactory ? KrUIScreen.ScreenType.SteelFactory : KrUIScreen.ScreenType.BuildingMerchant);
            foreach (string cargo in same)
            {
                Order(cargo, task.NeedCargo(cargo), way);
                if (areSetDown) LetThemSetItDown();
            }
            See("bought");
            LeaveMenu();
        }
    }

    /// <summary>The sellers ask first, since nothing of it is left to be lifted.</summary>
    private void LetThemSetItDown()
    {
        Check(KrUIManager.ActiveWindow is KrUIConfirmWindow, "the sellers ask whether they shall set it down");
        ClickAccept();
        Pass(0.8f);
    }

    /// <summary>The nearest seller who has it.</summary>
    private static string SellerOf(string cargo)
    {
        KrLocationType type = KrCargoManager.Instance.CargoData.First(data => data.id == cargo).locationType;
        return KrLocationManager.Instance.staticLocations.Values
            .Where(place => place.type == type && place.evoStage <= Company.PlayerUnlockedEVOStage)
            .MinBy(static place => KrUtil.Distance2d(place.center, Mission!.Transform.Position))!.uid;
    }

    /// <summary>A mobile crane stands before the site, or on the street through it, and lifts one piece after the other.</summary>
    private void Lift(KrConditionDeliverObjects task)
    {
        bool isHighOnAPad = HasPad && StandsOfTheMission.Length == 0 && task.positions.Max(static place => place.Y) > HighForASmallCrane;
        if (HasTowerCrane || isHighOnAPad || Mission!.metaData.missionID == OverATree)
        {
            LiftWithTheTowerCrane();
            return;
        }
        KrMachine.MachineID id = task.GetRequieredFunctions()[0].rank > KrMachineCategoryRank.Rank3
            || task.positions.Max(static place => place.Y) > HighForASmallCrane ? BR_M300_MobileCrane : BR_M60_MobileCrane;
        KrMachine machine = Take(id);
        StandForLifting(task.positions.Average(static place => place.X));
        if (machine.currentMachineState != KrMachineState.Function1) SwitchTo(KrMachineState.Function1);
        Until(() => machine.isStabilized, "the crane stands on its legs", 40);
        Pass(1);
        float high = task.triggers.Max(static slot => slot.Transform.Position.Y) - machine.GetPosition().Y;
        var crane = new MobileCraneDriver(machine, Step) { Highest = MathF.Max(high, 4) + 2 };
        crane.Unfold();
        See("crane");
        // Over what stands there already. Nothing passes over a piece of a tower.
        const float Clear = 1.5f, Tall = 10;
        float tallest = task.cargoIDs.Max(static cargo => KrCargoManager.Instance.GetCargoColliderData(cargo).size.Y);
        SetPieces(crane, tallest < Tall ? Clear + tallest : Clear);
    }

    /// <summary>It works there already, or nobody cares where it stands.</summary>
    private static bool IsInItsStand
    {
        get
        {
            const float Length = 14;
            Vector3 at = Machine.GetPosition();
            KrPoint[] stands = StandsOfTheMission;
            return stands.Length == 0 || Array.Exists(stands, stand => KrUtil.Distance2d(stand.position, at) < Length);
        }
    }

    private static KrPoint[] StandsOfTheMission => Mission!.ActiveSubmission!.jumpPoints;

    /// <summary>Some missions have a stand from which a crane reaches all places. The list of places leads there.</summary>
    /// <param name="work">Metres from the middle of the site to the right.</param>
    private void StandForLifting(float work)
    {
        const float Apron = 4, OnStreet = 14, InTheGate = 6;
        if (Machine.currentMachineState != KrMachineState.Drive)
        {
            if (IsInItsStand) return;
            PackUp(Machine);
        }
        if (Task<KrConditionMachineTrigger>() || StandsOfTheMission.Length > 0)
        {
            StoreOthers();
            BringTo(Mission!.location!);
        }
        else if (IsOnRoad) GoAlong(Mission!.Transform.ToLocalPoint(Machine.GetPosition()).X > 0 ? OnStreet : -OnStreet, 0);
        else GoOnto(MathF.Abs(work) > InTheGate ? Math.Clamp(work, -InTheGate, InTheGate) : 0, -Deep - Apron);
    }

    /// <summary>Carries the client's pallets from one place to another with a truck that has a crane.</summary>
    private void Carry(KrConditionDeliverObjects task)
    {
        const float Aside = 5.5f;
        string cargo = task.cargoIDs.Single();
        Take(Ostrin_T66_FlatbedTruck);
        Vector3 first = Mission!.Transform.ToLocalPoint(PiecesOf(cargo)[1].Transform.Position);
        GoOnto(first.X, -Deep - 3);
        KrCargoAreaMobile bed = Machine.CargoArea!;
        TruckCraneDriver crane = ReadyTheCrane();
        float back = -0.8f;
        foreach (KrCargoObject piece in PiecesOf(cargo))
        {
            Check(crane.TakeUp(piece), $"the hook takes {cargo}");
            Check(crane.SetDown(bed.Transform.ToWorldPoint(new Vector3(0, 0, back)), clear: 2), "it stands on the truck");
            Console.WriteLine($"{cargo} is on the truck, {Clock.Now:0} s");
            back -= 1.4f;
        }
        See("loaded");
        PackUpTheCrane();
        BringTo(task.locationID);
        Untie();
        crane = ReadyTheCrane();
        for (int i = 0; IsOn(task) && i < task.cargoAmounts[0]; i++)
        {
            var beside = new Vector3(Aside, 0, 1.5f - i * 2.2f);
            Vector3 place = Machine.MainTransform!.ToWorldPoint(beside);
            bool isInTheYard = Layout.Shared[task.locationID].Area.Contains(place.OnMap());
            if (!isInTheYard) place = Machine.MainTransform.ToWorldPoint(beside with { X = -Aside });
            Check(crane.TakeUp(bed.cargoObjects.Last(static piece => piece)!), "the hook takes it from the truck");
            Check(crane.SetDown(place, clear: 2), "it stands in the yard");
            Console.WriteLine($"{cargo} is in the yard, {Clock.Now:0} s");
        }
        See("delivered");
        Until(() => !IsOn(task), $"all of {cargo} has been delivered", 5);
        for (double end = Clock.UnscaledNow + 10; Clock.UnscaledNow < end && !Listen();) Step(); // no key reaches the truck meanwhile
        PackUpTheCrane();
    }

    private static KrCargoObject[] PiecesOf(string cargo) => [.. KrCargoManager.Instance.GetCargosById(cargo, excludeMissionObjects: false)
        .Where(static piece => piece.obj).Select(static piece => piece.obj!)];
}
