using Kr.Content.World.Finishing;
using Kr.VisualFx;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// The old halls that the company leases, one in each town. Their gables look at the street, their gates stand open, and what goes on
/// inside goes on before them as well.
/// </summary>
internal static class CompanyHalls
{
    public const double Half = 5.6, Deep = 4.3;

    private const double Eaves = 4.4, Ridge = 7.6, Thick = 0.35;

    /// <summary>Metres by which a hall stands back from the middle of its place, for its forecourt.</summary>
    public const double Back = 1.3;

    /// <summary>Metres from the gate to the street.</summary>
    private const double Court = 6.8;

    /// <summary>Metres from the middle of the engine house to each of its tracks.</summary>
    private const double EnginesAside = 2.45;

    /// <summary>In a company's yard: between the fences on both sides, from the street to the gable.</summary>
    public static Plot Forecourt => new(-44.4f, -1, -31.6f, 6.2f);

    /// <summary>Where barrels were made until ships no longer wanted any. Now bathers do.</summary>
    public static void Cooperage(Form f) => f.At((0, 0, -Back), () =>
    {
        const double Gate = 2.1, Spring = 1.9;
        Shell(f, BrickOld, TileSlate, Gate, Spring, 0);
        Sign(f, CraneBlue, "COOPER'S WHARF", 4.5);
        BarrelHead(f);
        foreach (int side in new[] { -1, 1 })
            f.Within(Matrix4x4.CreateScale(side, 1, 1), () =>
                f.At((Gate + 0.08, 0, Deep + 0.12), () => Leaf(f, CraneBlue.On(SurfaceKind.Wood), Gate, Spring), yaw: -24));
        f.At((0, 0, Thick - Deep + 0.03), () => YardThings.ToolWall(f));
        BarrelWork.Inside(f);
        f.At((0, 0, Deep), () => BarrelWork.Before(f));
    });

    /// <summary>Where the last steam engine dreams on, and a little one takes children along.</summary>
    public static void EngineHouse(Form f) => f.At((0, 0, -Back), () =>
    {
        const double Gate = 1.85, Spring = 2.5, Aside = EnginesAside;
        Shell(f, BrickRed, TileSlate, Gate, Spring, Aside);
        Sign(f, ShopGreen, "THE ENGINE SHED", 4.75);
        f.Use(SignGold).Lathe((0, 6.35, Deep), (0, 6.35, 9), 24, (0, 0.42), (0.08, 0.42), (0.08, 0.56), (0, 0.56)).Use(WindowInUse)
            .Cylinder((0, 6.35, Deep), (0, 6.35, Deep + 0.03), 0.43, 24, 0).Use(FrameWhite)
            .Beam((-0.42, 6.35, Deep + 0.04), (0.42, 6.35, Deep + 0.04), 0.05).Beam((0, 5.93, Deep + 0.04), (0, 6.77, Deep + 0.04), 0.05);
        f.At((Aside, 2.3, Thick - Deep + 0.03), () => Boards.OnWall(f, ShopRed, KobbinCream, "MIND THE DREAMS", 3.6, 0.62));
        f.At((4.4, 0, -0.6), () => YardThings.Drums(f), yaw: 90);
        foreach (double x in new[] { 0.9, 4.1 }) f.At((x, 0, 0.9 - Deep), () => Locker(f));
        f.At((-Aside, 0, 0), () => SteamRides.BigEngine(f)).At((Aside + 0.25, 0, Deep), () => SteamRides.LittleTrain(f));
        f.At((Aside, 0, -3.2), () => YardThings.Workbench(f));
        Staff.Put(f, static people => people.At((Aside + 0.5, 0.03, -2.3), () => Figures.Labourer(people, 5), yaw: 176));
        f.At((0, 0, Deep), () => SteamRides.Guests(f));
    });

    private static readonly Vector3 gateway = new(0, 0, (float)(Deep - Back));

    /// <summary>What shines in a hall and before it day and night: the coopers' fire lights whoever stands round it.</summary>
    public static (Vector3 At, Color Color)[] LightsOf(string building) =>
        building == "Cooperage" ? [(gateway + BarrelWork.Hearth + new Vector3(0, 0.6f, 0.3f), new(2, 0.75f, 0.18f))] : [];

    /// <summary>What burns and steams in a hall and before it, and which way it rises. Other buildings have none of it.</summary>
    public static (ParticleType Type, Vector3 From, Vector3 Towards)[] EffectsOf(string building)
    {
        Vector3 up = Vector3.UnitY, pastTheSign = new(-0.9f, 1, 0.4f);
        return building switch
        {
            "Cooperage" =>
            [
                (ParticleType.LittleSteam, gateway + BarrelWork.Bath, up), (ParticleType.Fire, gateway + BarrelWork.Hearth, up),
                (ParticleType.Sparks, gateway + BarrelWork.Hearth, up),
            ],
            "EngineHouse" =>
            [
                (ParticleType.EngineSteam, SteamRides.BigSteam - new Vector3((float)EnginesAside, 0, (float)Back), pastTheSign),
                (ParticleType.LittleSteam, SteamRides.LittleSteam + gateway + new Vector3((float)EnginesAside + 0.25f, 0, 0), up),
            ],
            _ => [],
        };
    }

