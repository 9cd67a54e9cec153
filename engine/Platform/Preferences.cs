using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kr.Engine;

/// <summary>Choices that belong to this computer and not to a player's profile: numbers and texts by name, kept on disk.</summary>
public static class Preferences
{
    /// <summary>Several changes in a row become one write.</summary>
    private const double WriteDelay = 1;

    private sealed class Store
    {
        public Dictionary<string, int> Ints { get; init; } = [];
        public Dictionary<string, float> Floats { get; init; } = [];
        public Dictionary<string, string> Texts { get; init; } = [];
    }

    private static readonly JsonSerializerOptions format = new()
    {
        WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals, RespectNullableAnnotations = true,
    };

    private static readonly Lock writing = new();
    private static Store? loaded;
    private static string path = "";
    private static double? dueAt;
    private static int version, writtenVersion;

    private static Store Values => loaded ??= Read();

    public static bool Has(string key) => Values.Ints.ContainsKey(key) || Values.Floats.ContainsKey(key) || Values.Texts.ContainsKey(key);

    public static int GetInt(string key, int otherwise = 0) => Values.Ints.GetValueOrDefault(key, otherwise);

    public static float GetFloat(string key, float otherwise = 0) => Values.Floats.GetValueOrDefault(key, otherwise);

    public static string GetString(string key, string otherwise = "") => Values.Texts.GetValueOrDefault(key, otherwise);

    public static void Set(string key, int value)
    {
        if (Values.Ints.TryGetValue(key, out int old) && old == value) return;
        Forget(key);
        Values.Ints[key] = value;
    }

    public static void Set(string key, float value)
    {
        if (Values.Floats.TryGetValue(key, out float old) && old == value) return;
        Forget(key);
        Values.Floats[key] = value;
    }

    public static void Set(string key, string value)
    {
        if (Values.Texts.TryGetValue(key, out string? old) && old == value) return;
        Forget(key);
        Values.Texts[key] = value;
    }

    public static void Delete(string key)
    {
        if (Has(key)) Forget(key);
    }

    public static void DeleteAll()
    {
        _ = Values;
        loaded = new Store();
        MarkChanged();
    }

    /// <summary>Writes changes now instead of a moment later.</summary>
    public static void Save()
    {
        if (dueAt is null) return;
        dueAt = null;
        Write(path, JsonSerializer.SerializeToUtf8Bytes(Values, format), version);
    }

    /// <summary>A key has one value, whatever its kind.</summary>
    private static void Forget(string key)
    {
        Values.Ints.Remove(key);
        Values.Floats.Remove(key);
        Values.Texts.Remove(key);
        MarkChanged();
    }

    private static void MarkChanged()
    {
        version++;
        dueAt ??= Clock.RealNow + WriteDelay;
    }

    /// <summary>Writes in the background when changes have waited long enough.</summary>
    internal static void EndFrame()
    {
        if (dueAt is { } due && Clock.RealNow >= due) SaveInBackground();
    }

    private static void SaveInBackground()
    {
        dueAt = null;
        byte[] content = JsonSerializer.SerializeToUtf8Bytes(Values, format);
        string file = path;
        int written = version;
        Task.Run(() => Write(file, content, written));
    }

    private static void Write(string file, byte[] content, int version)
    {
        lock (writing)
        {
            if (version <= writtenVersion) return; // a later state is on disk already
            try
            {
                DurableFile.Write(file, stream => stream.Write(content));
                writtenVersion = version;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, file); }
        }
    }

    private static Store Read()
    {
        path = Path.Combine(Folders.Persistent, "preferences.json");
        if (!File.Exists(path)) return new Store();
        try { return JsonSerializer.Deserialize<Store>(File.ReadAllBytes(path), format) ?? throw new JsonException("It is empty."); }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences cannot be read and start anew; the old file is kept beside them. {e.Message}", path);
            DurableFile.SetAside(path);
            return new Store();
        }
    }

    /// <summary>Forgets what was read, as a new start of the program does. For tests.</summary>
    public static void Reload()
    {
        Save();
        lock (writing)
        {
            loaded = null;
            dueAt = null;
        }
    }
}
