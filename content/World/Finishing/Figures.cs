using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>
/// People who use what has been built. They stay where they are and move a little, as somebody does who talks, waits or works. Each looks
/// along +z; who sits does so over the origin.
/// </summary>
public static class Figures
{
    /// <summary>Numbers of <see cref="Look.Townspeople"/> whom one may want to meet again.</summary>
    internal const int Hedda = 7, OldMan = 4;

    /// <summary>Who holds the record on the humps.</summary>
    internal static int Grandma => Look.Townspeople.Length;

    private const double Seat = 0.47, LowestChair = 0.25, HipOverSeat = 0.1;

    /// <summary>Metres within which nobody meets a twin.</summary>
    private const float Apart = 12;

    /// <summary>Who comes and goes together.</summary>
    private const int Children = 0, FirstAdults = 1, AdultGroups = 2;

    private const string Adult = "Somebody", Young = "Child", Athlete = "Runner";

    /// <summary>About nine years old.</summary>
    private const double ChildSize = 0.72, ChildsHead = 1.26;

    public static void Stand(Form f, int who) => Put(f, who, Next(f, Postures.Standing));

    /// <summary>Two who hold each other: the first looks along +z.</summary>
    public static void Dance(Form f, int who, int partner)
    {
        const double Half = 0.25;
        f.At((0, 0, -Half), () => Put(f, who, Postures.Dancing))
            .At((0, 0, Half), () => Put(f, partner, Postures.Dancing.Mirrored), yaw: 180);
    }

    /// <summary>The first of the two, whose partner is somebody else.</summary>
    public static void DanceAlone(Form f, int who) => f.At((0, 0, -0.25), () => Put(f, who, Postures.Dancing));

    /// <summary>A hand tells what the mouth says.</summary>
    public static void Talk(Form f, int who) => Put(f, who, Next(f, Postures.Talking));

    /// <summary>Looks straight ahead, at what happens there.</summary>
    public static void Watch(Form f, int who) => Put(f, who, Next(f, Postures.Watching) with { IsSociable = false });

    public static void Point(Form f, int who) => Put(f, who, Postures.Pointing);

    public static void Cheer(Form f, int who) => Put(f, who, Next(f, Postures.Cheering) with { IsSociable = false });

    /// <summary>Whoever reacts does so in a way of his own: he is a part by himself, and doesn't know his neighbours.</summary>
    private static Posture Of(Posture[] postures, int who) => postures[Math.Abs(who) % postures.Length];

    /// <summary>Sees something go wrong straight ahead.</summary>
    public static void Startle(Form f, int who) => Put(f, who, Of(Postures.Startled, who));

    public static void StartledChild(Form f, int who) => Child(f, who, Of(Postures.Startled, who));

    /// <summary>Where the floor gives way, or with something alive on the head.</summary>
    public static void Balance(Form f, int who) => Put(f, who, Of(Postures.Balancing, who));

    /// <summary>Holds something large over the head, with both hands.</summary>
    public static void Lift(Form f, int who) => Put(f, who, Postures.Lifting);

    public static void LiftingChild(Form f, int who) => Child(f, who, Postures.Lifting);

    /// <summary>The same in swimwear, for somebody who has just been under coffee: it stays in the hair.</summary>
    public static void LiftDripping(Form f, int who, Finish hair) =>
        Put(f, who, Postures.Lifting, bathes: true, dress: look => look with { Hair = hair });

    /// <summary>At a table, with something on the head that one takes off like a hat.</summary>
    public static void LiftOnSeat(Form f, int who) => Put(f, who, Postures.LiftingOnSeat, Seat);

    /// <summary>At a table, whoever else may have left it.</summary>
    public static void Eat(Form f, int who) => Put(f, who, Postures.Dining[0] with { IsSociable = false }, Seat);

    /// <summary>Both arms over the head, as something flies past.</summary>
    public static void Duck(Form f, int who) => Put(f, who, Postures.Ducking);

    public static void DuckingChild(Form f, int who) => Child(f, who, Postures.Ducking);

