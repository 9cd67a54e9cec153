/*
 * Defines Finish, a colour on a kind of surface with an optional glow, and the table of named
 * finishes from which models are painted. A model hands a finish to its form, as People does with
 * f.Use(Paints.Trousers), and the shapes that follow wear it. On, Lighter and Towards derive a
 * variant and return a copy, so the shared entries stay as they are, while Colour unpacks the
 * number into its channels. The fields of Paints are set once, when the class is initialised.
 * Finishes compare by value, so two entries with the same colour, kind and glow are equal.
 */
using Kind = Kr.Engine.SurfaceKind;
using static Kr.Engine.SurfaceKind;

namespace Kr.Content.Modelling;

/// <summary>A colour (0xRRGGBB, as seen on screen) on a kind of surface. Glow makes it shine by itself.</summary>
public readonly record struct Finish(uint Rgb, SurfaceKind Kind = SurfaceKind.Paint, double Glow = 0)
{
    /// <summary>
    /// Each cast to byte keeps the lowest eight bits, so the shifts by 16, 8 and 0 leave red, green
    /// and blue in turn. OstrinYellow, 0xE9A21B, gives 233, 162 and 27. Bits above the lowest 24
    /// are dropped, so an alpha value put there has no effect. Kind and Glow are not part of the
    /// result and must be read from the finish itself.
    /// </summary>
    internal Color32 Colour => new((byte)(Rgb >> 16), (byte)(Rgb >> 8), (byte)Rgb);

    /// <summary>
    /// Keeps the colour and the glow and changes the surface alone. The makers' colours are of the
    /// kind Paint, so Joystick calls this to turn three of them into plastic buttons. The glow
    /// comes along too: SignRed.On(SurfaceKind.Plastic) still has a glow of 0.5. Where that is not
    /// wanted, Glow has to be set to 0 as well.
    /// </summary>
    public Finish On(SurfaceKind kind) => this with { Kind = kind };

    /// <summary>A little lighter or darker, by steps of 1/255.</summary>
    public Finish Lighter(int by) => this with { Rgb = Channel(16, by) | Channel(8, by) | Channel(0, by) };

    /// <summary>On the same kind of surface, with a share of another colour.</summary>
    public Finish Towards(Finish other, double share)
    {
        // Starts with all bits clear, because the loop only adds bits with OR. Each channel fills
        // a byte of its own, so the order of the shifts does not matter, and the bits above the
        // lowest 24 come out as 0 whatever the two colours held there.
        uint mixed = 0;
        // Mixes each channel by itself: share 0 gives this colour, 1 the other. Keep share within
        // 0 to 1, since nothing clamps here and a channel above 255 would run into its neighbour.
        // Halves round to the even number: OstrinBlack (43, 45, 47) halfway to BrennarWhite (220,
        // 218, 210) gives 131.5, 131.5 and 128.5, which become 132, 132 and 128, or 0x848480. The
        // shift binds tighter than the mask, so each channel is moved down first and cut out
        // after.
        foreach (int shift in new[] { 16, 8, 0 })
            mixed |= (uint)Math.Round(double.Lerp(Rgb >> shift & 255, other.Rgb >> shift & 255, share)) << shift;
        // Only the colour of the other finish counts; its kind and glow are ignored.
        // SignWhite.Towards(Wine, 0.2) is therefore still a sign with a glow of 0.36, only redder,
        // and not partly cloth. The order of the two matters for this reason: call it on the
        // finish whose surface the result shall have.
        return this with { Rgb = mixed };
    }

    /// <summary>
    /// Takes one channel out, adds the step, and puts it back in its place, so that Lighter can
    /// join the three with OR. The clamp must come before the shift, or a sum outside 0 to 255
    /// would spill into other channels. OstrinYellow.Lighter(30) makes 263, 192 and 57, which
    /// become 255, 192 and 57, or 0xFFC039. A clamped channel loses its distance to the others:
    /// Lighter(-30) afterwards gives a red of 225, not the 233 of the start.
    /// </summary>
    private uint Channel(int shift, int by) => (uint)Math.Clamp((int)(Rgb >> shift & 255) + by, 0, 255) << shift;
}

