using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The crane behind a truck's cab: it lies folded at first, doesn't reach far, and loads the truck's own bed.</summary>
internal sealed class TruckCrane(KrMachine machine, KrHookComponent hook)
    : PlayersCrane(machine, hook, Part(machine, COLUMN)!.Transform)
{
    private const string COLUMN = "Column", BOOM = "CraneBoom", ARM = "CraneArm", BEAM = "CraneExtension", BED = "Bed";

    /// <summary>Shares of their ways from which on the boom is up, the arm no longer folded back, and either of them straight.</summary>
    private const float IS_UP = 0.6f, IS_UNFOLDED = 0.25f, IS_STRAIGHT = 0.93f;

    /// <summary>Metres from the column within which a piece stands close behind the cab, and at which a load passes beside that.</summary>
    private const float BEHIND_CAB = 2.2f, PAST_CAB = 2.8f;

    private readonly KrMovementComponent boom = Part(machine, BOOM)!, arm = Part(machine, ARM)!;
    private readonly KrMovementComponent? tippingBed = Part(machine, BED);
    private readonly KrMovementComponent[] beams = Parts(machine, BEAM);

    private readonly KrBulkCargoComponent? sides = machine.GetInChildren<KrBulkCargoComponent>();
    private readonly Latch isInBed = new(), catchesOnSide = new(), isBesidePiece = new();

    public static bool Fits(KrMachine machine) => Part(machine, COLUMN) && Part(machine, ARM) && Part(machine, BOOM);

    /// <summary>
    /// The hook hangs lower than the column's top, and the arm never lies quite level. Who has got his crane ready isn't sent away again
    /// for a hand's breadth, and what it lifts may use all its length.
    /// </summary>
    public override bool Reaches(Vector3 place)
    {
        const float Driving = 0.95f, Ready = 0.98f;
        float length = Vector3.Distance(boom.Transform.Position, arm.Transform.Position)
            + Vector3.Distance(beams[^1].Transform.Position, Tip) + beams.Sum(static beam => beam.highLimit - beam.lowLimit);
        return FromAxis(place) <= length * (Load ? 1 : IsDriving ? Driving : Ready);
    }

    /// <summary>Its hook hangs close below it.</summary>
    protected override Vector3 Led => Tip;

    protected override float Along => 0.5f;

    /// <summary>Nothing can be set down on a bed that still stands up from tipping.</summary>
    public override Word? GetReady()
    {
        const float Down = 0.05f;
        bool isBedUp = tippingBed && tippingBed.state > Down;
        if (isBedUp && IsDriving) return KrText.Hint_lowerBed;
        if (base.GetReady() is { } wait) return wait;
        if (isBedUp) return KrText.Hint_bedIsUp;
        if (arm.state >= IS_UNFOLDED) return null;
        return boom.state < IS_UP ? KrText.Hint_raiseCrane : KrText.Hint_unfoldCrane;
    }

    /// <summary>A load that comes into the bed would catch on its side, and tip over.</summary>
    private Word? ClearSide()
    {
        const float Clear = 0.1f, WellClear = 0.3f;
        return catchesOnSide.Holds(CatchesOnSide(Clear), CatchesOnSide(WellClear)) ? Lift() : null;
    }

    /// <summary>The load hangs beside the bed, or leans on its side, and isn't that many metres above it.</summary>
    private bool CatchesOnSide(float room)
    {
        const float Inside = 0.4f; // what stands upright in the bed has its middle farther from the side
        Vector3 load = sides!.Transform.ToLocalPoint(Load!.Transform.Position);
        bool isInside = load.X > sides.minBounds.X + Inside && load.X < sides.maxBounds.X - Inside
            && load.Z > sides.minBounds.Z + Inside && load.Z < sides.maxBounds.Z - Inside;
        return !isInside && load.Y < sides.maxHeightLeft + room;
    }

    /// <summary>What already hangs right below the tip rises with the crane.</summary>
    protected override Word? Lift()
    {
        if (base.Lift() is { } lift) return lift;
        if (boom.state < IS_STRAIGHT) return KrText.Hint_raiseCrane;
        return arm.state < IS_STRAIGHT ? KrText.Hint_unfoldCrane : null;
    }

    /// <summary>A load that is swung close to the column leans on the cab, and goes no further.</summary>
    public override Word? Clear(Vector3 goal)
    {
        const float Well = 0.45f;
        if (Load && sides && When.IsOver(sides, goal)) return ClearSide();
        if (!Load && GoBehindCab(goal) is { } near) return near;
        if (isBesidePiece.Holds(HangsBeside(goal), HangsBeside(goal, Well)) && Lift() is { } up) return up;
        if (LiftOver(goal) is { } over) return over;
        if (isInBed.Holds(HangsInBed(0), HangsInBed(Well)) && Lift() is { } lift) return lift;
        return Load && FromAxis(Tip) < PAST_CAB && MissingTo(goal) is > 0 and var missing ? Reach(missing, Destination.Place) : null;
    }

    /// <summary>What is taken off the truck comes over the bed's side first.</summary>
    /// <param name="room">Metres that it has to hang above that.</param>
    private bool HangsInBed(float room)
    {
        const float HalfBed = 1.9f; // with half a pallet that leans on its side
        if (!Load || !sides) return false;
        Vector3 tip = Machine.MainTransform!.ToLocalPoint(Tip);
        bool isOverBed = MathF.Abs(tip.X) < HalfBed && tip.Z < 0;
        return isOverBed && sides.Transform.ToLocalPoint(Load.Transform.Position).Y < sides.maxHeightLeft + room;
    }

    /// <summary>What stands right behind the cab is only reached with a crane that is steep and straight.</summary>
    private Word? GoBehindCab(Vector3 mark)
    {
        const float RoomForHook = 2, Over = 0.7f;
        if (FromAxis(mark) > BEHIND_CAB) return null;
        bool hangsBeyond = FromAxis(Tip) > FromAxis(mark) + Over;
        if (Tip.Y < mark.Y + RoomForHook && arm.state < IS_STRAIGHT) return KrText.Hint_unfoldCrane;
        if (hangsBeyond && boom.state < IS_STRAIGHT) return KrText.Hint_raiseCrane;
        return hangsBeyond && arm.state < IS_STRAIGHT ? KrText.Hint_unfoldCrane : null;
    }

    public override Word? GoOver(Vector3 goal, Destination there)
    {
        if (SideTo(goal) is not 0 and var side) return there.Turn(side);
        return MissingTo(goal) is not 0 and var missing ? Reach(missing, there) : null;
    }

    /// <summary>
    /// Names the key that brings the hook out or in. Which one does depends on how the arms stand: while the outer one hangs, it comes out
    /// as it unfolds, and above its hinge it comes in.
    /// </summary>
    /// <param name="missing">Metres that it has to come out; below 0 when it has to come in.</param>
    private Word? Reach(float missing, Destination there)
    {
        const float OfUse = 0.1f, BoomLast = 0.5f; // the boom is slow, and takes the load up and down with it: the others come first
        const float AtStart = 0.03f, ArmIsFolded = 0.3f, AtEnd = 0.97f; // an arm that is folded further lays its hook on the truck
        int way = MathF.Sign(missing);
        Word? best = null;
        float most = OfUse;
        Consider(beams[0], AtStart, ArmFrom(beams[0]).OnMap().Length());
        Consider(arm, ArmIsFolded, -ArmFrom(arm).Y);
        Consider(boom, AtStart, -ArmFrom(boom).Y * BoomLast);
        return best;

        Vector3 ArmFrom(KrMovementComponent part) => Vector3.Normalize(Tip - part.Transform.Position);

        void Consider(KrMovementComponent part, float start, float outwards)
        {
            bool extends = outwards * way > 0, canMove = extends ? part.state < AtEnd : part.state > start;
            if (!canMove || MathF.Abs(outwards) <= most) return;
            most = MathF.Abs(outwards);
            best = there.Reach(missing, part.ControlFor(extends));
        }
    }
}
