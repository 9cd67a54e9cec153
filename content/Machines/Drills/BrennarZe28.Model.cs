/*
 * Builds the drilling rig's shape as a tree of named parts, in metres. BuildModel and AddDrill put
 * parts under their parents and hand each Form to the method that draws on it; rams and ropes then
 * tie the parts together. A shape method measures from the origin of its own part, so a point on
 * the mast lies 1.24 + 1.86 = 3.10 m higher over the ground than its y says. MarkPlaces runs last
 * because it looks finished parts up by name, and BuildTemplate relies on the same names. Paint
 * chosen with Use holds until the next Use.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

// 9 m long, 4.2 wide and 22 high. x = 0 is the middle of the slewing ring. Parts: Tracks (TrackLeft, TrackRight) > House (turns about y) >
// Mast (tips back) > MastTop (slides into it) > Hook; Mast > Rotary (slides down; its x axis points down the mast) > Kelly (turns about x),
// Auger (slides down) > Screw (turns about x); Driver; MastRamLeft and MastRamRight follow.
internal sealed partial class BrennarZe28
{
    /// <summary>Of the house over the ground, and of the pin on which the mast tips over the house.</summary>
    private const double Deck = 1.24, PinUp = 1.86;

    /// <summary>From the middle to the pin, and from there to the axis of the drill.</summary>
    private const double PinAhead = 2.75, Axis = 1.2;

    /// <summary>The mast from its foot to where its upper half comes out, and the head of that, all from the pin.</summary>
    private const double Foot = -2.2, Joint = 7.6, Head = 18.3;

    /// <summary>Where the drive holds a casing while it is raised, from the pin, and the auger's tip below that.</summary>
    private const double Drive = 3.05, Tip = 1.95;

    /// <summary>The hook hangs as far from the middle as the drill, but to its right: one only has to swing.</summary>
    private const double HookAside = 1.55, HookAhead = 0.883;

    private static readonly Finish main = BrennarYellow, second = BrennarWhite, dark = ChassisGrey;

    public override Model BuildModel(bool coarse)
    {
        var model = new Model("BRENNAR ZE28", coarse) { LongestEdge = coarse ? 6 : 1.6f };
        Part tracks = model.Add("Tracks");
        Undercarriage(tracks.Form);
        model.AddTracks(tracks, 3.4, new TrackSize(5.5, 1.12, 0.80, 50), dark);
        Part house = model.Add("House", tracks, (0, Deck, 0));
        HouseShape(house.Form);
        // CabSide draws the seat at these same three numbers, so driver and seat have to be moved
        // together.
        model.AddDriver(house, (0.92, 0.32, -1.39));
        Part mast = model.Add("Mast", house, (PinAhead, PinUp, 0));
        MastShape(mast.Form);
        Part top = model.Add("MastTop", mast);
        TopShape(top.Form);
        // The drill stands 2.75 + 1.2 = 3.95 m from the middle. The hook is 2.75 + 0.883 = 3.633
        // ahead and 1.55 aside, and the root of 3.633² + 1.55² is 3.95 as well, so a swing of
        // about 23 degrees brings one to where the other was. If PinAhead or Axis changes,
        // HookAhead has to be worked out anew.
        Part hook = model.Add("Hook", top, (HookAhead, 3.4, HookAside));
        HookBlocks.Build(hook.Form, "8 T", 0.9);
        AddDrill(model, mast, top);
        // The upper end sits on the boss that MastShape draws at (-0.30, 2.60). Between the two
        // ends it is about 4.27 m with the mast upright but only 1.07 m with it tipped back by 90
        // degrees, which a ram of a single stage could not span.
        foreach (var (name, side) in new[] { ("MastRamLeft", -0.53), ("MastRamRight", 0.53) })
            model.TelescopicRam(name, house, (0.62, 0.60, side), mast, (-0.30, 2.60, side), 0.24, 1.05, 4, main);
        // It leaves the rear drum at the top of its rim, 0.62 + 0.32 = 0.94, and meets the rear
        // wheel of the mast's head at the back of its groove, -0.50 - 0.22 = -0.72.
        model.Rope("WinchRope", house, (-0.30, 0.94, 0.1), top, (-0.72, Head + 0.12, 0), 0.016);
        MarkPlaces(model);
        return model;
    }

    /// <summary>
    /// Adds the plain solids, kept apart from the drawn shapes, and the named spots. BuildTemplate
    /// and its helpers ask for Clamp, Outlet, Tip, Earth and RigView by these names, so a spot
    /// renamed here must be renamed there too.
    /// </summary>
    private static void MarkPlaces(Model model)
    {
        // The middle block, with two steps on each side that get shorter outwards. Their corners
        // lie 3.02 and 2.90 m from the middle; one box of 2.5 by 2.1 would reach 3.26.
        Form tracks = model["Tracks"].Form.Solid((-1.4, 0.5, -1.3), (1.4, 1.1, 1.3));
        // Without the corners, so that it can turn on the spot between the casings that wait round it.
        tracks.BothSides(() => tracks.Solid((-2.5, 0.5, 1.3), (2.5, 1.06, 1.7)).Solid((-2, 0.5, 1.7), (2, 1.06, 2.1)));
        tracks.Spot("View", (0, 9.4, 0));
        // Counterweight and mast pass over the heaps that come off the auger, and the mast past a casing that stands a little too near:
        // the rig could not swing to it.
        model["House"].Form.Solid((-4.36, 0.6, -1.46), (1.8, 1.3, 1.46)).Solid((0.1, 0.3, -1.92), (2, 2, -0.86))
            .Solid((1.8, 0.3, -0.74), (2.55, 2.1, 0.74)).Spot("Weight", (-1.43, 0.5, 0)).Spot("WorkView", (3.4, 2.3, 0))
            .Spot("RigView", (0.4, 8.3, 0));
        // Starts a metre above the drawn foot, at 3.10 - 2.2 + 1 = 1.9 m over the ground, and
        // leaves out the front of the box, where the drive runs.
        model["Mast"].Form.Solid((-0.42, Foot + 1, -0.46), (-0.1, Joint, 0.46)).Spot("Weight", (0, 0.5, 0));
        // Only the metre that stands inside the lower half is solid. Slid in by 8.6 m it lies from
        // -2.0 to -1.0, still between Foot and Joint.
        model["MastTop"].Form.Solid((-0.3, 6.6, -0.3), (0.3, Joint, 0.3)).Spot("Weight", (0, 0.5, 0))
            .Spot("RopeStart", (HookAhead, Head - 0.42, HookAside));
        // Ends at -0.95, just above the bell, which reaches from -0.92 to 0.10. The bell itself
        // gets no solid here, and Clamp lies within its mouth.
        model["Rotary"].Form.Solid((-2.3, -0.6, -0.5), (-0.95, 0.5, 0.5)).Spot("Clamp", (0, 0, 0));
        // The solid sits far up the rod and not at the screw that enters the ground. Outlet points
        // along x, which is down the mast here.
        model["Auger"].Form.Solid((-6.9, -0.1, -0.1), (-6.4, 0.1, 0.1)).Spot("Outlet", (1.2, 0, 0), towards: (2, 0, 0));
        model["Screw"].Form.Spot("Tip", (Tip, 0, 0)).Area("Earth", (0.45, -0.43, -0.43), (1.75, 0.43, 0.43));
    }

    private static void Undercarriage(Form f)
    {
        f.Use(dark).BothSides(() =>
        {
            foreach (double x in new[] { -0.95, 0.95 }) f.Box((x - 0.34, 0.5, 0), (x + 0.34, 0.94, 1.5), 0.03);
        });
        // The outline stops at 345 degrees, since 360 would repeat its first point.
        f.Top(0.46, 1.02, 0.04, Contour.Arc(0, 0, 1.02, 0, 345, 15)).Cylinder((0, 1, 0), (0, 1.14, 0), 0.94, 36);
        // Ends at 1.26 over the ground, exactly where the house's floor plate begins (Deck 1.24 +
        // 0.02). A change of Deck opens a gap here or sinks the ring into the plate.
        f.Use(BareSteel).Cylinder((0, 1.12, 0), (0, 1.26, 0), 0.84, 36);
    }

    private static void HouseShape(Form f)
    {
        f.Use(dark).Box((-3.3, 0.02, -1.5), (1.95, 0.22, 1.5), 0.02);
        Counterweight(f);
        EngineHouse(f);
        Winches(f);
        Bracket(f);
        CabSide(f);
        RightSide(f);
    }

    private static void Counterweight(Form f)
    {
        Flat[] tail = [(-3.2, 1.45), (-4.06, 1.45), (-4.30, 1.22), (-4.36, 0.94), (-4.36, -0.94),
            (-4.30, -1.22), (-4.06, -1.45), (-3.2, -1.45)];
        f.Use(CounterGrey).Top(0.06, 0.52, 0.05, tail).Top(0.54, 0.94, 0.05, tail).Use(main).Top(0.95, 1.30, 0.08, tail);
        // A core 6 cm smaller than the slabs. It closes the joints at 0.52 to 0.54 and 0.94 to
        // 0.95, which would otherwise be open slits, and shows in them as a dark seam.
        f.Use(CounterGrey).Top(0.2, 1.0, 0.01, Contour.Shrink(0.06, tail));
        // Lettering stands 1.5 mm off the surface, here at -4.36, because two faces in one plane
        // flicker. The same gap is kept for stripes, grilles and the other letters. Unturned they
        // look to the right, towards +z; a yaw of -90 makes them look back.
        f.Use(main).At((-4.3615, 0.60, 0), () => f.Letters("BRENNAR", 0.26, centred: true), yaw: -90);
        f.Use(dark).At((-4.3615, 1.02, 0), () => f.Letters("ZE28", 0.16, centred: true), yaw: -90);
        f.BothSides(() =>
        {
            f.At((-3.72, 0.14, 1.4515), () => f.HazardStripes(0.56, 0.24));
            f.Lens(LampKind.Tail, (-4.332, 1.10, 1.08), 0.13, 0.09, yaw: 192);
        });
        foreach (double z in new[] { -0.85, 0.85 })   // lifting eyes
            f.Use(dark).Tube(0.022, 0.04, (-3.85, 1.28, z), (-3.85, 1.40, z), (-3.68, 1.40, z), (-3.68, 1.28, z));
    }

    /// <summary>Flat, for the mast lies above it on the road.</summary>
    private static void EngineHouse(Form f)
    {
        f.Use(dark).Box((-3.22, 0.18, -1.38), (-0.74, 1.16, 1.38), 0.03);
        // The ridge is at 1.31. Tipped back, the mast has its rear face at 1.86 - 0.42 = 1.44 and
        // its collars at about 1.405, so less than 10 cm remain for anything added to the roof
        // under it.
        f.Use(second).Side(-1.42, 1.42, 0.045, (-3.21, 1.10), (-0.72, 1.10), (-0.72, 1.22), (-0.90, 1.31), (-3.06, 1.31), (-3.21, 1.24));
        f.BothSides(side =>
        {
            foreach (var (x0, x1) in new[] { (-3.17, -2.40), (-2.37, -1.58), (-1.55, -0.77) })
            {
                f.Use(second).Box((x0, 0.24, 1.36), (x1, 1.085, 1.43), 0.014);
                f.Use(Plastic).Box((x1 - 0.11, 0.62, 1.42), (x1 - 0.05, 0.75, 1.452), 0.008);
                f.Use(main).Face(1.4315, false, (x0 + 0.02, 0.28), (x1 - 0.02, 0.28), (x1 - 0.02, 0.46), (x0 + 0.02, 0.46));
            }
        });
        f.At((-2.78, 0.80, 1.4312), () => f.Grille(0.54, 0.36, 9, dark, dark)).At((-2.78, 0.80, -1.4312),
            () => f.Grille(0.54, 0.36, 9, dark, dark), yaw: 180);
        f.At((-1.95, 1.312, 0), () => f.Grille(1.0, 1.5, 14, dark, dark), roll: -90);
        f.ExhaustPipe(0.07, 0.12, (-1.02, 1.25, 1.14), (-1.02, 1.80, 1.14), (-1.20, 1.92, 1.14));
        f.Use(dark).Cylinder((-1.02, 1.26, 1.14), (-1.02, 1.62, 1.14), 0.105, 16);
        f.Use(Plastic).Cylinder((-2.75, 1.28, 1.10), (-2.75, 1.50, 1.10), 0.11, 16, 0.02)
            .Cylinder((-2.75, 1.48, 1.10), (-2.75, 1.66, 1.10), 0.16, 16, 0.04);
        // The points give the top bar and the first number how far the posts go down: 1.78 - 0.5 =
        // 1.28, a little below the ridge, so that no post hangs in the air.
        f.Use(dark).Rail(0.5, (-0.84, 1.78, 1.36), (-2.45, 1.78, 1.36)).Rail(0.5, (-0.84, 1.78, -1.36), (-3.0, 1.78, -1.36));
    }

    /// <summary>One lifts the Kelly bar, the other one the hook.</summary>
    private static void Winches(Form f)
    {
        foreach (var (x, radius) in new[] { (-0.30, 0.32), (0.42, 0.24) })
        {
            // Each pair is a distance along the axis and a radius there. Beginning and ending at
            // radius 0 closes both ends. For the rear drum the rims have a radius of 0.32 and the
            // barrel between them 0.32 * 0.76 = 0.24.
            f.Use(TrackSteel).Lathe((x, 0.62, -0.40), (x, 0.62, 0.40), 26, (0, 0), (0, radius), (0.04, radius), (0.05, radius * 0.76),
                (0.75, radius * 0.76), (0.76, radius), (0.80, radius), (0.80, 0));
            f.Use(main).BothSides(() => f.Side(0.41, 0.47, 0.01, (x - 0.30, 0.20), (x + 0.30, 0.20), (x + 0.16, 0.74), (x - 0.16, 0.74)));
            f.Use(dark).Cylinder((x, 0.62, 0.46), (x, 0.62, 0.72), radius * 0.5, 18, 0.02);
        }
    }

    /// <summary>Two cheeks with the pin between them.</summary>
    private static void Bracket(Form f)
    {
        f.Use(main).BothSides(() =>
        {
            // The cheeks begin at 0.60 because the mast's own bearing ends at 0.59, which leaves a
            // centimetre on each side for it to tip between them.
            f.Side(0.60, 0.74, 0.02, Contour.Round(0.14, 3, (0.80, 0.20), (1.94, 0.20), (2.98, 1.50), (3.06, 1.86),
                (2.90, 2.10), (2.56, 2.12),
                (1.66, 1.36), (0.92, 1.10)));
            f.Cylinder((PinAhead, PinUp, 0.58), (PinAhead, PinUp, 0.80), 0.20, 24);
            // Main paint is set again at the end, or the crossbar drawn next would come out in
            // bare steel.
            f.Use(BareSteel).Cylinder((PinAhead, PinUp, 0.79), (PinAhead, PinUp, 0.83), 0.10, 18).Use(main);
        });
        f.Cylinder((1.70, 0.72, -0.62), (1.70, 0.72, 0.62), 0.13, 20);
        f.BothSides(() => f.At((1.55, 0.34, 0.7415), () => f.HazardStripes(0.62, 0.12)));
    }

    private static void CabSide(Form f)
    {
        f.Use(dark).Box((0.05, 0.03, -1.94), (2.04, 0.27, -0.84), 0.02);
        Cab.Build(f, -1.92, -0.86, 0.94, 0.97, CabGrey, second, (0.07, 0.28), (1.81, 0.28), (2.03, 0.56), (2.07, 0.98),
            (1.95, 1.52), (1.73, 2.00), (0.29, 2.00), (0.11, 1.86), (0.07, 1.60));
        People.Seat(f, (0.92, 0.32, -1.39));
        f.Use(main).Face(-1.9225, true, (0.15, 0.72), (0.90, 0.72), (0.90, 0.82), (0.15, 0.82))
            .Face(-1.9225, true, (1.04, 0.72), (1.90, 0.72), (1.92, 0.82), (1.04, 0.82));
        f.Wiper((2.075, 0.98, -1.14), (2.065, 1.04, -0.95), (1.97, 1.46, -0.95))
            .Side(-1.88, -0.90, 0.01, (1.69, 2.02), (1.95, 1.96), (1.95, 1.98), (1.69, 2.06));
        foreach (double z in new[] { -1.78, -1.00 }) f.WorkLamp((1.79, 2.15, z), 0.14);
        f.Beacon((0.35, 2.08, -1.04));
        // Bars over the roof: what falls off the auger is heavy.
        f.Use(dark);
        // Five bars from z = -1.80 to -0.98, the middle one at -1.39 over the driver. They run at
        // 2.24, above the lamps and the beacon, and bend down in front of the windscreen.
        for (int i = 0; i < 5; i++)
        {
            double z = -1.80 + i * 0.205;
            f.Tube(0.016, 0.06, (0.25, 2.03, z), (0.25, 2.24, z), (1.90, 2.24, z), (2.02, 1.92, z), (1.98, 1.62, z));
        }
        foreach (double x in new[] { 0.55, 1.55 }) f.Tube(0.016, 0, (x, 2.24, -1.82), (x, 2.24, -0.96));
        f.Tube(0.016, 0, (1.98, 1.63, -1.84), (1.98, 1.63, -0.94));
        f.Tube(0.014, 0.05, (0.89, 1.1, -1.92), (0.89, 1.1, -1.99), (0.89, 1.75, -1.99), (0.89, 1.75, -1.92));
        f.Mirror((2.01, 1.10, -1.96), (2.05, 1.28, -2.06), height: 0.36);
        f.Use(dark).Box((0.25, -0.16, -2.04), (0.95, -0.12, -1.84), 0.006).Tube(0.014, 0.03, (0.29, 0.1, -1.92), (0.29, -0.14, -2.0))
            .Tube(0.014, 0.03, (0.91, 0.1, -1.92), (0.91, -0.14, -2.0));
    }

    /// <summary>Tanks for oil and fuel, and the way up to them.</summary>
    private static void RightSide(Form f)
    {
        // The front tank is 24 cm lower and so makes a step: the ladder leads up to the tread on
        // it, from there one gets to the rear tank and on to the engine's roof.
        f.Use(second).Box((-0.70, 0.20, 0.86), (0.42, 1.20, 1.46), 0.035).Box((0.45, 0.20, 0.86), (1.52, 0.96, 1.46), 0.035);
        f.Use(dark).Box((0.52, 0.955, 0.92), (1.46, 0.972, 1.40), 0.004).Cylinder((-0.42, 1.19, 1.14), (-0.42, 1.27, 1.14), 0.08, 16)
            .Cylinder((0.72, 0.96, 1.14), (0.72, 1.05, 1.14), 0.07, 16);
        f.Use(main).Face(1.4615, false, (-0.62, 0.28), (0.34, 0.28), (0.34, 0.46), (-0.62, 0.46))
            .Face(1.4615, false, (0.53, 0.28), (1.44, 0.28), (1.44, 0.46), (0.53, 0.46));
        f.Use(dark).At((-0.14, 0.70, 1.4615), () => f.Letters("ZE28", 0.22, centred: true));
        f.Use(WarningLabel).Face(1.4615, false, (1.10, 0.66), (1.34, 0.66), (1.22, 0.86));
        f.Use(dark).Rail(0.55, (1.46, 1.50, 1.42), (0.50, 1.50, 1.42)).At((1.60, -0.42, 1.16), () => f.Ladder(0.42, 1.36, 5), yaw: 90);
        f.WorkLamp((1.56, 0.80, 1.36), 0.15);
        f.Mirror((1.50, 1.42, 1.42), (1.70, 1.44, 1.62), height: 0.30);
    }

    /// <summary>A welded box with rails in front; its upper half stands in it.</summary>
    private static void MastShape(Form f)
    {
        // Shrinking by a negative amount widens the outline, so the collars stand out 3.5 cm round
        // the box.
        Flat[] box = [(-0.42, -0.46), (0.42, -0.46), (0.42, 0.46), (-0.42, 0.46)], collar = Contour.Shrink(-0.035, box);
        f.Use(main).Top(Foot, Joint, 0.02, box);
        foreach (double y in new[] { Foot - 0.02, 0.9, 2.15, 6.55, Joint - 0.08 }) f.Top(y, y + 0.1, 0.01, collar);
        f.BothSides(side =>
        {
            // The rails begin inside the box and stand out 10 cm. The drive's guides run along
            // their outer sides, from 0.395, with 1.5 cm between; move one and the other must
            // follow.
            f.Use(BareSteel).Box((0.41, Foot + 0.12, 0.27), (0.52, Joint - 0.14, 0.38), 0.008);
            f.Use(main).Cylinder((0, 0, 0.44), (0, 0, 0.59), 0.26, 24).Cylinder((-0.30, 2.60, 0.44), (-0.30, 2.60, 0.50), 0.13, 18);
            f.Side(0.455, 0.475, 0.006, Contour.Round(0.1, 3, (-0.34, -0.9), (0.34, -0.9), (0.34, 0.8), (-0.34, 0.8)));
            f.Use(Rubber).Tube(0.03, 0.2, (-0.36, -0.4, 0.46), (-0.36, 1.4, 0.49), (-0.36, 6.3, 0.49), (-0.30, 6.5, 0.46));
        });
        f.Use(dark).At((0.20, 4.40, 0.4615), () => f.Letters("BRENNAR", 0.40, centred: true), pitch: 90)
            .At((-0.20, 4.40, -0.4615), () => f.Letters("BRENNAR", 0.40, centred: true), yaw: 180, pitch: 90);
        // The coarse model makes do with 2 rungs in place of 14.
        f.At((-0.4215, 3.2, 0), () => f.Ladder(0.34, 4.2, f.Coarse ? 2 : 14, 0.012), yaw: -90);
        f.WorkLamp((0.50, 3.30, 0.42), 0.15, pitch: -62).WorkLamp((0.50, 3.30, -0.42), 0.15, pitch: -62);
    }

    private static void TopShape(Form f)
    {
        Flat[] box = [(-0.30, -0.30), (0.30, -0.30), (0.30, 0.30), (-0.30, 0.30)], collar = Contour.Shrink(-0.03, box);
        // Begins at 6.5, below Joint at 7.6, so 1.1 m of it stays in the lower half when the mast
        // is at its full height. Starting above Joint would leave it floating.
        f.Use(second).Top(6.5, Head, 0.015, box);
        for (double y = 9.2; y < Head - 0.5; y += 1.45) f.Top(y, y + 0.07, 0.008, collar);
        f.Use(main).BothSides(() => f.Side(0.15, 0.21, 0.01, Contour.Round(0.1, 3, (-0.78, Head - 0.06), (0.55, Head - 0.06),
            (1.22, Head + 0.02), (1.26, Head + 0.34), (0.60, Head + 0.52), (-0.78, Head + 0.40))));
        // The grooves have a radius of 0.22. The front wheel is set back from Axis by just that
        // much, so the Kelly rope drops from its rim straight down the axis of the drill.
        foreach (double x in new[] { -0.50, Axis - 0.22 })
        {
            f.Use(TrackSteel).Lathe((x, Head + 0.16, -0.05), (x, Head + 0.16, 0.05), 24, (0, 0), (0, 0.24), (0.02, 0.22), (0.08, 0.22),
                (0.1, 0.24), (0.1, 0));
            f.Use(BareSteel).Cylinder((x, Head + 0.16, -0.23), (x, Head + 0.16, 0.23), 0.035, 12);
        }
        f.Beacon((-0.30, Head + 0.44, 0.18));
        // The arm that carries the hook
        f.Use(main).Beam((0, Head - 0.20, 0.25), (HookAhead, Head - 0.20, HookAside), 0.15).Beam((0, Head - 1.1, 0.27),
            (HookAhead * 0.85, Head - 0.24, HookAside * 0.85), 0.08);
        // Its underside is at Head - 0.44, and RopeStart at Head - 0.42 lies just inside it, so
        // the hook's rope comes out of the box with no gap.
        f.Box((HookAhead - 0.16, Head - 0.44, HookAside - 0.11), (HookAhead + 0.16, Head - 0.12, HookAside + 0.11), 0.02);
    }

    /// <summary>All below the drive is drawn with x pointing down and y away from the machine.</summary>
    private static void AddDrill(Model model, Part mast, Part top)
    {
        Part rotary = model.Add("Rotary", mast, (Axis, Drive, 0));
        // Turns x to point down the mast and y forwards. Kelly, Auger and Screw hang below this
        // part and inherit it, so larger x means deeper for them too.
        rotary.Lift = -90;
        RotaryShape(rotary.Form);
        Part kelly = model.Add("Kelly", rotary, spins: true);
        kelly.Form.Use(WornSteel).Box((-8.4, -0.17, -0.17), (-1.9, 0.17, 0.17), 0.02).Lathe((-8.8, 0, 0), (-8.35, 0, 0), 18,
            (0, 0), (0, 0.08),
            (0.15, 0.20), (0.40, 0.22), (0.45, 0.12), (0.45, 0));
        // Lies on one of the four faces only; a plain square bar would look the same after each
        // quarter turn.
        kelly.Form.Use(main).Box((-8.1, 0.16, -0.05), (-2.6, 0.178, 0.05), 0.003);
        Part auger = model.Add("Auger", rotary);
        auger.Form.Use(BareSteel).Cylinder((-1.75, 0, 0), (-1.25, 0, 0), 0.22, 16);
        Part screw = model.Add("Screw", auger, spins: true);
        // The rod reaches up to -6.2 so that it stays in the drive: with the auger 4.75 m down,
        // its upper end is at -1.45, still within the housing from -2.0 to -0.9. A longer way for
        // the auger needs a longer rod.
        AugerScrew.Build(screw.Form, rod: -6.2, from: 0.30, tip: Tip, radius: 0.45);
        model.Rope("KellyRope", top, (Axis, Head + 0.14, 0), kelly, (-8.78, 0, 0), 0.02);
    }

    private static void RotaryShape(Form f)
    {
        f.Use(dark).Box((-2.35, -0.72, -0.44), (-0.95, -0.50, 0.44), 0.02);
        f.BothSides(() =>
        {
            f.Use(dark).Box((-2.35, -0.76, 0.395), (-0.95, -0.48, 0.52), 0.015);
            f.Use(main).Side(0.40, 0.47, 0.012, Contour.Round(0.12, 3, (-2.20, -0.60), (-1.00, -0.60),
                (-1.02, 0.10), (-1.30, 0.34), (-1.85, 0.34),
                (-2.20, 0.05)));
            f.Use(dark).Cylinder((-2.55, 0.18, 0.25), (-1.92, 0.18, 0.25), 0.13, 16, 0.02).Use(Rubber)
                .Hose((-2.50, 0.18, 0.25), (-2.20, -0.62, 0.34), 0.028, 0.22, (-1, 0, 0));
        });
        // This profile starts and ends on the axis and is therefore solid. That of the bell below
        // goes down the outside and back up the inside to its first point, which leaves it hollow.
        f.Use(main).Lathe((-2.0, 0, 0), (-0.9, 0, 0), 32, (0, 0), (0, 0.40), (0.08, 0.48), (0.30, 0.50),
            (1.02, 0.50), (1.10, 0.43), (1.10, 0));
        f.Use(dark).Lathe((-1.55, 0, 0), (-1.43, 0, 0), 32, (0, 0.4), (0, 0.52), (0.12, 0.52), (0.12, 0.4));
        // The bell that takes a casing's collar
        f.Soiled(0.3).Use(WornSteel).Lathe((-0.92, 0, 0), (0.10, 0, 0), 32, (0, 0.34), (0, 0.40), (0.24, 0.42), (0.42, 0.62), (1.02, 0.63),
            (1.02, 0.575), (0.50, 0.57), (0.36, 0.36), (0, 0.34)).Soiled(0);
        f.Use(main).Lathe((-0.42, 0, 0), (-0.30, 0, 0), 32, (0, 0.60), (0, 0.642), (0.12, 0.642), (0.12, 0.60));
    }
}
