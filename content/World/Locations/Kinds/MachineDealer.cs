namespace Kr.Content.World;

/// <summary>Sells and hires out machines: yellow and black, with a hall of glass and a row of flags.</summary>
public abstract class MachineDealer : Shop
{
    public override KrLocationType Type => KrLocationType.VehicleTrader;

    public override Plot House => new(-30, Depth + 4, -2, Depth + 20);

    public override Plot? Goods => new(9, 29, 28, 38);

    /// <summary>New machines on its forecourt, beginning beside the fence.</summary>
    protected abstract KrMachine.MachineID[] OnShow { get; }

    public override Film Film => FilmOf(-12);

    public override Soundscape Sounds =>
        new("Sound/places/workshop", ["Sound/places/engine_start", "Sound/places/radio_call", "Sound/places/grinder"], 0.3f);

    public override Errand[] Errands =>
    [
        new(-11.6f, 25.4f, -9.9f, 38.4f), new(-18.6f, 26.6f, -17.2f, 26.6f, 15), new(-15.4f, 26.8f, -16.2f, 26.7f, 20),
        new(10.5f, 40, 29, 39.4f),
    ];

    protected override void Dress(Dresser d)
    {
        base.Dress(d);
        for (int i = 0; i < OnShow.Length; i++) Show(d, OnShow[i], -30.5f + 5.2f * i, 32, 22);
        for (int i = 0; i < 3; i++)
        {
            Show(d, OnShow[(i + 1) % OnShow.Length], 14.5f + 6.4f * i, 46, -22);
            Show(d, OnShow[(i + 2) % OnShow.Length], -21.5f + 5.8f * i, 41.5f, 22);
        }
        d.Row(["Pennants"], 2, (-24.2f, 22), (48.4f, 0)).Row(["Flag"], 2, (-21, 23), (42, 0))
            .Row(["Planter"], 2, (-11.8f, 24), (23.6f, 0)).Row(["OfferBoard"], 3, (-27, 25.5f), (5.2f, 0))
            .Row(["OfferBoard"], 2, (17.5f, 39.6f), (6.4f, 0)).Row(["Buckets"], 2, (19, 25), (6.5f, 0)).Put("Tyres", 31.4f, 25);
    }

    /// <summary>Puts a new machine on a place of its own, turned a little from facing the street.</summary>
    private static void Show(Dresser d, KrMachine.MachineID machine, float right, float deep, float turn) =>
        d.Pave(Paints.WetConcrete, right, deep, 4.4f, 7.6f, -turn).Put(ShowPieces.NameOf(machine), right, deep, 90 - turn);
}
