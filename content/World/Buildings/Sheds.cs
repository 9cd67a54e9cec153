using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>Buildings of a building yard. The origin is the middle of the floor; the front looks along +z.</summary>
public static class Sheds
{
    private const double HallBay = 6;
    private const double ShelterBay = 5;

    /// <summary>Metres of a hall. The ridge runs along x.</summary>
    private readonly record struct HallSize(int Bays, double HalfWidth, double HalfDepth, double Eave, double Ridge)
    {
        /// <summary>Left end of a bay on the front wall.</summary>
        public double LeftOf(int bay) => -HalfWidth + bay * HallBay;
    }

    /// <summary>A workshop hall of steel sheet. Each bay of 6 m has a roller door, but the last has a small door and windows.</summary>
    public static void Hall(Form f, int bays, double depth, double eave, Finish wall, Finish trim, string sign)
    {
        const double RisePerMetre = 0.10;
        var hall = new HallSize(bays, bays * HallBay / 2, depth / 2, eave, eave + depth * RisePerMetre);
        Body(f, hall, wall);
        Roof(f, hall);
        Ribs(f, hall, wall);
        Edges(f, hall, trim);
        Doors(f, hall, trim);
        NameBoard(f, hall, trim, sign);
        Skylights(f, hall);
    }

    private static void Body(Form f, HallSize hall, Finish wall)
    {
        const double FloorEdge = 0.2;
        double w = hall.HalfWidth, d = hall.HalfDepth;
        f.Use(Concrete).Box((-w - FloorEdge, -0.8, -d - FloorEdge), (w + FloorEdge, 0.06, d + FloorEdge), 0.02);
        f.Use(wall).Front(-w, w, 0.02, (-d, 0), (d, 0), (d, hall.Eave), (0, hall.Ridge), (-d, hall.Eave));
    }

    /// <summary>Roof sheets with upright seams, which stand out over the walls, and their gutters.</summary>
    private static void Roof(Form f, HallSize hall)
    {
        const double Overhang = 0.5;
        const double SeamSpacing = 0.5;
        const double SeamWidth = 0.05;
        double w = hall.HalfWidth, edge = hall.HalfDepth + Overhang, eave = hall.Eave, ridge = hall.Ridge;
        f.BothSides(() =>
        {
            f.Use(SheetGrey)
                .Front(-w - 0.35, w + 0.35, 0.01, (0, ridge + 0.02), (edge, eave - 0.08), (edge, eave + 0.02), (0, ridge + 0.14));
            if (f.Coarse) return;
            f.Use(SheetGrey);
            for (double x = -w - 0.3; x < w + 0.3; x += SeamSpacing)
                f.Front(x, x + SeamWidth, 0, (0, ridge + 0.13), (edge, eave + 0.01), (edge, eave + 0.05), (0, ridge + 0.17));
            Gutter(f, hall);
        });
    }

    private static void Gutter(Form f, HallSize hall)
    {
        const double GutterRadius = 0.08;
        const double PipeRadius = 0.05;
        double w = hall.HalfWidth, d = hall.HalfDepth, eave = hall.Eave, pipe = w - 0.2;
        f.Use(Galvanised);
        f.Tube(GutterRadius, 0, (-w - 0.33, eave - 0.06, d + 0.56), (w + 0.33, eave - 0.06, d + 0.56));
        f.Tube(PipeRadius, 0.1, (pipe, eave - 0.1, d + 0.54), (pipe, eave - 0.5, d + 0.1), (pipe, 0.1, d + 0.1));
    }

    /// <summary>Upright folds of the wall sheets.</summary>
    private static void Ribs(Form f, HallSize hall, Finish wall)
    {
        const double Spacing = 0.35;
        const double Width = 0.09;
        const double Depth = 0.03;
        if (f.Coarse) return;
        double w = hall.HalfWidth, d = hall.HalfDepth;
        f.Use(wall.Lighter(-6));
        f.BothSides(() =>
        {
            for (double x = -w + 0.2; x < w - 0.1; x += Spacing) f.Box((x, 0.06, d), (x + Width, hall.Eave - 0.3, d + Depth), 0);
        });
        foreach (double x in new[] { -w - Depth, w })
            for (double z = -d + 0.2; z < d - 0.1; z += Spacing) f.Box((x, 0.06, z), (x + Depth, hall.Eave, z + Width), 0);
    }

