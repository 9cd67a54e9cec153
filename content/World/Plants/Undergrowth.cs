/*
 * Builds low plants, clods and stones out of triangles in the Form it is given, each public method
 * on its own. All but Pebble start a generator from the caller's seed, so the order of the draws
 * is part of the shape: one draw more or less alters what comes after it. Bush and Hedge scatter
 * cards through Leaves.Card, blades and stalks are joined corner by corner from the indices that
 * f.Add returns, and Lump passes a grid of points to Facet. Pebble chooses no finish, so the
 * caller does that first.
 */
namespace Kr.Content.World.Plants;

/// <summary>What grows and lies low: bushes, hedges, grass, clods and stones.</summary>
public static class Undergrowth
{
    /// <summary>Several shoots have grown into one another, each as high and far as it could.</summary>
    public static void Bush(Form f, int seed, double width, double height, int cards, Finish leaf)
    {
        const int Shoots = 6;
        var random = new Random(seed);
        Vector3 half = new((float)width / 2, (float)height / 2, (float)width / 2), middle = new(0, half.Y * 0.8f, 0);
        // Cards go to the shoots in turn: of 200, the first two shoots get 34 and the others 33.
        // Places are reckoned as if the bush measured about 1 from its middle to each side, and
        // are stretched by half its size only when the card is laid.
        for (int i = 0; i < cards; i++)
        {
            int shoot = i % Shoots;
            var (sin, cos) = MathF.SinCos((shoot + seed * 0.37f) * MathF.Tau / Shoots);
            // 5 and 6 share no factor, so the six remainders differ: seed 0 gives 0, 5, 4, 3, 2,
            // 1, and sizes from 0.42 to about 0.64.
            float size = 0.42f + 0.26f * ((shoot * 5 + seed) % Shoots) / Shoots;
            // Root height minus size is -0.55 for every shoot, so their undersides are level and
            // only the tops differ.
            Vector3 root = new(cos * 0.48f, size - 0.55f, sin * 0.48f);
            // Normalizing keeps the direction alone; the factor from 0.6 to 1 then puts the card
            // in the outer shell of its shoot, not in the middle where it would be hidden.
            Vector3 at = root + Vector3.Normalize(Leaves.Ball(random)) * size * (0.6f + 0.4f * random.NextSingle());
            // Higher cards are lighter, and shoots differ by 3: at.Y = 0.5 in shoot 2 gives 6 + 6
            // - 8 = 4.
            f.Use(leaf.Lighter((int)(12 * at.Y) + shoot * 3 - 8));
            Leaves.Card(f, random, middle + at * half, (float)Math.Min(width, height) * 0.5f, new(middle, half));
        }
    }

    /// <summary>A clipped hedge along x.</summary>
    public static void Hedge(Form f, int seed, double length, double width, double height, Finish leaf)
    {
        var random = new Random(seed);
        float l = (float)length, w = (float)width / 2, h = (float)height;
        // A dark core behind the leaves closes the gaps between them. It is narrower, lower and
        // shorter than the hedge, so that it does not show in front of the cards.
        f.Use(Paints.HedgeShade).Box((0.1, 0, -w * 0.7), (length - 0.1, height * 0.9, w * 0.7), 0.05).Use(leaf);
        // Counts follow the area, both sides and the top. A hedge 4 long, 1 wide and 1.5 high gets
        // 4 * 4 * 26 = 416 cards and 39 at each end; the coarse one gets 80 and 7.
        int thick = f.Coarse ? 5 : 26, cards = (int)(length * (height * 2 + width) * thick), endCards = (int)(width * height * thick);
        for (int i = 0; i < cards; i++)
        {
            // Round the section from one foot over the top to the other.
            float x = random.NextSingle() * l, way = random.NextSingle() * (2 * h + 2 * w);
            // One even draw chooses the face and the place on it, so sides and top are equally
            // dense. With h = 1.5 and w = 0.5, a way of 2 lies 0.5 up the +z side, and 3.2 lies on
            // top at z = -0.3.
            var (at, outwards) = way < h ? (new Vector3(x, way, -w), -Vector3.UnitZ)
                : way < 2 * h ? (new(x, way - h, w), Vector3.UnitZ) : (new Vector3(x, h, way - 2 * h - w), Vector3.UnitY);
            Leaf(at, outwards);
        }
        for (int i = 0; i < endCards; i++)
        {
            Vector3 at = new(0, random.NextSingle() * h, (random.NextSingle() * 2 - 1) * w);
            Leaf(at, -Vector3.UnitX);
            Leaf(at with { X = l }, Vector3.UnitX);
        }

        // The last argument rises with the root of the height: 0.35 at the foot, 0.675 a quarter
        // of the way up, 1 at the top.
        void Leaf(Vector3 at, Vector3 outwards) => Leaves.Card(f, random, at * new Vector3(1, 0.97f, 0.97f), f.Coarse ? 0.9f : 0.42f,
            new(at - outwards, Vector3.One), outwards, 0.35f + 0.65f * MathF.Sqrt(at.Y / h));
    }

