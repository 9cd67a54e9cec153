using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// What a company does between its missions: it chooses the next, and gets machines for it.
public abstract partial class MissionJourney
{
    /// <summary>Drives to the town's dealer for a machine, unless the company has it.</summary>
    /// <param name="way">The button.</param>
    protected void FetchFromDealer(KrMachine.MachineID id, string way)
    {
        const string Dealer = "VehicleTraderEVO1";
        if (KrMachineManager.Instance.GetMachine(id)) return;
        GoTo(Dealer);
        OpenPlace(KrUIScreen.ScreenType.VehicleTrader);
        Buy(id, way);
    }

    /// <summary>Gives all rented machines back to the dealer, by their cards in the company's menu.</summary>
    protected void ReturnRented()
    {
        if (CountRented() == 0) return;
        EnterRoom(KrUIScreen.ScreenType.Motorpool);
        See("rented");
        for (int rented = CountRented(); rented > 0; rented = CountRented())
        {
            KrUICard<KrMachine.MachineData> card = SelectCard<KrMachine.MachineData>(IsRented, "a rented machine");
            PressStore(card);
            Until(() => CountRented() < rented, "the dealer has his machine again", 10);
            Pass(1);
        }
        LeaveMenu();
    }

    /// <summary>Sends a machine to the hall, or back to its dealer, who wants to hear it twice.</summary>
    protected void PressStore(KrUICard<KrMachine.MachineData> card)
    {
        bool isRented = IsRented(card.Item!);
        Pass(0.6f); // the list scrolls to it
        Click(Middle(card.Object.GetAllInChildren<KrUIButton>().First(static button => button.Object.Name == "Store")));
        Pass(0.7f);
        if (isRented) ClickOn("Accept");
    }

    private static bool IsRented(KrMachine.MachineData machine) => machine.machineExistence == KrMachineExistence.Rented;

    private static int CountRented() => KrMachineManager.Instance.ActiveMachineData.Count(IsRented);

    /// <summary>Until the next mission talks, or nothing comes for a while.</summary>
    protected void CloseWhatCelebrates()
    {
        const float Calm = 6;
        for (double last = Clock.UnscaledNow; !Mission && Clock.UnscaledNow < last + Calm; Pass(0.5f))
        {
            if (!KrUIManager.ActiveWindow) continue;
            PressOkay();
            last = Clock.UnscaledNow;
        }
    }

    /// <summary>Finds the mission among the offers of the company's menu.</summary>
    protected void Accept(string mission)
    {
        EnterRoom(KrUIScreen.ScreenType.MissionSelection);
        SelectCard<KrMissionMetaData>(offer => offer.missionID == mission, mission);
        Tap(KeyCode.Return);
        Arrive(KrUIScreen.ScreenType.MissionDetails);
        See("offer");
        Tap(KeyCode.Return);
        Pass(0.7f);
        ClickAccept();
    }
}
