namespace Kr.Content.World.Plants;

/// <summary>
/// Trees. The number of leaf cards sets their price: 600 for one that stands alone near a road, 260 in a hedgerow, 14 in a far wood, 4 on
/// the horizon.
/// </summary>
public static class Trees
{
    /// <summary>A broad tree: a trunk, limbs that fork, and leaves round every tip.</summary>
    public static void Broad(Form f, int seed, double height, int cards, Finish leaf, Finish bark, double spread = 0.42)
    {
        // Wood and leaves that need no other shading are one draw.
        var grown = new Growth(f, seed, cards, cards > 500 ? bark : bark.On(SurfaceKind.Leaf), (float)spread);
        float h = (float)height;
        grown.Limb(new(0, -0.15f, 0), Vector3.UnitY, h * 0.34f, h * 0.021f, 3);

        List<(Vector3 At, float Length)> tips = grown.Tips;
        Vector3 low = new(99), high = new(-99), sum = Vector3.Zero;
        foreach (var (at, _) in tips)
        {
            low = Vector3.Min(low, at);
            high = Vector3.Max(high, at);
            sum = sum + at;
        }
        var crown = new Leaves.Crown(sum / tips.Count, (high - low) / 2 + new Vector3(0.6f));
        float size = Math.Min(h * 0.31f * MathF.Sqrt(100f / cards), h * 0.62f);
        f.Use(leaf);
        for (int i = 0; i < cards; i++)
        {
            var (at, length) = cards < tips.Count ? tips[i * tips.Count / cards] : tips[i % tips.Count];
            Vector3 off = Leaves.Ball(grown.Random) * length * (grown.IsNear ? 0.42f : 0.7f);
            Leaves.Card(f, grown.Random, at + off with { Y = off.Y * 0.7f }, size * grown.Between(0.75f, 1.25f), crown);
        }
    }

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
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var side = new Vector3(cos, 0, sin);
            Leaves.Card(f, random, side * reach + new Vector3(0, y, 0), size, new(new(0, y - h * 0.06f, 0), new(wide, h * 0.5f, wide)),
                side - Vector3.UnitY * 0.55f);
        }
    }

    /// <summary>Limbs under way, and the tips where leaves will hang.</summary>
    private sealed class Growth(Form f, int seed, int cards, Finish bark, float spread)
    {
        private const int FirstFork = 3;

        public readonly Random Random = new(seed);
        public readonly List<(Vector3 At, float Length)> Tips = [];
        public readonly bool IsNear = cards > 500;

        public float Between(float a, float b) => a + (b - a) * Random.NextSingle();

        /// <summary>`left` forkings are still to come.</summary>
        public void Limb(Vector3 from, Vector3 towards, float length, float radius, int left)
        {
            Vector3 along = towards;
            Vector3[] path = new Vector3[5];
            path[0] = from;
            for (int i = 1; i < path.Length; i++)
            {
                along = Vector3.Normalize(along + new Vector3(Between(-0.22f, 0.22f), Between(-0.05f, 0.2f), Between(-0.22f, 0.22f)));
                path[i] = path[i - 1] + along * length / 4;
            }
            Wood(path, radius, left);
            if (left < FirstFork) Tips.Add((path[4], length));
            if (left == 0) return;

            int forks = left == FirstFork ? 6 : 3;
            float turn = Between(0, MathF.Tau);
            for (int i = 0; i < forks; i++)
            {
                var (sin, cos) = MathF.SinCos(turn + i * MathF.Tau / forks + Between(-0.4f, 0.4f));
                float wide = left == FirstFork ? Between(0.45f, 1.35f) : Between(0.5f, 1.05f);
                Limb(path[left == FirstFork ? 3 + i % 2 : 2 + i % 3], Vector3.Normalize(along + new Vector3(cos, 0, sin) * wide),
                    length * Between(0.62f, 0.82f) * (left == FirstFork ? spread * 2 : 1), radius * 0.55f, left - 1);
            }
        }

        private void Wood(Vector3[] path, float radius, int left)
        {
            if (cards < 20 || !IsNear && left <= (cards < 100 ? 2 : 1)) return;
            int sides = IsNear ? 3 + left * 3 : left > 2 ? 5 : 3;
            f.Use(bark).Pipe(IsNear ? path : [path[0], path[2], path[4]], t => radius * (1 - 0.5f * t), sides);
        }
    }
}
