using SkiaSharp;

namespace Kr.Engine;

public enum FontWeight { Light, Regular, Bold }

/// <summary>
/// Finds fonts by their file names: in the folder "fonts" beside the game first, then among the system's. There is always one to write with.
/// </summary>
public static class Fonts
{
    /// <summary>Fonts delivered with the game, any way round of naming: "RobotoCondensed-Bold", "RobotoCondensed_700Bold".</summary>
    private const string Own = "RobotoCondensed";

    private static readonly Dictionary<(string, FontWeight), Font?> found = [];
    private static readonly Dictionary<string, Font> byPath = [];
    private static readonly Dictionary<int, Font?> helpers = [];
    private static List<string>? files;

    public static Font Light => field ??= OwnFace(FontWeight.Light);

    public static Font Regular => field ??= OwnFace(FontWeight.Regular);

    public static Font Bold => field ??= OwnFace(FontWeight.Bold);

    /// <summary>Ends the start with a word to the player where there is nothing to write with.</summary>
    internal static void Require()
    {
        if (Files.Count == 0 && SKTypeface.FromFamilyName(null) is not { GlyphCount: > 0 })
            throw new StartException("The game found no font to write with. Please install one.", Own);
    }

    private static Font OwnFace(FontWeight weight)
    {
        if (Find(Own, weight) is { } own) return own;
        SKTypeface? any = AnyFile(weight) is { } file ? SKTypeface.FromFile(file) : null;
        if (any is not { GlyphCount: > 0 }) any = SKTypeface.FromFamilyName(null, weight == FontWeight.Bold ? SKFontStyle.Bold : SKFontStyle.Normal);
        Log.Warning($"The font {Own} was not found beside the game or on this system; {any.FamilyName} is used instead.");
        var font = new Font(any);
        if (weight != FontWeight.Bold) font.Bold = Bold;
        return font;
    }

    private static string? AnyFile(FontWeight weight) =>
        Files.Find(f => Path.GetFileName(f).Contains("Sans", StringComparison.OrdinalIgnoreCase) && IsWeight(Path.GetFileNameWithoutExtension(f), weight))
        ?? Files.FirstOrDefault();

    /// <summary>The face of a family, or null when there is no such file.</summary>
    public static Font? Find(string family, FontWeight weight)
    {
        lock (found)
        {
            if (found.TryGetValue((family, weight), out Font? known)) return known;
            string wanted = Plain(family);
            string? file = Files.Find(f => Plain(Path.GetFileNameWithoutExtension(f)) is var name
                && name.StartsWith(wanted, StringComparison.Ordinal) && IsWeight(name[wanted.Length..], weight));
            Font? font = file is null ? null : Load(file, 0);
            found[(family, weight)] = font;
            if (font is not null && weight != FontWeight.Bold) font.Bold = Find(family, FontWeight.Bold);
            return font;
        }
    }

    /// <summary>
    /// The face for a language that needs signs of its own ("ja", "ko", "zh-Hans", "zh-Hant"), or null when no such font is installed.
    /// </summary>
    public static Font? ForLanguage(string code, FontWeight weight)
    {
        var (family, index) = code switch
        {
            "ja" => ("NotoSansJP", 0), "ko" => ("NotoSansKR", 1), "zh-Hans" or "zh-CHS" => ("NotoSansSC", 2), "zh-Hant" or "zh-CHT" => ("NotoSansTC", 3), _ => ("", 0),
        };
        if (family.Length == 0) return null;
        if (Find(family, weight) is { } own) return own;
        // Debian packs all four languages into one collection file for each weight.
        string? collection = Files.Find(f => Plain(Path.GetFileNameWithoutExtension(f)) is var name && name.StartsWith("notosanscjk", StringComparison.Ordinal)
            && f.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase) && IsWeight(name, weight));
        return collection is null ? null : Load(collection, index);
    }

    /// <summary>A font of the system that has a character, found once for each.</summary>
    internal static Font? WithCharacter(int character)
    {
        lock (helpers)
        {
            if (helpers.TryGetValue(character, out Font? helper)) return helper;
            SKTypeface? face = SKFontManager.Default.MatchCharacter(character);
            if (face is not null && helpers.Values.FirstOrDefault(f => f?.Face.FamilyName == face.FamilyName) is { } known) return helpers[character] = known;
            return helpers[character] = face is null ? null : new Font(face);
        }
    }

    private static Font? Load(string file, int index)
    {
        string key = $"{file}#{index}";
        if (byPath.TryGetValue(key, out Font? known)) return known;
        SKTypeface? face = SKTypeface.FromFile(file, index);
        if (face is null) { Log.Warning($"The font file \"{file}\" cannot be read."); return null; }
        return byPath[key] = new Font(face);
    }

    private static string Plain(string name) => name.Replace("-", "").Replace("_", "").Replace(" ", "").ToLowerInvariant();

    private static bool IsWeight(string name, FontWeight weight)
    {
        string end = name.ToLowerInvariant();
        return !end.Contains("italic") && !end.Contains("oblique") && weight switch
        {
            FontWeight.Light => end.EndsWith("light", StringComparison.Ordinal) && !end.EndsWith("extralight", StringComparison.Ordinal),
            FontWeight.Bold => end.EndsWith("bold", StringComparison.Ordinal) && !end.EndsWith("semibold", StringComparison.Ordinal) && !end.EndsWith("extrabold", StringComparison.Ordinal),
            _ => end.Length == 0 || end.EndsWith("regular", StringComparison.Ordinal),
        };
    }

    private static List<string> Files => files ??= [.. Folders().Where(Directory.Exists).SelectMany(FontsIn)];

    private static IEnumerable<string> Folders()
    {
        yield return Path.Combine(AppContext.BaseDirectory, "fonts");
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsWindows()) yield break;
        yield return Path.Combine(home, ".fonts");
        yield return Path.Combine(home, ".local/share/fonts");
        yield return "/usr/local/share/fonts";
        yield return "/usr/share/fonts";
        yield return "/Library/Fonts";
        yield return "/System/Library/Fonts";
    }

    private static IEnumerable<string> FontsIn(string folder)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return Directory.EnumerateFiles(folder, "*", options)
            .Where(f => f.EndsWith(".ttf", StringComparison.OrdinalIgnoreCase) || f.EndsWith(".otf", StringComparison.OrdinalIgnoreCase)
                || f.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase))
            .Order(StringComparer.Ordinal);
    }
}