    private static void Locker(Form f)
    {
        f.Use(CraneBlue).SolidBlock((-0.45, 0, -0.25), (0.45, 1.9, 0.25)).Use(CraneBlue.Lighter(-30));
        foreach (double x in new[] { -0.43, 0.01 }) f.Box((x, 0.08, 0.25), (x + 0.42, 1.86, 0.27), 0.005);
    }

    /// <summary>Four walls, a roof, lamps, and the forecourt.</summary>
    /// <param name="gate">Half of a gate's width, which is also the height of its arch.</param>
    /// <param name="spring">Where the arch begins.</param>
    /// <param name="aside">Metres from the middle to each of two gates; without it there is one.</param>
    private static void Shell(Form f, Finish wall, Finish cover, double gate, double spring, double aside)
    {
        double[] gates = aside > 0 ? [-aside, aside] : [0];
        Flat[] gable = [(Half, 0), (Half, Eaves), (0, Ridge), (-Half, Eaves), (-Half, 0)];
        Flat[] front = [.. gates.SelectMany(middle => Opening(middle, gate, spring)), .. gable];
        f.Use(wall).Side(Deep - Thick, Deep, 0, front).Side(-Deep, Thick - Deep, 0, gable)
            .SolidBlock((-Half, 0, Thick - Deep), (Thick - Half, Eaves, Deep - Thick))
            .SolidBlock((Half - Thick, 0, Thick - Deep), (Half, Eaves, Deep - Thick)).Solid((-Half, 0, -Deep), (Half, Eaves, Thick - Deep));
        double from = -Half;
        foreach (double middle in gates)
        {
            f.Solid((from, 0, Deep - Thick), (middle - gate, Eaves, Deep));
            from = middle + gate;
            Arch(f, middle, gate, spring);
            f.At((middle, Eaves + 0.1, 0), () => Lights.Hanging(f, 0.7));
        }
        f.Solid((from, 0, Deep - Thick), (Half, Eaves, Deep));
        Room(f);
        Roof(f, cover);
        f.Use(Clinker).Block((-Half, -0.2, Deep), (Half, 0.03, Deep + Court)).Use(Kerb);
        foreach (int side in new[] { -1, 1 })
            f.Block((side * Half, -0.2, Deep), (side * (Half + 0.14), 0.05, Deep + Court));
    }

    /// <summary>From its left foot over the arch to the right one.</summary>
    private static Flat[] Opening(double middle, double half, double spring) =>
        [(middle - half, 0), .. Contour.Arc(middle, spring, half, 180, 0, 14), (middle + half, 0)];

    /// <summary>Light stone round a gate.</summary>
    private static void Arch(Form f, double middle, double half, double spring)
    {
        const double Wide = 0.28, Proud = 0.07;
        f.Use(Sandstone.Lighter(16)).Side(Deep, Deep + Proud, 0, [.. Contour.Arc(middle, spring, half + Wide, 0, 180, 14),
            .. Contour.Arc(middle, spring, half, 180, 0, 14)]);
        foreach (int side in new[] { -1, 1 })
            f.Block((middle + side * half, 0, Deep), (middle + side * (half + Wide), spring, Deep + Proud));
        f.Box((middle - 0.2, spring + half - 0.04, Deep), (middle + 0.2, spring + half + 0.46, Deep + 0.13), 0.02);
    }

    /// <summary>Whitewashed, with a floor of bricks.</summary>
    private static void Room(Form f)
    {
        const double In = Half - Thick - 0.01, Wall = Thick - Deep + 0.01;
        Finish paint = Lights.Through(PlasterIvory) with { Glow = 0.08f };
        f.Use(Clinker.Lighter(-34)).Block((-Half, -0.2, -Deep), (Half, 0.03, Deep)).Use(paint)
            .Side(Wall, Wall + 0.01, 0, (-In, 0), (In, 0), (In, Eaves), (0, Ridge - 0.2), (-In, Eaves))
            .Pane((-In, 0, Deep - Thick), (-In, 0, Wall), (-In, Eaves, Wall), (-In, Eaves, Deep - Thick))
            .Pane((In, 0, Wall), (In, 0, Deep - Thick), (In, Eaves, Deep - Thick), (In, Eaves, Wall));
        const double Dado = 1.3;
        f.Use(Lights.Through(ShopGreen) with { Glow = 0.1f }).Sheet(-In, 0, In, Dado, Wall + 0.02)
            .Pane((0.01 - In, 0, Deep - Thick), (0.01 - In, 0, Wall), (0.01 - In, Dado, Wall), (0.01 - In, Dado, Deep - Thick))
            .Pane((In - 0.01, 0, Wall), (In - 0.01, 0, Deep - Thick), (In - 0.01, Dado, Deep - Thick), (In - 0.01, Dado, Wall));
        f.Use(WoodDark);
        foreach (double z in new[] { -2.4, 0, 2.4 }) f.Beam((-Half + Thick, Eaves, z), (Half - Thick, Eaves, z), 0.2, 0.26);
    }