    /// <summary>A tuft of bent blades. Their normals point up, so that grass and ground take the same light and melt together.</summary>
    public static void Tuft(Form f, int seed, double height, int blades, Finish finish)
    {
        var random = new Random(seed);
        f.Use(finish);
        for (int i = 0; i < blades; i++)
        {
            float length = (float)height * (0.55f + 0.6f * random.NextSingle()), lean = length * (0.25f + 0.6f * random.NextSingle());
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            Vector3 way = new(cos, 0, sin), side = new Vector3(-sin, 0, cos) * (0.0055f + 0.004f * random.NextSingle());
            Vector3 root = Leaves.Ball(random) * 0.10f;
            root.Y = -0.02f;
            // At 0.6 of its height the blade has made only 0.35 of its lean, so the upper part
            // tips over further: this is the bend.
            Vector3 bend = root + way * lean * 0.35f + Vector3.UnitY * length * 0.6f;
            Vector3 normal = Vector3.Normalize(Vector3.UnitY + way * 0.25f);
            // The five vertices must follow one another: first and first + 1 are the root, + 2 and
            // + 3 the bend, + 4 the tip. The faces and the darkening below count on this order.
            int first = f.Add(root - side, normal);
            f.Add(root + side, normal);
            f.Add(bend + side * 0.8f, normal);
            f.Add(bend - side * 0.8f, normal);
            f.Add(root + way * lean + Vector3.UnitY * length, normal);
            f.Quad(first, first + 1, first + 2, first + 3);
            // It runs along the shared edge from 3 to 2, against the quad's 2 to 3, so that both
            // face the same way.
            f.Triangle(first + 3, first + 2, first + 4);
            foreach (ref Vertex c in f.AllVertices.Slice(first, 2)) c.Color.A = 110;   // dark at the roots
        }
    }

    /// <summary>Fresh grass, clover and old blades, each somewhere between these and the meadow's own green.</summary>
    private static readonly Finish[] greens =
        [new(0x5E8238, SurfaceKind.Leaf), new(0x4C7440, SurfaceKind.Leaf), new(0x869448, SurfaceKind.Leaf)];

    /// <summary>A round of lawn about a metre wide. From afar fewer and wider blades do, one triangle each.</summary>
    public static void Turf(Form f, int seed, int blades, Finish finish, Finish dry)
    {
        var random = new Random(seed);
        // Whole division: 24 blades bring no flower, 60 bring two.
        for (int i = 0; i < blades / 25; i++)
        {
            // Here and there a daisy or a buttercup
            float size = f.Coarse ? 0.022f : 0.013f, high = 0.11f + 0.08f * random.NextSingle();
            Vector3 at = Leaves.Ball(random) * 0.6f;
            at.Y = high;
            f.Use(i % 3 == 0 ? Paints.FlowerGold : Paints.FlowerWhite);
            int first = f.Add(at with { X = at.X - size }, Vector3.UnitY);
            f.Add(at with { Z = at.Z - size }, Vector3.UnitY);
            f.Add(at with { X = at.X + size }, Vector3.UnitY);
            f.Add(at with { Z = at.Z + size }, Vector3.UnitY);
            f.Quad(first, first + 1, first + 2, first + 3);
        }
        for (int i = 0; i < blades; i++)
        {
            Finish green = finish.Towards(greens[i % greens.Length], 0.7 * random.NextSingle());
            // One blade in 14 or so is dry. The others are darkened by 15 to 46, since the upper
            // bound of Next is left out; a dry blade skips that second draw.
            f.Use(random.Next(14) == 0 ? dry : green.Lighter(random.Next(-46, -14)));
            // The square root gives each blade an equal share of the ground: of 100 blades, the
            // first 25 stand within half the radius. Turning by 2.39996, about 137.5 degrees, from
            // blade to blade keeps them from lining up in rows.
            float reach = 0.62f * MathF.Sqrt((i + 0.5f) / blades);
            float length = 0.14f * (0.5f + random.NextSingle());
            float lean = length * (0.15f + 0.75f * random.NextSingle());
            var (sinAt, cosAt) = MathF.SinCos(i * 2.39996f);
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            Vector3 root = new(cosAt * reach, -0.04f, sinAt * reach), way = new(cos, 0, sin);
            // Only the fine version draws a number here, so the same seed leans its blades
            // differently near and far.
            Vector3 side = new Vector3(-sin, 0, cos) * (f.Coarse ? 0.024f : 0.006f + 0.005f * random.NextSingle());
            // The added 0.04 makes up for the sunken root: the tip ends at exactly its length
            // above the ground, 0.07 to 0.21.
            Vector3 tip = root + way * lean + Vector3.UnitY * (length + 0.04f), normal = Vector3.Normalize(Vector3.UnitY + way * 0.25f);
            int first = f.Add(root - side, normal);
            f.Add(root + side, normal);
            foreach (ref Vertex c in f.AllVertices.Slice(first, 2)) c.Color.A = 120;   // dark at the roots
            if (f.Coarse)
            {
                f.Triangle(first, first + 1, f.Add(tip, normal));
                continue;
            }
            Vector3 bend = root + way * lean * 0.35f + Vector3.UnitY * (length * 0.6f + 0.04f);
            f.Add(bend + side * 0.8f, normal);
            f.Add(bend - side * 0.8f, normal);
            f.Add(tip, normal);
            f.Quad(first, first + 1, first + 2, first + 3);
            f.Triangle(first + 3, first + 2, first + 4);
        }
    }

