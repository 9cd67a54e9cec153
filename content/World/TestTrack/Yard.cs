using Kr.Content.World.Plants;
using Kr.Scene.Terrain;
using static Kr.Content.World.Plants.Relief;

namespace Kr.Content.World.TestTrack;

/// <summary>
/// The company's yard at the edge of a village, and all that is needed to try out machines: a field to dig in, a hill with a steep and an
/// easy side, sleepers to rattle over, and a road round it all for full speed. East is x, north is z.
/// </summary>
public static partial class Yard
{
    /// <summary>Where the yard's middle lies in the world.</summary>
    public static readonly Vector3 Middle = new(300, 20, 300);

    /// <summary>The ground that can be dug, relative to the middle: two by two cells of 25 m.</summary>
    public static readonly (float West, float South, float East, float North) Field = (50, 0, 100, 50);

    /// <summary>Ten machines stand side by side in front of the hall, with a free way to the gate. Metres to the east.</summary>
    internal const float FirstStand = -28.4f, StandWidth = 5.2f;

    private static readonly Vector2 village = new(-330, 250), hamlet = new(-60, -215);

    private static readonly Slab
        court = new(-34, -26, 34, 26, 0.02f), drive = new(-5, -40, 5, -26, 0.02f), entry = new(34, 8, 46, 18, 0.02f),
        turnOff = new(-106, -40, -94, -33, 0.02f);

    /// <summary>The road round the yard, 2.2 km long, with bends that can be taken at 80 km/h.</summary>
    private static readonly Way circuit = new(4, true, new(0, 0, -43.3f), new(130, 0, -43.3f), new(260, 0, -43.3f), new(394, 0.5f, -98.7f),
        new(450, 2, -233.3f), new(394, 3, -367.7f), new(260, 3, -423.3f), new(130, 2, -423.3f), new(0, 1, -423.3f),
        new(-130, 0.5f, -423.3f), new(-260, 1, -423.3f), new(-394, 2, -367.7f), new(-450, 1.5f, -233.3f), new(-394, 0.5f, -98.7f),
        new(-260, 0, -43.3f), new(-130, 0, -43.3f));

    /// <summary>The way over the hill: up at 15 degrees, round, and down at 8.</summary>
    private static readonly Way hill = new(1.5f, false, new(-100, 0, -33), new(-100, 0, -24), new(-100, 0.1f, -16), new(-100, 4.02f, -1),
        new(-100, 7.8f, 13), new(-100, 8.2f, 22), new(-107, 8.2f, 36), new(-122, 8.2f, 42), new(-137, 8.2f, 36), new(-144, 7.9f, 22),
        new(-144, 3.9f, -7), new(-144, 0.2f, -33), new(-138, 0, -41), new(-125, 0, -43));

    /// <summary>Metres from the middle beyond which the land can only be looked at.</summary>
    private const float DriveableHalf = 480;

    private static void CloseOff(SceneObject root)
    {
        const float At = DriveableHalf - 3, Depth = -60, Height = 160;
        Vector3[] corners = [new(-At, Depth, -At), new(At, Depth, -At), new(At, Depth, At), new(-At, Depth, At)];
        for (int i = 0; i < 4; i++) Solids.Wall(root, corners[i], corners[(i + 1) % 4], 4, Height);
    }

    /// <summary>Places on the right lane of the road, so many metres apart, where a machine that got stuck may go on.</summary>
    internal static IEnumerable<KrPoint> RoadStops(float apart)
    {
        for (float at = apart / 2; at < circuit.Length - apart / 2; at += apart)
        {
            var (place, along) = circuit.Place(at, 1.75f);
            yield return new(Middle + place + new Vector3(0, 0.1f, 0), Turn.Look(along));
        }
    }

    internal static IEnumerable<float> Load()
    {
        var root = new SceneObject("Yard");
        root.Transform.Position = Middle;
        Road road = new(circuit, 7), slope = new(hill, 6);
        var land = new Land((x, z) => Describe(road, slope, x, z)) { Opening = Field };

        land.Build(root, (80, 1, true), (160, 2, true), (DriveableHalf, 4, true), (1120, 8, false), (5600, 56, false));
        CloseOff(root);
        yield return 0.3f;
        road.Build(root);
        slope.Build(root, hasMiddleLine: false);
        foreach (Slab slab in new[] { court, drive, entry, turnOff }) slab.Build(root, Paving);
        Markings(root);
        yield return 0.4f;
        Buildings(root, land, road);
        Track(root);
        yield return 0.6f;
        Countryside.Village(root, land, village, 26, -20);
        Countryside.Village(root, land, hamlet, 17, 15);
        bool IsTaken(float x, float z) =>
            IsSite(x, z) || IsNear(circuit, x, z, 12) || Vector2.Distance(new(x, z), village) < 150
            || Vector2.Distance(new(x, z), hamlet) < 125;
        Countryside.Grow(root, land, IsTaken);
        Countryside.Bales(root, land, IsTaken);
        Countryside.PowerLine(root, land, new(-640, -86), new(620, -70));
        yield return 0.8f;
        bool IsBare(float x, float z) => IsPaved(x, z) || IsNear(circuit, x, z, 4.6f) || IsNear(hill, x, z, 4);
        Countryside.Detail(root, land, new(10, -20), 75, 0, 2500, IsBare);
        new SceneObject("Meadow", root).Add<Meadow>(m =>
        {
            m.Land = land;
            m.IsClear = IsBare;
        });
        new SceneObject("Corn", root).Add<Meadow>(m =>
        {
            m.Land = land;
            m.IsClear = IsBare;
            m.Model = "Corn";
            m.Density = static spot => spot.Crop > 0.8f ? 1 : 0;
        });
        Light(root);
        Dig(root);
    }

