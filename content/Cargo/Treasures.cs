using Kr.Content.Cargo;
using Kr.Content.Modelling;
using Kr.Content.World.Traffic;
using Kr.Engine;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Treasures>]

namespace Kr.Content.Cargo;

/// <summary>Things that exist once, each in a mission of its own.</summary>
public sealed partial class Treasures : CargoFamily
{
    private static readonly Finish postYellow = SignGold.On(SurfaceKind.Paint) with { Glow = 0 };

    public override Good[] Kinds { get; } =
    [
        new("Cargo_PostVan", 1.8, 1.9, 4.2, PostVan) { Rank = Rank2, Tonnes = 1.3f, Sound = SoundMaterial.Metal },
        new("Cargo_Piano", 1.5, 1, 2.2, Piano) { Tonnes = 0.5f },
        new("Cargo_Giraffe", 2, 6, 3.6, Giraffe) { Rank = Rank4, Tonnes = 1.8f, IsUpright = true },
        new("Cargo_Tram", 2.3, 3.3, 10, Tram) { Rank = Rank4, Tonnes = 13, Sound = SoundMaterial.Metal },
        new(Goods.Crown, 3.5, 3.5, 3.5, SteelCrown) { Rank = Rank3, Tonnes = 3, Sound = SoundMaterial.Metal },
    ];

    /// <summary>Long buried: mud covers it up to the windows.</summary>
    private static void PostVan(Form f, Good g)
    {
        Car van = Car.Van;
        double scale = g.Length / 5.46;
        Form body = new Form(f.Coarse).Soiled(0.9);
        van.Parked(body, postYellow);
        f.Within(System.Numerics.Matrix4x4.CreateScale((float)scale, (float)(g.Height / 2.4), (float)(g.Width / 2.3)), () => f.Copy(body));
        if (f.Coarse) return;
        f.Use(Wine.On(SurfaceKind.Paint));
        foreach (double side in new[] { 0, 180 }) f.At((-0.7, 0, 0), () => f.Words("POST", (0, 1.25, 0.79), 0.34), yaw: side);
    }

    /// <summary>A grand piano with its lid closed; the keys look along -x.</summary>
    private static void Piano(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        Finish black = CarBlack;
        // From the keys along the straight side to the tail, and back along the curved one.
        Flat[] outline =
        [
            (0.28 - length, -width), (0.7 * length, -width), (0.92 * length, 0.12 - width), (length, 0.35 - width),
            (0.94 * length, 0.62 - width), (0.6 * length, 0.78 - width), (0.25 * length, 0.92 - width), (-0.1 * length, 0.85 * width),
            (-0.3 * length, width), (0.28 - length, width),
        ];
        f.Use(black).Top(0.62, 0.94, 0, outline);
        f.Use(black.Lighter(8)).Top(0.95, g.Height - 0.01, 0, outline);
        f.Use(black).Block((-length, 0.62, -width), (0.3 - length, 0.72, width));
        f.BothSides(() => f.Block((-length, 0.72, width - 0.07), (0.3 - length, 0.86, width)));
        f.Use(FrameWhite).Block((0.04 - length, 0.72, 0.08 - width), (0.2 - length, 0.745, width - 0.08));
        foreach (var (x, z) in new[] { (0.35 - length, 0.2 - width), (0.35 - length, width - 0.2), (0.72 * length, 0.4 - width) })
        {
            f.Use(black).Cone((x, 0.06, z), (x, 0.62, z), 0.05, 0.08, 8);
            f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 }).Cylinder((x, 0, z - 0.02), (x, 0.07, z - 0.02), 0.035, 8);
        }
        if (f.Coarse) return;
        f.Use(CarBlack);
        for (int i = 0; i < 36; i++)
            if (i % 7 is not (2 or 6))
                f.Block((0.1 - length, 0.745, 0.115 - width + i * 0.0363), (0.2 - length, 0.757, 0.13 - width + i * 0.0363));
        f.Use(black).Beam((0.42 - length, 0.62, 0), (0.38 - length, 0.16, 0), 0.05)
            .Block((0.26 - length, 0.1, -0.14), (0.42 - length, 0.17, 0.14));
        f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 });
        foreach (double z in new[] { -0.08, 0, 0.08 }) f.Block((0.16 - length, 0.1, z - 0.018), (0.26 - length, 0.115, z + 0.018));
    }

    private static void SteelCrown(Form f, Good g) => f.Around(Form.Oblong(g.Length - 0.2, g.Width - 0.2), (length, _) =>
    {
        f.Use(FrameSilver).Beam((0, 0.1, 0), (length, 0.1, 0), 0.2).Beam((0, 0, 0), (0, g.Height, 0), 0.16);
        f.Use(SignGold).Beam((0, g.Height - 0.1, 0), (length / 2, 0.2, 0), 0.14)
            .Beam((length, g.Height - 0.1, 0), (length / 2, 0.2, 0), 0.14);
    });
}
