using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>Somebody who walks along +x. Every seed is dressed and built differently.</summary>
public static class Pedestrian
{
    /// <summary>Metres that a pedestrian walks in two steps.</summary>
    public const float Stride = 1.45f;

    /// <summary>People are wider than deep.</summary>
    private static readonly System.Numerics.Matrix4x4 flattened = System.Numerics.Matrix4x4.CreateScale(0.66f, 1, 1);

    private static readonly string[] sides = ["Left", "Right"];

    /// <summary>In turn, so that not many in a street wear the same.</summary>
    private static readonly Finish[] coats =
        [Wine, Linen, Denim, Moss, Charcoal, Mustard, new(0x4A7A86, SurfaceKind.Cloth), new(0x8C5A44, SurfaceKind.Cloth)];

    public static Model Build(int seed, bool coarse) => Build($"Pedestrian{seed}", seed, coarse, coats[seed % coats.Length]);

    /// <summary>The same with a helmet and a coat that is seen from afar.</summary>
    public static Model BuildLabourer(int seed, bool coarse)
    {
        Model model = Build($"Labourer{seed}", seed + 20, coarse, seed % 3 == 2 ? VestYellow : SafetyVest, isCovered: true);
        Form f = model.Parts[0].Form;
        f.Within(flattened, () =>
        {
            foreach (double y in new[] { 0.14, 0.34 })
                f.Use(VestStripe).Lathe((0, 0, 0), (0, 1, 0), 12, (y, 0.15), (y, 0.196), (y + 0.055, 0.2), (y + 0.055, 0.15));
        });
        f.Use(seed % 2 == 0 ? Helmet : BrennarYellow.On(SurfaceKind.Plastic))
            .Lathe((0.01, 0.735, 0), (0.01, 1, 0), 14, (0, 0.14), (0.015, 0.115), (0.08, 0.108), (0.13, 0.07), (0.15, 0));
        return model;
    }

    private static Model Build(string name, int seed, bool coarse, Finish coat, bool isCovered = false)
    {
        var dice = new Dice(seed);
        var model = new Model(name, coarse, dice.Between(0.92, 1.03)) { LongestEdge = 4 };
        Finish legs = dice.Pick(Denim, Khaki, Charcoal);
        Finish skin = dice.Pick(Skin, Skin, Skin, SkinDark);
        Part body = model.Add("Body", null, (0, 0.93, 0));
        Trunk(body.Form, coat, skin, dice.Pick(Hair, Hair, HairFair, HairGrey, Charcoal),
            hem: isCovered ? -0.06 : dice.Pick(-0.06, -0.06, -0.3), hasLongHair: !isCovered && dice.Chance(0.45));
        for (int i = 0; i < 2; i++)
        {
            int side = i * 2 - 1;
            Part thigh = model.Add($"Thigh{sides[i]}", body, (0, 0, side * 0.085));
            Part shin = model.Add($"Shin{sides[i]}", thigh, (0, -0.44, 0));
            Part arm = model.Add($"Arm{sides[i]}", body, (0, 0.5, side * 0.2));
            Limb(thigh.Form.Use(legs), (0, 0.04, 0), (0, -0.47, 0), 0.092, 0.062);
            Limb(shin.Form.Use(legs), (0, 0.03, 0), (0, -0.44, 0), 0.064, 0.047).Use(Boots)
                .Side(-0.047, 0.047, 0.015, (-0.07, -0.49), (0.19, -0.49), (0.18, -0.445), (0.04, -0.4), (-0.06, -0.4));
            Limb(arm.Form.Use(coat), (0, 0.04, -side * 0.01), (-0.01, -0.31, side * 0.035), 0.058, 0.046);
            Limb(arm.Form, (-0.015, -0.26, side * 0.035), (0.08, -0.53, side * 0.035), 0.046, 0.036);
            Limb(arm.Form.Use(skin), (0.07, -0.5, side * 0.035), (0.11, -0.63, side * 0.03), 0.034, 0.028);
        }
        return model;
    }

