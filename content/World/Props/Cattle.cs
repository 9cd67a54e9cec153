/*
 * Models cattle in a few poses, all through Stand. Cow, Calf and Drive choose coat, pose and
 * scale; Stand collects trunk, upper legs and neck in one Hide, builds it, and then adds lower
 * legs, head and tail as separate pieces. These must meet the hide at fixed coordinates, so a
 * joint moved in one method has to move in the other. Patched and the blaze in Head colour the
 * hide point by point.
 */
using System.Numerics;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Cows and calves. They stand about and look along +x.</summary>
public static class Cattle
{
    /// <summary>
    /// The pose sets only the neck and head in Stand; trunk and legs are the same for each.
    /// </summary>
    private enum Pose { Looks, Grazes, Drinks }

    private static readonly Finish russet = new(0x7A4D30, Engine.SurfaceKind.Cloth), fawn = new(0x96704C, Engine.SurfaceKind.Cloth),
        chestnut = new(0x573828, Engine.SurfaceKind.Cloth), muzzle = new(0xC09A88, Engine.SurfaceKind.Cloth);

    /// <summary>Brown or black, with white patches and a white face.</summary>
    public static void Cow(Form f, int seed)
    {
        // Coat, pose and turn of the head are drawn in this order; changing it gives every seed
        // another cow.
        var dice = new Dice(seed);
        Finish coat = dice.Pick(russet, fawn, CarBlack.Lighter(14), chestnut).On(Engine.SurfaceKind.Cloth);
        Pose pose = dice.Chance(0.4) ? Pose.Grazes : Pose.Looks;
        Stand(f, coat, seed, pose, aside: dice.Between(-1, 1), isCalf: false);
    }

    /// <summary>It stretches its neck towards a bottle, 1 m ahead and 0.85 m high.</summary>
    public static void Calf(Form f, int seed)
    {
        const double Size = 0.6;
        const float Short = 0.86f; // for its height
        // The poll of the drinking pose, at (1.02, 1.41), comes to 0.15 + 1.02 * 0.86 * 0.6 = 0.68
        // ahead and 1.41 * 0.6 = 0.85 high, and the muzzle reaches on from there to the bottle.
        f.At((0.15, 0, 0), () => f.Within(Matrix4x4.CreateScale(Short, 1, 1),
            () => Stand(f, russet, seed, Pose.Drinks, aside: 0, isCalf: true)), scale: Size);
    }

    /// <summary>Upright on a seat at the origin, with its forelegs over a wheel and its eyes on the road.</summary>
    public static void Drive(Form f, int seed)
    {
        const double Size = 0.78, Upright = 50;
        Finish coat = CarBlack.Lighter(14).On(Engine.SurfaceKind.Cloth);
        // The grazing head is pitched by -52, and tilting the whole body by 50 brings it back to
        // almost level.
        f.At((0.96, -0.07, 0), () => Stand(f, coat, seed, Pose.Grazes, aside: 0, isCalf: false), pitch: Upright, scale: Size);
    }

    private static void Stand(Form f, Finish coat, int seed, Pose pose, double aside, bool isCalf)
    {
        Finish white = Linen.Lighter(16);
        // Only what has the coat's own finish gets patches, so the udder keeps its colour.
        Finish Dye(Vector3 at, Finish finish) => finish == coat ? Patched(at, coat, white, seed) : finish;
        var hide = new Hide(0.05, Dye, isCalf ? 0.07 : 0);
        Trunk(hide, coat, isCalf);
        hide.AddPair(coat, 0.08, ((-0.72, 1.08, 0.13), 0.2), ((-0.62, 0.82, 0.18), 0.13), ((-0.77, 0.55, 0.19), 0.055))
            .AddPair(coat, 0.08, ((0.5, 1, 0.13), 0.18), ((0.49, 0.72, 0.18), 0.085), ((0.52, 0.48, 0.19), 0.05));
        // Neck and head share the poll: the neck ends there and the head turns about it. Aside
        // moves and turns it together, so at 1 a looking cow has its poll at z = 0.2 and a yaw of
        // -40.
        var (nape, poll, pitch, yaw) = pose switch
        {
            Pose.Grazes => (new Point(0.9, 0.86, 0), new Point(1.08, 0.6, 0.06 * aside), -52.0, -10 * aside),
            Pose.Drinks => (new Point(0.84, 1.24, 0), new Point(1.02, 1.41, 0), 12.0, 0.0),
            _ => (new Point(0.86, 1.27, 0.08 * aside), new Point(1.02, 1.46, 0.2 * aside), -8.0, -40 * aside),
        };
        hide.Add(coat, 0.12, ((0.52, 1.1, 0), 0.26), (nape, 0.17), (poll, 0.115)).Build(f);
        // The lower legs start a little above the ends of the upper ones, 0.58 against 0.55 behind
        // and 0.52 against 0.48 in front, which hides the joint.
        f.BothSides(() => LowerLegs(f, white));
        f.At(poll, () => Head(f, coat, white, isCalf), yaw: yaw, pitch: pitch, scale: isCalf ? 1.2 : 1);
        f.Use(coat).Limb(6, ((-0.93, 1.27, 0), 0.04), ((-1.05, 1.14, 0.01), 0.026), ((-1.07, 0.8, 0.03), 0.02),
                ((-1.05, 0.62, 0.05), 0.022))
            .Use(white).Limb(6, ((-1.05, 0.64, 0.05), 0.025), ((-1.05, 0.52, 0.05), 0.05), ((-1.04, 0.4, 0.05), 0.012));
        // One box for all poses; it ends at x = 1, so the head reaches out beyond it.
        f.Solid((-1, 0, -0.4), (1, 1.5, 0.4));
    }

