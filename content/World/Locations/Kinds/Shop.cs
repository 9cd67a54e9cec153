namespace Kr.Content.World;

/// <summary>A dealer or a merchant: 70 by 72.5 m, with the places for machines before the fence.</summary>
public abstract class Shop : Place
{
    protected const float Depth = 47;

    /// <summary>Metres from the middle of the way in to the beds that part it from the stands. Lorries turn aside before them.</summary>
    private const float BesideGate = 8.5f;

    /// <summary>The name on its roof, by which its building is known, too.</summary>
    protected abstract string Firm { get; }

    protected override void Dress(Dresser d)
    {
        d.Stands(-22.25f, 2).Stands(22.25f, 2).Put(Firm, 0, Depth).MarkWay(21).Drain(0, 21, 66);
        foreach (float side in new[] { -BesideGate, BesideGate })
            d.Put("FlowerBed", side, 15.2f, 90).Put("PathLamp", side, 12.2f);
        // Before the gate only what lies flat, and boards that one can knock over.
        d.Crossing(-7.2f, 23.2f, 15).Row(["Painted VISITORS"], 2, (-17.25f, 16.5f), (34.5f, 0))
            .Row(["OfferBoard"], 2, (-BesideGate, 20), (2 * BesideGate, 0)).Put("Gully", -6.6f, 12).Put("Gully", 6.9f, 6)
            .Put("Manhole", 2.6f, 14).Put("Manhole", -3.4f, 9.4f);
    }

    /// <param name="sign">How far to the right its name stands.</param>
    /// <param name="side">From where the camera comes: -1 from the left, 1 from the right.</param>
    protected static Film FilmOf(float sign, int side = -1) => new(
        [new(sign + 46 * side, 26, -16), new(sign + 14 * side, 13, 2), new(sign - 16 * side, 8, 20)],
        [new(sign, 8, Depth + 4), new(sign, 9, Depth + 4)]);
}
