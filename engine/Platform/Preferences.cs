namespace Kr.Engine;

/// <summary>Choices that belong to this computer and not to a player's profile: numbers and texts by name, kept on disk.</summary>
public static class Preferences
{
    /// <summary>Several changes in a row become one write. One that fails is tried again as much later.</summary>
    private const double WriteDelay = 1;

    private static readonly Lock writing = new();
    private static PreferenceValues? loaded;
    private static string path = "";
    private static double dueAt;
    private static int version;
    private static volatile int writtenVersion;
    private static bool hasFailed;

    /// <summary>Another program has held the file since the start. What it says is added before it is written.</summary>
    private static bool isUnread;

    private static PreferenceValues Values => loaded ??= Read();

    private static bool HasChanges => version > writtenVersion;

    public static bool Has(string key) => Values.Has(key);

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
        loaded = new PreferenceValues();
        isUnread = false;
        MarkChanged();
    }

    /// <summary>Writes changes now instead of a moment later, and waits until they are on the disk.</summary>
    public static void Save()
    {
        if (HasChanges && IsRead()) Write(path, Values.ToBytes(), version);
    }

    /// <summary>A key has one value, whatever its kind.</summary>
    private static void Forget(string key)
    {
        Values.Remove(key);
        MarkChanged();
    }

    private static void MarkChanged()
    {
        if (!HasChanges) dueAt = Clock.RealNow + WriteDelay;
        version++;
    }

    /// <summary>Writes in the background when changes have waited long enough.</summary>
    internal static void EndFrame()
    {
        if (HasChanges && Clock.RealNow >= dueAt) SaveInBackground();
    }

    private static void SaveInBackground()
    {
        dueAt = Clock.RealNow + WriteDelay;
        if (!IsRead()) return;
        byte[] content = Values.ToBytes();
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
                hasFailed = false;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!hasFailed) Log.Exception(e, file);
                hasFailed = true;
            }
        }
    }

    private static PreferenceValues Read()
    {
        path = Path.Combine(Folders.Persistent, "preferences.json");
        var values = new PreferenceValues();
        try
        {
            if (File.Exists(path)) Take(HeldFile.Await(() => File.ReadAllBytes(path)), values);
        }
        catch (IOException e)
        {
            isUnread = true;
            Log.Warning($"The preferences can't be read yet: {e.Message}", path);
        }
        catch (UnauthorizedAccessException e)
        {
            Log.Warning($"The preferences start anew; the old file is kept beside them. {e.Message}", path);
            DurableFile.SetAside(path);
        }
        return values;
    }

    private static void Take(byte[] content, PreferenceValues values)
    {
        if (values.Read(content) is not { } fault) return;
        Log.Warning($"Some preferences can't be read and start anew; a copy of the file is kept beside them. {fault}", path);
        File.Copy(path, path + ".damaged", overwrite: true);
    }

    /// <summary>A file that nobody has read yet must not be replaced.</summary>
    private static bool IsRead()
    {
        if (!isUnread) return true;
        try
        {
            var values = new PreferenceValues();
            if (File.Exists(path)) Take(File.ReadAllBytes(path), values);
            Values.Add(values);
            isUnread = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // still held
        return !isUnread;
    }

    /// <summary>Forgets what was read, as a new start of the program does. For tests.</summary>
    public static void Reload()
    {
        Save();
        lock (writing)
        {
            loaded = null;
            isUnread = hasFailed = false;
            writtenVersion = version;
        }
    }
}