    /// <summary>Loose straw between two corners, which lies as it fell.</summary>
    /// <param name="top">Of what it lies on.</param>
    public static void Stalks(Form f, Flat from, Flat to, double top, int count, int seed)
    {
        var dice = new Dice(seed);
        for (int i = 0; i < count; i++)
        {
            // Length and width count from the middle outwards, so a stalk is 0.2 to 0.44 long in
            // all.
            double turn = dice.Between(0, Math.Tau), length = dice.Between(0.1, 0.22), wide = f.Coarse ? 0.04 : dice.Between(0.005, 0.011);
            double x = dice.Between(from.X, to.X), z = dice.Between(from.Y, to.Y);
            Vector3 at = new((float)x, (float)(top + dice.Between(0.004, 0.05)), (float)z);
            // The ends may differ in height by up to 0.06, so some stalks dip a little into what
            // they lie on.
            Vector3 way = new((float)(Math.Cos(turn) * length), (float)dice.Between(-0.03, 0.03), (float)(Math.Sin(turn) * length));
            Vector3 side = Vector3.Normalize(new(-way.Z, 0, way.X)) * (float)wide, normal = Vector3.Normalize(new(way.Y, 1, side.Y));
            f.Use(straws[i % straws.Length]);
            f.Quad(f.Add(at - way - side, normal), f.Add(at - way + side, normal), f.Add(at + way + side, normal),
                f.Add(at + way - side, normal));
        }
    }

    private static readonly Finish[] straws =
    [
        new(0xC2A25C, SurfaceKind.Cloth), new(0xA98A48, SurfaceKind.Cloth), new(0xD0B67A, SurfaceKind.Cloth),
        new(0x8E7440, SurfaceKind.Cloth),
    ];

    /// <summary>Ripe corn, a patch about a metre wide and 0.85 high: stalks with hanging ears.</summary>
    public static void Corn(Form f, int seed, int stalks, Finish straw, Finish ear)
    {
        var random = new Random(seed);
        for (int i = 0; i < stalks; i++)
        {
            float reach = 0.62f * MathF.Sqrt((i + 0.5f) / stalks);
            float height = 0.72f + 0.2f * random.NextSingle();
            // This takes no draw, unlike the width in Turf: with the same seed and count, the
            // coarse patch has its stalks in the same places as the fine one.
            float wide = f.Coarse ? 0.03f : 0.011f;
            var (sinAt, cosAt) = MathF.SinCos(i * 2.39996f);
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            Vector3 root = new(cosAt * reach, 0, sinAt * reach), way = new(cos, 0, sin), side = new(-sin, 0, cos);
            Vector3 top = root + way * 0.08f + Vector3.UnitY * height, normal = Vector3.Normalize(Vector3.UnitY + way * 0.3f);
            f.Use(straw.Lighter(random.Next(-14, 10)));
            int first = f.Add(root - side * wide, normal);
            f.Add(root + side * wide, normal);
            foreach (ref Vertex c in f.AllVertices.Slice(first, 2)) c.Color.A = 70;   // dark between the stalks
            f.Triangle(first, first + 1, f.Add(top, normal));
            f.Use(ear.Lighter(random.Next(-12, 14)));
            Vector3 middle = top + way * 0.045f + Vector3.UnitY * 0.01f;   // it nods
            // The ear is a kite of two triangles. It starts 0.02 below the stalk's top so that the
            // two overlap, and its far end hangs 0.035 below that top.
            first = f.Add(top - Vector3.UnitY * 0.02f, normal);
            f.Add(middle - side * wide * 1.1f, normal);
            f.Add(middle + side * wide * 1.1f, normal);
            f.Add(top + way * 0.13f - Vector3.UnitY * 0.035f, normal);
            f.Triangle(first, first + 1, first + 2);
            f.Triangle(first + 1, first + 3, first + 2);
        }
    }

