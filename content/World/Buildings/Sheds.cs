using Kr.Content.Modelling;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.TestTrack;

/// <summary>Buildings of a building yard. The origin is the middle of the floor; the front looks along +z.</summary>
public static class Sheds
{
    /// <summary>A workshop hall of steel sheet with roller doors; `bays` of 6 m.</summary>
    public static void Hall(Form f, int bays, double depth, double eave, Finish wall, Finish trim, string sign)
    {
        double w = bays * 3.0, d = depth / 2, ridge = eave + depth * 0.10;
        f.Use(Concrete).Box((-w - 0.2, -0.8, -d - 0.2), (w + 0.2, 0.06, d + 0.2), 0.02);
        f.Use(wall).Front(-w, w, 0.02, (-d, 0), (d, 0), (d, eave), (0, ridge), (-d, eave));
        // Roof sheets lie over the walls and stand out a little.
        f.BothSides(() =>
        {
            f.Use(SheetGrey).Front(-w - 0.35, w + 0.35, 0.01, (0, ridge + 0.02), (d + 0.5, eave - 0.08), (d + 0.5, eave + 0.02), (0, ridge + 0.14));
            if (f.Coarse) return;
            f.Use(SheetGrey);
            for (double x = -w - 0.3; x < w + 0.3; x += 0.5) f.Front(x, x + 0.05, 0, (0, ridge + 0.13), (d + 0.5, eave + 0.01), (d + 0.5, eave + 0.05), (0, ridge + 0.17));
            f.Use(Galvanised).Tube(0.08, 0, (-w - 0.33, eave - 0.06, d + 0.56), (w + 0.33, eave - 0.06, d + 0.56)).Tube(0.05, 0.1, (w - 0.2, eave - 0.1, d + 0.54), (w - 0.2, eave - 0.5, d + 0.1), (w - 0.2, 0.1, d + 0.1));
        });
        Ribs(f, w, d, eave, wall);
        f.Use(trim).BothSides(() => f.Box((-w - 0.06, eave - 0.30, d), (w + 0.06, eave + 0.02, d + 0.07), 0.01));
        foreach (double x in new[] { -w - 0.06, w - 0.06 }) foreach (double z in new[] { -d - 0.06, d - 0.06 }) f.Box((x, 0, z), (x + 0.12, eave, z + 0.12), 0.01);
        for (int i = 0; i < bays; i++)
        {
            double x = -w + 3 + i * 6;
            if (i == bays - 1) SmallDoorAndWindows(f, x, d, trim);
            else RollerDoor(f, x, d, Math.Min(5.0, eave - 0.9), trim);
        }
        f.Use(BrennarWhite).Box((-w + 3.4, eave - 0.90, d + 0.02), (-w + 8.6, eave - 0.36, d + 0.08), 0.01);
        f.Use(trim).At((-w + 6, eave - 0.80, d + 0.084), () => f.Letters(sign, 0.34, centred: true));
        if (!f.Coarse) f.Use(Window).BothSides(() => { for (int i = 0; i < bays; i++) f.Front(-w + i * 6 + 2.21, -w + i * 6 + 3.8, 0, (1.2, ridge - 0.16), (d - 1.4, eave + 0.34), (d - 1.4, eave + 0.40), (1.2, ridge - 0.10)); });
    }

    /// <summary>Upright folds of the wall sheets.</summary>
    private static void Ribs(Form f, double w, double d, double eave, Finish wall)
    {
        if (f.Coarse) return;
        f.Use(wall.Lighter(-6));
        f.BothSides(() => { for (double x = -w + 0.2; x < w - 0.1; x += 0.35) f.Box((x, 0.06, d), (x + 0.09, eave - 0.3, d + 0.03), 0); });
        foreach (double x in new[] { -w - 0.03, w }) for (double z = -d + 0.2; z < d - 0.1; z += 0.35) f.Box((x, 0.06, z), (x + 0.03, eave, z + 0.09), 0);
    }

    private static void RollerDoor(Form f, double x, double z, double height, Finish trim)
    {
        f.Use(trim).Box((x - 2.25, 0, z + 0.02), (x + 2.25, height + 0.15, z + 0.09), 0.01);
        f.Use(SheetGrey.Lighter(14)).Box((x - 2.1, 0.02, z + 0.03), (x + 2.1, height, z + 0.10), 0.004);
        for (double y = 0.3; y < height && !f.Coarse; y += 0.3) f.Box((x - 2.1, y, z + 0.09), (x + 2.1, y + 0.02, z + 0.115), 0);
        f.Use(Window).Box((x - 1.5, 1.51, z + 0.09), (x + 1.5, 1.78, z + 0.112), 0);
        foreach (double side in new[] { -2.45, 2.45 }) f.Use(OstrinYellow).Cylinder((x + side, 0, z + 0.5), (x + side, 1.0, z + 0.5), 0.08, 12, 0.02);   // guard posts
        f.WorkLamp((x, height + 0.34, z + 0.24), 0.26, yaw: -90, pitch: -40);
    }

