/*
 * Turns a seed and a few sizes into buildings, from town house to warehouse. Most methods return a
 * Building, which the caller may alter by `with`; Tower and CivicHall combine several and build
 * them into a Form themselves. Variety comes from a Dice made from the seed, whose rolls are taken
 * in the order in which the code stands: a roll put in, left out or moved changes what the later
 * ones give for the same seed. A value named twice in a Pick has twice the chance.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>Kinds of buildings. Every seed gives another one; change what matters by `with`.</summary>
public static class Styles
{
    /// <summary>
    /// TownHouse steps through the plasters by 4, which shares no factor with their number, 9:
    /// seeds 0, 1, 2, 3 give entries 0, 4, 8, 3, and seeds 0 to 8 reach all nine. With ten entries
    /// the same step would reach only five.
    /// </summary>
    private static readonly Finish[]
        plasters = [PlasterIvory, PlasterHoney, PlasterSand, PlasterSage, PlasterBlue, PlasterClay, PlasterYellow, PlasterPink,
            PlasterChalk],
        accents = [ShopGreen, ShopRed, ShopBlue, ShopBrown, ShopOchre], tiles = [TileRed, TileRed, TileOrange, TileBrown, TileSlate];

    /// <summary>
    /// The seed picks by position, so adding or moving a name gives other buildings other signs.
    /// FaceOf knows names by their exact text: one without a case there, such as GROCER or TALVEK,
    /// is lettered in SignFace.Works.
    /// </summary>
    private static readonly string[]
        shops = ["BAKERY", "CAFE LINDE", "BOOKS", "FLOWERS", "PHARMACY", "BUTCHER", "OPTICIAN", "SHOES", "BISTRO", "TOYS", "HOTEL ANKER",
            "PIZZERIA", "CYCLES", "GROCER", "WINES", "TAILOR", "BARBER"],
        firms = ["NORVANE", "KELDRO", "ALTMARQ", "VESTRAN", "OMBRIX", "TALVEK", "HARNOLD", "VIRELDA"];

    /// <summary>How a shop or firm letters its name: each trade went to another sign painter.</summary>
    internal static SignFace FaceOf(string sign) => sign switch
    {
        "BAKERY" or "BOOKS" or "BUTCHER" or "HOTEL ANKER" or "BISTRO" or "ALTMARQ" => SignFace.Slab,
        "CAFE LINDE" or "WINES" or "TAILOR" or "BARBER" or "HARNOLD" => SignFace.Book,
        "OPTICIAN" or "FLOWERS" or "NORVANE" or "VIRELDA" => SignFace.Fine,
        "PHARMACY" or "SHOES" or "VESTRAN" => SignFace.Plain,
        "TOYS" or "PIZZERIA" or "CYCLES" or "KELDRO" or "OMBRIX" => SignFace.Broad,
        _ => SignFace.Works,
    };

    /// <summary>A house of the old town.</summary>
    public static Building TownHouse(int seed, double width)
    {
        // The chance of a gable is rolled only below 10 m, so one seed can give quite different
        // houses at 9.9 m and at 10 m.
        var dice = new Dice(seed);
        bool isShop = dice.Chance(0.8), isGabled = width < 10 && dice.Chance(0.7);
        // The sign comes from the seed itself, so shops with seeds in a row differ. The mask keeps
        // the index from going negative: seed -1 becomes 65535, and 65535 % 17 = 0 gives BAKERY.
        Building house = new(width, 11, dice.Pick(2, 3, 3))
        {
            Seed = seed, Storey = dice.Between(2.8, 3.1), Extra = isShop ? 0.8 : 0.3, Bay = dice.Between(2.25, 2.6), IsTerraced = true,
            Frontage = isShop ? Frontage.Shop : Frontage.Door, Sign = isShop ? shops[(seed & 0xFFFF) % shops.Length] : "",
            Glazing = dice.Pick(Glazing.Casement, Glazing.Shuttered, Glazing.Shuttered, Glazing.Moulded),
            Roof = isGabled ? dice.Pick(Roof.Gable, Roof.Gable, Roof.Stepped) : dice.Pick(Roof.Eaves, Roof.Eaves, Roof.Eaves, Roof.Mansard),
            Pitch = isGabled ? dice.Between(50, 56) : dice.Between(42, 48), HasDormers = !isGabled,
            Wall = plasters[(seed & 0xFFFF) * 4 % plasters.Length].Lighter(dice.Next(14) - 10), Accent = dice.Pick(accents),
            Cover = dice.Pick(tiles)
                .Lighter(dice.Next(16) - 8),
            Base = dice.Chance(0.35) ? dice.Pick(Sandstone, RedSandstone, PlasterGrey) : null,
        };
        // The `or` belongs to the pattern, so the chance counts for both roofs and is rolled only
        // for them; stepped and mansard roofs stay without timber. A stone base that was rolled
        // before is kept.
        return house.Roof is Roof.Gable or Roof.Eaves && dice.Chance(0.35)
            ? house with { IsTimbered = true, Glazing = Glazing.Casement, Wall = dice.Pick(PlasterChalk, PlasterIvory),
                Trim = dice.Pick(Oak, Oxblood), Base = house.Base ?? Sandstone }
            : house;
    }

    /// <summary>A house that stands alone in its garden.</summary>
    public static Building FamilyHouse(int seed)
    {
        var dice = new Dice(seed);
        // One house in three has a single storey, and with it dormers and the steeper roof.
        int storeys = dice.Pick(1, 2, 2);
        // At 45 degrees the underside of the eaves would lie in one plane with the heads of the windows, and flicker.
        double pitch = storeys == 1 ? 43 : 35;
        // Width and depth are rolled before everything in the braces, since arguments are
        // evaluated ahead of the initializer.
        return new(dice.Pick(10, 12.5), dice.Pick(7.5, 10), storeys)
        {
            Seed = seed, Storey = 2.8, Glazing = dice.Pick(Glazing.Shuttered, Glazing.Plain),
            Roof = dice.Pick(Roof.Eaves, Roof.Eaves, Roof.Hipped), HasDormers = storeys == 1, Pitch = pitch,
            Wall = dice.Pick(PlasterChalk, PlasterIvory, PlasterSand, PlasterYellow, BrickOld), Accent = dice.Pick(accents),
            Cover = dice.Pick(tiles),
        };
    }

    /// <summary>A city house with stucco and shops.</summary>
    public static Building Tenement(int seed, double width)
    {
        var dice = new Dice(seed);
        // Signs use the list and formula of TownHouse, so a tenement and a shop of the same seed
        // bear the same name: keep their seeds apart in one street.
        return new(width, 14, dice.Pick(5, 5, 6))
        {
            Seed = seed, Storey = dice.Between(3.2, 3.5), Extra = 0.9, Bay = dice.Between(2.6, 3), IsTerraced = true,
            Glazing = Glazing.Moulded, Frontage = Frontage.Shop, Sign = shops[(seed & 0xFFFF) % shops.Length],
            Roof = dice.Pick(Roof.Mansard, Roof.Mansard, Roof.Eaves), Pitch = 38, HasDormers = true, Balconies = dice.Pick(0, 3, 9),
            Wall = dice.Pick(PlasterIvory, PlasterSand, PlasterChalk, PlasterYellow, PlasterPink, BrickOld, BrickYellow, Sandstone),
            Base = dice.Pick(Sandstone, PlasterGrey, RedSandstone),
            Accent = dice.Pick(accents), Cover = dice.Pick(TileSlate, TileSlate, TileRed, Copper),
        };
    }

    /// <summary>
    /// The caller sets width and storeys, and the dice choose only balconies and colours. Storey
    /// and Frontage are not set here and stay as Building has them.
    /// </summary>
    public static Building Apartments(int seed, double width, int storeys)
    {
        var dice = new Dice(seed);
        return new(width, 13, storeys)
        {
            Seed = seed, Extra = 0.4, Bay = 3.2, Glazing = Glazing.Plain, Roof = Roof.Flat, Balconies = dice.Pick(2, 3),
            Wall = dice.Pick(PlasterChalk, PlasterIvory, PlasterSand, BrickOld, BrickYellow),
            Base = dice.Pick(PlasterSlate, BrickDark, PlasterGrey),
            Accent = dice.Pick(PlasterClay, PlasterSage, PlasterHoney, PlasterSlate, PlasterBlue),
            Frames = dice.Pick(FrameWhite, FrameDark),
        };
    }

    public static Building Offices(int seed, double width, double depth, int storeys)
    {
        var dice = new Dice(seed);
        // Rolled ahead of the rest because bay, wall and corners depend on the glazing, and a
        // curtain wall on the panes as well.
        Glazing glazing = dice.Pick(Glazing.Curtain, Glazing.Curtain, Glazing.Band, Glazing.Grid);
        Finish panes = dice.Pick(PaneBlue, PaneBlue, PaneGreen, PaneSilver, PaneBronze);
        // A curtain wall takes the colour of its panes, darkened, and costs no roll; a grid costs
        // none for its corners. Pick needs its type written out there, because `default` and pairs
        // of whole numbers would not give (double, int).
        return new(width, depth, storeys)
        {
            Seed = seed, Storey = 3.5, Extra = 1.5, Bay = glazing == Glazing.Grid ? 2.7
                : 2, Glazing = glazing, Frontage = Frontage.Lobby, Rooms = RoomKind.Office, Roof = Roof.Flat,
            Wall = glazing == Glazing.Curtain
                ? panes.On(SurfaceKind.Chrome).Lighter(-48)
                : dice.Pick(PlasterChalk, Sandstone, PlasterGrey, RedSandstone, Granite),
            Base = Granite, Panes = panes, Frames = dice.Pick(FrameSilver, FrameDark, FrameSilver), Accent = FrameDark,
            Sign = firms[(seed & 0xFFFF) % firms.Length],
            Corners = glazing == Glazing.Grid ? default : dice.Pick<(double, int)>(default, (3, 1), (6, 3)),
        };
    }

    /// <summary>A shaft of offices on a wider foot; high ones step back, and bear their name and a mast.</summary>
    public static void Tower(Form f, int seed, double width, double depth, int storeys)
    {
        // Offices makes a Dice of its own, so rolls added here leave the look of the shaft as it
        // is.
        var dice = new Dice(seed, 1);
        Building shaft = Offices(seed, width, depth, storeys);
        // The foot stands out 3.5 m on all sides and keeps the shaft's frontage and sign.
        Building part = shaft with { Width = width + 7, Depth = depth + 7, Storeys = dice.Pick(2, 3, 4) };
        part.Build(f);
        double y = part.Height;
        // If the foot already has all the storeys, this is 0 or less: the loop is skipped, and
        // name and mast go on the foot.
        int left = storeys - part.Storeys;
        for (int tier = 0; left > 0; tier++)
        {
            // Three quarters, rounded down, go into a tier that steps back: 17 storeys give 12,
            // and the 5 left are too few to split again. The third tier takes all that is left, so
            // the loop ends there at the latest.
            int count = left > 7 && tier < 2 && dice.Chance(0.6) ? left * 3 / 4 : left;
            // Sizes count from the full width and depth, so a third tier is 10 m narrower and 8 m
            // shallower than the first. Only the foot has an entrance and a sign.
            part = shaft with { Width = width - 5 * tier, Depth = depth
                - 4 * tier, Storeys = count, Extra = 0, Frontage = Frontage.Same, Sign = "", Seed = seed + tier };
            // The tier stands on the old y, so y may grow by its height only afterwards.
            part.Build(f, (0, y, 0));
            y = y + part.Height;
            left = left - count;
        }
        Finish letters = dice.Pick(SignWhite, SignBlue, SignRed, SignGold);
        // The block is set in by 2 m on all sides of the last part, and the Oblong has the same
        // size, so the letters lie on its walls. That part must be over 4 m wide and deep. The
        // name is read from the shaft because the tiers have theirs blanked.
        f.Use(CladDark).Block((2 - part.Width / 2, y, 2 - part.Depth / 2), (part.Width / 2 - 2, y + 5.4, part.Depth / 2 - 2))
            .Around(Form.Oblong(part.Width - 4, part.Depth - 4),
                (length, _) => f.Use(letters).Words(shaft.Sign, (length / 2, 3.7, 0.2), 2.4, length - 1, face: FaceOf(shaft.Sign)), y);
        // The mast starts at the roof and passes through the block of 5.4 m, so 16.6 m of its 22 m
        // show.
        if (dice.Chance(0.5))
            f.Use(FrameWhite).Cone((0, y, 0), (0, y + 22, 0), 0.5, 0.12, 8, 0).Use(SignRed)
                .Block((-0.3, y + 22, -0.3), (0.3, y + 22.6, 0.3));
    }

    /// <summary>A school or a town hall: a long house with a higher middle, a clock and a turret.</summary>
    public static void CivicHall(Form f, int seed, string name)
    {
        var dice = new Dice(seed);
        Building wings = new(34, 13, 2)
        {
            Seed = seed, Storey = 3.9, Extra = 0.5, Bay = 2.8, Glazing = Glazing.Moulded, Rooms = RoomKind.Office, Roof = Roof.Hipped,
            Pitch = 40, HasDormers = true, Wall = dice.Pick(PlasterYellow, BrickOld, PlasterPink), Base = Sandstone,
            Cover = dice.Pick(TileSlate, TileRed), Accent = ShopBrown,
        };
        // Copies the wings, so wall, cover and base match without another roll.
        Building middle = wings with { Width = 9, Depth = 15, Storeys = 3, Roof = Roof.Stepped, Pitch = 48, HasDormers = false };
        wings.Build(f);
        // Moved by 0.6, its front lies at 7.5 + 0.6 = 8.1, where the clock hangs, and 1.6 m before
        // that of the wings. Name and clock must follow if depth or shift changes.
        middle.Build(f, (0, 0, 0.6));
        f.Use(ShopBrown).Words(name, (0, middle.FloorOf(1) + 0.42, 8.28), 0.45, 7, face: SignFace.Slab)
            .At((0, middle.Height + 2, 8.1), () => Clock(f, 1));
        // The turret's walls start 1 m below this height, to stand in the roof.
        double y = middle.Height + 4;
        f.Use(PlasterChalk).Block((-1.2, y - 1, 1.8), (1.2, y + 4, 4.2)).Use(Copper.On(SurfaceKind.Plaster))
            .Lathe((0, y + 4, 3), (0, y + 9, 3), 12, (0, 0), (0, 1.9), (0.5, 1.3), (1.3, 1.45), (2.2, 1), (3, 0.3), (6, 0));
        // One dark opening for each side of the turret: 0.8 to 1.6 is the middle of a side of 2.4.
        f.At((0, y, 3), () => f.Around(Form.Oblong(2.4, 2.4), (_, _) => f.Use(FrameDark).Sheet(0.8, 1.9, 1.6, 3.5, 0.03)));
    }

    /// <summary>
    /// The layers end at 0.1, 0.13 and 0.15, so that none hides another; these depths do not grow
    /// with the radius. The long hand stands 48 degrees right of upright and the short one 59 left,
    /// about eight past ten.
    /// </summary>
    public static void Clock(Form f, double radius) => f.Use(FrameDark).Cylinder((0, 0, 0), (0, 0, 0.1), radius, 20, 0).Use(SignWhite)
        .Cylinder((0, 0, 0), (0, 0, 0.13), radius * 0.86, 20, 0)
        .Use(FrameDark).Stripe((0, 0), (radius * 0.55, radius * 0.5), radius * 0.08, 0.15)
        .Stripe((0, 0), (-radius * 0.42, radius * 0.25), radius * 0.11, 0.15);

    /// <summary>A hall of sheet metal.</summary>
    public static Building Warehouse(int seed, double width, double depth, double height = 8)
    {
        var dice = new Dice(seed);
        // The height is that of the single storey. The pitch matters only if the dice choose
        // eaves.
        return new(width, depth, 1)
        {
            Seed = seed, Storey = height, Bay = 6, Glazing = Glazing.Clerestory, Frontage = dice.Pick(Frontage.Gates, Frontage.Docks),
            Rooms = RoomKind.Office, Roof = dice.Pick(Roof.Eaves, Roof.Flat), Pitch = 10,
            Wall = dice.Pick(CladSilver, CladWhite, CladSand, CladBlue, CladGreen), Cover = Zinc.Lighter(20),
            Accent = dice.Pick(ShopBlue, ShopRed, FrameDark), Frames = FrameDark,
        };
    }

    /// <summary>A hall of brick under a roof of teeth.</summary>
    public static Building Factory(int seed, double width, double depth) => new(width, depth, 1)
    {
        Seed = seed, Storey = 7.5, Bay = 4.4, Glazing = Glazing.Arched, Frontage = Frontage.Door, Rooms = RoomKind.Office,
        Roof = Roof.Sawtooth, Wall = new Dice(seed).Pick(BrickOld, BrickDark, BrickYellow), Trim = Sandstone,
        Frames = FrameSilver, Cover = Zinc,
    };

    /// <summary>An old store of brick at the quay.</summary>
    public static Building Storehouse(int seed, double width)
    {
        var dice = new Dice(seed);
        // Depth, arched windows, door and trim come from Factory. The wall that it rolls is
        // replaced, and as it rolls on its own Dice, the rolls here are not shifted.
        return Factory(seed, width, 24) with
        {
            Storeys = dice.Pick(4, 5, 6), Storey = 3.3, Extra = 1.6, Bay = 3.1, Roof = dice.Pick(Roof.Gable, Roof.Stepped), Pitch = 42,
            Rooms = RoomKind.Home, Wall = dice.Pick(BrickOld, BrickDark).Lighter(dice.Next(16) - 8), Cover = dice.Pick(TileSlate, Copper),
            Frames = ShopGreen,
        };
    }
}
