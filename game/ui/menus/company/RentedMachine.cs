using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>What the player is asked before a rented machine goes back, or becomes his.</summary>
internal static class RentedMachine
{
    /// <summary>Names the rent. It must still be there when he agrees: other questions may have waited before this one.</summary>
    public static void AskToGiveBack(KrMachine.MachineData machine, Action giveBack)
    {
        if (!CanPayRent()) return;
        string rent = MoneyText.Paid(KrEconomyManager.Instance.GetRentDue(machine.machineID));
        string text = KrText.vehicleTrader_restituteConfirmDescription.Translate(KrTextManager.GetTranslation(machine.machineID), rent);
        KrUIWindowController.ShowConfirmWindow(
            KrText.vehicleTrader_restituteConfirmHeader.Translate(), text + KrMachineLoad.TellValue(machine), () =>
            {
                if (CanPayRent()) giveBack();
            }, null, KrText.yes.Translate(), KrText.no.Translate());

        bool CanPayRent() => KrEconomyManager.CanPay(KrEconomyManager.Instance.GetRentDue(machine.machineID));
    }

    /// <summary>Whoever likes the machine can keep it: one question gives it back and buys it.</summary>
    public static void AskToBuy(KrMachine.MachineData machine, Action bought)
    {
        KrEconomyManager economy = KrEconomyManager.Instance;
        int price = economy.GetMachineOffer(machine.machineID), rent = economy.GetRentDue(machine.machineID);
        if (!KrEconomyManager.CanPay(price + rent)) return;
        KrUIWindowController.ShowConfirmWindow(KrText.fleet_buyHeader.Translate(),
            KrText.fleet_buyRentedText.Translate(
                KrUIHelper.GetColoredMachineName(machine.machineID), MoneyText.Paid(price), MoneyText.Paid(rent)), () =>
            {
                if (!KrMachineManager.Instance.BuyRentedVehicle(machine.machineID, KrEconomyManager.OfferFactor)) return;
                if (KrFirebase.VehicleDiscountEnabled) KrFirebase.VehicleDiscountEnabled = false;
                bought();
            }, null, KrText.fleet_buy.Translate(), KrText.cancel.Translate());
    }
}
