/*
 * Gives a 25-tonne wheel loader its catalogue data and draws its own hood and counterweight over
 * what WheelLoader provides. Design holds the paints and sizes that both drawing methods read, so
 * a change of colour there reaches hood, stripe and lettering together.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<BrennarW46>]

namespace Kr.Content.Machines;

/// <summary>The fastest of the big wheel loaders.</summary>
internal sealed class BrennarW46 : WheelLoader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_W46_WheelLoader, KrMachine.ManufacturerID.Brennar, "W46")
    {
        Stage = KrEVOStage.EVO3,
        Level = 12,
        Price = 335_000,
        Tonnes = 25,
        Jobs = [Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank3)],
    };

    protected override Make Design { get; } = new("BRENNAR", "W46", BrennarWhite, CabGrey, Size: 1.03, Bucket: 4.5f, TopSpeed: 45)
    {
        BoomPaint = BrennarYellow,
    };

    protected override double CabHeight => 0.97;

    /// <summary>One smooth hood that falls to the rear in a long curve.</summary>
    protected override void AddBonnet(Form f)
    {
        Finish dark = Design.Dark;
        f.Use(dark).Box((-3.16, 1.38, -0.74), (-1.02, 1.90, 0.74), 0.03);
        f.Use(Design.Main).Side(-0.80, 0.80, 0.09, (-3.42, 1.52), (-1.04, 1.52), (-1.04, 2.52), (-1.7, 2.52), (-2.4, 2.42), (-3.0, 2.20),
            (-3.36, 1.90));
        f.BothSides(() =>
        {
            // Grille, stripe and letters stand 1.5 to 2.5 mm outside the hood's side at 0.80, so
            // that they don't share its plane.
            f.At((-1.62, 1.92, 0.802), () => f.Grille(0.80, 0.50, 9, dark, dark));
            f.Use(Design.BoomPaint).Face(0.8015, false, (-3.36, 1.60), (-1.08, 1.60), (-1.08, 1.68), (-3.37, 1.68));
            // It begins at 0.79, inside the hood, and so joins it without a gap.
            f.Use(Plastic).Box((-2.20, 1.74, 0.79), (-2.06, 1.79, 0.825), 0.008);
        });
        f.Use(dark).At((-2.66, 1.84, 0.8025), () => f.Letters(Design.Type, 0.24, centred: true))
            .At((-2.66, 1.84, -0.8025), () => f.Letters(Design.Type, 0.24, centred: true), yaw: 180);
        AddStacks(f);
    }

    /// <summary>A round counterweight with the cooler's grille above it.</summary>
    protected override void AddTail(Form f)
    {
        Finish dark = Design.Dark;
        // The points are x and z, the same on both sides of z = 0. The last closes the outline
        // straight across at x = -2.75.
        f.Use(CounterGrey).Top(0.84, 1.50, 0.10, (-2.75, -1.30), (-3.20, -1.28), (-3.46, -1.06), (-3.58, -0.60), (-3.62, 0), (-3.58, 0.60),
            (-3.46, 1.06), (-3.20, 1.28), (-2.75, 1.30), (-2.75, 0));
        f.At((-3.43, 1.68, 0), () => f.Grille(1.10, 0.30, 6, dark, dark), yaw: -90, pitch: 0);
        // This is 6 mm behind the counterweight's rearmost point at -3.62; move both together.
        f.Use(Design.Main).At((-3.626, 1.14, 0), () => f.Letters(Design.Maker, 0.18, centred: true), yaw: -90);
        AddRear(f, lamps: 2.26);
    }
}
