namespace Kr.VisualFx;

/// <summary>The picture from which all flares take their shapes.</summary>
public sealed class QuellumAtlas : Component
{
    /// <param name="UV">Its place in the picture, from (0, 0) lower left to (1, 1).</param>
    public sealed record Entry(string Name, Rect UV);

    public Texture? texture;
    public List<Entry> elementsList = [];

    [Unused] public int IndexOf(string name) => elementsList.FindIndex(entry => entry.Name == name);
}
