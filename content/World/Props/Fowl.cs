/*
 * Builds birds on the form that the caller passes in, in metres, with +x ahead, y up and the two
 * sides mirrored across z. All but the pigeon get their body from Hide: Add and AddPair only
 * collect chains of joints, and Build then makes one skin of them, or plain cones if the form is
 * coarse. Bills, legs and eyes go straight onto the form afterwards. The local Dye functions
 * colour the skin by place, in the coordinates of the joints; on a coarse form they are asked once
 * for each bone, at its middle.
 */
using System.Numerics;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Ducks, hens and storks. They look along +x.</summary>
public static class Fowl
{
    private const Engine.SurfaceKind Feathers = Engine.SurfaceKind.Cloth;

    private static readonly Finish bottleGreen = new(0x1F5A3C, Feathers), breast = new(0x6B4029, Feathers), flank = new(0xA9A59B, Feathers),
        greyWing = new(0x766B5E, Feathers), black = new(0x24262A, Feathers), brown = new(0x8A6744, Feathers),
        darkBrown = new(0x5E432C, Feathers), down = new(0xE3C25A, Feathers), orange = new(0xD98A2B, Engine.SurfaceKind.Plastic);

    /// <summary>Metres from the belly of a duck that stands to its soles.</summary>
    private const double Leg = 0.08;

    /// <summary>It swims, unless it stands ashore.</summary>
    public static void Duck(Form f, bool isDrake, bool stands = false) => f.At((0, stands ? Leg : 0, 0), () =>
    {
        Finish body = isDrake ? flank : brown, wing = isDrake ? greyWing : darkBrown, head = isDrake ? bottleGreen : brown.Lighter(12);
        Finish Dye(Vector3 at, Finish finish)
        {
            // Mottles the female: noise up to 0.36 leaves the finish as it is, 0.5 mixes in 0.35
            // of dark brown, and from 0.72 on the share stays at 0.9.
            if (!isDrake)
                return finish.Towards(darkBrown, Math.Clamp(Relief.Rough(at.X * 40, at.Y * 40 + at.Z * 30, 2) * 2.5 - 0.9, 0, 0.9));
            // The drake is coloured from tail to head, whichever chain the skin belongs to: white
            // behind -0.275, black up to -0.2, then the bone's own finish up to 0.085. Ahead of
            // that only height counts, so the foot of the green neck turns breast brown below the
            // white ring.
            if (at.X < -0.2) return at.X < -0.275 ? FrameWhite.On(Feathers) : black;
            if (at.X < 0.085) return finish;
            return at.Y > 0.25 ? bottleGreen : at.Y > 0.228 ? FrameWhite.On(Feathers) : breast;
        }
        // The deepest bone reaches down to 0.08 - 0.105 = -0.025, so a swimming duck dips below y
        // = 0. Each web fills the corner towards the chains added earlier, so the order counts;
        // the wings come last with a narrow web, which keeps their edge visible.
        new Hide(0.021, Dye).Add(body, 0.05, ((-0.17, 0.1, 0), 0.065), ((-0.04, 0.08, 0), 0.105), ((0.09, 0.095, 0), 0.095),
                ((0.14, 0.13, 0), 0.065))
            .Add(body, 0.05, ((-0.18, 0.13, 0), 0.05), ((-0.31, 0.18, 0), 0.018))
            .Add(head, 0.05, ((0.14, 0.16, 0), 0.05), ((0.18, 0.235, 0), 0.027), ((0.17, 0.3, 0), 0.027))
            .Add(head, 0.025, ((0.175, 0.335, 0), 0.038), ((0.21, 0.33, 0), 0.033))
            .AddPair(wing, 0.008, ((0.07, 0.125, 0.068), 0.05), ((-0.1, 0.14, 0.062), 0.05), ((-0.25, 0.17, 0.015), 0.016)).Build(f);
        Hide.Flap(f.Use(orange), (0.235, 0.325, 0), 0.5, yaw: 0, pitch: -8, roll: 0, ((0, 0, 0), 0.026), ((0.04, 0, 0), 0.02),
            ((0.075, 0, 0), 0.024));
        f.BothSides(() => Hide.Ball(f.Use(CarBlack), (0.212, 0.343, 0.031), 0.009));
        // The whole duck has been raised by Leg, so its feet are built down at -Leg to meet the
        // ground.
        if (stands) f.BothSides(() => f.Use(orange).Cone((0.02, -Leg, 0.05), (0, 0.02, 0.05), 0.011, 0.016, 6, 0)
            .Pane((0, 0.006 - Leg, 0.045), (0.09, 0.006 - Leg, 0.09), (0.1, 0.006 - Leg, 0.05), (0.09, 0.006 - Leg, 0.015)));
    }, scale: 1.05);

