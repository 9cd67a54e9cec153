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

    /// <summary>Shares of what the best lane has, in whatever direction: enough to begin, and too little to go on.</summary>
    private const float GOOD = 0.9f, POOR = 0.3f;

    private readonly List<(Vector3 Place, float Left)> places = [];
    private readonly Lanes lanes = new();
    private readonly Latch goesAhead = new();

    /// <returns>The far end of the next lane. Null where the machine has to back up first.</returns>
    public Vector3? Find(KrMissionCondition task)
    {
        if (dozer.IsHeldAhead || ArmReach.MarksOf(task) is not { } marks) return null;
        EarthLeft.Find(task, marks, STEP, MOST, places);
        float half = dozer.HalfWidth;
        lanes.Clear();
        foreach (var (place, left) in places) lanes.Add(place.OnMap() - dozer.Place, left, half);
        int best = BestAhead();
        bool isGood = lanes[best] >= GOOD * lanes.Most || dozer.IsHeldBehind;
        return goesAhead.Holds(isGood, lanes[best] >= POOR * lanes.Most) ? EndOf(best, half) : null;
    }

    private int BestAhead()
    {
        const int Aside = (int)(AHEAD * Lanes.COUNT / MathF.Tau);
        int ahead = Lanes.Of(dozer.Ahead), best = ahead;
        for (int lane = ahead - Aside; lane <= ahead + Aside; lane++) if (lanes[lane] > lanes[best]) best = lane;
        return (best + Lanes.COUNT) % Lanes.COUNT;
    }

    private Vector3 EndOf(int lane, float half)
    {
        const float Least = 6; // metres: nobody steers to what is right before him
        float farthest = Least;
        foreach (var (place, _) in places)
            if (place.OnMap() - dozer.Place is var way && Lanes.IsOn(lane, way, half)) farthest = MathF.Max(farthest, way.Length());
        return (dozer.Place + farthest * Lanes.DirectionOf(lane)).At(dozer.Machine.GetPosition().Y);
    }
}
