/*
 * Builds the yard scene under one root placed at the yard's middle, so positions in the methods
 * are metres from that point. Load is an iterator: it hands back rising progress figures, and the
 * work between two of them runs only when the caller asks for the next. Describe works out the
 * ground at a given x and z and the land is built from it, so the levelled yard, the heap and the
 * beds under road and paving come from one function. The fields for court, drive, heap and village
 * are shared by that function and the steps that place things.
 */
using System.Numerics;
using Kr.Content.Kit;
using Kr.Content.Nature;
using Kr.Engine;
using static Kr.Content.Nature.Relief;

namespace Kr.Content.Places;

/// <summary>The company's building yard at the edge of a village, with its machines. East is x, north is z.</summary>
public static class Yard
{
    public const string SceneName = "Yard";

    /// <summary>Where the yard's middle lies in the world.</summary>
    public static readonly Vector3 Middle = new(300, 20, 300);

    private static readonly Vector2 village = new(-330, 250), heap = new(58, 6);

    private static readonly Slab court = new(-34, -26, 34, 26, 0.02f), drive = new(-5, -40, 5, -26, 0.02f);

    /// <summary>
    /// Only the method is handed over; nothing is built until the scene is loaded.
    /// </summary>
    public static void Register() => Scenes.Register(SceneName, Load);

    private static IEnumerable<float> Load()
    {
        var root = new SceneObject("Yard");
        root.Transform.Position = Middle;
        Road road = new(new Way(3, false, new(-900, 3, -86), new(-420, 0.5f, -62), new(-160, 0, -44), new(0, 0, -43.3f), new(160, 0, -46), new(420, 1, -90), new(900, 4, -150)), 6.5f);
        var land = new Land((x, z) => Describe(road, x, z));

        land.Build(root, (80, 1, true), (400, 4, true), (1200, 10, false), (6000, 60, false));
        yield return 0.3f;
        road.Build(root);
        court.Build(root, Paving);
        drive.Build(root, Paving);
        Markings(root);
        yield return 0.4f;
        Buildings(root, land, road);
        yield return 0.6f;
        Countryside.Village(root, land, village, 26, -20);
        Countryside.Grow(root, land, (x, z) => Math.Max(MathF.Abs(x), MathF.Abs(z)) < 75 || IsNearRoad(road, x, z, 9) || Vector2.Distance(new(x, z), village) < 150);
        yield return 0.8f;
        Countryside.Detail(root, land, new(0, -30), 60, 22000, 2500, (x, z) => court.Contains(x, z, 0.6f) || drive.Contains(x, z, 0.4f) || IsNearRoad(road, x, z, 4.0f));
        Fleet(root);
        Light(root);
    }

    /// <summary>
    /// The cheap band test spares the search along the road for far points. It holds while the road
    /// stays inside the band: its farthest point, z = -150, is 106 from -44, and the largest reach
    /// used, 9, makes 115, still below 120.
    /// </summary>
    private static bool IsNearRoad(Road road, float x, float z, float reach) => MathF.Abs(z + 44) < 120 && road.Way.Nearest(x, z).Distance < reach;

    /// <summary>
    /// Works in layers, each laid over the result of the one before: countryside, levelling, field,
    /// heap, trodden edge, road, court and drive. Changing the order changes which one wins where
    /// they overlap.
    /// </summary>
    private static Spot Describe(Road road, float x, float z)
    {
        Spot spot = Countryside.Describe(x, z);
        float rough = Rough(x / 3.1f, z / 3.1f) - 0.5f, fine = Rough(x / 0.9f + 3, z / 0.9f, 3) - 0.5f;
        // The larger of |x| and |z| makes the level area a square. The argument is 1 at 60 m, 0.5
        // at 80 m and 0 at 100 m, where the natural height is back.
        float level = Ease((100 - Math.Max(MathF.Abs(x), MathF.Abs(z))) / 40);
        spot = spot with { Height = float.Lerp(spot.Height, 0.10f * rough, level) };

        // A field of soil and gravel east of the court, with a heap in it
        float work = Ease((22 + rough * 9 - Vector2.Distance(new(x, z), heap)) / 5);
        spot = Spot.Mix(spot, new(spot.Height + 0.06f * fine, Soil: 0.9f, Gravel: 0.25f, Wet: 0.2f * Ease(0.5f - rough * 4)), work);
        // A cone 3.4 m high that falls 0.68 m per metre, so without roughness it meets the ground
        // 5 m from its top.
        float pile = 3.4f - 0.68f * Vector2.Distance(new(x, z), heap + new Vector2(6, 5)) + rough * 0.8f;
        // The weight's argument grows from 0 at the foot to 1 where the pile is a sixth of a metre
        // high, and the fine noise is damped below half a metre, so the foot runs out without a
        // step.
        if (pile > 0) spot = Spot.Mix(spot, new(spot.Height + pile + 0.25f * fine * Math.Min(1, pile * 2), Soil: 1, Wet: 0.1f), Ease(pile * 6));

        // Trodden ground along the court
        float edge = court.Contains(x, z, 2.2f + rough * 3) ? 0.7f : 0;
        spot = Spot.Mix(spot, spot with { Grass = 0.1f, Gravel = 0.7f, Soil = 0.3f }, edge);
        spot = MathF.Abs(z + 44) < 260 ? road.Bed(spot, x, z) : spot;
        return drive.Bed(court.Bed(spot, x, z), x, z);
    }

