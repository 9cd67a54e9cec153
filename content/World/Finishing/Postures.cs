/*
 * Holds a stock of ready-made body postures, built once by static initialisers and then only read
 * from here. Private helpers fix the legs and a basic lean for a kind of stance, shared hands fill
 * in the arms, and `with` makes changed copies of the immutable records. Static fields are
 * initialised from top to bottom, so a shared hand, foot or posture has to stand above whatever
 * uses it: read too early, a hand or foot is silently all zeros, and a posture or array is null
 * and throws. Some rows are derived from others, such as `Paddling` from `Sitting` and
 * `Sunbathing` from `Lounging`, and follow changes made there.
 */
namespace Kr.Content.World.Finishing;

/// <summary>How people stand, sit, run and play. Nobody does it as his neighbour does: each takes the next of a row.</summary>
internal static class Postures
{
    // Hands that do nothing else. Hips are 0.93 m high, shoulders 0.45 m above them.
    private static readonly Hand
        hanging = new(0.07, 0.0, 0.245) { Sway = 0.012 },
        pocketed = new(0.07, 0.02, 0.195) { Elbow = (-1, 0, 0.7) },
        onHip = new(-0.02, 0.11, 0.205) { Elbow = (-0.45, 0, 1) },
        folded = new(0.215, 0.07, 0.035) { Elbow = (-0.5, -0.5, 1) },
        behind = new(-0.17, 0.07, 0.03) { Elbow = (-0.6, 0, 1) },
        cup = new(0.27, 0.25, 0.12, Hold.Upright, Held.Cup) { Sway = 0.02 },
        glass = new(0.28, 0.27, 0.14, Hold.Upright, Held.Glass) { Sway = 0.02 },
        ice = new(0.2, 0.41, 0.09, Hold.Upright, Held.Ice) { Sway = 0.03 },
        telling = new(0.3, 0.22, 0.22, Hold.Upright) { Sway = 0.1 },
        raised = new(0.14, 0.9, 0.27) { Sway = -0.09, Elbow = (0.4, -0.2, 1) },
        shouting = new(0.33, 0.53, 0.1) { Elbow = (0, -0.5, 1) },
        onThighs = new(0.2, 0, 0.18) { Elbow = (-0.3, 0, 1) };

    /// <summary>The weight rests on the right leg; the hips sink towards the other, and the shoulders lean back over them.</summary>
    private static Posture AtEase(Hand left, Hand right) =>
        new(new(0.1, 0.17) { Out = 24, Knee = 0.3 }, new(-0.02, 0.045), left, right)
        {
            // A negative `Right` raises the right side, so the hips drop by 4 degrees on the left,
            // where the free leg is, while the chest drops by 7 on the right. A caller that sets
            // `Chest` replaces all three of its angles and loses this counter-lean.
            Hips = new(-1, 5, -4), Chest = new(1, -7, 7), Head = new(3, 5, -4),
        };

    /// <summary>
    /// Both feet carry him, so the hips keep no tilt at all. Callers override whole tilts: `Chest =
    /// new(-4)` also sets the 4 degrees to the left back to 0, while a `Head` that isn't mentioned
    /// stays at (3, 0, 2).
    /// </summary>
    private static Posture OnBothFeet(Hand left, Hand right) =>
        new(new(0.03, 0.12) { Out = 18 }, new(-0.04, 0.13) { Out = 14 }, left, right) { Chest = new(-2, 4, 0), Head = new(3, 0, 2) };

    /// <summary>
    /// `Sway` is taken out so that the hands stay 0.9 m above the hips in `Moved` too; with that of
    /// `raised` they would drop to 0.81 and leave what they hold up. Chest and head still move a
    /// little.
    /// </summary>
    public static readonly Posture Lifting = OnBothFeet(raised with { Sway = 0 }, raised with { Sway = 0 }) with
    {
        Laughs = true, IsSociable = false, Chest = new(-4), Head = new(-4),
    };

