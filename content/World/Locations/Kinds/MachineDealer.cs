namespace Kr.Content.World;

/// <summary>Sells and hires out machines: yellow and black, with a hall of glass and a row of flags.</summary>
public abstract class MachineDealer : Shop
{
    public override KrLocationType Type => KrLocationType.VehicleTrader;

    public override Plot House => new(-30, Depth + 4, -2, Depth + 20);

    public override Plot? Goods => new(9, 29, 28, 38);

    public override Film Film => FilmOf(-12);

    public override Soundscape Sounds =>
        new("Sound/places/workshop", ["Sound/places/engine_start", "Sound/places/radio_call", "Sound/places/grinder"], 0.3f);
}
