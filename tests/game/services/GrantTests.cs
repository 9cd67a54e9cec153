/*
 * Tests what reaches a company from outside the game: purchases, support refunds, presents in push
 * messages and remote economy values. Each test starts with a saved company of exactly 1000 coins
 * and a TestStore in place of the real one, so every later balance can be reckoned from 1000.
 * Reload plays a killed game by going back to the last save, and StartGame fires the event after
 * which open grants are paid out. Dispose puts the former store back, as KrBilling is static and
 * shared with other tests.
 */
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

/// <summary>What a company gets from outside arrives once, whatever happens in between.</summary>
public sealed class GrantTests : ServiceFixture
{
    private readonly IKrStore storeBefore = KrBilling.Store;
    private readonly TestStore store;

    public GrantTests()
    {
        // Billing has to end before its store is exchanged, and is prepared again with the new
        // one.
        KrBilling.EndBilling();
        KrBilling.Store = store = new TestStore(Path.Combine(Folders.Persistent, "Store.txt"));
        KrBilling.PrepareBilling();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        Profile.AdjustPlayerMoney(1000 - Profile.PlayerMoney);
        // Saved at once, because Reload must find the 1000 coins.
        Assert.True(KrSerializableObjectManager.SerializeProfile());
    }

    public override void Dispose()
    {
        KrBilling.EndBilling();
        KrBilling.Store = storeBefore;
        base.Dispose();
    }

    [Fact]
    public void A_coin_pack_pays_once_also_when_the_game_is_killed()
    {
        KrBilling.BuyItem(KrBilling.IAPPackages[1].Product);
        // A declined question must neither pay nor leave a purchase open.
        Question.actionCancel!();
        Assert.Equal(1000, Profile.PlayerMoney);

        KrBilling.BuyItem(KrBilling.IAPPackages[1].Product);
        Question.actionAccept!();
        // The pack is worth 250,000, on top of the 1000 from the start.
        Assert.Equal(251_000, Profile.PlayerMoney);

        Reload(); // killed before the game was saved
        Assert.Equal(1000, Profile.PlayerMoney);
        // The purchase was never finished in the store, so the start of the game pays it again
        // into the reloaded company.
        StartGame();
        Assert.Equal(251_000, Profile.PlayerMoney);

        // Now the money is in the save. The two starts that follow must recognize the purchase as
        // paid and only finish it.
        KrSerializableObjectManager.SerializeProfile();
        Reload(); // killed before the store heard of it
        StartGame();
        StartGame();
        Assert.Equal(251_000, Profile.PlayerMoney);
        Assert.Empty(store.Unfinished);
    }

    [Fact]
    public void Players_are_asked_for_a_rating_only_where_they_can_give_it()
    {
        IDesktop before = Desktop.Current;
        var desktop = new Browser();
        Desktop.Current = desktop;
        try
        {
            KrUINotificationManager reminders = IdleManager.Add<KrUINotificationManager>();
            KrAdministration.Instance.RegisterRateNotification();
            // As long as no store page is configured, there is nowhere to rate and no reminder is
            // added.
            Assert.Equal(0, reminders.ReminderCount);
            Configure("[store]", "page=https://example.org/groundwork");
            KrAdministration.Instance.RegisterRateNotification();
            Assert.Equal(1, reminders.ReminderCount);
            KrAdministration.Instance.ShowRateAppDialog();
            Question.actionAccept!();
            Assert.Equal("https://example.org/groundwork", desktop.opened);
        }
        finally { Desktop.Current = before; }
    }

    /// <summary>
    /// Notes the address instead of opening it, so the test can see where the player would have
    /// been sent.
    /// </summary>
    private sealed class Browser : IDesktop
    {
        public string opened = "";

        public int Ask(string title, string text, IReadOnlyList<string> buttons) => -1;

        public bool Open(Uri address)
        {
            opened = address.AbsoluteUri;
            return true;
        }
    }

    /// <summary>
    /// Only the first two records pay, 1000 + 500. The others are redeemed already, belong to
    /// another code, are empty or are no JSON. In the second, the number 42 has to match the typed
    /// code 000042.
    /// </summary>
    [Theory]
    [InlineData("""{"id":4,"tan":123456,"money":500,"experience":20,"redeemed":0}""", 1500)]
    [InlineData("""{"id":4,"tan":42,"money":500}""", 1500, "000042")]
    [InlineData("""{"id":4,"tan":123456,"money":500,"redeemed":1}""", 1000)]
    [InlineData("""{"id":4,"tan":654321,"money":500}""", 1000)]
    [InlineData("""{}""", 1000)]
    [InlineData("<html>Sorry</html>", 1000)]
    public void A_support_code_is_worth_what_its_own_record_says(string answer, int money, string code = "123456")
    {
        using var server = new LoopbackServer((_, _) => (200, answer));
        Configure("[support]", "refund=" + server.Address);

        // Five digits are too few for a code; the single request checked below shows that the
        // server wasn't asked.
        KrAdministration.Instance.RefundByTan("12345");
        KrAdministration.Instance.RefundByTan(code);
        Await(() => Windows.OfType<KrUIMessageWindow.KrUIMessageWindowData>().Any());

        Assert.Equal(money, Profile.PlayerMoney);
        Assert.Equal([("/", "&tan=" + code)], server.Requests);
    }