    /// <summary>
    /// `Mirrored` comes before a following `with`, so the values in such a `with` are meant for the
    /// side on which they end up. `AtEase(hanging, onHip).Mirrored` puts the weight on the left leg
    /// and the left hand on the hip. `Aside` keeps its sign when sides change, as it counts
    /// outwards from the middle for either side. In the clapping posture opposite sways take the
    /// hands from 0.36 to 0.39 and 0.33.
    /// </summary>
    public static readonly Posture[]
        Standing =
        [
            AtEase(cup, pocketed), AtEase(hanging, onHip).Mirrored, OnBothFeet(folded, folded), AtEase(ice, hanging),
            OnBothFeet(behind, behind), AtEase(onHip, hanging), AtEase(glass, hanging).Mirrored,
        ],
        Talking =
        [
            AtEase(telling, pocketed) with { Laughs = true }, OnBothFeet(telling with { Up = 0.3 }, hanging) with { Chest = new(6, 6, 2) },
            AtEase(telling, glass).Mirrored, AtEase(onHip, telling) with { Laughs = true, Head = new(-6, 0, 5) },
        ],
        Cheering =
        [
            OnBothFeet(raised, raised) with { Laughs = true, Chest = new(-5, 0, 0), Head = new(-6, 0, 0) },
            AtEase(raised with { Ahead = 0.05 }, hanging with { Up = 0.05 }) with { Laughs = true },
            OnBothFeet(new(0.3, 0.36, 0.055, Hold.Upright) { Sway = 0.03 }, new(0.3, 0.36, 0.05, Hold.Upright) { Sway = -0.03 }) with
            {
                Laughs = true, Chest = new(3, 0, 0), // he claps
            },
            AtEase(raised, raised with { Up = 0.8, Aside = 0.34 }).Mirrored with { Laughs = true },
        ],
        Urging =
        [
            OnBothFeet(raised with { Ahead = 0.34, Up = 0.78 }, raised with { Ahead = 0.3, Up = 0.84 }) with
            {
                Laughs = true, IsSociable = false, Hips = new(10), Chest = new(10, 8, 3), Head = new(-14, 10), Sunk = 0.03,
            },
            AtEase(shouting, shouting) with
            {
                Laughs = true, IsSociable = false, Hips = new(10, 6), Chest = new(16, 8), Head = new(-12, 4),
            },
            OnBothFeet(new(0.42, 0.46, 0.24) { Sway = 0.1 }, raised with { Up = 0.86 }) with
            {
                Laughs = true, IsSociable = false, Hips = new(8, -8, 5), Chest = new(12, -14, 6), Head = new(-10, 8), Sunk = 0.04,
            },
            OnBothFeet(onThighs, onThighs) with
            {
                Laughs = true, IsSociable = false, Hips = new(5, 6), Chest = new(12, 6), Head = new(-12, 8), Sunk = 0.04,
            },
            AtEase(raised with { Ahead = 0.26 }, onHip).Mirrored with
            {
                Laughs = true, IsSociable = false, Hips = new(6, 8, 6), Chest = new(14, 12, 8), Head = new(-8, 6, -6),
            },
        ],
        Watching =
        [
            AtEase(hanging, onHip), OnBothFeet(folded, folded), AtEase(glass, pocketed).Mirrored,
            OnBothFeet(behind, behind), AtEase(ice, hanging),
        ];

    /// <summary>
    /// For an upright trunk: 0.79 above the hips is 0.34 above the shoulders. Without `Sway` the
    /// hands stay on the head while the chest moves. It has to stay above `Startled`, which copies
    /// its value during initialisation.
    /// </summary>
    private static readonly Hand onHead = new(0.03, 0.79, 0.12) { Elbow = (0.2, 0.1, 1) };

    /// <summary>Something goes wrong before their eyes: both hands on the head, one on the hat, or one before the mouth.</summary>
    public static readonly Posture[] Startled =
    [
        OnBothFeet(onHead, onHead) with { IsSociable = false, Chest = new(-7), Head = new(-5), Sunk = 0.03 },
        AtEase(onHead, new(0.36, 0.4, 0.34) { Sway = 0.05 }) with
        {
            IsSociable = false, Hips = new(-6, 4), Chest = new(-8, 6), Laughs = true,
        },
        OnBothFeet(new(0.27, 0.56, 0.05) { Elbow = (0, -0.6, 1) }, new(0.42, 0.46, 0.2) { Sway = 0.03 }) with
        {
            IsSociable = false, Hips = new(-5), Chest = new(-7, 10), Head = new(-2, -6), Sunk = 0.04,
        },
    ];

    /// <summary>On a floor that gives way: legs apart, and both arms look for something to hold on to.</summary>
    public static readonly Posture[] Balancing =
    [
        new(new(0.1, 0.3) { Out = 24, Knee = 0.5 }, new(-0.06, 0.28) { Out = 24, Knee = 0.5 }, new(0.12, 0.62, 0.56) { Sway = 0.14 },
            new(0.08, 0.4, 0.6) { Sway = -0.14 })
        {
            // The hips are at 0.93 - 0.15 = 0.78 m, and hands count from there, so the left one is
            // 1.4 m above the ground. Opposite sways work like a pair of scales: in `Moved` the
            // left hand goes from 0.62 to 0.76, the right one from 0.4 to 0.26.
            Sunk = 0.15, Hips = new(6, 0, 6), Chest = new(4, 8, 8), Head = new(-6, 6, -8), IsSociable = false, Laughs = true,
        },
        new(new(0.26, 0.2) { Out = 14, Knee = 0.4 }, new(-0.24, 0.2) { Out = 26, Knee = 0.4 }, new(-0.2, 0.55, 0.46) { Sway = -0.16 },
            new(0.36, 0.66, 0.34) { Sway = 0.16 })
        {
            // One foot is 0.26 ahead and the other 0.24 behind, so the hips sink a little more
            // than with the feet side by side. Trunk and head tilt against each other, 8 degrees
            // back and 8 forward.
            Sunk = 0.17, Hips = new(-8, 6, 5), Chest = new(-8, -8, 6), Head = new(8, -6), IsSociable = false,
        },
    ];

