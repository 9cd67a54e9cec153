using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The crane behind a truck's cab: it lies folded at first, doesn't reach far, and loads the truck's own bed.</summary>
internal sealed class TruckCrane(KrMachine machine, KrHookComponent hook) : PlayersCrane(machine, hook, "CraneExtension")
{
    private const string BOOM = "CraneBoom";

    /// <summary>Shares of their ways from which on the arm is no longer folded back, and boom and arm stand straight.</summary>
    private const float IS_UNFOLDED = 0.25f, IS_STRAIGHT = 0.93f;

    /// <summary>Metres from the column within which a piece stands close behind the cab, and at which a load passes beside that.</summary>
    private const float BEHIND_CAB = 2.2f, PAST_CAB = 2.8f;

    private readonly KrMovementComponent boom = Part(machine, BOOM)!, arm = Part(machine, "CraneArm")!;
    private readonly KrMovementComponent? tippingBed = Part(machine, "Bed");
    private readonly Latch turnsRight = new(), turnsLeft = new();
    private readonly Attention reaching = new();
    private readonly KrBulkCargoComponent? sides = machine.GetInChildren<KrBulkCargoComponent>();

    /// <summary>The part that brings the hook out or in just now, and which way it goes.</summary>
    private KrMovementComponent? mover;
    private bool isExtending;

    public static bool Fits(KrMachine machine) => Part(machine, BOOM);

    /// <summary>
    /// The hook hangs lower than the column's top, and the arm never lies quite level. Whoever has got his crane ready isn't sent away
    /// again for a hand's breadth, and what it lifts may use all its length.
    /// </summary>
    public override float ReachAt(float height)
    {
        const float Driving = 0.95f, Ready = 0.98f, Room = 3; // metres over a place for hook and load
        Vector3 elbow = arm.Transform.Position;
        float length = Vector3.Distance(boom.Transform.Position, elbow) + Vector3.Distance(elbow, Tip) + LeftToSlide;
        float rise = MathF.Max(0, height + Room - boom.Transform.Position.Y);
        length *= Load ? 1 : IsDriving ? Driving : Ready;
        return MathF.Sqrt(MathF.Max(0, length * length - rise * rise));
    }

    /// <summary>Shows where to stand beside a piece: the crane is behind the cab, and nothing before that is in its reach.</summary>
    public List<Vector3>? StandBeside(KrMissionCondition task, Vector3 piece) =>
        TruckStand.Beside(task, Machine, piece, Room.Axis.Position, ReachAt(piece.Y));

    /// <summary>It can't hold a long piece over the middle of a roof: that goes in with its near end.</summary>
    public override Vector3 PlaceToSetDown(Transform picture)
    {
        const float End = 0.8f;
        Vector3 place = picture.Position;
        if (place.Y < boom.Transform.Position.Y || !Load || !Load!.cargoTrigger) return place;
        Vector3 size = Load!.cargoTrigger!.Size, along = size.X > size.Z ? picture.Right : picture.Forward;
        float half = MathF.Max(0, MathF.Max(size.X, size.Z) / 2 - End);
        return place + Math.Clamp(Vector3.Dot(Room.Axis.Position - place, along), -half, half) * along;
    }

    /// <summary>Nothing can be set down on a bed that still stands up from tipping.</summary>
    public override Word? GetReady()
    {
        const float Down = 0.05f;
        bool isBedUp = tippingBed && tippingBed.state > Down;
        if (isBedUp && IsDriving) return KrText.Hint_lowerBed;
        if (base.GetReady() is { } wait) return wait;
        if (isBedUp) return KrText.Hint_bedIsUp;
        if (arm.state >= IS_UNFOLDED) return null;
        return boom.state < IS_STRAIGHT ? KrText.Hint_raiseCrane : KrText.Hint_unfoldCrane;
    }

    public override Word? Clear(Vector3 goal) => (Load ? null : GoBehindCab(goal)) ?? base.Clear(goal);

    /// <summary>What comes into the bed would catch on its side and tip over, and so would what is taken off.</summary>
    protected override bool HangsLow(Vector3 goal, bool isLifting)
    {
        const float Uneven = 0.3f, Travels = 0.2f, Lifted = 0.5f; // metres from its goal, for a truck without sides
        const float Well = 0.45f, OverSide = 0.1f, WellOverSide = 0.3f, Inside = -0.4f, HalfPallet = 0.7f; // metres
        if (Load is var load && !load) return HangsBeside(goal, isLifting ? Well : 0);
        if (!sides) return load.Transform.Position.Y < goal.Y + (isLifting ? Lifted : -Uneven) || Drags(load, goal, Travels);
        Vector3 place = load.Transform.Position;
        if (sides.Transform.ToLocalPoint(place).Y > sides.maxHeightLeft + (isLifting ? WellOverSide : OverSide)) return false;
        // What stands upright in the bed has its middle farther from the side than what leans on that.
        return When.IsOver(sides, goal) ? !When.IsOver(sides, place, Inside) : When.IsOver(sides, place, HalfPallet);
    }

