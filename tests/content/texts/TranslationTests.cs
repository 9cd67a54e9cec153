using Kr;
using Kr.Content.Machines;
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;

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

    /// <summary>One crane was "BR S81" on the fleet's page and "Brennar S81" in the list beside the road.</summary>
    [Fact]
    public void A_machine_has_the_same_maker_in_its_name_everywhere()
    {
        using var file = new KrLocalizationData();
        file.Open(Path.Combine(AppContext.BaseDirectory, "assets", "Localization", "loca.data"));
        List<string> codes = file.languageIndices[0]!.GetData<List<string>>()!, names = file.ids[0]!.GetData<List<string>>()!;
        var others = new List<string>();
        foreach (string code in (string[])["en", .. delivered])
        {
            List<string> texts = file.languages[codes.IndexOf(code)]!.GetData<List<string>>()!;
            foreach (MachineDefinition machine in AllMachines.Definitions)
            {
                var entry = new KrMachine.MachineData { machineID = machine.Id, manufacturer = machine.Row.Maker };
                string maker = entry.GetTechnicalName().Replace("</b>", "<b>").Split("<b>")[1];
                string name = texts[names.IndexOf($"{machine.Id}")];
                if (!name.StartsWith(maker, StringComparison.Ordinal)) others.Add($"{code}: {name} by {maker}");
            }
        }
        Assert.Empty(others);
    }
}
