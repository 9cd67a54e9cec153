using Kr.Localization;

namespace Kr.UI;

/// <summary>What the vehicle trader has to offer, and what he would pay for the company's own machines.</summary>
public sealed class KrUILocationScreenVehicleTrader : KrUICompanyScreenMotorpool
{
    protected override int FirstPage => TRADER;

    protected override KrText Title => KrText.VehicleTrader;
}
