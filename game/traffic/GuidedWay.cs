namespace Kr.TrafficSystem;

/// <summary>
/// The way along which the player is led to a goal. It is found once, and anew for another goal. Whoever has left it is led back, unless
/// another way has become the better one.
/// </summary>
/// <param name="search">
/// Finds a way and hands it over, maybe in a later frame: in a yard that nobody has seen yet, that takes a while. Until then there is none.
/// </param>
public sealed class GuidedWay(Action<Func<Vector3[]>, Action<Vector3[]>> search)
{
    /// <summary>
    /// Metres beside the way at which another one is looked for, at which that may be as long as the way back, and at which it is taken
    /// however long it is.
    /// </summary>
    private const float Beside = 15, Astray = 45, Lost = 120;

    /// <summary>Metres that another way has to save beside the old one, and the share of that which it may have farther off.</summary>
    private const float ClearlyShorter = 25, HardlyLonger = 1.1f;

    /// <summary>Metres that one rather drives on than turns round on the road.</summary>
    public const float TurningRound = 60;

    /// <summary>Metres that are driven between two looks for another way.</summary>
    private const float BetweenLooks = 12;

    /// <summary>
    /// Metres along the way within which the machine is looked for: it may have rolled back, or have cut a corner. Further on, the way may
    /// pass on the other side of a fence.
    /// </summary>
    private const float LooksBack = 15, LooksAhead = 20;

    /// <summary>The player is shown the way so many metres ahead, and on the road so many seconds.</summary>
    private const float LeastAhead = 12, SecondsAhead = 1.6f;

    /// <summary>
    /// Whoever has left the way is led back to it so many metres ahead for each metre beside it: aslant, and not to where it was left.
    /// </summary>
    private const float AheadOfStray = 1.5f;

    /// <summary>
    /// A turning is shown so many seconds before, to brake for it, by a place beyond it: so many metres, or on a fast road so many seconds,
    /// otherwise the arrow would hardly turn before one is there.
    /// </summary>
    private const float SecondsToTurning = 5.5f, BeyondTurning = 10, SecondsBeyond = 1.8f;

    /// <summary>
    /// Metres of a first leg that leads across open ground. There one keeps to no lane, but drives straight to the place that is shown: one
    /// beyond the turning may lie behind a fence.
    /// </summary>
    private const float AcrossFields = 25;

    /// <summary>Metres before and behind a turning between which the way changes direction, and the cosine of the least angle.</summary>
    private const float Arc = 8, Turning = 0.64f;

    /// <summary>
    /// Gives the corners of a way from one place to another, both included. The third says where the machine looks, if that matters. The
    /// world sets it; without roads it leads straight on.
    /// </summary>
    public static Func<Vector3, Vector3, Vector3, Vector3[]> Find { get; set; } = Straight;

    private Vector3[] corners = [];

    /// <summary>Metres along the way to each corner.</summary>
    private float[] gone = [];

    private Vector3 goal;

    /// <summary>Where another way was last looked for.</summary>
    private Vector3 looked;
    private bool isLooking;

    /// <summary>The corner that was passed last, and the metres to where the machine is now.</summary>
    private int passed;
    private float metres;

    /// <summary>A place on the way, a little ahead of the machine.</summary>
    public Vector3 Next { get; private set; }

    /// <summary>Metres to the goal.</summary>
    public float Left { get; private set; }

    /// <summary>Has each way at once.</summary>
    public GuidedWay() : this(static (find, take) => take(find())) { }

    public static Vector3[] Straight(Vector3 from, Vector3 to, Vector3 ahead) => [from, to];

    /// <summary>Tells the metres to drive from one place to another, in a later frame. No menu has to wait for that.</summary>
    public static void Measure(Vector3 from, Vector3 to, Action<float> tell) =>
        MainThread.Work(() => LengthOf(Find(from, to, default)), tell);

    /// <summary>Metres on the map from one corner to the next, and so on to the last.</summary>
    public static float LengthOf(Vector3[] way)
    {
        float metres = 0;
        for (int i = 1; i < way.Length; i++) metres += KrUtil.Distance2d(way[i - 1], way[i]);
        return metres;
    }

