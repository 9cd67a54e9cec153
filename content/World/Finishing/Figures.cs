using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>
/// People who use what has been built. They stay where they are: in the middle of what they do, so that nobody waits for them to move.
/// Each looks along +z; who sits does so over the origin.
/// </summary>
internal static class Figures
{
    /// <summary>Numbers of <see cref="Look.Townspeople"/> whom one may want to meet again.</summary>
    public const int Hedda = 7, OldMan = 4;

    private const double Seat = 0.47;

    private static readonly Look[] children =
    [
        new(BrennarYellow.On(Engine.SurfaceKind.Cloth), Jeans, SkinFair, HairBrown, HairCut.Tail) { IsWoman = true, Shoes = ShoeWhite },
        new(ShopRed.On(Engine.SurfaceKind.Cloth), ClothInk, SkinBrown, HairBlack, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
        new(TrevaBlue.On(Engine.SurfaceKind.Cloth), ClothSand, SkinFair, HairBlond, HairCut.Bob) { IsWoman = true, HasBareArms = true },
        new(QuistGreen.On(Engine.SurfaceKind.Cloth), Jeans, SkinTan, HairBrown, HairCut.Parted) { Shoes = ShoeWhite, HasBareArms = true },
    ];

    /// <summary>Degrees: `Bend` forward at the hips, and how far each limb is lifted forward from where it hangs.</summary>
    private readonly record struct Pose(double Bend, double LeftThigh, double LeftShin, double RightThigh, double RightShin,
        double LeftArm, double RightArm);

    private static readonly Pose
        standing = new(0, 3, -2, -4, -3, 6, 12),
        talking = new(2, 0, 0, 8, -12, 14, 62),
        pointing = new(-2, 6, -4, -6, -2, 4, 96),
        cheering = new(-5, 2, 0, -3, -3, 150, 165),
        sitting = new(-6, 82, -84, 88, -80, 34, 42),
        working = new(28, 4, -4, -6, -6, 62, 74),
        kneeling = new(30, 62, -118, 10, -98, 58, 72),
        walking = new(3, 24, -8, -20, -14, -18, 22),
        riding = new(32, 58, -64, 28, -58, 72, 72);

    public static void Stand(Form f, int who) => Put(f, who, standing);

    /// <summary>A hand tells what the mouth says.</summary>
    public static void Talk(Form f, int who) => Put(f, who, talking);

    public static void Point(Form f, int who) => Put(f, who, pointing);

    public static void Cheer(Form f, int who) => Put(f, who, cheering);

    public static void Walk(Form f, int who) => Put(f, who, walking);

    /// <summary>On a bench or a chair.</summary>
    public static void Sit(Form f, int who, double seat = Seat) => Put(f, who, sitting, seat);

    /// <summary>Bent over a bench, a stall or an engine.</summary>
    public static void Work(Form f, int who) => Put(f, who, working);

    /// <summary>Among flowers, or before a wheel.</summary>
    public static void Kneel(Form f, int who) => Put(f, who, kneeling, 0.36);

    /// <summary>One of the crew, with a helmet.</summary>
    public static void Labourer(Form f, int who) =>
        Put(f, AllModels.Build($"Labourer{Math.Abs(who) % Walkers.CrewSize}", f.Coarse), working);

    /// <summary>About nine years old.</summary>
    public static void Child(Form f, int who) => Child(f, who, standing);

    public static void CheeringChild(Form f, int who) => Child(f, who, cheering);

    public static void KneelingChild(Form f, int who) => Child(f, who, kneeling, 0.36);

    public static void SittingChild(Form f, int who, double seat = Seat) => Child(f, who, sitting, seat / ChildSize);

    /// <summary>In the saddle, 0.62 m high, with both hands on the bar.</summary>
    public static void RidingChild(Form f, int who) => Child(f, who, riding, 0.62 / ChildSize);

    private const double ChildSize = 0.72;

    private static void Child(Form f, int who, Pose pose, double? seat = null)
    {
        int number = Math.Abs(who) % children.Length;
        f.At((0, 0, 0), () => Put(f, Pedestrian.Build("Child", number, f.Coarse, children[number]), pose, seat), scale: ChildSize);
    }

    private static void Put(Form f, int who, Pose pose, double? seat = null) =>
        Put(f, AllModels.Build($"Pedestrian{Math.Abs(who) % Look.Townspeople.Length}", f.Coarse), pose, seat);

    /// <param name="seat">Metres from the ground to what carries the body, if that isn't the feet.</param>
    private static void Put(Form f, Model model, Pose pose, double? seat = null)
    {
        const double HipOverSeat = 0.1;
        (string Part, double Lift)[] joints =
        [
            ("Body", -pose.Bend), ("ThighLeft", pose.LeftThigh + pose.Bend), ("ShinLeft", pose.LeftShin),
            ("ThighRight", pose.RightThigh + pose.Bend), ("ShinRight", pose.RightShin),
            ("ArmLeft", pose.LeftArm), ("ArmRight", pose.RightArm),
        ];
        foreach (var (part, lift) in joints) model[part].Lift = lift;
        double sunk = seat is { } high ? high + HipOverSeat - (Gait.Thigh + Gait.Shin) * model.Size : 0;
        f.At((0, sunk, 0), () =>
        {
            foreach (Part part in model.Parts) f.Within(part.Frame, () => f.Copy(part.Form));
        }, yaw: -90);
    }
}