    /// <summary>
    /// It lies 0.46 ahead, against 0.03 for `onHead`, since hands are measured from the hips and
    /// both postures that use it bend the trunk by 30 degrees or more, which carries the head
    /// forward.
    /// </summary>
    private static readonly Hand overHead = new(0.46, 0.6, 0.09) { Elbow = (0.2, 0.2, 1) };

    /// <summary>Makes himself small, with both arms over the head: on the ground, and on a seat.</summary>
    public static readonly Posture
        Ducking = new(new(0.12, 0.16) { Toes = -8, Knee = 0.35 }, new(0.06, 0.17, 0.03) { Toes = -22, Knee = 0.35 }, overHead, overHead)
        {
            // Hips at 0.93 - 0.56 = 0.37 m. The lowered toes, and the right ankle 0.03 above its
            // usual height, put him on the balls of his feet.
            Sunk = 0.56, Hips = new(34), Chest = new(18), Head = new(16), IsSociable = false,
        },
        DuckingOnSeat = new(new(0.42, 0.1) { Dangles = true }, new(0.36, 0.12) { Dangles = true }, overHead, overHead)
        {
            // `Sunk` keeps its default, as in `Sitting` and `AtTable`: it measures from somebody
            // who stands, not from a seat.
            Hips = new(30), Chest = new(20), Head = new(16), IsSociable = false,
        };

    /// <summary>
    /// Arms go against legs: with the left foot ahead the right hand is ahead, and the other way
    /// round. Only the hand with the cup stays in front. `Strides` is false here; a copy that sets
    /// it gets the opposite step as its `Moved`, through `Mirrored`.
    /// </summary>
    public static readonly Posture[] Walking =
    [
        new(new(0.3, 0.08) { Toes = 16, Out = 6 }, new(-0.27, 0.08, 0.07) { Toes = -34, Out = 6 }, new(-0.13, 0.03, 0.25), new(0.26, 0.06,
            0.2))
        {
            // Turning the hips to the right brings the left side forward with the left foot, and
            // the chest turns left to follow the right hand. The hips sink because spread legs
            // reach less high: with ankles 0.57 m apart, a leg of 0.93 m reaches about 0.885.
            Sunk = 0.05, Hips = new(2, -5), Chest = new(1, 9), Head = new(2, -4),
        },
        new(new(-0.22, 0.08, 0.05) { Toes = -28, Out = 6 }, new(0.26, 0.08) { Toes = 14, Out = 6 }, cup, new(-0.1, 0.02, 0.25))
        {
            // The right foot leads here, so the turns have the opposite signs. A shorter step,
            // 0.48 m, needs a little less sinking.
            Sunk = 0.04, Hips = new(2, 5), Chest = new(1, -7), Head = new(2, 4),
        },
    ];

    /// <summary>One hand leads the partner's, the other lies on the partner's back.</summary>
    public static readonly Posture Dancing =
        new(new(0.12, 0.1) { Out = 8 }, new(-0.2, 0.1, 0.06) { Toes = -30, Out = 8 }, new(0.24, 0.52, 0.42, Hold.Upright) { Sway = 0.05 },
            new(0.34, 0.3, 0.16, Hold.Upright))
        {
            // The trailing right foot stands on its toes, hence the raised ankle. `Head` stays
            // untilted and `IsSociable` true, so the gaze is free to go to whoever is near.
            Sunk = 0.03, Hips = new(0, 6, -4), Chest = new(-3, 6, 5), Laughs = true,
        };

    /// <summary>
    /// Turning the chest 10 degrees to the left brings the right shoulder forward, behind the
    /// pointing hand; the chest of `AtEase`, turned 7 to the right, would draw it back. The hand is
    /// 0.05 above the shoulders, and 0.08 in `Moved`.
    /// </summary>
    public static readonly Posture Pointing = AtEase(hanging, new(0.41, 0.5, 0.2) { Sway = 0.03 }) with { Chest = new(-1, 10, 3) };

    /// <summary>Nobody has ever seen that: one hand holds the hat, or both, and the eyes go up.</summary>
    public static readonly Posture[] Marvelling =
    [
        OnBothFeet(new(0.03, 0.73, 0.13) { Elbow = (0, 0, 1) }, new(0.4, 0.72, 0.2) { Sway = 0.04 }) with
        {
            Chest = new(-9, 4, 3), Head = new(-16), IsSociable = false, Laughs = true,
        },
        OnBothFeet(new(0.03, 0.72, 0.13) { Elbow = (0, 0, 1) }, new(0.03, 0.72, 0.13) { Elbow = (0, 0, 1) }) with
        {
            Chest = new(-8), Head = new(-14, 6), IsSociable = false, Laughs = true,
        },
    ];

    // On a chair the hips are 0.57 m high, and a table 0.18 m above them.

