namespace Kr.Content.World.Plants;

/// <summary>
/// Trees. The number of leaf cards sets their price: 1000 for one that stands alone near a road, 500 in a wood, 40 to 110 from afar, 7 on
/// the horizon.
/// </summary>
public static class Trees
{
    /// <summary>A tree with boughs, and leaves in clumps at their twigs: one sees the sky between them.</summary>
    public static void Broad(Form f, int seed, double height, int cards, Habit habit) =>
        new Growth(f, seed, (float)height, cards, habit).Grow();

    /// <summary>A fir: tiers of hanging branches.</summary>
    public static void Fir(Form f, int seed, double height, int cards, Finish leaf)
    {
        var random = new Random(seed);
        float h = (float)height;
        if (cards > 20) f.Use(Paints.Bark).Cone((0, -0.2, 0), (0, height * 0.95, 0), height * 0.016, 0.02, 8, 0);
        f.Use(leaf);
        for (int i = 0; i < cards; i++)
        {
            float t = MathF.Pow((i + 0.5f) / cards, 0.72f), y = h * (0.08f + 0.92f * t), wide = h * 0.17f * (1.1f - t) + 0.1f;
            float reach = h * 0.17f * MathF.Pow(1 - t, 0.85f) * (0.75f + 0.25f * MathF.Sin(t * 60)) * (0.45f + 0.55f * random.NextSingle());
            float size = Math.Max(0.35f, h * 0.13f * (1.15f - t)) * MathF.Sqrt(Math.Max(1, 300f / cards)) * 0.9f;
            var (sin, cos) = MathF.SinCos(i * Growth.GoldenTurn);
            var side = new Vector3(cos, 0, sin);
            Leaves.Card(f, random, side * reach + new Vector3(0, y, 0), size, new(new(0, y - h * 0.06f, 0), new(wide, h * 0.5f, wide)),
                side - Vector3.UnitY * 0.55f);
        }
    }
}