    public static void DuckingChild(Form f, int who, double seat) => Child(f, who, Postures.DuckingOnSeat, seat / ChildSize);

    /// <summary>White down to the belt.</summary>
    /// <param name="eyes">How large they are: 1 as always, and 0 when they are shut.</param>
    public static void FlouredChild(Form f, int who, double seat, double eyes) =>
        Child(f, who, Postures.Sitting[0] with { Laughs = true }, seat / ChildSize,
            dress: look => Guests.Floured(look) with { EyeSize = eyes });

    /// <summary>Holds on to the hat, and looks up at what can't be.</summary>
    public static void Marvel(Form f, int who) => Put(f, who, Of(Postures.Marvelling, who));

    public static void MarvellingChild(Form f, int who) => Child(f, who, Of(Postures.Marvelling, who));

    /// <summary>Leans back and holds on to what is 0.55 m ahead and 0.8 m high.</summary>
    public static void Pull(Form f, int who) => Put(f, who, Postures.Pulling);

    public static void PullingChild(Form f, int who) => Child(f, who, Postures.Pulling);

    /// <summary>Leans forward, shouts and waves, for somebody races past.</summary>
    public static void Urge(Form f, int who) => Put(f, who, Next(f, Postures.Urging));

    public static void UrgingChild(Form f, int who) => Child(f, who, Next(f, Postures.Urging));

    /// <summary>On the way past.</summary>
    public static void Walk(Form f, int who) => Put(f, who, Next(f, Postures.Walking));

    /// <summary>On a bench or a chair, or on a rug if the seat is no higher. At a table one eats and drinks.</summary>
    public static void Sit(Form f, int who, double seat = Seat) => Put(f, who, Seated(f, seat), seat);

    /// <summary>Lies back in a deck chair.</summary>
    public static void Lounge(Form f, int who) => Put(f, who, Next(f, Postures.Lounging), 0.29, who % 2 == 0, hasShades: who % 3 != 1);

    /// <summary>On a lounger, the legs along it.</summary>
    public static void Sunbathe(Form f, int who, double seat) =>
        Put(f, who, Next(f, Postures.Sunbathing), seat, bathes: true, hasShades: who % 3 != 1);

    /// <summary>Sits with a hand on each of two oars, 0.4 m ahead.</summary>
    public static void Row(Form f, int who, double seat) => Put(f, who, Postures.Playing, seat);

    /// <summary>At the height of the water.</summary>
    public static void Swim(Form f, int who) => Put(f, who, Next(f, Postures.Swimming), -0.2, bathes: true);

    /// <summary>On the edge of a pool, 0.1 m over the water, with the legs in it.</summary>
    public static void Paddle(Form f, int who) => Put(f, who, Next(f, Postures.Paddling), 0.05, bathes: true);

    public static void PaddlingChild(Form f, int who) => Child(f, who, Next(f, Postures.Paddling), 0.05 / ChildSize, bathes: true);

    /// <summary>In swimwear beside a pool, or standing in it.</summary>
    public static void Bathe(Form f, int who) => Put(f, who, Next(f, Postures.Talking), bathes: true);

    /// <summary>Both arms up: the water is as it should be.</summary>
    public static void BatheHappily(Form f, int who) => Put(f, who, Postures.Cheering[0] with { IsSociable = false }, bathes: true);

    /// <summary>On a stool, with both hands on the keys of a piano.</summary>
    public static void PlayPiano(Form f, int who, double seat = Seat) => Put(f, who, Postures.Playing, seat);

    /// <summary>A horn at the lips, so many times as large as a trumpet.</summary>
    public static void PlayHorn(Form f, int who, double size = 1) => Put(f, who, Postures.Blowing, fit: (model, posture) =>
    {
        if (!f.Coarse) Horn(model["Head"].Form, size);
        return posture;
    });

    /// <summary>An accordion 0.3 m before the chest, or a double bass to the left of it.</summary>
    public static void PlayAccordion(Form f, int who) => Put(f, who, Postures.Squeezing);

