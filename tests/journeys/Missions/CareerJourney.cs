using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// One mission of a company's career. Alone it begins with a company that was prepared for it; in a career it follows the one before, with
/// the machines and the money that the company has by then.
/// </summary>
public abstract class CareerJourney : MissionJourney
{
    protected abstract string Id { get; }

    /// <summary>What a company has done before, and the level that it has by then.</summary>
    protected abstract string[] Before { get; }
    protected virtual int Level => 1;

    /// <summary>From the first words to the last.</summary>
    protected abstract void Work();

    /// <summary>Gives a company that was made for this journey what it would have by now.</summary>
    protected virtual void Prepare() { }

    /// <summary>In a career: gets what the mission's offer asks for before it can be accepted.</summary>
    protected virtual void Equip() { }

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

    protected sealed override void Play()
    {
        if (Before.Length > 0) BeginAfter(Level, Before, Id, Prepare);
        else BeginACareer();
        PlayToTheEnd();
    }

    /// <summary>Rents a machine at the town's dealer and takes its seat, if the company has none.</summary>
    protected void Rent(KrMachine.MachineID id, string name)
    {
        FetchFromDealer(id, "Rent");
        ChangeTo(id, name);
    }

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
    private void ReturnRented()
    {
        if (CountRented() == 0) return;
        EnterRoom(KrUIScreen.ScreenType.Motorpool);
        See("rented");
        for (int rented = CountRented(); rented > 0; rented = CountRented())
        {
            KrUICard<KrMachine.MachineData> card = SelectCard<KrMachine.MachineData>(IsRented, "a rented machine");
            Pass(0.6f); // the list scrolls to it
            Click(Middle(card.Object.GetAllInChildren<KrUIButton>().First(static button => button.Object.Name == "Store")));
            Pass(0.7f);
            ClickOn("Accept");
            Until(() => CountRented() < rented, "the dealer has his machine again", 10);
            Pass(1);
        }
        LeaveMenu();
    }

    private static bool IsRented(KrMachine.MachineData machine) => machine.machineExistence == KrMachineExistence.Rented;

    private static int CountRented() => KrMachineManager.Instance.ActiveMachineData.Count(IsRented);

    private void BeginACareer()
    {
        TakeTheSeat();
        Until(static () => KrMissionManager.IsMissionActive, "the first mission begins by itself", 60);
    }

    /// <summary>Goes on in a career: accepts the mission, unless it begins by itself, and plays it.</summary>
    public void Continue(Journey career)
    {
        Join(career);
        if (Before.Length == 0) BeginACareer();
        CloseWhatCelebrates();
        if (!Mission)
        {
            ReturnRented();
            Equip();
            Accept(Id);
        }
        AwaitMission();
        Check(Mission!.metaData.missionID == Id, $"{Id} comes next, not {Mission.metaData.missionID}");
        PlayToTheEnd();
    }

    /// <summary>Until the next mission talks, or nothing comes for a while.</summary>
    private void CloseWhatCelebrates()
    {
        const float Calm = 6;
        for (double last = Clock.UnscaledNow; !Mission && Clock.UnscaledNow < last + Calm; Pass(0.5f))
        {
            if (!KrUIManager.ActiveWindow) continue;
            PressOkay();
            last = Clock.UnscaledNow;
        }
    }

    private void PlayToTheEnd()
    {
        int money = Company.PlayerMoney;
        double start = Clock.Now;
        string next = Mission!.metaData.nextMissionToStart;
        LookWhere();
        Work();
        SeeTheEnd(Id, money, start);
        if (next.Length == 0) return;
        CloseWhatCelebrates();
        Until(() => Mission && KrMissionManager.IsMissionActive && Mission.metaData.missionID == next, $"{next} follows", 20);
    }

    /// <summary>Most missions begin with a flight to their site.</summary>
    private void LookWhere()
    {
        const float Late = 1.5f;
        for (int i = 0; i < 60 && !KrAdministration.CinematicActive; i++) Step();
        if (!KrAdministration.CinematicActive) return;
        Pass(Late);
        Picture("0 where");
    }

    /// <summary>Finds the mission among the offers of the company's menu.</summary>
    private void Accept(string mission)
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
