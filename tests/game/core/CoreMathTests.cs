/*
 * Checks the numeric helpers against fixed values: the random generator, tests on the ground
 * plane, easing and range formulas, signal filters, grid places, rotations and rectangles. Tests
 * are independent and build what they need, so their order does not matter. Borders are tested on
 * purpose, as callers depend on which side an edge belongs to. For ground and map checks X and Z
 * count, and heights differ in the data to show that they are ignored.
 */
using System.Numerics;
using Kr;
using Kr.Engine;

namespace Game.Tests;

public class CoreMathTests
{
    [Fact]
    public void A_seed_gives_the_same_numbers_everywhere()
    {
        var random = new FastRandom(0);
        // These numbers pin down the sequence. If they change, everything generated from a seed
        // changes too.
        Assert.Equal([273327012u, 2660065245u, 3082852308u], [random.NextUInt(), random.NextUInt(), random.NextUInt()]);

        random.Reinitialise(0);
        byte[] bytes = new byte[5];
        random.NextBytes(bytes);
        // Five bytes use up two numbers: four bytes from the first and the lowest byte of the
        // second. The rest of the second is dropped, so the third number comes next.
        Assert.Equal([.. BitConverter.GetBytes(273327012u), unchecked((byte)2660065245u)], bytes);
        Assert.Equal(3082852308u, random.NextUInt());
    }

    [Fact]
    public void Thirty_two_truth_values_cost_one_number()
    {
        FastRandom bits = new(7), numbers = new(7);
        uint first = numbers.NextUInt();
        // The bits are used from the highest down, and a bit that is set gives false.
        for (int bit = 31; bit >= 0; bit--) Assert.Equal((first >> bit & 1) == 0, bits.NextBool());
        Assert.Equal(numbers.NextUInt() >> 31 == 0, bits.NextBool());
        // NextBool has just begun the second number, but its 31 remaining bits do not hold up
        // NextUInt, which draws the third.
        Assert.Equal(numbers.NextUInt(), bits.NextUInt());
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(-5, 5)]
    [InlineData(int.MinValue, int.MaxValue)]
    [InlineData(7, 7)]
    public void Random_numbers_fill_their_range(int from, int to)
    {
        var random = new FastRandom(1);
        int[] drawn = [.. Enumerable.Range(0, 2000).Select(_ => random.Next(from, to))];
        // The lower bound can be drawn and the upper one cannot, except that equal bounds give
        // that very number.
        Assert.All(drawn, n => Assert.True(n == from || n > from && n < to));
        if (to - (long)from < 2) return;
        // Counted in long, because the widest range, 4294967295, does not fit into an int.
        long span = (long)to - from;
        // Both outer tenths must be hit. For -5 to 5 that means a lowest number of at most -4 and
        // a highest of at least 3.
        Assert.True(drawn.Min() <= from + span / 10 && drawn.Max() >= to - span / 10 - 1);
    }

    [Fact]
    public void A_wrong_range_is_refused()
    {
        var random = new FastRandom();
        Assert.Contains("upperBound must be >=0", Assert.Throws<ArgumentOutOfRangeException>(() => random.Next(-1)).Message);
        Assert.Contains("upperBound must be >=lowerBound", Assert.Throws<ArgumentOutOfRangeException>(() => random.Next(2, 1)).Message);
        // Zero is allowed as an upper bound and gives 0, although the bound itself is otherwise
        // excluded.
        Assert.Equal(0, random.Next(0));
    }

    /// <summary>
    /// The edges at x = 0 and z = 0 belong to the square, those at 1 do not, so squares laid side
    /// by side do not share a point.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(0.5f, 0, true)]
    [InlineData(0, 0.5f, true)]
    [InlineData(0.5f, 1, false)]
    [InlineData(1, 0.5f, false)]
    [InlineData(-0.1f, 0.5f, false)]
    public void Points_in_a_square_on_the_ground(float x, float z, bool inside)
    {
        Vector3[] square = [new(0, 3, 0), new(1, 0, 0), new(1, 9, 1), new(0, 0, 1)];
        Assert.Equal(inside, KrMath.PointInPolygon(square, new(x, 50, z)));
        Assert.Equal(inside, KrKDTree.PolygonContainsPoint([.. square.Select(p => new Vector2(p.X, p.Z))], x, z));
    }

