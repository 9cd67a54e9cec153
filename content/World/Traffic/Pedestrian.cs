using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>
/// Somebody who looks along +x. <see cref="Look"/> tells how he is dressed. Who walks has few joints, which <see cref="Gait"/> moves;
/// who stays where he is has one wherever people have them, for <see cref="Finishing.Posture"/>.
/// </summary>
internal static class Pedestrian
{
    /// <summary>Metres from the middle to a hip.</summary>
    private const double Hip = 0.086;

    /// <summary>Metres from the hips to where the back bends, and to the neck.</summary>
    private const double Waist = 0.08, Neck = 0.585;

    /// <summary>Metres from the shoulder to the elbow, on to the wrist, and from the knee to the ankle.</summary>
    private const double UpperArm = 0.275, Forearm = 0.215, Calf = Gait.Shin - Ankle;

    /// <summary>Metres from the sole to the ankle.</summary>
    public const double Ankle = 0.07;

    /// <summary>Degrees by which a walker's elbow is bent, and his arm held away from the body.</summary>
    private const double BentElbow = 22, Aside = 5;

    private static readonly string[] sides = ["Left", "Right"];

    public static Model Build(int number, bool coarse) => Build($"Pedestrian{number}", number, coarse, Look.Townspeople[number]);

    /// <summary>Somebody with a helmet and a waistcoat that is seen from afar.</summary>
    public static Model BuildLabourer(int number, bool coarse, bool isPosed = false) =>
        Build($"Labourer{number}", number + Look.Townspeople.Length, coarse, Look.OfLabourer(number), isPosed);

    public static Model Build(string name, int seed, bool coarse, Look look, bool isPosed = false)
    {
        var dice = new Dice(seed);
        double size = look.IsWoman ? dice.Between(0.91, 0.97) : dice.Between(0.96, 1.03);
        var model = new Model(name, coarse, size) { LongestEdge = 4 };
        var torso = new Torso(look.IsWoman);
        Part body = model.Add("Body", null, (0, Gait.Thigh + Gait.Shin, 0));
        Hips(body.Form, look);
        Part chest = isPosed ? model.Add("Chest", body, (0, Waist, 0)) : body;
        double foot = isPosed ? Waist : 0;
        chest.Form.At((0, -foot, 0), () =>
        {
            Clothes(chest.Form, torso, look);
            if (!coarse) Luggage(chest.Form, torso, look.Bag);
        });
        Join("Head", chest, (0, Neck - foot, 0), head => head.Form.At((0, -Neck, 0), () => Heads.Add(head.Form, look)));
        for (int i = 0; i < 2; i++)
        {
            int side = i * 2 - 1;
            string which = sides[i];
            // What swings free keeps no shade of what it hangs beside.
            Part thigh = model.Add($"Thigh{which}", body, (0, 0, side * Hip), spins: true);
            Part shin = model.Add($"Shin{which}", thigh, (0, -Gait.Thigh, 0), spins: true);
            Point shoulder = torso.Shoulder(side);
            Part arm = model.Add($"Arm{which}", chest, shoulder with { Y = shoulder.Y - foot }, spins: true);
            Thigh(thigh.Form, look, side);
            Shin(shin.Form, look);
            Join($"Foot{which}", shin, (0, -Calf, 0), part => Foot(part.Form.Use(look.Shoes)));
            arm.Form.At((0, 0, 0), () =>
            {
                Arm(arm.Form, look);
                Join($"Forearm{which}", arm, (0, -UpperArm, 0), forearm =>
                {
                    Sleeve(forearm.Form, look);
                    Join($"Hand{which}", forearm, (0, -Forearm, 0), hand =>
                        hand.Form.Within(Matrix4x4.CreateScale(1, 1, side), () => Hand(hand.Form.Use(look.Gloves ?? look.Skin), look.Bag,
                            side)));
                }, BentElbow);
            }, roll: isPosed ? 0 : -side * Aside);
        }
        return model;

        void Join(string part, Part parent, Point joint, Action<Part> build, double bent = 0)
        {
            if (isPosed) build(model.Add(part, parent, joint, spins: true));
            else parent.Form.At(joint, () => build(parent), pitch: bent);
        }
    }

    private static void Hips(Form f, Look look) => f.Use(look.Lap ?? look.Below ?? look.Legs)
        .Loft(10, (-0.095, 0, 0, 0), (-0.085, 0, 0.06, 0.1), (-0.04, -0.002, 0.102, 0.155), (0.02, -0.004, 0.108, 0.16));

