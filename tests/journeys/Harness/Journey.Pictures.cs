using Kr.Engine;

namespace Journeys;

// Pictures, and the window that they are drawn in.
public abstract partial class Journey
{
    private readonly WorldCopy worldCopy = new();
    private GameWindow? window;

    /// <summary>Shows every frame at the speed of the game.</summary>
    private bool IsWatched { get; set; }

    protected GameWindow Window => window ?? OpenWindow();

    private GameWindow OpenWindow()
    {
        bool isCovered = WorldPicture.IsCovered;
        window = new GameWindow("Groundwork", WindowSize.Width, WindowSize.Height);
        window.Add(new WorldPicture());
        window.Add(worldCopy);
        window.Add(new CanvasLayer());
        WorldPicture.IsCovered = isCovered;
        Display.IsSynchronised = false;
        return window;
    }

    private void Show()
    {
        Window.Draw();
        Window.Show();
        Thread.Sleep(10);
    }

    /// <summary>
    /// Draws the present frame, once its meshes and textures are ready, and saves it as out/JOURNEY-name.png. Fails when the
    /// world in it, or the whole picture, is nearly of one colour.
    /// </summary>
    protected Shot Picture(string name)
    {
        bool isDraft = PictureSettings.Level == PictureLevel.Draft; // else the journey has a quality of its own
        if (isDraft) PictureSettings.Apply(Harness.Quality);
        DrawComplete();
        if (isDraft) PictureSettings.Apply(PictureLevel.Draft);
        var shot = new Shot(Window.Capture(), worldCopy.Take());
        shot.Save(PathOf(name));
        Window.Show();
        if (shot.FindFault() is { } fault) errors.Add($"{name}: {fault}");
        return shot;
    }

    protected string PathOf(string picture) => Path.Combine(Harness.OutFolder, $"{Name.Replace('/', '-')}-{picture}.png");

    /// <summary>Draws until no texture and no mesh is missing in the picture.</summary>
    private void DrawComplete()
    {
        PictureSettings.UploadBudget = int.MaxValue;
        bool isCovered = WorldPicture.IsCovered;
        WorldPicture.IsCovered = true; // textures are also painted while no world is drawn, which would take seconds each time
        for (; !WorldPicture.IsComplete; Thread.Sleep(1)) Window.Draw();
        WorldPicture.IsCovered = isCovered;
        do
        {
            worldCopy.IsWanted = true;
            Window.Draw();
        }
        while (!WorldPicture.IsComplete);
    }
}
