/*
 * Builds one flock of crows below a parent and gives it to a Boids component. Add shapes a body
 * and two wings once, hangs them on a small tree of objects for each bird, and joins the renderers
 * into one PartedMesh. The landing points come from FindFields, which tests a grid of places over
 * the playable land; they and the wing sound reach Boids through callbacks, after it has its
 * birds.
 */
using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>A flock of crows that feeds in the fields.</summary>
internal static class Crows
{
    private const int Count = 22;

    /// <summary>Metres between the places at which a flock may sit, and from there to the nearest road or wall.</summary>
    private const float Spacing = 14, Clearance = 9;

    /// <summary>Metres from yards and building sites, where a flock would fly through cranes, conveyors and what was built.</summary>
    private const float AwayFromWork = 45;

    /// <summary>Large ones, so that they can be made out from a cab.</summary>
    private const float Size = 1.3f;

    private static readonly Finish feathers = Paints.Rubber, beak = Paints.ChassisGrey;

    public static void Add(SceneObject parent)
    {
        var holder = new SceneObject("Birds", parent);
        var flock = new SceneObject("Flock", holder);
        // In each lathe the first number of a pair runs along the axis and the second is the
        // radius: the trunk's axis is 0.4 long, and its pairs end at 0.4. The flat tail reaches
        // from -0.36 to -0.16, so it overlaps the trunk, which begins at -0.2.
        Mesh body = Make("crow", static f => f.Use(feathers)
            .Lathe((-0.2, 0.14, 0), (0.2, 0.17, 0), 7, (0, 0.02), (0.09, 0.055), (0.22, 0.07), (0.32, 0.045), (0.4, 0.036))
            .Lathe((0.17, 0.19, 0), (0.27, 0.2, 0), 6, (0, 0.02), (0.03, 0.042), (0.07, 0.036), (0.1, 0))
            .Use(beak).Lathe((0.25, 0.195, 0), (0.33, 0.185, 0), 4, (0, 0.016), (0.08, 0))
            .Use(feathers).Floor(-0.36, -0.05, -0.16, 0.05, 0.145));
        Mesh leftWing = Make("crow wing", static f => f.Within(Matrix4x4.CreateScale(1, 1, -1), () => Wing(f)));
        Mesh rightWing = Make("crow wing", Wing);
        var parts = new List<MeshRenderer>();
        var birds = new List<Boids.Bird>();
        for (int i = 0; i < Count; i++)
        {
            var bird = new SceneObject("Crow", flock);
            SceneObject left = HangWing(bird, -1);
            SceneObject right = HangWing(bird, 1);
            // Three parts a bird, so 66 for 22 birds. The joined mesh and the list given to Set
            // both come from this list, and so keep one order.
            parts.AddRange([Show(bird, body), Show(left, leftWing), Show(right, rightWing)]);
            birds.Add(new(bird.Transform, left.Transform, right.Transform));
        }
        var whole = new Mesh("crows");
        PartedMesh.Join([.. parts.Select(static part => part.Mesh!)], whole);
        flock.Add<PartedMesh>(made =>
        {
            made.Material = Models.PartsMaterial;
            made.Set([.. parts], whole, whole);
        });
        flock.SetActive(false);
        // Boids sits on the holder, not on the flock, so that hiding the flock doesn't switch it
        // off too.
        holder.Add<Boids>(made =>
        {
            made.flock = flock;
            made.birds = [.. birds];
            MainThread.Work(FindFields, fields => made.SetLandingPoints(fields.Places, fields.Tree));
            made.findGround = static place => Layout.Shared.Ground.On(place.OnMap());
            MainThread.Work(static () => Resources.Load<SoundClip>(Sounds.TrafficSounds.Wings), clip => made.startSound = clip);
        });
    }

    /// <summary>
    /// The outline starts at z = 0, the wing's root, so that a turn of its object swings it about
    /// the shoulder.
    /// </summary>
    private static void Wing(Form f) => f.Use(feathers)
        .Top(-0.004, 0.004, 0, (-0.1, 0), (0.1, 0), (0.12, 0.22), (0.02, 0.46), (-0.09, 0.36));

    private static SceneObject HangWing(SceneObject bird, int side)
    {
        var wing = new SceneObject("Wing", bird);
        // Make scales only the shapes, so the shoulder has to be scaled here: 0.19 m becomes 0.247
        // m. Sideways is x here, but z in the shapes.
        wing.Transform.LocalPosition = new Vector3(side * 0.045f, 0.19f, 0.02f) * Size;
        return wing;
    }

    private static MeshRenderer Show(SceneObject thing, Mesh mesh) => thing.Add<MeshRenderer>(made =>
    {
        made.Mesh = mesh;
        made.Material = Models.Material;
        made.Dirt = 0;
        made.EndDistance = 260;
    });

    private static Mesh Make(string name, Action<Form> build)
    {
        var form = new Form();
        form.Within(Matrix4x4.CreateScale(Size), () => build(form));
        return GameAxes.MeshOf(name, form);
    }

    /// <summary>Open land all over the country.</summary>
    private static (Vector3[] Places, KrKDTree Tree) FindFields()
    {
        Layout layout = Layout.Shared;
        var found = new List<Vector3>();
        Oblong[] yards = [.. Plan.Yards.Select(static yard => yard.Area).Concat(Plan.Sites.Select(static site => site.Area))
            .Select(static area => area.Grown(AwayFromWork))];
        Oblong land = Plan.Playable.Grown(-30);
        for (float x = land.West; x < land.East; x += Spacing)
            for (float z = land.South; z < land.North; z += Spacing)
            {
                var place = new Vector2(x, z);
                // The yards are already grown by their margin, so a plain test of the point is
                // enough; the costlier look at the ground comes last.
                if (!Array.Exists(yards, yard => yard.Contains(place)) && IsOpen(layout, place)) found.Add(layout.Ground.On(place));
            }
        Vector3[] places = [.. found];
        return (places, KrKDTree.makeFromPoints(places));
    }

    private static bool IsOpen(Layout layout, Vector2 place)
    {
        // Looks 9 m away in four directions, since a place may itself be free but lie beside a
        // wall or a wood.
        foreach (int way in new[] { 0, 90, 180, 270 })
        {
            Vector2 near = place + Line.Heading(way) * Clearance;
            if (layout.Lots.UseAt(near) == Lots.Use.Built || Landscape.WoodAt(near) > 0.3f) return false;
        }
        // The road's distance is measured from the place itself; low shores and steep slopes are
        // ruled out too.
        return layout.Ground.EdgesAt(place).Road > Clearance && layout.Ground.HeightAt(place) > Plan.WaterLevel + 0.6f
            && layout.Ground.SlopeAt(place) < 0.25f;
    }
}
