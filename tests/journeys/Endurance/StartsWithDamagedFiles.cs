using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A disk, another program or somebody's hand has damaged a file of the player's. Whichever it is, the game starts, the company still has
/// its money, machines, ground and loads, or its player is told what is lost, and one can play.
/// </summary>
public sealed class StartsWithDamagedFiles : Journey
{
    private const int Money = 123_456;

    private static readonly string Texts = Path.Combine("Localization", "loca.data");
    private static readonly string Profile = Path.Combine("Profiles", "01", "Data01.krp");

    /// <summary>Nobody misses what stands in them.</summary>
    private static readonly string[] logs = ["KrLog", ".log"];

    /// <summary>What the log says of it.</summary>
    private static readonly string[] expected =
        ["Data01.krp", "Profile couldn't be loaded", "Failed loading Terrain on first attempt", "services.ini"];

    /// <summary>By name, from the whole file and another one.</summary>
    private static readonly Dictionary<string, Func<byte[], byte[], byte[]>> damages = new()
    {
        ["Empty"] = static (_, _) => [],
        ["CutInHalf"] = static (whole, _) => whole[..(whole.Length / 2)],
        ["Noise"] = static (whole, _) =>
        {
            byte[] noise = (byte[])whole.Clone();
            new Random(3).NextBytes(noise);
            return noise;
        },
        ["OneBit"] = static (whole, _) =>
        {
            byte[] changed = (byte[])whole.Clone();
            if (changed.Length > 0) changed[changed.Length * 2 / 3] ^= 16;
            return changed;
        },
        ["Swapped"] = static (_, other) => other,
    };

    private readonly List<string> faults = [], told = [];
    private Belongings owned;

    /// <summary>What a player would miss.</summary>
    /// <param name="Earth">Cubic metres in the ground that can be dug.</param>
    /// <param name="Load">Cubic metres in the beds of trucks.</param>
    private readonly record struct Belongings(int Money, int Machines, int Earth, int Load);

    public override IEnumerable<string> Cases => damages.Keys;

    public override bool IsLong => true;

    protected override void Play()
    {
        foreach (string text in expected) AllowError(text);
        TakeTheSeat();
        KrProfile company = KrProfileManager.ActiveProfile;
        company.AdjustPlayerMoney(Money - company.PlayerMoney);
        KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.Medium);
        Pass(1);
        LeaveTraces();
        for (int i = 0; i < 2; i++) // the second save leaves a copy of the first
        {
            StartAgain();
            TakeTheSeat();
        }
        owned = Count();
        App.ShutDown();
        Dictionary<string, byte[]> whole = Directory.GetFiles(Folders.Persistent, "*", SearchOption.AllDirectories)
            .ToDictionary(static path => Path.GetRelativePath(Folders.Persistent, path), File.ReadAllBytes);
        string[] kinds = [.. OneOfAKind(whole.Keys)];
        KrUIWindowController.Requested += Listen;
        Console.WriteLine($"{owned}; {kinds.Length} kinds of files: {string.Join(", ", kinds)}");
        foreach (string name in kinds) Try(whole, name, damages[Case](whole[name], whole[name == Texts ? Profile : Texts]));
        KrUIWindowController.Requested -= Listen;
        Check(faults.Count == 0, $"every damage is borne:\n{string.Join('\n', faults)}");
    }

    /// <summary>Ground that was dug, a load, the player's own gamepad mapping and services that are switched on have files, too.</summary>
    private static void LeaveTraces()
    {
        KrTerrain cell = KrTerrainManager.terrainGrid[KrTerrainManager.terrainGridIds.First()]!;
        for (int x = 40; x < 80; x++)
            for (int y = 40; y < 80; y++) cell.TopTerrain.SetHeightDeltaAtTextureIndex(x, y, 0.6f, GroundType.GRAVEL, true);
        cell.SaveHeightData(saveAsBackup: true);
        Scenes.FindAll<KrBulkCargoComponent>().First(static bed => bed.canLoadMaterials.Length > 0).FillState = 0.5f;
        new KrControllerInputBehaviour().SaveCurrentMappingAsJSON("Pad");
        string values = Path.Combine(Folders.Persistent, "values.json");
        File.WriteAllText(values, "{\"Economy_MaterialDelivery\": 2}");
        File.WriteAllText(Path.Combine(Folders.Persistent, "services.ini"), $"[livevalues]\nfile={values}\n");
    }

    private void Listen(KrUIWindowData window)
    {
        if (window is KrUIMessageWindow.KrUIMessageWindowData message) told.Add(message.messageText);
        if (window is KrUIConfirmWindow.KrUIConfirmWindowData confirm) told.Add(confirm.text);
    }

    private static Belongings Count()
    {
        double earth = 0, load = 0;
        foreach (int id in KrTerrainManager.terrainGridIds)
            for (KrTerrain? layer = KrTerrainManager.terrainGrid[id]; layer; layer = layer.overlyingTerrain)
                earth += layer.Volume * layer.HeightToVolumeMultiplier;
        foreach (KrBulkCargoComponent bed in Scenes.FindAll<KrBulkCargoComponent>()) load += bed.CurrentFillAmount;
        int machines = KrMachineManager.Instance.ActiveMachineData.Count(static data => data.machineInstance);
        return new(KrProfileManager.ActiveProfile.PlayerMoney, machines, (int)Math.Round(earth), (int)Math.Round(load));
    }

    /// <summary>Cells of ground and copies of a company differ by numbers only.</summary>
    private static IEnumerable<string> OneOfAKind(IEnumerable<string> names) =>
        from name in names where !logs.Any(name.Contains)
        group name by string.Concat(name.Where(static sign => !char.IsDigit(sign) && sign != '-')) into kind
        select kind.First();

    private void Try(Dictionary<string, byte[]> whole, string name, byte[] damaged)
    {
        App.ShutDown(); // it saves the company of the try before
        Directory.Delete(Folders.Persistent, recursive: true);
        foreach (var (file, bytes) in whole)
        {
            string path = Path.Combine(Folders.Persistent, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, file == name ? damaged : bytes);
        }
        told.Clear();
        try
        {
            StartAgain();
            TakeTheSeat();
            Pass(1);
            Belongings left = Count();
            Console.WriteLine($"{name}: {(left == owned ? "all there" : left)}; {string.Join("; ", told)}");
            if (left.Money != Money || left != owned && told.Count == 0) faults.Add($"{name}: the company has {left}");
        }
        catch (JourneyException fault)
        {
            Picture(Path.GetFileName(name));
            faults.Add($"{name}: {fault.Message}");
        }
    }
}