    public static void PlayBass(Form f, int who) => Put(f, who, Postures.Plucking);

    /// <summary>Bent over a bench, a stall or an engine.</summary>
    public static void Work(Form f, int who) => Put(f, who, Postures.Working);

    /// <summary>Among flowers, or before a wheel.</summary>
    public static void Kneel(Form f, int who) => Put(f, who, Next(f, Postures.Kneeling));

    /// <summary>On a wall of rock towards -z, each hand and foot on a hold: the origin is below the feet.</summary>
    /// <param name="away">Metres to the rock from so far to the right of the origin and above it.</param>
    public static void Climb(Form f, int who, Finish holds, Func<double, double, double> away) => f.At((0, 0, 0), () =>
        Put(f, who, Turned(f, Postures.Climbing), fit: (model, posture) => OnHolds(f.Use(holds), posture, model.Size, away)), yaw: 180);

    public static void ClimbingChild(Form f, int who, Finish holds, Func<double, double, double> away) => f.At((0, 0, 0), () =>
        Child(f, who, Turned(f, Postures.Climbing), fit: (model, posture) => OnHolds(f.Use(holds), posture, model.Size,
            (right, up) => away(right * ChildSize, up * ChildSize) / ChildSize)), yaw: 180);

    /// <summary>Up something that offers a hold everywhere.</summary>
    public static void ClimbingChild(Form f, int who) => f.At((0, 0, 0), () => Child(f, who, Turned(f, Postures.Climbing)), yaw: 180);

    /// <summary>Looks up at somebody who climbs, with both hands ready for a fall.</summary>
    public static void Spot(Form f, int who) => Put(f, who, Postures.Belaying);

    /// <summary>Reaches as far as the rock is away, and puts a hold there for each hand and foot. The knees point outwards.</summary>
    private static Posture OnHolds(Form f, Posture posture, double size, Func<double, double, double> away)
    {
        const double Hips = 0.93, Shoulders = 0.45, ShoulderAside = 0.18, Arm = 0.46, Knob = 0.085, KneesOut = 2.5;
        return posture with
        {
            LeftHand = Grip(posture.LeftHand, 1), RightHand = Grip(posture.RightHand, -1),
            LeftFoot = Tread(posture.LeftFoot, 1), RightFoot = Tread(posture.RightFoot, -1),
        };

        Hand Grip(Hand hand, int side)
        {
            const double Palm = 0.06, Out = 0.07, Nearest = 0.04, Lower = 0.04;
            double hips = Hips - posture.Sunk, rock = Rock(hand.Up);
            for (; !IsInReach(hand.Up, rock - Out) && hand.Up > Shoulders; rock = Rock(hand.Up)) hand = hand with { Up = hand.Up - Lower };
            double ahead = Math.Max(rock - Out, Nearest);
            Hold(side * (hand.Aside - Palm / 2), hips + hand.Up + Palm, ahead + 0.02, rock);
            return hand with { Ahead = ahead, Sway = 0 };

            double Rock(double up) => Away(side * hand.Aside, hips + up + Palm);

            bool IsInReach(double up, double ahead) =>
                ahead * ahead + Math.Pow(up - Shoulders, 2) + Math.Pow(hand.Aside - ShoulderAside, 2) < Arm * Arm;
        }

        Foot Tread(Foot foot, int side)
        {
            const double Toes = 0.17, Ball = 0.07, Nearest = 0.02, Farthest = 0.4;
            double rock = Away(side * foot.Aside, foot.Up), ahead = Math.Clamp(rock - Toes, Nearest, Farthest);
            Hold(side * (foot.Aside + 0.04), foot.Up - Knob + 0.05, ahead + Ball, rock);
            return foot with { Ahead = ahead, Knee = foot.Knee * KneesOut };
        }

        double Away(double left, double up) => away(-left * size, up * size) / size;

        void Hold(double left, double up, double from, double rock)
        {
            const double Round = 0.03, Within = 0.1;
            f.Limb(f.Coarse ? 4 : 8, (At(from), 0.05 * size), (At(from + Round), Knob * size),
                (At(Math.Max(rock, from + Round) + Within), Knob * size));

            Point At(double ahead) => (left * size, up * size, ahead * size);
        }
    }

