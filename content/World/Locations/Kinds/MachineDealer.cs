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

    protected override void Dress(Dresser d)
    {
        base.Dress(d);
        for (int i = 0; i < OnShow.Length; i++) d.Put(ShowPieces.NameOf(OnShow[i]), -30.5f + 5.2f * i, 32, 68);
    }
}
