using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>Somebody who walks along +x. <see cref="Look"/> tells how he is dressed, and <see cref="Gait"/> how he moves.</summary>
internal static class Pedestrian
{
    /// <summary>Metres from the middle to a hip.</summary>
    private const double Hip = 0.086;

    private static readonly string[] sides = ["Left", "Right"];

    public static Model Build(int number, bool coarse) => Build($"Pedestrian{number}", number, coarse, Look.Townspeople[number]);

    /// <summary>Somebody with a helmet and a waistcoat that is seen from afar.</summary>
    public static Model BuildLabourer(int number, bool coarse) =>
        Build($"Labourer{number}", number + Look.Townspeople.Length, coarse, Look.OfLabourer(number));

    public static Model Build(string name, int seed, bool coarse, Look look)
    {
        var dice = new Dice(seed);
        double size = look.IsWoman ? dice.Between(0.91, 0.97) : dice.Between(0.96, 1.03);
        var model = new Model(name, coarse, size) { LongestEdge = 4 };
        var torso = new Torso(look.IsWoman);
        Part body = model.Add("Body", null, (0, Gait.Thigh + Gait.Shin, 0));
        Clothes(body.Form, torso, look);
        Heads.Add(body.Form, look);
        if (!coarse) Luggage(body.Form, torso, look.Bag);
        for (int i = 0; i < 2; i++)
        {
            int side = i * 2 - 1;
            // What swings free keeps no shade of what it hangs beside.
            Part thigh = model.Add($"Thigh{sides[i]}", body, (0, 0, side * Hip), spins: true);
            Part shin = model.Add($"Shin{sides[i]}", thigh, (0, -Gait.Thigh, 0), spins: true);
            Part arm = model.Add($"Arm{sides[i]}", body, torso.Shoulder(side), spins: true);
            Thigh(thigh.Form.Use(look.Legs), look.Hem);
            Shin(shin.Form.Use(look.Legs), look);
            arm.Form.Within(Matrix4x4.CreateScale(1, 1, side), () => Arm(arm.Form, look));
            if (look.Bag == Bag.Shopping && side > 0) ShoppingBag(arm.Form);
        }
        return model;
    }

    private static void Clothes(Form f, Torso torso, Look look)
    {
        f.Use(look.Legs).Loft(10, (-0.095, 0, 0, 0), (-0.085, 0, 0.06, 0.1), (-0.04, -0.002, 0.102, 0.155), (0.02, -0.004, 0.108, 0.16));
        torso.Dress(f.Use(look.Coat), look.Hem);
        if (f.Coarse) return;
        if (look.Helmet is not null) Reflectors(f.Use(VestStripe), torso);
        else if (look.Scarf is { } scarf) Scarf(f.Use(scarf), torso);
        else if (!look.HasBareArms) Collar(f.Use(look.IsOpen ? look.Coat.Lighter(-9) : look.Shirt ?? look.Coat.Lighter(-10)), torso);
        if (look.Shirt is { } shirt) Fronts(f, torso, look, shirt);
        if (look is { IsWoman: true, Hem: < -0.2 }) torso.Band(f.Use(look.Coat.Lighter(-24)), 0.17, 0.205);
    }

    /// <summary>Two bands round the body, and one over each shoulder.</summary>
    private static void Reflectors(Form f, Torso torso)
    {
        const double Band = 0.05, Upper = 0.24, Neck = 0.53, Proud = 0.007;
        foreach (double y in new[] { 0.06, Upper }) torso.Band(f, y, y + Band);
        foreach (double middle in new[] { -48, 48, 132, 228 })
            torso.Panel(f, Upper + Band, Neck, (middle - 9, middle - 12), (middle + 9, middle + 12), Proud);
    }

