using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>
/// People who use what has been built. They stay where they are and move a little, as somebody does who talks, waits or works. Each looks
/// along +z; who sits does so over the origin.
/// </summary>
internal static class Figures
{
    /// <summary>Numbers of <see cref="Look.Townspeople"/> whom one may want to meet again.</summary>
    public const int Hedda = 7, OldMan = 4;

    private const double Seat = 0.47, LowestChair = 0.25, HipOverSeat = 0.1;

    /// <summary>Metres within which nobody meets a twin.</summary>
    private const float Apart = 12;

    private static readonly Finish sunny = Mustard.Lighter(26), sky = new(0x6C93B4, Engine.SurfaceKind.Cloth),
        poppy = new(0xB4473C, Engine.SurfaceKind.Cloth), leaf = new(0x6E9160, Engine.SurfaceKind.Cloth),
        rose = new(0xC08088, Engine.SurfaceKind.Cloth);

    /// <summary>Those who only come to what has been finished, in their good clothes. They follow the townspeople in number.</summary>
    private static readonly Look[] guests =
    [
        new(sunny, ClothSand, SkinFair, HairGrey, HairCut.Bob) { IsWoman = true, Hem = -0.3, Shoes = ShoeBrown, Bag = Bag.Shoulder },
        new(sky, ClothSand, SkinDeep, HairBlack, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
        new(poppy, SkinTan, SkinTan, HairBrown, HairCut.Long) { IsWoman = true, Hem = -0.36, HasBareArms = true, Shoes = ShoeWhite },
        new(Linen, ClothInk, SkinFair, HairGrey, HairCut.Parted) { Shirt = sky, IsOpen = true, Shoes = ShoeBrown },
        new(leaf, Jeans, SkinBrown, HairBlack, HairCut.Bob) { IsWoman = true, Scarf = sunny, Shoes = ShoeWhite, Bag = Bag.Rucksack },
        new(ClothPlum, ClothSoot, SkinTan, HairBlack, HairCut.Short) { Shirt = Linen, IsOpen = true, Shoes = ShoeBrown },
        new(sky.Lighter(26), SkinFair, SkinFair, HairBlond, HairCut.Tail) { IsWoman = true, Hem = -0.36, Shoes = ShoeBrown },
        new(rose, Jeans, SkinFair, HairBrown, HairCut.Parted) { HasBareArms = true, Shoes = ShoeWhite, Bag = Bag.Rucksack },
        new(Linen, SkinDeep, SkinDeep, HairBlack, HairCut.Tail) { IsWoman = true, Hem = -0.3, Scarf = poppy, Shoes = ShoeBrown },
        new(leaf.Lighter(-18), ClothSlate, SkinFair, HairGrey, HairCut.Short) { Scarf = ClothOat, Shoes = ShoeBrown },
    ];

    private static readonly Look[] children =
    [
        new(BrennarYellow.On(Engine.SurfaceKind.Cloth), Jeans, SkinFair, HairBrown, HairCut.Tail) { IsWoman = true, Shoes = ShoeWhite },
        new(ShopRed.On(Engine.SurfaceKind.Cloth), ClothInk, SkinBrown, HairBlack, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
        new(TrevaBlue.On(Engine.SurfaceKind.Cloth), ClothSand, SkinFair, HairBlond, HairCut.Bob) { IsWoman = true, HasBareArms = true },
        new(QuistGreen.On(Engine.SurfaceKind.Cloth), Jeans, SkinTan, HairBrown, HairCut.Parted) { Shoes = ShoeWhite, HasBareArms = true },
        new(rose, SkinDeep, SkinDeep, HairBlack, HairCut.Tail) { IsWoman = true, Hem = -0.3, HasBareArms = true, Shoes = ShoeWhite },
        new(Linen, ClothRust, SkinFair, HairBlond, HairCut.Short) { HasBareArms = true, Shoes = ShoeBrown },
        new(leaf, ClothInk, SkinTan, HairBlack, HairCut.Bob) { IsWoman = true, Shoes = ShoeWhite, Bag = Bag.Rucksack },
    ];

    /// <summary>In vests with numbers.</summary>
    private static readonly Look[] runners =
    [
        new(ShopRed.On(Engine.SurfaceKind.Cloth), SkinDeep, SkinDeep, HairBlack, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
        new(BrennarYellow.On(Engine.SurfaceKind.Cloth), SkinFair, SkinFair, HairBlond, HairCut.Tail)
        {
            IsWoman = true, HasBareArms = true, Shoes = ShoeWhite,
        },
        new(TrevaBlue.On(Engine.SurfaceKind.Cloth), SkinTan, SkinTan, HairBrown, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
        new(MerchantOrange.On(Engine.SurfaceKind.Cloth), SkinBrown, SkinBrown, HairBlack, HairCut.Tail)
        {
            IsWoman = true, HasBareArms = true, Shoes = ShoeWhite,
        },
        new(QuistGreen.On(Engine.SurfaceKind.Cloth), SkinFair, SkinFair, HairGrey, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
    ];

    /// <summary>Degrees: `Bend` forward at the hips, and how far each limb is lifted forward from where it hangs.</summary>
    private readonly record struct Pose(double Bend, double LeftThigh, double LeftShin, double RightThigh, double RightShin,
        double LeftArm, double RightArm)
    {
        /// <summary>Degrees that the arms travel, one against the other.</summary>
        public double Reach { get; init; } = 7;

        /// <summary>Between this pose and that one somebody goes to and fro. The feet stay.</summary>
        public Pose Moved => this with { Bend = Bend + 3, LeftArm = LeftArm - Reach, RightArm = RightArm + Reach * 0.7 };
    }

    /// <summary>Who comes and goes together.</summary>
    private const int Children = 0, FirstAdults = 1, AdultGroups = 2;

    /// <summary>
    /// In turn, for nobody stands as his neighbour does: at ease, with a cup, with hands behind or folded before him. The left hand does
    /// more, as the right one may carry a bag.
    /// </summary>
    private static readonly Pose[] standing =
    [
        new(0, 3, -2, -4, -3, 6, 12), new(-2, 12, -16, -2, 0, 58, 16), new(-3, -7, 0, 9, -10, -18, -16), new(2, 2, 0, 12, -22, 42, 46),
        new(4, 8, -4, -8, -2, 70, -6),
    ];

    private static readonly Pose[] talking =
    [
        new(2, 0, 0, 8, -12, 62, 14) { Reach = 28 }, new(6, 8, -6, -6, -2, 74, 30) { Reach = 22 },
        new(-4, -5, 0, 10, -14, 98, 12) { Reach = 34 },
    ];

    /// <summary>
    /// Upright, leaning back, bent forward to listen, or at ease with one foot drawn back. The soles stay on the ground, and a hand that
    /// says nothing lies in the lap.
    /// </summary>
    private static readonly Pose[] sitting =
    [
        new(-6, 82, -84, 88, -80, 30, 36), new(-13, 80, -70, 88, -90, 30, 22) { Reach = 14 }, new(12, 86, -92, 80, -84, 62, 54),
        new(-10, 80, -66, 86, -102, 26, 30),
    ];

    /// <summary>On the ground itself: a hand behind and a knee drawn up, hugging both knees, or leaning back on both hands.</summary>
    private static readonly Pose[] resting =
    [
        new(-14, 82, 3, 132, -110, -34, 55) { Reach = 3 }, new(14, 132, -110, 128, -104, 68, 70) { Reach = 4 },
        new(-20, 82, 4, 86, 0, -42, -40) { Reach = 2 },
    ];

    private static readonly Pose
        pointing = new(-2, 6, -4, -6, -2, 96, 4),
        climbing = new(4, 62, -78, 12, -20, 168, 128),
        stretched = new(-4, 80, 4, 84, 2, 52, 56),
        sunbathing = new(-38, 84, 4, 112, -64, 2, 6) { Reach = 3 },
        sliding = new(-12, 78, 8, 84, 4, 148, 160) { Reach = 20 },
        playing = new(6, 84, -86, 78, -70, 54, 60) { Reach = 12 },
        working = new(28, 4, -4, -6, -6, 62, 74) { Reach = 16 },
        kneeling = new(30, 62, -118, 10, -98, 58, 72) { Reach = 14 },
        strolling = new(1, 12, -14, -6, -6, 10, 14),
        riding = new(32, 58, -64, 28, -58, 72, 72),
        winning = new(-5, 58, -74, -24, -8, 156, 164) { Reach = 14 };

    /// <summary>With both arms up, with one, or with one and a step forward.</summary>
    private static readonly Pose[] cheering =
    [
        new(-5, 2, 0, -3, -3, 150, 165) { Reach = 30 }, new(-3, 8, -10, -6, -2, 166, 14) { Reach = 34 },
        new(3, 22, -24, -12, -8, 156, 72) { Reach = 26 },
    ];

    /// <summary>One foot leaves the ground as the other knee comes up.</summary>
    private static readonly Pose[] running =
        [new(9, 56, -78, -24, -8, -38, 46) { Reach = 24 }, new(8, -26, -8, 50, -68, 48, -36) { Reach = 20 }];

    public static void Stand(Form f, int who) => Put(f, who, Next(f, standing));

    /// <summary>A hand tells what the mouth says.</summary>
    public static void Talk(Form f, int who) => Put(f, who, Next(f, talking));

    public static void Point(Form f, int who) => Put(f, who, pointing);

    public static void Cheer(Form f, int who) => Put(f, who, Next(f, cheering));

    /// <summary>On the way past, and stopped for a look.</summary>
    public static void Walk(Form f, int who) => Put(f, who, strolling);

    /// <summary>On a bench or a chair, or on a rug if the seat is no higher.</summary>
    public static void Sit(Form f, int who, double seat = Seat) => Put(f, who, Seated(f, seat), seat);

    /// <summary>On a lounger, the legs along it.</summary>
    public static void Sunbathe(Form f, int who, double seat) => Put(f, who, sunbathing, seat);

    /// <summary>On a stool, with both hands on the keys of a piano.</summary>
    public static void PlayPiano(Form f, int who, double seat = Seat) => Put(f, who, playing, seat);

    /// <summary>Bent over a bench, a stall or an engine.</summary>
    public static void Work(Form f, int who) => Put(f, who, working);

    /// <summary>Among flowers, or before a wheel.</summary>
    public static void Kneel(Form f, int who) => Put(f, who, kneeling, 0.36);

    /// <summary>On a wall of rock towards -z: the origin is below the feet.</summary>
    public static void Climb(Form f, int who) => f.At((0, 0, 0), () => Put(f, who, climbing), yaw: 180);

    public static void ClimbingChild(Form f, int who) => f.At((0, 0, 0), () => Child(f, who, climbing), yaw: 180);

    /// <summary>Its legs lie before it: on a seesaw, a rug or a sledge.</summary>
    public static void ChildOnBoard(Form f, int who, double seat) => Child(f, who, stretched, seat / ChildSize);

    /// <summary>Down a slide that lies below the origin, with both hands in the air.</summary>
    public static void SlidingChild(Form f, int who) => Child(f, who, sliding, 0);

    /// <summary>Somebody who has run a marathon, and wears a medal for it.</summary>
    public static void Runner(Form f, int who, bool cheers = false) =>
        Runner(f, who, Next(f, cheers ? cheering : talking), hasMedal: true);

    /// <summary>Somebody who still runs it, in mid-stride.</summary>
    public static void Run(Form f, int who, bool wins = false) => Runner(f, who, wins ? winning : Next(f, running), hasMedal: false);

    private static void Runner(Form f, int who, Pose pose, bool hasMedal)
    {
        const string Name = "Runner";
        int number = NoTwin(f, Name, who, runners.Length);
        Note(f, Name, number, seat: null);
        Model model = Pedestrian.Build(Name, number, f.Coarse, runners[number] with { Hem = -0.2 });
        model["Body"].Form.Use(FrameWhite).Box((0.05, 0.13, -0.1), (0.142, 0.29, 0.1), 0.01);
        if (hasMedal) model["Body"].Form.Use(SignGold).Cylinder((0.05, 0.35, 0), (0.155, 0.35, 0), 0.035, 10, 0);
        Put(f, FirstAdults + 1, model, pose);
    }

    /// <summary>One of the crew, with a helmet.</summary>
    public static void Labourer(Form f, int who) =>
        Put(f, FirstAdults, AllModels.Build($"Labourer{Math.Abs(who) % Walkers.CrewSize}", f.Coarse), working);

    /// <summary>About nine years old.</summary>
    public static void Child(Form f, int who) => Child(f, who, Next(f, standing));

    public static void CheeringChild(Form f, int who) => Child(f, who, Next(f, cheering));

    public static void KneelingChild(Form f, int who) => Child(f, who, kneeling, 0.36);

    public static void SittingChild(Form f, int who, double seat = Seat) => Child(f, who, Seated(f, seat / ChildSize), seat / ChildSize);

    /// <summary>In the saddle, 0.62 m high, with both hands on the bar.</summary>
    public static void RidingChild(Form f, int who) => Child(f, who, riding, 0.62 / ChildSize);

    private const double ChildSize = 0.72;

    private static void Child(Form f, int who, Pose pose, double? seat = null)
    {
        const string Name = "Child";
        int number = NoTwin(f, Name, who, children.Length);
        f.At((0, 0, 0), () =>
        {
            Note(f, Name, number, seat);
            Put(f, Children, Pedestrian.Build(Name, number, f.Coarse, children[number]), pose, seat);
        }, scale: ChildSize);
    }

    private static void Put(Form f, int who, Pose pose, double? seat = null)
    {
        const string Name = "Somebody";
        int number = NoTwin(f, Name, who, Look.Townspeople.Length + guests.Length), guest = number - Look.Townspeople.Length;
        Note(f, Name, number, seat);
        Put(f, FirstAdults + number % AdultGroups, guest < 0
            ? AllModels.Build($"Pedestrian{number}", f.Coarse) : Pedestrian.Build("Guest", number, f.Coarse, guests[guest]), pose, seat);
    }

    /// <summary>The lower the seat, the farther the feet stand from it: they would sink into the ground else.</summary>
    private static Pose Seated(Form f, double seat)
    {
        if (seat < LowestChair) return Next(f, resting);
        Pose pose = Next(f, sitting);
        return pose with { LeftShin = Down(pose.LeftThigh, pose.LeftShin), RightShin = Down(pose.RightThigh, pose.RightShin) };

        double Down(double thigh, double shin)
        {
            const double Heel = 0.07; // behind the shin, so that it touches the ground first
            double knee = seat + HipOverSeat - Gait.Thigh * Math.Cos(double.DegreesToRadians(thigh));
            if (knee >= Gait.Shin) return shin;
            double aslant = Math.Atan(Heel / Gait.Shin) + Math.Acos(knee / Math.Sqrt(Gait.Shin * Gait.Shin + Heel * Heel));
            return double.RadiansToDegrees(aslant) - thigh;
        }
    }

    private static Pose Next(Form f, Pose[] poses) => poses[f.Things.Count % poses.Length];

    /// <summary>Who is asked for, or else somebody whose double isn't near: of those, the one who is farthest away.</summary>
    private static int NoTwin(Form f, string name, int who, int count)
    {
        const int Step = 5; // shares no factor with how many there are
        return Enumerable.Range(0, count).Select(i => (Math.Abs(who) + i * Step) % count).MaxBy(number => Math.Min(Apart,
            f.Things.Where(other => other.Name == name + number).Select(other => Vector3.Distance(other.Room.Middle, f.Here))
                .DefaultIfEmpty(Apart).Min()));
    }

    /// <summary>Whoever sits takes the room over the seat.</summary>
    private static void Note(Form f, string name, int number, double? seat) =>
        f.Stands(name + number, (-0.17, (seat ?? 0) + 0.12, -0.14), (0.17, (seat ?? 0.7) + 0.8, 0.14));

    /// <param name="seat">Metres from the ground to what carries the body, if that isn't the feet.</param>
    private static void Put(Form f, int group, Model model, Pose pose, double? seat = null)
    {
        double sunk = seat is { } high ? high + HipOverSeat - (Gait.Thigh + Gait.Shin) * model.Size : 0;
        Take(model, pose);
        f.At((0, sunk, 0), () => f.Enliven(group, model, () => Take(model, pose.Moved)), yaw: -90);
    }

    private static void Take(Model model, Pose pose)
    {
        (string Part, double Lift)[] joints =
        [
            ("Body", -pose.Bend), ("ThighLeft", pose.LeftThigh + pose.Bend), ("ShinLeft", pose.LeftShin),
            ("ThighRight", pose.RightThigh + pose.Bend), ("ShinRight", pose.RightShin),
            ("ArmLeft", pose.LeftArm), ("ArmRight", pose.RightArm),
        ];
        foreach (var (part, lift) in joints) model[part].Lift = lift;
    }
}