    private static Foot Down(double ahead, double aside, double knee = 0.15) => new(ahead, aside) { Dangles = true, Knee = knee };

    /// <summary>
    /// These hands rest on something, so they have no `Sway`: `Moved` then shifts chest and head,
    /// but doesn't lift a hand off the lap, the thigh or the bench.
    /// </summary>
    private static readonly Hand
        inLap = new(0.25, 0.115, 0.06, Hold.Flat) { Elbow = (-0.5, -0.2, 1) },
        onThigh = new(0.27, 0.125, 0.13, Hold.Flat) { Elbow = (-0.5, -0.1, 1) },
        alongTheBack = new(-0.16, 0.33, 0.5) { Elbow = (0, -1, 0.2) };

    /// <summary>On a bench: at ease, an arm along its back, legs crossed, elbows on the knees, or telling something.</summary>
    public static readonly Posture[] Sitting =
    [
        new(Down(0.5, 0.1), Down(0.36, 0.12), inLap, onThigh) { Hips = new(-9), Chest = new(8, 5), Head = new(2, 4, 3) },
        new(Down(0.6, 0.13), Down(0.38, 0.13, 0.3), alongTheBack, onThigh) { Hips = new(-15), Chest = new(4, 8), Head = new(8) },
        new(Down(0.42, 0.08), new(0.58, -0.07, 0.2) { Toes = 12, Dangles = true, Knee = -0.1 }, inLap, new(0.3, 0.24, 0.1, Hold.Upright,
            Held.Cup))
        {
            // Legs crossed: a negative `Aside` takes the right ankle 0.07 beyond the middle, to
            // the left one's side, 0.2 up and 0.16 farther ahead. The negative `Knee` points that
            // knee inwards to match.
            Hips = new(-10), Chest = new(7, -6), Head = new(2, -5),
        },
        new(Down(0.42, 0.17, 0.4), Down(0.4, 0.17, 0.4), new(0.47, 0.14, 0.05), new(0.45, 0.15, 0.05))
        {
            Hips = new(18), Chest = new(10), Head = new(-16, 8),
        },
        new(Down(0.44, 0.12), Down(0.34, 0.1), onThigh, new(0.32, 0.3, 0.2, Hold.Upright) { Sway = 0.08 })
        {
            // Hips, chest and head all turn left, towards a neighbour on that side; `Mirrored`
            // would address one on the right. The telling hand goes from 0.3 to 0.38.
            Hips = new(-3, 6), Chest = new(3, 12, -3), Head = new(-3, 14, 4), Laughs = true,
        },
    ];

    /// <summary>
    /// The table is 0.18 above the hips, so resting wrists at 0.215 lie 0.035 over its top; if the
    /// table's height changes, these must follow. A negative `Sway` starts at the top of the
    /// movement: the fork goes from 0.44 down to 0.34, the glass from 0.5 to 0.45, whereas a toast
    /// rises from 0.43 to 0.48.
    /// </summary>
    private static readonly Hand
        onTable = new(0.4, 0.215, 0.12, Hold.Flat) { Elbow = (-0.4, -0.5, 1) },
        lyingOnTable = new(0.37, 0.215, 0.03, Hold.Flat) { Elbow = (-0.2, -0.4, 1) },
        fork = new(0.3, 0.44, 0.1, Hold.Upright, Held.Fork) { Sway = -0.1, Elbow = (0, -0.8, 0.8) },
        drinking = new(0.245, 0.5, 0.075, Hold.Upright, Held.Glass) { Sway = -0.05, Elbow = (0.2, -0.8, 0.8) },
        toasting = new(0.45, 0.43, 0.13, Hold.Upright, Held.Glass) { Sway = 0.05 };

    /// <summary>
    /// Legs are the same for everybody at a table, so a row differs only above them. The three
    /// tilts have the same type and are told apart by order alone: a swap of hips and chest still
    /// compiles.
    /// </summary>
    private static Posture AtTable(Hand left, Hand right, Tilt hips, Tilt chest, Tilt head) =>
        new(Down(0.4, 0.11), Down(0.28, 0.12), left, right) { Hips = hips, Chest = chest, Head = head };

    /// <summary>Sits, and lifts what is on the head with both hands, to look at whoever is on the left.</summary>
    public static readonly Posture LiftingOnSeat = AtTable(raised with { Sway = 0 }, raised with { Sway = 0 }, new(), new(-4), new(-4, 36))
        with { Laughs = true, IsSociable = false };

