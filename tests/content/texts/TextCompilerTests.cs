/*
 * Writes small text tables into a temporary folder, lets GameTexts compile them, and checks either
 * the data file that comes out or the faults it reports. The path of a table begins with its
 * language, and a row is a name, a bar and the text. Each test case gets its own instance and so
 * its own folder, which Dispose deletes.
 */
using DevTools.Texts;
using Kr.FileSystem;

namespace Content.Tests;

public sealed class TextCompilerTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tables").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void English_names_the_texts_and_stands_in_where_a_translation_is_missing()
    {
        Write("en/start.txt", "play 12 | Play\n\nquit | Quit {0}");
        Write("en/missions/lake.txt", "lake | The lake");
        // "Quit" finds the English "quit" despite its capital and from a table of another name.
        // The empty "play" counts as missing, so German gets "Play" below.
        Write("de/other.txt", "Quit | {0} beenden\nplay |");
        Write("zh-Hans/start.txt", "play | 开始");
        var texts = new GameTexts(folder);
        Assert.Empty(texts.Faults);

        string path = folder + "/loca.data";
        texts.Write(path);
        using var file = new KrLocalizationData();
        file.Open(path);
        // Positions tie the lists together: language 1 is "de", and its text 2 belongs to id 2,
        // "quit".
        Assert.Equal(["en", "de", "zh-Hans"], file.languageIndices[0]!.GetData<List<string>>()!);
        Assert.Equal(["lake", "play", "quit"], file.ids[0]!.GetData<List<string>>()!);
        Assert.Equal(["The lake", "Play", "{0} beenden"], file.languages[1]!.GetData<List<string>>()!);
        Assert.Equal(["The lake", "开始", "Quit {0}"], file.languages[2]!.GetData<List<string>>()!);
    }

    [Theory]
    [InlineData("{0} of {1:0.0} {C_Y}boxes{/C}", "{C_Y}Kisten{/C}:{NL}{1}, {0}", null)]
    [InlineData("{0} boxes", "Kisten", "lacks {0}")]
    [InlineData("Boxes", "{0} Kisten", "has {0}")]
    [InlineData("{Machine.KR_SUV}", "{Machine.KR_Van}", "lacks {Machine.KR_SUV}")]
    [InlineData("{C_B}Boxes{/C}", "{C_B}Kisten", "needs one {/C}")]
    [InlineData("{0} boxes", "{0} Kisten {o}", "mean nothing")]
    [InlineData("{0} boxes", "{0 Kisten", "mean nothing")]
    public void Marks_of_a_translation_are_those_of_the_English_text(string english, string german, string? fault)
    {
        Write("en/a.txt", "boxes | " + english);
        Write("de/a.txt", "boxes | " + german);
        IReadOnlyList<string> faults = new GameTexts(folder).Faults;
        // The first case has no fault: marks may change their order, {1} answers {1:0.0}, and {NL}
        // may be added.
        if (fault is null) Assert.Empty(faults);
        else Assert.Contains(faults, f => f.Contains("a.txt(1): error") && f.Contains(fault));
    }

    [Theory]
    [InlineData("boxes | Kisten\ncrates | Kästen", "no English text named crates")]
    [InlineData("boxes | Kisten\nBoxes | Kästen", "twice")]
    [InlineData("boxes | Kisten\nboxes 7 | Kisten", "English tables only")]
    [InlineData("boxes | Kisten\nKästen", "a row is")]
    public void Surplus_and_unreadable_rows_are_refused(string german, string fault)
    {
        Write("en/a.txt", "boxes 7 | Boxes");
        Write("de/a.txt", german);
        // The bad row is the second in each German table, so the reported row number is checked
        // along with the reason.
        Assert.Contains(new GameTexts(folder).Faults, f => f.Contains("a.txt(2): error") && f.Contains(fault));
    }

    [Fact]
    public void Letters_that_no_font_of_the_language_draws_are_refused()
    {
        Write("en/a.txt", "boxes | Boxes\ncrates | Crates");
        Write("ja/a.txt", "boxes | 箱 {NL}\ncrates | 箱");
        Write("ru/a.txt", "boxes | Ящики\ncrates | 箱");
        var texts = new GameTexts(folder);
        texts.CheckLetters(new GameFonts("/usr/share/fonts"));
        // The same sign stands in the Japanese and the Russian table, and just the Russian one may
        // be refused. {NL} in the Japanese row must not count as letters to draw.
        Assert.Contains("ru", Assert.Single(texts.Faults));
    }

    private void Write(string table, string rows)
    {
        string path = Path.Combine(folder, table);
        // Tables may lie deeper, as en/missions/lake.txt does, and writing a file doesn't create
        // its folders.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, rows);
    }
}
