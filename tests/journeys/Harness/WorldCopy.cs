using Kr.Engine;

namespace Journeys;

/// <summary>Lies between the world and the interface, and keeps what is drawn by then.</summary>
internal sealed class WorldCopy : IPictureLayer
{
    private GameWindow window = null!;
    private Texture? copy;

    public bool IsWanted { get; set; }

    public void Start(GameWindow window) => this.window = window;

    public void Draw(int width, int height)
    {
        if (!IsWanted) return;
        IsWanted = false;
        copy = IsWorldShown ? window.ReadPixels() : null;
    }

    public void Stop() { }

    /// <summary>Null when no world was shown.</summary>
    public Texture? Take() => copy;

    private static bool IsWorldShown => !WorldPicture.IsCovered && Camera.Main != null;
}