    /// <summary>With bulbs along the edges of its gable.</summary>
    private static void Roof(Form f, Finish cover)
    {
        const double Over = 0.4, Fall = (Ridge - Eaves) / Half, Skin = 0.14;
        foreach (int side in new[] { -1, 1 })
        {
            double x = side * (Half + Over), y = Eaves - Over * Fall;
            Flat[] slope = side > 0 ? [(x, y), (x, y + Skin), (0, Ridge + Skin), (0, Ridge)]
                : [(0, Ridge), (0, Ridge + Skin), (x, y + Skin), (x, y)];
            f.Use(cover).Side(-Deep - Over, Deep + Over, 0, slope).Use(FrameWhite)
                .Beam((0, Ridge, Deep + Over + 0.02), (x, y, Deep + Over + 0.02), 0.06, 0.3);
            Lights.Festoon(f, (0, Ridge - 0.16, Deep + Over + 0.06), (x, y - 0.16, Deep + Over + 0.06), sag: 0);
        }
        f.Use(cover.Lighter(-12)).Box((-0.16, Ridge + 0.04, -Deep - Over), (0.16, Ridge + 0.24, Deep + Over), 0.04);
    }

    private static void Sign(Form f, Finish board, string words, double low)
    {
        const double Wide = 3.3, High = 0.72;
        f.At((0, low, Deep + 0.14), () =>
        {
            f.Use(board.On(SurfaceKind.Wood)).Box((-Wide, 0, 0), (Wide, High, 0.08), 0.015).Use(SignGold)
                .Words(words, (0, High / 2, 0.1), 0.46, 2 * Wide - 0.5);
            foreach (double x in new[] { -2, 2 }) f.At((x, High + 0.05, -0.1), () => Lights.OnWall(f));
        });
    }

    /// <summary>One half of a gate, which fills half of its arch. It hangs at the origin and reaches along +x.</summary>
    private static void Leaf(Form f, Finish paint, double wide, double spring)
    {
        const double Low = 0.06, Frame = 0.14, Face = 0.06;
        f.Use(paint).Side(0, Face, 0, [(0, Low), (wide, Low), .. Contour.Arc(wide, spring, wide, 90, 180, 10)]).Use(FrameWhite)
            .Side(Face, Face + 0.03, 0, [.. Contour.Arc(wide, spring, wide, 90, 180, 10),
                .. Contour.Arc(wide, spring, wide - Frame, 180, 90, 10)]);
        foreach (double x in new[] { 0, wide - Frame })
            f.Block((x, Low, Face), (x + Frame, x > 0 ? spring + wide - Frame : spring, Face + 0.03));
        foreach (double y in new[] { Low, spring - Frame }) f.Block((0, y, Face), (wide, y + Frame, Face + 0.03));
        f.Beam((0.1, 0.2, Face + 0.01), (wide - 0.1, spring - 0.14, Face + 0.01), 0.03, 0.13);
        foreach (double y in new[] { Low + Frame / 2, spring - Frame / 2 }) f.At((0, y, Face + 0.03), () => Hinge(f));
    }

    /// <summary>A strap of forged iron with a tip like a spear's, nailed onto the frame of a gate, which turns about x = 0.</summary>
    private static void Hinge(Form f)
    {
        const double Long = 0.8, Thick = 0.012;
        f.Use(FrameDark).Side(0, Thick, 0, (0, -0.035), (Long - 0.16, -0.02), (Long - 0.1, -0.05), (Long, 0), (Long - 0.1, 0.05),
            (Long - 0.16, 0.02), (0, 0.035)).Cylinder((-0.02, -0.08, -0.02), (-0.02, 0.08, -0.02), 0.035, 8, 0).Use(BareSteel);
        for (double x = 0.1; x < Long - 0.1; x += 0.18) f.Cylinder((x, 0, Thick), (x, 0, Thick + 0.008), 0.014, 6, 0);
    }

    /// <summary>The head of a barrel, as coopers hang it out.</summary>
    private static void BarrelHead(Form f) => f.At((0, 5.85, Deep), () =>
    {
        const double Radius = 0.36;
        for (int i = 0; i < 5; i++)
        {
            double x = (i - 2) * 0.14, high = Math.Sqrt(Radius * Radius - x * x * 0.8) - 0.02;
            f.Use(Larch.Lighter(i % 2 * 14 - 8)).Block((x - 0.068, -high, 0), (x + 0.068, high, 0.06));
        }
        f.Use(BareSteel).Lathe((0, 0, 0), (0, 0, 9), 24, (0, Radius), (0, Radius + 0.04), (0.1, Radius + 0.04), (0.1, Radius));
    });
}
