/*
 * Checks that a baked model is written to a file, read back without building, and built anew when
 * the file is bad. Each test works in a temporary folder, which Models.Folder points to until
 * Dispose puts the old one back. Load registers a counting builder and then loads, so the count
 * tells whether the file served.
 */
using Kr.Content.Modelling;
using Kr.Engine;

namespace Content.Tests;

public sealed class ModelsTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so folderBefore still gets the old
    /// folder.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("models").FullName, folderBefore = Models.Folder;

    public ModelsTests()
    {
        GameLoop.Reset();
        Models.Folder = folder;
    }

    public void Dispose()
    {
        GameLoop.Reset();
        Models.Folder = folderBefore;
        Directory.Delete(folder, recursive: true);
    }

    private static Model Barrow(bool coarse)
    {
        var model = new Model("barrow", coarse);
        Part tray = model.Add("Tray");
        tray.Form.Box((-0.5, 0.3, -0.3), (0.5, 0.32, 0.3)).Box((-0.5, 0.3, -0.3), (-0.48, 0.6, 0.3));
        model.Add("Wheel", tray, (0.6, 0.2, 0), spins: true).Form.RoadWheel(0.2, 0.08, Paints.BrennarWhite);
        return model;
    }

    [Fact]
    public async Task A_baked_model_is_kept_and_a_damaged_file_is_replaced()
    {
        int built = 0;
        ModelAsset Load()
        {
            // Registering again makes the next Load turn to the file instead of the asset already
            // loaded.
            Models.Register("barrow", coarse =>
            {
                built++;
                return Barrow(coarse);
            });
            return Models.Load("barrow")!;
        }

        ModelAsset first = Load();
        Assert.All(first.Forms[0].Near.Colors, c => Assert.Equal(255, c.A));
        // The first asset comes with full alpha; the baked colours reach that same object only
        // after baking, so the test waits and runs the loop before looking.
        await Models.Baking;
        GameLoop.Run(0.02f);
        Assert.Contains(first.Forms[0].Near.Colors, c => c.A < 200);
        Assert.Equal(2, built);

        ModelAsset second = Load();
        Assert.Equal(2, built);
        Assert.Equal(first.Nodes, second.Nodes);
        Assert.Equal(first.Forms[1].Near.Colors, second.Forms[1].Near.Colors);

        string file = Path.Combine(folder, "barrow.model");
        byte[] kept = File.ReadAllBytes(file), damaged = [.. kept], stale = [.. kept];
        for (int i = 40; i < kept.Length; i += 7) damaged[i] ^= 0x5A;
        stale[3] ^= 1;
        byte[] flipped = [.. kept], zeroed = new byte[kept.Length];
        flipped[kept.Length / 2] ^= 1;
        // The cases are scattered damage, one changed bit near the start or in the middle, zeros
        // at full length, half a file and an empty one. Each must cost exactly one bake, which
        // calls the builder twice.
        foreach (byte[] bad in new[] { damaged, stale, flipped, zeroed, kept[..(kept.Length / 2)], [] })
        {
            built = 0;
            File.WriteAllBytes(file, bad);
            Assert.Equal(first.Nodes, Load().Nodes);
            await Models.Baking;
            Assert.Equal(2, built);
            Assert.Equal(kept.Length, new FileInfo(file).Length);
            Assert.Equal(first.Nodes, Load().Nodes);
            Assert.Equal(2, built); // the new file serves
        }
    }
}