/// <summary>Every colour of the models has a name here; models never carry numbers of their own.</summary>
public static class Paints
{
    // The makers' colours
    public static readonly Finish
        OstrinYellow = new(0xE9A21B), OstrinBlack = new(0x2B2D2F),
        BrennarWhite = new(0xDCDAD2), BrennarYellow = new(0xE6B422),
        VelkOrange = new(0xD9731E), VelkGrey = new(0x54585C),
        QuistGreen = new(0x4F7B3A), QuistCream = new(0xDAD3BD),
        SundrelBlue = new(0x2E5F7E), SundrelSilver = new(0xB4B8BA),
        DrovikRed = new(0x9A2F24), MarnockBlue = new(0x235A92);

    /// <summary>A small window behind which somebody is at work: lit all night.</summary>
    public static readonly Finish WindowInUse = new(0x1D2830, SurfaceKind.Chrome, 29 / 255.0);

    // Machines
    public static readonly Finish
        ChassisGrey = new(0x4A4D50), CabGrey = new(0x3A3C3E), CounterGrey = new(0x3B3D3F),
        Rubber = new(0x2C2B2A, SurfaceKind.Rubber), Plastic = new(0x2E3032, SurfaceKind.Plastic),
        TrackSteel = new(0x5B5450, SurfaceKind.Steel), BareSteel = new(0x85827D, SurfaceKind.Steel),
        WornSteel = new(0x4A4D50, SurfaceKind.Steel), Galvanised = new(0x8C9092, SurfaceKind.Steel),
        Exhaust = new(0xD2D4D6, SurfaceKind.Steel), Chrome = new(0xD2D4D6, SurfaceKind.Chrome), Brass = new(0xC9962E, SurfaceKind.Chrome),
        Gold = new(0xF2C45E, SurfaceKind.Chrome), MirrorGlass = new(0xC4CCD0, SurfaceKind.Chrome),
        Aluminium = new(0xA9ADAF, SurfaceKind.Steel), Glass = new(0x2A3A3C, SurfaceKind.Glass), Seat = new(0x33353A, SurfaceKind.Cloth),
        Tarpaulin = new(0x3E464C, SurfaceKind.Cloth), Strap = new(0xE07A12, SurfaceKind.Cloth), WarningLabel = new(0xE07A12);

    // Inside cabs
    public static readonly Finish
        CabTop = new(0x484642, SurfaceKind.Plastic), CabPanel = new(0x6F6C65, SurfaceKind.Plastic),
        CabSwitch = new(0x242423, SurfaceKind.Plastic), CabTrim = new(0x56554F, SurfaceKind.Plastic),
        CabCushion = new(0x4D4943, SurfaceKind.Cloth), CabMat = new(0x34332F, SurfaceKind.Rubber),
        CabRoof = new(0x64615B, SurfaceKind.Cloth);

    // Lamps: they shine only while their group is lit.
    public static readonly Finish
        HeadLamp = new(0xCDD0CC, SurfaceKind.Lamp, 0.1), TailLamp = new(0xB3161A, SurfaceKind.Lamp, 0.15),
        IndicatorLamp = new(0xE07A12, SurfaceKind.Lamp, 0.15), BeaconLamp = new(0xE07A12, SurfaceKind.Lamp, 0.15),
        WindowLit = new(0xFFC67A, SurfaceKind.Lamp, 0.55);

    // People
    public static readonly Finish
        SafetyVest = new(0xE8641A, SurfaceKind.Cloth), VestYellow = new(0xC8D02A, SurfaceKind.Cloth),
        VestStripe = new(0xDCDAD2, SurfaceKind.Cloth),
        Helmet = new(0xF0EEE6, SurfaceKind.Plastic), Skin = new(0xC58F6E, SurfaceKind.Cloth), Trousers = new(0x2E3C55, SurfaceKind.Cloth),
        Hair = new(0x4A3626, SurfaceKind.Cloth), Boots = new(0x59402E, SurfaceKind.Rubber),
        GloveLeather = new(0x7C6C56, SurfaceKind.Cloth), GloveBack = new(0x4A4C4F, SurfaceKind.Cloth),
        Jacket = new(0x454A50, SurfaceKind.Cloth);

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
        GullyIron = new(0x3A3C3E, SurfaceKind.Plastic), ConeOrange = new(0xE8641A, SurfaceKind.Plastic), SheetGreen = new(0x5C7264),
        SheetGrey = new(0x9A9E9C), SheetRed = new(0x7E3B32);

