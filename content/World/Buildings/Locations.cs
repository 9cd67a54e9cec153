/*
 * Draws six places, from a builders' merchant to a fuel station, into the Form that is handed in.
 * The class keeps no state of its own: the finish set by Use stays in the Form until the next Use,
 * and At shifts the origin for the calls inside it, so the order of calls matters. Merchant and
 * Dealer share Forecourt and Customers, Merchant and SteelWorks stack goods with Pile, and
 * SteelWorks sets up Furnace. Positions are plain numbers fitted to each other, so whoever moves a
 * building must move its signs and neighbours too.
 */
using Kr.Content.Cargo;
using Kr.Content.World.TestTrack;
using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// The places that the player drives to, without their ground. Each has a colour and one high thing of its own to be known by from afar.
/// The origin is the middle of the plot, the street lies towards +z.
/// </summary>
public static class Locations
{
    /// <summary>A builders' merchant, 70 by 50 m: orange, with racks and rows of pallets.</summary>
    public static void Merchant(Form f, string name)
    {
        Building hall = Styles.Warehouse(1, 36, 20) with
        {
            Wall = CladWhite, Accent = MerchantOrange, Frontage = Frontage.Gates, Roof = Roof.Flat,
        };
        // A copy of hall, so whatever is not named here, such as the flat roof, comes from there,
        // and a change to hall reaches the shop as well.
        Building shop = hall with
        {
            Width = 13, Depth = 7, Storey = 4.6, Bay = 2.6, Frontage = Frontage.Shop, Sign = "BUILDING SUPPLIES", Wall = CladDark,
            Accent = FrameDark,
        };
        hall.Build(f, (-14, 0, -14));
        shop.Build(f, (-25.4, 0, -0.6));
        Headboard(f, name, (-14, 8.4, -3.9), 26, MerchantOrange, SignWhite);
        // Covers x = 5 to 33 and z = -22 to -8, which takes in the racks at z = -11. Their posts
        // end at 5.4, under the canopy's 6.4.
        f.At((19, 0, -15), () => Industry.Canopy(f, 28, 14, 6.4, MerchantOrange));
        string[] racked = [Goods.Rafters, "Pallet_Pipe_01", Goods.Rafters, Goods.RoofPlates, "Pallet_PVC_Pipes_01"];
        // The lambda captures bay, one variable for all rounds of the loop, so At has to run it at
        // once. Bays lie 4.2 apart with solid boxes 4 wide.
        for (int bay = 0; bay < 6; bay++)
            f.At((8.5 + bay * 4.2, 0, -11), () =>
            {
                f.Use(CraneBlue).Solid((-2, 0, -0.6), (2, 5, 0.6)).Block((-1.3, 0, -0.7), (-1.15, 5.4, -0.5))
                    .Block((1.15, 0, -0.7), (1.3, 5.4, -0.5));
                // Steps of 3 through five goods give a bay four different ones: bay 0 takes 0, 3,
                // 1, 4 and bay 1 takes 2, 0, 3, 1. The 5 must match the length of racked.
                for (int level = 0; level < 4; level++)
                    f.Use(CraneBlue).Block((-1.3, level * 1.3, -0.5), (1.3, level * 1.3 + 0.12, 0.55))
                        .Put(racked[(bay * 2 + level * 3) % 5], (0, level * 1.3 + 0.12, 0));
            });
        string[] stacked = [Goods.Bricks, "Pallet_ConcreteBricks_01", Goods.RoofTiles, "Pallet_ConcreteBag_01", "Pallet_Insulation_01",
            Goods.Bricks];
        // The row is also the seed, so the two rows of bricks, 0 and 5, do not share one.
        for (int row = 0; row < stacked.Length; row++) f.At((8 + row * 4.2, 0, 3), () => Pile(f, stacked[row], row, 2, 4, 3));
        f.At((29, 0, 15), () => Pile(f, "ConcreteCanal_Module_2_5m", 1, 2, 4, 2));
        f.Put("DrumLargeCable_01", (21, 0, 18), 20).Put("DrumSmallCable_01", (18.5, 0, 18.5));
        Forecourt(f, 70, 50, MerchantOrange, SignWhite, "BRICKS", "TIMBER", "PIPES");
        Customers(f, 4, (-32, 0, 14), 6);
    }

