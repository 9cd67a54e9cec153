/*
 * Draws a workshop and its yard into one Form, with x across the site, y up from the ground and z
 * from the back wall towards the street. Build goes from the ground up: yard, apron, floor, walls,
 * roof and the gable over the gate, then the furnishings inside and out. At gives a part its own
 * origin, while Use sets the paint for all that follows until the next Use, so the order of calls
 * within a method matters. The gable is drawn into a moving form that topples, and the dust and
 * the startled figures take their times from the same constant, Falls.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The company's first own house, round the floor that the player has poured: a workshop of brick and boards, whose gate stands open. The
/// middle of the site stays free, for there machines change their tools.
/// </summary>
internal static class OwnWorkshop
{
    /// <summary>
    /// Gate is half the width of the opening, which runs from -2.62 to 2.62. Base is the top of the
    /// brick, Eaves and Ridge are the heights between which the roof slopes. Walls, roof, gate and
    /// furnishings all reckon from these, but the lane in Yard and most places of figures and
    /// things are plain numbers and must be moved by hand.
    /// </summary>
    private const double Left = -6.6, Right = 6.6, Back = -12.2, Front = -6.4, Base = 1, Eaves = 3.3, Ridge = 5.7, Gate = 2.62,
        Thick = 0.18;

    /// <summary>
    /// The z of the ridge, halfway between back and front: (-12.2 - 6.4) / 2 = -9.3.
    /// </summary>
    private const double Middle = (Back + Front) / 2;

    private static readonly Finish boards = Larch, posts = Larch.Lighter(-38), doors = ShopGreen;

    /// <param name="floor">The top of what was poured, between the two halves of the gate.</param>
    public static void Build(Form f, double floor)
    {
        Yard(f);
        Apron(f);
        Floor(f, floor);
        Walls(f);
        Roof(f);
        GateHouse(f);
        // Inside is lifted by the floor, so its y = 0 is the top of what was poured, and its beams
        // and lamps rise with it. The other methods measure from the ground.
        f.At((0, floor, 0), () => Inside(f));
        Outside(f);
        InTheOpen(f);
    }

    /// <summary>Fresh gravel up to the street, with a lane for wheels, and green along both sides.</summary>
    private static void Yard(Form f)
    {
        const double Half = 12.3, Street = 12.4, Green = 2.2, Lane = 3.3;
        // The lowest of the layers, with its top at 0.015. Whatever is laid over it ends a little
        // higher, so that no two surfaces share a plane.
        f.Use(Ballast.Lighter(18)).Block((-Half, -0.1, Back), (Half, 0.015, Street));
        // The lane starts at 3.5 because the apron ends there: Front + 3 * 3.3 = 3.5. Each slab
        // stops 0.03 short of the next, which leaves a joint, and the last one ends at 12.38, just
        // before Street.
        for (int row = 0; row < 3; row++)
            f.Use(Concrete.Lighter(row % 2 * 5 - 14)).Block((-Lane, -0.1, 3.5 + row * 2.97), (Lane, 0.035, 3.5 + (row + 1) * 2.97 - 0.03));
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(Kerb).Block((side * (Half - Green), -0.1, 4.9), (side * (Half - Green - 0.14), 0.12, Street));
            f.At((side * (Half - Green / 2), 0, 5.1), () => Gardening.Border(f, 6.6, 1.5, 11 + side), yaw: -90);
            f.At((side * (Half - Green / 2), 0, 4.3), () => Lights.Lantern(f));
        }
    }

    /// <summary>Concrete in panels, as wheels need it.</summary>
    private static void Apron(Form f)
    {
        const double Panel = 3.3;
        // Six columns reach from -9.9 to 9.9. In C# the remainder keeps the sign of the column, so
        // the shade runs from -60 to -36: column -3 in row 0 gives -15 % 4 = -3 and so -60, column
        // 1 in row 2 gives 11 % 4 = 3 and so -36.
        for (int column = -3; column < 3; column++)
            for (int row = 0; row < 3; row++)
                f.Use(Concrete.Lighter((column * 5 + row * 3) % 4 * 4 - 48))
                    .Block((column * Panel, -0.1, Front + row * Panel),
                        ((column + 1) * Panel - 0.03, 0.035, Front + (row + 1) * Panel - 0.03));
        // This bed shows in the joints and as a margin round the panels. Its top at 0.02 lies
        // between the yard's gravel at 0.015 and the concrete at 0.035. The kerb paint chosen at
        // the end serves the three kerbs that follow.
        f.Use(Ballast.Lighter(10)).Block((-3 * Panel - 1.2, -0.1, Front - 0.4), (3 * Panel + 1.2, 0.02, Front + 3 * Panel + 1.2)).Use(Kerb);
        // The right kerb starts 0.03 further in than the left one mirrored, since the last column
        // ends with a joint at 9.87 and the kerb has to close it.
        foreach (double x in new[] { -3 * Panel - 0.14, 3 * Panel - 0.03 }) f.Block((x, -0.1, Front), (x + 0.14, 0.045, Front + 3 * Panel));
        f.Block((-3 * Panel - 0.14, -0.1, Front + 3 * Panel - 0.03), (3 * Panel + 0.11, 0.045, Front + 3 * Panel + 0.11));
        f.Use(RoadMarking);
        foreach (double x in new[] { -Gate, Gate - 0.1 }) f.Floor(x, Front + 0.6, x + 0.1, 2.4, 0.045);
    }

    /// <summary>Beside the gate: what didn't fit in.</summary>
    private static void InTheOpen(Form f)
    {
        f.At((4.6, 0.04, -4), () => Patient(f), yaw: 28).At((5.7, 0.04, -3.5), () => Figures.Labourer(f, 5), yaw: -112);
        f.At((-4.7, 0.04, -3.2), () => Parts(f), yaw: 8);
    }

    /// <summary>On a sheet beside the drive: an engine that was taken out, a wheel, and whatever came off them.</summary>
    private static void Parts(Form f)
    {
        const double Half = 1.7, Deep = 0.95;
        f.Use(CraneBlue.Lighter(-10).On(SurfaceKind.Cloth)).Box((-Half, 0, -Deep), (Half, 0.012, Deep), 0);
        // The solid is set within At, so it turns and shrinks along with the engine. Engine itself
        // calls no Solid, hence each place that draws one decides whether it needs it.
        f.At((0.5, 0, -0.35), () => Engine(f.Solid((-0.5, 0, -0.35), (0.5, 1.1, 0.35))), yaw: 14, scale: 0.8);
        f.At((1.35, 0, 0.1), () => Surprises.Reacts(f, Falls + 0.25, static works => Figures.KneelingLabourer(works, 3),
            static leapsUp => Figures.StartledLabourer(leapsUp, 3)), yaw: -110);
        // Rolled onto its side, the wheel is lifted by half of its 0.32, so that it rests on the
        // sheet.
        f.At((-0.9, 0.16, -0.2), () => f.RoadWheel(0.56, 0.32, TrevaBlue), roll: -90);
        // What comes after this is left out of the coarse form. Anything that has to be seen in
        // both belongs above it.
        if (f.Coarse) return;
        for (int i = 0; i < 4; i++) // spanners, from small to large
            f.Use(Chrome).Beam((-0.15 + i * 0.13, 0.03, 0.4), (-0.15 + i * 0.13, 0.03, 0.62 + i * 0.05), 0.025, 0.015);
        for (int i = 0; i < 3; i++)
            f.Use(i == 1 ? WornSteel : BareSteel).Lathe((-0.5 - i * 0.34, 0.012, 0.62), (-0.5 - i * 0.34, 1, 0.62), 14,
                (0, 0.05), (0, 0.13), (0.05, 0.13), (0.05, 0.08), (0.12, 0.07), (0.12, 0.03));
        f.At((0.55, 0, 0.6), () => f.Use(ShopRed).Cylinder((0, 0, 0), (0, 0.2, 0), 0.09, 12, 0.01) // oil
            .Cone((0, 0.2, 0), (0, 0.3, 0), 0.09, 0.015, 12, 0));
    }

    private static void ToolTrolley(Form f)
    {
        // The chrome chosen at the end is for the four handles in the loop, which stand out 0.03
        // from the front.
        f.Use(ShopRed).Box((-0.4, 0.14, -0.25), (0.4, 0.9, 0.25), 0.02).Use(Chrome);
        for (int i = 0; i < 4; i++) f.Box((-0.3, 0.26 + i * 0.17, 0.25), (0.3, 0.29 + i * 0.17, 0.28), 0);
        f.Use(BareSteel).Beam((-0.3, 0.92, -0.1), (0.1, 0.92, 0.05), 0.04).Beam((0, 0.92, 0.12), (0.32, 0.92, -0.1), 0.03);
        foreach (double x in new[] { -0.3, 0.3 }) f.Use(FrameDark).Cylinder((x, 0.07, -0.2), (x, 0.07, 0.2), 0.07, 10, 0);
    }

    /// <summary>What the crew has added to both sides of the player's floor.</summary>
    private static void Floor(Form f, double top)
    {
        // Three slabs leave the player's own floor free, from -2.51 to 2.51 and forward of -10.51.
        // They end 0.01 below its top, so that they never cover it.
        f.Use(Concrete.Lighter(-36)).Block((Left, -0.1, Back), (-2.51, top - 0.01, Front))
            .Block((2.51, -0.1, Back), (Right, top - 0.01, Front))
            .Block((-2.51, -0.1, Back), (2.51, top - 0.01, -10.51));
        // Form.Front takes an outline of (z, y) and draws it out along x, here across the whole
        // gate. The ramp falls from the slabs' height at -6.52 to 0.03 at -5.6, just under the top
        // of the apron.
        f.Use(Concrete).Front(-Gate, Gate, 0, (-6.52, 0), (-6.52, top - 0.01), (-5.6, 0.03), (-5.6, 0)); // up which machines drive
    }

    private static void Walls(Form f)
    {
        f.Use(BrickRed).SolidBlock((Left, 0, Back), (Right, Base, Back + Thick)).Use(boards)
            .Block((Left, Base, Back + 0.03), (Right, Eaves, Back + Thick - 0.03));
        f.Use(boards).Box((Left, Base, Back + 0.05), (Right, Eaves, Back + Thick - 0.02), 0);
        // Here x is the lower edge of a wall, for both walls grow by Thick to the right. That is
        // why the right one starts at Right - Thick.
        foreach (double x in new[] { Left, Right - Thick })
        {
            // The boards follow the gable as five corners of (z, y), and stop 0.1 under the ridge
            // to stay below the roof. The last Use leaves the paint for the corner posts and the
            // beam at the eaves.
            f.Use(BrickRed).SolidBlock((x, 0, Back), (x + Thick, Base, Front)).Use(boards)
                .Front(x + 0.03, x + Thick - 0.03, 0, (Back, Base), (Front, Base), (Front, Eaves), (Middle, Ridge - 0.1), (Back, Eaves))
                    .Use(posts);
            foreach (double z in new[] { Back, Front - 0.18 }) f.Box((x - 0.02, Base, z), (x + Thick + 0.02, Eaves, z + 0.18), 0);
            f.Box((x - 0.02, Eaves - 0.1, Back), (x + Thick + 0.02, Eaves + 0.08, Front), 0);
        }
        foreach (int side in new[] { -1, 1 })
        {
            // On both sides from is less than to: -6.6 to -2.62 on the left, 2.62 to 6.6 on the
            // right. The end at the gate is thus to on the left and from on the right, which the
            // post below has to tell apart.
            double from = side < 0 ? Left : Gate, to = side < 0 ? -Gate : Right;
            f.Use(BrickRed).SolidBlock((from, 0, Front - Thick), (to, Base, Front)).Use(boards)
                .Box((from, Base, Front - Thick + 0.03), (to, Eaves, Front - 0.03), 0)
                .Use(FrameWhite).Block((from, Base, Front - 0.05), (to, Base + 0.07, Front + 0.05));
            f.Use(posts).Box((side < 0 ? to - 0.2 : from, 0, Front - 0.2), (side < 0 ? to : from + 0.2, Eaves + 0.2, Front + 0.02), 0);
        }
        foreach (double x in new[] { Left + 0.7, Right - 1.6 }) Window(f, x);
    }

    private static void Window(Form f, double x)
    {
        const double Sill = 1.25, Head = 2.45, Wide = 0.95;
        // No hole is cut into the wall. The lit pane is a sheet at Front + 0.01, before the
        // boards, which end at Front - 0.03, and the sashes lie another 0.01 in front of it.
        f.Use(WindowInUse).Sheet(x, Sill, x + Wide, Head, Front + 0.01).Use(FrameWhite);
        Facade.Sashes(f, new(OpeningKind.Window, 0, x, Sill, x + Wide, Head), Front + 0.02, 0.06, 2, 0.5);
        f.Block((x - 0.08, Sill - 0.08, Front), (x + Wide + 0.08, Sill, Front + 0.14));
        f.At((x, Sill - 0.3, Front + 0.16), () => f.Use(Larch).Block((0, 0, -0.1), (Wide, 0.2, 0.1)));
        // A for loop shares one i between all its rounds, and the lambda reads it, so this counts
        // on At drawing at once. The middle bush is gold and its neighbours rose.
        for (int i = 0; i < 3; i++)
            f.At((x + 0.18 + i * 0.3, Sill - 0.14, Front + 0.17), () =>
                Plants.Undergrowth.Bush(f, i + 3, 0.42, 0.32, f.Coarse ? 3 : 18, i == 1 ? BlossomGold : BlossomRose));
    }

    private static void Roof(Form f)
    {
        // Fall is the drop for each metre outwards: 2.4 / 2.9, or about 0.83. With it the overhang
        // carries on the slope of the roof, so 0.7 further out the edge lies at about 2.72 instead
        // of 3.3.
        const double Over = 0.7, Fall = (Ridge - Eaves) / ((Front - Back) / 2);
        foreach (int side in new[] { -1, 1 })
        {
            double edge = Middle + side * ((Front - Back) / 2 + Over), low = Eaves - Over * Fall;
            // Boards of 0.08 lie under tiles of 0.1, and both share the line at Ridge + 0.04. The
            // tiles reach 0.1 further at each gable and 0.05 further at the eaves, to cover the
            // edge of the boards.
            f.Use(posts).Front(Left - 0.5, Right + 0.5, 0, (Middle, Ridge - 0.04), (edge, low - 0.04), (edge, low + 0.04),
                (Middle, Ridge + 0.04))
                .Use(TileRed).Front(Left - 0.6, Right + 0.6, 0, (Middle, Ridge + 0.04), (edge + side * 0.05, low + 0.02),
                    (edge + side * 0.05, low + 0.12), (Middle, Ridge + 0.14));
        }
        f.Solid((Left, Eaves + 0.4, Back + 0.8), (Right, Ridge - 0.8, Front - 0.8)); // no lamp below it shines through
        f.Use(TileRed.Lighter(-14)).Box((Left - 0.6, Ridge + 0.06, Middle - 0.14), (Right + 0.6, Ridge + 0.22, Middle + 0.14), 0.04);
        // The pipe starts at 4.2, under the slope, which is at about 4.62 here, so no gap shows
        // where it comes through. Its hat begins 0.05 above the pipe's end.
        f.Use(Zinc.On(SurfaceKind.Steel)).Cylinder((4.3, 4.2, -10.6), (4.3, 6.6, -10.6), 0.12, 10, 0)
            .Cone((4.3, 6.65, -10.6), (4.3, 6.85, -10.6), 0.24, 0.03, 10, 0);
    }

    /// <summary>The gable over the gate, with the workshop's name, and both leaves of the gate pushed aside.</summary>
    private static void GateHouse(Form f)
    {
        const double Half = 3.1, Low = 3.35, High = 6.15;
        foreach (int side in new[] { -1, 1 })
        {
            // The roof goes on 0.2 beyond Half at the slope of the gable, which puts its lower
            // corner at x = 3.3 and y = 3.17. This roof belongs to the house and stays when the
            // front falls.
            double x = side * (Half + 0.2), y = Low - 0.2 * (High - Low) / Half;
            f.Use(posts).Side(Middle, Front - 0.1, 0, (0, High - 0.12), (x, y - 0.12), (x, y - 0.04), (0, High - 0.04)).Use(TileRed)
                .Side(Middle, Front - 0.1, 0, (0, High - 0.04), (x, y - 0.04), (x, y + 0.06), (0, High + 0.06));
            // A leaf is 2 * 1.28 wide round 3.94, so it covers 2.66 to 5.22 and leaves the opening
            // free. Its top comes to 2.97, just under the rail at 3, and its hangers reach 3.09,
            // over the rail's top at 3.07.
            f.At((side * (Gate + 1.32), 0.12, Front + 0.12), () => Leaf(f, 1.28));
        }
        f.Use(FrameDark).Block((-Gate - 2.6, 3, Front + 0.06), (-Gate, 3.07, Front + 0.16))
            .Block((Gate, 3, Front + 0.06), (Gate + 2.6, 3.07, Front + 0.16));
        // The origin is at the foot of the front, and 90 degrees about x lay it towards the
        // street, with its tip about 6.15 out. The lambda can be static because Half, Low and High
        // are constants and need no capture.
        f.At((0, 0, Front + 0.2), () => f.GivesWay(Motions.Toppling(Leans, Falls, Mended, Vector3.UnitX, 90), static front =>
            Gable(front, Half, Low, High)));
        // The dust rises along the slanting edges of the fallen front, which narrows from Half
        // near the house towards its tip.
        Surprises.Dust(f, Falls, (-Half, 0.1, Front + 1), (-1.2, 0.1, Front + High), 0.75);
        Surprises.Dust(f, Falls, (Half, 0.1, Front + 1), (1.2, 0.1, Front + High), 0.75);
        // He rests at x = 0, 1.55 before the foot of the front. The opening there is 2.62 wide to
        // each side and over 3 high, so it comes down round him. Moving him far to the side or
        // further out would put him under the boards.
        f.At((0, 0.04, Front + 1.75), () => Surprises.Reacts(f, Falls + 0.7, static rests => Figures.RestingLabourer(rests, 4),
            static sees => Figures.StartledLabourer(sees, 4)), yaw: -8);
    }

    /// <summary>Seconds of the film after which the front over the gate leans out, lies in the yard, and stands again.</summary>
    private const double Leans = 6.9, Falls = 8.45, Mended = 60;

    /// <summary>
    /// One piece, from the ground to its tip. Nobody has nailed it to the house yet, as its back tells. Whoever stands before the middle of
    /// the gate has nothing to fear.
    /// </summary>
    private static void Gable(Form f, double half, double low, double high)
    {
        // This hides the Thick of the walls. The boards reach back from z = 0 to -0.14, so lamps,
        // name and emblem sit on the side of the street.
        const double Thick = 0.14;
        f.Use(boards).Side(-Thick, 0, 0, (-half, low), (half, low), (0, high));
        f.Use(posts).Box((-half, low - 0.22, -Thick), (half, low + 0.06, 0.05), 0);
        foreach (int side in new[] { -1, 1 })
        {
            // The posts stand outside Gate, so the way through stays as wide as the opening in the
            // wall behind, and clear for those on whom the front comes down.
            f.Box((side * Gate, 0.05, -Thick), (side * (Gate + 0.24), low, 0.04), 0);
            // The last Use brings back the paint for the post in the second round, which would
            // turn white without it.
            f.Use(FrameWhite).Beam((side * (half + 0.45), low - 0.4, -0.04), (0, high + 0.05, -0.04), 0.2, 0.26).Use(posts);
        }
        // Lamps, name and emblem are drawn into this same form, and so fall and rise with the
        // boards.
        foreach (double x in new[] { -1.2, 1.2 }) f.At((x, 4.3, 0.03), () => Lights.OnWall(f));
        NameBoard(f);
        f.At((0, 5, 0.02), () => Emblem(f));
        // Yaw turns the words to the back, and pitch puts them on their head. Once the front lies
        // on its face, its tip towards the street, they are the right way up for whoever looks
        // from there.
        f.At((0, 4, -Thick - 0.01), () => f.Use(Charcoal).Words("NAILS: MONDAY", (0, 0, 0), 0.8, 4.4), yaw: 180, pitch: 180);
    }

    private static void NameBoard(Form f) => f.At((0, 3.45, 0.05), () => f.Use(ShopGreen).Box((-1.95, 0, 0), (1.95, 0.72, 0.07), 0.015)
        .Use(SignGold).Words("WORKSHOP", (0, 0.36, 0.085), 0.44, 3.5)
        .Sheet(-1.88, 0.05, 1.88, 0.075, 0.08).Sheet(-1.88, 0.645, 1.88, 0.67, 0.08));

    /// <summary>A gear round a window that is lit from within.</summary>
    private static void Emblem(Form f)
    {
        // Ten teeth at 36 degrees make the full round. They start at 0.36, inside the ring's edge
        // at 0.4, so that none stands loose; the pane behind likewise reaches 0.01 under the ring.
        for (int i = 0; i < 10; i++) f.At((0, 0, 0), () => f.Use(SignGold).Box((-0.07, 0.36, 0), (0.07, 0.5, 0.06), 0.01), pitch: i * 36);
        f.Use(SignGold).Lathe((0, 0, 0), (0, 0, 1), 20, (0, 0.3), (0.06, 0.3), (0.06, 0.4), (0, 0.4)).Use(WindowInUse)
            .Cylinder((0, 0, 0), (0, 0, 0.02), 0.31, 20, 0);
    }

    /// <summary>One leaf of the gate, which hangs on a rail.</summary>
    private static void Leaf(Form f, double half)
    {
        const double High = 2.85;
        f.Use(doors).Box((-half, 0, 0), (half, High, 0.05), 0).Use(FrameWhite);
        foreach (double y in new[] { 0, High / 2 - 0.07, High - 0.14 }) f.Block((-half, y, 0.05), (half, y + 0.14, 0.08));
        foreach (double x in new[] { -half, half - 0.14 }) f.Block((x, 0, 0.05), (x + 0.14, High, 0.08));
        // Each brace climbs half the height of the leaf, between the middles of the frame's bars:
        // from 0.07 to 1.425, and from there to 2.78.
        foreach (double y in new[] { 0.07, High / 2 }) f.Beam((-half + 0.07, y, 0.065), (half - 0.07, y + High / 2 - 0.07, 0.065), 0.03,
            0.13);
        f.Use(FrameDark);
        foreach (double x in new[] { -half * 0.6, half * 0.6 }) f.Box((x - 0.04, High - 0.1, 0.02), (x + 0.04, High + 0.12, 0.09), 0);
    }

    private static void Inside(Form f)
    {
        f.Use(PlasterIvory).Sheet(Left + Thick, 0, Right - Thick, Eaves - 0.2, Back + Thick + 0.01);
        f.At((0, 0, Back + Thick), () => YardThings.ToolWall(f));
        f.At((-1.2, 0, -11.5), () => YardThings.Workbench(f));
        f.At((-1.7, 0, -10.85), () => Figures.Labourer(f, 2), yaw: 172);
        f.At((4.1, 0, -11.2), () => Shelves(f));
        f.At((-5, 0, -11.3), () => Shelves(f));
        f.At((-4.2, 0, -8.6), () => Engine(f), yaw: 24);
        f.At((-3.3, 0, -8.1), () => Figures.Labourer(f, 1), yaw: -110);
        f.At((1.3, 0, -8.9), () => OnStands(f));
        f.At((-0.7, 0, -8.2), () => ToolTrolley(f), yaw: 30);
        // Four tyres, each 0.28 high, in steps of 0.3.
        for (int i = 0; i < 4; i++)
            f.At((4.6, i * 0.3, -8.3), () => f.Use(Rubber)
                .Lathe((0, 0, 0), (0, 1, 0), f.Coarse ? 8 : 16, (0, 0.3), (0, 0.5), (0.06, 0.56), (0.22, 0.56), (0.28, 0.5), (0.28, 0.3)));
        foreach (double x in new[] { -3.6, -1.2, 3.6 }) f.At((x, Eaves + 0.1, Middle), () => Lights.Hanging(f, 0.5));
        f.Use(posts);
        foreach (double x in new[] { -4.4, -2.2, 0, 2.2, 4.4 }) f.Box((x - 0.08, Eaves - 0.1, Back), (x + 0.08, Eaves + 0.12, Front), 0);
    }

    private static void Shelves(Form f)
    {
        Finish[] boxes = [ShopRed, MarnockBlue, OstrinYellow, SheetGreen, WoodPale];
        f.Use(Galvanised);
        foreach (double x in new[] { -0.9, 0.86 }) f.Block((x, 0, -0.25), (x + 0.04, 2.1, 0.25));
        for (int shelf = 0; shelf < 4; shelf++)
        {
            double y = 0.25 + shelf * 0.55;
            f.Use(Galvanised).Box((-0.9, y, -0.25), (0.9, y + 0.03, 0.25), 0);
            // The coarse form gets bare shelves. The paint moves on by three for each box and by
            // one for each shelf, so shelf 0 takes 0, 3, 1, 4 and shelf 1 takes 1, 4, 2, 0. The 5
            // is the length of boxes and has to follow it.
            for (int i = 0; i < 4 && !f.Coarse; i++)
                f.Use(boxes[(i * 3 + shelf) % 5]).Block((i * 0.43 - 0.82, y + 0.03, -0.2),
                    (i * 0.43 - 0.48, y + 0.2 + (i + shelf) % 3 * 0.07, 0.2));
        }
    }

    /// <summary>A loader whose front faces the gate, and two who look for what drips out of it.</summary>
    private static void OnStands(Form f)
    {
        const double Up = 0.45;
        // The machine is built in a form of its own, just as coarse as f, and then copied to where
        // it stands.
        var loader = new Form(f.Coarse);
        ShowPieces.Build(loader, KrMachine.MachineID.TREVA_W32_CompactWheelLoader);
        // Solid comes after At here and so is not lifted or turned: its longer side already runs
        // along z, as the loader does after its quarter turn. It starts at the floor and takes in
        // the stands.
        f.At((0, Up, 0), () => f.Copy(loader), yaw: -90).Solid((-1, 0, -2.4), (1, 2.6, 2));
        f.Use(BrennarYellow);
        foreach (double x in new[] { -0.6, 0.6 })
            foreach (double z in new[] { -1.4, 1.2 }) f.Cone((x, 0, z), (x, Up + 0.3, z), 0.2, 0.06, 8, 0);
        f.At((-1.15, 0, 0.9), () => Figures.LyingLabourer(f, 1), yaw: -40)
            .At((1.6, 0, 0.6), () => Figures.KneelingLabourer(f, 4), yaw: -90);
    }

    /// <summary>A little roller without its bonnet, which waits for a new belt.</summary>
    private static void Patient(Form f)
    {
        f.Stands("Roller", (-0.9, 0.1, -0.45), (0.9, 1, 0.45));
        // The drums' middle is as high as their radius, 0.32, so they touch the ground. They end
        // 0.01 short of the yellow side plates.
        foreach (double x in new[] { -0.62, 0.62 })
            f.Use(BareSteel).Cylinder((x, 0.32, -0.42), (x, 0.32, 0.42), 0.32, f.Coarse ? 10 : 24, 0.01);
        f.Use(OstrinYellow).Box((-0.85, 0.5, -0.5), (0.85, 0.78, -0.43), 0.02).Box((-0.85, 0.5, 0.43), (0.85, 0.78, 0.5), 0.02)
            .Box((-0.3, 0.5, -0.43), (0.3, 0.7, 0.43), 0.02).Use(FrameDark).Box((-0.24, 0.7, -0.28), (0.24, 1.02, 0.28), 0.03)
            .Use(Chrome).Cylinder((0.06, 1, 0.1), (0.06, 1.2, 0.1), 0.035, 8, 0);
        f.Use(FrameDark).Tube(0.02, 0.08, (-0.8, 0.7, -0.4), (-1.35, 1.1, -0.34), (-1.35, 1.1, 0.34), (-0.8, 0.7, 0.4));
    }

    /// <summary>Out of its machine, on a stand.</summary>
    private static void Engine(Form f)
    {
        // Drawn round an origin on the ground, for Inside places it at full size and Parts at 0.8.
        // The two legs run 0.05 into the block, so that no gap shows between them.
        f.Use(FrameDark).Block((-0.5, 0, -0.35), (0.5, 0.08, 0.35));
        foreach (double x in new[] { -0.4, 0.34 }) f.Block((x, 0.08, -0.05), (x + 0.06, 0.6, 0.05));
        f.Use(QuistGreen).Box((-0.5, 0.55, -0.26), (0.5, 1, 0.26), 0.05).Use(WornSteel).Box((-0.46, 1, -0.2), (0.46, 1.16, 0.2), 0.03)
            .Cylinder((0.5, 0.72, 0), (0.64, 0.72, 0), 0.2, 14, 0.02).Use(Rust)
                .Tube(0.05, 0.1, (-0.4, 1.05, 0.26), (0.3, 1.05, 0.3), (0.4, 1.4, 0.3));
    }

    /// <summary>Where one sits after work, and where machines are washed.</summary>
    private static void Outside(Form f)
    {
        f.At((-5.1, 0, -5.4), () => Furniture.Bench(f)).At((-5.4, 0, -5.4), () => Figures.Sit(f, Figures.Hedda));
        f.At((-6.4, 0, -4.7), () => LittleThings.Dog(f, WoodPale), yaw: 20).At((-6.9, 0, -5.9), () => LittleThings.Barrel(f));
        // He is the first to start, 0.1 after the fall, before the one at the parts and the one in
        // the gate. At x = 3.6 he is beside the front, whose boards end at 3.1.
        f.At((3.6, 0.04, -5.6), () => Surprises.Reacts(f, Falls + 0.1, static watches => Figures.WatchingChild(watches, 5),
            static sees => Figures.StartledChild(sees, 5)), yaw: 214);
        f.At((5.6, 0, -5.7), () => LittleThings.Bicycle(f, ShopRed), yaw: 4);
        f.At((3.8, 0, -4.7), () => Boards.Chalked(f, "TODAY", "OIL", "TEA"), yaw: -14);
        f.At((7.9, 0, -8.6), () => Gardening.Border(f, 4.2, 1, 5), yaw: 90)
            .At((-7.4, 0, -12), () => Gardening.Border(f, 4.6, 1, 8), yaw: -90);
        f.At((-10, 0, -7.5), () => Gardening.Ring(f, 1.1, 4)).At((-10, 0, -7.5), () => YardBeds.YoungTree(f));
        f.At((10.3, 0, -4.6), () => WashBay(f));
        f.At((-9.3, 0, -3.6), () => LittleThings.PicnicTable(f), yaw: 12);
        // The strings below hang from these two posts and from the corner of the house, and close
        // a triangle over the table. Their ends repeat the places of the posts, so both have to
        // move together.
        foreach (var (x, z) in new[] { (-11.2, -1.6), (-11.2, -6) }) f.At((x, 0, z), () => Lights.Post(f));
        Lights.Festoon(f, (-11.2, 3.3, -1.6), (-6.6, 3.2, -6.3));
        Lights.Festoon(f, (-11.2, 3.3, -6), (-6.6, 3.2, -6.3), 0.4);
        Lights.Festoon(f, (-11.2, 3.3, -6), (-11.2, 3.3, -1.6), 0.4);
    }

    /// <summary>With a lance, out of which water fans.</summary>
    private static void Washing(Form f)
    {
        Figures.Labourer(f, 3);
        // The lance ends at (0, 0.86, 1), where the water begins and widens from 0.01 to 0.09.
        // Move both together.
        f.Use(FrameDark).Beam((0, 0.95, 0.3), (0, 0.86, 1), 0.03);
        if (!f.Coarse) f.Use(FrameWhite.On(SurfaceKind.Cloth)).Cone((0, 0.86, 1), (0, 0.72, 1.5), 0.01, 0.09, 10, 0);
    }

    private static void WashBay(Form f)
    {
        f.Use(WetConcrete).Block((-1.9, -0.1, -2.4), (1.9, 0.05, 2.4)).Use(GullyIron).Block((-0.12, 0, -2), (0.12, 0.055, 2));
        f.At((-1.4, 0.05, 2), () => YardThings.Washer(f), yaw: 100);
        var loader = new Form(f.Coarse);
        ShowPieces.Build(loader, KrMachine.MachineID.Kobbin_S55_SkidSteerLoader);
        // Here the solid is set within At, unlike for the loader on its stands, because it has to
        // turn by the same -62 degrees.
        f.At((0.3, 0.05, -0.5), () => f.Copy(loader).Solid((-1.6, 0, -0.8), (1.2, 2, 0.8)), yaw: -62);
        f.At((-1.5, 0.05, 0.7), () => Washing(f), yaw: 128);
        f.Use(CladBlue).SolidBlock((-2, 0, -2.6), (2, 2.1, -2.5)).Use(SignWhite).Words("WASH", (0, 1.55, -2.48), 0.5, 2);
    }
}