    /// <summary>Old asphalt with patches and gravel swept to the edges.</summary>
    private static Spot Paving(float x, float z)
    {
        // 34 is half the court's width and must change with it. The edge argument is 0 at |x| =
        // 31.8 and 1 at |x| = 34.
        float worn = Rough(x / 6, z / 6, 3), edge = Ease((2.2f - (34 - MathF.Abs(x))) / 2.2f) * 0.5f;
        // Wear of 0.62 or less gives no gravel, 0.67 gives 0.25, and from 0.72 on the patch part
        // stays at 0.5.
        float gravel = Math.Clamp((worn - 0.62f) * 5, 0, 0.5f) + edge * worn;
        return new(0, Gravel: gravel, Asphalt: 1 - gravel * 0.7f, Wet: worn < 0.36f ? Ease((0.36f - worn) / 0.06f) * 0.92f : 0.05f);
    }

    private static void Markings(SceneObject root)
    {
        var marks = new Strips();
        // Eight lines bound seven stands 5.2 m wide; the last lies at -31 + 7 × 5.2 = 5.4, where
        // the cross line must end too.
        for (int i = 0; i < 8; i++) marks.Line(new(-31 + i * 5.2f, 0.02f, 8.5f), new(-31 + i * 5.2f, 0.02f, 21), 0.12f);   // stands in front of the hall
        marks.Line(new(-31, 0.02f, 8.5f), new(5.4f, 0.02f, 8.5f), 0.12f);
        marks.Line(new(-4.4f, 0.02f, -38.6f), new(4.4f, 0.02f, -38.6f), 0.4f);
        Mesh mesh = new("yard lines");
        marks.Fill(mesh);
        new SceneObject("Lines", root).Add<MeshRenderer>(r => (r.Mesh, r.Material, r.Shadows) = (mesh, Models.Material, ShadowCasting.Off));
    }

