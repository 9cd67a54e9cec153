namespace Kr.Engine;

/// <summary>Looks at every text of the canvases: is it cut off, off the screen, or hard to read on what lies behind it?</summary>
public static class TextCheck
{
    /// <summary>Paints all canvases over a picture of the world, or over black, and gives a line for each fault.</summary>
    public static List<string> Run(int width, int height, Sprite? behind = null) => throw new NotImplementedException();
}