    // Nature
    public static readonly Finish
        Bark = new(0x5C544A, SurfaceKind.Bark), GreyBark = new(0x6A665E, SurfaceKind.Bark), PlaneBark = new(0x817D6C, SurfaceKind.Bark),
        BirchBark = new(0xB9B6AC, SurfaceKind.Bark), PineBark = new(0x6E584A, SurfaceKind.Bark),
        LeafOak = new(0x526338, SurfaceKind.Leaf), LeafLime = new(0x5C6F44, SurfaceKind.Leaf), LeafFir = new(0x3A5636, SurfaceKind.Leaf),
        LeafPlane = new(0x677546, SurfaceKind.Leaf), LeafBeech = new(0x516436, SurfaceKind.Leaf),
        LeafAsh = new(0x5D7148, SurfaceKind.Leaf), LeafAlder = new(0x4A5C3A, SurfaceKind.Leaf),
        LeafPoplar = new(0x586B4A, SurfaceKind.Leaf), LeafPine = new(0x475A46, SurfaceKind.Leaf),
        GrassBlade = new(0x697C40, SurfaceKind.Leaf), GrassDry = new(0x888650, SurfaceKind.Leaf),
        HedgeShade = new(0x3A4526, SurfaceKind.Cloth), BlossomRose = new(0xB84A5E, SurfaceKind.Leaf),
        BlossomGold = new(0xD9A33C, SurfaceKind.Leaf), BlossomPale = new(0xC9C3DA, SurfaceKind.Leaf),
        Straw = new(0xB9964F, SurfaceKind.Earth), FlowerWhite = new(0xD8D6C4, SurfaceKind.Leaf),
        FlowerGold = new(0xD9B43C, SurfaceKind.Leaf), Wheat = new(0xA5854C, SurfaceKind.Leaf), WheatEar = new(0xBC9C60, SurfaceKind.Leaf),
        Clod = new(0x8C7058, SurfaceKind.Earth), Rock = new(0xA39B8C, SurfaceKind.Stone), Limestone = new(0xB9AF9B, SurfaceKind.Stone);

    /// <summary>
    /// The kind is written with its type because inside Paints the plain name Lawn means this
    /// field, which hides the enum member that the using static brings in. Concrete, Plastic,
    /// Rubber and Chrome are hidden in the same way, hence Kind.Concrete and the like further down,
    /// while Plaster or Cloth can stand alone. A new field named Cloth would take that name from
    /// each entry that uses it bare, and they would no longer compile.
    /// </summary>
    public static readonly Finish Lawn = new(0x4E6430, SurfaceKind.Lawn);

    /// <summary>Clear and not deep: one sees the stones below it.</summary>
    public static readonly Finish PondWater = new(0x3A463F, SurfaceKind.Water);

    /// <summary>So shallow and clear that one sees each pebble.</summary>
    public static readonly Finish SpringWater = new(0x688680, SurfaceKind.Water);

    /// <summary>Still wet: dark, and it shines a little.</summary>
    public static readonly Finish FreshConcrete = new(0x5E5F5B, SurfaceKind.Plastic);

    /// <summary>
    /// With only a colour given, these are of the kind Paint and have no glow, like the makers'
    /// colours at the top. KobbinCream has the number of QuistCream and so equals it: code that
    /// compares finishes cannot tell the two apart. They are separate literals all the same, and a
    /// new shade for one leaves the other as it was.
    /// </summary>
    public static readonly Finish
        DunmarMoss = new(0x6E8B2F), DunmarCharcoal = new(0x33373A),
        FerrodViolet = new(0x54408C), ColvaneSand = new(0xC9B27C), ColvaneBrown = new(0x4A3626),
        TorrickPlum = new(0x5E2A45), PelgarTurquoise = new(0x2A8C8C), PelgarGrey = new(0x3F4448),
        TrevaBlue = new(0x4C93BF), TrevaNavy = new(0x1F2F4A), KobbinRaspberry = new(0xB8324F), KobbinCream = new(0xDAD3BD);

