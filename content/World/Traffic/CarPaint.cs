namespace Kr.Content.World.Traffic;

/// <summary>Parts what is painted of a car from all else, so that its colour can be chosen in the game.</summary>
internal static class CarPaint
{
    /// <summary>Steps by which the door handles are darker than the paint.</summary>
    internal const int HandleShade = -25;

    /// <summary>What the car's colour is laid on. No paint throws back all light: in the sun a white car would lose its lines.</summary>
    private static readonly Finish white = new(0xD8D8D6);

    /// <summary>The triangles with the paint, in white, or those without.</summary>
    public static Mesh Split(Mesh whole, Finish paint, bool isPainted)
    {
        int[] triangles =
            [.. whole.Indices.Chunk(3).Where(t => IsPainted(whole.Colors[t[0]], paint) == isPainted).SelectMany(static t => t)];
        int[] used = [.. triangles.Distinct()];
        var numbers = new Dictionary<int, int>();
        for (int i = 0; i < used.Length; i++) numbers[used[i]] = i;
        var part = new Mesh(whole.Name)
        {
            Vertices = Array.ConvertAll(used, i => whole.Vertices[i]),
            Normals = Array.ConvertAll(used, i => whole.Normals[i]),
            Colors = Array.ConvertAll(used, i => isPainted ? Whitened(whole.Colors[i], paint) : whole.Colors[i]),
            Surfaces = Array.ConvertAll(used, i => whole.Surfaces[i]),
            Indices = Array.ConvertAll(triangles, i => numbers[i]),
        };
        part.RecalculateBounds();
        return part;
    }

    private static bool IsPainted(Color32 color, Finish paint) => Rgb(color) == paint.Rgb || Rgb(color) == paint.Lighter(HandleShade).Rgb;

    /// <summary>Keeps how much sky the vertex sees.</summary>
    private static Color32 Whitened(Color32 color, Finish paint)
    {
        uint rgb = Rgb(color) == paint.Rgb ? white.Rgb : white.Lighter(HandleShade).Rgb;
        return new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, color.A);
    }

    private static uint Rgb(Color32 color) => (uint)(color.R << 16 | color.G << 8 | color.B);
}