    /// <summary>A coat that is open down to its hem, or buttoned up to the chest; its lapels lie on it.</summary>
    private static void Fronts(Form f, Torso torso, Look look, Finish shirt)
    {
        const double Button = 0.24, Neck = 0.56, Lapel = 13, Thick = 0.009;
        double lowest = look.IsOpen ? look.Hem : Button;
        (double Low, double High) opening = look.IsOpen ? (15, 34) : (1, 34);
        torso.Front(f.Use(shirt), lowest, Neck, opening);
        f.Use(look.Coat.Lighter(-9));
        double edge = double.Lerp(opening.Low, opening.High, (Button - lowest) / (Neck - lowest));
        torso.Panel(f, Button, Neck, (edge, opening.High), (edge + 2, opening.High + Lapel), Thick);
        torso.Panel(f, Button, Neck, (-edge - 2, -opening.High - Lapel), (-edge, -opening.High), Thick);
    }

    private static void Scarf(Form f, Torso torso)
    {
        CrossSection neck = torso.Neck;
        f.Loft(10, neck.Grown(0.01) with { Y = 0.53 }, neck.Grown(0.04) with { Y = 0.55 }, neck.Grown(0.036) with { Y = 0.585 },
            neck.Grown(-0.004) with { Y = 0.61 });
        torso.Panel(f, 0.2, 0.55, (8, 4), (32, 40), 0.016);
    }

    /// <summary>Stands round the neck, folded outwards, lower in front.</summary>
    private static void Collar(Form f, Torso torso)
    {
        const double Tilt = -0.5;
        CrossSection neck = torso.Neck;
        f.Loft(10, neck.Grown(0.026) with { Y = 0.546, Tilt = Tilt }, neck.Grown(0.014) with { Y = 0.572, Tilt = Tilt },
            neck.Grown(0.005) with { Y = 0.59, Tilt = Tilt }, neck.Grown(-0.004) with { Y = 0.591, Tilt = Tilt });
    }

    /// <summary>Slim where a coat hides it, so that it never comes through.</summary>
    private static void Thigh(Form f, double hem)
    {
        const double Slimmer = 0.026;
        CrossSection[] whole =
        [
            (0.07, 0, 0, 0), (0.05, 0, 0.05, 0.045), (0, 0, 0.072, 0.068), (-0.15, 0, 0.079, 0.075),
            (-0.33, 0.003, 0.067, 0.065), (-0.42, 0.001, 0.0605, 0.0595), (-0.455, 0, 0.057, 0.056), (-0.475, 0, 0.053, 0.052),
            (-0.497, 0, 0, 0),
        ];
        f.Loft(8, Array.ConvertAll(whole, section => section.Y < 0.01 && section.Y > hem + 0.02 ? section.Grown(-Slimmer) : section));
    }

    private static void Shin(Form f, Look look)
    {
        bool isBare = look.Legs == look.Skin;
        double cloth = isBare ? -0.012 : 0;
        CrossSection cuff = new CrossSection(-0.425, 0, 0.056, 0.05).Grown(cloth * 1.6);
        f.Loft(8, (0.05, 0, 0, 0), (0.028, 0, 0.046, 0.045), (-0.006, 0, 0.06, 0.059),
            new CrossSection(-0.1, -0.01, 0.058, 0.055).Grown(cloth / 2),
            new CrossSection(-0.23, -0.008, 0.053, 0.051).Grown(cloth), cuff, cuff, cuff.Grown(-0.02) with { Y = -0.415 });
        if (look.Helmet is not null && !f.Coarse)
            f.Use(look.Shoes).Loft(8, cuff.Grown(-0.004) with { Y = -0.46 }, cuff.Grown(0.002) with { Y = -0.42 },
                cuff.Grown(0.003) with { Y = -0.355 }, cuff.Grown(-0.012) with { Y = -0.35 });
        // Along the foot, from the heel to the toes.
        f.Use(look.Shoes).At((0, -Gait.Shin, 0), () => f.Loft(8, (-0.078, -0.03, 0, 0), (-0.07, -0.036, 0.032, 0.026),
            (-0.02, -0.046, 0.046, 0.034), (0.05, -0.041, 0.041, 0.038), (0.12, -0.028, 0.028, 0.043), (0.165, -0.021, 0.021, 0.035),
            (0.19, -0.016, 0, 0)), pitch: -90);
    }