    /// <summary>
    /// Touching ends count as meeting, but segments on one line do not, even where they overlap,
    /// here from 1 to 2.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2, 2, 0, 2, 2, 0, true)] // cross
    [InlineData(0, 0, 1, 1, 1, 1, 2, 0, true)] // touch with their ends
    [InlineData(0, 0, 2, 0, 1, 0, 3, 0, false)] // lie on one line
    [InlineData(0, 0, 1, 1, 3, 0, 0, 3, false)]
    public void Segments_on_the_ground(float ax, float az, float bx, float bz, float cx, float cz, float dx, float dz, bool meet)
    {
        Vector3 a = new(ax, 1, az), b = new(bx, 2, bz), c = new(cx, 3, cz), d = new(dx, 4, dz);
        Assert.Equal(meet, KrMath.LineIntersection(a, b, c, d));
        // Swapping the segments or turning one round must not change the answer.
        Assert.Equal(meet, KrMath.LineIntersection(c, d, b, a));
    }

    /// <summary>
    /// A line that lies inside without crossing an edge meets the area too.
    /// </summary>
    [Theory]
    [InlineData(-1, 2, 5, 2, true)] // through
    [InlineData(1, 1, 2, 2, true)] // inside
    [InlineData(-1, 0, -1, 5, false)]
    public void Lines_and_areas(float ax, float az, float bx, float bz, bool meet) =>
        Assert.Equal(meet,
            KrMath.LinePolyIntersection(new(ax, 0, az), new(bx, 0, bz), [new(0, 0, 0), new(4, 0, 0), new(4, 0, 4), new(0, 0, 4)]));

    /// <summary>
    /// CovertValueRange clamps, so -3 gives the lower end 2, while Remap runs on beyond its range:
    /// 15 gives 250. The last two arguments differ between the easings: EaseInOutQuad and
    /// EaseInOutSine go from the first to the second, so halfway from 2 to 4 is 3, but EaseOutSine
    /// adds the second to the first and ends at 2 + 4 = 6. The angle from X to Z about Y is
    /// negative.
    /// </summary>
    [Fact]
    public void Formulas_give_their_reference_values()
    {
        (float Value, float Expected)[] cases =
        [
            (KrMath.CovertValueRange(5, 0, 10), 0.5f),
            (KrMath.CovertValueRange(-3, 0, 10, 2, 4), 2),
            (15f.Remap(0, 10, 100, 200), 250),
            (KrMath.TriangleSurfaceArea(Vector3.Zero, new(0, 3, 0), new(0, 0, 4)), 6),
            (KrMath.TriangleSurfaceArea2DXZ(Vector3.Zero, new(3, 9, 0), new(0, 0, 4)), 6),
            (KrMath.EaseInOutQuad(0.25f), 0.125f),
            (KrMath.EaseInOutQuad(0.75f, 10, 20), 18.75f),
            (KrMath.EaseInOutCubic(0.75f), 0.9375f),
            (KrMath.EaseInOutSine(0.5f, 2, 4), 3),
            (KrMath.EaseOutSine(1, 2, 4), 6),
            (KrMath.SmoothStep(0.25f), 0.15625f),
            (KrMath.SmootherStep(0.5f), 0.5f),
            (KrMath.SignedAngleDeg(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), -90),
            (KrMath.SignedAngleDeg(Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY), 90),
            (KrUtil.Distance2d(new(1, 50, 1), new(4, 0, 5)), 5),
        ];
        Assert.All(cases, c => Assert.Equal(c.Expected, c.Value, 1e-5f));
    }

    /// <summary>
    /// The allowed difference grows with the numbers: 0.5 in 1000 passes, 0.01 in 1 does not. Close
    /// to zero even 1e-30 counts as different.
    /// </summary>
    [Theory]
    [InlineData(0, 1e-30f, false)]
    [InlineData(1000, 1000.5f, true)]
    [InlineData(1, 1.01f, false)]
    [InlineData(-2, -2, true)]
    public void Numbers_are_compared_by_their_size(float a, float b, bool same) => Assert.Equal(same, KrUtil.NearlyEqual(a, b));

    [Fact]
    public void The_edge_of_a_grid_is_found()
    {
        Vector3[] grid = [.. from x in Enumerable.Range(0, 4) from z in Enumerable.Range(0, 4) select new Vector3(x, x * z, z)];
        // Point (x, z) has the index 4 * x + z, so the four inner points are 5, 6, 9 and 10.
        Assert.Equal(Enumerable.Range(0, 16).Except([5, 6, 9, 10]), KrUtil.GetEdgeIndices(grid));
    }