    /// <summary>Once the crane stands straight up, its tip only gets higher as its beams slide out.</summary>
    protected override string? KeyToRaiseTip(Vector3 goal)
    {
        const float IsOut = 0.97f;
        return KeyToStraighten ?? (Sections[0].state < IsOut ? Sections[0].ControlFor(extends: true) : null);
    }

    private string? KeyToStraighten =>
        boom.state < IS_STRAIGHT ? boom.ControlFor(extends: true) : arm.state < IS_STRAIGHT ? arm.ControlFor(extends: true) : null;

    /// <summary>What stands right behind the cab is only reached with a crane that is steep and straight.</summary>
    private Word? GoBehindCab(Vector3 mark)
    {
        const float RoomForHook = 2, Over = 0.7f;
        if (FromAxis(mark) > BEHIND_CAB) return null;
        if (Tip.Y < mark.Y + RoomForHook && arm.state < IS_STRAIGHT) return Word.Named(KrText.Crane_lift, arm.ControlFor(extends: true));
        return FromAxis(Tip) > FromAxis(mark) + Over && KeyToStraighten is { } key ? OutOrIn(-1, key) : null;
    }

    /// <summary>A load that is swung close to the column leans on the cab, and goes no further.</summary>
    protected override float SwingsFrom(Vector3 goal) =>
        Load && !(sides && When.IsOver(sides, goal)) && (IsBesideCab(goal) || IsBesideCab(Hook.Transform.Position)) ? PAST_CAB : 0;

    private bool IsBesideCab(Vector3 place)
    {
        const float Behind = 1; // metres from the column at which a load still touches the cab
        return Vector3.Dot(place - Room.Axis.Position, Machine.MainTransform!.Forward) > -Behind;
    }

    protected override Word? Move(Vector3 goal, float side, float missing)
    {
        if (missing > 0 && FromAxis(Tip) < SwingsFrom(goal) && Reach(missing) is { } past) return past;
        if (!HasToTurn(side, missing) && missing != 0 && Reach(missing) is { } move) return move;
        return side == 0 ? null : TurnBy(side);
    }

    /// <summary>
    /// A hook that hangs near its column passes the way to a far goal before the driver can let go: he would turn to and fro. As long as it
    /// has to come out far, it only has to point there roughly.
    /// </summary>
    private bool HasToTurn(float side, float missing)
    {
        const float Roughly = 0.5f; // metres to the side for each metre that is missing
        float aside = Roughly * MathF.Abs(missing);
        bool isToRight = turnsRight.Holds(side > aside, side > 0), isToLeft = turnsLeft.Holds(side < -aside, side < 0);
        return isToRight || isToLeft;
    }

    /// <summary>
    /// Names the key that brings the hook out or in. One part goes on until it is at its end, and the beams begin. Whoever has just lifted
    /// the hook over something would lift it again if it sank on its way out.
    /// </summary>
    /// <param name="missing">Metres that it has to come out; below 0 when it has to come in.</param>
    private Word? Reach(float missing)
    {
        const float OfUse = 0.1f;
        if (reaching.Resume() || !mover || !Brings(mover, missing, least: 0, maySink: true) || Extends(mover, missing) != isExtending)
        {
            mover = Find(maySink: missing < 0);
            if (!mover) mover = Find(maySink: true);
        }
        if (!mover) return null;
        isExtending = Extends(mover, missing);
        return OutOrIn(missing, mover.ControlFor(isExtending));

        KrMovementComponent? Find(bool maySink) =>
            Array.Find([Sections[0], arm, boom], part => Brings(part, missing, OfUse, maySink));
    }

    /// <param name="least">Share of its movement that has to lead there.</param>
    private bool Brings(KrMovementComponent part, float missing, float least, bool maySink)
    {
        const float AtStart = 0.03f, AtEnd = 0.97f, ArmIsFolded = 0.3f; // an arm that is folded further lays its hook on the truck
        bool extends = Extends(part, missing), sinks = part == Sections[0] ? extends == WayFrom(part).Y < 0 : !extends;
        bool canMove = extends ? part.state < AtEnd : part.state > (part == arm ? ArmIsFolded : AtStart);
        return canMove && MathF.Abs(Outwards(part)) > least && (maySink || !sinks);
    }

    private bool Extends(KrMovementComponent part, float missing) => Outwards(part) * missing > 0;

    /// <summary>
    /// Share of a part's movement that brings the hook out. While the outer arm hangs, the hook comes out as that unfolds, and above its
    /// hinge it comes in.
    /// </summary>
    private float Outwards(KrMovementComponent part) => part == Sections[0] ? WayFrom(part).OnMap().Length() : -WayFrom(part).Y;

    private Vector3 WayFrom(KrMovementComponent part) => Vector3.Normalize(Tip - part.Transform.Position);
}
