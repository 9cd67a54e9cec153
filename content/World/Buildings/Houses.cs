/*
 * Builds village houses from a Style, and a church from fixed measures. Build works out half
 * width, half depth, eave height and roof rise once and hands them on, so that walls, gables, roof
 * and chimney meet. Openings places doors and windows, and Houses.Wall cuts them out. Roof leaves
 * fine tiles to Tiles, which writes its vertices itself, while a coarse form gets flat boxes.
 */
using System.Numerics;
using Kr.Content.Modelling;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.TestTrack;

/// <summary>Village buildings of plaster and tiles. The origin is the middle of the ground floor; the front looks along +z.</summary>
public static partial class Houses
{
    private const double Storey = 2.75, Overhang = 0.45;

    /// <param name="Pitch">Of the roof, in degrees.</param>
    public sealed record Style(double Width, double Depth, int Floors, Finish Wall, Finish Roof, Finish Shutters, double Pitch = 42);

    private readonly record struct Opening(double X, double Y, double Width, double Height, bool IsDoor = false);

    public static void Build(Form f, Style style)
    {
        // With a depth of 8, two floors and a pitch of 42, the eave is at 6.05, the rise is 3.60
        // and the ridge at 9.65.
        double w = style.Width / 2, d = style.Depth / 2, eave = style.Floors * Storey + 0.55, rise = d * Math.Tan(double.DegreesToRadians(style.Pitch));
        // Rounding down leaves each front window at least 2.5 m, enough for 1.04 m of opening, its
        // two shutters and their gaps, 2.38 m together. Below 2.5 m of width the front has neither
        // windows nor door.
        int across = (int)(style.Width / 2.5), along = Math.Max(2, (int)(style.Depth / 3.3));
        void Wall(Point corner, double yaw, double length, int windows, bool hasDoor) =>
            f.At(corner, () => Houses.Wall(f, length, eave, Openings(length, windows, style.Floors, hasDoor), style), yaw: yaw);
        // The corner is the wall's left end as seen from outside, for Houses.Wall runs along its
        // own +x and faces +z; a turn of 90 sends these to -z and +x.
        Wall((-w, 0, d), 0, style.Width, across, true);
        Wall((w, 0, -d), 180, style.Width, across, false);
        Wall((w, 0, d), 90, style.Depth, along, false);
        Wall((-w, 0, -d), -90, style.Depth, along, false);
        // Nested so that the turn comes first and the push by w goes along the turned z, out to
        // the gable end.
        foreach (double side in new[] { 90, -90 }) f.At((0, 0, 0), () => f.At((0, 0, w), () => Gable(f, style.Wall, d, eave, rise)), yaw: side);
        Foot(f, w, d);
        Roof(f, style, w, d, eave, rise);
        Chimney(f, w * 0.45, eave + rise);
    }

    private static Opening[] Openings(double length, int count, int floors, bool hasDoor)
    {
        var openings = new List<Opening>();
        for (int floor = 0; floor < floors; floor++)
            for (int i = 0; i < count; i++)
            {
                double x = length * (i + 0.5) / count;
                bool isDoor = hasDoor && floor == 0 && i == count / 2;
                openings.Add(isDoor ? new(x - 0.55, 0.30, 1.10, 2.25, true) : new(x - 0.52, 1.25 + floor * Storey, 1.04, 1.35));
            }
        return [.. openings];
    }

    /// <summary>Stone foot and the steps to the door.</summary>
    private static void Foot(Form f, double w, double d)
    {
        f.Use(Concrete);
        if (f.Coarse) { f.Box((-w - 0.03, -2, -d - 0.03), (w + 0.03, 0.4, d + 0.03), 0); return; }
        // The upper step ends at 0.30, the height at which Openings begins the door.
        f.Box((-w - 0.04, -0.6, -d - 0.04), (w + 0.04, 0.42, d + 0.04), 0.02).Box((-1.0, -0.2, d), (1.0, 0.14, d + 1.0), 0.02)
            .Box((-0.85, 0.1, d), (0.85, 0.30, d + 0.62), 0.02);
    }

