/*
 * Buys building material at a merchant's, sells part of it again and visits a steel factory, by
 * keys, mouse and gamepad. Play's steps build on one another: BuyForTheWarehouse leaves two pieces
 * in stock, and SellAgain counts on exactly those two. What a deal should cost or bring is worked
 * out from the economy manager and compared with the change in PlayerMoney. Card is looked up in
 * the active menu, so the same helper serves the merchant, the warehouse and the factory.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>Building material is bought, found in the warehouse and sold again. The money changes by exactly what the cards say.</summary>
public sealed class TradesCargo : Journey
{
    private static KrProfile Company => KrProfileManager.ActiveProfile;

    private static KrCargoManager Cargo => KrCargoManager.Instance;

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    /// <summary>
    /// Searched anew at each use, so it follows a change of menu. A menu with a cargo card has to
    /// be open, as neither lookup is checked for null.
    /// </summary>
    private static KrUICardCargo Card => KrUIManager.ActiveMenu!.Object.GetInChildren<KrUICardCargo>()!;

    protected override void Play()
    {
        TakeTheSeat();
        KrUIManager.ShowLocationMenu(OpenMerchant());
        Arrive(ScreenType.BuildingMerchant);
        See("1-merchant");
        BuyForTheWarehouse();
        AskForTheSite();
        AskWhatToLearn();
        // Leaves the merchant's page, as SellAgain opens the company's menu from the running game.
        Tap(KeyCode.Escape);
        Until(() => KrAdministration.GameRunning, "the game goes on", 3);
        SellAgain();
        LookAtSteel();
    }

    internal static KrLocation OpenMerchant() => OpenSeller("BuildingMerchantEVO1", KrLocationType.BuildingMerchant);

    /// <summary>
    /// The place lies 60 along Z from the current machine, and the bounds make a rectangle of 60 by
    /// 40 around it.
    /// </summary>
    private static KrLocation OpenSeller(string uid, KrLocationType type)
    {
        Vector3 place = KrMachineManager.CurrentMachine!.GetPosition() + new Vector3(0, 0, 60);
        return KrLocationManager.RegisterLocation(new KrLocation
        {
            uid = uid, type = type, center = place, checkRadius = 60,
            evoStage = KrEVOStage.EVO1,
            bounds = [place + new Vector3(-30, 0, -20), place + new Vector3(-30, 0, 20), place + new Vector3(30, 0, 20),
                place + new Vector3(30, 0, -20)],
        })!;
    }

    /// <summary>
    /// By gamepad. The factory has nothing for a new company. In the next region A opens a card, B closes it, and B leaves the factory.
    /// </summary>
    private void LookAtSteel()
    {
        // SellAgain leaves the company's menu open. The factory's page is to open from the running
        // game.
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Until(() => KrAdministration.GameRunning, "the game goes on", 3);
        int pad = PlugInPad();
        // A is pressed while no menu is open, so it can't choose anything on the factory's page.
        Hold(Gamepads.Code(pad, 0), 0.05f);
        KrLocation factory = OpenSeller("SteelFactoryEVO1", KrLocationType.SteelFactory);
        KrUIManager.ShowLocationMenu(factory);
        Arrive(ScreenType.SteelFactory);
        See("6-no-steel");
        Hold(Gamepads.Code(pad, 1), 0.05f);
        Until(() => KrAdministration.GameRunning, "B leaves the factory", 3);
        // Only the unlocked stage differs between the two visits to the same location, so the card
        // that can now be opened is due to it.
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO2;
        KrUIManager.ShowLocationMenu(factory);
        Arrive(ScreenType.SteelFactory);
        Card.Button.Select();
        Hold(Gamepads.Code(pad, 0), 0.05f);
        Pass(0.4f);
        Check(Card.IsPanelOpen, "A opens the card");
        See("7-steel-options");
        Hold(Gamepads.Code(pad, 1), 0.05f);
        Pass(0.4f);
        Check(!Card.IsPanelOpen, "B closes it");
        Hold(Gamepads.Code(pad, 1), 0.05f);
        Until(() => KrAdministration.GameRunning, "B leaves the factory", 3);
    }

    /// <summary>With keys: the card opens, one piece more, and the first way leads to the warehouse.</summary>
    private void BuyForTheWarehouse()
    {
        KrUICardCargo card = Card;
        string kind = card.Item!.id;
        card.Button.Select();
        Tap(KeyCode.Return);
        Pass(0.3f);
        Check(card.IsPanelOpen, "the card offers what can be done");
        Tap(KeyCode.RightArrow);
        See("2-options");
        int money = Company.PlayerMoney;
        KrEconomyManager economy = KrEconomyManager.Instance;
        // Goods and delivery are rounded one by one and then added. If rounding goes to the
        // nearest whole, 10.4 and 5.4 make 15, while their sum of 15.8 would make 16.
        int price = KrMoney.Round(economy.GetTotalCargoPrice(kind, 2))
            + KrMoney.Round(economy.GetCargoDeliveryCosts(kind, 2, KrCargoManager.BuyCargoOption.ToStorage, toGo: false));
        Tap(KeyCode.DownArrow);
        Tap(KeyCode.Return);
        Pass(0.5f);
        Check(Cargo.GetStoredCargoAmount(kind) == 2, "two pieces are in the warehouse");
        Check(money - Company.PlayerMoney == price, $"they cost {price}, not {money - Company.PlayerMoney}");
    }

    /// <summary>Nothing is delivered to a site while no mission runs.</summary>
    private void AskForTheSite()
    {
        int money = Company.PlayerMoney;
        // The submit goes straight to the card, without key or pointer, and opens the panel in
        // which "Way 4" is clicked.
        Card.ReveiveSubmit(new UiEvent());
        Pass(0.3f);
        ClickOn("Way 4");
        Pass(0.5f);
        See("3-no-site");
        Check(Company.PlayerMoney == money, "nothing was paid");
    }

    /// <summary>Whoever has to learn something first is led to the skill, and from there back to the shop.</summary>
    private void AskWhatToLearn()
    {
        // No card is opened here: "Way 3" has to be on the screen still, as AskForTheSite left it.
        ClickOn("Way 3");
        Arrive(ScreenType.ProfileSkills);
        See("3-skill");
        Tap(KeyCode.Escape);
        Arrive(ScreenType.BuildingMerchant);
        Pass(0.5f);
    }

    private void SellAgain()
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.Warehouse);
        Arrive(ScreenType.Warehouse);
        See("4-warehouse");
        string kind = Card.Item!.id;
        int money = Company.PlayerMoney;
        // Taken once, before the first click, so that the second hits the same spot even though
        // the card has opened in between.
        Vector2 takeOut = Middle(Control("Open"));
        Click(takeOut);
        Pass(0.3f);
        Click(takeOut);
        Pass(0.3f);
        Check(!Card.IsPanelOpen, "a double click opens the card and closes it: \"Sell\" isn't below the pointer");
        Click(Middle(Card.Button) - new Vector2(0, 10));
        Pass(0.3f);
        var amount = (Stepper)Control("Amount");
        // Four presses are more than the stock of two allows, so the stepper has to stop at 2. One
        // press to the left then leaves 1, the amount that is sold.
        for (int i = 0; i < 4; i++) Tap(KeyCode.RightArrow);
        Check(amount.Label.Content == "2", $"no more pieces can be chosen than the two in stock, not {amount.Label.Content}");
        Tap(KeyCode.LeftArrow);
        ClickOn("Way 4");
        Pass(0.6f);
        See("5-sell");
        ClickAccept();
        Pass(0.8f);
        int value = KrMoney.Round(KrEconomyManager.Instance.GetCargoResellingValue(kind));
        Check(Cargo.GetStoredCargoAmount(kind) == 1 && Company.PlayerMoney - money == value, "one piece is sold for what the card said");
    }
}
