using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>Makes the enumeration of text ids from the text tables, while the game is being built.</summary>
public sealed class TextIds : Task
{
    [Required] public ITaskItem[] Tables { get; set; }

    [Required] public string Output { get; set; }

    public override bool Execute()
    {
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        var numbers = new HashSet<int> { 0 };
        var members = new List<string>();
        foreach (string table in Tables.Select(item => item.GetMetadata("FullPath")).OrderBy(path => path, StringComparer.Ordinal))
        {
            string[] lines = File.ReadAllLines(table);
            string[] header = lines[0].Split('|');
            int columns = header.Length;
            for (int i = 1; i < lines.Length; i++)
            {
                if (lines[i].Trim().Length == 0) continue;
                string[] cells = lines[i].Split('|'), id = cells[0].Trim().Split(' ');
                if (id[0][0] == '_') id[0] = header[0].Trim() + id[0]; // a table of one thing begins with its name
                int number = id.Length > 1 ? int.Parse(id[1]) : NumberOf(id[0]);
                if (cells.Length != columns) Fail(table, i, $"{id[0]} needs {columns - 1} texts, one for each language");
                if (!names.Add(id[0])) Fail(table, i, $"there is another text named {id[0]}; capitals make no difference");
                if (!numbers.Add(number)) Fail(table, i, $"{id[0]} has the number of another text; give it a free one: {id[0]} 6001 | …");
                members.Add($"    @{id[0]} = {number},");
            }
        }
        if (Log.HasLoggedErrors) return false;
        File.WriteAllText(Output, "namespace Kr.Localization;\n\n/// <summary>The texts of the game.</summary>\npublic enum KrText\n{\n    Undefined = 0,\n"
            + string.Join("\n", members) + "\n}\n");
        return true;
    }

    /// <summary>Comes from the name alone, so that files may hold it and rows may move.</summary>
    private static int NumberOf(string name)
    {
        uint hash = 2166136261;
        foreach (char c in name) hash = unchecked((hash ^ c) * 16777619);
        return 1000000 + (int)(hash % 2000000000);
    }

    private void Fail(string table, int line, string message) => Log.LogError("", "TEXT", "", table, line + 1, 0, 0, 0, message);
}