    /// <summary>The triangle under the roof with an attic window, facing +z.</summary>
    private static void Gable(Form f, Finish wall, double d, double eave, double rise)
    {
        f.Use(wall).Face(0, false, (-d, eave), (d, eave), (0, eave + rise));
        f.Use(f.Coarse ? Window : WoodWhite).Box((-0.42, eave + 0.5, 0), (0.42, eave + 1.5, 0.05), 0.01);
        if (!f.Coarse) f.Use(Window).Box((-0.34, eave + 0.58, 0.02), (0.34, eave + 1.42, 0.056), 0).Use(WoodWhite).Box((-0.025, eave + 0.5, 0.03), (0.025, eave + 1.5, 0.065), 0);
    }

    private static void Roof(Form f, Style style, double w, double d, double eave, double rise)
    {
        // From ridge to wall top, then on along the slope across the overhang: 5.38 + 0.61 = 5.99
        // for a depth of 8 and a pitch of 42.
        double radians = double.DegreesToRadians(style.Pitch), slope = Math.Sqrt(d * d + rise * rise) + Overhang / Math.Cos(radians);
        // Each half is made hanging straight down from the ridge and then tipped outwards; a pitch
        // of 90 would leave it upright.
        f.BothSides(() => f.At((0, eave + rise + 0.06, 0), () =>
        {
            if (f.Coarse) f.Use(style.Roof).Box((-w - Overhang, -slope, -0.02), (w + Overhang, 0, 0.08), 0);
            else Tiles(f, style.Width + 2 * Overhang, slope, style.Roof);
        }, roll: style.Pitch - 90));
        f.Use(style.Roof).Tube(0.11, 0, (-w - Overhang - 0.04, eave + rise + 0.08, 0), (w + Overhang + 0.04, eave + rise + 0.08, 0));
        if (f.Coarse) return;

        double y = eave - Overhang * Math.Tan(radians), z = d + Overhang;
        f.BothSides(() =>
        {
            f.Use(Galvanised).Tube(0.065, 0, (-w - Overhang, y + 0.02, z + 0.06), (w + Overhang, y + 0.02, z + 0.06))   // gutter and pipe
                .Tube(0.045, 0.1, (w - 0.12, y, z + 0.06), (w - 0.12, y - 0.35, d + 0.08), (w - 0.12, 0.1, d + 0.08));
            f.Use(WoodDark).Box((-w - Overhang, y - 0.08, z - 0.03), (w + Overhang, y + 0.10, z), 0.01);
            foreach (double side in new[] { -1.0, 1.0 })
                f.At((side * (w + Overhang), eave + rise + 0.02, 0), () => f.Box((-0.03, -slope, -0.16), (0.03, 0, 0.02), 0.008), roll: style.Pitch - 90);
        });
    }

    private static void Chimney(Form f, double x, double ridge)
    {
        // At a pitch of 42 the roof has dropped 0.95 at the far side, z = -1.05, so a foot 1.3
        // below the ridge stays hidden. A much steeper roof needs a deeper one.
        f.Use(BrickRed).Box((x - 0.35, ridge - 1.3, -1.05), (x + 0.35, ridge + 0.75, -0.45), 0.015);
        f.Use(Concrete).Box((x - 0.41, ridge + 0.72, -1.11), (x + 0.41, ridge + 0.82, -0.39), 0.01);
        if (!f.Coarse) f.Use(RoofRed).Cylinder((x, ridge + 0.8, -0.75), (x, ridge + 1.15, -0.75), 0.11, 12);
    }

