using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>Whoever likes the machine that he has rented can keep it: one question gives it back and buys it.</summary>
internal static class RentedMachine
{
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
