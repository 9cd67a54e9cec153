using static Kr.Engine.SurfaceKind;
using Kind = Kr.Engine.SurfaceKind;

namespace Kr.Content.Modelling;

public static partial class Paints
{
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
        PaneClear = new(0x585C60, Room), PaneBlue = new(0x6C8CA6, Room), PaneGreen = new(0x6A908C, Room), PaneSilver = new(0x8E969E, Room),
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

    // Cars and clothes
    public static readonly Finish
        CarWhite = new(0xBCBCB8), CarSilver = new(0x93989C), CarGrey = new(0x4E5358), CarBlack = new(0x232528), CarBlue = new(0x28456E),
        CarRed = new(0x842420), CarGreen = new(0x3A5446), CarSand = new(0xA49678), CarGlass = new(0x161C22, Kind.Chrome),
        Denim = new(0x3A4C68, Cloth), Khaki = new(0x8A7A5C, Cloth), Charcoal = new(0x303236, Cloth), Wine = new(0x7A3038, Cloth),
        Moss = new(0x52623E, Cloth), Mustard = new(0xB08A34, Cloth), Linen = new(0xC4C0B4, Cloth), SkinDark = new(0x7E5640, Cloth),
        HairFair = new(0x9A7C4C, Cloth), HairGrey = new(0x96928C, Cloth);
}
