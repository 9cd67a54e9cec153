using System.Text;

namespace DevTools.Texts;

/// <summary>Finds the font files with which the game writes its languages, and what they can draw.</summary>
internal sealed class GameFonts(params string[] folders)
{
    private const string Latin = "RobotoCondensed";

    /// <summary>Fonts of languages with signs of their own, and the place of each in Debian's collection of them all.</summary>
    private static readonly Dictionary<string, (string Family, int Index)> asian =
        new() { ["ja"] = ("NotoSansJP", 0), ["ko"] = ("NotoSansKR", 1), ["zh-Hans"] = ("NotoSansSC", 2) };

    private readonly string[] files =
    [
        .. folders.Where(Directory.Exists).SelectMany(static folder => Directory.EnumerateFiles(folder, "*Regular.*",
            SearchOption.AllDirectories)),
    ];

    /// <summary>Null when the fonts aren't on this computer.</summary>
    public HashSet<Rune>? LettersOf(string language)
    {
        if (Find(Latin) is not { } latin) return null;
        HashSet<Rune> letters = FontFile.ReadLetters(latin);
        if (!asian.TryGetValue(language, out var face)) return letters;
        if (Find(face.Family) is { } own) letters.UnionWith(FontFile.ReadLetters(own));
        else if (Find("NotoSansCJK") is { } collection) letters.UnionWith(FontFile.ReadLetters(collection, face.Index));
        else return null;
        return letters;
    }

    private string? Find(string family) =>
        Array.Find(files, file => Path.GetFileName(file).StartsWith(family, StringComparison.OrdinalIgnoreCase));
}