    /// <summary>The right one, hanging from its shoulder with a slightly bent elbow.</summary>
    private static void Arm(Form f, Look look)
    {
        double slim = look.IsWoman ? -0.007 : 0;
        CrossSection[] upper =
        [
            Oval(0.056, 0, 0, 0, -0.012), Oval(0.04, 0, 0.034, 0.026, -0.008), Oval(0, 0, 0.052, 0.043, 0.002),
            Oval(-0.08, -0.002, 0.052, 0.046, 0.01), Oval(-0.18, -0.006, 0.047, 0.043, 0.016),
        ];
        CrossSection[] lower =
        [
            Oval(-0.27, 0, 0.044, 0.041, 0.02), Oval(-0.37, 0.034, 0.04, 0.038, 0.022), Oval(-0.465, 0.078, 0.035, 0.035, 0.02),
        ];
        f.Use(look.Sleeves ?? look.Coat);
        if (look.HasBareArms)
        {
            f.Loft(8, [.. upper, upper[^1], upper[^1].Grown(-0.012)]);
            f.Use(look.Skin).Loft(8, [upper[^1].Grown(-0.009), .. lower.Select(static section => section.Grown(-0.008))]);
        }
        else f.Loft(8, [.. upper, .. lower, lower[^1], lower[^1].Grown(-0.012)]);
        Hand(f.Use(look.Gloves ?? look.Skin));

        CrossSection Oval(double y, double x, double deep, double wide, double aside) =>
            new(y, x, deep > 0 ? deep + slim : 0, deep > 0 ? wide + slim : 0, aside);
    }

    private static void Hand(Form f)
    {
        f.Loft(6, new(-0.45, 0.072, 0.024, 0.02, 0.02), new(-0.49, 0.092, 0.031, 0.019, 0.02), new(-0.53, 0.108, 0.039, 0.018, 0.018),
            new(-0.575, 0.121, 0.036, 0.016, 0.014), new(-0.612, 0.126, 0.027, 0.013, 0.006), new(-0.63, 0.124, 0, 0, 0));
        if (!f.Coarse)
            f.Loft(5, new(-0.5, 0.116, 0.013, 0.012, 0.014), new(-0.54, 0.143, 0.013, 0.011, 0.008), new(-0.573, 0.15, 0, 0, 0.004));
    }

    private static void Luggage(Form f, Torso torso, Bag bag)
    {
        const double Proud = 0.012;
        if (bag == Bag.Shoulder)
        {
            f.Use(Leather).At((-0.13, 0.02, 0.12), () => f.Box((-0.05, -0.11, -0.13), (0.05, 0.11, 0.13), 0.02), yaw: -38);
            f.Tube(0.009, 0, On(0.11, 140), On(0.3, 176), On(0.46, 215), On(0.54, 260), On(0.5, 300), On(0.36, 350), On(0.2, 45),
                On(0.1, 95), On(0.08, 125));
        }
        if (bag == Bag.Rucksack)
        {
            f.Use(ClothSlate).Box((-0.25, 0.1, -0.13), (-0.1, 0.5, 0.13), 0.045).Box((-0.285, 0.14, -0.095), (-0.24, 0.3, 0.095), 0.02);
            f.BothSides(() => f.Tube(0.013, 0, On(0.46, 150), On(0.53, 110), On(0.5, 55), On(0.38, 42), On(0.24, 70), On(0.16, 140)));
        }

        Point On(double y, double degrees) => torso.At(y).At(degrees, Proud);
    }

    /// <summary>Hangs from the right hand.</summary>
    private static void ShoppingBag(Form f)
    {
        if (f.Coarse) return;
        f.Use(ClothOat).Box((-0.04, -1.0, -0.01), (0.28, -0.70, 0.09), 0.015);
        f.Tube(0.006, 0, (0.04, -0.71, 0.04), (0.09, -0.6, 0.025), (0.15, -0.6, 0.025), (0.2, -0.71, 0.04));
    }
}
