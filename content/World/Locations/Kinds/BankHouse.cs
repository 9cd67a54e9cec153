namespace Kr.Content.World;

/// <summary>A bank right at the pavement: columns, a gable with a coin, a green roof. Machines stop in the street before it.</summary>
public abstract class BankHouse : Place
{
    public override KrLocationType Type => KrLocationType.Bank;

    public override Cover Cover => Cover.Paving;

    protected abstract string Firm { get; }

    /// <summary>From the pavement to the middle of the house.</summary>
    protected virtual float Depth => 13.5f;

    public override Plot House => new(-11, Depth - 9, 11, Depth + 8);

    public override float HouseHeight => 12;

    public override Film Film => new(
        [new(-24, 15, -13), new(-7, 8, -12), new(9, 4, -8)],
        [new(0, 6, Depth - 6), new(0, 8, Depth - 6)], 5);

    public override Soundscape Sounds =>
        new("Sound/places/murmur", ["Sound/places/bell", "Sound/places/coins", "Sound/places/steps"], 0.3f);

    protected override void Dress(Dresser d) => d.Put(Firm, 0, Depth);
}
