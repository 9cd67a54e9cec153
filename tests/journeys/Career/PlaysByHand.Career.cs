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

    private void GetAtDealer(KrMachine.MachineID id, string way)
    {
        if (!CanDrive) Enter(DROVIK_VS_D31_DumperCrane);
        BringTo($"VehicleTrader{Company.PlayerUnlockedEVOStage}");
        OpenPlace(KrUIScreen.ScreenType.VehicleTrader);
        Buy(id, way);
        Console.WriteLine($"  {way} {id}, {Company.PlayerMoney} left");
    }

    private static bool CanDrive => Machine.MachineType != KrMachineType.Stationary && Machine.currentMachineState == KrMachineState.Drive;

    /// <summary>Sends a machine to the hall by its card in the company's menu.</summary>
    private void Store(KrMachine.MachineID id)
    {
        EnterRoom(KrUIScreen.ScreenType.Motorpool);
        KrUICard<KrMachine.MachineData> card = SelectCard<KrMachine.MachineData>(card => card.machineID == id, $"{id}");
        Pass(0.6f); // the list scrolls to it
        Click(Middle(card.Object.GetAllInChildren<KrUIButton>().First(static button => button.Object.Name == "Store")));
        Pass(0.7f);
        LeaveMenu();
    }
}
