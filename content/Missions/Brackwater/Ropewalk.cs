using Kr.Content.World.Sites;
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

    /// <summary>Metres of the site along the street, and half of the lanes' width.</summary>
    private const double LENGTH = 50, HALF = 3.2;

    /// <summary>Sand over the new sewer. Until the gravel comes, it is the street's beach.</summary>
    public static void Filled(Form f)
    {
        f.Use(Ballast).Block((-LENGTH / 2, -0.2, -HALF), (LENGTH / 2, 0.05, HALF));
        Grounds.RoadClosed(f, LENGTH, isWorkedOn: false);
        HarbourStreet.Pavements(f, LENGTH, HALF);
        StreetBeach.Build(f, LENGTH - 8, HALF);
        Lid(f, 0.13);
    }

    /// <summary>Rolled gravel that waits for its asphalt.</summary>
    public static void Rolled(Form f)
    {
        f.Use(Ballast).Front(-LENGTH / 2, LENGTH / 2, 0, (-HALF, -0.2), (-HALF, 0.03), (0, 0.11), (HALF, 0.03), (HALF, -0.2));
        Lid(f, 0.1);
        Grounds.RoadClosed(f, LENGTH, isWorkedOn: false);
        HarbourStreet.Pavements(f, LENGTH, HALF, hasTables: false);
        LongTable.Build(f, LENGTH, HALF);
        drums(f);
    }

    /// <summary>The player has set them here. The empty one was rolled aside for a lantern.</summary>
    private static readonly Action<Form> drums =
        Progress.Pieces([new("DrumLargeCable_01", (3, 0.09, 4.8)), new("DrumLarge_01", (5.05, 0.09, 4.6), 90)]);

    /// <summary>Fresh asphalt from one end to the other.</summary>
    public static void Paved(Form f)
    {
        Grounds.Asphalt(f, LENGTH, 2 * HALF, Tar);
        Lid(f, 0.06);
    }

    /// <summary>The street is open, and everybody is out in it.</summary>
    public static void Finished(Form f)
    {
        Paved(f);
        HarbourStreet.Open(f, LENGTH, HALF);
    }

    private static void Lid(Form f, double y) =>
        f.Use(GullyIron).Cylinder((4, 0, 0), (4, y + 0.012, 0), 0.38, 20, 0);
}
