/*
 * Draws a plank platform with a front wall straight into the chassis's form, so it is no part that
 * moves by itself. Build draws Platform, which ends with Stowage, then FrontWall, and adds the
 * solid boxes and the spot for cargo. Lengthwise positions come from Front and Length, with x
 * falling towards the rear. A coarse form gets one wide plank and no rods in the wall.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>A low platform of planks on a truck's frame, with a strong front wall. It belongs to the chassis.</summary>
/// <param name="Front">Where it begins behind the cab.</param>
/// <param name="Length">Of the floor on which cargo stands.</param>
internal sealed record FlatbedBody(Finish Paint, Finish Second, string Maker, double Front, double Length)
{
    /// <summary>Of the floor above the road.</summary>
    public const double Floor = 1.22;

    /// <summary>
    /// Half the width, which makes 2.50 in all. The cross-beams' 1.20 and the stripes' 0.86 are
    /// fixed and do not follow it.
    /// </summary>
    private const double Half = 1.25;

    public void Build(Part chassis)
    {
        Form f = chassis.Form;
        Platform(f);
        FrontWall(f);
        // The wall's solid box ends at 2.35, just under the drawn Top of 2.36, which is local to
        // FrontWall; change both.
        f.Solid((Front - Length, 1.02, -Half), (Front, Floor, Half)).Solid((Front, Floor, -Half), (Front + 0.08, 2.35, Half));
        // Lies 0.01 behind the wall and 0.005 above the floor, clear of both.
        f.Spot("CargoArea", (Front - 0.01, Floor + 0.005, 0));
    }

    private void Platform(Form f)
    {
        // The extra 0.05 holds the rear beam, so cargo keeps the full Length. With Front -1 and
        // Length 6, rear is -7.05 and the beam's inner face is at -7.00.
        double rear = Front - Length - 0.05;
        f.Use(Second).BothSides(() => f.Side(0.35, 0.45, 0.012, (rear + 0.1, 1.015), (Front, 1.015), (Front, 1.12), (rear + 0.1, 1.12)));
        for (double x = rear + 0.3; x < Front; x += 0.62) f.Use(ChassisGrey).Box((x - 0.03, 1.09, -1.20), (x + 0.03, 1.17, 1.20), 0.008);
        f.Use(WoodPale);
        int planks = f.Coarse ? 1 : 14;
        // Fourteen planks share 2.40, about 0.171 each. Taking 0.004 off both edges leaves slots
        // of 0.008 between them.
        double wide = 2 * (Half - 0.05) / planks;
        for (int i = 0; i < planks; i++)
            f.Box((rear + 0.04, Floor - 0.05, -Half + 0.05 + i * wide + 0.004),
                (Front, Floor, -Half + 0.05 + (i + 1) * wide - 0.004), 0.004);
        f.Use(Paint).BothSides(side =>
        {
            f.Side(Half - 0.05, Half, 0.012, (rear, Floor - 0.13), (Front + 0.04, Floor - 0.13), (Front + 0.04, Floor + 0.004),
                (rear, Floor + 0.004));
            f.Use(BareSteel);
            for (double x = Front - 0.4; x > rear + 0.2; x -= 0.78)   // rings for straps
                f.Lathe((x, Floor - 0.06, Half), (x, Floor - 0.06, Half + 0.016), 12, (0, 0.04), (0.016, 0.04), (0.016, 0.02), (0, 0.02));
            f.Use(IndicatorLamp);
            // Shares of Length keep the lamps spread on any body: with Length 6 they sit 1.2, 3.0
            // and 4.8 behind Front.
            foreach (double share in new[] { 0.2, 0.5, 0.8 })
                f.Box((Front - Length * share - 0.05, Floor - 0.115, Half), (Front - Length * share + 0.05, Floor - 0.08, Half + 0.012), 0);
        });
        f.Use(Paint).Box((rear - 0.04, Floor - 0.13, -Half), (rear + 0.05, Floor + 0.004, Half), 0.012);
        f.Use(BrennarWhite).At((rear - 0.044, Floor - 0.105, 0), () => f.Letters(Maker, 0.085, centred: true), yaw: -90);
        f.At((rear - 0.044, Floor - 0.11, 0.86), () => f.HazardStripes(0.5, 0.09), yaw: -90)
            .At((rear - 0.044, Floor - 0.11, -0.86), () => f.HazardStripes(0.5, 0.09), yaw: -90);
        Stowage(f, rear);
    }

    /// <summary>Tool box and chocks under the floor, straps on their winches.</summary>
    private void Stowage(Form f, double rear)
    {
        f.Use(Second).Box((rear + 0.35, 0.62, 0.66), (rear + 1.05, 1.05, 1.18), 0.03).Use(Plastic)
            .Box((rear + 0.64, 0.84, 1.175), (rear + 0.76, 0.90, 1.20), 0.006);
        f.Use(Strap).BothSides(() =>
        {
            // The step is twice the rings' 0.78, and the start is 0.02 from the second ring at 0.4
            // + 0.78 = 1.18, so a winch sits below every other ring. Change both loops together. A
            // body of Length 2.35 or less gets none.
            for (double x = Front - 1.2; x > rear + 1.2; x -= 1.56)
                f.Cylinder((x - 0.05, Floor - 0.17, Half - 0.06), (x + 0.05, Floor - 0.17, Half - 0.06), 0.05, 12, 0.01);
        });
    }

    private void FrontWall(Form f)
    {
        const double Top = 2.36;
        f.Use(Paint).BothSides(() => f.Box((Front, Floor - 0.1, Half - 0.10), (Front + 0.08, Top, Half), 0.012));
        f.Box((Front, Top - 0.08, -Half), (Front + 0.08, Top, Half), 0.012).Box((Front, 1.62, -Half), (Front + 0.08, 1.70, Half), 0.012);
        foreach (double z in new[] { -0.62, 0, 0.62 }) f.Box((Front + 0.01, Floor - 0.03, z - 0.03), (Front + 0.07, Top, z + 0.03), 0.008);
        f.Use(Galvanised).Box((Front + 0.03, Floor - 0.04, -Half + 0.06), (Front + 0.05, 1.64, Half - 0.06), 0.004);
        // Steps of 0.11 give 21 rods from -1.1 to 1.1. The limit of 1.15 keeps rounding from
        // dropping the last one.
        for (double z = -1.1; z < 1.15 && !f.Coarse; z += 0.11) f.Tube(0.006, 0, (Front + 0.04, 1.68, z), (Front + 0.04, Top - 0.04, z));
    }
}
