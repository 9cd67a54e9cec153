/*
 * Leads a company through buying, renting, returning and repairing machines, and through the
 * refusals in between. Play first sets level, stage and money, fills the fleet to its limit to be
 * refused, and then sells all but the current machine to make room. The order matters: Repair
 * works on the truck from Buy, and GiveBack returns the loader from Rent. Requests end either in
 * Accept, which confirms the window, or in Refuse, which checks that money and fleet are
 * unchanged. The field newOnes carries what was marked new on the first visit to the dealer over
 * to the second.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// At the dealer, on the fleet's page and in the garage, by mouse and keys: a machine is bought, another rented and given back, a worn
/// one repaired. What can't be had is refused with a reason, and nothing changes.
/// </summary>
public sealed class TradesMachines : Journey
{
    /// <summary>
    /// Bought in Buy; Repair then wears it down, stores it and has it mended.
    /// </summary>
    private const KrMachine.MachineID Truck = KrMachine.MachineID.Velk_A40_ArticulatedTruck;

    /// <summary>
    /// Filled by AskWithTenOut on the first visit. Play compares it with NewOnes, which reads the
    /// page that is open at that moment.
    /// </summary>
    private KrMachine.MachineID[] newOnes = [];

    private static KrMachineManager Fleet => KrMachineManager.Instance;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    private static KrEconomyManager Economy => KrEconomyManager.Instance;

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeat();
        ReachLevel(10);
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO2;
        // The method takes a difference, not a balance: with 500,000 in hand, 2,500,000 is added
        // to reach 3,000,000.
        Company.AdjustPlayerMoney(3_000_000 - Company.PlayerMoney);
        DismissWindows();
        KrLocation trader = Trader.Open();
        AskWithTenOut(trader);
        // Has to come after the refusal for a full fleet and before Buy and Rent, which need room
        // for another machine.
        SellAllButOne();
        KrUIManager.ShowLocationMenu(trader);
        Arrive(ScreenType.VehicleTrader);
        Check(!NewOnes.Intersect(newOnes).Any(), "what was seen is not new any more");
        Pass(5); // the notice of an achievement goes away
        ChooseWithKeys();
        Buy();
        AskForALockedOne();
        AskWithoutMoney();
        Rent();
        ClickOn("Buy"); // the loader is still on the stage, and the button leads out to it
        GiveBack();
        Repair();
        LookAtOneOutside();
        QuitInTheHall();
    }

    /// <summary>The test track begins with nearly as many machines as may be out.</summary>
    private static void SellAllButOne()
    {
        // The loop runs over a copy, as selling takes machines out of the fleet meanwhile. The
        // current machine is spared.
        foreach (KrMachine.MachineData machine in Fleet.ActiveMachineDataCopy)
            if (machine != KrMachineManager.CurrentMachineData)
                Fleet.UnloadMachine(machine.machineID, MachineUnloadMode.Sell, out _, KrMachine.UnloadTime.Instant);
    }

    /// <summary>What the dealer's page calls new.</summary>
    private static KrMachine.MachineID[] NewOnes =>
        [.. from thumbnail in Scenes.FindAll<KrUIMachineThumbnail>() where thumbnail.IsNew select thumbnail.Item!.machineID];

    /// <summary>
    /// Spawns machines until the handler itself says that no more fit, so the limit isn't written
    /// down here. What is new has to be noted while the dealer's page is open, since NewOnes
    /// searches the thumbnails in the scene.
    /// </summary>
    private void AskWithTenOut(KrLocation trader)
    {
        while (Fleet.machineHandler.CanSpawnNewMachine(showMessage: false)) Spawn(NextForSale(), trader.center + new Vector3(0, 0, 40), 0);
        KrUIManager.ShowLocationMenu(trader);
        Arrive(ScreenType.VehicleTrader);
        newOnes = NewOnes;
        // Without this, an empty list would let Play's later comparison pass though nothing had
        // been compared.
        Check(newOnes.Length > 0, "the player sees machines that are new");
        Refuse("0-ten-out", "Buy");
        Tap(KeyCode.Escape);
        Until(() => KrAdministration.GameRunning, "the game goes on", 3);
    }

    /// <summary>
    /// Takes the first machine that the company neither owns nor rents, that isn't hidden and that
    /// has a template to spawn. One has to be left, as Array.Find's null isn't caught.
    /// </summary>
    private static KrMachine.MachineID NextForSale() => Array.Find(Fleet.AllMachineData,
        static machine => machine is { machineExistence: KrMachineExistence.None, isHidden: false }
            && Resources.Exists<Template>($"KrVehicles/{machine.machineID}"))!.machineID;

    private void ChooseWithKeys()
    {
        Tap(KeyCode.RightArrow);
        Pass(1);
        See("1-trader");
        ClickOn("Filter");
        Arrive(ScreenType.VehicleFilter);
        See("2-filter");
        ClickOn("TransportSoil");
        Arrive(ScreenType.VehicleTrader);
        Pass(1);
        See("3-filtered");
        ClickOn("Filter");
        Arrive(ScreenType.VehicleFilter);
        // Takes the filter off again. The later steps choose a wheel loader too, and would
        // otherwise search a list limited to TransportSoil.
        ClickOn("None");
        Arrive(ScreenType.VehicleTrader);
    }

    private void Buy()
    {
        ChooseMachine(Truck);
        int price = KrMoney.Round(Economy.GetMachinePrice(Truck));
        int before = Company.PlayerMoney;
        ClickOn("Buy");
        Pass(0.6f);
        See("4-buy");
        Accept();
        DismissWindows();
        Check(Fleet.GetMachineData(Truck).machineExistence == KrMachineExistence.Purchased, "the truck belongs to the company");
        // Serves only the message below, but a row for an achievement has to be in the current
        // sheet, as the result of Find is used unchecked.
        int bonus = Company.Data.CurrentSheet.Transactions.Find(row => row.TransactionItem == TransactionItem.Achievement)!.Value;
        // Not an exact match, because rewards may be paid during the purchase: at a price of
        // 200,000 and rewards of 5,000 the money falls by 195,000.
        Check(before - Company.PlayerMoney <= price,
            $"it cost {before - Company.PlayerMoney}, not more than {price}, with {bonus} of rewards");
    }

    private void Accept()
    {
        ClickAccept();
        Pass(0.8f);
    }

    private void AskForALockedOne()
    {
        // The same choice as in NextForSale, but still locked. Even at level 10 and EVO2 there has
        // to be such a machine, or the lookup ends in null.
        KrMachine.MachineData locked = Array.Find(Fleet.AllMachineData,
            static machine => machine is { machineExistence: KrMachineExistence.None, IsUnlocked: false, isHidden: false }
                && Resources.Exists<Template>($"KrVehicles/{machine.machineID}"))!;
        ChooseMachine(locked.machineID);
        Refuse("5-locked", "Buy");
    }

    private void AskWithoutMoney()
    {
        int money = Company.PlayerMoney;
        ChooseMachine(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        // Leaves exactly 100. As the refusal changes nothing, adding money - 100 afterwards
        // restores the old balance: 2,000,000 loses 1,999,900 and gets it back.
        Company.AdjustPlayerMoney(100 - money);
        Refuse("6-no-money", "Buy");
        Company.AdjustPlayerMoney(money - 100);
    }

    /// <summary>Something can't be had: a window says why, and the company is as it was.</summary>
    private void Refuse(string picture, string button)
    {
        // Both are read before the button is pressed. The number of machines would also show one
        // handed over without payment.
        int money = Company.PlayerMoney;
        int machines = Fleet.ActiveMachineData.Count;
        ClickOn(button);
        Pass(0.6f);
        Check(KrUIManager.ActiveWindow, "the player is told why not");
        See(picture);
        Tap(KeyCode.Escape);
        Pass(0.6f);
        Check(Company.PlayerMoney == money && Fleet.ActiveMachineData.Count == machines, "nothing has changed");
    }

    private void Rent()
    {
        ChooseMachine(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        int money = Company.PlayerMoney;
        ClickOn("Rent");
        Pass(0.6f);
        See("7-rent");
        Accept();
        DismissWindows();
        Check(Fleet.GetMachineData(KrMachine.MachineID.Ostrin_W50_WheelLoader).machineExistence == KrMachineExistence.Rented,
            "the loader is rented");
        // The money may rise through a reward, but it may not fall.
        Check(Company.PlayerMoney >= money, "renting costs nothing in advance");
    }

    private void GiveBack()
    {
        // Play's click on "Buy" has led out of the dealer's page, and the company's menu is opened
        // only once the game runs again.
        Until(() => KrAdministration.GameRunning, "the game goes on", 3);
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.Motorpool);
        Arrive(ScreenType.Motorpool);
        See("8-motor-pool");
        KrUICardMachine rented = KrUIManager.ActiveMenu!.Object.GetAllInChildren<KrUICardMachine>()
            .First(card => card.Item!.machineExistence == KrMachineExistence.Rented);
        // Built with the helper's colour format, because the card's text is compared as a whole,
        // markup included.
        string rent = KrUIHelper.GetMoneyString(KrMoney.Round(Economy.GetMachineRentalCosts(rented.Item!.machineID)),
            KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);
        Check(rented.Object.GetAllInChildren<Text>().Any(text => text.Content == rent), $"its card tells the rent, {rent}");
        Click(Middle(rented.Object.FindChild("Store")!.Get<KrUIButton>()!));
        Pass(0.6f);
        See("9-return");
        Accept();
        Check(Fleet.ActiveMachineData.TrueForAll(static machine => machine.machineExistence != KrMachineExistence.Rented),
            "the trader has his machine again");
    }

    private void Repair()
    {
        KrMachine.MachineData truck = Fleet.GetMachineData(Truck);
        // The fleet's own record is changed, and the same object is asked after the repair whether
        // its condition is 1.
        truck.machineCondition = 0.4f;
        // Only a machine that has been brought in can be repaired; LookAtOneOutside shows the
        // other case.
        Fleet.UnloadMachine(Truck, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
        ClickOn("hall_title");
        Until(() => KrAdministration.VehicleHallActive, "the hall is open", 3);
        Pass(2);
        See("10-hall");
        // Asked while the truck is still worn, since the costs belong to its present condition.
        int price = KrMoney.Round(Economy.GetMachineRepairCosts(Truck));
        int money = Company.PlayerMoney;
        Tap(KeyCode.Return);
        Pass(0.6f);
        Accept();
        Check(truck.machineCondition == 1 && money - Company.PlayerMoney == price, "the truck is as good as new, for its price");
        Tap(KeyCode.Escape);
        Arrive(ScreenType.Motorpool);
    }

    /// <summary>Its button says that it has to come in first. From the hall it isn't far to the dealer, and back.</summary>
    private void LookAtOneOutside()
    {
        KrMachine.MachineData machine = Fleet.ActiveMachineData.First(static machine => machine.ShowInMotorPool);
        machine.machineCondition = 0.4f;
        KrUIVehicleHallController hall = KrUIManager.Instance.vehicleHallController;
        // Opened directly for this machine, which is worn but still out in the world.
        hall.OpenVehicleHall(machine);
        Pass(2);
        See("11-outside");
        Check(hall.Object.GetAllInChildren<Text>().Any(static text => text.Content == KrText.hall_storeFirst.Translate()),
            "the button says why nothing is repaired");
        Tap(KeyCode.DownArrow);
        Tap(KeyCode.Return);
        Arrive(ScreenType.VehicleTrader);
        // The dealer was reached from the hall, so the first Escape leads back to the hall and
        // only the second to the motor pool.
        Tap(KeyCode.Escape);
        Until(static () => KrAdministration.VehicleHallActive, "the hall is open again", 3);
        Pass(1);
        Tap(KeyCode.Escape);
        Arrive(ScreenType.Motorpool);
    }

    /// <summary>The program is closed while the player looks at a machine: all that was bought is kept.</summary>
    private void QuitInTheHall()
    {
        ClickOn("hall_title");
        Until(() => KrAdministration.VehicleHallActive, "the hall is open", 3);
        string saved = KrProfileManager.GetActiveProfileDataPath();
        byte[] before = File.ReadAllBytes(saved);
        // A change of 1 makes the new file differ from the old one. With nothing changed, equal
        // bytes wouldn't tell whether it was written.
        Company.AdjustPlayerMoney(1);
        ((IQuitHook)KrAdministration.Instance).OnQuit();
        Check(!before.AsSpan().SequenceEqual(File.ReadAllBytes(saved)), "the company is saved");
    }
}
