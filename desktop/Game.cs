using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.Sounds;
using Kr.Engine;

namespace Groundwork;

/// <summary>Puts the engine, the rules and the content together.</summary>
public static class Game
{
    /// <summary>What other threads register while the window opens. <see cref="Begin"/> waits for it.</summary>
    private static Task? registering;

    /// <summary>What has been computed once is found again at the next start. To be called before the window opens.</summary>
    public static void KeepFiles()
    {
        KeptFile.Folder = Models.Folder;
        KeptPaintings.Get = KeptFile.Get;
    }

    /// <summary>The window with everything that draws in it, from back to front.</summary>
    public static GameWindow OpenWindow(int width = 1280, int height = 720)
    {
        KeepFiles();
        // The driver takes half a second for the window, and needs one thread.
        registering = Task.Run(Register);
        AllScenes.Prepare();
        var window = new GameWindow("Groundwork", width, height);
        window.SetIcon(Path.Combine(AppContext.BaseDirectory, "Groundwork.png"));
        window.Add(new WorldPicture());
        window.Add(new CanvasLayer());
        return window;
    }

    /// <summary>Starts the first scene.</summary>
    public static void Begin()
    {
        KrDebug.Init();
        KrEventLogger.Init();
        Display.FullScreenKey = KrQualitySettings.ToggleFullScreen;
        if (LaunchOptions.Current.IsDevelopmentBuild) KrDebugConsole.EnableConsole();
        KeepFiles();
        Physics.Prepare();
        // Only once: what was loaded before a journey starts the game again is counted with the records that it was registered with.
        registering ??= Task.Run(Register);
        registering.GetAwaiter().GetResult();
        AllModels.Prepare();
        AllSounds.Prepare();
        AllScenes.Register();
        WorldPicture.IsCovered = true; // until a company's world is ready
        Scenes.Load(AllScenes.First, additive: false);
    }

    private static void Register()
    {
        AllModels.Register();
        AllSounds.Register();
        AllPictures.Register();
    }
}