    [Fact]
    public void A_message_brings_presents_that_are_taken_once()
    {
        string inbox = Directory.CreateDirectory(Path.Combine(Folders.Persistent, "inbox")).FullName;
        KrAnalytics.IsAllowed = true;
        new FolderPushService(inbox).Start(KrFirebase.OnTokenReceived, KrFirebase.OnMessageReceived);
        // A value that is no number brings no coins, while a key without any value is enough to
        // switch the discount on.
        File.WriteAllLines(Path.Combine(inbox, "1.txt"), ["iap_extra_coins=0.25", "bonus_coins=abc", "vehicle_discount"]);
        // Spaces around the key don't matter: these are the 5000 coins that arrive later.
        File.WriteAllLines(Path.Combine(inbox, "2.txt"), [" bonus_coins =5000"]);
        string notes = Path.Combine(inbox, "0.txt");
        File.WriteAllLines(notes, ["Dear diary,", "money=none"]);
        string locked = Path.Combine(inbox, "00.txt");
        KrFirebase.RegisterGameEvents();
        // Holds a file that nobody else can open while the others are read, so one unreadable
        // message must not stop the rest.
        using (new FileStream(locked, FileMode.Create, FileAccess.Write, FileShare.None)) Await(() => KrFirebase.BonusCoinsEnabled);
        File.Delete(locked);
        KrAnalytics.IsAllowed = false;
        // Messages that were understood are deleted; a text without any known key stays where it
        // is.
        Assert.Equal([notes], Directory.GetFiles(inbox)); // of another program
        Assert.True(KrFirebase.VehicleDiscountEnabled);
        Assert.Equal(125_000, KrBilling.MoneyOf(KrBilling.IAPPackages[0]));

        KrAdministration.CurrentState = KrAdministration.State.Game;
        // Two starts lead to two windows. Both get accepted, yet the 5000 coins may come only
        // once: 1000 + 5000 = 6000.
        StartGame();
        StartGame();
        Await(() => Windows.Count == 2);
        // Goes through a copy, as an accepted window may change the list.
        foreach (KrUIWindowData window in Windows.ToArray()) ((KrUIConfirmWindow.KrUIConfirmWindowData)window).actionAccept!();

        Assert.Equal(6000, Profile.PlayerMoney);
        KrBilling.BuyItem(KrBilling.IAPPackages[0].Product);
        Question.actionAccept!();
        // 6000 plus the raised pack of 125,000. Revenue counts only what came in, 5000 + 125,000,
        // without the 1000 from the start.
        Assert.Equal(131_000, Profile.PlayerMoney);
        Assert.Equal(130_000, Profile.Data.CurrentSheet.TotalRevenueAmount);
        Assert.False(KrFirebase.BonusCoinsEnabled);
    }

    [Fact]
    public void A_remote_value_changes_what_deliveries_cost()
    {
        // One usable value among four bad ones: a word, a negative number and two far too large.
        // Only the 2.5 may come through as sent.
        string text = """
            {"Economy_MaterialDelivery": 2.5, "Economy_LoanInterestRate": "much", "Economy_MachineMaintenance": -100,
            "Economy_MachineValueLossDistance": 1e30, "Economy_HomebaseBaseMaintaining": 2000000000}
            """;
        using var server = new LoopbackServer((_, _) => (200, text));
        Configure("[livevalues]", "url=" + server.Address);
        KrEconomyManager economy = KrEconomyManager.Instance;
        // Runs the first step of the coroutine by hand, which is enough to set the values.
        economy.Init().MoveNext();
        Assert.Equal(1, economy.efMaterialDelivery);

        KrLiveValues.Initialize();
        Await(() => economy.efMaterialDelivery != 1);

        Assert.Equal((2.5f, 1.04f), (economy.efMaterialDelivery, economy.efLoanInterestRate));
        Assert.Equal((1, 0.01f, 25_000),
            (economy.efMachineMaintenance, economy.efMachineValueLossDistance, economy.efHomebaseBaseMaintaining));
        // Starts the live values again without an address, so that they don't stay tied to this
        // server.
        Configure();
        KrLiveValues.Initialize();
    }

    /// <summary>
    /// The newest window; the cast fails the test if it is no question.
    /// </summary>
    private KrUIConfirmWindow.KrUIConfirmWindowData Question => (KrUIConfirmWindow.KrUIConfirmWindowData)Windows[^1];

    private static void StartGame() => KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
}