    /// <summary>Rows of curved tiles that hang down from the ridge (y = 0) in the plane x, y, facing +z.</summary>
    private static void Tiles(Form f, double width, double length, Finish tiles)
    {
        const double Pitch = 0.30, Row = 0.36;
        // Four steps make one wave, and whole waves are stretched to fit: 10.9 m gives 36 waves of
        // 0.303 m.
        int steps = (int)(width / Pitch) * 4, rows = (int)Math.Ceiling(length / Row);
        var random = new Random(3);
        f.Use(WoodDark).Box((-width / 2, -length, -0.06), (width / 2, 0, -0.015), 0);
        for (int r = 0; r < rows; r++)
        {
            float top = (float)(-r * length / rows), low = (float)(-(r + 1) * length / rows - 0.03);
            // The quads count from here, four vertices a column, so nothing else may add vertices
            // to f until the row is done.
            int first = f.Vertices.Count;
            for (int i = 0; i <= steps; i++)
            {
                if (i % 4 == 0) f.Use(tiles.Lighter(random.Next(-14, 15)));
                var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
                float x = (float)(-width / 2 + width * i / steps), wave = 0.028f * cos;
                var normal = new Vector3(0.028f * sin * (float)(Math.Tau / Pitch) * 0.7f, -0.06f, 1);
                f.Add(new(x, top, wave), normal);
                f.Add(new(x, low, wave + 0.035f), normal);
                // The lower edge is repeated, since the lip needs a normal that points down.
                f.Add(new(x, low, wave + 0.035f), -Vector3.UnitY, 0, 0.3f);
                f.Add(new(x, low, wave - 0.01f), -Vector3.UnitY, 0, 0.3f);
            }
            for (int i = 0; i < steps; i++)
            {
                int a = first + 4 * i;
                f.Quad(a, a + 1, a + 5, a + 4);
                f.Quad(a + 2, a + 3, a + 7, a + 6);
            }
        }
    }

    /// <summary>A plain village church; its spire marks the village from far away.</summary>
    public static void Church(Form f)
    {
        f.Use(PlasterWhite).Box((-8, -2, -4.5), (9, 7, 4.5), 0.03).Front(-8, 9, 0.03, (-4.5, 6.9), (4.5, 6.9), (0, 12));
        // The angle follows from the gable, 5.1 m of rise over 4.5 m, whose slope is 6.8 m long;
        // 7.3 leaves half a metre of overhang.
        f.Use(RoofSlate).BothSides(() => f.At((0.5, 12.15, 0), () => f.Box((-8.9, -7.3, -0.02), (8.9, 0, 0.12), 0.02), roll: 48.6 - 90));
        f.Use(PlasterWhite).Box((-12.4, -2, -2.4), (-7.6, 17.5, 2.4), 0.04).Use(Concrete).Box((-12.6, 17.4, -2.6), (-7.4, 17.8, 2.6), 0.03);
        // The tip is at 17.7 + 14 = 31.7, so the pole of the cross, from 31.5, starts inside it.
        f.Use(RoofSlate).Lathe((-10, 17.7, 0), (-10, 32, 0), 8, (0, 3.3), (1.6, 2.3), (13.6, 0.05), (14, 0));
        f.Use(Chrome).Tube(0.06, 0, (-10, 31.5, 0), (-10, 33.6, 0)).Tube(0.05, 0, (-10, 33, -0.5), (-10, 33, 0.5)).Use(Window);
        foreach (double x in new[] { -5.5, -1.5, 2.5, 6.5 }) f.BothSides(() => f.Box((x - 0.6, 2.2, 4.4), (x + 0.6, 5.6, 4.53), 0.02));
        foreach (double z in new[] { -2.42, 2.42 }) f.Box((-10.6, 13.6, z - 0.03), (-9.4, 16.2, z + 0.03), 0.02);
        foreach (double x in new[] { -12.42, -7.58 }) f.Box((x - 0.03, 13.6, -0.6), (x + 0.03, 16.2, 0.6), 0.02);
    }
}
