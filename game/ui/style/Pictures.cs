namespace Kr.UI;

/// <summary>Pictures of the interface that are loaded when they are first seen.</summary>
public static class Pictures
{
    /// <summary>More than a page shows. A picture takes up to 8 MB, and there are some two hundred.</summary>
    internal const int Kept = 24;

    /// <summary>The one that was asked for last is the last. Each of them has one use.</summary>
    private static readonly List<string> recent = [];

    /// <summary>Shows a picture, or darkness where there is none.</summary>
    public static void Show(this Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.Color = sprite is null ? Palette.Night : Color.White;
    }

    /// <summary>
    /// Gives the delivered picture, or null when there is none; the log tells of it only where a picture was expected to be. It goes when
    /// others have been asked for since and nothing shows it any more.
    /// </summary>
    public static Sprite? Find(string path)
    {
        if (!Resources.Exists<Sprite>(path)) return null;
        Sprite? found = Resources.Load<Sprite>(path);
        if (recent.Remove(path)) Resources.Release<Sprite>(path);
        recent.Add(path);
        if (recent.Count <= Kept) return found;
        Resources.Release<Sprite>(recent[0]);
        recent.RemoveAt(0);
        return found;
    }
}
