namespace Kr;

public static class KrStringExtensions
{
    public static bool IgnoreCaseContains(this string text, string other) =>
        text.Contains(other, StringComparison.InvariantCultureIgnoreCase);

    /// <summary>A hash that is the same on every computer and in every version, so that files may hold it.</summary>
    public static int GetPersistentHashCode(this string text)
    {
        uint even = 5381, odd = 5381;
        for (int i = 0; i < text.Length && text[i] != 0; i++)
        {
            if (i % 2 == 0) even = even * 33 ^ text[i];
            else odd = odd * 33 ^ text[i];
        }
        return (int)(even + odd * 1566083941);
    }
}
