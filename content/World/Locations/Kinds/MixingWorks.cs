using Kr.Content.World.Buildings;

namespace Kr.Content.World;

/// <summary>
/// Sells loose material from chutes that a whole road train can drive through, and buys it back in a bay. At least 125 by 75 m.
/// </summary>
public abstract class MixingWorks : Place
{
    /// <summary>How deep below the mouth of a chute the first grains appear.</summary>
    private const float BelowMouth = 0.15f;

    public override KrLocationType Type => KrLocationType.GravelPlant;

    public override Cover Cover => Cover.Gravel;

    /// <summary>Middle of the row of bins.</summary>
    protected virtual Vector2 Bins => new(-24, 38);

    protected abstract string Firm { get; }

    public override Plot House => new(Bins.X - 18, Bins.Y - 4, Bins.X + 18, Bins.Y + 4);

    public override float HouseHeight => 14;

    public override Plot? Goods => new(12, 23, 30, 30);

    public override IEnumerable<Chute> Chutes => GravelPlants.All.Select(bin => Hang(Chute.Of(bin.Name), bin.X));

    /// <summary>Its sign stands well clear of the machines' stands: lorries turn before them.</summary>
    public override Vector3? Tip => new(13, 0.06f, 14);

    public override Film Film => new(
        [new(Bins.X - 40, 38, -26), new(Bins.X - 6, 22, -20), new(Bins.X + 16, 8, -8)],
        [new(Bins.X, 6, Bins.Y), new(Bins.X + 8, 10, Bins.Y)]);

    public override Soundscape Sounds =>
        new("Sound/places/conveyor", ["Sound/places/gravel_slide", "Sound/places/hatch", "Sound/places/beeper_far"], 0.45f);

    public override Errand[] Errands =>
    [
        new(Bins.X + 16, Bins.Y - 17.5f, Bins.X + 31, Bins.Y - 17.2f), new(Bins.X + 20.5f, Bins.Y - 11.6f, Bins.X + 22, Bins.Y - 11.4f, 15),
        new(Bins.X + 24, Bins.Y - 11.7f, Bins.X + 23, Bins.Y - 11.5f, 20), new(Bins.X + 31, Bins.Y - 12, Bins.X + 34, Bins.Y + 8),
    ];

    protected Chute Hang(Chute chute, double x) => chute with { Mouth = new(Bins.X + (float)x, GravelPlants.Mouth - BelowMouth, Bins.Y) };

    protected override void Dress(Dresser d) => DressWorks(d).Stands(47, 6).Stands(47, 40);

    protected Dresser DressWorks(Dresser d)
    {
        if (Tip is { } tip) d.Put("TippingBay", tip.X, tip.Z);
        return d.Put(Firm, Bins.X, Bins.Y).Put("Weighbridge", Bins.X + 22, Bins.Y - 14).Put("SafetyBoard", Bins.X + 30, Bins.Y - 9.5f)
            .Put("Drums", Bins.X + 28.5f, Bins.Y - 7).Row(["Cone"], 3, (Bins.X + 14, Bins.Y - 17), (8, 0))
            .Strew(["Pebbles"], 14, new(Bins.X - 19, Bins.Y - 9, Bins.X + 19, Bins.Y + 10))
            .Strew(["Pebbles"], 5, new(Bins.X + 22, Bins.Y - 10, Bins.X + 40, Bins.Y + 4))
            .Strew(["Weeds"], 12, new(-d.Half + 1, 0.5f, Bins.X + 8, 3)).Strew(["Weeds"], 10, new(-d.Half + 1, 4, -d.Half + 4, d.Depth - 6))
            .Strew(["Weeds"], 10, new(d.Half - 4, 2, d.Half - 1, d.Depth - 6))
            .Strew(["Weeds"], 4, new(Bins.X + 29, Bins.Y - 8, Bins.X + 36, Bins.Y - 2))
            .Put("Pebbles", 15, -4, 0, 0.6f).Put("Pebbles", 11.5f, 3, 140, 0.45f).Put("Pebbles", -16, -1, 60, 0.7f);
    }
}
