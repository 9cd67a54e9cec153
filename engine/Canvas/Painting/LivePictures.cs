namespace Kr.Engine;

/// <summary>Graphics that show textures: they are painted again when the texture has changed.</summary>
internal static class LivePictures
{
    private static readonly List<(Graphic Graphic, Texture Texture, int Version)> shown = [];

    /// <summary>Registers what a graphic shows now, in place of what it showed before.</summary>
    public static void Show(Graphic graphic, Texture? texture)
    {
        shown.RemoveAll(s => ReferenceEquals(s.Graphic, graphic));
        if (texture is not null) shown.Add((graphic, texture, texture.Version));
    }

    public static void MarkChanged()
    {
        for (int i = 0; i < shown.Count; i++)
        {
            var (graphic, texture, version) = shown[i];
            if (texture.Version == version) continue;
            shown[i] = (graphic, texture, texture.Version);
            graphic.MarkChanged();
        }
    }
}