    /// <summary>Its legs lie before it: on a seesaw, a rug or a sledge.</summary>
    public static void ChildOnBoard(Form f, int who, double seat) => Child(f, who, Postures.Stretched, seat / ChildSize);

    /// <summary>Down a slide that lies below the origin, with both hands in the air.</summary>
    public static void SlidingChild(Form f, int who) => Child(f, who, Postures.Sliding, 0);

    /// <summary>Somebody who has run a marathon, and wears a medal for it.</summary>
    public static void Runner(Form f, int who, bool cheers = false) =>
        Runner(f, who, Next(f, cheers ? Postures.Cheering : Postures.Talking), hasMedal: true);

    /// <summary>Both arms up, on a part that still moves.</summary>
    public static void Win(Form f, int who) => Runner(f, who, Postures.Winning with { Strides = true }, hasMedal: false);

    /// <summary>Both hands on the head, for somebody else was faster.</summary>
    public static void MarvellingRunner(Form f, int who) => Runner(f, who, Postures.Marvelling[1], hasMedal: false);

    /// <summary>Seconds in which both feet have been ahead once, if it is drawn as a part that moves.</summary>
    public const double RunningStride = 0.62, WalkingStride = 1.15;

    /// <summary>Somebody who still runs the marathon, on a part that moves.</summary>
    public static void RunOn(Form f, int who) => Runner(f, who, Postures.Running[0] with { Strides = true }, hasMedal: false);

    /// <summary>Walks on a part that moves.</summary>
    public static void WalkOn(Form f, int who) => Put(f, who, Postures.Walking[0] with { Strides = true });

    /// <summary>Runs on a part that moves, in everyday clothes.</summary>
    public static void HurryOn(Form f, int who) => Put(f, who, Postures.Running[0] with { Strides = true });

    /// <summary>Runs on a part that moves.</summary>
    public static void RunningChildOn(Form f, int who) => Child(f, who, Postures.Running[0] with { Strides = true, Laughs = true });

    /// <summary>Held by both hands over the ground: its legs go on running.</summary>
    public static void FlyingChild(Form f, int who) => Child(f, who, Postures.Running[0] with
    {
        LeftHand = Postures.Winning.LeftHand, RightHand = Postures.Winning.RightHand, Strides = true, Laughs = true,
    });

    /// <summary>The same for somebody who should know better.</summary>
    public static void Fly(Form f, int who) => Put(f, who, Postures.Running[0] with
    {
        LeftHand = Postures.Winning.LeftHand with { Aside = 0.16 }, RightHand = Postures.Winning.RightHand with { Aside = 0.16 },
        Strides = true, Laughs = true,
    });

    /// <summary>Empties a watering can over what grows 1.1 m ahead.</summary>
    public static void Water(Form f, int who)
    {
        const int Jets = 24;
        Put(f, who, Postures.Watering);
        f.At((0, 0.6, 0.4), () => LittleThings.WateringCan(f), yaw: -90, pitch: -26, scale: 1.25).Use(SpringWater);
        for (int i = 0; i < (f.Coarse ? 0 : Jets); i++)
        {
            double aside = i % 6 - 2.5, ahead = 0.6 + i / 6 * 0.08;
            f.Drip((aside * 0.012, 0.76, 0.94), (aside * 0.09, 0.15, ahead), 0.15, 0.006);
        }
    }

