/*
 * Draws plant as boxes with details laid on their faces. Each shape first builds the body that a
 * coarse form keeps, and then adds doors, blades and slats for a fine one. Those parts stand out a
 * little from a body that is itself drawn in from the good's size, so that they stay inside its
 * box. Louvres serves the generator and the air plant, which call it within BothSides to get it on
 * both long sides.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Equipment>]

namespace Kr.Content.Cargo;

/// <summary>Plant in boxes.</summary>
public sealed class Equipment : CargoFamily
{
    public override Good[] Kinds { get; } =
    [
        new("MobileToilet_01", 1.1, 2.3, 1.1, Toilet) { Price = 900, Tonnes = 0.1f, Sound = SoundMaterial.Plastic },
        new("LargeGenerator", 1.1, 1.6, 2.5, Generator) { Price = 7000, Tonnes = 1.4f, Sound = SoundMaterial.Metal },
        new("Cargo_ACUnit", 2.2, 2, 3.6, AirPlant)
        {
            Price = 14000, Stage = EVO3, Rank = Rank4, Tonnes = 4.8f, Sound = SoundMaterial.Metal,
        },
    ];

    /// <summary>Its door looks along +x.</summary>
    private static void Toilet(Form f, Good g)
    {
        // One half measure serves x and z, so width and length must be equal, as in its row.
        double half = g.Width / 2;
        f.Use(Plastic).Block((-half, 0, -half), (half, 0.12, half));
        f.Use(SundrelBlue.On(Engine.SurfaceKind.Plastic)).Box((0.04 - half, 0.12, 0.04 - half), (half - 0.04, 2.08, half - 0.04), 0.05);
        f.Use(FrameWhite).Box((-half, 2.08, -half), (half, g.Height - 0.05, half), 0.08);
        f.Cylinder((0.15 - half, 2.1, 0.15 - half), (0.15 - half, g.Height, 0.15 - half), 0.05, 8);
        if (f.Coarse) return;
        // The body's wall is at half - 0.04: the door stands out 0.025, the sign a little farther,
        // and the handle ends at half, the edge of the good.
        f.Use(SundrelBlue.On(Engine.SurfaceKind.Plastic).Lighter(20)).Box((half - 0.05, 0.18, -0.4), (half - 0.015, 1.98, 0.4), 0.012);
        f.Use(FrameWhite).Box((half - 0.03, 1.55, -0.25), (half - 0.008, 1.8, 0.25), 0.006);
        f.Use(Plastic).Box((half - 0.03, 0.95, 0.28), (half, 1.12, 0.35), 0.008);
        f.BothSides(() =>
        {
            foreach (double x in new[] { -0.3, 0, 0.3 })
                f.Use(SundrelBlue.On(Engine.SurfaceKind.Plastic).Lighter(-12))
                    .Box((x - 0.05, 0.2, half - 0.05), (x + 0.05, 1.95, half - 0.015), 0.01);
        });
    }

    /// <summary>A silenced set on skids, with an eye to lift it by.</summary>
    private static void Generator(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        double top = g.Height - 0.1;
        f.BothSides(() => f.Use(OstrinBlack).Block((-length, 0, width - 0.14), (length, 0.14, width - 0.02)));
        f.Use(OstrinBlack).Block((0.02 - length, 0.14, 0.02 - width), (length - 0.02, 0.3, width - 0.02));
        f.Use(OstrinYellow).Box((0.03 - length, 0.3, 0.03 - width), (length - 0.03, top, width - 0.03), 0.04);
        f.Use(WornSteel).Cylinder((length - 0.4, top, 0.25), (length - 0.4, g.Height, 0.25), 0.05, 10);
        if (f.Coarse) return;
        f.Use(OstrinBlack).Tube(0.02, 0.04, (-0.12, top, 0), (-0.1, g.Height - 0.02, 0), (0.1, g.Height - 0.02, 0), (0.12, top, 0));
        f.BothSides(() =>
        {
            // The slats run from -0.85 to -0.15 and from 0 to 0.7, which leaves the hatch its
            // place from 0.8 on.
            foreach (double x in new[] { -0.85, 0 }) Louvres(f, x, x + 0.7, 0.45, 1.25, width - 0.03);
            f.Use(OstrinBlack).Box((0.8, 0.75, width - 0.035), (1.12, 1.2, width - 0.01), 0.01);
        });
        f.Use(OstrinBlack).Block((-length + 0.02, 0.5, -0.35), (-length + 0.05, 1.2, 0.35));
    }

    private static void AirPlant(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        double top = g.Height - 0.14;
        f.BothSides(() => f.Use(Galvanised).Block((-length, 0, width - 0.16), (length, 0.16, width)));
        f.Use(CarSilver.Lighter(24).On(SurfaceKind.Paint))
            .Box((0.02 - length, 0.16, 0.02 - width), (length - 0.02, top, width - 0.02), 0.02);
        for (int i = 0; i < 2; i++)
        {
            // The fans stand at -0.85 and 0.85; with a radius of 0.76 they keep 0.18 between them.
            Point foot = (i * 1.7 - 0.85, top, 0);
            // The cowl's profile climbs 0.14 to the good's height and comes down inside to a floor
            // at 0.02, which lies under the blades at 0.06.
            f.Use(CabGrey).Lathe(foot, (foot.X, g.Height, 0), 24, (0, 0.76), (0.14, 0.72), (0.14, 0.66), (0.02, 0.66), (0.02, 0));
            if (f.Coarse) continue;
            f.Use(BareSteel);
            for (int blade = 0; blade < 5; blade++)
                f.At((foot.X, top + 0.06, 0), () => f.Block((0.08, 0, -0.09), (0.62, 0.012, 0.09)), yaw: blade * 72, roll: 0);
            f.Cylinder((foot.X, top, 0), (foot.X, top + 0.09, 0), 0.12, 12);
        }
        if (f.Coarse) return;
        f.BothSides(() =>
        {
            // Three fields 1 m wide, 0.15 apart: the first starts at -1.68 and the last ends at
            // 1.62.
            for (int i = 0; i < 3; i++) Louvres(f, i * 1.15 - 1.68, i * 1.15 - 0.68, 0.35, top - 0.2, width - 0.02);
        });
        f.Use(Galvanised).Cylinder((length - 0.02, 0.5, 0.5), (length, 0.5, 0.5), 0.12, 12)
            .Cylinder((length - 0.02, 0.5, 0.1), (length, 0.5, 0.1), 0.12, 12);
    }

    /// <summary>Slats that let air out of a side.</summary>
    private static void Louvres(Form f, double from, double to, double low, double high, double z)
    {
        // The dark ground lies 2 mm before the wall, so that the two don't flicker; the slats
        // reach 14 mm out.
        f.Use(Charcoal.On(Engine.SurfaceKind.Plastic)).Sheet(from, low, to, high, z + 0.002);
        f.Use(CabGrey.Lighter(20));
        // Stops 0.05 short of the top, since a slat is 0.035 high and would otherwise stick out of
        // the field.
        for (double y = low + 0.02; y < high - 0.05; y += 0.09) f.Ledge(from, y, to, y + 0.035, z + 0.014, z);
    }
}
