namespace Kr.Content.World.Plants;

/// <summary>
/// One broad tree under way: a trunk, boughs that end where the crown of its kind does, and clumps of leaves along them. Near and far, a
/// tree has the same boughs and clumps.
/// </summary>
internal sealed class Growth(Form f, int seed, float height, int cards, Habit habit)
{
    /// <summary>Radians from one branch to the next, so that none grows right above another.</summary>
    internal const float GoldenTurn = 2.39996f;

    /// <summary>From so many leaf cards on, a tree is seen from close by, has twigs, and its own bark.</summary>
    private const int Near = 501, HasBoughs = 100, HasTrunk = 20;

    /// <summary>Steps by which leaves at the top of a crown are lighter than those in its middle.</summary>
    private const float LighterAbove = 8;

    private readonly record struct Clump(Vector3 At, float Radius, int Tone);

    private readonly Random random = new(seed);
    private readonly Vector3[] trunk = new Vector3[7];
    private readonly List<Clump> clumps = [];
    private readonly float foot = height * habit.Stem, crown = height * (1 - habit.Stem);

    public void Grow()
    {
        // Wood and leaves that need no other shading are one draw.
        f.Use(cards >= Near ? habit.Bark : habit.Bark.On(SurfaceKind.Leaf));
        Trunk();
        for (int i = 0; i < habit.Boughs; i++) Bough(i);
        clumps.Add(new(trunk[^1] + Vector3.UnitY * height * 0.04f, RadiusOfClump, 1));
        Foliage();
        if (cards >= Near) Apples();
    }

    private float RadiusOfClump => height * (0.035f + 0.07f * habit.Breadth);

    private float Between(float a, float b) => a + (b - a) * random.NextSingle();

    private void Trunk()
    {
        const float Sway = 0.035f, IntoCrown = 0.72f, Roots = 0.1f;
        float step = (foot + crown * IntoCrown) / (trunk.Length - 1);
        Vector3 lean = default;
        for (int i = 1; i < trunk.Length; i++)
        {
            lean += new Vector3(Between(-Sway, Sway), 0, Between(-Sway, Sway));
            trunk[i] = trunk[i - 1] + (Vector3.UnitY + lean) * step;
        }
        trunk[0].Y = -0.15f;
        float radius = height * habit.Stout;
        if (cards < HasTrunk) Stick(trunk[4], radius * 0.8f);
        else if (cards < Near) f.Pipe([trunk[0], trunk[3], trunk[6]], t => radius * (1 - 0.8f * t), cards < HasBoughs ? 3 : 5);
        else f.Pipe(trunk, t => radius * (1 - 0.85f * t + 0.5f * MathF.Max(0, 1 - t / Roots)), 10); // its foot spreads into the roots
    }

    /// <summary>Two triangles that cross: a trunk on the horizon.</summary>
    private void Stick(Vector3 top, float radius)
    {
        foreach (Vector3 side in new[] { Vector3.UnitX, Vector3.UnitZ })
            f.Triangle(f.Add(side * -radius, Vector3.UnitY), f.Add(side * radius, Vector3.UnitY), f.Add(top, Vector3.UnitY));
    }

    private Vector3 OnTrunk(float y)
    {
        float place = Math.Clamp(y / trunk[^1].Y, 0, 0.999f) * (trunk.Length - 1);
        return Vector3.Lerp(trunk[(int)place], trunk[(int)place + 1], place % 1);
    }

