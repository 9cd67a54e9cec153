/*
 * Checks that what KeptFile and Lots write to disk comes back equal to what was computed: first
 * the lots of the towns, then one baked tile of the distance. The constructor points the static
 * KeptFile.Folder at a fresh temporary directory, so a test begins without kept files. Dispose
 * resets that shared folder before it deletes the directory.
 */
using System.Numerics;
using Kr;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;

namespace Content.Tests;

/// <summary>What the next start of the game finds of the world is what this one has computed.</summary>
public sealed class KeptWorldTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("kept").FullName;

    public KeptWorldTests() => KeptFile.Folder = folder;

    public void Dispose()
    {
        KeptFile.Folder = "";
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void TownsStandAsTheyWereLaidOut()
    {
        Lots made = Layout.Shared.Lots;
        made.Keep([]);
        // Keep has to run first, as Kept reads what it wrote; both get the same ground and an
        // empty list.
        Lots kept = Lots.Kept(made.Ground, [])!;
        foreach (Oblong tile in WorldTiles.All.Select(Tile.AreaOf))
        {
            Assert.Equal(made.Things.At(tile.Middle), kept.Things.At(tile.Middle));
            Assert.Equal(made.Patches.At(tile.Middle), kept.Patches.At(tile.Middle));
            for (float x = tile.West + 0.5f; x < tile.East; x += 7)
                Assert.Equal(made.UseAt(new(x, tile.Middle.Y)), kept.UseAt(new(x, tile.Middle.Y)));
        }
    }

    [Fact]
    public void TheDistanceLooksAsItWasMadeAndIsMadeAnewWhenItsFileIsDamaged()
    {
        Int2 town = Tile.IndexOf(Layout.Shared["BankEVO1"].FromMiddle(0));
        // Counts the runs of the factory: still 1 after two calls, so the second tile came without
        // baking; 2 once the file is damaged.
        int made = 0;
        FarTile Get() => KeptFile.Get("Distance", FarTile.ReadAll, FarTile.WriteAll, () =>
        {
            made++;
            return new Dictionary<Int2, FarTile> { [town] = FarTile.Bake(Layout.Shared, town) };
        })[town];

        FarTile first = Get(), second = Get();
        Assert.Equal(1, made);
        Assert.NotEmpty(first.Buildings.Indices);
        Assert.Equal(first.Buildings.Vertices, second.Buildings.Vertices);
        Assert.Equal(first.Buildings.Colors, second.Buildings.Colors);
        Assert.Equal(first.Land.Indices, second.Land.Indices);
        Assert.Equal(first.Land.Bounds, second.Land.Bounds);
        Assert.Equal(first.Trees, second.Trees);

        string file = Path.Combine(folder, "Distance.kept");
        byte[] bytes = File.ReadAllBytes(file);
        // Flips one bit and leaves the length as it was, so the damage shows only in the contents.
        bytes[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(file, bytes);
        Assert.Equal(first.Land.Vertices, Get().Land.Vertices);
        Assert.Equal(2, made);
    }
}
