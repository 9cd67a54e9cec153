using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>A mobile crane, whose boom rises and grows longer, or a tower crane, on whose jib a trolley runs.</summary>
internal sealed class BoomCrane(KrMachine machine, KrHookComponent hook) : PlayersCrane(machine, hook, AxisOf(machine))
{
    /// <summary>The share of a section's way from which on it is out, and of a boom's from which on it can't be raised any more.</summary>
    private const float IS_OUT = 0.97f, IS_STEEP = 0.97f;

    /// <summary>
    /// The share of its way from which on a boom stands at 45 degrees. Lower, it lifts more by rising than by growing longer, and a load
    /// would go to the wall instead of up.
    /// </summary>
    private const float STANDS_UP = 0.56f;

    private readonly KrMovementComponent? boom = Part(machine, "Boom");
    private readonly KrMovementComponent[] sections = Parts(machine, "BoomSection");

    private readonly Latch isLow = new(), isLowOverRoof = new();

    private double heldUntil, nextLook;

    /// <summary>The boom would meet something as it is, or once it is as long as it has to be.</summary>
    private bool isInWay, reachesWall;

    private Word? wayPast;

    /// <summary>What the crane swings about.</summary>
    private static Transform AxisOf(KrMachine machine) =>
        machine.transformChains is [{ transformChain: [var turns, ..] }, ..] ? turns : machine.MainTransform!;

    /// <summary>Tower cranes stay where they are. Who has got his crane ready isn't sent away again for a metre.</summary>
    public override bool Reaches(Vector3 place)
    {
        const float Share = 0.85f, Room = 4, Metre = 1; // a boom is never quite straight; metres over a place for hook and load
        if (Machine.MachineType == KrMachineType.Stationary) return true;
        if (Machine.transformChains is not [{ transformChain: [_, var foot, ..] joints }, ..]) return true;
        float length = Share * (LengthOf(joints) + LeftToSlide), height = place.Y + Room - foot.Position.Y;
        float reach = MathF.Sqrt(MathF.Max(0, length * length - height * height)) + (IsDriving ? 0 : Metre);
        return FromAxis(place) <= reach;
    }

    /// <summary>Metres from joint to joint and to the tip, however the boom is folded.</summary>
    private float LengthOf(Transform[] joints)
    {
        float length = Vector3.Distance(joints[^1].Position, Tip);
        for (int i = 2; i < joints.Length; i++) length += Vector3.Distance(joints[i - 1].Position, joints[i].Position);
        return length;
    }

    /// <summary>Metres by which the sections of the boom can still come out of each other.</summary>
    private float LeftToSlide => sections.Sum(static section => (1 - section.state) * (section.highLimit - section.lowLimit));

    /// <summary>A mobile crane's boom lies on its cab, and can't grow longer before it has been raised.</summary>
    public override Word? GetReady() =>
        base.GetReady() ?? (Array.Exists(sections, static part => !part.canMoveComponent) ? KrText.Crane_boom : null);

    public override Word? Clear(Vector3 goal) => Load ? LiftLoad(goal) : LiftHook(goal);

    /// <summary>
    /// A load is lifted before it goes to its place: lower, it would drag along the ground or catch on a roof's edge. Where the winch has
    /// no way left, the boom does it: longer towards a far place, steeper towards a near one.
    /// </summary>
    private Word? LiftLoad(Vector3 goal)
    {
        const float ComesDown = 2, Travels = 1.2f, Lifted = 1.8f; // metres from its place, and over it
        float over = KrUtil.Distance2d(goal, Hook.Transform.Position) > ComesDown ? Load!.Transform.Position.Y - goal.Y : float.MaxValue;
        if (!isLow.Holds(over < Travels, over < Lifted)) return null;
        if (Lift() is { } lift) return lift;
        if (!boom || sections.Length == 0) return null;
        bool isSteep = boom.state > IS_STEEP;
        if (Slides(1) && (isSteep || boom.state > STANDS_UP && MissingTo(goal) > 0)) return Word.Named(KrText.Crane_out, "LeftUp");
        return isSteep ? null : KrText.Crane_boom;
    }

    /// <summary>An empty hook is caught on a roof or hangs low over it, or beside the next piece, lower than its top.</summary>
    private Word? LiftHook(Vector3 mark)
    {
        const float Low = 2.5f, Clear = 5; // metres over the roof
        bool isOverRoof = IsOverRoof(mark);
        bool isLow = isLowOverRoof.Holds(isOverRoof && Hook.HeightOverGround < Low, isOverRoof && Hook.HeightOverGround < Clear);
        if (!isLow && !HangsBeside(mark) && !Hook.NeedsLift) return null;
        return Lift() ?? (Hook.NeedsLift && sections.Length > 0 ? KrText.Crane_boom : null);
    }