    /// <summary>
    /// A dealer of machines, 70 by 50 m: yellow and black, a hall of glass and a row of flags. Machines for sale stand along z = 12.
    /// </summary>
    public static void Dealer(Form f, string name)
    {
        new Building(28, 16, 1)
        {
            Storey = 7.5, Bay = 3.5, Glazing = Glazing.Grid, Frontage = Frontage.Lobby, Rooms = RoomKind.Shop, Roof = Roof.Flat,
            Wall = PlasterSlate, Accent = OstrinYellow, Frames = FrameDark,
        }.Build(f, (-16, 0, -12));
        // Starts at the hall's storey height of 7.5 and juts out 2 at the sides, 1 behind and 3 in
        // front. The name board stands on its top at 8.6, so these heights change together.
        f.Use(OstrinYellow).Block((-32, 7.5, -21), (0, 8.6, -1));
        Headboard(f, name, (-16, 8.6, -1.4), 26, OstrinBlack, SignGold);
        Building service = Styles.Warehouse(2, 30, 18, 7) with
        {
            Wall = CladDark, Accent = OstrinYellow, Frontage = Frontage.Gates, Roof = Roof.Flat, Sign = "SERVICE",
        };
        service.Build(f, (13.2, 0, -14));
        Finish[] makers = [OstrinYellow, BrennarWhite, VelkOrange, QuistGreen, DrovikRed, SundrelBlue];
        for (int i = 0; i < makers.Length; i++) f.At((33.6, 0, 20 - i * 3.6), () => Furniture.Flag(f, makers[i], 9));
        Forecourt(f, 70, 50, OstrinBlack, SignGold, "SALES", "HIRE");
        Customers(f, 9, (-33, 0, 3), 3);
    }

    /// <summary>A bank, 22 by 16 m, to stand in a street: columns, a gable with a coin, a green roof.</summary>
    public static void Bank(Form f, string name)
    {
        Building house = Styles.Tenement(1, 22) with
        {
            Storeys = 2, Storey = 4.2, Extra = 0.6, Bay = 3.1, IsTerraced = false, Frontage = Frontage.Door, Balconies = 0,
            Rooms = RoomKind.Office, Sign = "", Roof = Roof.Mansard, Wall = Sandstone, Base = Sandstone.Lighter(-14), Cover = Copper,
            Accent = ShopBrown,
        };
        house.Build(f, (0, 0, -1));
        double top = house.Height;
        for (int step = 0; step < 3; step++)
            f.Use(Granite).SolidBlock((-7.4 + step * 0.3, -0.5, 6), (7.4 - step * 0.3, 0.12 + step * 0.12, 9.8 - step * 0.35));
        // The pairs are distance along the axis and radius. The shaft starts at 0.3, sunk 0.06
        // into the top step, and ends at 0.3 + top - 1.6 = top - 1.3, the underside of the beam it
        // carries. No column stands at x = 0, which keeps the middle open.
        foreach (double x in new[] { -6.2, -3.1, 3.1, 6.2 })
            f.Use(PlasterChalk).Lathe((x, 0.3, 8.2), (x, 1, 8.2), 16, (0, 0.62), (0.3, 0.62), (0.45, 0.47), (top - 2.1, 0.38),
                (top - 1.9, 0.56), (top - 1.6, 0.6))
                .Solid((x - 0.5, 0, 7.7), (x + 0.5, top, 8.7));
        // No Use here: beam and gable keep the chalk finish that the columns have left in the
        // Form.
        f.Block((-7, top - 1.3, 6), (7, top, 8.8)).Side(3, 8.7, 0, (-7, top), (7, top), (0, top + 2.9))
            .Block((-7.3, top - 0.1, 6), (7.3, top + 0.12, 9.05));
        foreach (int s in new[] { -1, 1 })
            f.Use(PlasterChalk).Beam((s * 7.3, top + 0.1, 8.8), (0, top + 3.1, 8.8), 0.5, 0.3).Use(Copper)
                .Beam((s * 7.4, top + 0.25, 6), (0, top + 3.3, 6), 6.2, 0.1);
        // Each layer lies a little before the one it covers, or they would flicker: the beam ends
        // at z = 8.8 and the name is at 8.83, the coin ends at 8.78 and its word is at 8.81.
        f.Use(ShopBlue).Words(name, (0, top - 0.7, 8.83), 0.75, 12.6, face: SignFace.Slab)
            .Cylinder((0, top + 1.25, 8.7), (0, top + 1.25, 8.78), 0.95, 20, 0)
            .Use(SignGold)
            .Words("BANK", (0, top + 1.25, 8.81), 0.45, face: SignFace.Slab);
        foreach (double x in new[] { -9.5, 9.5 })
            f.At((x, 0, 8.6), () => Furniture.Flag(f, ShopBlue, 9)).At((x * 0.88, 0, 9.8), () => Furniture.Lantern(f));
    }

