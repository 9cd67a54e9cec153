using Kr.Localization;
using Kr.Mission;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions;

/// <summary>
/// Brings a mixer's chute over what is to be filled. It swings round its hinge at the truck's rear, so that the truck has to stand right
/// both ways.
/// </summary>
/// <param name="isBucket">So high that only a folded chute ends over it, and that ends right behind the truck.</param>
internal sealed class BackingUp(bool isBucket)
{
    /// <summary>Metres of half of a truck's width.</summary>
    private const float HALF_WIDTH = 1.3f;

    /// <summary>Radius in metres of a curve that anybody drives backwards, and of the tightest.</summary>
    private const float EASY_CURVE = 9, TIGHT_CURVE = 6.5f;

    private static readonly Vector2 straightBack = -Vector2.UnitY;

    /// <summary>He backs up towards a place beside him. Else he drives on first.</summary>
    private readonly Latch nearing = new();

    private readonly Latch isFull = new();

    /// <returns>Null where the truck has to back up.</returns>
    public Word? Next(KrMissionCondition task, ConcreteTruck truck, Bounds goal)
    {
        if (!truck.HasChute) return null;
        bool isFolded = truck.Outlet.Extension is { State: 0 };
        if (isBucket && !isFolded) return Word.Choose(KrText.Bucket_chuteIn, Function.Machine_RetractConcreteExtension);
        Vector2 way = truck.FromHinge(goal.Center), end = truck.FromHinge(truck.Outlet.Transform.Position);
        float reach = end.Length(), room = MathF.Min(goal.Size.X, goal.Size.Z) / 2, behind = -way.Y, aside = MathF.Abs(way.X);
        if (behind < 0 && aside < HALF_WIDTH + room || -behind - truck.Length > aside)
            return isBucket || -behind > truck.Length / 2 ? KrText.Hint_chuteAtRear : KrText.Hint_driveOn; // it stands over the boards
        if (behind > -room && MathF.Abs(way.Length() - reach) < room)
            return Word.Named(KrText.Hint_chuteOver, AngleOf(way) > AngleOf(end) ? "RightRight" : "RightLeft");
        if (aside > reach + room && !IsNearing(aside, behind - reach))
        {
            if (isBucket && truck.LooksIn(task)) return KrText.Hint_chuteAtRear;
            return isFolded && !isBucket ? UnfoldChute : KrText.Hint_chuteTooFar;
        }
        return behind < MathF.Sqrt(MathF.Max(0, reach * reach - aside * aside)) ? KrText.Hint_driveOn : null;
    }

    private static Word UnfoldChute => Word.Choose(KrText.Hint_chuteOut, Function.Machine_ExtendConcreteExtension);

    /// <summary>What to do about boards that are full wherever the chute swings, but not beyond.</summary>
    /// <returns>Null while the chute only has to be swung.</returns>
    public Word? NextPlace(IReadOnlyList<KrConcreteLogicParent> forms, ConcreteTruck truck, Bounds boards)
    {
        const float Full = 0.95f, StillFull = 0.8f; // shares of the height: concrete runs on from there
        const float Runs = 1.5f, Room = 0.7f; // metres, and those between boards and hinge when a truck can't back up any more
        Vector3 end = truck.Outlet.Transform.Position;
        if (!isFull.Holds(IsFull(Full), IsFull(StillFull)) || FindGap(Full) is not { } gap) return null;
        Word move = MissingTo(gap) < 0 ? KrText.Hint_driveOn : truck.Outlet.Extension is { State: 0 } ? UnfoldChute
            : truck.RoomBefore(boards) > Room ? KrText.Hint_swingChute : KrText.Hint_driveRound;
        return move with { Goal = gap, IsSpot = true };

        bool IsFull(float share) => FindGap(share, place => MathF.Abs(MissingTo(place)) < Runs) is null;
        float MissingTo(Vector3 place) => truck.FromHinge(place).Length() - truck.FromHinge(end).Length();
        Vector3? FindGap(float share, Func<Vector3, bool>? counts = null) =>
            forms.Select(form => form.FindGap(end, share, counts)).FirstOrDefault(static gap => gap is not null);
    }

    /// <summary>Radians from straight back to the truck's right: the chute can't swing round past the cab.</summary>
    private static float AngleOf(Vector2 way) => ArmAim.AngleBetween(straightBack, way);

    private bool IsNearing(float aside, float behind) =>
        nearing.Holds(begins: behind > LeastBehind(aside, EASY_CURVE), lasts: behind > LeastBehind(aside, TIGHT_CURVE));

    /// <summary>Metres by which a place has to lie behind a truck that comes there round one curve and straight on.</summary>
    private static float LeastBehind(float aside, float radius)
    {
        float inCurve = MathF.Min(aside, radius);
        return MathF.Sqrt(inCurve * (2 * radius - inCurve));
    }
}
