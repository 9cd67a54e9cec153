/*
 * Gives the location manager its collectibles: Set turns the planned points into positions and
 * supplies four templates, one for ordinary days and three for feasts. TemplateOf joins a drawing
 * method to the object that players find; the drawing runs once, on first use, and the objects of
 * one template share its result. The glow material is shared by all four. The drawings are centred
 * on the origin and about a metre wide, and TemplateOf enlarges them.
 */
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>The medals that are hidden in the country, and what they look like at feasts.</summary>
internal static class Medals
{
    /// <summary>Metres above the ground.</summary>
    private const float Height = 1.9f;

    /// <summary>They are a metre wide as they are drawn, and must be seen from afar.</summary>
    private const double Size = 1.7;

    private static readonly Finish gold = new(0xE8B233, SurfaceKind.Chrome, 0.25), ribbon = new(0x2E62B8, SurfaceKind.Cloth, 0.1);

    /// <summary>Shows them through everything in the construction sight.</summary>
    private static readonly Material glow = MakeGlow();

    public static void Set(KrLocationManager locations)
    {
        // Height lifts the middle, not the foot: the coin's radius is 0.6 × 1.7 = 1.02 m, so its
        // lower edge hangs 0.88 m above the ground.
        locations.collectibles = [.. Line.Of(Plan.Medals)
            .Select(static at => new KrCollectible(Layout.Shared.Ground.On(at) + new System.Numerics.Vector3(0, Height, 0)))];
        locations.collectibleNormal = TemplateOf("Medal", Medal);
        locations.collectibleEaster = TemplateOf("Medal at Easter", Egg);
        locations.collectibleHalloween = TemplateOf("Medal at Halloween", Pumpkin);
        locations.collectibleChristmas = TemplateOf("Medal at Christmas", Bauble);
    }

    private static Material MakeGlow()
    {
        // Without the depth test, walls in front do not hide it.
        var made = new Material("Highlight", "medal") { Blend = Blend.Alpha, TestsDepth = false };
        made.Values.Set("_Color", new Color(1, 0.82f, 0.25f, 0.6f));
        return made;
    }

    /// <summary>The model is made when the first medal is seen.</summary>
    private static Template TemplateOf(string name, Action<Form> build)
    {
        // Size and quarter turn go into the mesh itself, so the collider's radius below stays in
        // plain metres.
        var look = new Lazy<Structure>(() => new Structure(name, f => f.At((0, 0, 0), () => build(f), yaw: -90, scale: Size)));
        return new Template($"Collectibles/{name}", () =>
        {
            var medal = new SceneObject(name) { Layer = (int)KrLayer.ContextMenuTrigger };
            medal.Add<SphereCollider>(static ball =>
            {
                ball.IsTrigger = true;
                ball.Radius = 1.8f;
            });
            // The mesh hangs on a child, so that the item can move it by meshRef without moving
            // the collider.
            var turning = new SceneObject("Look", medal);
            turning.Add<MeshRenderer>(shape =>
            {
                shape.Mesh = look.Value.Near;
                shape.Material = Models.Material;
            });
            medal.Add<KrCollectibleItem>(item =>
            {
                item.meshRef = turning.Transform;
                item.highlightMaterial = glow;
                // Swells slowly to 1.1 at 2.5, quickly to 1.9 at 3.6, and is gone at 4.
                item.explosionSize = Curve.Lines((0, 1), (2.5f, 1.1f), (3.6f, 1.9f), (4, 0));
            });
            return medal;
        });
    }

    /// <summary>A coin with a star on either side, on a ribbon. Its front looks along +z.</summary>
    private static void Medal(Form f)
    {
        // The disc's radius of 0.52 reaches past the rim's inner 0.5, which leaves no gap between
        // them.
        f.Use(gold).Lathe((0, 0, -0.07), (0, 0, 0.07), 40, (0, 0.5), (0.02, 0.6), (0.12, 0.6), (0.14, 0.5))
            .Cylinder((0, 0, -0.05), (0, 0, 0.05), 0.52, 40, 0.01);
        // At 0.075 the star lies just before the rim, which ends at 0.07; the half turn makes the
        // back.
        foreach (int turn in new[] { 0, 180 })
            f.At((0, 0, 0), () => f.Use(SignWhite.On(SurfaceKind.Chrome)).Face(0.075, false, Star(0.4, 0.17)), yaw: turn);
        // The white stripe is 0.005 thicker on each side than the ribbon, so the two surfaces
        // never coincide.
        f.Use(ribbon).Box((-0.22, 0.55, -0.02), (0.22, 0.95, 0.02), 0.005).Use(SignWhite)
            .Box((-0.06, 0.55, -0.025), (0.06, 0.95, 0.025), 0.004);
    }