    private void Bough(int number)
    {
        float place = (number + 0.5f) / habit.Boughs;
        var (sin, cos) = MathF.SinCos(number * GoldenTurn + Between(-0.4f, 0.4f));
        var side = new Vector3(cos, 0, sin);
        float reach = height * habit.RadiusAt(place) * (1 - habit.Unruly * random.NextSingle());
        float end = foot + crown * Math.Clamp(place + Between(-0.05f, 0.05f), 0, 0.97f);
        Vector3 root = OnTrunk(Math.Clamp(end - reach * habit.Rise - height * 0.05f, foot * 0.92f, trunk[^1].Y * 0.97f));
        Vector3 tip = root with { Y = end - height * habit.Droop * Between(0.5f, 1) } + side * reach;
        Vector3 bend = Vector3.Lerp(root, tip, 0.5f) + Vector3.UnitY * (reach * habit.Arch + height * habit.Droop * 0.7f);

        Vector3 On(float t) => Form.Curve(root, bend, tip, t);

        float radius = height * habit.Stout * (0.55f - 0.35f * place);
        if (cards >= Near) f.Pipe([root, On(0.3f), On(0.65f), tip], t => radius * (1 - 0.85f * t), 5);
        else if (cards >= HasBoughs && number % 2 == 0) f.Pipe([root, On(0.7f)], t => radius * (1 - 0.6f * t), 3);

        var across = new Vector3(-sin, 0, cos);
        int tone = random.Next(-2, 3);
        float size = RadiusOfClump;
        clumps.Add(new(tip, size, tone + 1));
        int more = Math.Clamp((int)(reach / size * 1.2f), 1, 4);
        for (int i = 0; i < more; i++)
        {
            float t = 0.85f - 0.55f * (i + random.NextSingle()) / more;
            float aside = reach * Between(0.16f, 0.4f) * (i % 2 * 2 - 1) * t;
            Vector3 at = On(t) + across * aside + Vector3.UnitY * Between(-0.1f, 0.5f) * size;
            if (cards >= Near) f.Pipe([On(t * 0.75f), at], u => radius * 0.4f * (1 - 0.7f * u), 3);
            clumps.Add(new(at, size * Between(0.7f, 1), tone - 1));
        }
    }

    private void Foliage()
    {
        Vector3 low = new(99), high = new(-99);
        foreach (Clump clump in clumps)
        {
            low = Vector3.Min(low, clump.At);
            high = Vector3.Max(high, clump.At);
        }
        var whole = new Leaves.Crown((low + high) / 2, (high - low) / 2 + new Vector3(RadiusOfClump));
        float size = MathF.Min(4.4f * MathF.Sqrt(height * habit.Breadth * crown / cards), RadiusOfClump * 7);
        // From afar few large cards make the crown: they stand farther in, so that it gets hardly larger.
        const float FartherIn = 0.85f;
        Vector3 within = Vector3.One - new Vector3(FartherIn * MathF.Max(0, size / 2 - RadiusOfClump)) / whole.Half;
        var dice = new Random(seed);   // the boughs are the same, however many leaves there are
        for (int i = 0; i < cards; i++)
        {
            Clump clump = clumps[cards < clumps.Count ? i * clumps.Count / cards : i % clumps.Count];
            Vector3 off = Leaves.Ball(dice) * clump.Radius;
            Vector3 at = whole.Middle + (clump.At + off with { Y = off.Y * habit.Flat } - whole.Middle) * within;
            float up = (at.Y - whole.Middle.Y) / whole.Half.Y;   // from -1 to 1
            f.Use(habit.Leaf.Lighter(clump.Tone + (int)(LighterAbove * up)));
            Leaves.Card(f, dice, at, size * (0.75f + 0.5f * dice.NextSingle()), whole, off / clump.Radius);
        }
    }

    /// <summary>Each hangs on a twig of its own, among the outermost leaves.</summary>
    private void Apples()
    {
        const float Stalk = 0.09f;
        var dice = new Random(seed + 1);
        for (int i = 0; i < habit.Apples; i++)
        {
            Clump clump = clumps[i * 5 % clumps.Count];
            Vector3 outwards = Vector3.Normalize((clump.At - OnTrunk(clump.At.Y)) with { Y = 0 } + Vector3.UnitX * 0.01f);
            Vector3 twig = clump.At + (outwards * 0.65f + Leaves.Ball(dice) * 0.4f) * clump.Radius, apple = twig - Vector3.UnitY * Stalk;
            f.Use(habit.Bark).Pipe([clump.At, twig, apple], static t => 0.012f - 0.007f * t, 3);
            f.Use(i % 3 == 0 ? Paints.Mustard : Paints.ShopRed.Lighter(16)).At((apple.X, apple.Y, apple.Z), () => Apple(f));
        }
    }

    /// <summary>Below the origin, where its stalk ends.</summary>
    internal static void Apple(Form f) =>
        f.Lathe((0, -0.115, 0), (0, 1, 0), 8, (0, 0), (0, 0.025), (0.03, 0.058), (0.08, 0.066), (0.115, 0.04), (0.118, 0.015), (0.105, 0));
}
