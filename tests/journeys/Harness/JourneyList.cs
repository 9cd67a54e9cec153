namespace Journeys;

/// <summary>A journey to play, or one of its cases.</summary>
/// <param name="Kind">The class.</param>
/// <param name="Folder">Where the class stands below tests/journeys, such as "Earth".</param>
/// <param name="Case">Empty for a journey without cases.</param>
public sealed record JourneyEntry(Type Kind, string Folder, string Case)
{
    /// <summary>The class and its case, as <see cref="Journey.Name"/>.</summary>
    public string Name => Case.Length == 0 ? Kind.Name : $"{Kind.Name}/{Case}";

    public string Path => Folder.Length == 0 ? Name : $"{Folder}/{Name}";

    public bool IsLong { get; init; }

    public bool BeginsFirst { get; init; }

    /// <summary>Makes pictures of the project.</summary>
    public bool KeepsPictures => Kind.IsAssignableTo(typeof(IKeepsPictures));

    public Journey Create()
    {
        var journey = (Journey)Activator.CreateInstance(Kind)!;
        journey.Case = Case;
        return journey;
    }
}

/// <summary>Knows all journeys, and finds those that somebody names.</summary>
internal static class JourneyList
{
    public static List<JourneyEntry> All { get; } = FindAll();

    /// <summary>
    /// The journeys that were named: by class, by class and case, by folder, or by the beginning of any of these. Long ones are
    /// played only when their class is named. Without names these are all others, or all
    /// that make pictures of the project when these are to be kept.
    /// </summary>
    public static List<JourneyEntry> Choose(IReadOnlyCollection<string> names, out string? unknown)
    {
        unknown = null;
        if (names.Count == 0) return All.FindAll(static entry => Harness.KeepsPictures ? entry.KeepsPictures : !entry.IsLong);
        var chosen = new List<JourneyEntry>();
        foreach (string name in names)
        {
            List<JourneyEntry> found = Find(name.TrimEnd('/'));
            if (found.Count == 0) unknown ??= name;
            chosen.AddRange(found.Except(chosen));
        }
        return chosen;
    }

    public static int Print(IEnumerable<JourneyEntry> entries)
    {
        foreach (JourneyEntry entry in entries) Console.WriteLine(entry.Path);
        return 0;
    }

    private static List<JourneyEntry> Find(string name)
    {
        // A journey may have the name of its folder, as Career has: then it alone is meant.
        List<JourneyEntry> named = All.FindAll(entry => IsPartOf(entry.Name, name));
        if (named.Count > 0) return named;
        named = All.FindAll(entry => IsPartOf(entry.Path, name)
            && (!entry.IsLong || name.Contains(entry.Kind.Name, StringComparison.OrdinalIgnoreCase)));
        return named.Count > 0
            ? named
            : All.FindAll(entry => (StartsWith(entry.Name, name) || StartsWith(entry.Path, name))
                && (!entry.IsLong || StartsWith(name, entry.Kind.Name + "/")));
    }

    /// <summary>The path is this one, or stands below it.</summary>
    private static bool IsPartOf(string path, string above) =>
        StartsWith(path, above) && (path.Length == above.Length || path[above.Length] == '/');

    private static bool StartsWith(string path, string beginning) => path.StartsWith(beginning, StringComparison.OrdinalIgnoreCase);

    private static List<JourneyEntry> FindAll()
    {
        Dictionary<string, string> folders = FindFolders();
        var all = new List<JourneyEntry>();
        foreach (Type kind in typeof(Journey).Assembly.GetTypes())
        {
            if (kind.IsAbstract || !kind.IsSubclassOf(typeof(Journey))) continue;
            var journey = (Journey)Activator.CreateInstance(kind)!;
            foreach (string name in journey.Cases.DefaultIfEmpty(""))
            {
                journey.Case = name;
                all.Add(new JourneyEntry(kind, folders.GetValueOrDefault(kind.Name, ""), name)
                {
                    IsLong = journey.IsLong, BeginsFirst = journey.BeginsFirst,
                });
            }
        }
        return [.. all.OrderBy(static entry => entry.Path, StringComparer.Ordinal)];
    }

    /// <summary>The folder of each class, by the file that bears its name.</summary>
    private static Dictionary<string, string> FindFolders()
    {
        string root = Path.Combine(Harness.Root, "tests", "journeys");
        var folders = new Dictionary<string, string>();
        if (!Directory.Exists(root)) return folders;
        foreach (string file in Directory.EnumerateFiles(root, "*.cs", SearchOption.AllDirectories))
            folders[Path.GetFileNameWithoutExtension(file)] = Path.GetRelativePath(root, Path.GetDirectoryName(file)!)
                .Replace('\\', '/').Trim('.');
        return folders;
    }
}