    /// <summary>Poses the limbs for so many metres walked.</summary>
    public static void Walk(ModelRig rig, float metres)
    {
        float phase = metres / Stride * MathF.Tau;
        for (int i = 0; i < 2; i++)
        {
            var (sin, cos) = MathF.SinCos(phase + i * MathF.PI);
            rig.Parts[1 + 3 * i].Transform.LocalRotation = Turn.Euler(-4 - 23 * sin, 0, 0);
            rig.Parts[2 + 3 * i].Transform.LocalRotation = Turn.Euler(6 + 44 * MathF.Pow(Math.Max(0, cos * 0.85f - sin * 0.5f), 2), 0, 0);
            rig.Parts[3 + 3 * i].Transform.LocalRotation = Turn.Euler(19 * sin, 0, 0);
        }
        rig.Parts[0].Transform.SetLocalPose(
            rig.Model.Nodes[0].Position with { Y = rig.Model.Nodes[0].Position.Y - 0.045f * MathF.Pow(MathF.Sin(phase), 2) },
            Quaternion.Identity);
    }

    /// <summary>Somebody who stands and works: he writes a list, shows others the way, or bends over what he repairs.</summary>
    public static void Work(ModelRig rig, int number, float seconds)
    {
        float quick = MathF.Sin(seconds * 7);
        float slow = MathF.Sin(seconds * 1.1f);
        var (bend, left, right) = (number % 3) switch
        {
            0 => (4 + 2 * slow, -48, -62 + 4 * quick),
            1 => (2 * slow, 6 * slow, -80 + 14 * slow),
            _ => (38 + 4 * slow, -38 + 12 * quick, -46 - 9 * quick),
        };
        rig.Parts[0].Transform.SetLocalPose(rig.Model.Nodes[0].Position, Turn.Euler(bend, 0, 0));
        for (int i = 0; i < 2; i++)
        {
            rig.Parts[1 + 3 * i].Transform.LocalRotation = Turn.Euler(-bend, 0, 0);
            rig.Parts[2 + 3 * i].Transform.LocalRotation = Quaternion.Identity;
            rig.Parts[3 + 3 * i].Transform.LocalRotation = Turn.Euler(i == 0 ? left : right, 0, 0);
        }
    }

    private static Form Limb(Form f, Point from, Point to, double thick, double thin)
    {
        double length = (Form.V(to) - Form.V(from)).Length();
        return f.Coarse
            ? f.Beam(from, to, thick + thin)
            : f.Lathe(from, to, 8, (0, 0), (0.03, thick * 0.85), (length * 0.3, thick), (length - 0.02, thin), (length, 0));
    }

    private static void Trunk(Form f, Finish coat, Finish skin, Finish hair, double hem, bool hasLongHair)
    {
        f.Within(flattened, () => f.Use(coat)
            .Lathe((0, 0, 0), (0, 1, 0), 12, (hem, 0), (hem, 0.19 - hem * 0.12), (0.17, 0.165), (0.38, 0.195), (0.5, 0.2), (0.56, 0.13),
                (0.6, 0.06)));
        f.Use(skin).Lathe((0.012, 0.56, 0), (0.012, 1, 0), 10, (0, 0.048), (0.06, 0.046), (0.08, 0.066), (0.15, 0.086), (0.22, 0.085),
            (0.27, 0.05), (0.285, 0));
        f.Use(hair).Lathe((-0.03, hasLongHair ? 0.56 : 0.68, 0), (hasLongHair ? 0.02 : 0.07, 1, 0), 10,
            hasLongHair
                ? [(0, 0), (0, 0.085), (0.14, 0.094), (0.23, 0.1), (0.29, 0.07), (0.31, 0)]
                : [(0, 0.06), (0.05, 0.09), (0.12, 0.098), (0.17, 0.07), (0.19, 0)]);
        if (f.Coarse) return;
        f.Use(skin).Side(-0.011, 0.011, 0, (0.09, 0.7), (0.113, 0.705), (0.092, 0.75)).Use(hair)
            .BothSides(() => f.Block((0.08, 0.742, 0.02), (0.094, 0.753, 0.048)));
    }
}
