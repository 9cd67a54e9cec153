using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Finds which way a blade has earth left to push. What is left of the marked ground is looked at in lanes, which are as wide as the blade
/// and begin at its machine.
/// </summary>
internal sealed class NextPush
{
    /// <summary>Metres between the places that are looked at, and how many there are at most along a side of the marked ground.</summary>
    private const float STEP = 0.5f;
    private const int MOST = 40;

    /// <summary>Metres of earth that a player sees marked.</summary>
    private const float SEEN = 0.04f;

    /// <summary>From one lane to the next.</summary>
    private const int DEGREES = 360 / Lanes.COUNT;

    /// <summary>
    /// Shares of what the best lane has: enough to be sent there, and so little that nothing is left. Whatever lies between changes
    /// nothing, or the hint would jump to and fro.
    /// </summary>
    private const float ENOUGH = 0.3f, NOTHING = 0.1f;

    /// <summary>Lanes that nobody is told to turn. Who has turned there may sway a little.</summary>
    private const int SLIGHTLY = 6 / DEGREES;

    /// <summary>Lanes by which the other way round has to be shorter before somebody who turns already hears of it.</summary>
    private const int MUCH_SHORTER = 60 / DEGREES;

    /// <summary>Lanes to turn from which on it is better to back up. Wheels need a wide bend, tracks none.</summary>
    private const int FAR_ON_WHEELS = 90 / DEGREES, FAR_ON_TRACKS = 130 / DEGREES;

    /// <summary>Lanes within which the earth must come before somebody who backs up is told to turn.</summary>
    private const int NEAR = 50 / DEGREES;

    /// <summary>Share of a full heap before the blade that is to be pushed on, also over ground that is done.</summary>
    private const float LOADED = 0.1f;

    /// <summary>Seconds. Who stands so long with a heap before his blade doesn't push it on.</summary>
    private const float STOPS = 1.5f;

    /// <summary>Seconds for which a look at the ground counts.</summary>
    private const float VALID = 0.5f;

    public enum Way { Ahead, Left, Right, Back }

    /// <summary>What lies around the machine. The first lane is straight ahead.</summary>
    private readonly Lanes lanes = new();

    private readonly List<(Vector3 Place, float Left)> places = [];
    private readonly Attention attention = new();
    private double lookedAt = double.MinValue, pushedAt;

    /// <summary>Which way the player's machine has to go next, as found last.</summary>
    public Way Found { get; private set; }

    public Way Find(KrMissionCondition task)
    {
        bool beginsAnew = attention.HasLapsed;
        if (beginsAnew) Found = Way.Ahead;
        if (When.PlayersPart<KrFlattenComponent>() is not { } blade || !blade) return Found = Way.Ahead;
        if (beginsAnew || !blade.machine.IsAtRest) pushedAt = Clock.Now;
        if (task is not KrConditionTerrainBase { markerPoints: { Count: > 2 } marks }) return Found = Way.Ahead;
        if (Clock.Now >= lookedAt + VALID)
        {
            lookedAt = Clock.Now;
            EarthLeft.Find(task, marks, STEP, MOST, unknown: 1, places);
        }
        ShareOut(blade);
        return Found = Decide(blade);
    }

    private Way Decide(KrFlattenComponent blade)
    {
        float best = lanes.Most;
        if (best == 0) return Way.Ahead;
        bool pushesOn = blade.Load > LOADED && Clock.Now < pushedAt + STOPS;
        if (Found == Way.Ahead && (pushesOn || lanes[0] >= NOTHING * best)) return Way.Ahead;
        int right = LanesTo(ENOUGH * best, 1), left = LanesTo(ENOUGH * best, -1), shorter = Math.Min(right, left);
        if (shorter == 0 || Found == Way.Ahead && shorter <= SLIGHTLY) return Way.Ahead;
        int far = Found == Way.Back ? NEAR : blade.machine.driveType == KrMachineDriveType.Track ? FAR_ON_TRACKS : FAR_ON_WHEELS;
        if (shorter > far) return Way.Back;
        int inFavourOfRight = Found switch { Way.Right => MUCH_SHORTER, Way.Left => -MUCH_SHORTER, _ => 0 };
        return right <= left + inFavourOfRight ? Way.Right : Way.Left;
    }

    /// <summary>How many lanes the machine has to turn until one has so much.</summary>
    /// <param name="side">1 to the right, -1 to the left.</param>
    private int LanesTo(float enough, int side)
    {
        int turned = 0;
        while (lanes[turned * side] < enough) turned++;
        return turned;
    }

    /// <summary>A blade takes what lies before it, once its machine has turned there.</summary>
    private void ShareOut(KrFlattenComponent blade)
    {
        lanes.Clear();
        Transform machine = blade.machine.MainTransform!;
        float toBlade = machine.ToLocalPoint(blade.Transform.Position).Z, half = 0;
        foreach (Vector3 point in blade.points) half = MathF.Max(half, MathF.Abs(point.X));
        foreach (var (place, left) in places)
            if (left >= SEEN) lanes.Add(machine.ToLocalPoint(place).OnMap(), left, half, toBlade);
    }
}
