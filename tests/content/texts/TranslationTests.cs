using Kr.FileSystem;

namespace Content.Tests;

/// <summary>The languages that are delivered are whole. A new one may lack texts: they stay English.</summary>
public class TranslationTests
{
    /// <summary>What names a control is an instruction, and says more than a name that is the same everywhere.</summary>
    private const string Instruction = "{KEY.";

    private static readonly string[] delivered = ["de", "es", "fr", "it", "ja", "ko", "nl", "pt", "ru", "tr", "zh-Hans"];

    [Fact]
    public void Each_instruction_speaks_the_language_of_the_player()
    {
        using var file = new KrLocalizationData();
        file.Open(Path.Combine(AppContext.BaseDirectory, "assets", "Localization", "loca.data"));
        List<string> codes = file.languageIndices[0]!.GetData<List<string>>()!, names = file.ids[0]!.GetData<List<string>>()!;
        List<string> english = file.languages[0]!.GetData<List<string>>()!;
        var missing = new List<string>();
        foreach (string code in delivered)
        {
            List<string> texts = file.languages[codes.IndexOf(code)]!.GetData<List<string>>()!;
            for (int i = 0; i < names.Count; i++)
                if (english[i].Contains(Instruction) && texts[i] == english[i]) missing.Add($"{code}: {names[i]}");
        }
        Assert.Empty(missing);
    }
}