    /// <summary>Steel works, 150 by 80 m: rust and soot, a furnace with its stoves, two ringed chimneys, a gantry over the stock.</summary>
    public static void SteelWorks(Form f, string name)
    {
        Building hall = Styles.Warehouse(4, 62, 24, 9) with { Storeys = 2, Wall = CladRust, Base = BrickDark, Accent = FrameDark,
            Frontage = Frontage.Gates, Roof = Roof.Eaves, Pitch = 20, Cover = Zinc };
        // The copy that follows is a narrower strip along the same middle, raised onto the roof.
        // Its foot at 20.8 is a fixed number and does not follow the hall's storeys or pitch.
        hall.Build(f, (-20, 0, -14));
        (hall with { Width = 54, Depth = 7, Storeys = 1, Storey = 3.2, Frontage = Frontage.Same }).Build(f, (-20, 20.8, -14));
        f.Use(SignWhite).Words(name, (-15, 13, -1.8), 2.8, 48);
        Styles.Factory(2, 26, 18).Build(f, (-54, 0, 12));
        foreach (double x in new[] { -30, -14 }) Industry.Chimney(f, (x, 0, -33), 58, isBrick: false);
        f.At((26, 0, -14), () => Furnace(f)).At((11, 0, -1), () => Industry.PipeBridge(f, 40));
        // The upper end lies about 3.2 from the furnace's axis and 1 below its top of 35, so it
        // has to move with the furnace.
        Industry.Conveyor(f, (70, 1, -32), (29, 34, -15), WornSteel);
        Industry.Heap(f, (56, 0, -8), 8, Ore);
        Industry.Heap(f, (64, 0, -20), 9, Coal);
        f.At((22, 0, 20), () =>
        {
            Industry.Gantry(f, 34, 11, CladYellow.On(SurfaceKind.Plaster));
            f.At((-9, 0, 4), () => Pile(f, Goods.MainBeam, 1, 1, 8, 3)).At((3, 0, 4), () => Pile(f, Goods.Slab, 2, 1, 2, 9))
                .At((10, 0, 4), () => Pile(f, Goods.PrecastWall, 3, 1, 6, 1));
        });
    }

