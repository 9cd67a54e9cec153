namespace Kr.Content.World;

/// <summary>Sells what houses are built from: orange, with racks and rows of pallets. It lends out a fork lift.</summary>
public abstract class BuildersMerchant : Shop
{
    public override KrLocationType Type => KrLocationType.BuildingMerchant;

    public override Plot House => new(-32, Depth + 3.5f, 4, Depth + 24);

    public override Plot? Goods => new(-13, 27, -4, 41);

    public override KrMachine.MachineID LentMachine => KrMachine.MachineID.Ferrod_F80;

    public override Film Film => FilmOf(-8);

    public override Soundscape Sounds =>
        new("Sound/places/saw", ["Sound/places/planks", "Sound/places/radio_call", "Sound/places/beeper_far"], 0.3f);
}
