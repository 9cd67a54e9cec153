using System.Globalization;
using System.Runtime.InteropServices;
using Groundwork;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>Plays one journey in this process.</summary>
public static partial class Harness
{
    /// <summary>Every run rolls the same dice.</summary>
    private const int Seed = 1;

    private static readonly List<string> options = [];

    /// <summary>Of the pictures, unless a journey chooses for itself. Nothing else in the game depends on it.</summary>
    public static PictureLevel Quality { get; set; } = PictureLevel.Medium;

    /// <summary>What was asked for on the command line, for journeys whose pictures are there to be looked at.</summary>
    public static PictureLevel? ChosenQuality { get; set; }

    /// <summary>The window's size in pixels, if one was asked for.</summary>
    public static (int Width, int Height)? ChosenSize { get; set; }

    /// <summary>Pictures also replace those of the project that they are made for.</summary>
    public static bool KeepsPictures { get; set; }

    public static string Root { get; } = FindRoot();

    public static string OutFolder { get; } = Path.Combine(Root, "out");

    private static string ModelsFolder => Path.Combine(OutFolder, "models");

    /// <summary>Bakes all models of this build, once for all journeys: side by side, each would bake the same ones.</summary>
    public static void BakeModels()
    {
        string mark = Path.Combine(ModelsFolder, "baked"), build = typeof(Models).Module.ModuleVersionId.ToString();
        Models.Folder = ModelsFolder;
        Game.KeepFiles();
        if (File.Exists(mark) && File.ReadAllText(mark) == build) return;
        AllModels.Register();
        Parallel.ForEach(AllModels.Names, static name => Models.Load(name));
        Models.Baking.Wait();
        File.WriteAllText(mark, build);
    }

    /// <summary>Touches neither the player's files nor the desktop. Gives the exit code.</summary>
    public static int Play(Journey journey, bool isWatched = false)
    {
        if (!isWatched) HideWindow();
        DirectoryInfo files = Directory.CreateTempSubdirectory("groundwork-journey");
        Folders.UseRoot(files.FullName);
        BakeModels();
        Desktop.Current = new QuietDesktop();
        FastRandom.UsualSeed = Seed;
        MainThread.WaitsForWork = true;
        try
        {
            string? fault = journey.Run(isWatched);
            Console.WriteLine(fault ?? $"{journey.Name} passed");
            return fault is null ? 0 : 1;
        }
        finally { files.Delete(recursive: true); }
    }

    /// <summary>Opens the scene of a journey for a person to play.</summary>
    public static int Try(Journey journey)
    {
        Models.Folder = ModelsFolder; // those that were baked before are found again
        using GameWindow window = Game.OpenWindow();
        journey.Try(window);
        return 0;
    }

    /// <summary>
    /// The game draws into memory, always by the processor: no window opens, no screen is needed, nobody's mouse gets in the way,
    /// and the pictures are the same on every computer.
    /// </summary>
    private static void HideWindow()
    {
        if (!OperatingSystem.IsLinux()) return;
        _ = SetVariable("SDL_VIDEO_DRIVER", "offscreen", 1);
        _ = SetVariable("LIBGL_ALWAYS_SOFTWARE", "1", 1);
    }

    /// <summary>Native libraries don't see what .NET sets.</summary>
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int replaces);

    private static string FindRoot()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Groundwork.slnx"))) return folder.FullName;
        return Environment.CurrentDirectory;
    }

    // What the command line says about how journeys are played.

    /// <summary>Those that hold for every journey, also for one in a process of its own.</summary>
    public static IReadOnlyList<string> Options => options;

    /// <summary>The code of the language in which journeys are played, if not English.</summary>
    public static string? Language { get; private set; }

    /// <summary>Takes an option. False when there is none like this.</summary>
    public static bool Take(string option)
    {
        string[] parts = option.Split('=', 2);
        string value = parts[^1];
        switch (parts[0])
        {
            case "--list" or "--watch" or "--try":
                return true;
            case "--draft":
                Quality = PictureLevel.Draft;
                return true;
            case "--keep":
                KeepsPictures = true;
                break;
            case "--quality" when Enum.TryParse(value, ignoreCase: true, out PictureLevel level):
                ChosenQuality = level;
                break;
            case "--language":
                Language = value;
                break;
            case "--size" when ReadSize(value) is { } size:
                ChosenSize = size;
                break;
            default:
                return false;
        }
        options.Add(option);
        return true;
    }

    private static (int Width, int Height)? ReadSize(string value) =>
        value.Split('x') is [var wide, var high] && int.TryParse(wide, CultureInfo.InvariantCulture, out int width)
            && int.TryParse(high, CultureInfo.InvariantCulture, out int height)
            ? (width, height)
            : null;
}
