/*
 * Models a sitting cat with x ahead, y up and z to the side. Sit builds body, legs and tail, then
 * runs Head in a frame of its own above the neck, so the numbers there count from the middle of
 * the skull.
 */
using System.Numerics;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Nobody's cat. It looks along +x.</summary>
public static class Cats
{
    /// <summary>Upright, with the tail round its feet: it was here first.</summary>
    public static void Sit(Form f, Finish coat)
    {
        coat = coat.On(Engine.SurfaceKind.Cloth);
        Finish pale = FrameWhite.On(Engine.SurfaceKind.Cloth), dark = coat.Lighter(-34);
        // The pale bib starts at x = 0.075 from 0.3 up and farther back below: at y = 0.1 from
        // 0.055. Elsewhere the coat darkens only where the sine exceeds 1.6 / 3, which gives
        // stripes about 0.084 apart in height.
        Finish Tabby(Vector3 at, Finish finish) => at.X > 0.075 - Math.Max(0, 0.3 - at.Y) * 0.1 && at.Y < 0.36 ? pale
            : finish.Towards(dark, Math.Clamp(3 * Math.Sin(at.Y * 75 + at.X * 30) - 1.6, 0, 0.8));
        new Hide(0.017, Tabby, hair: 0.012).Add(coat, 0.05, ((-0.11, 0.09, 0), 0.088), ((-0.06, 0.19, 0), 0.082), ((0.02, 0.3, 0), 0.06),
                ((0.045, 0.37, 0), 0.046))
            .AddPair(coat, 0.03, ((-0.07, 0.08, 0.06), 0.068), ((0.05, 0.027, 0.085), 0.027))
            .AddPair(coat, 0.02, ((0.035, 0.25, 0.036), 0.036), ((0.07, 0.1, 0.036), 0.021), ((0.1, 0.022, 0.036), 0.022)).Build(f);
        // The dark tip starts with the point and radius at which the coat ends, so the tail has no
        // step.
        f.Use(coat).Limb(8, ((-0.17, 0.05, 0), 0.03), ((-0.24, 0.03, 0.1), 0.028), ((-0.16, 0.03, 0.2), 0.027), ((0, 0.03, 0.2), 0.024))
            .Use(dark).Limb(8, ((0, 0.03, 0.2), 0.024), ((0.08, 0.03, 0.17), 0.018));
        f.At((0.065, 0.43, 0), () => Head(f, coat, pale), yaw: 6);
    }

    private static void Head(Form f, Finish coat, Finish pale)
    {
        new Hide(0.014).Add(coat, 0.02, ((0, 0, 0), 0.07), ((0.02, -0.005, 0), 0.066))
            .AddPair(pale, 0.015, ((0.065, -0.026, 0.014), 0.024)).Build(f);
        f.BothSides(() =>
        {
            f.Use(coat).Cone((-0.005, 0.045, 0.042), (-0.01, 0.118, 0.056), 0.032, 0.004, 10, 0)
                .Use(BlossomRose.On(Engine.SurfaceKind.Cloth)).Cone((0.006, 0.05, 0.043), (-0.002, 0.106, 0.054), 0.022, 0.003, 10, 0);
            Hide.Ball(f.Use(QuistGreen.Lighter(30).On(Engine.SurfaceKind.Lacquer)), (0.072, 0.014, 0.03), 0.0145);
            // The pupil reaches x = 0.0895 and the eye only 0.0865, so it isn't swallowed.
            Hide.Ball(f.Use(CarBlack), (0.082, 0.014, 0.032), 0.0075);
        });
        Hide.Ball(f.Use(BlossomRose), (0.09, -0.014, 0), 0.008);
    }
}