    /// <summary>A stone that water has made round, so many metres from its middle to its side.</summary>
    public static void Pebble(Form f, Point at, double size, int turn)
    {
        const double Little = 0.05;
        // Each pair is a distance along the axis and the radius there. The outline starts at full
        // radius and closes at 0.85 of the size; little stones do with one step less and five
        // sides instead of eight.
        Flat[] side = size < Little ? [(0, size), (0.5 * size, size), (0.85 * size, 0)]
            : [(0, size), (0.3 * size, 1.1 * size), (0.7 * size, 0.7 * size), (0.85 * size, 0)];
        f.At(at, () => f.Lathe((0, 0, 0), (0.2, 1, 0.1), size < Little ? 5 : 8, side), yaw: turn);
    }

    /// <summary>A lump of about one metre: soil when soft, rock when sharp.</summary>
    public static void Lump(Form f, int seed, Finish finish, bool sharp, int rings = 7)
    {
        f.Use(finish);
        // Each cut is a plane, given by its direction and its distance from the middle, 0.32 to
        // 0.44. Soil has none, and the loops over them do nothing.
        var cuts = new (Vector3 Way, float Depth)[sharp ? 11 : 0];
        var random = new Random(seed * 31);
        for (int i = 0; i < cuts.Length; i++) cuts[i] = (Vector3.Normalize(Leaves.Ball(random)), 0.32f + 0.12f * random.NextSingle());

        // One column more than there are steps round: the last repeats the first, and the
        // remainder below gives both the same angle, so the seam closes without a crack.
        int width = 2 * rings + 1;
        var points = new Vector3[(rings + 1) * width];
        for (int j = 0; j <= rings; j++)
            for (int i = 0; i < width; i++)
            {
                var (sinTurn, cosTurn) = MathF.SinCos(i % (width - 1) * MathF.Tau / (width - 1));
                var (sinRise, cosRise) = MathF.SinCos(MathF.PI * j / rings);
                Vector3 way = new(cosTurn * sinRise, cosRise, sinTurn * sinRise);
                // Noise of 0.5 gives a radius of 0.416, and its whole range 0.276 to 0.556, so the
                // cuts bite into some places and miss others.
                Vector3 p = way * (0.36f + 0.28f * (Relief.Rough(way.X * 1.6f + seed * 7, way.Y * 1.6f + way.Z * 2.3f, 3) - 0.3f));
                // What sticks out beyond a plane is pushed back onto it: at 0.45 along a face of
                // depth 0.35, the point moves back by 0.1. Points inside stay where they are.
                foreach (var (face, depth) in cuts) p -= face * Math.Max(0, Vector3.Dot(p, face) - depth);
                points[j * width + i] = p with { Y = p.Y * 0.75f };
            }
        for (int j = 0; j < rings; j++)
            for (int i = 0; i < width - 1; i++)
            {
                int a = j * width + i;
                // Corners go round so that the cross product in Facet points outwards; swapping
                // two would turn the normal into the stone.
                Facet(f, points[a], points[a + 1], points[a + width + 1], sharp);
                Facet(f, points[a], points[a + width + 1], points[a + width], sharp);
            }
    }

    /// <summary>Flat for rock, round for soil.</summary>
    private static void Facet(Form f, Vector3 a, Vector3 b, Vector3 c, bool sharp)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        // At the poles a whole row falls on one point, and half the triangles there have no area.
        // Normalizing their normal would give no usable direction, so they are left out: with 7
        // rings, 28 of 196.
        if (normal.LengthSquared() < 1e-9f) return;
        normal = Vector3.Normalize(normal);
        // Rock gives all three corners the normal of the face, which shows its edges. Soil mixes
        // in the direction from the middle, so that neighbouring facets shade into one another.
        Vector3 At(Vector3 p) => sharp ? normal : Vector3.Normalize(Vector3.Normalize(p) + normal * 0.6f);
        f.Triangle(f.Add(a, At(a)), f.Add(b, At(b)), f.Add(c, At(c)));
    }
}
