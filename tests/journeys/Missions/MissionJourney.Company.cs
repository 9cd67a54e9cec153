using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// What a company does between its missions: it chooses the next, and gets machines for it.
public abstract partial class MissionJourney
{
    /// <summary>Buys machines with money that the company is given for them.</summary>
    protected void GiveMachines(params KrMachine.MachineID[] machines)
    {
        foreach (KrMachine.MachineID id in machines)
        {
            Company.AdjustPlayerMoney(KrMachineManager.Instance.GetMachineData(id).price);
            Check(KrMachineManager.Instance.BuyVehicle(id, "HomebaseEVO1"), $"the company gets {id}");
            Until(() => KrMachineManager.Instance.GetMachine(id) && !KrAdministration.GameLoading, $"{id} is there", 30);
        }
        DismissWindows(2);
    }

    /// <summary>Drives to the town's dealer for a machine, unless the company has it.</summary>
    /// <param name="way">The button.</param>
    protected void FetchFromDealer(KrMachine.MachineID id, string way)
    {
        const string Dealer = "VehicleTraderEVO1";
        if (KrMachineManager.Instance.GetMachine(id)) return;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Drive(static () => false, 300, FindRoomAtTheDealer(Layout.Shared[Dealer]));
        Check(machine.data.IsOnLocation(Dealer), $"{machine.data.machineID} stands at the dealer's");
        OpenPlace(KrUIScreen.ScreenType.VehicleTrader);
        Buy(id, way);
    }

    /// <summary>Beside the lane, so that the next machine gets in. The places near the gate are the last.</summary>
    private static Vector2 FindRoomAtTheDealer(Parcel dealer)
    {
        const float Beside = 5, Near = 14, Far = 24, Room = 7;
        Vector2[] places = [dealer.At(Beside, Far), dealer.At(-Beside, Far), dealer.At(Beside, Near), dealer.At(-Beside, Near)];
        Vector2[] taken = [.. KrMachineManager.Instance.ActiveMachineData
            .Where(static data => data.machineInstance && data != KrMachineManager.CurrentMachineData)
            .Select(static data => data.machineInstance!.GetPosition().OnMap())];
        return places.FirstOrDefault(place => !taken.Any(other => Vector2.Distance(other, place) < Room), places[^1]);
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

    /// <summary>Sends a machine to the hall, or back to its dealer. What costs money or a load is asked once more.</summary>
    protected void PressStore(KrUICard<KrMachine.MachineData> card)
    {
        Pass(0.6f); // the list scrolls to it
        Click(Middle(card.Object.GetAllInChildren<KrUIButton>().First(static button => button.Object.Name == "Store")));
        Pass(0.7f);
        if (KrUIManager.ActiveWindow is KrUIConfirmWindow) ClickOn("Accept");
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
