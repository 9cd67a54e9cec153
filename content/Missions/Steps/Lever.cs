using Kr.Localization;
using Kr.Mission;
using Measure = System.Func<Kr.Mission.KrMissionCondition, float?>;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>
/// Tells when a part of an arm is to be moved to where it should be. Whoever holds a key lets go of it late, and the part comes to rest
/// later still: so he is told in time. Whoever overshoots again and again has done well enough.
/// </summary>
/// <param name="measure">None if it doesn't matter now.</param>
/// <param name="least">The measure may be as small as that.</param>
/// <param name="best">Where it should be.</param>
/// <param name="most">And as large as that.</param>
/// <param name="usual">The speed at which it changes.</param>
/// <param name="begins">Asked only when the player is told to begin.</param>
internal sealed class Lever(Measure measure, float least, float best, float most, float usual, Situation? begins = null)
{
    /// <summary>
    /// Radians a second at which arms swing and buckets tilt, and metres a second at which sticks and booms move their bucket.
    /// </summary>
    public const float TURNS = 0.8f, TILTS = 1, REACHES = 1.3f, LIFTS = 1.6f;

    /// <summary>Seconds from a hint's end until the part rests.</summary>
    private const float REACTION = 0.75f;

    /// <summary>Shares of its usual speed: a part has begun to move, and what it still gathers before the key is let go.</summary>
    private const float MOVES = 0.1f, GATHERS = 0.35f;

    /// <summary>Seconds between two looks: shorter ones show no speed, and after longer ones other hints were due.</summary>
    private const float SHORTEST = 0.08f, LONGEST = 0.6f;

    /// <summary>
    /// Seconds within which the player is told the opposite of what he has just done, and how much less is then demanded of him.
    /// </summary>
    private const float AGAIN = 5, EASIER = 1.5f, EASIEST = 4;

    /// <summary>How much less than the rule it may become: some things don't work at all beyond that.</summary>
    public float MostEase { get; init; } = EASIEST;

    /// <summary>
    /// How much less than the rule does for a part that is already set. What is done next moves it a little, and one hint would undo what
    /// another has asked for.
    /// </summary>
    public float EaseOnceSet { get; init; } = 1;

    /// <summary>It has to be right however often the player overshoots.</summary>
    public bool IsStrict { get; init; }

    private int due, last;
    private float before, speed, ease = 1;
    private double then, told;

    /// <summary>It has to become larger.</summary>
    public bool IsLess(KrMissionCondition task) => Judge(task) < 0;

    /// <summary>It has to become smaller.</summary>
    public bool IsMore(KrMissionCondition task) => Judge(task) > 0;

    /// <summary>Swings the arm over a place.</summary>
    /// <param name="aside">Radians by which it points to the right of the place.</param>
    /// <param name="isNeeded">It doesn't point well enough. Once he swings, he may as well go on to the middle.</param>
    /// <param name="isThere">It is already where the text sends it, and has only to go on.</param>
    /// <param name="near">Radians beside the place that make no difference.</param>
    public static Func<KrMissionCondition, Word?> Swing(
        KrText text, Measure aside, Situation isNeeded, bool isStrict = false, Situation? isThere = null, float near = 0.12f)
    {
        const float Far = 0.35f;
        Lever much = new(task => isThere?.Invoke(task) == true ? null : aside(task), -Far, 0, Far, TURNS, isNeeded) { IsStrict = isStrict };
        Lever little = new(aside, -near, 0, near, TURNS, isNeeded) { IsStrict = isStrict };
        return task => Say(text, much.Judge(task)) ?? Say(KrText.Hint_swingABit, little.Judge(task));

        static Word? Say(KrText text, int side) => side == 0 ? null : new Word(text) { Keys = [Word.TurnKey(-side)] };
    }

    /// <summary>Turns the bucket's teeth down.</summary>
    /// <param name="lean">
    /// Radians by which they point away from the digger, less than 0 if they point to it: the bucket would slide over the earth, or stand
    /// on its back.
    /// </param>
    /// <param name="canOpen">It isn't open all the way.</param>
    public static Func<KrMissionCondition, Word?> Tilt(Measure lean, Func<bool> canOpen)
    {
        const float Far = 0.5f, OnItsBack = -0.62f, Best = -0.42f, Away = -0.22f, Slides = 1.35f; // times as far, it takes nothing
        Lever much = new(lean, Best - Far, Best, Best + Far, TILTS);
        Lever little = new(lean, OnItsBack, Best, Away, TILTS) { MostEase = Slides, EaseOnceSet = Slides };
        return task =>
        {
            int side = SideOf(much, task);
            if (side != 0) return side > 0 ? KrText.Hint_pointBack : KrText.Hint_pointDown;
            side = SideOf(little, task);
            return side == 0 ? null : new Word(KrText.Hint_tiltABit) { Keys = [side > 0 ? "RightLeft" : "RightRight"] };
        };

        int SideOf(Lever lever, KrMissionCondition task) => lever.Judge(task) is var side && side < 0 && !canOpen() ? 0 : side;
    }

    /// <returns>-1 if it is too small, 1 if it is too large.</returns>
    private int Judge(KrMissionCondition task)
    {
        if (measure(task) is not { } now) return due = 0;
        float passed = (float)(Clock.Now - then);
        if (passed < SHORTEST) return due;
        bool isSet = due == 0 && passed <= LONGEST;
        if (passed > LONGEST) due = 0;
        speed = passed > LONGEST ? 0 : SpeedOf((now - before) / passed);
        before = now;
        then = Clock.Now;
        float rest = now + speed * REACTION;
        if (due == 0 || (rest - best) * due <= 0) due = Begin(task, now, rest, isSet);
        if (due != 0) told = Clock.Now;
        return due;
    }

    private float SpeedOf(float measured) => MathF.Abs(measured) < MOVES * usual || MathF.Abs(measured) > usual ? measured
        : Math.Clamp(measured + MathF.CopySign(GATHERS * usual, measured), -usual, usual);

    private int Begin(KrMissionCondition task, float now, float rest, bool isSet)
    {
        if (Clock.Now > told + AGAIN) ease = 1;
        float share = isSet ? MathF.Max(ease, EaseOnceSet) : ease;
        int side = now > best + share * (most - best) ? 1 : now < best - share * (best - least) ? -1 : 0;
        if (side == 0 || (rest - best) * side <= 0 || begins is not null && !begins(task)) return 0;
        if (!IsStrict && side == -last && Clock.Now <= told + AGAIN) ease = MathF.Min(ease * EASIER, MostEase);
        return last = side;
    }
}