    [Fact]
    public void Signals_are_smoothed()
    {
        var filter = new KrLowPassFilter(0.2f);
        // The first sample is taken as it is, since there is nothing yet to smooth it with.
        Assert.Equal(5, filter.NextStep(0.02f, 5));
        // A step as long as the time constant of 0.2 leaves 1/e of the old value, about 1.84.
        Assert.Equal(5 * MathF.Exp(-1), filter.NextStep(0.2f, 0), 1e-5f);

        var average = new SmoothFloat(3);
        // Until three samples are in, the mean is taken over those there are: (1 + 2) / 2 = 1.5.
        Assert.Equal([1, 1.5f, 2, 3, 4], new float[] { 1, 2, 3, 4, 5 }.Select(Feed));
        average.Resize(2);
        // After the resizing, 5 is the mean of the new 6 and a kept 4, and 7 that of 6 and 8.
        Assert.Equal([5, 7], new float[] { 6, 8 }.Select(Feed));

        float Feed(float sample)
        {
            average.SetValue(sample);
            return average.GetValue();
        }
    }

    /// <summary>
    /// A tile is 150 wide and the quotient is rounded down, not towards zero, so -0.1 already lies
    /// in tile -1.
    /// </summary>
    [Theory]
    [InlineData(149.9f, 0, 0, 0)]
    [InlineData(150, -0.1f, 1, -1)]
    [InlineData(-150, 300, -1, 2)]
    public void Places_have_tiles(float x, float z, int tileX, int tileY) =>
        Assert.Equal(new Int2(tileX, tileY), new Vector3(x, 70, z).GetTilePosition());

    [Fact]
    public void Grid_places_print_and_count()
    {
        var place = new Int2(3, -4);
        Assert.Equal(("Int2: 3, -4", "(3_-4)", "Int3: 1/2/3"), (place.ToString(), place.ToCompactString(), new Int3(1, 2, 3).ToString()));
        Assert.Equal((new Int2(4, -2), new Int2(2, -6)), (place + new Int2(1, 2), place - new Int2(1, 2)));
        // The squared distance between the two places: 3 * 3 + 4 * 4.
        Assert.Equal(25, Int2.SqrMagnitude(new(1, 1), new(4, 5)));
    }

    [Fact]
    public void Vectors_and_rotations()
    {
        // A half goes to the even digit, so 1.25 becomes 1.2.
        Assert.Equal(new Vector3(1.2f, 2.5f, -0.5f), new Vector3(1.25f, 2.5f, -0.5f).Round(1));
        // The sign counts: 3 is the highest here, not -5.
        Assert.Equal(3, new Vector3(-5, 3, 1).GetHighestComponent());
        Quaternion turn = Turn.Euler(10, 20, 30);
        // A quaternion and its negative are the same rotation, so they must compare as equal.
        Assert.True(turn.AlmostEquals(-turn, 0.1f));
        Assert.False(turn.AlmostEquals(Turn.Euler(10, 22, 30), 1));
        Assert.True(new Quaternion(0, 1, 0, 0).IsInvalid());
    }

    /// <summary>
    /// The sizes are half lengths. The quarter turn lays the long side of 2 along X, so 1.9 is
    /// inside and 2.4 needs the radius of 0.5. Point and box are both moved by one, which cancels
    /// out.
    /// </summary>
    [Theory]
    [InlineData(1.9f, 0, 0, 0, true)]
    [InlineData(2.4f, 0, 0, 0, false)]
    [InlineData(2.4f, 0, 0, 0.5f, true)]
    [InlineData(0, 0, 3, 0, false)] // only its short side points there
    public void Points_in_a_turned_box(float x, float y, float z, float radius, bool inside) =>
        Assert.Equal(inside, BoundsExtensions.Contains(
            Vector3.Zero, new(1, 1, 2), new Vector3(x, y, z) + Vector3.One, Vector3.One, Turn.Euler(0, 90, 0), radius));

    [Fact]
    public void Rectangles_of_the_map()
    {
        var rect = new Rect(0, 0, 10, 10);
        Assert.True(rect.ContainsTopView(Vector3.Zero));
        // The far edge at 10 lies outside, while the corner at zero lies inside.
        Assert.False(rect.ContainsTopView(new(10, 0, 5)));
        // The second rectangle reaches from -5 to -1 and from 8 to 12, so the union is 15 wide and
        // 12 high.
        Assert.Equal(new Rect(-5, 0, 15, 12), rect.Encapsulate(new(-5, 8, 4, 4)));
        // The map's second axis is Z: it starts at 3 and is 9 - 3 = 6 long.
        Assert.Equal(new Rect(1, 3, 2, 6), Bounds.FromMinMax(new(1, 2, 3), new(3, 8, 9)).GenerateTopViewRect());
    }
}