    private static void Runner(Form f, int who, Posture posture, bool hasMedal)
    {
        const int FirstNumber = 14;
        int number = NoTwin(f, Athlete, who, Guests.Runners.Length);
        Note(f, Athlete, number, seat: null);
        Look look = Posed(Guests.Runners[number], posture);
        Model model = Pedestrian.Build(Athlete, number, f.Coarse, look, isPosed: true);
        Form chest = model["Chest"].Form;
        chest.At((0, -Pedestrian.Waist, 0), () => new Torso(look.IsWoman).Bib(chest, $"{FirstNumber + number * 13}"));
        if (hasMedal) chest.Use(SignGold).Cylinder((0.05, 0.27, 0), (0.135, 0.27, 0), 0.035, 10, 0);
        Put(f, FirstAdults + 1, model, posture);
    }

    /// <summary>One of the crew, with a helmet.</summary>
    public static void Labourer(Form f, int who) => Labourer(f, who, Postures.Working);

    public static void KneelingLabourer(Form f, int who) => Labourer(f, who, Next(f, Postures.Kneeling));

    /// <summary>Has a cup of tea.</summary>
    public static void RestingLabourer(Form f, int who) => Labourer(f, who, Postures.Standing[0] with { IsSociable = false });

    public static void StartledLabourer(Form f, int who) => Labourer(f, who, Of(Postures.Startled, who));

    /// <summary>On a board with wheels, the legs towards +z, with both hands in the machine above.</summary>
    public static void LyingLabourer(Form f, int who)
    {
        const double Board = 0.1;
        f.Use(ShopRed).Box((-0.26, 0.06, -0.95), (0.26, Board, 0.2), 0.02).Use(FrameDark);
        foreach (double x in new[] { -0.2, 0.2 })
            foreach (double z in new[] { -0.85, 0.1 }) f.Cylinder((x - 0.02, 0.035, z), (x + 0.02, 0.035, z), 0.035, 8, 0);
        Labourer(f, who, Postures.Lying, Board);
    }

    private static void Labourer(Form f, int who, Posture posture, double? seat = null) =>
        Put(f, FirstAdults, Pedestrian.BuildLabourer(Math.Abs(who) % Walkers.CrewSize, f.Coarse, isPosed: true), posture, seat);

    public static void Child(Form f, int who) => Child(f, who, Next(f, Postures.Standing));

    public static void WatchingChild(Form f, int who) => Child(f, who, Next(f, Postures.Watching) with { IsSociable = false });

    public static void CheeringChild(Form f, int who) => Child(f, who, Next(f, Postures.Cheering));

    /// <summary>In swimwear, with the arms in the air.</summary>
    public static void BathingChild(Form f, int who) => Child(f, who, Next(f, Postures.Cheering), bathes: true);

    /// <summary>In swimwear, with the legs drawn up, as one jumps into a pool.</summary>
    public static void JumpingBather(Form f, int who) => Child(f, who, Postures.Sliding, 0, bathes: true);

    /// <summary>Holds out a bottle of milk, 0.6 m ahead and 0.8 m above the ground.</summary>
    public static void FeedingChild(Form f, int who) => Child(f, who, Postures.Feeding);

    /// <summary>One arm straight ahead, the palm up: so far and no farther.</summary>
    public static void StoppingChild(Form f, int who) => Child(f, who, Postures.Stopping);

    /// <summary>After a ball, or after whoever is it.</summary>
    public static void RunningChild(Form f, int who) => Child(f, who, Next(f, Postures.Running) with { Laughs = true });

    public static void KneelingChild(Form f, int who) => Child(f, who, Next(f, Postures.Kneeling));

    public static void SittingChild(Form f, int who, double seat = Seat) => Child(f, who, Seated(f, seat), seat / ChildSize);

    /// <summary>On a swing, with a hand on either rope.</summary>
    public static void SwingingChild(Form f, int who, double seat) => Child(f, who, Postures.Swinging, seat / ChildSize);

    /// <summary>The same for somebody who hasn't done so for years.</summary>
    public static void Swing(Form f, int who, double seat) => Put(f, who, Postures.Swinging, seat);

    /// <summary>In the saddle, 0.62 m high, with both hands on the bar.</summary>
    public static void RidingChild(Form f, int who) => Child(f, who, Postures.Riding, 0.62 / ChildSize);