    private static void Clothes(Form f, Torso torso, Look look)
    {
        const double Seated = -0.04;
        double hem = look.Lap is null ? look.Hem : Seated;
        if (look.Below is { } below)
        {
            torso.Dress(f.Use(below), hem, Torso.Belt);
            torso.Dress(f.Use(look.Coat), Torso.Belt);
        }
        else torso.Dress(f.Use(look.Coat), hem);
        if (f.Coarse) return;
        if (look.Helmet is not null) Reflectors(f.Use(VestStripe), torso);
        else if (look.Scarf is { } scarf) Scarf(f.Use(scarf), torso);
        else if (!look.HasBareArms) Collar(f.Use(look.IsOpen ? look.Coat.Lighter(-9) : look.Shirt ?? look.Coat.Lighter(-10)), torso);
        else if (look.Shirt is null) Neckline(f.Use(look.Skin), torso, look.IsWoman ? 0.4 : 0.48);
        if (look.Shirt is { } shirt) Fronts(f, torso, look, shirt);
        if (look is { IsWoman: true, Hem: < -0.2, Below: null }) torso.Band(f.Use(look.Coat.Lighter(-24)), 0.17, 0.205);
    }

    /// <summary>Skin in the opening of a T-shirt or a dress.</summary>
    private static void Neckline(Form f, Torso torso, double lowest)
    {
        const double Proud = 0.008; // the neck is round, and the panes aren't
        (double Low, double High) opening = (3, 44);
        torso.Panel(f, lowest, torso.Neck.Y, (0, 0), opening, Proud);
        torso.Panel(f, lowest, torso.Neck.Y, (-opening.Low, -opening.High), (0, 0), Proud);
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
    private static void Thigh(Form f, Look look, int side)
    {
        const double Slimmer = 0.026, Loose = 0.012;
        CrossSection[] leg =
        [
            (0.07, 0, 0, 0), (0.05, 0, 0.05, 0.045), (0, 0, 0.072, 0.068), (-0.15, 0, 0.079, 0.075),
            (-0.33, 0.003, 0.067, 0.065), (-0.42, 0.001, 0.0605, 0.0595), (-0.455, 0, 0.057, 0.056), (-0.475, 0, 0.053, 0.052),
            (-0.497, 0, 0, 0),
        ];
        if (look.Lap is { } lap) // the skirt of somebody who sits lies on his thighs
        {
            double inwards = -side * 0.02; // both halves meet
            CrossSection edge = new(Math.Max(-0.4, look.Hem - 0.06), 0, 0.085, 0.106, inwards);
            f.Use(lap).Loft(8, new(0.09, 0, 0, 0, inwards), new(0.06, 0, 0.07, 0.09, inwards), new(-0.02, 0, 0.094, 0.11, inwards),
                new(-0.15, 0, 0.095, 0.112, inwards), edge, edge, edge.Grown(-0.02));
        }
        else if (look.IsInShorts)
        {
            CrossSection edge = new CrossSection(-0.3, 0.002, 0.07, 0.068).Grown(Loose);
            f.Use(look.Legs).Loft(8, [.. leg[..4], edge, edge, edge.Grown(-0.02)]);
        }
        bool isBare = look.IsInShorts || look.Lap is not null;
        double hem = isBare ? 0 : look.Hem;
        f.Use(isBare ? look.Shins : look.Legs).Loft(8, Array.ConvertAll(leg, section =>
            section.Y < 0.01 && section.Y > hem + 0.02 ? section.Grown(-Slimmer) : isBare && !section.IsPoint ? section.Grown(-0.005)
                : section));
    }

    private static void Shin(Form f, Look look)
    {
        bool isBare = look.Shins == look.Skin;
        double cloth = isBare ? -0.012 : 0;
        CrossSection cuff = new CrossSection(-0.425, 0, 0.056, 0.05).Grown(cloth * 1.6);
        f.Use(look.Shins).Loft(8, (0.05, 0, 0, 0), (0.028, 0, 0.046, 0.045), (-0.006, 0, 0.06, 0.059),
            new CrossSection(-0.1, -0.01, 0.058, 0.055).Grown(cloth / 2),
            new CrossSection(-0.23, -0.008, 0.053, 0.051).Grown(cloth), cuff, cuff, cuff.Grown(-0.02) with { Y = -0.415 });
        if (look.Helmet is not null && !f.Coarse)
            f.Use(look.Shoes).Loft(8, cuff.Grown(-0.004) with { Y = -0.46 }, cuff.Grown(0.002) with { Y = -0.42 },
                cuff.Grown(0.003) with { Y = -0.355 }, cuff.Grown(-0.012) with { Y = -0.35 });
    }

    /// <summary>Along the foot, from the heel to the toes; the origin is the ankle.</summary>
    private static void Foot(Form f) => f.At((0, -Ankle, 0), () => f.Loft(8, (-0.078, -0.03, 0, 0), (-0.07, -0.036, 0.032, 0.026),
        (-0.02, -0.046, 0.046, 0.034), (0.05, -0.041, 0.041, 0.038), (0.12, -0.028, 0.028, 0.043), (0.165, -0.021, 0.021, 0.035),
        (0.19, -0.016, 0, 0)), pitch: -90);

    /// <summary>From the shoulder to the elbow, with a short sleeve or a long one.</summary>
    private static void Arm(Form f, Look look)
    {
        double slim = look.IsWoman ? -0.007 : 0;
        CrossSection[] upper =
        [
            Oval(0.056, 0, 0), Oval(0.04, 0.034, 0.026), Oval(0, 0.052, 0.045), Oval(-0.08, 0.052, 0.047), Oval(-0.17, 0.047, 0.044),
        ];
        f.Use(look.Sleeves ?? look.Coat);
        CrossSection[] elbow = [Oval(-0.25, 0.0435, 0.042), Oval(-0.29, 0.036, 0.036), Oval(-0.312, 0, 0)];
        if (look.HasBareArms)
        {
            f.Loft(8, [.. upper, upper[^1], upper[^1].Grown(-0.012)]);
            f.Use(look.Skin).Loft(8, [upper[^1].Grown(-0.009), .. elbow.Select(Bare)]);
        }
        else f.Loft(8, [.. upper, .. elbow]);

        CrossSection Oval(double y, double deep, double wide) => new(y, 0, deep > 0 ? deep + slim : 0, deep > 0 ? wide + slim : 0);
    }

    private static CrossSection Bare(CrossSection section) => section.IsPoint ? section : section.Grown(-0.007);

    private static void Sleeve(Form f, Look look)
    {
        double slim = look.IsWoman ? -0.006 : 0;
        CrossSection cuff = new CrossSection(-0.2, 0, 0.034, 0.032).Grown(slim);
        CrossSection[] lower = [(0.036, 0, 0, 0), new CrossSection(0.014, 0, 0.036, 0.036).Grown(slim),
            new CrossSection(-0.05, 0.002, 0.043, 0.04).Grown(slim), cuff];
        if (look.HasBareArms) f.Use(look.Skin).Loft(8, [.. lower.Select(Bare), Bare(cuff.Grown(-0.002) with { Y = -0.23 })]);
        else f.Use(look.Sleeves ?? look.Coat).Loft(8, [.. lower, cuff, cuff.Grown(-0.012)]);
    }

    /// <summary>The right one, with the wrist at its origin; its fingers are a little bent.</summary>
    private static void Hand(Form f, Bag bag, int side)
    {
        f.Loft(6, new(0.02, 0, 0.022, 0.019), new(-0.025, 0.002, 0.03, 0.019), new(-0.065, 0.004, 0.039, 0.018, -0.002),
            new(-0.108, 0.002, 0.035, 0.016, -0.008), new(-0.145, -0.002, 0.027, 0.013, -0.02), new(-0.166, -0.004, 0, 0, -0.028));
        if (!f.Coarse)
            f.Loft(5, new(-0.03, 0.026, 0.013, 0.012, -0.004), new(-0.072, 0.046, 0.013, 0.011, -0.014), new(-0.108, 0.05, 0, 0, -0.02));
        if (bag == Bag.Shopping && side > 0) ShoppingBag(f);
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

    /// <summary>Hangs from the hand.</summary>
    private static void ShoppingBag(Form f)
    {
        if (f.Coarse) return;
        f.At((0, -0.1, 0), () => f.Use(ClothOat).Box((-0.16, -0.42, -0.05), (0.16, -0.12, 0.05), 0.015)
            .Tube(0.006, 0, (-0.06, -0.13, 0), (-0.03, 0, -0.01), (0.03, 0, -0.01), (0.06, -0.13, 0)), pitch: -BentElbow);
    }
}