    /// <summary>A ball of down with a darker back, which swims.</summary>
    public static void Duckling(Form f)
    {
        // Dark brown sets in at a height of 0.085 on the body and reaches its limit of 0.85 some
        // 14 mm further up. The head lies higher and needs its own start, 0.165, or nearly all of
        // it would be dark.
        static Finish Dye(Vector3 at, Finish finish) =>
            finish.Towards(darkBrown, Math.Clamp((at.Y - (at.X > 0.05 ? 0.165 : 0.085)) * 60, 0, 0.85));
        new Hide(0.02, Dye).Add(down, 0.03, ((-0.07, 0.055, 0), 0.04), ((0, 0.045, 0), 0.058), ((0.05, 0.06, 0), 0.045))
            .Add(down, 0.03, ((0.055, 0.09, 0), 0.03), ((0.07, 0.145, 0), 0.036), ((0.08, 0.145, 0), 0.034)).Build(f);
        Hide.Flap(f.Use(darkBrown), (0.108, 0.14, 0), 0.5, yaw: 0, pitch: -8, roll: 0, ((0, 0, 0), 0.014), ((0.03, 0, 0), 0.012));
        f.BothSides(() => Hide.Ball(f.Use(CarBlack), (0.1, 0.155, 0.026), 0.007));
    }

    public static void Stork(Form f)
    {
        Finish white = FrameWhite.On(Feathers), red = new(0xB8432A, Engine.SurfaceKind.Plastic);
        // The wings are added in black, and this whitens them ahead of -0.14, so that only their
        // rear stays black. From afar the middles of the two wing bones, at -0.09 and -0.35, give
        // one white and one black cone.
        Finish Dye(Vector3 at, Finish finish) => at.X > -0.14 ? white : finish;
        new Hide(0.036, Dye).Add(white, 0.08, ((-0.3, 0.78, 0), 0.07), ((-0.1, 0.85, 0), 0.14), ((0.12, 0.93, 0), 0.12))
            .Add(white, 0.08, ((0.15, 0.99, 0), 0.085), ((0.27, 1.14, 0), 0.045), ((0.24, 1.32, 0), 0.038))
            .Add(white, 0.04, ((0.26, 1.41, 0), 0.052), ((0.32, 1.405, 0), 0.042))
            .AddPair(black, 0.01, ((0.04, 0.91, 0.085), 0.07), ((-0.22, 0.82, 0.075), 0.065), ((-0.48, 0.68, 0.02), 0.025)).Build(f);
        f.Use(red).Cone((0.34, 1.4, 0), (0.68, 1.33, 0), 0.026, 0.004, 7, 0);
        f.BothSides(() =>
        {
            f.Use(red).Beam((0.03, 0, 0.06), (-0.02, 0.4, 0.06), 0.024).Beam((-0.02, 0.4, 0.06), (0, 0.76, 0.06), 0.028);
            // The toes name no finish and keep the red of the legs, so the eye, which switches to
            // black, has to come after them.
            foreach (double aside in new[] { -0.04, 0, 0.04 }) f.Beam((0.02, 0.01, 0.06), (0.13, 0.008, 0.06 + aside), 0.015);
            Hide.Ball(f.Use(CarBlack), (0.32, 1.42, 0.038), 0.011);
        });
    }

