using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A disk, another program or somebody's hand has damaged a file of the player's. Whichever it is, the game starts, the company still has
/// its money, and one can play.
/// </summary>
public sealed class StartsWithDamagedFiles : Journey
{
    private const int Money = 123_456;

    /// <summary>Nobody misses what stands in them.</summary>
    private static readonly string[] logs = ["KrLog", ".log"];

    private static readonly (string Name, Func<byte[], byte[]> Do)[] damages =
    [
        ("empty", static _ => []),
        ("cut in half", static whole => whole[..(whole.Length / 2)]),
        ("noise", static whole =>
        {
            byte[] noise = (byte[])whole.Clone();
            new Random(3).NextBytes(noise);
            return noise;
        }),
        ("one bit", static whole =>
        {
            byte[] changed = (byte[])whole.Clone();
            if (changed.Length > 0) changed[changed.Length * 2 / 3] ^= 16;
            return changed;
        }),
    ];

    private readonly List<string> faults = [];

    public override bool IsLong => true;

    protected override void Play()
    {
        TakeTheSeat();
        KrProfile company = KrProfileManager.ActiveProfile;
        company.AdjustPlayerMoney(Money - company.PlayerMoney);
        KrQualitySettings.ChooseLevel(KrQualitySettings.KrGraphicSettings.Medium);
        Pass(1);
        for (int i = 0; i < 2; i++) // the second save leaves a copy of the first
        {
            StartAgain();
            TakeTheSeat();
        }
        App.ShutDown();
        Dictionary<string, byte[]> whole = Directory.GetFiles(Folders.Persistent, "*", SearchOption.AllDirectories)
            .ToDictionary(static path => Path.GetRelativePath(Folders.Persistent, path), File.ReadAllBytes);
        foreach (string name in OneOfAKind(whole.Keys))
            foreach (var (damage, change) in damages)
                Try(whole, name, damage, change);
        Check(faults.Count == 0, $"every damage is borne:\n{string.Join('\n', faults)}");
    }

    /// <summary>Cells of ground and copies of a company differ by numbers only.</summary>
    private static IEnumerable<string> OneOfAKind(IEnumerable<string> names) =>
        from name in names where !logs.Any(name.Contains)
        group name by string.Concat(name.Where(static sign => !char.IsDigit(sign))) into kind
        select kind.First();

    private void Try(Dictionary<string, byte[]> whole, string name, string damage, Func<byte[], byte[]> change)
    {
        App.ShutDown(); // it saves the company of the try before
        Directory.Delete(Folders.Persistent, recursive: true);
        foreach (var (file, bytes) in whole)
        {
            string path = Path.Combine(Folders.Persistent, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, file == name ? change(bytes) : bytes);
        }
        try
        {
            StartAgain();
            TakeTheSeat();
            int money = KrProfileManager.ActiveProfile.PlayerMoney;
            Console.WriteLine($"{name}, {damage}: {money}, {KrUIManager.ActiveWindow}");
            if (money != Money) faults.Add($"{name}, {damage}: the company has {money}");
        }
        catch (JourneyException fault)
        {
            Picture($"{Path.GetFileName(name)} {damage}");
            faults.Add($"{name}, {damage}: {fault.Message}");
        }
    }
}
