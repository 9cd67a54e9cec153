using System.Numerics;
using Kr.Content.Modelling;
using Kr.Content.World.Buildings;
using Kr.Engine;
using Kr.Pooling;

namespace Kr.Content.World.Traffic;

/// <summary>The cars at the world's roadsides: their models, whose paint takes any colour, and where they stand.</summary>
internal static class ParkedCars
{
    /// <summary>No other part of a car has this white, nor its shade at the door handles.</summary>
    private static readonly Finish paint = new(0xFFFFFF), shadedPaint = paint.Lighter(-25);

    private static readonly (KrStaticCarType Type, Car Car, float Tonnes)[] kinds =
    [
        (KrStaticCarType.CompactClass_Static, Car.Hatchback, 1.1f),
        (KrStaticCarType.MiddleClass_01_Static, Car.Saloon, 1.5f),
        (KrStaticCarType.MiddleClass_02_Static, Car.Estate, 1.6f),
        (KrStaticCarType.SUV_01_Static, Car.Offroader, 1.9f),
        (KrStaticCarType.TransporterVan_Static, Car.Van, 2.2f),
    ];

    public static KrStaticCarData[] Models() => Array.ConvertAll(kinds, static kind => ModelOf(kind.Type, kind.Car, kind.Tonnes));

    public static KrStaticCarPool.PointToType[] Places()
    {
        var places = new List<KrStaticCarPool.PointToType>();
        foreach (Int2 tile in WorldTiles.All)
            foreach (Thing thing in Layout.Shared.Lots.Things.At(Tile.AreaOf(tile).Middle))
                if (thing.Item.Role == Role.Car)
                    places.Add(new(new(thing.At, thing.Turn), TypeOf(thing.Item), WorldTiles.All.IndexOf(tile)));
        return [.. places];
    }

    /// <summary>The items of the stock give their cars the room that they need.</summary>
    private static KrStaticCarType TypeOf(Item item)
    {
        int number = Array.IndexOf(Stock.Cars, item.Name);
        Car car = Car.Any(new Dice(Stock.SeedOfCar(number)));
        return Array.Find(kinds, kind => kind.Car == car).Type;
    }

    private static KrStaticCarData ModelOf(KrStaticCarType type, Car car, float tonnes)
    {
        var look = new Structure(type.ToString(), form => car.Parked(form, paint));
        SolidBox box = look.Boxes[0];
        return new()
        {
            type = type,
            hasColoredMesh = true,
            coloredBody = Part(look.Near, isPainted: true),
            coloredBodyFar = Part(look.Far, isPainted: true),
            coloredBodyMaterial = Modelling.Models.Material,
            meshs = [Part(look.Near, isPainted: false)],
            farMeshs = [Part(look.Far, isPainted: false)],
            materials = [Modelling.Models.Material],
            colliderOffset = box.Middle,
            colliderSize = MathF.Abs(box.Along.Z) > 0.5f ? box.Size : new(box.Size.Z, box.Size.Y, box.Size.X),
            collisionMass = tonnes,
        };
    }

    private static Mesh Part(Mesh whole, bool isPainted)
    {
        int[] triangles = [.. whole.Indices.Chunk(3).Where(t => IsPainted(whole.Colors[t[0]]) == isPainted).SelectMany(static t => t)];
        int[] used = [.. triangles.Distinct()];
        var numbers = new Dictionary<int, int>();
        for (int i = 0; i < used.Length; i++) numbers[used[i]] = i;
        var part = new Mesh(whole.Name)
        {
            Vertices = Array.ConvertAll(used, i => whole.Vertices[i]),
            Normals = Array.ConvertAll(used, i => whole.Normals[i]),
            Colors = Array.ConvertAll(used, i => whole.Colors[i]),
            Surfaces = Array.ConvertAll(used, i => whole.Surfaces[i]),
            Indices = Array.ConvertAll(triangles, i => numbers[i]),
        };
        part.RecalculateBounds();
        return part;
    }

    private static bool IsPainted(Color32 color)
    {
        uint rgb = (uint)(color.R << 16 | color.G << 8 | color.B);
        return rgb == paint.Rgb || rgb == shadedPaint.Rgb;
    }
}