    /// <summary>In a saddle at the origin, with one hand on the pole 0.36 m ahead; some wave with the other.</summary>
    public static void ChildOnHorse(Form f, int who) => Child(f, who, Next(f, Postures.OnHorse), 0);

    /// <summary>On the pedals, 0.71 m high, behind the saddle and with the elbows out, as one takes a jump.</summary>
    public static void RacingChild(Form f, int who, Finish helmet) => Child(f, who, Postures.Racing, 0.71 / ChildSize,
        fit: (model, posture) =>
        {
            BicycleHelmet(model["Head"].Form.Use(helmet));
            return posture;
        });

    /// <summary>The same for somebody who is so many times as tall as a child, as the bicycle has to be.</summary>
    public static void Race(Form f, int who, Finish coat) => Put(f, who, Postures.Racing, 0.71 / ChildSize,
        dress: look => Guests.InFrock(look, coat));

    /// <summary>Lets the bicycle roll, with both arms in the air.</summary>
    public static void WinRace(Form f, int who, Finish coat) => Put(f, who, Postures.Racing with
    {
        LeftHand = Postures.Winning.LeftHand, RightHand = Postures.Winning.RightHand, Hips = new(12), Chest = new(-6), Head = new(-10),
    }, 0.71 / ChildSize, dress: look => Guests.InFrock(look, coat));

    public const double AdultToChild = 1 / ChildSize;

    /// <param name="fit">Adds what only this child has or holds on to, and makes the posture suit it.</param>
    private static void Child(Form f, int who, Posture posture, double? seat = null, bool bathes = false,
        Func<Model, Posture, Posture>? fit = null, Func<Look, Look>? dress = null)
    {
        int number = NoTwin(f, Young, who, Guests.Children.Length);
        Look look = Guests.Children[number] with { HeadSize = ChildsHead };
        if (dress is not null) look = dress(look);
        f.At((0, 0, 0), () =>
        {
            Note(f, Young, number, seat);
            Model model = Pedestrian.Build(Young, number, f.Coarse, Dressed(look, number, posture, seat, bathes), isPosed: true);
            Put(f, Children, model, fit?.Invoke(model, posture) ?? posture, seat);
        }, scale: ChildSize);
    }

    /// <summary>For a child's head, with a dark slot along each side through which the wind blows.</summary>
    private static void BicycleHelmet(Form f) => f.At((0, 0.005, 0), () =>
    {
        f.Loft(14, (0.235, -0.01, 0, 0), (0.235, -0.01, 0.15, 0.125), (0.25, -0.008, 0.166, 0.14), (0.3, -0.01, 0.16, 0.134),
            (0.36, -0.016, 0.128, 0.104), (0.4, -0.022, 0.076, 0.056), (0.412, -0.022, 0, 0));
        if (f.Coarse) return;
        f.Use(OstrinBlack);
        foreach (double z in new[] { -0.06, 0.06 }) f.Beam((-0.13, 0.36, z), (0.09, 0.37, z * 0.8), 0.022);
    });

    /// <param name="fit">Adds what only this one has or holds on to, and makes the posture suit it.</param>
    /// <param name="dress">Changes what this one wears, or what clings to him.</param>
    private static void Put(Form f, int who, Posture posture, double? seat = null, bool bathes = false, bool hasShades = false,
        Func<Model, Posture, Posture>? fit = null, Func<Look, Look>? dress = null)
    {
        int number = NoTwin(f, Adult, who, Look.Townspeople.Length + Guests.Adults.Length), guest = number - Look.Townspeople.Length;
        Note(f, Adult, number, seat);
        Look look = Dressed(guest < 0 ? Look.Townspeople[number] : Guests.Adults[guest], number, posture, seat, bathes);
        if (dress is not null) look = dress(look);
        Model model = Pedestrian.Build(Adult, number, f.Coarse, look with { HasSunglasses = hasShades }, isPosed: true);
        Put(f, FirstAdults + number % AdultGroups, model, fit?.Invoke(model, posture) ?? posture, seat);
    }