    /// <summary>On the way home, its wings out and its legs behind it.</summary>
    public static void FlyingStork(Form f)
    {
        Finish white = FrameWhite.On(Feathers), red = new(0xB8432A, Engine.SurfaceKind.Plastic);
        new Hide(0.036).Add(white, 0.08, ((-0.34, 0.01, 0), 0.05), ((-0.1, 0, 0), 0.12), ((0.14, 0.02, 0), 0.11))
            .Add(white, 0.08, ((0.2, 0.03, 0), 0.08), ((0.46, 0.05, 0), 0.042), ((0.66, 0.08, 0), 0.05)).Build(f);
        f.Use(red).Cone((0.7, 0.08, 0), (1.02, 0.04, 0), 0.026, 0.004, 7, 0);
        f.BothSides(() =>
        {
            f.Use(red).Beam((-0.3, -0.02, 0.04), (-0.95, -0.05, 0.04), 0.026);
            // Three lines of points from the root of the wing to its tip. They need equally many
            // points, as the loop below joins those with the same index.
            Point[] front = [(0.16, 0.06, 0.06), (0.24, 0.16, 0.5), (0.12, 0.2, 1.05)],
                middle = [(-0.06, 0.06, 0.06), (0.02, 0.17, 0.5), (0.02, 0.2, 1.05)],
                back = [(-0.3, 0.04, 0.06), (-0.28, 0.13, 0.5), (-0.14, 0.17, 1.0)];
            for (int i = 0; i < 2; i++)
            {
                // White and black panes share the corners of the middle line, so no gap opens
                // between them.
                Wing(white, front[i], front[i + 1], middle[i + 1], middle[i]);
                Wing(black, middle[i], middle[i + 1], back[i + 1], back[i]);
            }
        });

        // Draws the pane a second time with its corners in reverse, so that the thin wing shows
        // from above and from below.
        void Wing(Finish feathers, Point a, Point b, Point c, Point d) => f.Use(feathers).Pane(a, b, c, d).Pane(d, c, b, a);
    }

    /// <summary>Its wings are up or down, as in a flock that has just been startled.</summary>
    public static void FlyingPigeon(Form f, int seed)
    {
        // Seeds 0, 1 and 2 give -0.08, 0.06 and 0.2, which puts the wing tips at heights of -0.03,
        // 0.11 and 0.25. Colours go by the remainder of 4 instead, so pose and colour repeat
        // together only after 12 seeds.
        double up = seed % 3 * 0.14 - 0.08;
        Finish grey = seed % 4 == 0 ? FrameWhite.On(Feathers) : flank, wing = seed % 4 == 0 ? flank : greyWing;
        f.Use(grey).Limb(6, ((-0.2, -0.01, 0), 0.02), ((-0.08, 0, 0), 0.05), ((0.05, 0.01, 0), 0.055), ((0.12, 0.04, 0), 0.03),
            ((0.17, 0.05, 0), 0.028), ((0.21, 0.04, 0), 0.006));
        foreach (int side in new[] { -1, 1 })
        {
            Point front = (0.07, 0.02, side * 0.03), back = (-0.08, 0.02, side * 0.03), tip = (-0.04, 0.05 + up, side * 0.34),
                bend = (0.1, 0.03 + up * 0.6, side * 0.18);
            f.Use(wing).Pane(front, bend, tip, back).Pane(back, tip, bend, front);
        }
    }

    public static void Hen(Form f, Finish feathers, bool pecks)
    {
        feathers = feathers.On(Feathers);
        Finish red = ShopRed.Lighter(8).On(Feathers), wing = feathers.Lighter(-16);
        // The head is both the last joint of the neck and the origin of the comb, bill and eyes
        // below, so the face follows when the hen pecks.
        Point neck = pecks ? (0.19, 0.17, 0) : (0.13, 0.34, 0), head = pecks ? (0.23, 0.1, 0) : (0.145, 0.385, 0);
        new Hide(0.026).Add(feathers, 0.06, ((-0.07, 0.21, 0), 0.085), ((0.05, 0.2, 0), 0.09))
            .Add(feathers, 0.06, ((-0.1, 0.25, 0), 0.06), ((-0.19, 0.37, 0), 0.03))
            .Add(feathers, 0.06, ((0.07, 0.24, 0), 0.065), (neck, 0.034), (head, 0.034))
            .AddPair(wing, 0.008, ((0.05, 0.22, 0.065), 0.045), ((-0.1, 0.23, 0.06), 0.035)).Build(f);
        f.At(head, () =>
        {
            f.Use(red).Limb(6, ((-0.02, 0.035, 0), 0.014), ((0.01, 0.05, 0), 0.017), ((0.03, 0.035, 0), 0.01))
                .Limb(6, ((0.03, -0.02, 0), 0.012), ((0.028, -0.045, 0), 0.014)).Use(orange)
                .Cone((0.025, 0, 0), (0.07, -0.01, 0), 0.014, 0.002, 6, 0);
            f.BothSides(() => Hide.Ball(f.Use(CarBlack), (0.014, 0.01, 0.029), 0.007));
        }, pitch: pecks ? -60 : 0);
        f.BothSides(() =>
        {
            f.Use(orange).Beam((0.01, 0.01, 0.045), (0, 0.14, 0.04), 0.014);
            foreach (double aside in new[] { -0.03, 0, 0.03 }) f.Beam((0, 0.008, 0.045), (0.07, 0.006, 0.045 + aside), 0.01);
        });
    }
}
