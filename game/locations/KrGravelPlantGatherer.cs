using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr;

/// <summary>The tip of a gravel plant, which buys loose material. It pays when no more has come for some seconds.</summary>
public partial class KrGravelPlantGatherer : KrGravelPlantArea
{
    public float waitBeforePayoutTime = 3;

    private float unloadedAmount;

    /// <summary>Without what a mission had lent the player.</summary>
    private float amountToPay;
    private double payoutTime = double.MaxValue;
    private KrMachine.MachineID bulkProvider;

    /// <summary>What it has taken since it last paid; NONE if nothing.</summary>
    public GroundType UnloadMaterial { get; private set; }

    /// <summary>Takes cubic metres from a machine.</summary>
    public void AddVolume(float amount, GroundType type, KrMachine.MachineID origin)
    {
        bulkProvider = origin;
        unloadedAmount += amount;
        amountToPay += KrMissionManager.Gifts?.OwnPartOf(origin, amount) ?? amount;
        UnloadMaterial = type;
        payoutTime = Clock.Now + waitBeforePayoutTime;
        RegisterForUpdate(KrLocationManager.Instance);
    }

    public override void OnUpdate()
    {
        if (Clock.Now <= payoutTime || unloadedAmount <= 0) return;
        UnregisterFromUpdate();
        PayOut();
    }

    /// <summary>What a lesson or another mission has lent out is not bought back.</summary>
    public void PayOut()
    {
        if (KrMissionManager.IsOfRunningLesson(bulkProvider) || amountToPay <= 0)
            KrUIWindowController.ShowMessageWindow(KrText.Message_NoBulkRefundInTutorial, 2);
        else Pay(KrMoney.Round(KrEconomyManager.Instance.GetBulkCargoReturnRevenue(amountToPay, UnloadMaterial)));
        Forget();
    }

    private static void Pay(int amount)
    {
        string money = KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Auto, unsigned: false, showCurrencySymbol: true);
        KrUIWindowController.ShowMessageWindow(KrText.bulkSaleCompleted.Translate(money), 4);
        KrProfileManager.ActiveProfile.Book(TransactionItem.MaterialSale, amount);
    }

    private void Forget()
    {
        UnloadMaterial = GroundType.NONE;
        unloadedAmount = amountToPay = 0;
        payoutTime = double.MaxValue;
        bulkProvider = KrMachine.MachineID.Undefined;
    }

    /// <summary>Whoever comes next begins anew; the one before is paid first.</summary>
    public override void OnMachineLocationToggle(KrMachineLocationToggleArgs args)
    {
        if (IsHere(args.location) && args.value && unloadedAmount > 0) PayOut();
        base.OnMachineLocationToggle(args);
        // Whoever tips and drives off at once is paid too.
        if (unloadedAmount > 0) RegisterForUpdate(KrLocationManager.Instance);
    }

    protected override void Settle()
    {
        if (unloadedAmount > 0) PayOut();
    }

    public override void Reset()
    {
        UnregisterFromUpdate();
        Settle();
        Forget();
    }
}
