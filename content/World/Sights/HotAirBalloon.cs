/*
 * Models a striped balloon with basket and burner, and gives the closed way on which Sight.PutUp
 * sends it. Build stacks the envelope from rings, whose place, width and glow all come from the
 * ring's number through the local functions at its end.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sights;

/// <summary>Drifts over Alder Vale on fine days.</summary>
internal sealed class HotAirBalloon : Sight
{
    private static readonly Finish red = new(0xC8452E, SurfaceKind.Cloth), cream = new(0xEDE0C0, SurfaceKind.Cloth),
        blue = new(0x2F6C9A, SurfaceKind.Cloth);

    private static readonly Finish flame = new(0xFFB45A, SurfaceKind.Sign, 0.9);

    /// <summary>At dusk the burner lights up the envelope from within, most of all near the mouth.</summary>
    private const double LitAtMouth = 0.13, LitAtTop = 0.04;

    public override int Order => 0;

    protected override float Speed => 3.2f;

    protected override float Reach => 16;

    protected override Vector3[] Way =>
    [
        new(-980, 95, -1050), new(-700, 125, -900), new(-420, 140, -640), new(-120, 120, -430), new(60, 135, -700), new(-120, 155, -980),
        new(-480, 130, -1120), new(-800, 100, -1150), new(-980, 95, -1050),
    ];

    /// <summary>The middle is that of the envelope.</summary>
    protected override void Build(Form f)
    {
        const int Rings = 14;
        // Each ring is a lathe of its own, since colour and glow change from one to the next.
        for (int i = 0; i < Rings; i++)
            f.Use(Lit(i is 4 or 8 ? cream : i is > 4 and < 8 ? blue : red, i))
                .Lathe((0, Height(i), 0), (0, Height(i + 1), 0), 28, (0, Radius(i)), (Height(i + 1) - Height(i), Radius(i + 1)));
        f.Use(WoodPale).Box((-0.75, -15.2, -0.75), (0.75, -14.1, 0.75), 0.06)
            .Use(WoodDark).Box((-0.82, -14.15, -0.82), (0.82, -14, 0.82), 0.04)
            .Use(BareSteel).Cylinder((0, -12.6, 0), (0, -12.1, 0), 0.22, 10).Use(flame).Cone((0, -12.1, 0), (0, -10.9, 0), 0.2, 0.03, 8);
        foreach (double x in new[] { -0.72, 0.72 })
            foreach (double z in new[] { -0.72, 0.72 }) f.Use(Charcoal).Beam((x, -14, z), (x * 2.1, -10.2, z * 2.1), 0.035);

        // The glow falls evenly with the ring's number, from 0.13 at ring 0 to about 0.046 at ring
        // 13.
        static Finish Lit(Finish cloth, int ring) =>
            cloth with { Kind = SurfaceKind.Sign, Glow = double.Lerp(LitAtMouth, LitAtTop, (double)ring / Rings) };

        // The sine makes rings thinner towards the top, where the outline curves in fastest: the
        // first is about 2.1 high, the last 0.12.
        static double Share(int ring) => Math.Sin(Math.PI / 2 * ring / Rings);
        static double Height(int ring) => -10.3 + 18.6 * Share(ring);

        // A drop upside down: round above, and narrow where the burner is.
        static double Radius(int ring)
        {
            double t = Share(ring);
            // The lower part swells from 1.4 to 8.5 and the upper closes as a quarter of an
            // ellipse from 8.52 to 0.02, so no step shows where they meet. Max keeps a rounding
            // error at the top from giving the root a negative number.
            return t < 0.6
                ? 1.4 + 7.1 * Math.Sin(Math.PI / 2 * t / 0.6)
                : 0.02 + 8.5 * Math.Sqrt(Math.Max(0, 1 - Math.Pow((t - 0.6) / 0.4, 2)));
        }
    }
}