    /// <summary>Boards along the eaves and round the four corners.</summary>
    private static void Edges(Form f, HallSize hall, Finish trim)
    {
        const double Board = 0.12;
        double w = hall.HalfWidth, d = hall.HalfDepth, eave = hall.Eave;
        f.Use(trim).BothSides(() => f.Box((-w - Board / 2, eave - 0.30, d), (w + Board / 2, eave + 0.02, d + 0.07), 0.01));
        foreach (double x in new[] { -w, w })
            foreach (double z in new[] { -d, d })
                f.Box((x - Board / 2, 0, z - Board / 2), (x + Board / 2, eave, z + Board / 2), 0.01);
    }

    private static void Doors(Form f, HallSize hall, Finish trim)
    {
        double height = Math.Min(5.0, hall.Eave - 0.9);
        for (int bay = 0; bay < hall.Bays; bay++)
        {
            double middle = hall.LeftOf(bay) + HallBay / 2;
            bool isLast = bay == hall.Bays - 1;
            f.At((middle, 0, hall.HalfDepth), () =>
            {
                if (isLast) SmallDoorAndWindows(f, trim);
                else RollerDoor(f, height, trim);
            });
        }
    }

    /// <summary>In the plane of the wall, with its middle at x = 0.</summary>
    private static void RollerDoor(Form f, double height, Finish trim)
    {
        const double HalfWidth = 2.1;
        const double SlatHeight = 0.3;
        const double PostAside = 2.45;
        f.Use(trim).Box((-HalfWidth - 0.15, 0, 0.02), (HalfWidth + 0.15, height + 0.15, 0.09), 0.01);
        f.Use(SheetGrey.Lighter(14)).Box((-HalfWidth, 0.02, 0.03), (HalfWidth, height, 0.10), 0.004);
        for (double y = SlatHeight; y < height && !f.Coarse; y += SlatHeight) f.Box((-HalfWidth, y, 0.09), (HalfWidth, y + 0.02, 0.115), 0);
        f.Use(Window).Box((-1.5, 1.51, 0.09), (1.5, 1.78, 0.112), 0);
        f.Use(OstrinYellow);
        foreach (double x in new[] { -PostAside, PostAside }) f.Cylinder((x, 0, 0.5), (x, 1.0, 0.5), 0.08, 12, 0.02);
        f.WorkLamp((0, height + 0.34, 0.24), 0.26, yaw: -90, pitch: -40);
    }

    /// <summary>In the plane of the wall, with the middle of the bay at x = 0.</summary>
    private static void SmallDoorAndWindows(Form f, Finish trim)
    {
        f.Use(trim).Box((-2.2, 0, 0.02), (-1.1, 2.2, 0.08), 0.01);
        f.Use(Chrome).Box((-1.25, 1.0, 0.07), (-1.18, 1.12, 0.13), 0.01);
        foreach (double left in new[] { -0.5, 1.1 })
        {
            f.Use(trim).Box((left, 1.0, 0.02), (left + 1.3, 2.2, 0.07), 0.01);
            f.Use(Window).Box((left + 0.08, 1.08, 0.05), (left + 1.22, 2.12, 0.078), 0);
        }
    }

    /// <summary>A white board with the sign over the first door.</summary>
    private static void NameBoard(Form f, HallSize hall, Finish trim, string sign)
    {
        const double HalfWidth = 2.6;
        const double LetterHeight = 0.34;
        double middle = hall.LeftOf(1), top = hall.Eave - 0.36, front = hall.HalfDepth + 0.08;
        f.Use(BrennarWhite).Box((middle - HalfWidth, top - 0.54, hall.HalfDepth + 0.02), (middle + HalfWidth, top, front), 0.01);
        f.Use(trim).At((middle, top - 0.44, front + 0.004), () => f.Letters(sign, LetterHeight, centred: true));
    }

    private static void Skylights(Form f, HallSize hall)
    {
        if (f.Coarse) return;
        double low = hall.HalfDepth - 1.4, high = 1.2, eave = hall.Eave, ridge = hall.Ridge;
        f.Use(Window).BothSides(() =>
        {
            for (int bay = 0; bay < hall.Bays; bay++)
            {
                double left = hall.LeftOf(bay) + 2.21, right = hall.LeftOf(bay) + 3.8;
                f.Front(left, right, 0, (high, ridge - 0.16), (low, eave + 0.34), (low, eave + 0.40), (high, ridge - 0.10));
            }
        });
    }