    // Walls
    public static readonly Finish
        PlasterSand = new(0xB5A282, Plaster), PlasterSage = new(0x8C977E, Plaster), PlasterBlue = new(0x84949E, Plaster),
        PlasterClay = new(0xA07058, Plaster), PlasterYellow = new(0xBCA26C, Plaster), PlasterGrey = new(0x9E9B94, Plaster),
        PlasterPink = new(0xAE8C7C, Plaster), PlasterChalk = new(0xC0BCB2, Plaster), PlasterSlate = new(0x5E6266, Plaster),
        PlasterIvory = new(0xC2B69C, Plaster), PlasterHoney = new(0xB08E5C, Plaster), BrickOld = new(0x845443, Brick),
        BrickDark = new(0x74463A, Brick), BrickYellow = new(0xB39868, Brick), BrickRaw = new(0xAE6540, Brick),
        Sandstone = new(0xA4967E, Kind.Concrete), RedSandstone = new(0x96695A, Kind.Concrete), Granite = new(0x6F6D6A, Kind.Concrete),
        RawConcrete = new(0x8A8984, Kind.Concrete), WetConcrete = new(0x6C6C68, Kind.Concrete), Larch = new(0x9C7348, Wood),
        Oak = new(0x4A3226, Plaster), Oxblood = new(0x6A3028, Plaster);

    // Roofs and sheet metal
    public static readonly Finish
        TileRed = new(0x7A4636, Pantile), TileOrange = new(0x88523C, Pantile), TileBrown = new(0x644438, Pantile),
        TileSlate = new(0x474B52, Pantile), Copper = new(0x547668, Ribbed), Zinc = new(0x666B70, Ribbed),
        RoofGravel = new(0x76736C, Kind.Concrete), CladSilver = new(0x9DA2A4, Ribbed),
        CladWhite = new(0xB4B5B2, Ribbed), CladDark = new(0x41464B, Ribbed), CladBlue = new(0x3C5C7A, Ribbed),
        CladGreen = new(0x52695A, Ribbed), CladRed = new(0x83392E, Ribbed), CladSand = new(0xA99C80, Ribbed),
        CladRust = new(0x56403A, Ribbed), CladOrange = new(0xB4602A, Ribbed), CladTeal = new(0x35706E, Ribbed),
        CladYellow = new(0xBE942E, Ribbed);

    // Frames, doors and awnings
    public static readonly Finish
        FrameWhite = new(0xD8D6CE, Kind.Plastic), FrameDark = new(0x33363A, Kind.Plastic), FrameSilver = new(0x9A9EA0, Kind.Plastic),
        FrameBronze = new(0x54463A, Kind.Plastic),
        ShopGreen = new(0x2F4F40, Kind.Plastic), ShopRed = new(0x7C2C28, Kind.Plastic), ShopBlue = new(0x2B4462, Kind.Plastic),
        ShopBrown = new(0x4C382A, Kind.Plastic), ShopOchre = new(0xAE7E2E, Kind.Plastic), Sailcloth = new(0xD0C8B4, Cloth);

    // Panes: the colour is the share of the sky that they mirror.
    public static readonly Finish
        PaneClear = new(0x767A7E, Room), PaneBlue = new(0x8094A4, Room), PaneGreen = new(0x8C948E, Room), PaneSilver = new(0x949A9F, Room),
        PaneBronze = new(0x857460, Room);

    // What shines at night
    public static readonly Finish
        SignWhite = new(0xE8E4D8, Sign, 0.36), SignGold = new(0xE2B858, Sign, 0.4), SignRed = new(0xC23A2C, Sign, 0.5),
        SignBlue = new(0x3C86C8, Sign, 0.5), SignGreen = new(0x48A860, Sign, 0.45), Bulb = new(0xFFE6BC, Sign, 0.9);

    // Ground
    public static readonly Finish
        Flagstones = new(0x7E7B75, Paving), Cobbles = new(0x77706A, Paving), Clinker = new(0x85645A, Paving),
        Blacktop = new(0x4C4D4E, Marking), Ballast = new(0x74716C, Earth), Sand = new(0x948266, Earth), Coal = new(0x2E2D2E, Earth),
        Ore = new(0x6E4434, Earth);