    /// <summary>
    /// Ten points, 36 degrees apart, take the outer and inner radius in turn, from the top tip: for
    /// 0.4 and 0.17 the first two are (0, 0.4) and about (-0.1, 0.14).
    /// </summary>
    private static Flat[] Star(double outer, double inner) => [.. Enumerable.Range(0, 10).Select(i =>
    {
        double turn = Math.PI / 5 * i;
        double radius = i % 2 == 0 ? outer : inner;
        return new Flat(-Math.Sin(turn) * radius, Math.Cos(turn) * radius);
    })];

    private static void Egg(Form f)
    {
        Finish[] bands = [new(0xF2C14E, Glow: 0.15), new(0x6FB6E9, Glow: 0.15), new(0xE97BA6, Glow: 0.15), new(0x8FD07A, Glow: 0.15),
            new(0xF7EBD0, Glow: 0.15)];
        // Three rings share a colour, so 15 rings use up the five bands; more rings need more
        // bands.
        const int Rings = 15;
        for (int i = 0; i < Rings; i++)
        {
            double low = Radius(i);
            double high = Radius(i + 1);
            f.Use(bands[i / 3]).Lathe((0, -0.7 + i * 0.1, 0), (0, -0.6 + i * 0.1, 0), 32, (0, low), (0.1, high));
        }

        static double Radius(int ring)
        {
            // Kept off 0 and 1, where the radius would shrink to nothing.
            double t = Math.Clamp(ring / (double)Rings, 0.0001, 0.9999);
            // The last factor falls from 1.12 below to 0.84 above, which puts the blunt end at the
            // bottom. Halfway up the radius is about 0.55.
            return 0.56 * Math.Sqrt(1 - (2 * t - 1) * (2 * t - 1)) * (1.12 - 0.28 * t);
        }
    }

    /// <summary>
    /// Ten ribs stand 0.26 off the axis with a radius of 0.34, so they reach 0.6, and the face at
    /// 0.615 lies just before them. An even number of ribs lets the two shades alternate all the
    /// way round.
    /// </summary>
    private static void Pumpkin(Form f)
    {
        Finish orange = new(0xE8761E, Glow: 0.12);
        for (int i = 0; i < 10; i++)
            f.At((0, 0, 0),
                () => f.Use(i % 2 == 0 ? orange : orange.Lighter(-14)).Lathe((0.26, -0.5, 0), (0.26, 0.5, 0), 14, Bulge(0.34, 1)),
                yaw: i * 36);
        f.Use(LeafOak).Cone((0, 0.42, 0), (0.06, 0.72, 0), 0.09, 0.05, 8);
        Finish lit = new(0xFFD75A, Glow: 1);
        foreach (double x in new[] { -0.2, 0.2 }) f.Use(lit).Face(0.615, false, new(x - 0.1, 0.05), new(x + 0.1, 0.05), new(x, 0.24));
        f.Use(lit)
            .Face(0.615, false, new(-0.3, -0.1), new(-0.15, -0.24), new(0.15, -0.24), new(0.3, -0.1), new(0.1, -0.14), new(-0.1, -0.14));
    }

    private static void Bauble(Form f)
    {
        f.Use(new(0xC0202E, SurfaceKind.Chrome, 0.12)).Lathe((0, -0.55, 0), (0, 0.55, 0), 40, Bulge(0.55, 1.1));
        f.Use(gold).Lathe((0, -0.06, 0), (0, 0.06, 0), 40, (0, 0.548), (0.02, 0.57), (0.1, 0.57), (0.12, 0.548))
            .Cylinder((0, 0.52, 0), (0, 0.66, 0), 0.12, 16)
            .Cylinder((0, 0.74, -0.02), (0, 0.74, 0.02), 0.09, 16);
    }

    /// <summary>The outline of a ball for a lathe.</summary>
    private static Flat[] Bulge(double radius, double length) => [.. Enumerable.Range(0, 17).Select(i =>
    {
        // Half a circle in 16 steps: the first value runs from 0 to length, the second is the
        // radius there. For (0.34, 1) the middle point is (0.5, 0.34). The length must match the
        // lathe's axis, and the floor of 0.001 keeps the poles from closing to a point.
        double turn = Math.PI * i / 16;
        return new Flat((1 - Math.Cos(turn)) / 2 * length, Math.Max(0.001, Math.Sin(turn) * radius));
    })];
}
