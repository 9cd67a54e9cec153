using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// Entries that cost or bring money, or take the machine away. Nothing happens before the player has agreed.
public partial class KrMachineContextMenu
{
    private const float AlmostFull = 0.95f;

    /// <summary>On the ring.</summary>
    private const int LoadPlace = 5;

    private KrBulkCargoComponent[] bulkCargoComponents = [];

    /// <summary>Joins several beds into one load.</summary>
    private KrBulkCargoWrapperComponent? bulkCargoWrapperComponent;
    private KrConcreteGathererComponent? concreteGathererComponent;

    /// <summary>To sell the load of a bed, and to fill it with hot asphalt.</summary>
    private Item? bulkCargoComponentItem, bulkCargoComponentItem2;
    private Item? bulkCargoWrapperComponentItem, concreteGathererComponentItem;

    private void FindLoadParts()
    {
        bulkCargoComponents = Parts<KrBulkCargoComponent>();
        if (bulkCargoComponents.Length > 0) bulkCargoWrapperComponent = Part<KrBulkCargoWrapperComponent>();
        concreteGathererComponent = machine.concreteGatherer;
    }

    private void OfferHelpWithLoad()
    {
        if (bulkCargoWrapperComponent)
        {
            float room = bulkCargoWrapperComponent.MaxFillAmount * bulkCargoWrapperComponent.bulkComponents.Length;
            OfferToFill(ref bulkCargoWrapperComponentItem, Function.Machine_FillBulkCargo, ContextMenuItemFillBulkCargoWrapper,
                bulkCargoWrapperComponent.CurrentFillAmount < room);
        }
        else if (bulkCargoComponents.Length > 0) OfferHelpWithBed(bulkCargoComponents[0]);
        // While a pump with a drum of its own works, its boom is folded from there.
        bool isAtWork = machine.currentMachineState != KrMachineState.Drive;
        if (concreteGathererComponent && (!isAtWork || !IsTaken(LoadPlace)))
            OfferToFill(ref concreteGathererComponentItem, Function.Machine_FillConcreteGatherer, ContextMenuItemFillConcreteGatherer);
    }

    private void OfferHelpWithBed(KrBulkCargoComponent bed)
    {
        bool isForAsphalt = bed.canLoadMaterials is [GroundType.ASPHALT_HOT_CARGO, _] or [_, GroundType.ASPHALT_OLD_CARGO];
        if (isForAsphalt && (!bed.InUse || bed.ContainedMaterial == GroundType.ASPHALT_HOT_CARGO))
            OfferToFill(ref bulkCargoComponentItem2, Function.Machine_FillBulkCargo, FillWithAsphalt, bed.FillState < 1);
        // The crane behind a truck's cab is folded from there, unless the bed has something to sell.
        else if (bed.InUse || !IsTaken(LoadPlace))
            Offer(bulkCargoComponentItem ??= Entry(LoadPlace, KrSprite.x50_Icons_EmptyBulk, KrText.EmptyMachine,
                Function.Machine_SellBulkCargo, ContextmenuItemSellBulkCargo),
                bed.FillState > 0 && !IsExplainedNow, IsExplainedNow ? KrText.Message_NoBulkRefundInTutorial : KrText.ring_bedEmpty);
    }

    private void OfferToFill(ref Item? item, Function function, Action fill, bool hasRoom = true) =>
        Offer(item ??= Entry(LoadPlace, KrSprite.x50_Icons_FillMachine, KrText.fillMachine, function, fill), hasRoom, KrText.dumperFull);

    private void FillWithAsphalt() => ContextmenuItemFillBulkCargo(GroundType.ASPHALT_HOT_CARGO);

    private bool IsExplainedNow => KrMissionManager.IsOfRunningLesson(machine.data.machineID);

    private static void Ask(KrText header, string text, Action accept, KrText yes, KrText no) =>
        KrUIWindowController.ShowConfirmWindow(header.Translate(), text, accept, null, yes.Translate(), no.Translate());

    /// <summary>A rented machine goes back to its owner.</summary>
    public void ContextMenuItemStoreMachine()
    {
        if (IsRented) RentedMachine.AskToGiveBack(machine.data, () => Unload(MachineUnloadMode.Restitute));
        else
            Ask(KrText.storeMachineHeader, KrText.storeMachineText.Translate() + KrMachineLoad.TellValue(machine.data),
                () => Unload(MachineUnloadMode.Store), KrText.yes, KrText.no);
    }

    public void ContextmenuItemSellBulkCargo()
    {
        if (bulkCargoComponents.Length != 1)
        {
            Log.Error("More than 1 BulkCargoComponent detected!!!");
            return;
        }
        if (IsExplainedNow)
        {
            KrUIWindowController.ShowMessageWindow(KrText.Message_NoBulkRefundInTutorial, 2);
            return;
        }
        KrBulkCargoComponent bed = bulkCargoComponents[0];
        float volume = KrMachineLoad.VolumeOf(machine);
        if (volume <= 0) return;
        int revenue = KrMachineLoad.ValueOf(machine);
        string text = KrText.SellBulkConfirm_Description.Translate(
            Written.Number(volume, "N0"), KrTextManager.GetTranslation(bed.ContainedMaterial),
            MoneyText.Earned(revenue));
        Ask(KrText.SellBulkConfirm_Header, text, () =>
        {
            if (KrMachineLoad.ValueOf(machine) != revenue) return; // it was sold meanwhile, or something else lies in it
            KrProfileManager.ActiveProfile.Book(TransactionItem.MaterialSale, revenue);
            bed.ClearCargo(refreshFillstate: true);
        }, KrText.confirm, KrText.cancel);
    }

    public void ContextmenuItemFillBulkCargo(GroundType fillType)
    {
        KrBulkCargoComponent bed = bulkCargoComponents[0];
        float room = (1 - bed.FillState) * bed.MaxFillAmount * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        BuyFill(room, fillType, "F2", bed);
    }

    public void ContextMenuItemFillBulkCargoWrapper()
    {
        KrBulkCargoWrapperComponent beds = bulkCargoWrapperComponent!;
        float capacity = beds.MaxFillAmount * beds.bulkComponents.Length * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        BuyFill((1 - beds.FillState) * capacity, GroundType.ASPHALT_HOT_CARGO, "F2", beds);
    }

    public void ContextMenuItemFillConcreteGatherer()
    {
        KrConcreteGathererComponent drum = concreteGathererComponent!;
        if (drum.FillState <= AlmostFull)
            BuyFill((1 - drum.FillState) * drum.MaxFillAmount, GroundType.CONCRETE, "F0", drum);
    }

    private void BuyFill(float volume, GroundType material, string format, IKrFillState holder)
    {
        float asked = holder.FillState;
        int cost = KrMoney.Round(KrEconomyManager.Instance.GetBulkCargoCost(volume, material));
        if (!KrEconomyManager.CanPay(cost)) return;
        if (volume <= 0) return;
        string text = KrText.AutofillBulkConfirm_Description.Translate(
            Written.Number(volume, format), KrTextManager.GetTranslation(material), MoneyText.Paid(cost));
        Ask(KrText.AutofillBulkConfirm_Header, text, () =>
        {
            if (holder.FillState != asked || !KrEconomyManager.CanPay(cost)) return; // another machine may have been filled since
            KrProfileManager.ActiveProfile.Spend(TransactionItem.MaterialPurchase, cost, KrAnalytics.MoneySpentCategory.BulkCargo);
            KrMissionManager.Gifts?.NoteBought(machine.data.machineID, volume);
            holder.FillState = 1;
        }, KrText.confirm, KrText.cancel);
    }
}
