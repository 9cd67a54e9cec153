using Kr.Engine;

namespace Kr.Content.Modelling;

/// <summary>A colour (0xRRGGBB, as seen on screen) on a kind of surface. Glow makes it shine by itself.</summary>
public readonly record struct Finish(uint Rgb, SurfaceKind Kind = SurfaceKind.Paint, double Glow = 0)
{
    public Finish On(SurfaceKind kind) => this with { Kind = kind };

    /// <summary>A little lighter or darker, by steps of 1/255.</summary>
    public Finish Lighter(int by) => this with { Rgb = Channel(16, by) | Channel(8, by) | Channel(0, by) };

    private uint Channel(int shift, int by) => (uint)Math.Clamp((int)(Rgb >> shift & 255) + by, 0, 255) << shift;
}

/// <summary>Every colour of the models has a name here; models never carry numbers of their own.</summary>
public static partial class Paints
{
    // The makers' colours
    public static readonly Finish
        OstrinYellow = new(0xE9A21B), OstrinBlack = new(0x2B2D2F),
        BrennarWhite = new(0xDCDAD2), BrennarYellow = new(0xE6B422),
        VelkOrange = new(0xD9731E), VelkGrey = new(0x54585C),
        QuistGreen = new(0x4F7B3A), QuistCream = new(0xDAD3BD),
        SundrelBlue = new(0x2E5F7E), SundrelSilver = new(0xB4B8BA),
        DrovikRed = new(0x9A2F24), MarnockBlue = new(0x235A92);

    // Machines
    public static readonly Finish
        ChassisGrey = new(0x4A4D50), CabGrey = new(0x3A3C3E), CounterGrey = new(0x3B3D3F),
        Rubber = new(0x2C2B2A, SurfaceKind.Rubber), Plastic = new(0x2E3032, SurfaceKind.Plastic),
        TrackSteel = new(0x5B5450, SurfaceKind.Steel), BareSteel = new(0x85827D, SurfaceKind.Steel),
        WornSteel = new(0x4A4D50, SurfaceKind.Steel), Galvanised = new(0x8C9092, SurfaceKind.Steel),
        Exhaust = new(0xD2D4D6, SurfaceKind.Steel), Chrome = new(0xD2D4D6, SurfaceKind.Chrome),
        MirrorGlass = new(0x14181C, SurfaceKind.Chrome),
        Aluminium = new(0xA9ADAF, SurfaceKind.Steel), Glass = new(0x2A3A3C, SurfaceKind.Glass), Seat = new(0x33353A, SurfaceKind.Cloth),
        Tarpaulin = new(0x3E464C, SurfaceKind.Cloth), Strap = new(0xE07A12, SurfaceKind.Cloth), WarningLabel = new(0xE07A12);

    // Lamps: they shine only while their group is lit.
    public static readonly Finish
        HeadLamp = new(0xCDD0CC, SurfaceKind.Lamp, 0.1), TailLamp = new(0xB3161A, SurfaceKind.Lamp, 0.15),
        IndicatorLamp = new(0xE07A12, SurfaceKind.Lamp, 0.15), BeaconLamp = new(0xE07A12, SurfaceKind.Lamp, 0.15),
        WindowLit = new(0xFFC67A, SurfaceKind.Lamp, 0.55);

    // People
    public static readonly Finish
        SafetyVest = new(0xE8641A, SurfaceKind.Cloth), VestStripe = new(0xDCDAD2, SurfaceKind.Cloth),
        Helmet = new(0xF0EEE6, SurfaceKind.Plastic), Skin = new(0xC58F6E, SurfaceKind.Cloth), Trousers = new(0x2E3C55, SurfaceKind.Cloth),
        Hair = new(0x4A3626, SurfaceKind.Cloth), Boots = new(0x59402E, SurfaceKind.Rubber);

    // Buildings and streets
    public static readonly Finish
        PlasterCream = new(0xE3D5B8, SurfaceKind.Plaster), PlasterWhite = new(0xE6E2D8, SurfaceKind.Plaster),
        PlasterOchre = new(0xD0A767, SurfaceKind.Plaster), PlasterRose = new(0xCDB5A2, SurfaceKind.Plaster),
        BrickRed = new(0x9C5A43, SurfaceKind.Brick),
        RoofRed = new(0x87493A, SurfaceKind.RoofTile),
        RoofSlate = new(0x50545B, SurfaceKind.RoofTile), WoodDark = new(0x59402E, SurfaceKind.Wood),
        WoodGreen = new(0x4A6353, SurfaceKind.Wood), WoodWhite = new(0xDEDBD2, SurfaceKind.Wood),
        WoodPale = new(0x9A7B58, SurfaceKind.Wood), Window = new(0x1D2830, SurfaceKind.Chrome),
        Concrete = new(0xA5A198, SurfaceKind.Concrete), Kerb = new(0xB0ABA0, SurfaceKind.Concrete),
        RoadMarking = new(0xDAD8CF, SurfaceKind.Marking), Tar = new(0x27282A, SurfaceKind.Plastic),
        GullyIron = new(0x3A3C3E, SurfaceKind.Steel), ConeOrange = new(0xE8641A, SurfaceKind.Plastic), SheetGreen = new(0x5C7264),
        SheetGrey = new(0x9A9E9C), SheetRed = new(0x7E3B32);

    // Nature
    public static readonly Finish
        Bark = new(0x6A5A4A, SurfaceKind.Bark), BirchBark = new(0xC9C5BA, SurfaceKind.Bark),
        LeafOak = new(0x5D7038, SurfaceKind.Leaf), LeafLime = new(0x71863F, SurfaceKind.Leaf), LeafFir = new(0x3A5636, SurfaceKind.Leaf),
        GrassBlade = new(0x788A48, SurfaceKind.Leaf), GrassDry = new(0x9C9A5C, SurfaceKind.Leaf),
        HedgeShade = new(0x3A4526, SurfaceKind.Cloth), BlossomRose = new(0xB84A5E, SurfaceKind.Leaf),
        BlossomGold = new(0xD9A33C, SurfaceKind.Leaf), BlossomPale = new(0xC9C3DA, SurfaceKind.Leaf),
        Straw = new(0xB9964F, SurfaceKind.Earth), FlowerWhite = new(0xD8D6C4, SurfaceKind.Leaf),
        FlowerGold = new(0xD9B43C, SurfaceKind.Leaf), Wheat = new(0xB08A44, SurfaceKind.Leaf), WheatEar = new(0xC49F55, SurfaceKind.Leaf),
        Clod = new(0x8C7058, SurfaceKind.Earth), Rock = new(0xA39B8C, SurfaceKind.Stone), Limestone = new(0xB9AF9B, SurfaceKind.Stone);
}
