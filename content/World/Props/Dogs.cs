/*
 * Models one sitting dog: Sit builds body and legs as a single Hide, adds collar and tail, and has
 * Head place the head just above the end of the neck, turned and tilted.
 */
using System.Numerics;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Everybody's dog. It looks along +x.</summary>
public static class Dogs
{
    /// <summary>With one ear up, for somebody might have said its name.</summary>
    public static void Sit(Form f, Finish coat)
    {
        coat = coat.On(Engine.SurfaceKind.Cloth);
        Finish pale = coat.Lighter(34);
        // The chest turns pale from x = 0.09 forwards, and wholly so 0.04 further on. Below a
        // height of 0.42 the border moves forwards, to 0.15 at 0.02, so that less of the legs is
        // pale.
        Finish Bib(Vector3 at, Finish finish) =>
            finish.Towards(pale, Math.Clamp((at.X - 0.09 - Math.Max(0, 0.42 - at.Y) * 0.15) * 25, 0, 1));
        new Hide(0.027, Bib, hair: 0.045).Add(coat, 0.06, ((-0.19, 0.13, 0), 0.095), ((-0.1, 0.26, 0), 0.115), ((0.02, 0.41, 0), 0.108),
                ((0.07, 0.52, 0), 0.08), ((0.1, 0.62, 0), 0.064))
            .AddPair(coat, 0.04, ((-0.14, 0.14, 0.08), 0.09), ((0, 0.12, 0.115), 0.05))
            .AddPair(coat, 0.02, ((-0.08, 0.034, 0.12), 0.03), ((0.09, 0.03, 0.135), 0.032))
            .AddPair(coat, 0.04, ((0.06, 0.38, 0.065), 0.055), ((0.09, 0.2, 0.068), 0.034), ((0.09, 0.05, 0.068), 0.029),
                ((0.13, 0.032, 0.07), 0.033)).Build(f);
        // Its radius of 0.09 is more than the neck has here, 0.08 narrowing to 0.064, so the
        // collar stays outside the coat.
        f.Use(ShopRed).Cylinder((0.087, 0.56, 0), (0.094, 0.586, 0), 0.09, 14, 0.005);
        f.Use(coat).Limb(6, ((-0.25, 0.08, 0), 0.036), ((-0.38, 0.045, 0.05), 0.03), ((-0.45, 0.06, 0.16), 0.026),
            ((-0.43, 0.09, 0.25), 0.012));
        f.At((0.11, 0.66, 0), () => Head(f, coat, pale), yaw: 14, roll: 9);
    }

    private static void Head(Form f, Finish coat, Finish pale)
    {
        new Hide(0.022, hair: 0.025).Add(coat, 0.03, ((-0.01, 0, 0), 0.076), ((0.05, 0.005, 0), 0.07))
            .Add(pale, 0.04, ((0.08, -0.022, 0), 0.048), ((0.165, -0.032, 0), 0.036)).Build(f);
        f.Use(coat.Lighter(-22));
        // The ears are made one by one, not with BothSides, because their pitch differs: one
        // hangs, the other stands.
        Hide.Flap(f, (0, 0.05, 0.06), 0.4, yaw: -80, pitch: -75, roll: 0, ((0, 0, 0), 0.03), ((0.06, 0, 0), 0.042), ((0.12, 0, 0), 0.02));
        Hide.Flap(f, (0, 0.05, -0.045), 0.4, yaw: 80, pitch: 70, roll: 0, ((0, 0, 0), 0.036), ((0.05, 0, 0), 0.034), ((0.1, 0, 0), 0.008));
        f.Use(CarBlack).BothSides(() => Hide.Ball(f, (0.107, 0.022, 0.036), 0.0115));
        Hide.Ball(f, (0.2, -0.018, 0), 0.017);
    }
}