    /// <summary>The workshop of the company's yard, 30 by 16 m.</summary>
    public static void Workshop(Form f)
    {
        (Styles.Warehouse(5, 18, 16, 7.5) with
        {
            Wall = CladBlue,
            Accent = BrennarYellow,
            Frontage = Frontage.Gates,
            Roof = Roof.Gable,
            Pitch = 16
        }).Build(f, (-6, 0, 0));
        (Styles.Warehouse(6, 12, 13, 6) with { Wall = CladSilver, Accent = ShopBlue, Frontage = Frontage.Gates, Roof = Roof.Flat }).Build(
            f, (9, 0, -1));
        f.Use(SignWhite).Words("WORKSHOP", (-6, 6.1, 8.1), 1.1).Use(Bulb).Light((-6, 5, 9));
        // The profile returns to its first pair and so closes a ring round a hole of radius 0.35.
        // A tyre is 0.41 thick and the next lies 0.42 higher, which leaves 0.01 between them.
        for (int i = 0; i < 4; i++)
            f.Use(Rubber)
                .Lathe((16.4, i * 0.42, 4), (16.4, 9, 4), 14, (0, 0.35), (0, 0.7), (0.08, 0.78), (0.33, 0.78), (0.41, 0.7), (0.41, 0.35),
                    (0, 0.35));
    }

    /// <summary>A fuel station, 16 by 15 m; lorries pass the pumps along x.</summary>
    public static void FuelStation(Form f)
    {
        Industry.Canopy(f, 16, 12, 5.2, DrovikRed);
        f.Use(SignWhite).Words("DIESEL", (0, 5.65, 6.03), 0.62).Use(Kerb).SolidBlock((-4, 0, -0.6), (4, 0.18, 0.6));
        foreach (double x in new[] { -2.2, 2.2 })
            f.Use(BrennarWhite).Box((x - 0.5, 0.18, -0.25), (x + 0.5, 1.7, 0.25), 0.03).Use(DrovikRed)
                .Box((x - 0.55, 1.7, -0.3), (x + 0.55, 2.1, 0.3), 0.03)
                .Solid((x - 0.5, 0, -0.3), (x + 0.5, 2, 0.3))
                .BothSides(() => f.Use(Window).Ledge(x - 0.35, 1.2, x + 0.35, 1.55, 0.27, 0.25).Use(Rubber)
                .Hose((x + 0.5, 1.8, 0.15), (x + 0.52, 1, 0.2), 0.025, 0.4, (0.4, -1, 0)));
        f.At((0, 0, -7.5), () => Props.FuelTank(f)).Solid((-2.3, 0, -8.7), (2.9, 2.2, -6.3));
    }

    private static void Furnace(Form f)
    {
        Finish rusty = CladRust.On(SurfaceKind.Plaster), sooty = PlasterSlate.Lighter(-20);
        f.Use(rusty).Lathe((0, 0, 0), (0, 1, 0), 20, (0, 4), (8, 4), (13, 4.8), (28, 3), (32, 3), (35, 1.2), (35, 0))
            .Solid((-6, 0, -6), (6, 35, 6)).Use(sooty);
        // Around runs the lambda for the sides of an 11 by 11 square, raised by level * 8. The
        // decks end at 8.2, 16.2, 24.2 and 32.2, the last one below the shaft's top at 35.
        for (int level = 0; level < 4; level++)
            f.Around(Form.Oblong(11, 11), (length, _) =>
            {
                // The finish is set again for each side, because the railing of the side before
                // has left yellow in the Form.
                f.Use(sooty).Beam((0, 0, 0), (0, 8, 0), 0.5).Beam((0, 0, 0), (length, 8, 0), 0.22)
                    .Block((-0.6, 7.8, -1), (length + 0.6, 8.2, 0.6));
                if (!f.Coarse) f.At((0, 8.2, 0.55), () => Industry.Railing(f.Use(BrennarYellow), length));
            }, level * 8);
        // Two pipes rise from the shoulders and meet over the axis at 44. The wide one leads down
        // from there to (12, 14, 5), into the silo that is built next on the same spot.
        f.Use(rusty).BothSides(() => f.Tube(0.75, 2, (0, 32, 2), (0, 42, 2), (0, 44, 0)))
            .Tube(1, 3, (0, 43.5, 0), (4, 44, 0), (12, 24, 5), (12, 14, 5));
        Industry.Silo(f, (12, 0, 5), 2.8, 16, sooty, rusty);
        for (int i = 0; i < 3; i++)
            f.Use(SheetGrey.On(SurfaceKind.Plaster))
                .Lathe((9 + i * 7, 0, -8), (9 + i * 7, 1, -8), 20, [(0, 3), .. Contour.Arc(25, 0, 3, 90, 0, 5)])
                .Solid((6 + i * 7, 0, -11), (12 + i * 7, 25, -5));
    }