    /// <summary>Finds the machine on its way. To be called in each frame.</summary>
    /// <param name="speed">Metres per second.</param>
    /// <param name="ahead">Where the machine looks: its driver isn't asked to turn round for a few metres.</param>
    public void Follow(Vector3 place, Vector3 wanted, float speed, Vector3 ahead = default)
    {
        if (wanted != goal) Forget(wanted);
        float beside = Project(place);
        if (!isLooking && (beside > Lost || beside > Beside && KrUtil.Distance2d(place, looked) > BetweenLooks))
        {
            Look(place, ahead, beside);
            beside = Project(place);
        }
        Left = corners.Length > 0 ? gone[^1] - metres : 0;
        float shown = MathF.Max(MathF.Max(LeastAhead, speed * SecondsAhead), beside * AheadOfStray);
        Next = corners.Length > 0 ? PlaceAt(metres + MathF.Max(shown, BeyondNextTurning(speed))) : place;
    }

    private void Forget(Vector3 wanted)
    {
        goal = wanted;
        corners = [];
        isLooking = false;
    }

    /// <summary>Looks for a way from here on, and takes it unless the old one is better.</summary>
    private void Look(Vector3 place, Vector3 ahead, float beside)
    {
        Vector3 wanted = goal;
        looked = place;
        isLooking = true;
        search(() => Find(place, wanted, ahead), found =>
        {
            if (goal != wanted) return;
            isLooking = false;
            if (beside > Lost || IsBetter(found, place, ahead, beside)) Take(found);
        });
    }

    private bool IsBetter(Vector3[] other, Vector3 place, Vector3 ahead, float beside)
    {
        float back = beside + gone[^1] - metres;
        if (Vector3.Dot(PlaceAt(metres + LeastAhead) - place, ahead) < 0) back += TurningRound;
        return LengthOf(other) < (beside > Astray ? back * HardlyLonger : back - ClearlyShorter);
    }

    private void Take(Vector3[] way)
    {
        corners = way;
        gone = new float[corners.Length];
        for (int i = 1; i < corners.Length; i++) gone[i] = gone[i - 1] + KrUtil.Distance2d(corners[i - 1], corners[i]);
        passed = 0;
        metres = 0;
    }

    /// <summary>Finds the nearest place of the way, and gives the metres to it.</summary>
    private float Project(Vector3 place)
    {
        float nearest = float.MaxValue, from = metres - LooksBack, to = metres + LooksAhead;
        while (passed > 0 && gone[passed] > from) passed--;
        for (int i = passed; i < corners.Length - 1 && gone[i] <= to; i++)
        {
            Vector2 start = corners[i].OnMap(), side = corners[i + 1].OnMap() - start;
            float length = MathF.Max(gone[i + 1] - gone[i], 0.01f), last = MathF.Min((to - gone[i]) / length, 1);
            float share = Math.Clamp(Vector2.Dot(place.OnMap() - start, side) / (length * length), 0, last);
            float away = Vector2.Distance(place.OnMap(), start + side * share);
            if (away >= nearest) continue;
            nearest = away;
            passed = i;
            metres = float.Lerp(gone[i], gone[i + 1], share);
        }
        return nearest;
    }

    /// <summary>Metres to a place a little beyond the next turning; 0 if there is none so near.</summary>
    private float BeyondNextTurning(float speed)
    {
        const float Step = 2;
        if (passed == 0 && gone[1] > AcrossFields) return 0;
        float most = speed * SecondsToTurning;
        for (float ahead = 0; ahead < most; ahead += Step)
        {
            Vector3 corner = PlaceAt(metres + ahead);
            Vector2 before = (corner - PlaceAt(metres + ahead - Arc)).OnMap(), after = (PlaceAt(metres + ahead + Arc) - corner).OnMap();
            if (Vector2.Dot(before, after) < Turning * before.Length() * after.Length())
                return MathF.Min(most, ahead + MathF.Max(BeyondTurning, speed * SecondsBeyond));
        }
        return 0;
    }

    private Vector3 PlaceAt(float along)
    {
        int i = passed;
        while (i > 0 && gone[i] > along) i--;
        while (i < corners.Length - 2 && gone[i + 1] < along) i++;
        float share = (along - gone[i]) / MathF.Max(gone[i + 1] - gone[i], 1e-4f);
        return Vector3.Lerp(corners[i], corners[i + 1], Math.Clamp(share, 0, 1));
    }
}
