namespace Kr.Content.World;

/// <summary>
/// Sells steel and precast parts: rust and soot, a furnace, a gantry over the stock. 135 by 105 m. It lends out a fork lift.
/// </summary>
public abstract class SteelMill : Place
{
    private const float Depth = 62;

    public override KrLocationType Type => KrLocationType.SteelFactory;

    protected abstract string Firm { get; }

    public override Plot House => new(-61, Depth + 2, 1, Depth + 26);

    public override float HouseHeight => 22;

    public override Plot? Goods => new(-34, 28, -8, 40);

    public override KrMachine.MachineID LentMachine => KrMachine.MachineID.Ferrod_F80;

    public override Film Film => new(
        [new(-74, 46, -40), new(-20, 28, -30), new(34, 12, 8)],
        [new(-18, 12, Depth), new(-14, 13, Depth)], 7);

    public override Soundscape Sounds =>
        new("Sound/places/furnace", ["Sound/places/steel_drop", "Sound/places/steam", "Sound/places/hammer"], 0.6f);

    public override Errand[] Errands =>
        [new(-36, 43, -10, 43.5f), new(-4, 30, 8, 34), new(-5, 42, -3.6f, 42, 20), new(-1.6f, 42, -2.4f, 42, 15)];

    protected override void Dress(Dresser d) =>
        d.Fence().Stands(-24, 6).Stands(24, 6).Put(Firm, -10, Depth).Row(Stock.Cars, 8, (-64, 4), (2.8f, 0), 90)
            .Row(Stock.Containers, 5, (59, 4), (0, 3.5f));
}
