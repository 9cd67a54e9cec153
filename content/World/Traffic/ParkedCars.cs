/*
 * Supplies the pool of parked cars with models and with places. The table of kinds ties both
 * together: ModelOf builds one model from each row, and Places finds the type for each car in the
 * layout through the same rows. The models are made once, in the background, while Places does its
 * work in the call itself.
 */
using Kr.Content.World.Buildings;
using Kr.Pooling;

namespace Kr.Content.World.Traffic;

/// <summary>The cars at the world's roadsides: their models, whose paint takes any colour, and where they stand.</summary>
internal static class ParkedCars
{
    /// <summary>No other part of a car has this white.</summary>
    private static readonly Finish paint = new(0xFFFFFF, SurfaceKind.Lacquer);

    /// <summary>
    /// A shape that can be drawn for an item needs a row here: for one that is missing, TypeOf
    /// would get the default type and no error.
    /// </summary>
    private static readonly (KrStaticCarType Type, Car Car, float Tonnes)[] kinds =
    [
        (KrStaticCarType.CompactClass_Static, Car.Hatchback, 1.1f),
        (KrStaticCarType.MiddleClass_01_Static, Car.Saloon, 1.5f),
        (KrStaticCarType.MiddleClass_02_Static, Car.Estate, 1.6f),
        (KrStaticCarType.SUV_01_Static, Car.Offroader, 1.9f),
        (KrStaticCarType.TransporterVan_Static, Car.Van, 2.2f),
    ];

    /// <summary>
    /// Whoever asks shares one task, so the work is done once. The models stand in the order of the
    /// rows.
    /// </summary>
    private static readonly Lazy<Task<KrStaticCarData[]>> models =
        new(static () => Task.Run(static () => Array.ConvertAll(kinds, static kind => ModelOf(kind.Type, kind.Car, kind.Tonnes))));

    /// <summary>Asking for them the first time begins to make them, in the background.</summary>
    public static Task<KrStaticCarData[]> Models => models.Value;

    /// <summary>
    /// Each place also carries its tile's index in WorldTiles.All, so that order matters to whoever
    /// reads it.
    /// </summary>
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
        // An item holds no shape, so it is drawn again from the seed that belongs to its name's
        // place in the stock.
        int number = Array.IndexOf(Stock.Cars, item.Name);
        Car car = Car.Any(new Dice(Stock.SeedOfCar(number)));
        return Array.Find(kinds, kind => kind.Car == car).Type;
    }

    private static KrStaticCarData ModelOf(KrStaticCarType type, Car car, float tonnes)
    {
        var look = new Structure(type.ToString(), form => car.Parked(form, paint));
        SolidBox box = look.Boxes[0];
        // Both levels of detail are split by the white paint into a body to be coloured and the
        // rest. The collider has no turn of its own, so a box that lies along x has its width and
        // length swapped: (4, 1.5, 1.8) becomes (1.8, 1.5, 4).
        return new()
        {
            type = type,
            hasColoredMesh = true,
            coloredBody = CarPaint.Split(look.Near, paint, isPainted: true),
            coloredBodyFar = CarPaint.Split(look.Far, paint, isPainted: true),
            coloredBodyMaterial = Modelling.Models.Material,
            meshs = [CarPaint.Split(look.Near, paint, isPainted: false)],
            farMeshs = [CarPaint.Split(look.Far, paint, isPainted: false)],
            materials = [Modelling.Models.Material],
            colliderOffset = box.Middle,
            colliderSize = MathF.Abs(box.Along.Z) > 0.5f ? box.Size : new(box.Size.Z, box.Size.Y, box.Size.X),
            collisionMass = tonnes,
        };
    }
}
