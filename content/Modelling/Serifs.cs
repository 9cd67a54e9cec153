namespace Kr.Content.Modelling;

/// <summary>Makes a letter with serifs out of one without: feet on both ends of stems, and ends that turn in on arms.</summary>
internal static class Serifs
{
    /// <summary>Shares of the height of capitals.</summary>
    private const float Reach = 0.12f, Thickness = 0.085f, Bracket = 0.07f;

    /// <summary>Lower edges belong to an arm, such as those of an E.</summary>
    private const float LeastStem = 0.3f, LeastLeaningStem = 0.15f;

    /// <summary>Steps aside for each step up. Stems below the first are upright, two within the second run side by side.</summary>
    private const float Upright = 0.1f, SideBySide = 0.15f;

    /// <summary>Pieces to be laid over the letter.</summary>
    public static IEnumerable<Vector2[]> Of(List<Vector2[]> outlines) =>
        outlines.SelectMany(line => AtFoot(line).Concat(AtFoot(UpsideDown(line)).Select(UpsideDown)));

    private static Vector2[] UpsideDown(Vector2[] line) => Array.ConvertAll(line, p => new Vector2(p.X, 1 - p.Y));

    private static IEnumerable<Vector2[]> AtFoot(Vector2[] line)
    {
        for (int i = 0; i < line.Length; i++)
        {
            Vector2 From(int step) => line[(i + step + line.Length) % line.Length];
            if (!IsOnGround(From(0)) || !IsOnGround(From(1))) continue;
            Side one = new(From(0), From(-1), From(-2)), other = new(From(1), From(2), From(3));
            int way = one.Corner.X < other.Corner.X ? -1 : 1;
            bool isStem = one.IsStem && other.IsStem && MathF.Abs(one.Lean - other.Lean) < SideBySide;
            foreach (var (side, outwards) in new[] { (one, way), (other, -way) })
                if (side.IsStem && (isStem || MathF.Abs(side.Lean) < Upright)) yield return Foot(side, outwards);
                else if (side.IsEndOfArm) yield return Beak(side, outwards);
        }
    }

    private static bool IsOnGround(Vector2 p) => MathF.Abs(p.Y) < 0.004f;

    private static Vector2[] Foot(Side side, int outwards)
    {
        Vector2 tip = side.Corner + new Vector2(outwards * Reach, 0), above = side.At(Thickness), end = side.At(Thickness + Bracket);
        Vector2 shoulder = tip + new Vector2(0, Thickness);
        return [side.Corner, tip, shoulder, (shoulder + 2 * above + end) / 4, end];
    }

    /// <summary>The end of an arm reaches towards the letter's middle.</summary>
    private static Vector2[] Beak(Side side, int outwards)
    {
        float top = side.Next.Y + Reach;
        var inwards = new Vector2(-outwards, 0);
        Vector2 edge = side.Next + inwards * Thickness, end = edge + inwards * Bracket;
        return [side.Next, side.Next with { Y = top }, edge with { Y = top }, (edge with { Y = top } + 2 * edge + end) / 4, end];
    }

    /// <summary>One end of an edge that lies on the ground, and the two corners that follow on this side.</summary>
    private readonly record struct Side(Vector2 Corner, Vector2 Next, Vector2 Second)
    {
        private float Rise => Next.Y - Corner.Y;

        public float Lean => Rise > 0 ? (Next.X - Corner.X) / Rise : float.PositiveInfinity;

        public bool IsStem => Rise > LeastStem || Rise > LeastLeaningStem && Math.Abs(Lean) is > Upright and < 1;

        public bool IsEndOfArm => Rise > 0.03f && !IsStem && MathF.Abs(Lean) < Upright && MathF.Abs(Second.Y - Next.Y) < 0.01f;

        public Vector2 At(float height) => Corner + new Vector2(Lean, 1) * height;
    }
}