    /// <summary>The field's own ground, with a heap of soil and one of gravel to begin with.</summary>
    private static void Dig(SceneObject root)
    {
        Vector3 corner = Middle + new Vector3(Field.West, 0, Field.South);
        var field = new SceneObject("Field", root);
        field.Add<KrTerrainSite>(site => site.Cover(corner, Field.East - Field.West, Field.North - Field.South));
        field.Add<StoredHeaps>(store =>
        {
            store.Heaps = [(corner + new Vector3(13, 0, 39), 2.6f, GroundType.SOIL),
                (corner + new Vector3(38, 0, 38), 2.2f, GroundType.GRAVEL)];
            store.Tracks =
            [
                new(1, false, new(46, 0, 13.5f), new(53, 0, 14), new(60, 0, 18), new(63, 0, 27), new(63, 0, 35)),
                new(1, false, new(46, 0, 12.5f), new(55, 0, 12), new(68, 0, 14), new(80, 0, 20), new(87, 0, 28), new(88, 0, 34.5f)),
                new(1, false, new(88.5f, 0, 34), new(90, 0, 25), new(84, 0, 13), new(68, 0, 8.5f), new(46, 0, 11.5f)),
            ];
        });
    }

    /// <summary>Meadow all round the site, whatever the fields beyond bear.</summary>
    private static Spot Lawn(float x, float z)
    {
        Spot spot = Countryside.Describe(x, z);
        float near = Ease((125 - Math.Max(MathF.Abs(x + 20), MathF.Abs(z - 5))) / 6);
        return near <= 0 ? spot : Spot.Mix(spot, new(spot.Height, Grass: 1), near);
    }

    private static bool IsSite(float x, float z) => x is > -165 and < 125 && z is > -75 and < 80;

    private static bool IsPaved(float x, float z) =>
        court.Contains(x, z, 0.6f) || drive.Contains(x, z, 0.4f) || entry.Contains(x, z, 0.4f) || turnOff.Contains(x, z, 0.4f)
            || (x > Field.West - 1 && x < Field.East + 1 && z > Field.South - 1 && z < Field.North + 1);

    private static bool IsNear(Way way, float x, float z, float reach) => way.MayBeNear(x, z, reach) && way.Nearest(x, z).Distance < reach;

    private static Spot Describe(Road road, Road slope, float x, float z)
    {
        Spot spot = Lawn(x, z);
        float rough = Rough(x / 3.1f, z / 3.1f) - 0.5f, fine = Rough(x / 0.9f + 3, z / 0.9f, 3) - 0.5f;
        float level = Ease((170 - Math.Max(MathF.Abs(x + 20), MathF.Abs(z))) / 50);
        spot = spot with { Height = float.Lerp(spot.Height, 0.10f * rough, level) };

        // Trodden soil and gravel round the field; its rim is level, so that the ground that can be dug meets it without a step.
        float outside = Math.Max(Math.Max(Field.West - x, x - Field.East), Math.Max(Field.South - z, z - Field.North));
        float work = Ease((9 + rough * 9 - outside) / 5), rim = Ease((4 - outside) / 3);
        spot = Spot.Mix(spot, new(spot.Height + 0.06f * fine, Soil: 0.9f, Gravel: 0.25f, Wet: 0.2f * Ease(0.5f - rough * 4)), work);
        spot = spot with { Height = spot.Height * (1 - rim) };

        // Trodden ground along the court
        float edge = court.Contains(x, z, 2.2f + rough * 3) ? 0.7f : 0;
        spot = Spot.Mix(spot, spot with { Grass = 0.1f, Gravel = 0.7f, Soil = 0.3f }, edge);
        if (circuit.MayBeNear(x, z, 32)) spot = road.Bed(spot, x, z);
        if (hill.MayBeNear(x, z, 24)) spot = slope.Bed(spot, x, z, 18);
        return turnOff.Bed(entry.Bed(drive.Bed(court.Bed(spot, x, z), x, z), x, z, 3), x, z, 3);
    }

    /// <summary>Old asphalt with patches and gravel swept to the edges.</summary>
    private static Spot Paving(float x, float z)
    {
        float worn = Rough(x / 6, z / 6, 3), edge = Ease((2.2f - (34 - MathF.Abs(x))) / 2.2f) * 0.5f;
        // Hollows are wide and smooth, so that the shore of a puddle is round.
        float hollow = Math.Clamp((0.40f - Rough(x / 8 + 31, z / 8, 2)) * 3.2f, 0, 1);
        float gravel = Math.Clamp((worn - 0.62f) * 5, 0, 0.5f) + edge * worn;
        if (Array.Exists(patches, p => x >= p.West && x <= p.East && z >= p.South && z <= p.North)) return new(0, Asphalt: 1, Wet: 0.42f);
        return new(0, Gravel: gravel, Asphalt: 1 - gravel * 0.7f, Wet: Math.Max(0.05f, hollow * 1.1f));
    }

    private static void Light(SceneObject root)
    {
        var sun = new SceneObject("Sun", root);
        sun.Transform.LocalRotation = Turn.Euler(31, 52, 0);
        sun.Add<SunLight>();
        Sky.Exposure = 1.5f;
    }
}