    // Sites and cargo
    public static readonly Finish
        Timber = new(0xA8875A, Plaster), Shuttering = new(0xA88834, Kind.Plastic), Rust = new(0x6A4432, Kind.Rubber),
        Primer = new(0x76382C), Netting = new(0x3C6252, Cloth), Underlay = new(0x4E5A66, Cloth), PipeOrange = new(0xB45A28, Kind.Plastic),
        CraneBlue = new(0x33608A), MerchantOrange = new(0xCC5F1C);

    // The dark lenses of traffic lights
    public static readonly Finish
        LensGreen = new(0x16321F, Kind.Plastic), LensYellow = new(0x3A2A10, Kind.Plastic), LensRed = new(0x351412, Kind.Plastic);

    // People in the streets. The light makes colours stronger: clothes are rather grey.
    public static readonly Finish
        ClothInk = new(0x373E4C, Cloth), ClothSlate = new(0x5C6268, Cloth), ClothSoot = new(0x37383B, Cloth),
        ClothSand = new(0x8C8478, Cloth), ClothOat = new(0xA8A297, Cloth), ClothRust = new(0x6E5346, Cloth),
        ClothPlum = new(0x604449, Cloth), ClothSage = new(0x64695F, Cloth), ClothPine = new(0x404D46, Cloth),
        ClothTeal = new(0x495B5F, Cloth), ClothHoney = new(0x8A7A5A, Cloth), Jeans = new(0x465164, Cloth),
        ClothMoss = new(0x595B4D, Cloth),
        Leather = new(0x4C3E32, Kind.Plastic), ShoeBlack = new(0x2C2A2A, Kind.Rubber), ShoeBrown = new(0x4C3A2E, Kind.Rubber),
        ShoeWhite = new(0xA8A49C, Kind.Rubber),
        SkinFair = new(0xB78468, Cloth), SkinTan = new(0x9F6C50, Cloth), SkinBrown = new(0x77523F, Cloth),
        SkinDeep = new(0x5A4034, Cloth),
        HairBlack = new(0x2A2624, Cloth), HairBrown = new(0x4E3A2D, Cloth), HairBlond = new(0x8F7C58, Cloth),
        HairGrey = new(0x8C8A86, Cloth), EyeWhite = new(0xE8E6E0, Cloth), EyeBrown = new(0x5A3418, Cloth), EyeBlue = new(0x3F7396, Cloth),
        EyeGreen = new(0x56764C, Cloth), Pupil = new(0x15110F, Cloth), Lips = new(0x9A3530, Cloth);

    // Cars, and cloth for all else
    public static readonly Finish
        CarWhite = new(0xBCBCB8, Lacquer), CarSilver = new(0x93989C, Lacquer), CarGrey = new(0x4E5358, Lacquer),
        CarBlack = new(0x232528, Lacquer), CarBlue = new(0x28456E, Lacquer), CarRed = new(0x842420, Lacquer),
        CarGreen = new(0x3A5446, Lacquer), CarSand = new(0xA49678, Lacquer), CarGlass = new(0x161C22, Kind.Chrome),
        TailGlass = new(0x5A1012, Lacquer),
        Khaki = new(0x8A7A5C, Cloth), Charcoal = new(0x303236, Cloth), Wine = new(0x7A3038, Cloth),
        Moss = new(0x52623E, Cloth), Mustard = new(0xB08A34, Cloth), Linen = new(0xC4C0B4, Cloth), SkinDark = new(0x7E5640, Cloth);

    /// <summary>
    /// TownSignYellow is plastic without a glow, unlike the entries of the kind Sign, so it does
    /// not shine by itself. The initialisers here run from top to bottom, and as none reads another
    /// field, entries can be moved freely. One that is derived from another, say with Towards, must
    /// stand below its source: above it, it would read a finish that is not yet set, with colour 0
    /// and glow 0.
    /// </summary>
    public static readonly Finish
        BridgeGreen = new(0x4F7468, SurfaceKind.Plastic), BridgeRed = new(0x7A3A2E, SurfaceKind.Plastic),
        TownSignYellow = new(0xD9A82A, SurfaceKind.Plastic), LeafWillow = new(0x7A8A56, SurfaceKind.Leaf),
        LeafBirch = new(0x74844A, SurfaceKind.Leaf), LeafHeather = new(0x6C5866, SurfaceKind.Leaf),
        OldStone = new(0x8E8674, SurfaceKind.Stone), GardenSoil = new(0x5C4A3A, SurfaceKind.Earth);
}
