namespace Kr.Content.World;

/// <summary>A dealer or a merchant: 70 by 72.5 m, with the places for machines before the fence.</summary>
public abstract class Shop : Place
{
    protected const float Depth = 47;

    /// <summary>The name on its roof, by which its building is known, too.</summary>
    protected abstract string Firm { get; }

    protected override void Dress(Dresser d)
    {
        d.Stands(-21, 2).Stands(21, 2).Put(Firm, 0, Depth).MarkWay(21).Drain(0, 21, 66);
        // Before the gate only what lies flat, and boards that one can knock over.
        d.Crossing(-7.2f, 23.2f, 15).Row(["Painted VISITORS"], 2, (-11, 16.5f), (22, 0)).Row(["OfferBoard"], 2, (-7.4f, 17.5f), (14.8f, 0))
            .Put("Gully", -6.6f, 12).Put("Gully", 6.9f, 6).Mend(7.2f, 12, 1.1f, 6).Mend(-17, 9, 3.4f, 1.2f);
    }

    /// <param name="sign">How far to the right its name stands.</param>
    /// <param name="side">From where the camera comes: -1 from the left, 1 from the right.</param>
    protected static Film FilmOf(float sign, int side = -1) => new(
        [new(sign + 46 * side, 26, -16), new(sign + 14 * side, 13, 2), new(sign - 16 * side, 8, 20)],
        [new(sign, 8, Depth + 4), new(sign, 9, Depth + 4)]);
}
