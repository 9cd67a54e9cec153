namespace Kr.Content.Missions;

/// <summary>All names of one kind that a mission can use.</summary>
/// <param name="kind">As it is called in an error.</param>
internal sealed class KnownNames(string kind, IEnumerable<string> names)
{
    private readonly HashSet<string> names = [.. names];

    /// <summary>Tells about a name that doesn't exist, and which one is probably meant.</summary>
    public void Check(string name, string user, List<string> faults)
    {
        if (names.Contains(name)) return;
        string? nearest = names.MinBy(known => CountDifferences(name, known));
        faults.Add($"{user} names the {kind} \"{name}\", which doesn't exist. Is \"{nearest}\" meant?");
    }

    /// <summary>How many letters have to be put in, left out or replaced to make one name of the other.</summary>
    private static int CountDifferences(string from, string to)
    {
        int[] counts = [.. Enumerable.Range(0, to.Length + 1)]; // from what was read so far to each beginning of the other
        for (int i = 0; i < from.Length; i++)
        {
            int withoutBoth = counts[0]++;
            for (int j = 0; j < to.Length; j++)
            {
                int replaced = withoutBoth + (from[i] == to[j] ? 0 : 1);
                withoutBoth = counts[j + 1];
                counts[j + 1] = Math.Min(replaced, Math.Min(counts[j], counts[j + 1]) + 1);
            }
        }
        return counts[^1];
    }
}