    /// <summary>A board with a name that stands on a roof.</summary>
    internal static void Headboard(Form f, string name, Point foot, double width, Finish board, Finish letters) => f.At(foot, () =>
        f.Use(board).Block((-width / 2, 0, -0.3), (width / 2, 3, 0)).Use(letters).Words(name, (0, 1.5, 0.06), 1.9, width - 2, slant: 0.12));

    /// <summary>Cargo side by side and on top of each other.</summary>
    private static void Pile(Form f, string id, int seed, int along, int across, int high)
    {
        Good good = Goods.All[id];
        var dice = new Dice(seed);
        double dx = good.Length + 0.1, dz = good.Width + 0.1;
        // Fills along x first; i / along is the row. Rows lose 0, 1 and 2 levels in turn, and a
        // pile higher than one also loses what the dice draws. With high = 3 the top levels are 2,
        // 1, 0, 2 before the draw, and a draw of 1 takes the third row to -1, which leaves that
        // place empty.
        for (int i = 0; i < along * across; i++)
            for (int level = Math.Max(high - 1 - i / along % 3, 0) - (high > 1 ? dice.Next(2) : 0); level >= 0; level--) f.Put(id,
                (i % along * dx, level * good.Height, i / along * dz));
        // One box for the whole grid at full height, whatever the dice has left out. It starts
        // half a step before the first good: two along reach from -0.5 dx to 1.5 dx.
        f.Solid((-dx / 2, 0, -dz / 2), (dx * (along - 0.5), good.Height * high, dz * (across - 0.5)));
    }

    /// <summary>
    /// A fence with a wide way in, lamps, and a pylon. Machines stand before the fence, and are seen from over it: nothing high stands
    /// right behind them.
    /// </summary>
    private static void Forecourt(Form f, double width, double depth, Finish colour, Finish letters, params string[] lines)
    {
        const double HalfGate = 13;
        f.Around(Form.Oblong(width, depth), (length, side) =>
        {
            // Side 0 faces the street. For a width of 70 its fence runs 35 - 13 = 22, leaves 26
            // open and goes on from 48, so a plot must be wider than 26.
            Furniture.Fence(f, side == 0 ? length / 2 - HalfGate : length, FrameDark, side == 0 ? 1.2 : 1.9);
            if (side == 0) f.At((length / 2 + HalfGate, 0, 0), () => Furniture.Fence(f, length / 2 - HalfGate, FrameDark, 1.2));
        });
        f.At((4 - width / 2, 0, depth / 2 - 17), () => Furniture.Pylon(f, colour, letters, 13, lines), yaw: 45);
        // None stands between the gate and the name on the left half of the building.
        foreach (double x in new[] { -0.49 * width, HalfGate + 0.5 }) f.At((x, 0, depth / 2 - 1), () => Furniture.Mast(f), yaw: 180);
    }

    private static void Customers(Form f, int seed, Point at, int stands) => f.At(at, () =>
    {
        Furniture.Parking(f, stands, 0);
        // Stands 1, 4 and so on stay empty: of six, 0, 2, 3 and 5 hold cars. Seed 4 numbers them
        // 40, 42, 43 and 45; up to ten stands, two seeds share no number.
        for (int i = 0; i < stands; i++)
            if (i % 3 != 1) f.At((1.3 + i * 2.6, 0, 0), () => Car.Parked(f, seed * 10 + i), yaw: 90);
    });
}