    /// <summary>A straight back with hips that show, a deep belly and a brisket. A calf is slimmer.</summary>
    private static void Trunk(Hide hide, Finish coat, bool isCalf)
    {
        // A calf's trunk is raised while its legs stay, so it looks longer in the leg. The front
        // end is not raised, for the neck joins there.
        double slim = isCalf ? 0.82 : 1, up = isCalf ? 0.07 : 0;
        hide.Add(coat, 0.1, ((-0.76, 1.12 + up, 0), 0.25 * slim), ((-0.45, 1.03 + up, 0), 0.34 * slim), ((0, 0.99 + up, 0), 0.385 * slim),
                ((0.34, 1.02 + up, 0), 0.355 * slim), ((0.6, 1.1, 0), 0.26 * slim))
            .AddPair(coat, 0.12, ((-0.62, 1.27, 0.16), 0.09), ((-0.9, 1.2, 0.09), 0.1))
            .Add(coat, 0.12, ((0.5, 0.84 + up, 0), 0.16), ((0.74, 1, 0), 0.15));
        if (!isCalf) hide.AddPair(muzzle, 0.05, ((-0.5, 0.66, 0.07), 0.11), ((-0.36, 0.63, 0.06), 0.1));
    }

    private static Finish Patched(Vector3 at, Finish coat, Finish patch, int seed)
    {
        // The noise takes the absolute z, so both flanks have the same pattern.
        float rough = Plants.Relief.Rough(at.X * 1.7f + seed * 3.1f, at.Y * 1.9f + Math.Abs(at.Z) * 0.6f + seed, 2);
        // White wins where the noise is high or the place is low: at a height of 0.74 it starts at
        // noise 0.5, at 1.24 only at 0.8. The factor 40 keeps the edge sharp, 0.025 of noise wide.
        return coat.Towards(patch, Math.Clamp((rough - 0.5f + (0.74f - at.Y) * 0.6f) * 40, 0, 1));
    }

    /// <summary>On the right: from the knee and from the hock down to the hooves.</summary>
    private static void LowerLegs(Form f, Finish sock)
    {
        const double Z = 0.19;
        f.Use(sock).Limb(8, ((0.52, 0.52, Z), 0.056), ((0.528, 0.43, Z), 0.06), ((0.52, 0.28, Z), 0.042), ((0.52, 0.13, Z), 0.052),
                ((0.54, 0.09, Z), 0.05))
            .Limb(8, ((-0.76, 0.58, Z), 0.06), ((-0.79, 0.48, Z), 0.062), ((-0.765, 0.29, Z), 0.043), ((-0.75, 0.13, Z), 0.052),
                ((-0.73, 0.09, Z), 0.05));
        foreach (double x in new[] { -0.72, 0.55 }) f.Use(Charcoal).Cone((x + 0.02, 0, Z), (x, 0.1, Z), 0.078, 0.056, 8, 0.01);
    }

    /// <summary>From the poll, which is its origin.</summary>
    private static void Head(Form f, Finish coat, Finish face, bool isCalf)
    {
        // The blaze widens towards the nose: it ends 0.045 from the middle at the poll and 0.085
        // at x = 0.4, with a soft edge of about 0.017.
        Finish Blaze(Vector3 at, Finish finish) =>
            finish == coat ? coat.Towards(face, Math.Clamp((0.045 + at.X * 0.1 - Math.Abs(at.Z)) * 60, 0, 1)) : finish;
        new Hide(0.032, Blaze, isCalf ? 0.04 : 0).Add(coat, 0.04, ((0, 0, 0), 0.12), ((0.13, -0.015, 0), 0.115), ((0.4, -0.12, 0), 0.07))
            .AddPair(coat, 0.04, ((0.04, -0.07, 0.035), 0.085), ((0.2, -0.1, 0.03), 0.065))
            .AddPair(muzzle, 0.03, ((0.41, -0.125, 0.025), 0.07), ((0.46, -0.14, 0.025), 0.066)).Build(f);
        f.BothSides(() =>
        {
            f.Use(coat);
            Hide.Flap(f, (0, 0.05, 0.09), 0.45, yaw: -112, pitch: -8, roll: 30, ((0, 0, 0), 0.03), ((0.11, 0, 0), 0.06),
                ((0.23, 0, 0), 0.02));
            if (!isCalf) f.Use(Linen).Limb(6, ((0.01, 0.09, 0.05), 0.028), ((0.02, 0.15, 0.12), 0.022), ((0.06, 0.23, 0.13), 0.006));
            Hide.Ball(f.Use(CarBlack), (0.17, 0.035, 0.092), 0.027);
            Hide.Ball(f, (0.515, -0.115, 0.04), 0.014);
        });
    }
}
