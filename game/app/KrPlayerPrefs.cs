using System.Globalization;
using System.Text.Json;
using Kr.FileSystem;

namespace Kr;

/// <summary>Choices that belong to the device, not to a company. Each change is on the disk at once.</summary>
public static partial class KrPlayerPrefs
{
    private static Dictionary<string, string>? values;

    private static string Path => KrFileManager.PersistentDataPath + "/preferences.json";

    private static Dictionary<string, string> Values => values ??= Load();

    public static bool HasKey(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int _default = 0) =>
        int.TryParse(Values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int value) ? value : _default;

    public static void SetInt(string key, int value)
    {
        Values[key] = value.ToString(CultureInfo.InvariantCulture);
        File.WriteAllText(Path + ".new", JsonSerializer.Serialize(Values));
        File.Move(Path + ".new", Path, true);
    }

    private static Dictionary<string, string> Load()
    {
        try { return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(Path)) ?? []; }
        catch (Exception e) when (e is IOException or JsonException)
        {
            if (File.Exists(Path)) Log.Exception(e);
            return [];
        }
    }
}