    private static void SmallDoorAndWindows(Form f, double x, double z, Finish trim)
    {
        f.Use(trim).Box((x - 2.2, 0, z + 0.02), (x - 1.1, 2.2, z + 0.08), 0.01).Use(Chrome).Box((x - 1.25, 1.0, z + 0.07), (x - 1.18, 1.12, z + 0.13), 0.01);
        foreach (double at in new[] { -0.5, 1.1 })
            f.Use(trim).Box((x + at, 1.0, z + 0.02), (x + at + 1.3, 2.2, z + 0.07), 0.01).Use(Window).Box((x + at + 0.08, 1.08, z + 0.05), (x + at + 1.22, 2.12, z + 0.078), 0);
    }

    /// <summary>An open shelter on steel posts for sand, pipes and machines; open towards +z.</summary>
    public static void Shelter(Form f, int bays, double depth, double height, Finish roof)
    {
        double w = bays * 2.5, d = depth / 2;
        for (int i = 0; i <= bays; i++)
        {
            double x = -w + i * 5;
            f.Use(Galvanised).Box((x - 0.09, -0.3, d - 0.3), (x + 0.09, height, d - 0.12), 0.008).Box((x - 0.09, -0.3, -d + 0.06), (x + 0.09, height - 0.6, -d + 0.24), 0.008);
            f.Front(x - 0.08, x + 0.08, 0.01, (-d - 0.2, height - 0.72), (d + 0.5, height + 0.02), (d + 0.5, height + 0.22), (-d - 0.2, height - 0.46));
        }
        f.Use(roof).Front(-w - 0.4, w + 0.4, 0.01, (-d - 0.4, height - 0.52), (d + 0.8, height + 0.27), (d + 0.8, height + 0.33), (-d - 0.4, height - 0.46));
        f.Use(Concrete);
        for (int i = 0; i <= bays; i++) f.Box((-w + i * 5 - 0.2, -0.4, -d + 0.24), (-w + i * 5 + 0.2, 1.8, d - 0.6), 0.02);   // walls between the heaps
        f.Box((-w - 0.2, -0.4, -d - 0.1), (w + 0.2, 1.8, -d + 0.3), 0.02);
    }

    /// <summary>A site office of steel sheet, 6 m long.</summary>
    public static void Office(Form f, Finish paint)
    {
        f.Use(paint).Box((-3, 0.15, -1.2), (3, 2.75, 1.2), 0.03);
        f.BothSides(() =>
        {
            for (int i = 0; i < 27 && !f.Coarse; i++)
            {
                double x = -2.85 + i * 0.215;
                if (x is > -1.95 and < -0.75 or > 0.55 and < 2.15) continue;
                f.Front(x, x + 0.09, 0.008, (1.19, 0.32), (1.225, 0.32), (1.225, 2.6), (1.19, 2.6));
            }
        });
        f.Use(CabGrey).Box((-3.04, 0.12, -1.24), (3.04, 0.28, 1.24), 0.02).Box((-3.04, 2.62, -1.24), (3.04, 2.80, 1.24), 0.02);
        foreach (double x in new[] { -3.04, 2.94 }) foreach (double z in new[] { -1.24, 1.14 }) f.Box((x, 0.12, z), (x + 0.1, 2.8, z + 0.1), 0.01);
        f.Use(BrennarWhite).Box((-1.85, 0.3, 1.2), (-0.85, 2.35, 1.25), 0.01).Box((0.70, 1.1, 1.2), (2.0, 2.15, 1.25), 0.01);
        f.Use(Window).Box((0.78, 1.18, 1.22), (1.92, 2.07, 1.258), 0).Box((-1.6, 1.4, 1.22), (-1.1, 2.1, 1.258), 0);
        f.Use(Concrete).Box((-1.9, -0.1, 1.2), (-0.8, 0.15, 1.7), 0.01);
        foreach (double x in new[] { -2.7, 2.4 }) f.Box((x, -0.4, -1.1), (x + 0.3, 0.12, 1.1), 0.01);
    }
}
