using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

/// <summary>
/// Somebody who looks along +x. <see cref="Look"/> tells how he is dressed. Whoever walks has few joints, which <see cref="Gait"/> moves;
/// who stays where he is has one wherever people have them, for <see cref="Finishing.Posture"/>.
/// </summary>
internal static class Pedestrian
{
    /// <summary>Metres from the middle to a hip.</summary>
    private const double Hip = 0.086;

    /// <summary>Metres from the hips to where the back bends.</summary>
    public const double Waist = 0.08;

    private const double Neck = 0.585;

    /// <summary>Metres from the shoulder to the elbow, on to the wrist, and from the knee to the ankle.</summary>
    private const double UpperArm = 0.275, Forearm = 0.215, Calf = Gait.Shin - Ankle;

    /// <summary>Metres from the sole to the ankle.</summary>
    public const double Ankle = 0.07;

    /// <summary>Degrees by which a walker's elbow is bent, and his arm held away from the body.</summary>
    private const double BentElbow = 22, Aside = 5;

    /// <summary>How much darker seams are than the cloth.</summary>
    private const int Trim = -16;

    /// <summary>Metres by which cloth makes a leg thicker.</summary>
    private const double BareLeg = 0.005;

    /// <summary>Metres to either side of a joint within which skin and cloth bend.</summary>
    private const double SoftKnee = 0.075, SoftElbow = 0.06, SoftWrist = 0.03, SoftBack = 0.22;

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
        Part chest = isPosed ? model.Add("Chest", body, (0, Waist, 0), soft: SoftBack) : body;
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
            Part shin = model.Add($"Shin{which}", thigh, (0, -Gait.Thigh, 0), spins: true, soft: SoftKnee);
            Point shoulder = torso.Shoulder(side);
            Part arm = model.Add($"Arm{which}", chest, shoulder with { Y = shoulder.Y - foot }, spins: true);
            Thigh(thigh.Form, look, side);
            Shin(shin.Form, look, isPosed);
            Join($"Foot{which}", shin, (0, -Calf, 0), part => Foot(part.Form.Use(look.Shoes)));
            arm.Form.At((0, 0, 0), () =>
            {
                Arm(arm.Form, look, side);
                Join($"Forearm{which}", arm, (0, -UpperArm, 0), forearm =>
                {
                    Sleeve(forearm.Form, look);
                    Join($"Hand{which}", forearm, (0, -Forearm, 0), hand =>
                        hand.Form.Within(Matrix4x4.CreateScale(1, 1, side), () => Hand(hand.Form.Use(look.Gloves ?? look.Skin), look,
                            side)), soft: SoftWrist);
                }, BentElbow, SoftElbow);
            }, roll: isPosed ? 0 : -side * Aside);
        }
        return model;

        void Join(string part, Part parent, Point joint, Action<Part> build, double bent = 0, double soft = 0)
        {
            if (isPosed) build(model.Add(part, parent, joint, spins: true, soft: soft));
            else parent.Form.At(joint, () => build(parent), pitch: bent);
        }
    }

    private static void Hips(Form f, Look look) => f.Use(look.Lap ?? look.Below ?? look.Legs)
        .Loft(10, (-0.095, 0, 0, 0), (-0.085, 0, 0.06, 0.1), (-0.04, -0.002, 0.1, 0.152), (0.02, -0.004, 0.096, 0.142));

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
        else if (look.Shirt is null) Neckline(f, torso, look, look.IsWoman ? 0.4 : 0.48);
        if (look.Shirt is { } shirt) Fronts(f, torso, look, shirt);
        if (look is { IsWoman: true, Hem: < -0.2, Below: null }) torso.Band(f.Use(look.Coat.Lighter(-24)), 0.17, 0.205);
    }

    /// <summary>Skin in the opening of a T-shirt or a dress, with a seam round it.</summary>
    private static void Neckline(Form f, Torso torso, Look look, double lowest)
    {
        const double Proud = 0.008; // the neck is round, and the panes aren't
        const double Seam = 0.018, SeamProud = 0.005;
        (double Low, double High) opening = (3, 44);
        if (look.Coat != look.Skin)
        {
            f.Use(look.Coat.Lighter(Trim));
            torso.Panel(f, lowest - Seam, torso.Neck.Y, (-5, opening.High), (6, opening.High + 8), SeamProud);
            torso.Panel(f, lowest - Seam, torso.Neck.Y, (-6, -opening.High - 8), (5, -opening.High), SeamProud);
        }
        f.Use(look.Skin);
        torso.Panel(f, lowest, torso.Neck.Y, (0, 0), opening, Proud);
        torso.Panel(f, lowest, torso.Neck.Y, (-opening.Low, -opening.High), (0, 0), Proud);
        CrossSection neck = torso.Neck;
        f.Loft(10, neck.Grown(Proud + 0.001) with { Y = neck.Y - 0.012 }, neck.Grown(Proud - 0.003),
            neck.Grown(-0.009) with { Y = neck.Y + 0.016 });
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
            (-0.33, 0.003, 0.067, 0.065), (-0.41, 0.001, 0.0605, 0.0595), (-Gait.Thigh, 0, 0.0588, 0.0578), (-0.466, 0, 0.052, 0.051),
            (-0.48, 0, 0, 0),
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
        double cloth = look.Shins == look.Skin ? BareLeg : 0;
        f.Use(isBare ? look.Shins : look.Legs).Loft(8, Array.ConvertAll(leg, section =>
            section.IsPoint ? section : section.Grown(section.Y < 0.01 && section.Y > hem + 0.02 ? -Slimmer : -cloth)));
    }

    private static void Shin(Form f, Look look, bool isSoft)
    {
        bool isBare = look.Shins == look.Skin;
        double cloth = isBare ? -0.012 : 0;
        double knee = isBare ? -BareLeg : 0; // it ends where the thigh does, or one would see a ridge
        CrossSection cuff = new CrossSection(-0.425, 0, 0.056, 0.05).Grown(cloth * 1.6);
        CrossSection cap = isSoft ? (0.03, 0, 0.0565, 0.0555) : (0.028, 0, 0.046, 0.045); // a stiff one must not stick out of the knee
        f.Use(look.Shins).Loft(8, (0.045, 0, 0, 0), cap.Grown(knee),
            new CrossSection(0, 0, 0.0588, 0.0578).Grown(knee), new CrossSection(-0.045, -0.004, 0.0585, 0.0568).Grown(knee),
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

    /// <summary>From the shoulder, which slopes towards the neck, to the elbow, with a short sleeve or a long one.</summary>
    private static void Arm(Form f, Look look, int side)
    {
        const double Loose = 0.006;
        double slim = look.IsWoman ? -0.007 : 0;
        CrossSection[] upper =
        [
            Oval(0.052, 0, 0) with { Z = -side * 0.022 }, Oval(0.036, 0.034, 0.027) with { Z = -side * 0.014 }, Oval(0, 0.052, 0.045),
            Oval(-0.08, 0.052, 0.047), Oval(-0.17, 0.047, 0.044),
        ];
        f.Use(look.Sleeves ?? look.Coat);
        CrossSection[] elbow = [Oval(-0.245, 0.043, 0.0415), Oval(-UpperArm, 0.041, 0.04), Oval(-0.3, 0.0375, 0.0365), Oval(-0.314, 0, 0)];
        if (look.Sleeves == look.Skin) f.Loft(8, [.. upper.Select(Bare), .. elbow.Select(Bare)]);
        else if (look.HasBareArms)
        {
            const double Turned = 0.015;
            CrossSection hem = upper[^1].Grown(Loose) with { Folds = 0.25 };
            f.Loft(8, [.. upper[..^1], hem, hem, hem.Grown(-Loose * 2) with { Y = hem.Y + Turned, Shade = 0.6 }]);
            if (!f.Coarse)
                f.Use((look.Sleeves ?? look.Coat).Lighter(Trim)).Loft(8, hem.Grown(0.0015), hem.Grown(0.0015) with { Y = hem.Y + Turned });
            f.Use(look.Skin).Loft(8, [upper[^1].Grown(-0.009) with { Y = -0.14, Shade = 0.8 }, .. elbow.Select(Bare)]);
        }
        else f.Loft(8, [.. upper, .. elbow]);

        CrossSection Oval(double y, double deep, double wide) => new(y, 0, deep > 0 ? deep + slim : 0, deep > 0 ? wide + slim : 0);
    }

    private static CrossSection Bare(CrossSection section) => section.IsPoint ? section : section.Grown(-0.007);

    private static void Sleeve(Form f, Look look)
    {
        double slim = look.IsWoman ? -0.006 : 0;
        CrossSection cuff = new CrossSection(-0.2, 0, 0.034, 0.032).Grown(slim);
        CrossSection[] lower = [(0.038, 0, 0, 0), new CrossSection(0.025, 0, 0.0375, 0.0365).Grown(slim),
            new CrossSection(0, 0, 0.041, 0.04).Grown(slim), new CrossSection(-0.055, 0.002, 0.043, 0.04).Grown(slim)];
        if (look.HasBareArms) f.Use(look.Skin).Loft(8, [.. lower.Select(Bare), Bare(cuff.Grown(-0.001) with { Y = -0.225 })]);
        else f.Use(look.Sleeves ?? look.Coat).Loft(8, [.. lower, cuff, cuff, cuff.Grown(-0.012) with { Y = -0.19, Shade = 0.6 }]);
    }

    /// <summary>The right one, with the wrist at its origin. The palm looks towards -z, and the thumb is in front.</summary>
    private static void Hand(Form f, Look look, int side)
    {
        if (f.Coarse)
            f.Loft(6, new(0.02, 0, 0.022, 0.019), new(-0.025, 0.002, 0.03, 0.019), new(-0.065, 0.004, 0.039, 0.018, -0.002),
                new(-0.108, 0.002, 0.035, 0.016, -0.008), new(-0.145, -0.002, 0.027, 0.013, -0.02), new(-0.166, -0.004, 0, 0, -0.028));
        else if (side > 0 ? look.GripsRight : look.GripsLeft) Fist(f);
        else OpenHand(f);
        if (look.Bag == Bag.Shopping && side > 0) ShoppingBag(f);
    }

    /// <summary>From the thumb's side: how far ahead of the palm's middle each finger begins, and its length.</summary>
    private static readonly (double Ahead, double Long)[] fingers = [(0.0305, 0.07), (0.0115, 0.078), (-0.008, 0.073), (-0.0265, 0.057)];

    private const double Knuckles = -0.086, Finger = 0.0098;

    private static void Palm(Form f) => f.Loft(8, new(0.02, 0, 0.023, 0.019), new(-0.02, 0.002, 0.03, 0.0185),
        new(-0.058, 0.003, 0.04, 0.0175, -0.001), new(-0.088, 0.002, 0.0385, 0.0135, -0.003), new(-0.1, 0.002, 0, 0, -0.004));

    /// <summary>At rest: a little bent and spread, the small finger most.</summary>
    private static void OpenHand(Form f)
    {
        const double Spread = 0.1;
        Palm(f);
        foreach (var (i, (ahead, length)) in fingers.Index())
        {
            double bent = 0.7 + 0.1 * i;
            f.Loft(5, Section(0, 1.04, 0), Section(0.45, 1, -0.008), Section(0.88, 0.86, -0.024), Section(1, 0, -0.03));

            CrossSection Section(double share, double thick, double z) => new(Knuckles - length * share, ahead * (1 + Spread * share * 2),
                Finger * thick, Finger * thick, -0.002 + z * bent);
        }
        f.Loft(6, new(-0.012, 0.016, 0.013, 0.014, -0.004), new(-0.045, 0.04, 0.0135, 0.0125, -0.011),
            new(-0.082, 0.054, 0.011, 0.0105, -0.018), new(-0.1, 0.057, 0, 0, -0.022));
    }

    /// <summary>Round something as thick as a glass that lies along the thumb's side of the palm.</summary>
    private static void Fist(Form f)
    {
        const double Knuckle = 28, Bent = 62, First = 0.55;
        Palm(f);
        foreach (var (ahead, length) in fingers)
            f.At((ahead, Knuckles, 0), () =>
            {
                double joint = -length * First;
                f.Loft(5, (0, 0, Finger, Finger), (joint, 0, Finger, Finger), (joint - Finger * 0.7, 0, 0, 0));
                f.At((0, joint, 0), () => f.Loft(5, (Finger * 0.7, 0, 0, 0), (0, 0, Finger, Finger),
                    (-length * 0.42, 0, Finger * 0.86, Finger * 0.86), (-length * 0.54, 0, 0, 0)), roll: Bent);
            }, roll: Knuckle);
        f.At((0.022, -0.022, -0.006), () => f.Loft(6, (0.012, 0, 0.012, 0.013), (-0.03, 0.006, 0.0135, 0.0125),
            (-0.066, 0.008, 0.011, 0.0105), (-0.082, 0.008, 0, 0)), roll: 62);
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
