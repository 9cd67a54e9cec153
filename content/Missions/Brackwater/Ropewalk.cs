using Kr.Content.Cargo;
using Kr.Content.World.Sites;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Brackwater;

/// <summary>What the three missions in the harbour street have in common: it caved in, and comes back layer by layer.</summary>
internal static class Ropewalk
{
    public const string SITE = "EVO2_Roadworks_008", PLANT = "GravelPlantEVO2";

    public const string FIRST = "EVOII_Roadworks_Campaign_50x25_01", SECOND = "EVOII_Roadworks_Campaign_50x25_02",
        THIRD = "EVOII_Roadworks_Campaign_50x25_03";

    /// <summary>The sailors' song that is heard when a part of the street is done.</summary>
    public const string SONG = "explorer/EVO2/ropes";

    /// <summary>Metres along the street from its middle to the manhole.</summary>
    public const float MANHOLE = 3.7f;

    /// <summary>Metres of the site along the street, and half of the lanes' width.</summary>
    private const double LENGTH = 50, HALF = 3.2;

    /// <summary>Sand over the new sewer. Until the gravel comes, it is the street's beach.</summary>
    public static void Filled(Form f)
    {
        f.Use(Ballast).Block((-LENGTH / 2, -0.2, -HALF), (LENGTH / 2, 0.05, HALF));
        Grounds.RoadClosed(f, LENGTH, isWorkedOn: false);
        HarbourStreet.Pavements(f, LENGTH, HALF);
        StreetBeach.Build(f, LENGTH - 8, HALF);
        Manhole(f, StreetBeach.Top);
    }

    /// <summary>Rolled gravel that waits for its asphalt.</summary>
    public static void Rolled(Form f)
    {
        const double Crown = 0.11;
        f.Use(Ballast).Front(-LENGTH / 2, LENGTH / 2, 0, (-HALF, -0.2), (-HALF, 0.03), (0, Crown), (HALF, 0.03), (HALF, -0.2));
        Manhole(f, Crown);
        Grounds.RoadClosed(f, LENGTH, isWorkedOn: false);
        HarbourStreet.Pavements(f, LENGTH, HALF, hasTables: false);
        LongTable.Build(f, LENGTH, HALF);
        Drums(f);
    }

    /// <summary>The player has set them here. The empty one was rolled aside for a lantern.</summary>
    private static void Drums(Form f) =>
        Progress.Pieces([new(Goods.CableDrum, (3, 0.09, 4.8)), new(Goods.EmptyDrum, (5.05, 0.09, 4.6), 90)])(f);

    /// <summary>Fresh asphalt from one end to the other.</summary>
    public static void Paved(Form f)
    {
        Grounds.Asphalt(f, LENGTH, 2 * HALF);
        Manhole(f, Grounds.AsphaltTop);
    }

    /// <summary>The street is open, and everybody is out in it.</summary>
    public static void Finished(Form f)
    {
        Paved(f);
        HarbourStreet.Open(f, LENGTH, HALF);
    }

    /// <summary>The player has built the shaft below it.</summary>
    /// <param name="surface">Metres over the ground of what it lies in.</param>
    private static void Manhole(Form f, double surface) => f.At((MANHOLE, surface, 0), () => Stores.Manhole(f));
}
