using SkiaSharp;

namespace Kr.Engine;

public enum FontWeight { Light, Regular, Bold }

/// <summary>
/// Finds fonts by their file names: in the folder "fonts" beside the game first, then among the system's. There is always one to write
/// with.
/// </summary>
public static class Fonts
{
    /// <summary>Fonts delivered with the game, any way round of naming: "RobotoCondensed-Bold", "RobotoCondensed_700Bold".</summary>
    private const string OwnTypeface = "RobotoCondensed";

    /// <summary>Families that stand in for it, narrow ones first; one of them comes with nearly every system.</summary>
    private static readonly string[] substitutes =
    [
        "DejaVu Sans Condensed", "Liberation Sans Narrow", "Arial Narrow", "Segoe UI", "Helvetica Neue", "Liberation Sans", "Arial",
        "DejaVu Sans", "Noto Sans",
    ];

    private static readonly Dictionary<(string, FontWeight), Font?> found = [];
    private static readonly Dictionary<string, Font> byPath = [];
    private static readonly Dictionary<int, Font?> helpers = [];
    private static List<string>? delivered, installed;

    public static Font Light => field ??= OwnFace(FontWeight.Light);

    public static Font Regular => field ??= OwnFace(FontWeight.Regular);

    public static Font Bold => field ??= OwnFace(FontWeight.Bold);

    /// <summary>Ends the start with a word to the player where there is nothing to write with.</summary>
    internal static void Require()
    {
        if (!Files().Any() && SKTypeface.FromFamilyName(null) is not { GlyphCount: > 0 })
            throw new StartException("The game found no font to write with. Please install one.", OwnTypeface);
    }

    /// <summary>The game's own face.</summary>
    public static Font Own(FontWeight weight) => weight switch
    {
        FontWeight.Light => Light,
        FontWeight.Bold => Bold,
        _ => Regular,
    };

    private static Font OwnFace(FontWeight weight)
    {
        if (Find(OwnTypeface, weight) is { } own) return own;
        SKTypeface face = substitutes.Select(family => InstalledFace(family, weight)).FirstOrDefault(f => f is not null)
            ?? (Files().FirstOrDefault() is { } file ? SKTypeface.FromFile(file) : null)
            ?? SKTypeface.FromFamilyName(null);
        Log.Warning($"The font {OwnTypeface} was not found beside the game or on this system; {face.FamilyName} is used instead.");
        Font font = Substitute(face, weight);
        if (weight != FontWeight.Bold) font.Bold = Bold;
        return font;
    }

    /// <summary>Windows and macOS know their fonts by name; elsewhere the names of the files tell.</summary>
    private static SKTypeface? InstalledFace(string family, FontWeight weight)
    {
        SKFontStyle style = weight == FontWeight.Bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        if (SKFontManager.Default.MatchFamily(family, style) is { GlyphCount: > 0 } face && face.FamilyName == family) return face;
        string? file = FileOf(family, weight) ?? FileOf(family, FontWeight.Regular);
        return file is null ? null : SKTypeface.FromFile(file);
    }

    /// <summary>
    /// Another face in place of the game's own. It is narrowed until it takes no more room, since all layouts are made for that one.
    /// </summary>
    internal static Font Substitute(SKTypeface face, FontWeight weight)
    {
        // With the width of an average character in the game's own face, as a share of the size.
        (string Sample, float Light, float Regular, float Bold)[] own =
        [
            ("Take this mission? Gemietete Maschinen lassen sich nicht verkaufen.", 0.400f, 0.408f, 0.416f),
            ("ABCDEFGHIJKLMNOPQRSTUVWXYZ", 0.549f, 0.553f, 0.560f),
            ("0123456789", 0.486f, 0.493f, 0.505f),
        ];
        const float OwnLineHeight = 1.172f;

        using var font = new SKFont(face, Font.ShapingSize);
        float stretch = 1;
        foreach (var (sample, light, regular, bold) in own)
        {
            float wanted = weight switch { FontWeight.Light => light, FontWeight.Bold => bold, _ => regular };
            stretch = MathF.Min(stretch, wanted * sample.Length * Font.ShapingSize / font.MeasureText(sample));
        }
        return new Font(face, stretch) { LineHeight = OwnLineHeight };
    }

    /// <summary>The face of a family, or null when there is no such file.</summary>
    public static Font? Find(string family, FontWeight weight)
    {
        lock (found)
        {
            if (found.TryGetValue((family, weight), out Font? known)) return known;
            Font? font = FileOf(family, weight) is { } file ? Load(file, 0) : null;
            found[(family, weight)] = font;
            if (font is not null && weight != FontWeight.Bold) font.Bold = Find(family, FontWeight.Bold);
            return font;
        }
    }

    private static string? FileOf(string family, FontWeight weight)
    {
        string wanted = Plain(family);
        return Files().FirstOrDefault(f => Plain(Path.GetFileNameWithoutExtension(f)) is var name
            && name.StartsWith(wanted, StringComparison.Ordinal) && IsWeight(name[wanted.Length..], weight));
    }

    /// <summary>Languages that need signs of their own: the font of each, and its place in Debian's collection of them all.</summary>
    private static readonly (string Code, string Family, int Index)[] asian =
        [("ja", "NotoSansJP", 0), ("ko", "NotoSansKR", 1), ("zh-Hans", "NotoSansSC", 2), ("zh-Hant", "NotoSansTC", 3)];

