using System.Runtime.CompilerServices;

namespace Kr.Content.World.TestTrack;

/// <summary>
/// What a building is to those who run into it: its mesh without the pipes, lamps and handles on its walls. A truck that backs against
/// the slanted end of a downpipe would ride up on it.
/// </summary>
public static class SolidShape
{
    /// <summary>Metres across, the narrow and the wide way, up to which a loose piece stops nobody.</summary>
    private const float Narrow = 0.2f, Wide = 0.8f;

    private const float Millimetres = 1000;

    private static readonly ConditionalWeakTable<Mesh, Mesh> known = [];

    public static Mesh Of(Mesh mesh) => known.GetValue(mesh, static full => Strip(full));

    private static Mesh Strip(Mesh full)
    {
        int[] pieces = FindPieces(full);
        var sizes = new Dictionary<int, Bounds>();
        for (int i = 0; i < pieces.Length; i++)
        {
            var point = new Bounds(full.Vertices[i], Vector3.Zero);
            sizes[pieces[i]] = sizes.TryGetValue(pieces[i], out Bounds known) ? Around(known, point) : point;
        }
        var kept = new List<int>(full.Indices.Length);
        for (int i = 0; i < full.Indices.Length; i += 3)
        {
            Vector3 size = sizes[pieces[full.Indices[i]]].Size;
            if (MathF.Min(size.X, size.Z) > Narrow || MathF.Max(size.X, size.Z) > Wide) kept.AddRange(full.Indices.AsSpan(i, 3));
        }
        if (kept.Count == full.Indices.Length) return full;
        var solid = new Mesh(full.Name) { Vertices = full.Vertices, Indices = [.. kept] };
        solid.RecalculateBounds();
        return solid;
    }

    private static Bounds Around(Bounds a, Bounds b)
    {
        Vector3 low = Vector3.Min(a.Min, b.Min), high = Vector3.Max(a.Max, b.Max);
        return new Bounds((low + high) / 2, high - low);
    }

    /// <summary>The piece of each vertex: the least index among those that hang together by triangles or lie at one place.</summary>
    private static int[] FindPieces(Mesh mesh)
    {
        int[] piece = [.. Enumerable.Range(0, mesh.Vertices.Length)];
        var places = new Dictionary<(int X, int Y, int Z), int>();
        for (int i = 0; i < piece.Length; i++)
        {
            Vector3 at = mesh.Vertices[i] * Millimetres;
            (int X, int Y, int Z) place = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y), (int)MathF.Round(at.Z));
            if (!places.TryAdd(place, i)) Join(piece, i, places[place]);
        }
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            Join(piece, mesh.Indices[i], mesh.Indices[i + 1]);
            Join(piece, mesh.Indices[i], mesh.Indices[i + 2]);
        }
        for (int i = 0; i < piece.Length; i++) piece[i] = Find(piece, i);
        return piece;
    }

    private static void Join(int[] piece, int a, int b)
    {
        int first = Find(piece, a), second = Find(piece, b);
        piece[Math.Max(first, second)] = Math.Min(first, second);
    }

    private static int Find(int[] piece, int i)
    {
        for (; piece[i] != i; i = piece[i]) piece[i] = piece[piece[i]];
        return i;
    }
}
