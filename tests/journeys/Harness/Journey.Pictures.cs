using Kr.Engine;

namespace Journeys;

// Pictures, and the window that they are drawn in.
public abstract partial class Journey
{
    /// <summary>Seconds for one picture, on the slowest computer.</summary>
    private const double LongestDrawing = 240;

    private WorldCopy worldCopy = new();
    private GameWindow? window;

    /// <summary>Shows every frame at the speed of the game.</summary>
    private bool IsWatched { get; set; }

    private (int Width, int Height) Size => Harness.ChosenSize ?? WindowSize;

    protected GameWindow Window => window ?? OpenWindow();

    private GameWindow OpenWindow()
    {
        bool isCovered = WorldPicture.IsCovered;
        window = new GameWindow("Groundwork", Size.Width, Size.Height);
        window.Add(new WorldPicture());
        window.Add(worldCopy);
        window.Add(new CanvasLayer());
        WorldPicture.IsCovered = isCovered;
        Display.IsSynchronised = false;
        PictureSettings.UploadBudget = int.MaxValue; // few frames are drawn, and each shall be complete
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
        if (Harness.KeepsPictures && this is IKeepsPictures keeper) keeper.PlaceOf(name).Take(PathOf(name));
        Window.Show();
        if (shot.FindFault() is { } fault) errors.Add($"{name}: {fault}");
        return shot;
    }

    /// <summary>The same of the world alone.</summary>
    protected void PictureWithoutDisplay(string name)
    {
        Canvas[] canvases = [.. Scenes.FindAll<Canvas>()];
        foreach (Canvas canvas in canvases) canvas.Object.SetActive(false);
        Picture(name);
        foreach (Canvas canvas in canvases) canvas.Object.SetActive(true);
    }

    /// <summary>Saves a picture that the journey has made by itself.</summary>
    protected void SaveFile(string name, byte[] file)
    {
        File.WriteAllBytes(Path.Combine(Harness.OutFolder, name), file);
        if (Harness.KeepsPictures && this is IKeepsPictures keeper) keeper.PlaceOf(name).Write(file);
    }

    /// <summary>The only picture of a case needs no name.</summary>
    protected string PathOf(string picture)
    {
        string name = picture.Length == 0 ? Name : $"{Name}-{picture}";
        return Path.Combine(Harness.OutFolder, name.Replace('/', '-') + ".png");
    }

    /// <summary>For journeys that exist to be looked at: the quality that was asked for, or their usual one.</summary>
    protected static PictureLevel QualityOr(PictureLevel usual) => Harness.ChosenQuality ?? usual;

    /// <summary>Draws until no texture and no mesh is missing in the picture.</summary>
    private void DrawComplete()
    {
        double latest = Clock.RealNow + LongestDrawing;
        bool isCovered = WorldPicture.IsCovered;
        WorldPicture.IsCovered = true; // textures are also painted while no world is drawn, which would take seconds each time
        for (; !WorldPicture.IsComplete; Thread.Sleep(1)) Draw(latest);
        WorldPicture.IsCovered = isCovered;
        do
        {
            worldCopy.IsWanted = true;
            Draw(latest);
        }
        while (!WorldPicture.IsComplete);
    }

    private void Draw(double latest)
    {
        if (Clock.RealNow > latest) throw new JourneyException($"after {LongestDrawing} s the picture still lacks something");
        Window.Draw();
    }
}
