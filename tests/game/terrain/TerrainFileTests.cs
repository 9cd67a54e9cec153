/*
 * Tests how terrain cells are written to the active profile, read back, backed up and deleted.
 * Several tests go through SaveEdited, which edits cell (-3, 5) and unloads it with saving, and
 * then call Load, which reads the files anew, so that what they compare has been on disk. ReadFile
 * and WriteFile go past the manager to the packed bytes, to check the layout or to damage it. The
 * site tests cover a change of save slot through Play and a heightmap sampled from colliders.
 */
using System.IO.Compression;
using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.Scene.Terrain;
using static Kr.Scene.Terrain.GroundType;

namespace Game.Tests;

public sealed class TerrainFileTests : TerrainFixture
{
    /// <summary>
    /// One byte of ground type, then six bytes for each of 128 * 128 texels: 98305 in all. Texel i
    /// starts at 1 + 6 * i of its layer, and the layers follow one another from the base up.
    /// </summary>
    private const int LayerSize = 1 + 128 * 128 * 6;

    private static string FileName => Path.GetFileName(KrTerrain.GetDeltaFilePath(-3, 5)!);

    /// <summary>
    /// Called without arguments, this overload wins over the one in TerrainFixture, so Load() means
    /// cell (-3, 5) here.
    /// </summary>
    private static KrTerrain Load(bool fromBackup = false) => Manager.LoadTerrain(-3, 5, 0, true, SOIL, Ground, fromBackup);

    private static byte[] ReadFile(string name)
    {
        using var packed = new GZipStream(KrProfileManager.ActiveFiles!.OpenRead(name)!, CompressionMode.Decompress);
        var bytes = new MemoryStream();
        packed.CopyTo(bytes);
        return bytes.ToArray();
    }

    private static void WriteFile(string name, ReadOnlyMemory<byte> content, bool isPacked = true) =>
        KrProfileManager.ActiveFiles!.Write(name, stream =>
        {
            if (!isPacked)
            {
                stream.Write(content.Span);
                return;
            }
            // The stream belongs to Write, so the packer leaves it open; disposing the packer
            // still flushes the last packed bytes into it.
            using var packed = new GZipStream(stream, CompressionLevel.Fastest, true);
            packed.Write(content.Span);
        });

    /// <summary>Soil with a hole and a heap of gravel.</summary>
    private static void SaveEdited(float hole = -2)
    {
        KrTerrain cell = Load();
        Add(cell, 1, 0, hole);
        Add(cell, 2, 0, 1.5f, GRAVEL);
        // The top layer is gravel by now, yet the state ends up in the soil's texel, as the saved
        // bytes show.
        cell.TopTerrain.AddStateAtTextureIndex(1, 0, TerrainDataState.UNDIGABLE | TerrainDataState.TOUCHED, false);
        Manager.UnLoadTerrain(-3, 5, true);
    }

    /// <summary>
    /// Centimetres are split by 255: 2.56 m is 256 = 1 * 255 + 1. Heights out of range are clamped,
    /// below to 0 and above to 255 * 255 + 254 = 65279, or 652.79 m.
    /// </summary>
    [Theory]
    [InlineData(650.24f, 254, 254)]
    [InlineData(1, 0, 100)]
    [InlineData(2.56f, 1, 1)]
    [InlineData(-4, 0, 0)]
    [InlineData(9999, 255, 254)]
    public void Heights_are_kept_in_digits_of_base_255(float height, int first, int second)
    {
        var texel = new KrEncodedTerrainDataValue { height = height };
        Assert.Equal((first, second), (texel.HeightFirstComponent, texel.HeightSecondComponent));
    }

    [Fact]
    public void The_players_ground_is_there_again()
    {
        SaveEdited();
        byte[] bytes = ReadFile("gr_-3_5.td");
        Assert.Equal(2 * LayerSize, bytes.Length);
        // Texel 1 starts at byte 7. Its height of 50 - 2 = 48 m is 4800 cm, stored as 18 and 210,
        // and its last two bytes hold the state flags.
        Assert.Equal([4800 / 255, 4800 % 255, 0x01, 0x80], [bytes[7], bytes[8], bytes[11], bytes[12]]);
        // An upper layer stores its own thickness, not the height of the surface: 1.5 m of gravel
        // at texel 2, from byte 13 of the layer, is 0 and 150.
        Assert.Equal([(byte)SOIL, (byte)GRAVEL, 0, 150], [bytes[0], bytes[LayerSize], bytes[LayerSize + 13], bytes[LayerSize + 14]]);

        KrTerrain cell = Load();

        Assert.Equal([SOIL, GRAVEL], Layers(cell));
        Assert.Equal((48, 51.5f), (cell.TopTerrain.GetHeightAtIndex(1, 0), cell.TopTerrain.GetHeightAtIndex(2, 0)));
        Assert.Equal(TerrainDataState.UNDIGABLE | TerrainDataState.TOUCHED, cell.TopTerrain.GetTopStateAtTextureIndex(1, 0));
        Assert.False(cell.BaseTerrain.IsChanged);
    }

    [Fact]
    public void A_damaged_file_costs_as_little_as_possible()
    {
        SaveEdited();
        byte[] whole = ReadFile(FileName);

        WriteFile(FileName, whole.AsMemory(0, whole.Length - 9)); // the gravel is gone, the hole is not
        Assert.Equal(48, Load().GetHeightAtIndex(1, 0));
        Assert.Equal([SOIL], Layers(Load()));
        Assert.True(KrProfileManager.ActiveFiles!.Exists(FileName + ".damaged"));

        WriteFile(FileName + KrTerrain.BACKUP_EXTENSION, whole);
        // These bytes are not gzip data, so the file yields nothing and the backup supplies the
        // hole.
        WriteFile(FileName, whole.AsMemory(0, 99), isPacked: false);
        Assert.Equal(48, Load().GetHeightAtIndex(1, 0));

        // 99 bytes are less than one layer, so the backup yields nothing either and the cell
        // starts as flat ground.
        WriteFile(FileName + KrTerrain.BACKUP_EXTENSION, whole.AsMemory(0, 99));
        Assert.Equal(Ground, Load().GetHeightAtIndex(1, 0));
    }

