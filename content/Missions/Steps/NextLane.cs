using Kr.Content.World;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Leads a blade on wheels, which can't turn where it stands: it goes over what lies ahead, and backs up until enough of the rest does.
/// </summary>
internal sealed class NextLane(PlayersDozer dozer)
{
    /// <summary>Metres between the places that are looked at, and how many of them a side of the marked ground has at most.</summary>
    private const float STEP = 0.5f;
    private const int MOST = 40;

    /// <summary>Radians to either side within which a place lies ahead.</summary>
    private const float AHEAD = 0.6f;

    /// <summary>The share of what the best lane has, in whatever direction, that is enough to begin.</summary>
    private const float GOOD = 0.9f;

    private readonly List<(Vector3 Place, float Left)> places = [];
    private readonly Lanes lanes = new();
    private readonly Attention attention = new();
    private PushLine? lane;

    /// <returns>The next lane, until the blade is at its end. Null where the machine has to back up first.</returns>
    public PushLine? Find(KrMissionCondition task)
    {
        if (attention.Resume() || dozer.IsHeldAhead || lane?.IsLeftBy(dozer.Place) == true) lane = null;
        if (lane is not null || dozer.IsHeldAhead || ArmReach.MarksOf(task) is not { } marks) return lane;
        EarthLeft.Find(task, marks, STEP, MOST, places);
        float half = dozer.HalfWidth;
        lanes.Clear();
        foreach (var (place, left) in places) lanes.Add(place.OnMap() - dozer.Place, left, half);
        int best = BestAhead();
        if (lanes[best] >= GOOD * lanes.Most || dozer.IsHeldBehind) lane = LineOn(best, half);
        return lane;
    }

    private int BestAhead()
    {
        const int Aside = (int)(AHEAD * Lanes.COUNT / MathF.Tau);
        int ahead = Lanes.Of(dozer.Ahead), best = ahead;
        for (int lane = ahead - Aside; lane <= ahead + Aside; lane++) if (lanes[lane] > lanes[best]) best = lane;
        return Lanes.Wrap(best);
    }

    private PushLine LineOn(int best, float half)
    {
        const float Least = 6; // metres: nobody steers to what is right before him
        float farthest = Least;
        foreach (var (place, _) in places)
            if (place.OnMap() - dozer.Place is var way && Lanes.IsOn(best, way, half)) farthest = MathF.Max(farthest, way.Length());
        return new(dozer.Seat, false, dozer.Place, Lanes.DirectionOf(best), farthest);
    }
}
