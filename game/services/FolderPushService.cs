using System.Collections;

namespace Kr;

/// <summary>Takes messages out of a folder: each is a text file with a key and its value, parted by "=", on each line.</summary>
internal sealed class FolderPushService(string folder) : IKrPushService
{
    private const string TokenKey = "pushToken";
    private const float SecondsBetweenLooks = 2;

    /// <summary>Files of others, with the time of their last change: they are neither deleted nor read again.</summary>
    private readonly Dictionary<string, DateTime> notes = [];

    public void Start(Action<string> onToken, Action<PushMessage> onMessage)
    {
        if (!KrPlayerPrefs.HasKey(TokenKey)) KrPlayerPrefs.SetString(TokenKey, Guid.NewGuid().ToString("N"));
        onToken(KrPlayerPrefs.GetString(TokenKey));
        ServiceRoutines.Start(Watch(onMessage));
    }

    private IEnumerator Watch(Action<PushMessage> onMessage)
    {
        while (true)
        {
            foreach (PushMessage message in KrAnalytics.IsAllowed ? Take() : []) onMessage(message);
            yield return Wait.RealSeconds(SecondsBetweenLooks);
        }
    }

    /// <summary>A message is gone before it works, so that it never works twice.</summary>
    private List<PushMessage> Take()
    {
        string[] paths = [];
        Try(() => paths = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt") : []);
        var messages = new List<PushMessage>();
        foreach (string path in paths.Order()) Try(() => Take(path, messages)); // one that is locked doesn't hold up the others
        return messages;
    }

    private void Take(string path, List<PushMessage> messages)
    {
        DateTime changed = File.GetLastWriteTimeUtc(path);
        if (notes.TryGetValue(path, out DateTime seen) && seen == changed) return;
        KeyValuePair<string, string>[] data = [.. File.ReadLines(path).Select(Parse)];
        if (Array.Exists(data, static pair => KrFirebase.IsKnown(pair.Key)))
        {
            File.Delete(path);
            messages.Add(new PushMessage(Path.GetFileNameWithoutExtension(path), data));
        }
        else notes[path] = changed;
    }

    private static void Try(Action read)
    {
        try { read(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning("[Firebase]: " + e.Message); }
    }

    private static KeyValuePair<string, string> Parse(string line)
    {
        int sign = line.IndexOf('=');
        return sign < 0 ? new(line, "") : new(line[..sign], line[(sign + 1)..]);
    }
}
