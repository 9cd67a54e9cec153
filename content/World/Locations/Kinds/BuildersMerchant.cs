/*
 * Adds to the common shop a hall, a goods area, a fork lift to lend and the merchant's wares, so
 * that a concrete place names only itself, its ground and its sign.
 */
namespace Kr.Content.World;

/// <summary>Sells what houses are built from: orange, with racks and rows of pallets. It lends out a fork lift.</summary>
public abstract class BuildersMerchant : Shop
{
    public override KrLocationType Type => KrLocationType.BuildingMerchant;

    /// <summary>
    /// Ends 47 + 24 = 71 m in, so shallower ground would not hold it.
    /// </summary>
    public override Plot House => new(-32, Depth + 3.5f, 4, Depth + 24);

    public override Plot? Goods => new(-13, 27, -4, 41);

    public override KrMachine.MachineID LentMachine => KrMachine.MachineID.Ferrod_F80;

    public override Film Film => FilmOf(-8);

    public override Errand[] Errands =>
    [
        new(-15.8f, 32.4f, 7.6f, 26), new(8, 39, 29, 39.2f), new(-18, 44, -4, 46), new(12, 24.4f, 13.6f, 24.4f, 20),
        new(16, 24.6f, 14.8f, 24.5f, 16),
    ];

    public override Soundscape Sounds =>
        new("Sound/places/saw", ["Sound/places/planks", "Sound/places/radio_call", "Sound/places/beeper_far"], 0.3f);

    protected override void Dress(Dresser d)
    {
        // Lays the stands, the sign and the gate's markings, which the wares below only add to.
        base.Dress(d);
        d.Put("Pallets", 10, 26).Put("Sacks", 14.5f, 26).Put("Bricks", 16.4f, 26.1f).Put("Pallets", -27, 33, 90)
            .Put("OfferBoard", -14.5f, 24).Put("OfferBoard", 14.2f, 23.4f)
            .Put("GardenMarket", -24.2f, 41.5f);
    }
}
