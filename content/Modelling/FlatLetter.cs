namespace Kr.Content.Modelling;

/// <summary>A letter cut out flat. Capitals are 1 high.</summary>
internal sealed class FlatLetter
{
    private readonly List<Vector2> corners = [];
    private readonly List<(int, int, int)> triangles = [];

    /// <param name="outlines">Lines that don't cross; one within another is a hole.</param>
    /// <param name="serifs">Pieces without holes that are laid over it.</param>
    public FlatLetter(List<Vector2[]> outlines, IEnumerable<Vector2[]> serifs)
    {
        foreach (Vector2[] outline in outlines.Where(line => !IsHole(line)))
        {
            List<Vector2[]> holes = outlines.FindAll(line => IsHole(line) && Contour.Holds(outline, line[0]));
            Fill(Contour.WithHoles(Turned(outline, left: true), holes.ConvertAll(hole => Turned(hole, left: false))));
        }
        if (corners.Count == 0) return;
        float left = corners.Min(p => p.X);
        float right = corners.Max(p => p.X);
        Middle = (left + right) / 2;
        foreach (Vector2[] piece in serifs) Fill(Turned(piece, left: true));
        SerifsBefore = left - corners.Min(p => p.X);
        SerifsAfter = corners.Max(p => p.X) - right;

        bool IsHole(Vector2[] line) => outlines.Count(other => other != line && Contour.Holds(other, line[0])) % 2 == 1;
    }

    public IReadOnlyList<Vector2> Corners => corners;

    /// <summary>Counter-clockwise.</summary>
    public IReadOnlyList<(int A, int B, int C)> Triangles => triangles;

    /// <summary>Between its left and right end.</summary>
    public float Middle { get; }

    /// <summary>How far serifs reach beyond the letter on either side.</summary>
    public float SerifsBefore { get; }

    public float SerifsAfter { get; }

    private void Fill(Vector2[] outline)
    {
        int first = corners.Count;
        corners.AddRange(outline);
        foreach (var (a, b, c) in Contour.Triangulate(outline)) triangles.Add((first + a, first + b, first + c));
    }

    /// <summary>The same line, run through counter-clockwise for `left`.</summary>
    private static Vector2[] Turned(Vector2[] line, bool left) => Contour.Area(line) > 0 == left ? line : [.. line.Reverse()];
}
