namespace Kr.UI;

/// <summary>Pictures of the interface that are loaded when they are first seen.</summary>
public static class Pictures
{
    /// <summary>Shows a picture, or darkness where there is none.</summary>
    public static void Show(this Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.Color = sprite is null ? Palette.Night : Color.White;
    }

    /// <summary>
    /// Gives the delivered picture, or null when there is none; the log tells of it only where a picture was expected to be.
    /// </summary>
    public static Sprite? Find(string path) => Resources.Exists<Sprite>(path) ? Resources.Load<Sprite>(path) : null;
}
