using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>A mobile crane, whose boom rises and grows longer, or a tower crane, on whose jib a trolley runs.</summary>
internal sealed class BoomCrane(KrMachine machine, KrHookComponent hook) : PlayersCrane(machine, hook, "BoomSection")
{
    /// <summary>The share of a section's way from which on it is out, and of a boom's from which on it can't be raised any more.</summary>
    private const float IS_OUT = 0.97f, IS_STEEP = 0.97f;

    /// <summary>That of a mobile crane.</summary>
    private readonly KrMovementComponent? boom = Part(machine, "Boom");

    private double heldUntil;

    /// <summary>The boom would meet something as it is, or once it is as long as it has to be.</summary>
    private bool isInWay, reachesWall;

    private Word? wayPast;

    /// <summary>Tower cranes stay where they are. Whoever has got his crane ready isn't sent away again for a metre.</summary>
    public override float ReachAt(float height)
    {
        const float Share = 0.85f, Room = 4, Metre = 1; // a boom is never quite straight; metres over a place for hook and load
        const float LongestJib = 80; // a tower crane comes to all of its site, but not to the merchant's yard
        if (!boom) return LongestJib;
        Vector3 foot = boom.Transform.Position;
        float length = Share * (Vector3.Distance(foot, Tip) + LeftToSlide), rise = height + Room - foot.Y;
        return MathF.Sqrt(MathF.Max(0, length * length - rise * rise)) + (IsDriving ? 0 : Metre);
    }

    /// <summary>A mobile crane's boom lies on its cab, and can't grow longer before it has been raised.</summary>
    public override Word? GetReady() =>
        base.GetReady() ?? (Array.Exists(Sections, static part => !part.canMoveComponent) ? KrText.Crane_boom : null);

    /// <summary>
    /// A load would drag along the ground or catch on a roof's edge. An empty hook is caught on a roof or hangs low over it, or beside the
    /// next piece.
    /// </summary>
    protected override bool HangsLow(Vector3 goal, bool isLifting)
    {
        const float Travels = 1.2f, Lifted = 1.8f, OverRoof = 2.5f, ClearOfRoof = 5, BesidePiece = 6; // metres
        if (Load is var load && load) return Drags(load, goal, isLifting ? Lifted : Travels);
        return Hook.NeedsLift || KrUtil.Distance2d(Hook.Transform.Position, goal) < BesidePiece && HangsBeside(goal, room: 0)
            || IsOverRoof(goal) && Hook.HeightOverGround < (isLifting ? ClearOfRoof : OverRoof);
    }

    /// <summary>
    /// The boom grows longer towards a far place, and steeper towards a near one. Below 45 degrees, it lifts more by rising: a load would
    /// go to the wall instead of up.
    /// </summary>
    protected override string? KeyToRaiseTip(Vector3 goal)
    {
        const float StandsUp = 0.56f; // share of its way
        if (!boom) return null;
        bool isSteep = boom.state > IS_STEEP;
        if (Slides(1) && (isSteep || boom.state > StandsUp && WayTo(goal).Missing > 0)) return "LeftUp";
        return isSteep ? null : "RightUp";
    }

    /// <summary>What lies below the hook is much higher than its goal. A boom that grows shorter would let the hook down onto it.</summary>
    private bool IsOverRoof(Vector3 goal)
    {
        const float Storey = 3;
        return Hook.HeightOverGround is > 0 and var height && Hook.Transform.Position.Y - height > goal.Y + Storey;
    }

    /// <summary>Whoever is wrong both ways pushes both keys at once. Where no section has way left, the boom's angle does it.</summary>
    protected override Word? Move(Vector3 goal, float side, float missing)
    {
        if (wayPast is { } past) return past;
        bool slides = Slides(missing), meetsWall = reachesWall && missing > 0 && slides;
        if (side == 0 && meetsWall && boom!.state < IS_STEEP) return Past("RightUp");
        string reach = missing > 0 ? slides ? "LeftUp" : "RightDown" : slides ? "LeftDown" : "RightUp";
        bool comesDownOnRoof = missing < 0 && boom && IsOverRoof(goal);
        if (side != 0 && missing != 0 && slides && !comesDownOnRoof && !meetsWall)
            return Word.Named(KrText.Crane_both, Word.TurnKey(side), reach) with { MovesHook = true, TextWithPiece = KrText.Crane_bothTo };
        if (side != 0) return TurnBy(side);
        return missing == 0 ? null : OutOrIn(missing, reach);
    }

    /// <summary>Whoever has begun to get past goes on for a metre more than he has to.</summary>
    protected override void LookAhead(float turn, float missing)
    {
        const float Held = 2; // seconds
        if (!boom) return;
        KrMovementComponent? held = Machine.HeldArm;
        if (held) heldUntil = Clock.Now + Held;
        isInWay = Clock.Now <= heldUntil || MathF.Abs(turn) * FromAxis(Tip) > NEAR && Meets(Extended(isInWay ? 1 : 0), turn);
        reachesWall = missing > 0 && Slides(missing) && Meets(Extended(missing), turn);
        bool touches = held && held.Swings && held.Touch is not null; // its cab does
        wayPast = touches ? Past(Word.TurnKey(-turn)) : isInWay ? FindWayPast(turn) : null;
    }

    /// <summary>The key that brings the boom past what it would meet on its way, or past what holds it already.</summary>
    private Word? FindWayPast(float turn)
    {
        const float Up = 0.95f, Ahead = 0.32f; // of each metre of a boom that stands as steep as it can
        Vector3 foot = boom!.Transform.Position, steep = new(Ahead * Direction.X, Up, Ahead * Direction.Y);
        float slidOut = Sections.Sum(static part => part.state * (part.highLimit - part.lowLimit));
        if (boom.state < IS_STEEP && !Meets(foot + Vector3.Distance(foot, Tip) * steep, turn)) return Past("RightUp");
        if (Slides(-1) && !Meets(Extended(-slidOut), turn)) return Past("LeftDown");
        return Meets(Tip, turn - MathF.CopySign(MathF.Tau, turn)) ? null : Past(Word.TurnKey(-turn));
    }

    private static Word Past(string key) => Word.Named(KrText.Crane_getPast, key) with { LeadsArmPast = true };

    /// <summary>The boom would meet something as it turns.</summary>
    /// <param name="head">Where its upper end would be now.</param>
    private bool Meets(Vector3 head, float turn)
    {
        Vector3 lowerSide = new(0, -0.7f, 0);
        return Room.IsBarred(boom!.Transform.Position + lowerSide, head + lowerSide, turn, Load);
    }

    /// <summary>Where the boom's head would be if that were so many metres longer.</summary>
    private Vector3 Extended(float metres) => Tip + metres * Vector3.Normalize(Tip - boom!.Transform.Position);

    /// <summary>The hook can go that way along the boom. Trolleys always can.</summary>
    /// <param name="missing">Above 0 for out, below for in.</param>
    private bool Slides(float missing) =>
        Sections.Length == 0 || Array.Exists(Sections, part => (missing > 0 ? part.state : 1 - part.state) < IS_OUT);
}