    private static Look Dressed(Look look, int number, Posture posture, double? seat, bool bathes)
    {
        bool isBusy = posture.Sunk > 0.1;
        if (isBusy || look.Bag == Bag.Shopping) look = look with { Bag = Bag.None }; // hands do something else
        return Posed(bathes ? Guests.Bathing(look, number) : seat is null && posture.Sunk < 0.2 ? look : Guests.Seated(look), posture);
    }

    /// <summary>With the face and the hands that go with it.</summary>
    private static Look Posed(Look look, Posture posture) => look with
    {
        Laughs = posture.Laughs, GripsLeft = posture.LeftHand.Held != Held.Nothing, GripsRight = posture.RightHand.Held != Held.Nothing,
    };

    private static Posture Seated(Form f, double seat) => Next(f,
        seat < LowestChair ? Postures.Resting : HasTable(f) ? Postures.Dining : Postures.Sitting);

    private static bool HasTable(Form f)
    {
        const float Near = 0.8f;
        const double Ahead = 65;
        return f.Things.Exists(thing => thing.Name == "Table" && Edge(thing.Room) is var edge
            && Vector3.Distance(edge, f.Here with { Y = edge.Y }) < Near && Math.Abs(f.TurnTowards(edge)) < Ahead);

        Vector3 Edge(SolidBox table)
        {
            Vector3 across = Vector3.Cross(table.Along, Vector3.UnitY);
            Vector3 away = f.Here - table.Middle;
            float along = Math.Clamp(Vector3.Dot(away, table.Along), -table.Size.X / 2, table.Size.X / 2);
            float aside = Math.Clamp(Vector3.Dot(away, across), -table.Size.Z / 2, table.Size.Z / 2);
            return table.Middle + table.Along * along + across * aside;
        }
    }

    private static Posture Next(Form f, Posture[] postures) => Turned(f, postures[f.Things.Count % postures.Length]);

    /// <summary>Every other one has left and right changed.</summary>
    private static Posture Turned(Form f, Posture posture) => f.Things.Count % 2 == 0 ? posture : posture.Mirrored;

    /// <summary>Whoever is asked for, or else somebody whose double isn't near: of those, the one who is farthest away.</summary>
    private static int NoTwin(Form f, string name, int who, int count)
    {
        const int Step = 7; // shares no factor with how many there are
        return Enumerable.Range(0, count).Select(i => (Math.Abs(who) + i * Step) % count).MaxBy(number => Math.Min(Apart,
            f.Things.Where(other => other.Name == name + number).Select(other => Vector3.Distance(other.Room.Middle, f.Here))
                .DefaultIfEmpty(Apart).Min()));
    }

    /// <summary>Whoever sits takes the room over the seat.</summary>
    private static void Note(Form f, string name, int number, double? seat) =>
        f.Stands(name + number, (-0.17, (seat ?? 0) + 0.12, -0.14), (0.17, (seat ?? 0.7) + 0.8, 0.14));

    /// <param name="seat">Metres from the ground to what carries the body, if that isn't the feet.</param>
    private static void Put(Form f, int group, Model model, Posture posture, double? seat = null)
    {
        double standing = (Gait.Thigh + Gait.Shin) * model.Size;
        double hips = seat is { } high ? high + HipOverSeat : standing - posture.Sunk * model.Size;
        double ground = standing - hips;
        if (posture.IsSociable && Neighbour(f) is { } turn) posture = posture with { Head = posture.Head with { Left = turn } };
        if (!f.Coarse)
        {
            Give(model["HandLeft"], posture.LeftHand.Held, -1);
            Give(model["HandRight"], posture.RightHand.Held, 1);
        }
        Limbs.Take(model, posture, ground);
        f.At((0, -ground, 0), () => f.Enliven(group, model, () => Limbs.Take(model, posture.Moved, ground)), yaw: -90);
    }

