namespace Kr.Engine;

/// <summary>Pictures of the canvases without a window, for tests and for pictures inside the world.</summary>
public static class CanvasPictures
{
    /// <summary>Paints all canvases at a screen size and writes a PNG file.</summary>
    public static void Save(string path, int width, int height, Sprite? behind = null) => throw new NotImplementedException();

    /// <summary>Paints one object and what lies below it into a texture of the same proportions.</summary>
    public static void Paint(SceneObject thing, Texture into) => throw new NotImplementedException();
}