    /// <summary>They eat, drink, listen with the chin in a hand, laugh, and tell their neighbours about it.</summary>
    public static readonly Posture[] Dining =
    [
        AtTable(onTable, fork, new(6), new(5), new(8)),
        AtTable(lyingOnTable, telling with { Up = 0.38, Ahead = 0.36 }, new(2, 4), new(4, 14, -3), new(-4, 18, 5)) with { Laughs = true },
        AtTable(onTable, drinking, new(-2), new(0, -4), new(-6)),
        AtTable(lyingOnTable, new(0.24, 0.475, 0.055) { Elbow = (0.8, -1, 0.6) }, new(11), new(8, -6, 4), new(-4, -14, 8)),
        AtTable(new(0.26, 0.13, 0.1, Hold.Flat), toasting, new(4), new(0, -8), new(-4, -4)) with { Laughs = true },
        AtTable(new(0.38, 0.22, 0.09, Hold.Upright, Held.Fork), onTable, new(5), new(6, -10), new(0, -20, -4)) with { Laughs = true },
        AtTable(onThigh, onTable with { Ahead = 0.34 }, new(-8), new(0, 8), new(2, 10, -6)) with { Laughs = true },
    ];

    /// <summary>On the ground itself: a hand behind and a knee drawn up, hugging both knees, or leaning back on both hands.</summary>
    public static readonly Posture[] Resting =
    [
        new(new(0.78, 0.12) { Toes = 62 }, new(0.42, 0.16) { Toes = 8 }, new(-0.32, -0.06, 0.24) { Elbow = (-1, 0, 0.4) },
            new(0.36, 0.33, 0.12, Hold.Flat))
        {
            // The hips are on the ground here, so the left hand at -0.06 reaches the floor behind
            // him and carries the 20 degrees of leaning back. The right hand lies over the
            // drawn-up right knee. Feet still count from the ground.
            Hips = new(-20), Chest = new(8, -6), Head = new(10),
        },
        new(new(0.42, 0.09) { Toes = 4 }, new(0.4, 0.1) { Toes = 4 }, new(0.45, 0.2, 0.06), new(0.45, 0.18, 0.05))
        {
            // The hands meet in front of the shins, 0.06 and 0.05 from the middle. Neither has a
            // `Sway`, which would pull them apart in `Moved`.
            Hips = new(2), Chest = new(14), Head = new(-8, 8),
        },
        new(new(0.8, 0.1) { Toes = 66 }, new(0.76, 0.1, 0.03) { Toes = 70 }, new(-0.34, -0.06, 0.26) { Elbow = (-1, 0, 0.4) },
            new(-0.34, -0.06, 0.26) { Elbow = (-1, 0, 0.4) })
        {
            // Both arms are props, so they are equal and still. The head bends 18 degrees forward
            // against the 28 of the hips, so that he doesn't stare at the sky.
            Hips = new(-28), Chest = new(6), Head = new(18, -6), Laughs = true,
        },
    ];

    /// <summary>On the edge of a pool, with the legs in the water.</summary>
    public static readonly Posture[] Paddling = [.. Sitting.Select(static posture => posture with
    {
        LeftFoot = new(0.4, 0.1, -0.5) { IsFree = true, Toes = -20 },
        RightFoot = new(0.34, 0.12, -0.54) { IsFree = true, Toes = -20 },
    })];

    /// <summary>
    /// The counterpart of `overHead`: the trunk leans back by more than 30 degrees, which takes the
    /// head behind the hips, and the hands have to go 0.42 back with it.
    /// </summary>
    private static readonly Hand behindHead = new(-0.42, 0.62, 0.11) { Elbow = (0.2, 0.3, 1) };

    /// <summary>In a deck chair: both hands behind the head, with a cold glass, or with a book.</summary>
    public static readonly Posture[] Lounging =
    [
        new(new(0.64, 0.13), new(0.7, 0.11), behindHead, behindHead)
        {
            // `Sunbathing` copies this row and replaces only hips and feet. Changes to hands,
            // chest, head or `Laughs` therefore show on the loungers too, where the hips lean back
            // by 37 degrees instead.
            Hips = new(-32), Chest = new(4), Head = new(16),
        },
        new(new(0.62, 0.15), new(0.74, 0.1), new(0.06, 0.2, 0.09, Hold.Flat), new(0.2, 0.3, 0.3, Hold.Upright, Held.Glass))
        {
            Hips = new(-32), Chest = new(3, -4), Head = new(20, -10, 4), Laughs = true,
        },
        new(new(0.7, 0.1), new(0.6, 0.14), new(0.14, 0.34, 0.1, Hold.Upright, Held.Book), new(0.14, 0.34, 0.1, Hold.Upright))
        {
            Hips = new(-31), Chest = new(6), Head = new(26),
        },
    ];

    /// <summary>On a lounger, whose back is lifted a little.</summary>
    public static readonly Posture[] Sunbathing = [.. Lounging.Select(static posture => posture with
    {
        Hips = new(-37),
        LeftFoot = new(0.84, 0.09, -0.03) { IsFree = true, Toes = 66 },
        RightFoot = new(0.5, 0.12, -0.03) { IsFree = true, Toes = 0, Knee = 0.1 },
    })];

