using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// The same as one of many missions, with machines that the company gets by itself.
public sealed partial class PlaysByHand : ICareerMission
{
    /// <summary>What a machine may cost of the company's money. Dearer ones are rented.</summary>
    private const float ShareToSpend = 0.3f;

    /// <summary>The skill with which cargo is brought to the site.</summary>
    private const int SkillForDeliveries = 3;

    private bool isInCareer;

    public string Id => id;

    internal static ICareerMission InACareer(string mission) => new PlaysByHand { Case = mission, id = mission };

    public void Continue(Journey career)
    {
        Join(career);
        isInCareer = true;
        CloseWhatCelebrates();
        if (!Mission)
        {
            ReturnRented();
            Learn(SkillBranchID.Transport, SkillForDeliveries);
            BuyWhatIsAskedFor(KrMissionManager.GetMissionMetaData(id)!.requiredPurchasedMachines);
            Accept(id);
        }
        Play(id);
        Console.WriteLine($"{id}: has {Company.PlayerMoney}, level {Company.PlayerLevel}");
    }

    /// <summary>Some missions want a company of some size. It buys the cheapest machines that it can use.</summary>
    private void BuyWhatIsAskedFor(int machines)
    {
        while (KrMissionGenerator.GetCurrentPurchasedMachineCount() < machines)
            GetAtDealer(Fleet.AllMachineData.Where(static data => data.machineExistence == KrMachineExistence.None && IsForSale(data))
                .MinBy(static data => data.price)!.machineID, "Buy");
    }

    /// <summary>The company has it, or could get it at its level.</summary>
    private static bool CanHave(KrMachine.MachineID id) =>
        Fleet.GetMachineData(id) is { } data && (data.machineExistence != KrMachineExistence.None || data.IsUnlocked);

    private static bool IsForSale(KrMachine.MachineData data) => data.price > 0 && data.IsUnlocked;

    /// <summary>Out of the hall; or from the dealer, when the company has none.</summary>
    private void Fetch(KrMachine.MachineID id)
    {
        KrMachine.MachineData data = Fleet.GetMachineData(id);
        if (data.machineExistence == KrMachineExistence.None)
        {
            GetAtDealer(id, data.price < Company.PlayerMoney * ShareToSpend ? "Buy" : "Rent");
            return;
        }
        EnterRoom(KrUIScreen.ScreenType.Motorpool);
        SelectCard<KrMachine.MachineData>(card => card.machineID == id, $"{id}");
        Tap(KeyCode.Return);
        Pass(1);
        LeaveMenu();
    }

    /// <summary>
    /// Buys a machine before others are set up: whoever goes to the dealer later leaves his place among them. It waits in the hall.
    /// </summary>
    private void HaveInStore(KrMachine.MachineID id)
    {
        if (Fleet.GetMachineData(id).machineExistence != KrMachineExistence.None) return;
        Fetch(id);
        if (Fleet.GetMachineData(id).machineExistence == KrMachineExistence.Purchased) Store(id);
    }

    private void GetAtDealer(KrMachine.MachineID id, string way)
    {
        if (!CanDrive) EnterTheFirstTruck();
        OpenDealer();
        Buy(id, way);
        Console.WriteLine($"  {way} {id}, {Company.PlayerMoney} left");
    }

    private void OpenDealer()
    {
        BringTo($"VehicleTrader{Company.PlayerUnlockedEVOStage}");
        DismissWindows(2); // a task that has just begun tells what it wants
        OpenPlace(KrUIScreen.ScreenType.VehicleTrader);
    }

    /// <summary>For others in the same company: takes the first truck, which may be in the hall.</summary>
    internal static void EnterTheFirstTruck(Journey career) => Joined(career).EnterTheFirstTruck();

    /// <summary>For others in the same company: goes to the dealer with the first truck, and looks at what he has.</summary>
    internal static void VisitTheDealer(Journey career)
    {
        PlaysByHand player = Joined(career);
        player.EnterTheFirstTruck();
        player.OpenDealer();
    }

    private static PlaysByHand Joined(Journey career)
    {
        var player = new PlaysByHand { isInCareer = true };
        player.Join(career);
        return player;
    }

    /// <summary>The list has only places that somebody of the company has seen. A truck goes there first.</summary>
    private void Find(KrLocation place)
    {
        KrMachine.MachineID seat = Machine.data.machineID;
        if (seat != DROVIK_VS_D31_DumperCrane || !CanDrive) EnterTheFirstTruck();
        GoTo(place.uid);
        Pass(1);
        Until(static () => !KrAdministration.CinematicActive, "the place has been shown", 30);
        Pass(1);
        Listen();
        if (Machine.data.machineID != seat) Enter(seat);
    }

    private void EnterTheFirstTruck()
    {
        if (!Fleet.GetMachine(DROVIK_VS_D31_DumperCrane)) Fetch(DROVIK_VS_D31_DumperCrane);
        Until(static () => Fleet.GetMachine(DROVIK_VS_D31_DumperCrane), "the first truck is there", 10);
        Enter(DROVIK_VS_D31_DumperCrane);
    }

    private static bool CanDrive => Machine.MachineType != KrMachineType.Stationary && Machine.currentMachineState == KrMachineState.Drive;

    /// <summary>Sends a machine to the hall, or back to its dealer, by its card in the company's menu.</summary>
    private void Store(KrMachine.MachineID id)
    {
        EnterRoom(KrUIScreen.ScreenType.Motorpool);
        PressStore(SelectCard<KrMachine.MachineData>(card => card.machineID == id, $"{id}"));
        Pass(0.7f);
        LeaveMenu();
    }
}
