using System.Globalization;
using Kr.Engine;

namespace Journeys;

// What the command line says about how journeys are played.
public static partial class Harness
{
    private static readonly List<string> options = [];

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