    /// <summary>One foot leaves the ground as the other knee comes up.</summary>
    public static readonly Posture[] Running =
    [
        new(new(0.3, 0.08, 0.34) { Toes = -12, Out = 2 }, new(-0.3, 0.06, 0.07) { Toes = -42, Out = 2 },
            new(-0.12, 0.22, 0.24) { Elbow = (-1, 0, 0.3) }, new(0.26, 0.34, 0.12) { Elbow = (-1, -0.6, 0.3) })
        {
            // The left knee is up, with its ankle 0.34 above the ground, while the right foot
            // pushes off with its toes. The right arm goes ahead with the left leg. `Winning`
            // takes this element by its index, so a new order in the row changes that as well.
            Hips = new(9, -7), Chest = new(4, 14), Head = new(-8, -6), Sunk = 0.04, IsSociable = false,
        },
        new(new(-0.44, 0.07, 0.4) { Toes = -78, Out = 2 }, new(0.13, 0.06) { Toes = 6, Out = 2 },
            new(0.26, 0.32, 0.12) { Elbow = (-1, -0.6, 0.3) }, new(-0.13, 0.2, 0.24) { Elbow = (-1, 0, 0.3) })
        {
            // Another moment of the stride, not the first one mirrored: the right foot is flat and
            // carries him, and the left one has swung up behind, 0.4 high. The chest turns right
            // to bring the left arm forward.
            Hips = new(8, 6), Chest = new(4, -12), Head = new(-7, 5), Sunk = 0.05, IsSociable = false,
        },
    ];

    /// <summary>
    /// Feet, `Sunk` and `IsSociable = false` come from the first runner; the trunk is straightened
    /// and the arms thrown up. The sways are opposite, so the hands pass each other: 0.9 to 0.95,
    /// and 0.92 to 0.87. `Running` has to be initialised before this.
    /// </summary>
    public static readonly Posture Winning = Running[0] with
    {
        LeftHand = new(0.02, 0.9, 0.34) { Elbow = (0.4, -0.2, 1), Sway = 0.05 },
        RightHand = new(0.08, 0.92, 0.3) { Elbow = (0.4, -0.2, 1), Sway = -0.05 },
        Hips = new(2), Chest = new(-7), Head = new(-8), Laughs = true,
    };

    /// <summary>On both knees, on one, or squatting.</summary>
    public static readonly Posture[] Kneeling =
    [
        new(new(-0.4, 0.12, -0.02) { Toes = -168, Out = 0 }, new(-0.42, 0.12, -0.02) { Toes = -168, Out = 0 }, new(0.43, -0.09, 0.14,
            Hold.Flat) { Sway = 0.03 },
            new(0.46, -0.03, 0.08) { Sway = 0.05 })
        {
            // The feet are folded back by 168 degrees, soles up, so the ankles lie slightly lower
            // than in standing. The hips are at 0.93 - 0.4 = 0.53 m, and the left hand, 0.09 below
            // them, is 0.44 above the ground.
            Sunk = Kneel, Hips = new(22), Chest = new(12), Head = new(2),
        },
        new(new(0.36, 0.14) { Out = 10 }, new(-0.38, 0.1, -0.02) { Toes = -168, Out = 0 }, new(0.42, 0.1, 0.1, Hold.Flat),
            new(0.5, -0.06, 0.1) { Sway = 0.05 })
        {
            // The right knee alone is on the ground, and the left foot stands flat in front. The
            // hips stay as high as on both knees, so both postures share `Kneel`.
            Sunk = Kneel, Hips = new(16), Chest = new(14), Head = new(0),
        },
        new(new(0.12, 0.16) { Toes = -8, Knee = 0.35 }, new(0.06, 0.17, 0.03) { Toes = -22, Knee = 0.35 }, new(0.36, 0.18, 0.06),
            new(0.45, 0.02, 0.06) { Sway = 0.05 })
        {
            // The feet are those of `Ducking`, but the hips go down to 0.29 m. The trunk is bent
            // less, and the head is raised to look at the work.
            Sunk = 0.64, Hips = new(20), Chest = new(14), Head = new(-8),
        },
    ];

    /// <summary>
    /// Being a constant, it can stand below `Kneeling`. As a static readonly field in this place it
    /// would still be 0 when that row is built, and the hips would stay at standing height.
    /// </summary>
    private const double Kneel = 0.4;

    /// <summary>Metres from the hips of somebody in water that bears him to its surface.</summary>
    public static readonly Posture[] Swimming =
    [
        new(new(-0.8, 0.12, -0.02) { IsFree = true, Toes = -80 }, new(-0.74, 0.12, -0.14) { IsFree = true, Toes = -80 },
            new(0.86, 0.16, 0.14), new(0.2, -0.05, 0.42))
        {
            // Nearly flat in the water, with the head bent back by 52 degrees to keep the face up.
            // The feet are `IsFree`, as there is no ground to count from, and lie behind the hips,
            // hence the negative `Ahead`. One arm reaches forward while the other is at the side.
            Hips = new(78), Chest = new(-8), Head = new(-52), IsSociable = false, Laughs = true,
        },
        new(new(-0.7, 0.2, -0.14) { IsFree = true, Toes = -70 }, new(-0.72, 0.2, -0.12) { IsFree = true, Toes = -70 },
            new(0.62, 0.08, 0.46), new(0.62, 0.08, 0.46))
        {
            // Both arms spread equally, 0.46 to either side, with the legs apart; the body lies
            // less flat than in the row's first posture.
            Hips = new(70), Chest = new(-8), Head = new(-50), IsSociable = false,
        },
    ];