    /// <summary>A shelter on steel posts for sand, pipes and machines; open towards +z, with walls between its bays of 5 m.</summary>
    public static void Shelter(Form f, int bays, double depth, double height, Finish roof)
    {
        double halfWidth = bays * ShelterBay / 2, d = depth / 2;
        double[] frames = [.. Enumerable.Range(0, bays + 1).Select(i => -halfWidth + i * ShelterBay)];
        foreach (double x in frames) ShelterFrame(f, x, d, height);
        f.Use(roof).Front(-halfWidth - 0.4, halfWidth + 0.4, 0.01,
            (-d - 0.4, height - 0.52), (d + 0.8, height + 0.27), (d + 0.8, height + 0.33), (-d - 0.4, height - 0.46));
        f.Use(Concrete);
        foreach (double x in frames) f.Box((x - 0.2, -0.4, -d + 0.24), (x + 0.2, 1.8, d - 0.6), 0.02);
        f.Box((-halfWidth - 0.2, -0.4, -d - 0.1), (halfWidth + 0.2, 1.8, -d + 0.3), 0.02);
    }

    /// <summary>A high post in front, a lower one behind, and the rafter that they carry.</summary>
    private static void ShelterFrame(Form f, double x, double d, double height)
    {
        const double HalfPost = 0.09;
        f.Use(Galvanised);
        f.Box((x - HalfPost, -0.3, d - 0.3), (x + HalfPost, height, d - 0.12), 0.008);
        f.Box((x - HalfPost, -0.3, -d + 0.06), (x + HalfPost, height - 0.6, -d + 0.24), 0.008);
        f.Front(x - 0.08, x + 0.08, 0.01, (-d - 0.2, height - 0.72), (d + 0.5, height + 0.02), (d + 0.5, height + 0.22),
            (-d - 0.2, height - 0.46));
    }

    /// <summary>A site office of steel sheet, 6 m long and 2.4 m deep, on four concrete blocks.</summary>
    public static void Office(Form f, Finish paint)
    {
        f.Use(paint).Box((-3, 0.15, -1.2), (3, 2.75, 1.2), 0.03);
        OfficeRibs(f);
        OfficeFrame(f);
        f.Use(BrennarWhite).Box((-1.85, 0.3, 1.2), (-0.85, 2.35, 1.25), 0.01).Box((0.70, 1.1, 1.2), (2.0, 2.15, 1.25), 0.01);
        f.Use(Window).Box((0.78, 1.18, 1.22), (1.92, 2.07, 1.258), 0).Box((-1.6, 1.4, 1.22), (-1.1, 2.1, 1.258), 0);
        f.Use(Concrete).Box((-1.9, -0.1, 1.2), (-0.8, 0.15, 1.7), 0.01);
        foreach (double x in new[] { -2.7, 2.4 }) f.Box((x, -0.4, -1.1), (x + 0.3, 0.12, 1.1), 0.01);
    }

    /// <summary>Upright folds of the long walls, except for the places of door and window.</summary>
    private static void OfficeRibs(Form f)
    {
        const int Count = 27;
        const double Spacing = 0.215;
        const double Width = 0.09;
        if (f.Coarse) return;
        f.BothSides(() =>
        {
            for (int i = 0; i < Count; i++)
            {
                double x = -2.85 + i * Spacing;
                bool isDoor = x is > -1.95 and < -0.75, isWindow = x is > 0.55 and < 2.15;
                if (!isDoor && !isWindow) f.Front(x, x + Width, 0.008, (1.19, 0.32), (1.225, 0.32), (1.225, 2.6), (1.19, 2.6));
            }
        });
    }

    /// <summary>The steel frame at floor, roof and corners, by which a crane lifts the office.</summary>
    private static void OfficeFrame(Form f)
    {
        f.Use(CabGrey).Box((-3.04, 0.12, -1.24), (3.04, 0.28, 1.24), 0.02).Box((-3.04, 2.62, -1.24), (3.04, 2.80, 1.24), 0.02);
        foreach (double x in new[] { -3.04, 2.94 })
            foreach (double z in new[] { -1.24, 1.14 })
                f.Box((x, 0.12, z), (x + 0.1, 2.8, z + 0.1), 0.01);
    }
}
