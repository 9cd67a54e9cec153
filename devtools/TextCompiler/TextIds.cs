/*
 * Writes C# source with an enumeration member for each English text and a table of the controls
 * that texts name. Execute reads the tables in ordinal order of their paths, takes the number of a
 * text from its row or else from NumberOf, and collects both lists. Mistakes are logged with file
 * and line while reading goes on, so one build shows them all.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>Makes the enumeration of text ids from the English texts, with the controls that each names, while the game is being built.</summary>
public sealed class TextIds : Task
{
    private static readonly Regex Control = new Regex(@"\{KEY\.(\w+)\}");

    [Required] public ITaskItem[] Tables { get; set; }

    [Required] public string Output { get; set; }

    public override bool Execute()
    {
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        // Zero is taken from the start, since the enumeration gives it to Undefined.
        var numbers = new HashSet<int> { 0 };
        var members = new List<string>();
        var controls = new List<string>();
        foreach (string table in Tables.Select(item => item.GetMetadata("FullPath")).OrderBy(path => path, StringComparer.Ordinal))
        {
            string[] lines = File.ReadAllLines(table);
            for (int i = 0; i < lines.Length; i++)
            {
                if (lines[i].Trim().Length == 0) continue;
                string[] id = lines[i].Split('|')[0].Split(new[] { ' ' }, StringSplitOptions.RemoveEmptyEntries);
                int number = 0;
                // Accepts "name | text" and "name 6001 | text". A row with nothing before the
                // upright line has no parts and fails, as does a second part that is no whole
                // number.
                bool isReadable = lines[i].Contains("|") && (id.Length == 1 || id.Length == 2 && int.TryParse(id[1], out number));
                if (!isReadable)
                {
                    Fail(table, i, "a row is a name, perhaps a number, an upright line and the text: startNavigation | Navigate");
                    continue;
                }
                if (id.Length == 1) number = NumberOf(id[0]);
                if (!names.Add(id[0])) Fail(table, i, $"there is another text named {id[0]}; capitals make no difference");
                if (!numbers.Add(number)) Fail(table, i, $"{id[0]} has the number of another text; give it a free one: {id[0]} 6001 | …");
                members.Add($"    @{id[0]} = {number},");
                // Keeps the order in the text and any repetition: "{KEY.A} {KEY.B} {KEY.A}" gives
                // A, B, A.
                string named = string.Join(", ", Control.Matches(lines[i]).Cast<Match>().Select(control => $"\"{control.Groups[1].Value}\""));
                if (named.Length > 0) controls.Add($"        [KrText.@{id[0]}] = [{named}],");
            }
        }
        // After any mistake the output stays as it was, so the game is not compiled against half a
        // list.
        if (Log.HasLoggedErrors) return false;
        WriteWhenChanged(
            "namespace Kr.Localization;\n\n/// <summary>The texts of the game.</summary>\npublic enum KrText\n{\n    Undefined = 0,\n"
                + string.Join("\n", members) + "\n}\n\n"
                + "/// <summary>The controls that texts name as \"{KEY.State}\".</summary>\npublic static class KrTextControls\n{\n"
                + "    private static readonly System.Collections.Generic.Dictionary<KrText, string[]> controls = new()\n    {\n"
                + string.Join("\n", controls) + "\n    };\n\n"
                + "    extension(KrText text)\n    {\n        /// <summary>In the order in which it names them.</summary>\n"
                + "        public string[] Controls => controls.TryGetValue(text, out string[]? named) ? named : [];\n    }\n}\n");
        return true;
    }

    /// <summary>Comes from the name alone, so that files may hold it and rows may move.</summary>
    private static int NumberOf(string name)
    {
        // This is the 32-bit FNV-1a hash, taken over UTF-16 units. "a" gives 3826002220, the
        // remainder is 1826002220 and the id 1827002220. Results run from 1000000 to 2000999999,
        // which fits an int and leaves the positive numbers below to rows that state their own.
        // Capitals count here, so changing one changes the id. Two names may still meet in one
        // number; Execute reports that.
        uint hash = 2166136261;
        foreach (char c in name) hash = unchecked((hash ^ c) * 16777619);
        return 1000000 + (int)(hash % 2000000000);
    }

    /// <summary>A new wording of a text changes no id, and then the game's code need not be compiled again.</summary>
    private void WriteWhenChanged(string code)
    {
        // A missing file is written without being read first.
        if (!File.Exists(Output) || File.ReadAllText(Output) != code) File.WriteAllText(Output, code);
    }

    /// <summary>
    /// Takes the index of a line from zero and reports it from one, as editors count.
    /// </summary>
    private void Fail(string table, int line, string message) => Log.LogError("", "TEXT", "", table, line + 1, 0, 0, 0, message);
}