    /// <summary>
    /// `IsFree` makes -0.66 count from the hips, so the foot goes up and down with the rider;
    /// counted from the ground it would be buried. One value serves both feet because `Aside`
    /// points outwards on either side. The knee points out nearly as far as ahead, round the
    /// horse's body.
    /// </summary>
    private static readonly Foot inStirrup = new(0.14, 0.3, -0.66) { IsFree = true, Out = 10, Knee = 0.8 };

    /// <summary>
    /// Close to the middle and without `Sway`, so that the grip stays on the pole. Where both hands
    /// hold it, the left one is set to 0.5, which puts it 0.08 above the right instead of beside
    /// it.
    /// </summary>
    private static readonly Hand onPole = new(0.46, 0.42, 0.02, Hold.Upright);

    /// <summary>Upright on a wooden horse: holding on with both hands, or waving.</summary>
    public static readonly Posture[] OnHorse =
    [
        new(inStirrup, inStirrup, onPole, new(0.08, 0.86, 0.3) { Elbow = (0.3, 0, 1), Sway = 0.06 })
        {
            // The head turns 24 degrees to the right, the side of the waving hand, which goes from
            // 0.86 to 0.92.
            Hips = new(2), Chest = new(-3, 0, 4), Head = new(2, -24), Laughs = true, IsSociable = false,
        },
        new(inStirrup, inStirrup, onPole with { Up = 0.5 }, onPole)
        {
            Hips = new(8), Chest = new(4), Head = new(-8, -10), Laughs = true, IsSociable = false,
        },
    ];

