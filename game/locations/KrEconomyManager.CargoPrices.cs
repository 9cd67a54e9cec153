namespace Kr;

// Some goods are on offer, others every ten minutes.
public partial class KrEconomyManager
{
    /// <summary>Seconds between two changes of the offers.</summary>
    public int cargoUpdateIntervalLength = 600;

    private float cargoUpdateTimer;

    /// <summary>Ends all offers and draws new ones.</summary>
    public void CalculateCargoPriceChanges() { }
}
