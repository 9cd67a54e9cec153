namespace Kr.Engine;

/// <summary>Values that every shader sees. Each has a neutral default: a scene that sets none looks right.</summary>
public static class ShaderGlobals
{
    public static readonly ShaderValues Values = new();

    private static readonly HashSet<string> keywords = [];

    /// <summary>Grows with every switched keyword.</summary>
    internal static int Version { get; private set; }

    public static void Enable(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword)) Version++;
    }

    public static bool IsEnabled(string keyword) => keywords.Contains(keyword);
}
