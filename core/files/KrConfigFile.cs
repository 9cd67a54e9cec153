using System.Text;

namespace Kr;

/// <summary>
/// A text file of sections, keys and values. The accessors don't distinguish capital letters; sections that were written by hand with
/// capital letters stay in the file, but can't be reached.
/// </summary>
public sealed class KrConfigFile
{
    /// <summary>The section of the keys before the first header.</summary>
    private const string Root = "ROOT";
    private const string LineEnd = "\r\n";

    private Dictionary<SectionPair, string?> keyPairs = [];
    private string path = "";

    public KrConfigFile(string path, bool create)
    {
        this.path = path;
        if (create) Create(path);
        if (File.Exists(path)) keyPairs = LoadFile(path);
        else Log.Error($"[KrConfigFile]: File '{path}' does not exist.");
    }

    /// <summary>Where a value stands.</summary>
    public readonly record struct SectionPair(string Section, string Key);

    /// <summary>Reads a file. One that is missing gives nothing; a key that stands twice in its section is an error.</summary>
    public static Dictionary<SectionPair, string?> LoadFile(string path)
    {
        var pairs = new Dictionary<SectionPair, string?>();
        if (!File.Exists(path)) return pairs;
        string section = Root;
        foreach (string read in File.ReadLines(path))
        {
            string line = read.Trim();
            if (line.Length == 0) continue;
            if (line is ['[', .., ']'])
            {
                section = line[1..^1];
                continue;
            }
            int sign = line.IndexOf('=');
            string key = sign < 0 ? line : line[..sign];
            pairs.Add(new(section, key.ToLowerInvariant()), sign < 0 ? null : line[(sign + 1)..]);
        }
        return pairs;
    }

    /// <summary>True for a key that is there, even if it has no value.</summary>
    public bool GetSetting(string section, string key, out string? value) => keyPairs.TryGetValue(PairOf(section, key), out value);

    public bool HasSetting(string section, string key) => keyPairs.ContainsKey(PairOf(section, key));

    public void AddSetting(string section, string key, string? value) => keyPairs[PairOf(section, key)] = value;

    [Unused] public void AddSetting(string section, string key) => AddSetting(section, key, null);

    /// <summary>False when there was none.</summary>
    public bool DeleteSetting(string section, string key) => keyPairs.Remove(PairOf(section, key));

    public void DeleteSection(string section)
    {
        string name = section.ToLowerInvariant();
        foreach (SectionPair pair in keyPairs.Keys.Where(pair => pair.Section == name).ToArray()) keyPairs.Remove(pair);
    }

    public void DeleteAllSettings() => keyPairs = [];

    public void Save() => Save(path);

    public void Save(string path) => SaveTo(path, updatePathInternal: false);

    /// <param name="updatePathInternal">Later savings without a path go there too.</param>
    public void SaveTo(string path, bool updatePathInternal)
    {
        if (updatePathInternal) this.path = path;
        CreateFolderOf(path);
        File.WriteAllText(path, Write());
    }

    private static SectionPair PairOf(string section, string key) => new(section.ToLowerInvariant(), key.ToLowerInvariant());

    private static void Create(string path)
    {
        CreateFolderOf(path);
        if (!File.Exists(path)) File.WriteAllText(path, "");
    }

    private static void CreateFolderOf(string path)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder) Directory.CreateDirectory(folder);
    }

    private string Write()
    {
        var text = new StringBuilder();
        foreach (IGrouping<string, KeyValuePair<SectionPair, string?>> section in keyPairs.GroupBy(static pair => pair.Key.Section))
        {
            text.Append('[').Append(section.Key).Append(']').Append(LineEnd);
            foreach ((SectionPair pair, string? value) in section)
            {
                text.Append(pair.Key);
                if (value is not null) text.Append('=').Append(value);
                text.Append(LineEnd);
            }
            text.Append(LineEnd);
        }
        return text.ToString();
    }
}