    /// <summary>The first sign that only those languages write.</summary>
    private const int FirstAsianSign = 0x1100;

    /// <summary>The face for a language that needs signs of its own, or null when there is no such font.</summary>
    public static Font? ForLanguage(string code, FontWeight weight)
    {
        var (_, family, index) = Array.Find(asian, one => one.Code == code);
        if (family is null) return null;
        if (Find(family, weight) is { } own) return own;
        return CollectionOf(weight) is { } collection ? Load(collection, index) : null;
    }

    /// <summary>Whether there is a face for such a language. None is loaded.</summary>
    public static bool HasFaceFor(string code, FontWeight weight = FontWeight.Regular) =>
        Array.Find(asian, one => one.Code == code).Family is { } family && (FileOf(family, weight) ?? CollectionOf(weight)) is not null;

    private static string? CollectionOf(FontWeight weight) => Files().FirstOrDefault(file =>
        Plain(Path.GetFileNameWithoutExtension(file)) is var name && name.StartsWith("notosanscjk", StringComparison.Ordinal)
            && file.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase) && IsWeight(name, weight));

    /// <summary>Lets go of a font that is leaving memory.</summary>
    internal static void Forget(Font font)
    {
        lock (found)
            foreach (var key in found.Where(entry => ReferenceEquals(entry.Value, font)).Select(static entry => entry.Key).ToArray())
                found.Remove(key);
        lock (helpers)
            foreach (int character in helpers.Keys.Where(key => ReferenceEquals(helpers[key], font)).ToArray())
                helpers.Remove(character);
        lock (byPath)
            foreach (string file in byPath.Where(entry => ReferenceEquals(entry.Value, font)).Select(static entry => entry.Key).ToArray())
                byPath.Remove(file);
    }

    /// <summary>A font that has a character, found once for each: names can be written in any language.</summary>
    internal static Font? WithCharacter(int character)
    {
        lock (helpers)
        {
            if (helpers.TryGetValue(character, out Font? helper)) return helper;
            if (character >= FirstAsianSign && AsianFaceWith(character) is { } delivered) return helpers[character] = delivered;
            SKTypeface? face = SKFontManager.Default.MatchCharacter(character);
            if (face is not null && helpers.Values.FirstOrDefault(f => f?.Face.FamilyName == face.FamilyName) is { } known)
                return helpers[character] = known;
            return helpers[character] = face is null ? null : new Font(face);
        }
    }

    private static Font? AsianFaceWith(int character)
    {
        foreach (var (code, _, _) in asian)
            if (ForLanguage(code, FontWeight.Regular) is { } face && face.Has(character)) return face;
        return null;
    }

    private static Font? Load(string file, int index)
    {
        string key = $"{file}#{index}";
        lock (byPath)
        {
            if (byPath.TryGetValue(key, out Font? known)) return known;
            SKTypeface? face = SKTypeface.FromFile(file, index);
            if (face is null)
            {
                Log.Warning($"The font file \"{file}\" cannot be read.");
                return null;
            }
            return byPath[key] = new Font(face);
        }
    }

    private static string Plain(string name) => name.Replace("-", "").Replace("_", "").Replace(" ", "").ToLowerInvariant();

    private static bool IsWeight(string name, FontWeight weight)
    {
        string end = name.ToLowerInvariant();
        return !end.Contains("italic") && !end.Contains("oblique") && weight switch
        {
            FontWeight.Light => end.EndsWith("light", StringComparison.Ordinal) && !end.EndsWith("extralight", StringComparison.Ordinal),
            FontWeight.Bold => end.EndsWith("bold", StringComparison.Ordinal) && !end.EndsWith("semibold", StringComparison.Ordinal)
                && !end.EndsWith("extrabold", StringComparison.Ordinal),
            _ => end.Length == 0 || end.EndsWith("regular", StringComparison.Ordinal),
        };
    }

    /// <summary>Files beside the game come first; the system's folders are searched only when nothing there will do.</summary>
    private static IEnumerable<string> Files()
    {
        delivered ??= [.. FontsIn(Path.Combine(AppContext.BaseDirectory, "fonts"))];
        foreach (string file in delivered) yield return file;
        installed ??= [.. SystemFolders().SelectMany(FontsIn)];
        foreach (string file in installed) yield return file;
    }

    private static IEnumerable<string> SystemFolders()
    {
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        if (OperatingSystem.IsWindows()) yield break;
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        yield return Path.Combine(home, ".fonts");
        yield return Path.Combine(home, ".local/share/fonts");
        yield return "/usr/local/share/fonts";
        yield return "/usr/share/fonts";
        yield return "/Library/Fonts";
        yield return "/System/Library/Fonts";
    }

    private static IEnumerable<string> FontsIn(string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return Directory.EnumerateFiles(folder, "*", options)
            .Where(f => f.EndsWith(".ttf", StringComparison.OrdinalIgnoreCase) || f.EndsWith(".otf", StringComparison.OrdinalIgnoreCase)
                || f.EndsWith(".ttc", StringComparison.OrdinalIgnoreCase))
            .Order(StringComparer.Ordinal);
    }
}
