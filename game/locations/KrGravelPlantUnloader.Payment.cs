using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// What is delivered is charged at once for the whole load.
public partial class KrGravelPlantUnloader
{
    public float waitBeforePayTime = 3;

    /// <summary>Cubic metres that are not charged yet.</summary>
    private float deliveredVolume;
    private float payCooldown;
    private Routine? payTimer;

    private static KrEconomyManager Economy => KrEconomyManager.Instance;

    /// <summary>The price of all that was delivered and isn't charged yet.</summary>
    internal static int AmountDue
    {
        get
        {
            float due = 0;
            foreach (KrGravelPlantUnloader unloader in allUnloaders)
                if (unloader.deliveredVolume > 0) due += Economy.GetBulkCargoCost(unloader.deliveredVolume, unloader.suppliedMaterial);
            return KrMoney.Round(due);
        }
    }

    /// <summary>Whoever opens a menu sees there what he really has.</summary>
    private void OnGamePaused(KrGamePausedArgs args)
    {
        if (args.gamePaused) Settle();
    }

    /// <summary>A lesson gets its material for nothing, also if it ends before the rest is charged.</summary>
    private void Deliver(float volume)
    {
        lastUnload = Clock.Now;
        if (KrMissionManager.IsOfRunningLesson(activeMachine)) return;
        deliveredVolume += volume;
        payCooldown = waitBeforePayTime;
        payTimer ??= StartRoutine(PayTimer());
    }

    /// <summary>Whoever has next to nothing is told the price and the way to a loan.</summary>
    private bool CanPayForSome()
    {
        const float Least = 0.5f; // cubic metres
        return KrMissionManager.IsOfRunningLesson(activeMachine)
            || KrEconomyManager.CanPay((int)Economy.GetBulkCargoCost(Least, suppliedMaterial));
    }

    /// <summary>Ends the flow before it costs more than the player has.</summary>
    private bool CanPayForMore()
    {
        if (KrMissionManager.IsOfRunningLesson(activeMachine)) return true;
        int price = (int)Economy.GetBulkCargoCost(deliveredVolume + vertexVolume, suppliedMaterial);
        if (price <= KrProfileManager.ActiveProfile.PlayerMoney) return true;
        End(KrText.Bank_Loan_InsufficientMoney);
        return false;
    }

    private IEnumerator PayTimer()
    {
        payCooldown = waitBeforePayTime;
        while (payCooldown > 0)
        {
            payCooldown -= Clock.Delta;
            yield return null;
        }
        payTimer = null;
        ChargeMoney();
    }

    protected override void Settle()
    {
        if (deliveredVolume > 0) ChargeMoney();
    }

    public void ChargeMoney()
    {
        int price = KrMoney.Round(Economy.GetBulkCargoCost(deliveredVolume, suppliedMaterial));
        KrMissionManager.Gifts?.NoteBought(activeMachine, deliveredVolume);
        deliveredVolume = 0;
        activeMachine = KrMachine.MachineID.Undefined;
        if (price <= 0) return;
        string money = KrUIHelper.GetMoneyString(price, KrUIHelper.KrColorFormat.Negative, unsigned: false, showCurrencySymbol: true);
        KrUIWindowController.ShowMessageWindow(KrText.gravelPitPayment.Translate(money, KrTextManager.GetTranslation(suppliedMaterial)), 3);
        KrProfileManager.ActiveProfile.Spend(TransactionItem.MaterialPurchase, price, KrAnalytics.MoneySpentCategory.BulkCargo);
    }
}
