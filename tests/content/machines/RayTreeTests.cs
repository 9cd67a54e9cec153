/*
 * Compares RayTree with a plain search through all triangles, on 3000 random rays for each set of
 * triangles. Meets is the yardstick, so it has to stay independent of the tree. The dice have a
 * fixed seed, which makes a failure come back on the next run.
 */
using System.Numerics;
using Kr.Content.Modelling;

namespace Content.Tests;

public sealed class RayTreeTests
{
    /// <summary>Some lie all in one place, where no cut parts them, and some are flat or far apart.</summary>
    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(7, 1, 0)]
    [InlineData(900, 0.4f, 0)]
    [InlineData(900, 0.4f, 300)]
    [InlineData(2000, 0.1f, 40)]
    public void ARayMeetsWhatASearchThroughAllTrianglesFinds(int count, float size, int copies)
    {
        var dice = new Random(3);
        Vector3 Anywhere() => new(dice.NextSingle() * 2 - 1, dice.NextSingle() * 2 - 1, dice.NextSingle() * 2 - 1);
        var corners = new List<Vector3>();
        for (int i = 0; i < count; i++)
        {
            Vector3 at = Anywhere() * new Vector3(4, 1, 1);
            corners.AddRange([at, at + size * Anywhere(), at + size * Anywhere()]);
        }
        for (int i = 0; i < copies; i++) corners.AddRange(corners[..3]);
        // Three corners in one line: a triangle without area, which no ray may hit.
        corners.AddRange([Vector3.Zero, Vector3.UnitX, 2 * Vector3.UnitX]);
        Vector3[] triangles = [.. corners];
        var tree = new RayTree(triangles);

        int met = 0, last = -1;
        for (int i = 0; i < 3000; i++)
        {
            Vector3 from = Anywhere(), direction = Vector3.Normalize(i % 10 == 0 ? new(0, 0, 1) : Anywhere());
            float reach = dice.NextSingle() * 3;
            bool expected = Enumerable.Range(0, triangles.Length / 3).Any(t => Meets(triangles, t, from, direction, reach));
            // The same variable goes from ray to ray, so what one search leaves in it must not
            // falsify the next answer.
            Assert.Equal(expected, tree.Hits(from, direction, reach, ref last));
            if (expected) met++;
        }
        // Makes sure that larger sets gave both hits and misses; otherwise a tree with one
        // constant answer could pass.
        if (count > 7) Assert.InRange(met, 100, 2999);
    }

    /// <summary>Finds where the ray crosses the triangle's plane, and looks from all three edges.</summary>
    private static bool Meets(Vector3[] triangles, int triangle, Vector3 from, Vector3 direction, float reach)
    {
        Vector3 a = triangles[3 * triangle], b = triangles[3 * triangle + 1], c = triangles[3 * triangle + 2];
        Vector3 normal = Vector3.Cross(b - a, c - a);
        float distance = Vector3.Dot(a - from, normal) / Vector3.Dot(direction, normal);
        // For a triangle without area the distance is 0/0, not a number, and every comparison with
        // it is false. Written this way round, the condition turns it away; "distance <= 0.001f ||
        // distance >= reach" would let it through.
        if (!(distance > 0.001f && distance < reach)) return false;
        Vector3 p = from + distance * direction;
        return IsInside(a, b) && IsInside(b, c) && IsInside(c, a);

        bool IsInside(Vector3 start, Vector3 end) => Vector3.Dot(Vector3.Cross(end - start, p - start), normal) >= 0;
    }
}