    private static void Buildings(SceneObject root, Land land, Road road)
    {
        Put(root, "Hall", new(-12, 0, 35), 90);
        Put(root, "Shelter", new(-40.5f, 0, 2), 0);
        Put(root, "OfficeBlue", new(26.5f, 0, -21), -90);
        Put(root, "FuelTank", new(28, 0, 19), 90);
        Put(root, "PipeStack", new(-40, 0, -3), 4);
        Put(root, "LightMast", new(33, 0, 6), 200);
        Put(root, "Gate", new(0, 0, -29), 90);
        Put(root, "Worker", new(14, 0.02f, -9), 200);
        Put(root, "WorkerWaving", new(46, 0.05f, 1.5f), 40);
        Put(root, "HouseOchre", land.On(58, -62), -90);
        Put(root, "HouseWhite", land.On(83, -66), -84);
        Put(root, "HouseCream", land.On(108, -70), -80);

        var small = new Planting(root, 60);
        // The four edges run the same way round the court. The pairs leave gaps, measured from
        // each edge's start: 29 to 39 from x = -34 is x = -5 to 5, the width of the drive, and 20
        // to 34 from z = -26 is z = -6 to 8, on the side of the soil field.
        court.AddKerbs(small, new(-34, -26), new(34, -26), (29, 39));
        court.AddKerbs(small, new(34, -26), new(34, 26), (20, 34));
        court.AddKerbs(small, new(-34, 26), new(-34, -26));
        court.AddKerbs(small, new(34, 26), new(-34, 26));
        road.AddKerbs(small, -1, 880, 922);
        road.AddKerbs(small, -1, 932, 980);
        // The test leaves out the pieces at x = -5, -2.5, 0 and 2.5, where the gate stands.
        for (float x = -50; x < 48; x += 2.5f) if (MathF.Abs(x + 1.2f) > 5.3f) small.Add("BarFence", new(x, 0, -29), 90);
        for (float z = -29; z < 45; z += 2.5f) small.Add("BarFence", new(-50, 0, z), 0);
        foreach (var (x, z) in new[] { (12f, -12f), (16.5f, -12.2f), (12.4f, -5f), (44f, -3f), (44.4f, 12f) }) small.Add("Cone", new(x, 0.02f, z), x * 40, dirt: 0.8f);
        for (float at = 760; at < 1060; at += 32)
        {
            var (place, along) = road.Way.Place(at, 5.0f);
            // Atan2 takes X before Z because yaw counts from the z axis: a road running along +x
            // gives 90, and the half turn makes it 270.
            small.Add("StreetLamp", place with { Y = place.Y - 0.1f }, MathF.Atan2(along.X, along.Z) * 180 / MathF.PI + 180);
        }
        small.SetUp(far: 55, end: 350);

        var trees = new Planting(root, 60);
        // Kind and turn are derived from x, so each load gives the same trees, but moving one
        // along x can change its kind: -56 divides by 4 and is an oak, -58 is a lime.
        foreach (var (x, z, size) in new[] { (-56f, 30f, 1f), (-58f, -12f, 0.9f), (40f, 44f, 1.1f), (20f, 52f, 1f), (-66f, 48f, 1.2f), (70f, -50f, 0.9f), (44f, -54f, 1f), (-30f, -58f, 1.05f), (-52f, -60f, 0.9f) })
            trees.Add((int)x % 4 == 0 ? "OakTree" : "LimeTree", land.On(x, z), x * 7, size);
        for (int i = 0; i < 5; i++) trees.Add("Hedge", land.On(46 + i * 7.8f, -55.6f - i * 0.9f), 96);
        trees.SetUp(far: 70);
    }

    private static void Fleet(SceneObject root)
    {
        // The first four stand at the middles of marked stands, for example -31 + 1.5 × 5.2 =
        // -23.2, so they move with the lines in Markings.
        Park(root, "Ostrin_Z80_Dozer", new(-23.2f, 0.02f, 14), 180);
        Park(root, "Ostrin_W50_WheelLoader", new(-18, 0.02f, 14), 180);
        Park(root, "Quist_C11_Compactor", new(-12.8f, 0.02f, 14.5f), 180);
        Park(root, "Velk_A40_ArticulatedTruck", new(-7.6f, 0.02f, 16), 180);
        Park(root, "BR_M60_MobileCrane", new(12, 0.02f, 10), 205);
        Park(root, "Ostrin_E49_Excavator", new(50, 0.05f, 6), 62);
        // The tractor and the semitrailer after it share z and yaw and lie 3.85 m apart; move them
        // together.
        Park(root, "DROVIK_VX_Tractor", new(-16, 0.02f, -12), 90);
        Park(root, "Sundrel_H44_Semitrailer_Halfpipe", new(-19.85f, 0.02f, -12), 90);
        Park(root, "KR_SemiTrailer_LowLoader", new(-14, 0.02f, -19), 90);
    }

    private static void Park(SceneObject root, string machine, Vector3 at, float yaw) => Put(root, machine, at, yaw);

    /// <summary>
    /// When Create returns null the place stays empty and loading goes on.
    /// </summary>
    private static void Put(SceneObject root, string model, Vector3 at, float yaw) =>
        Models.Create(model, root)?.Transform.SetLocalPose(at, Turn.Euler(0, yaw, 0));

    private static void Light(SceneObject root)
    {
        var sun = new SceneObject("Sun", root);
        sun.Transform.LocalRotation = Turn.Euler(31, 52, 0);
        sun.Add<SunLight>();
        // This is a static setting, not part of the sun object, so it does not go away with the
        // scene's root.
        Sky.Exposure = 1.5f;
    }
}
