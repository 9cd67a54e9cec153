/*
 * Sets out what stands on and around the yard's court, as steps of loading it: Markings paints
 * lines and tar, Buildings places houses, fences, lamps, trees and supplies, and Track furnishes
 * the hill. Solids.Put shows a model and makes it solid, while Show makes it visible without a
 * collider. A Planting takes many copies of small models; where they must stop a machine, a
 * Solids.Wall or Solids.Post is added at the same place. A Planting is filled first, and its SetUp
 * is called last.
 */
using Kr.Content.Machines;
using Kr.Localization;
using Kr.VisualFx;

namespace Kr.Content.World.TestTrack;

public static partial class Yard
{
    /// <summary>Tools look to the fence, so that loaders come from the court.</summary>
    public static readonly Vector3 ToolRack = new(-29, 0.02f, -21);

    /// <summary>The first of those for the arms of excavators.</summary>
    public static readonly Vector3 ArmToolRacks = new(-29, 0.02f, -15.5f);

    private static void Markings(SceneObject root)
    {
        var marks = new Strips();
        const float West = FirstStand - StandWidth / 2;
        // Ten stands need eleven lines, from x = -31 to 21. The half width in the limit keeps
        // rounding from adding or losing one.
        for (float x = West; x < West + 10.5f * StandWidth; x += StandWidth) marks.Line(new(x, 0.02f, 3.5f), new(x, 0.02f, 16), 0.12f);
        marks.Line(new(-4.4f, 0.02f, -38.6f), new(4.4f, 0.02f, -38.6f), 0.4f);
        Mesh mesh = new("yard lines");
        marks.Fill(mesh);
        new SceneObject("Lines", root).Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = Models.Material;
            r.Shadows = ShadowCasting.Off;
        });
        Show(root, "StandNumbers", new(0, 0.02f, 0), 0);
        // Tar gets a mesh of its own, as Strips.Fill gives a mesh one paint.
        Mesh seams = new("tar seams");
        Mend().Fill(seams, Paints.Tar);
        new SceneObject("Seams", root).Add<MeshRenderer>(r =>
        {
            r.Mesh = seams;
            r.Material = Models.Material;
            r.Shadows = ShadowCasting.Off;
        });
    }

    /// <summary>Where pipes were laid and the asphalt is new.</summary>
    private static readonly (float West, float South, float East, float North)[] patches =
        [(-31, -20, -27, -6), (-18, -15, -9, -12), (-3, -24, 1, -9), (9, -7, 18, -4), (20, -18, 23, -9), (-24, 18, -12, 20),
            (26, 4, 29, 13)];

    /// <summary>Cracks in the old asphalt that were closed with tar, and the joint where the two halves of the court meet.</summary>
    private static Strips Mend()
    {
        // At 0.016 the tar lies 4 mm lower than the white lines at 0.02, so the paint stays on top
        // where they cross.
        var tar = new Strips();
        // The fixed seed brings the same cracks at each start; an added or removed draw changes
        // those that come after it.
        var random = new Random(6);
        // The sine shifts the joint by up to 5 cm. A piece ends where the next begins, because
        // both ends use the same formula.
        for (float x = -34; x < 33; x += 4)
            tar.Line(new(x, 0.016f, 0.4f + 0.05f * MathF.Sin(x)), new(x + 4, 0.016f, 0.4f + 0.05f * MathF.Sin(x + 4)), 0.05f);
        foreach (var (west, south, east, north) in patches)
        {
            Vector3[] corners = [new(west, 0.016f, south), new(west, 0.016f, north), new(east, 0.016f, north), new(east, 0.016f, south)];
            for (int i = 0; i < 4; i++) tar.Line(corners[i], corners[(i + 1) % 4], 0.06f);
        }
        for (int crack = 0; crack < 16; crack++)
        {
            Vector3 at = new(random.Next(-32, 32), 0.016f, random.Next(-24, 24));
            float way = random.NextSingle() * MathF.Tau;
            for (int i = random.Next(5, 12); i > 0; i--)
            {
                // The crack bends by up to 0.55 radians either way, starting from the direction of
                // the piece before.
                way += (random.NextSingle() - 0.5f) * 1.1f;
                Vector3 next = at + new Vector3(MathF.Cos(way), 0, MathF.Sin(way)) * (0.5f + random.NextSingle());
                // The negative margin draws the limit inwards from the court's edge. A piece that
                // would pass it is not drawn, and the crack ends there.
                if (!court.Contains(next.X, next.Z, -0.5f)) break;
                tar.Line(at, next, 0.035f + 0.03f * random.NextSingle());
                at = next;
            }
        }
        return tar;
    }

    private static void Buildings(SceneObject root, Land land, Road road)
    {
        KrSceneLamps lamps = root.Add<KrSceneLamps>();
        lamps.Add(FlareType.LocationLight, Solids.Put(root, "Hall", new(-12, 0, 35), 90));
        Solids.Put(root, "Shelter", new(-40.5f, 0, 2), 0);
        Solids.Put(root, "OfficeBlue", new(26.5f, 0, -21), -90);
        Solids.Put(root, "FuelTank", new(28, 0, 21.5f), 90);
        Solids.Put(root, "PipeStack", new(-40, 0, -3), 4);
        lamps.Add(FlareType.SiteFloodLight, Solids.Put(root, "LightMast", new(36.5f, 0, 5), 200), asOne: true);
        Show(root, "Gate", new(0, 0, -29), 90);
        Show(root, "Worker", new(24, 0.02f, -16), 200);
        Show(root, "WorkerWaving", new(46.5f, 0.05f, 4), 40);
        Signs.NameCompany(root, new(-8, 5.75f, 27.34f), 180, new(5.4f, 0.62f));
        Signs.PutUp(root, (KrText.sign_provingGround, new(8.5f, 0, -39.6f), 180), (KrText.sign_field, new(47.6f, 0, 22.5f), -90),
            (KrText.sign_hill, new(-92, 0, -39), 180));
        Solids.Put(root, "HouseOchre", land.On(58, -62), -90);
        Solids.Put(root, "HouseWhite", land.On(83, -64), -90);
        Solids.Put(root, "HouseCream", land.On(108, -63), -88);

        Supplies(root, land);

        Planting small = new(root, 60), low = new(root, 160);
        // The gap is counted in metres from the first corner: 29 to 39 from x = -34 leaves x = -5
        // to 5 open, the width of the drive.
        Kerb(root, low, new(-34, -26), new(34, -26), (29, 39));
        // Counted northwards from z = -26, 34 to 44 leaves z = 8 to 18 open for the entry.
        Kerb(root, low, new(34, -26), new(34, 26), (34, 44));
        Kerb(root, low, new(-34, 26), new(-34, -26));
        Kerb(root, low, new(34, 26), new(-34, 26));
        Fence(root, small, new(-49, -29), new(-4.2f, -29));
        Fence(root, small, new(4.2f, -29), new(47, -29));
        Fence(root, small, new(-49, 45), new(-49, -29));
        // Show gave the gate no collider. These two walls, splayed outwards from the opening of
        // 8.4 m, stop machines at its sides.
        foreach (int side in new[] { -1, 1 }) Solids.Wall(root, new(side * 4.2f, 0, -28.9f), new(side * 4.85f, 0, -32.9f), FenceWidth, 2);
        foreach (var (x, z) in new[] { (47f, 6f), (47f, 20f), (-97f, -26f), (-103f, -26f) })
            small.Add("Cone", new(x, 0.02f, z), x * 40, dirt: 0.8f);
        // Lamps stand on both sides of the circuit's start: at 0 to 192 m here, and in the next
        // loop from 32 m before the end backwards. The way is closed, so a lamp at its very end
        // would stand inside the first.
        for (float at = 0; at < 220; at += 32) Lamp(root, small, lamps, road, at);
        for (float at = road.Way.Length - 32; at > road.Way.Length - 200; at -= 32) Lamp(root, small, lamps, road, at);
        for (float at = 225; at < road.Way.Length - 205; at += 25)
            foreach (float side in new[] { -4.9f, 4.9f })
            {
                var (place, along) = road.Way.Place(at, side);
                // The post goes 20 cm into the ground. The extra 90 degrees turn its x side, which
                // bears the reflector, along the road.
                low.Add("RoadPost", place with { Y = place.Y - 0.2f }, MathF.Atan2(along.X, along.Z) * 180 / MathF.PI + 90);
            }
        small.SetUp(far: 32, end: 350);
        low.SetUp(far: 32, end: 350, shadows: false);

        var trees = new Planting(root, 60);
        foreach (var (x, z, size) in new[] { (-56f, 30f, 1f), (-58f, -12f, 0.9f), (38f, 52f, 1.1f), (22f, 54f, 1f), (-66f, 48f, 1.2f),
            (70f, -50f, 0.9f), (44f, -54f, 1f), (-30f, -58f, 1.05f), (-52f, -60f, 0.9f) })
        {
            // The kind depends on the place and not on chance: x = -56, 44 and -52 divide by 4 and
            // get an oak.
            trees.Add((int)x % 4 == 0 ? "OakTree" : "LimeTree", land.On(x, z), x * 7, size);
            Solids.Post(root, land.On(x, z), 0.25f * size);
        }
        for (int i = 0; i < 4; i++) trees.Add("Hedge", land.On(53.6f + i * 7.8f, -53.6f), 90);
        trees.SetUp(far: 70);
    }

    /// <summary>What is kept at the edges of the court, out of the machines' way.</summary>
    private static void Supplies(SceneObject root, Land land)
    {
        // Beyond x = 40 or -34 a thing is off the court and takes its place from the land, as the
        // reel at -37.2 does. The others, such as the skip at 31.6, stand at 0.02, the height of
        // the court.
        foreach (var (model, x, z, yaw) in new[]
        {
            ("Skip", 31.6f, -8f, 90f), ("Reel", -37.2f, 11.6f, 20f), ("Reel", -37f, 13.8f, 95f),
            ("Van", 30.6f, -1.5f, 180f), ("Estate", 50.4f, -57.5f, 4f), ("Saloon", 71f, -55.6f, 90f), ("Hatchback", 95f, -56.2f, -90f),
        })
            Solids.Put(root, model, x is > 40 or < -34 ? land.On(x, z) : new(x, 0.02f, z), yaw);
        LooseThings.Put(root, "Toilet", new(32.6f, 0.02f, -14), -90);
        var goods = new Planting(root, 60);
        foreach (var (model, x, z, yaw) in new[]
        {
            ("Bricks", -37.4f, 17f, 3f), ("Bricks", -37.5f, 18.2f, -2f), ("Bricks", -36.2f, 17.1f, 1f), ("Sacks", -37.3f, 19.7f, 92f),
            ("Sacks", -36f, 19.4f, 84f), ("Sacks", -37.4f, 21.1f, 4f), ("DrumBlue", 25.2f, 23.9f, 0f), ("DrumBlue", 24.5f, 24.2f, 40f),
            ("DrumRed", 24.8f, 23.3f, 80f), ("Manhole", 9f, -3.2f, 0f), ("Manhole", -14f, 15.5f, 0f), ("Manhole", 0f, -33f, 0f),
        })
            goods.Add(model, x < -34 ? land.On(x, z) : new(x, 0.02f, z), yaw, dirt: model == "Manhole" ? 0.15f : 1);
        // One box makes the bricks and sacks solid together: a width of 5 round z = 19 covers z =
        // 16.5 to 21.5. The next wall does the same for the drums.
        Solids.Wall(root, new(-38f, 0, 19), new(-35.5f, 0, 19), 5, 1);
        Solids.Wall(root, new(24.2f, 0, 23.8f), new(25.5f, 0, 23.8f), 1.2f, 0.9f);
        goods.SetUp(far: 26, end: 250);
        FrontTools.PutRack(root, ToolRack, -90);
        ArmTools.PutRacks(root, ArmToolRacks, -90);
    }

    /// <summary>Sleepers across the way to the hill, and kerbs that show where it falls away.</summary>
    private static void Track(SceneObject root)
    {
        var small = new Planting(root, 60);
        for (int i = 0; i < 8; i++)
        {
            // The sleepers are counted backwards from 16 m before the end of the way, so the last
            // lies 31.4 m before it.
            Vector3 at = hill.Place(hill.Length - 16 - i * 2.2f).At, along = hill.Place(hill.Length - 16 - i * 2.2f).Along;
            float yaw = MathF.Atan2(along.X, along.Z) * 180 / MathF.PI;
            SceneObject? sleeper = Solids.Put(root, "Sleeper", at with { Y = at.Y + 0.01f }, yaw);
            if (sleeper) sleeper.Name = $"Sleeper{i}";
        }
        // The markers stop 40 m before the end, clear of the sleepers.
        for (float at = 28; at < hill.Length - 40; at += 6)
            foreach (float side in new[] { -3.5f, 3.5f })
            {
                var (place, along) = hill.Place(at, side);
                small.Add("Marker", place with { Y = place.Y - 0.1f }, MathF.Atan2(along.X, along.Z) * 180 / MathF.PI);
            }
        small.SetUp(far: 50, end: 300);
    }

    /// <summary>
    /// Leaves a model without a collider, so machines pass through it; does nothing if the model
    /// cannot be created.
    /// </summary>
    private static void Show(SceneObject root, string model, Vector3 at, float yaw)
    {
        SceneObject? thing = Models.Create(model, root);
        if (thing) thing.Transform.SetLocalPose(at, Turn.Euler(0, yaw, 0));
    }

    /// <summary>
    /// Draws a kerb and makes it solid with the same gap, so that what looks open can be driven
    /// through.
    /// </summary>
    private static void Kerb(SceneObject root, Planting planting, Vector2 from, Vector2 to, (float From, float To) gap = default)
    {
        court.AddKerbs(planting, from, to, gap);
        Vector2 way = Vector2.Normalize(to - from);
        Vector3 At(float distance) => new(from.X + way.X * distance, court.Height, from.Y + way.Y * distance);
        float length = Vector2.Distance(from, to);
        // The default gap is (0, 0), so a To of 0 means one unbroken kerb.
        if (gap.To == 0) Solids.Wall(root, At(0), At(length), 0.14f, 0.1f);
        else
        {
            Solids.Wall(root, At(0), At(gap.From), 0.14f, 0.1f);
            Solids.Wall(root, At(gap.To), At(length), 0.14f, 0.1f);
        }
    }

    /// <summary>Thicker than it looks: a truck at full speed must not get half through a fence and hang there.</summary>
    private const float FenceWidth = 0.6f;

    private static void Fence(SceneObject root, Planting planting, Vector2 from, Vector2 to)
    {
        Vector2 way = Vector2.Normalize(to - from);
        float length = Vector2.Distance(from, to), yaw = MathF.Atan2(way.X, way.Y) * 180 / MathF.PI;
        // A piece starts every 2.5 m while more than 1.2 m are left. The fence from x = -49 to
        // -4.2 is 44.8 m long and gets 18 pieces, the last at 42.5 m.
        for (float at = 0; at < length - 1.2f; at += 2.5f) planting.Add("BarFence", new(from.X + way.X * at, 0, from.Y + way.Y * at), yaw);
        Solids.Wall(root, new(from.X, 0, from.Y), new(to.X, 0, to.Y), FenceWidth, 1.9f);
    }

    private static void Lamp(SceneObject root, Planting planting, KrSceneLamps lamps, Road road, float distance)
    {
        var (place, along) = road.Way.Place(distance, 5.2f);
        place.Y -= 0.1f;
        // The half turn points the lamp's x towards the road. Standing 5.2 m to the right with its
        // light 1.3 m out, it shines from 3.9 m beside the middle.
        float yaw = MathF.Atan2(along.X, along.Z) * 180 / MathF.PI + 180;
        planting.Add("StreetLamp", place, yaw);
        lamps.Add(FlareType.StreetLamp, place + Vector3.Transform(new(1.3f, 5.9f, 0), Turn.Euler(0, yaw, 0)), -Vector3.UnitY);
        Solids.Post(root, place, 0.1f, 6);
    }
}