    [Fact]
    public void A_mission_goes_back_to_its_backup()
    {
        SaveEdited();
        KrTerrain cell = Load();
        // The backup is taken with the hole at 48 m. The next 5 m go into the ordinary file on
        // unloading, so the two then differ: 43 m against 48 m.
        Manager.SaveTerrain(KrTerrainManager.GetTerrainId(-3, 5), true);
        Add(cell, 1, 0, -5);
        Manager.UnLoadTerrain(-3, 5, true);

        Assert.Equal(43, Load().TopTerrain.GetHeightAtIndex(1, 0), 3);
        Assert.Equal(48, Load(fromBackup: true).TopTerrain.GetHeightAtIndex(1, 0), 3);

        Manager.DeleteBackup(-3, 5);
        // A load that asks for a missing backup gives flat ground; it does not fall back on the
        // ordinary file, which still holds 43 m.
        Assert.Equal(Ground, Load(fromBackup: true).TopTerrain.GetHeightAtIndex(1, 0));
        Assert.True(Manager.DeleteTerrainFromProfile(-3, 5));
        Assert.False(Manager.DeleteTerrainFromProfile(-3, 5));
        Assert.Equal(Ground, Load().GetHeightAtIndex(1, 0));
    }

    [Fact]
    public void Saving_the_game_writes_the_cells_that_have_changed()
    {
        KrTerrain edited = TerrainFixture.Load(1, 1);
        TerrainFixture.Load(2, 1);
        Frames(3);
        Add(edited, 60, 60, -1);
        ((IKrSavedSection)Manager).OnSave(new());

        Assert.True(KrProfileManager.ActiveFiles!.Exists("gr_1_1.td"));
        Assert.False(KrProfileManager.ActiveFiles.Exists("gr_2_1.td"));
    }

    [Fact]
    public void Only_whole_stacks_are_saved()
    {
        KrTerrain cell = Load();
        Add(cell, 2, 0, 1.5f, GRAVEL);
        cell.TopTerrain.SaveHeightData(false);
        Assert.False(KrProfileManager.ActiveFiles!.Exists(FileName));
        Assert.Contains(Logged, static text => text.Contains("not a base terrain"));
    }

    [Fact]
    public void Each_company_finds_a_site_as_it_left_it()
    {
        new SceneObject("site").Add<KrTerrainSite>(s => s.Cover(new(0, Ground, 0), 25, 25));
        Frames(10);
        Add(Site, 64, 64, -2);
        KrSerializableObjectManager.SerializeProfile();
        // Dug after the profile was written, so this metre is lost with the change of slot: the
        // site comes back at 48 m, not 47 m.
        Add(Site, 64, 64, -1);
        Play(KrProfileSlot.Slot02);
        Assert.Equal(Ground, Site.GetHeightAtIndex(64, 64));
        Play(KrProfileSlot.Slot01);
        Assert.Equal(Ground - 2, Site.GetHeightAtIndex(64, 64), 0.01f);
    }

    [Fact]
    public void A_site_can_be_delivered_with_the_shape_of_what_stood_there()
    {
        string before = Folders.Delivered;
        // The setting is static, so the finally block puts it back even when an assertion fails.
        Folders.Delivered = Folders.Persistent;
        try
        {
            var hill = new SceneObject("hill");
            // The box spans 7.5 to 17.5 m and its top is at 50 + 3 = 53 m. Texel 64 lies near 12.6
            // m, within it; texel 2 lies near 0.5 m, beside it, where the sample is 0.
            hill.Transform.Position = new(12.5f, 50, 12.5f);
            hill.Add<BoxCollider>(b => b.Size = new(10, 6, 10));
            KrTerrainManager.SampleSiteHeightmap(0, 0, GRAVEL);
            hill.Destroy();
            // The hill is gone by now, so its shape can come from the stored samples alone. They
            // also win over the SOIL and Ground passed here.
            KrTerrain cell = Manager.LoadTerrain(0, 0, 0, false, SOIL, Ground, false);
            Assert.Equal((GRAVEL, 53f, 0f), (cell.groundType, cell.GetHeightAtIndex(64, 64), cell.GetHeightAtIndex(2, 2)));
        }
        finally { Folders.Delivered = before; }
    }

    private static KrTerrain Site => KrTerrainManager.GetStaticTerrainAtIndex(0, 0)!;

    /// <summary>Leaves the game for the company in another slot.</summary>
    private static void Play(KrProfileSlot slot)
    {
        // Stop is a routine and needs frames to run before the profile changes under the manager.
        Manager.StartRoutine(Manager.Stop());
        Frames(2);
        Reload(slot);
        Manager.StartRoutine(Manager.SetInitialValues());
        ((IKrLoadingPart)Manager).OnLoadGround();
        Frames(10);
    }

    /// <summary>A site keeps its cells for as long as a mission runs.</summary>
    [Fact]
    public void A_loaded_cell_outlives_what_lies_on_it()
    {
        SaveEdited();
        KrTerrain cell = Load();
        Assert.Equal([SOIL, GRAVEL], Layers(cell));

        cell.TopTerrain.Unload(false);

        Assert.True(cell);
        Assert.Equal([SOIL], Layers(cell));
    }
}