    /// <summary>
    /// The order matters within this one declaration too: `Sliding` copies `Stretched`, which must
    /// come first. A `with` on a posture that is still null would throw while the class is
    /// initialised, and then none of its postures could be used.
    /// </summary>
    public static readonly Posture
        Climbing = new(new(0.12, 0.13, 0.02) { Toes = 6, Out = 30, Knee = 0.7 }, new(0.12, 0.2, 0.42) { Toes = 10, Out = 36, Knee = 0.9 },
            new(0.26, 0.86, 0.2) { Elbow = (-0.6, -0.6, 1) }, new(0.25, 0.5, 0.3) { Elbow = (-0.6, -0.6, 1) })
        {
            // The high left hand goes with the high right foot, 0.42 up, as on a ladder or a wall.
            // Both ankles are only 0.12 ahead, so the knees point far outwards.
            Sunk = 0.12, Hips = new(5), Chest = new(-2, 6, 4), Head = new(-18, 10), IsSociable = false,
        },
        Stretched = new(new(0.8, 0.1, -0.03) { IsFree = true, Toes = 66 }, new(0.78, 0.12, -0.02) { IsFree = true, Toes = 66 },
            new(0.4, 0.12, 0.14, Hold.Flat), new(0.4, 0.12, 0.14, Hold.Flat))
        {
            // The ankles are level with the hips, give or take 0.03, so the legs lie along
            // whatever he sits on. `Sliding` keeps these feet, the chest and the laugh, and
            // changes only hands and hips.
            Hips = new(-4), Chest = new(6), Laughs = true,
        },
        Sliding = Stretched with
        {
            LeftHand = new(0.05, 0.86, 0.3) { Elbow = (0.3, 0, 1), Sway = 0.06 },
            RightHand = new(0.1, 0.84, 0.3) { Elbow = (0.3, 0, 1), Sway = -0.06 },
            Hips = new(-12),
        },
        Swinging = new(new(0.74, 0.08, -0.2) { IsFree = true, Toes = 34 }, new(0.72, 0.1, -0.22) { IsFree = true, Toes = 30 },
            new(0.12, 0.46, 0.33, Hold.Upright), new(0.12, 0.46, 0.33, Hold.Upright))
        {
            // Equal hands without `Sway` keep their hold at either side while the chest moves. The
            // feet count from the hips, so they travel with the seat.
            Hips = new(-16), Chest = new(2), Head = new(4), Laughs = true,
        },
        Playing = new(Down(0.42, 0.1), Down(0.4, 0.12), new(0.4, 0.2, 0.2, Hold.Flat) { Sway = 0.02 }, new(0.42, 0.2, 0.12,
            Hold.Flat) { Sway = -0.02 })
        {
            // Opposite sways let the hands take turns: from 0.2 the left one goes up to 0.22 while
            // the right one goes down to 0.18.
            Hips = new(5), Chest = new(6), Head = new(10),
        },
        Working = new(new(0.1, 0.14) { Out = 16 }, new(-0.06, 0.12), new(0.45, 0.12, 0.16, Hold.Flat) { Sway = 0.04 },
            new(0.44, 0.16, 0.1, Hold.Upright) { Sway = 0.06 })
        {
            // Both sways are positive, so the hands rise together, the right one farther: 0.16 to
            // 0.22, against 0.12 to 0.16.
            Sunk = 0.03, Hips = new(16), Chest = new(9, 5), Head = new(2),
        },
        Lying = new(new(0.78, 0.12, -0.05) { IsFree = true, Toes = 70 }, new(0.5, 0.14, -0.05) { IsFree = true, Toes = 4, Knee = 0.1 },
            new(-0.26, 0.48, 0.14) { Sway = 0.03 }, new(-0.2, 0.44, 0.12) { Sway = -0.03 })
        {
            // He lies on his back, as 84 degrees backwards is almost flat. Hands don't turn with
            // the trunk: -0.26 is towards the head, and 0.48 is straight up, so both are held in
            // the air over the chest.
            Hips = new(-84), Chest = new(-2), Head = new(10), IsSociable = false,
        },
        Stopping = OnBothFeet(new(0.5, 0.5, 0.12), onHip) with { Chest = new(-4), Head = new(-12), IsSociable = false },
        Pulling = new(new(0.42, 0.12) { Toes = 14 }, new(0.06, 0.14) { Toes = 6, Knee = 0.3 },
            new(0.56, 0.02, 0.1, Hold.Upright) { Sway = 0.03 }, new(0.54, 0.08, 0.1, Hold.Upright) { Sway = -0.03 })
        {
            // His weight hangs backwards from what he pulls, with the left foot braced 0.42 ahead.
            // The sways bring both hands to the same height in `Moved`: 0.02 + 0.03 and 0.08 -
            // 0.03 are both 0.05.
            Sunk = 0.16, Hips = new(-24), Chest = new(-6), Head = new(12), IsSociable = false,
        },
        Feeding = OnBothFeet(new(0.42, 0.25, 0.04, Hold.Upright, Held.Milk), new(0.36, 0.23, 0.05, Hold.Upright)) with
        {
            Hips = new(6), Chest = new(8), Head = new(6), IsSociable = false, Laughs = true,
        },
        Watering = OnBothFeet(new(0.42, 0.06, 0.04, Hold.Upright), new(0.34, 0.02, 0.06, Hold.Upright)) with
        {
            Hips = new(5), Chest = new(7), Head = new(12), IsSociable = false,
        },
        Belaying = OnBothFeet(new(0.42, 0.17, 0.04, Hold.Upright), new(0.36, 0.15, 0.05, Hold.Upright)) with
        {
            Chest = new(-5), Head = new(-18), IsSociable = false, Laughs = true,
        },
        Riding = new(new(0.3, 0.08, -0.68) { IsFree = true, Out = 0 }, new(0.02, 0.08, -0.78) { IsFree = true, Out = 0 },
            new(0.5, 0.08, 0.19), new(0.5, 0.08, 0.19))
        {
            // The feet are 0.1 apart in height and 0.28 in depth, as on pedals, and count from the
            // hips. `Moved` leaves them there, since it changes feet only for somebody who
            // `Strides`.
            Hips = new(36), Chest = new(14), Head = new(-38), Laughs = true, IsSociable = false,
        },
        Racing = new(new(0.43, 0.08, -0.68) { IsFree = true, Out = 4, Knee = 0.35 },
            new(0.06, 0.08, -0.7) { IsFree = true, Out = 4, Knee = 0.35 },
            new(0.65, -0.05, 0.26) { Elbow = (-0.3, 0.25, 1) }, new(0.65, -0.05, 0.26) { Elbow = (-0.3, 0.25, 1) })
        {
            // Lower than `Riding`: the hands are farther ahead and under the level of the hips.
            // The head bends back by the same 44 degrees by which the hips lean forward, so that
            // he still sees where he goes.
            Hips = new(44), Chest = new(12), Head = new(-44), Laughs = true, IsSociable = false,
        },
        Squeezing = OnBothFeet(new(0.3, 0.22, 0.33, Hold.Upright) { Sway = 0.02 }, new(0.3, 0.24, 0.33, Hold.Upright) { Sway = -0.02 }) with
        {
            Chest = new(-3), Head = new(4, 8, 4), IsSociable = false, Laughs = true,
        },
        Plucking = AtEase(new(0.42, 0.6, 0.16, Hold.Upright), new(0.4, 0.14, 0.02, Hold.Flat) { Sway = 0.05 }) with
        {
            Chest = new(6, -6), Head = new(12, 12, -6), IsSociable = false,
        },
        Blowing = AtEase(new(0.27, 0.55, 0.05, Hold.Upright), new(0.22, 0.53, 0.04, Hold.Upright)) with
        {
            Chest = new(-4), Head = new(-2), IsSociable = false,
        };
}
