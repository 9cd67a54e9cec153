namespace Kr.Engine;

/// <summary>Where the painted textures of the ground are kept from one start of the game to the next.</summary>
public static class KeptPaintings
{
    /// <summary>
    /// Gives what was kept under a name, or makes it and keeps it. Unless set, everything is painted anew. Any thread calls it.
    /// </summary>
    public static Func<string, Func<byte[]>, byte[]> Get { get; set; } = static (_, make) => make();
}