    /// <summary>Degrees by which one turns the head to look at whoever is nearest, if there is somebody whom one can look at.</summary>
    private static double? Neighbour(Form f)
    {
        const float Near = 2, Self = 0.3f;
        const double Seen = 100, Farthest = 52;
        double? turn = null;
        float nearest = Near;
        foreach (Standing other in f.Things)
        {
            if (!other.Name.StartsWith(Adult, StringComparison.Ordinal) && !other.Name.StartsWith(Young,
                StringComparison.Ordinal)) continue;
            float distance = Vector3.Distance((other.Room.Middle - f.Here) with { Y = 0 }, Vector3.Zero);
            if (distance < Self || distance > nearest) continue;
            double towards = f.TurnTowards(other.Room.Middle);
            if (Math.Abs(towards) > Seen) continue;
            nearest = distance;
            turn = Math.Clamp(towards * 0.8, -Farthest, Farthest);
        }
        return turn;
    }

    /// <summary>Puts something into a hand: what is upright there lies along the thumb.</summary>
    private static void Give(Part hand, Held held, int side) => hand.Form.Within(Matrix4x4.CreateScale(1, 1, side), () =>
        hand.Form.At((0, -0.085, -0.045), () => Thing(hand.Form, held), pitch: -90));

    /// <summary>Its axis is y, and the fingers point along x.</summary>
    private static void Thing(Form f, Held held)
    {
        switch (held)
        {
            case Held.Cup:
                f.Use(FrameWhite).Cone((0, -0.04, 0), (0, 0.06, 0), 0.03, 0.04, 10, 0).Use(WoodDark).Cylinder((0, 0.05, 0), (0, 0.062, 0),
                    0.034, 8, 0);
                break;
            case Held.Glass:
                f.Use(MerchantOrange.Lighter(20)).Cone((0, -0.05, 0), (0, 0.075, 0), 0.028, 0.035, 10, 0).Use(Linen)
                    .Beam((0.01, 0.05, 0), (0.03, 0.14, 0), 0.008);
                break;
            case Held.Fork:
                f.Use(Chrome).Beam((-0.02, 0.01, 0.01), (0.12, 0.05, -0.02), 0.009).Block((0.11, 0.04, -0.03), (0.15, 0.048, -0.008));
                break;
            case Held.Ice:
                f.Use(Straw).Cone((0, -0.07, 0), (0, 0.05, 0), 0.006, 0.032, 8, 0).Use(BlossomRose.On(SurfaceKind.Cloth))
                    .Loft(8, (0.04, 0, 0, 0), (0.05, 0, 0.034, 0.034), (0.08, 0, 0.036, 0.036), (0.108, 0, 0, 0));
                break;
            case Held.Milk:
                f.Use(FrameWhite).Cylinder((-0.02, 0.02, 0), (0.24, -0.03, 0), 0.06, 12, 0.015).Use(ShopRed.Lighter(30))
                    .Cone((0.24, -0.03, 0), (0.33, -0.05, 0), 0.045, 0.015, 8, 0);
                break;
            case Held.Book:
                foreach (int page in new[] { -1, 1 })
                    f.At((0.02, 0.03, -0.09), () => f.Use(CraneBlue.On(SurfaceKind.Cloth)).Box((0, -0.1, 0), (0.012, 0.1, 0.13), 0)
                        .Use(FrameWhite).Box((-0.008, -0.095, 0), (0, 0.095, 0.125), 0), yaw: page > 0 ? -14 : 194);
                break;
        }
    }

    /// <summary>Its mouthpiece is at the lips of the head that it belongs to.</summary>
    private static void Horn(Form f, double size) => f.At((0.128, 0.088, 0), () => f.Use(Brass)
        .Tube(0.011, 0.03, (0, 0, 0), (0.3, 0, 0), (0.34, -0.045, 0), (0.3, -0.09, 0), (0.12, -0.09, 0), (0.08, -0.045, 0), (0.12, -0.008,
            0))
        .Cone((0.3, 0, 0), (0.46, 0, 0), 0.013, 0.03, 12, 0).Cone((0.46, 0, 0), (0.54, 0, 0), 0.03, 0.075, 12, 0), pitch: -6, scale: size);
}
