/*
 * Describes building sites as Project values. The hall and the tower each take a style, override
 * parts of it and hand it to Project.Of with a method of building. The bridge is put together by
 * hand: a Progress takes the abutments, then the girders, then the slabs, and the Project receives
 * those steps with its barriers, pit and pour. Parapets finishes the bridge's edges and can be
 * called on its own.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>What the player builds.</summary>
public static class Projects
{
    /// <summary>Its gates are open: what lies behind them is up to whoever moves in.</summary>
    public static Project SteelHall(int seed) => Project.Of(
        Styles.Warehouse(seed, 30, 14, 7.7) with
        {
            Frontage = Frontage.Gates, OpenRooms = CoffeeWharf.Rooms, Roof = Roof.Eaves, Pitch = 7, Wall = CladBlue,
            Accent = MerchantOrange,
        },
        Methods.SteelFrames, 50, 25);

    /// <summary>
    /// Both 22.8 and 19 are whole multiples of the 1.9 bay, 12 and 10 of them; change them
    /// together.
    /// </summary>
    public static Project OfficeTower(int seed) => Project.Of(
        Styles.Offices(seed, 22.8, 19, 12) with
        {
            Extra = 0, Bay = 1.9, Glazing = Glazing.Curtain, Corners = default, Panes = PaneBlue,
            Wall = PaneBlue.On(SurfaceKind.Chrome).Lighter(-48), Frames = FrameSilver,
        },
        Methods.Skeleton, 50, 50, pitDepth: 2.5);

    /// <summary>Carries a road along x over a gap 12 m wide; the road's surface is y = 0.</summary>
    public static Project GirderBridge(double gapDepth)
    {
        const double Half = 4.9, Seat = -1.35, Deck = -0.25;
        var site = new Progress();
        // The second pass is turned, not mirrored, so z changes sign too: what is built must be
        // symmetric in z.
        void BothEnds(Form f, Action build) => f.At((0, 0, 0), build).At((0, 0, 0), build, yaw: 180);
        site.Add(f =>
            BothEnds(f,
                () => f.Use(Concrete).SolidBlock((5.7, -gapDepth - 1, -Half), (6.6, Seat, Half))
                    .SolidBlock((6.6, -gapDepth - 1, -Half), (7.4, 0.01, Half))
                    .BothSides(() => f.SolidBlock((6.6, -gapDepth - 1, Half), (10.5, 0.2, Half + 0.4)))));
        Step girders = site.Step("Girders", Methods.Spread(7.2, 2.4).Select(z => new Slot(Goods.Girder, (0, Seat, z))), 4);
        Step slabs = site.Step("Slabs",
            Methods.Spread(9.8, 2.45).SelectMany(x => new[] { -2.5, 2.5 }.Select(z => new Slot(Goods.Slab, (x, Deck, z), 90))), 4);
        void Barriers(Form f) => BothEnds(f, () =>
        {
            foreach (double z in new[] { -2.2, 0, 2.2 }) f.At((13, 0, z), () => TestTrack.Props.Barrier(f));
        });
        // The pour starts at Deck, -0.25, and is 0.25 high, so it ends at the road's y = 0. Its
        // length of 13.2 just fills the space between the abutments' upper walls at x = ±6.6.
        return new()
        {
            Before = Barriers, During = f => f.Put(Goods.Cabin, (-18, 0, -9)), Pit = Form.Oblong(16, 12), PitDepth = gapDepth,
            Pour = Form.Oblong(13.2, 2 * Half), PourFloor = Deck, PourHeight = -Deck, Steps = [girders, slabs],
            After = slabs.Standing + (static f =>
            {
                f.Use(Blacktop).SolidBlock((-6.6, Deck + 0.02, -Half), (6.6, 0.02, Half));
                Parapets(f);
            }),
        };
    }

    /// <summary>Kerbs and railings along a girder bridge.</summary>
    public static void Parapets(Form f) => f.BothSides(() =>
    {
        // Must stay equal to Half in GirderBridge, or kerbs and deck part.
        const double Edge = 4.9;
        f.Use(Kerb).SolidBlock((-10.5, -0.35, Edge - 0.4), (10.5, 0.22, Edge + 0.45)).Solid((-10.5, 0, Edge), (10.5, 1.3, Edge + 0.3));
        f.At((-10.4, 0.22, Edge + 0.2), () => Furniture.Fence(f, 20.8, CraneBlue, 1.1));
    });
}