    /// <summary>What lies below the hook is much higher than its goal. A boom that grows shorter would let the hook down onto it.</summary>
    private bool IsOverRoof(Vector3 goal)
    {
        const float Storey = 3;
        return Hook.HeightOverGround is > 0 and var height && Hook.Transform.Position.Y - height > goal.Y + Storey;
    }

    /// <summary>Who is wrong both ways pushes both keys at once. Where no section has way left, the boom's angle does it.</summary>
    public override Word? GoOver(Vector3 goal, Destination there)
    {
        if (LiftOver(goal) is { } over) return over;
        float side = SideTo(goal), missing = MissingTo(goal);
        float turn = side == 0 ? 0 : TurnTo(goal);
        LookAhead(turn, missing);
        if (GetPast(turn) is { } past) return past;
        bool slides = Slides(missing);
        string reach = missing > 0 ? slides ? "LeftUp" : "RightDown" : slides ? "LeftDown" : "RightUp";
        bool comesDownOnRoof = missing < 0 && sections.Length > 0 && IsOverRoof(goal);
        bool meetsWall = reachesWall && missing > 0 && slides;
        if (side == 0 && meetsWall && boom!.state < IS_STEEP) return Past("RightUp");
        if (side != 0 && missing != 0 && slides && !comesDownOnRoof && !meetsWall)
            return there.Both(side, reach);
        if (side != 0) return there.Turn(side);
        return missing == 0 ? null : there.Reach(missing, reach);
    }

    /// <summary>
    /// The way is long to look along, and nothing there moves fast: a few times in a second are enough. Who has begun to get past goes on
    /// for a metre more than he has to.
    /// </summary>
    /// <param name="turn">Radians to the goal.</param>
    /// <param name="missing">Metres by which the hook has to come out.</param>
    private void LookAhead(float turn, float missing)
    {
        const float Pause = 0.4f;
        if (Clock.Now < nextLook) return;
        nextLook = Clock.Now + Pause;
        isInWay = MathF.Abs(turn) * FromAxis(Tip) > NEAR && Meets(Extended(isInWay ? 1 : 0), turn);
        reachesWall = missing > 0 && Slides(missing) && Meets(Extended(missing), turn);
        wayPast = HasToGetPast ? FindWayPast(turn) : null;
    }

    private bool HasToGetPast => boom && (isInWay || Clock.Now <= heldUntil);

    /// <summary>The key that brings the boom past what it would meet on its way, or past what holds it already.</summary>
    /// <param name="turn">Radians to the goal.</param>
    private Word? GetPast(float turn)
    {
        const float Held = 2; // seconds
        KrMovementComponent? held = Machine.HeldArm;
        if (held) heldUntil = Clock.Now + Held;
        if (!HasToGetPast) return null;
        return held && held.Swings && held.Touch is not null ? Past(Word.TurnKey(-turn)) : wayPast; // its cab touches something
    }

    private Word? FindWayPast(float turn)
    {
        if (boom!.state < IS_STEEP && !Meets(Raised, turn)) return Past("RightUp");
        if (Slides(-1) && !Meets(Extended(-SlidOut), turn)) return Past("LeftDown");
        return Meets(Tip, turn - MathF.CopySign(MathF.Tau, turn)) ? null : Past(Word.TurnKey(-turn));
    }

    private static Word Past(string key) => Word.Named(KrText.Crane_getPast, key);

    /// <summary>The boom would meet something as it turns.</summary>
    /// <param name="head">Where its upper end would be now.</param>
    private bool Meets(Vector3 head, float turn)
    {
        Vector3 lowerSide = new(0, -0.7f, 0);
        return boom && Room.IsBarred(boom.Transform.Position + lowerSide, head + lowerSide, turn, Load);
    }

    /// <summary>Where the boom's head would be if that were so many metres longer.</summary>
    private Vector3 Extended(float metres) => boom ? Tip + metres * Vector3.Normalize(Tip - boom.Transform.Position) : Tip;

    /// <summary>Where the boom's head would be if that stood as steep as it can.</summary>
    private Vector3 Raised
    {
        get
        {
            const float Steep = 1.25f; // radians
            Vector3 foot = boom!.Transform.Position;
            (float up, float ahead) = MathF.SinCos(Steep);
            return foot + Vector3.Distance(foot, Tip) * new Vector3(ahead * Direction.X, up, ahead * Direction.Y);
        }
    }

    /// <summary>Metres by which the sections of the boom have come out of each other.</summary>
    private float SlidOut => sections.Sum(static section => section.state * (section.highLimit - section.lowLimit));

    /// <summary>The hook can go that way along the boom. Trolleys always can.</summary>
    /// <param name="missing">Above 0 for out, below for in.</param>
    private bool Slides(float missing) =>
        sections.Length == 0 || Array.Exists(sections, part => (missing > 0 ? part.state : 1 - part.state) < IS_OUT);
}
