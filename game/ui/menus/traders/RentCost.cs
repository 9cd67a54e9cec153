using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>What a player has to know before he rents a machine that he could buy.</summary>
internal static class RentCost
{
    private const float Hour = 3600, Minute = 60;

    /// <summary>Months are longer or shorter, as the player has chosen.</summary>
    public static string HourOf(KrMachine.MachineData machine)
    {
        KrEconomyManager economy = KrEconomyManager.Instance;
        return MoneyText.Plain(economy.GetMachineRentalCosts(machine.machineID) * Hour / economy.CycleLength);
    }

    /// <summary>Whoever needs it for longer had better buy it.</summary>
    public static int MinutesWorthwhile(KrMachine.MachineData machine) =>
        (int)MathF.Ceiling(KrEconomyManager.Instance.GetTimeUntilBuyingPays(machine.machineID) / Minute);
}
