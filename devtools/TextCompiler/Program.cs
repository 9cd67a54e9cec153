using Kr.FileSystem;

// Makes the language file from the text tables: Program OUTPUT TABLE…
(string output, string[] tables) = (args[0], args[1..]);
var languages = new List<string>();
var texts = new List<List<string>>();
var ids = new List<string>();

foreach (string table in tables.Order(StringComparer.Ordinal))
{
    string[][] rows = [.. from line in File.ReadLines(table) where line.Trim().Length > 0 select line.Split('|', StringSplitOptions.TrimEntries)];
    int[] columns = Array.ConvertAll(rows[0][1..], ColumnOf);
    foreach (string[] row in rows[1..])
    {
        string id = row[0].Split(' ')[0];
        ids.Add(id[0] == '_' ? rows[0][0] + id : id);
        foreach (List<string> column in texts) column.Add("");
        for (int i = 0; i < columns.Length; i++) texts[columns[i]][^1] = row[i + 1];
    }
}

using var file = new KrLocalizationData();
file.Create(output);
file.date.Add(DateTime.UtcNow.ToString("O"));
file.languageIndices.Add(languages);
file.ids.Add(ids);
foreach (List<string> column in texts) file.languages.Add(column);
file.Write();

int ColumnOf(string language)
{
    int index = languages.IndexOf(language);
    if (index >= 0) return index;
    languages.Add(language);
    texts.Add([.. Enumerable.Repeat("", ids.Count)]);
    return languages.Count - 1;
}
