using System.Numerics;
using System.Runtime.InteropServices;
using Kr.Content.Modelling;

namespace Kr.Content.World;

// Laying out the towns takes seconds. The result is kept from one start of the game to the next.
public sealed partial class Lots
{
    private const string KeptName = "Towns";

    /// <summary>A <see cref="Thing"/> whose item is told by its place in <see cref="Stock.All"/>.</summary>
    private readonly record struct KeptThing(int Item, Vector3 At, Quaternion Turn, Vector3 Size, Vector3 Tint);

    private Lots(Ground ground) => Ground = ground;

    /// <summary>Gives null when nothing was kept. The parcels learn where machines are put down.</summary>
    internal static Lots? Kept(Ground ground, List<Parcel> parcels) => KeptFile.Read(KeptName, file =>
    {
        var lots = new Lots(ground);
        lots.Read(file);
        foreach (Parcel parcel in parcels) parcel.Stands.AddRange(ModelFile.ReadArray<Vector2>(file));
        return lots;
    });

    internal void Keep(List<Parcel> parcels) => KeptFile.Write(KeptName, file =>
    {
        Write(file);
        foreach (Parcel parcel in parcels) ModelFile.WriteArray(file, parcel.Stands.ToArray());
    });

    private void Read(BinaryReader file)
    {
        Item[] stock = [.. Stock.All];
        file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(squares.AsSpan()));
        Things.Read<KeptThing>(file, thing => new(stock[thing.Item], thing.At, thing.Turn, thing.Size, thing.Tint));
        Patches.Read<Patch>(file, static patch => patch);
    }

    private void Write(BinaryWriter file)
    {
        Dictionary<Item, int> stock = Stock.All.Index().ToDictionary(static row => row.Item, static row => row.Index);
        file.Write(MemoryMarshal.AsBytes(squares.AsSpan()));
        Things.Write<KeptThing>(file, thing => new(stock[thing.Item], thing.At, thing.Turn, thing.Size, thing.Tint));
        Patches.Write<Patch>(file, static patch => patch);
    }
}
