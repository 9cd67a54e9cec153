using Kr.Content.World;
using Kr.Content.World.Finishing;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.Brackwater;

/// <summary>Fifty-eight tonnes on the longest trailer, from the quay through the gorge and the market town to the gravel pit.</summary>
internal sealed class DuchessUpriver : MissionPlan
{
    private const string PIT = "GravelPlantEVO1";

    /// <summary>The only trailer that carries her.</summary>
    private const KrMachineCategoryRank TRAILER = KrMachineCategoryRank.Rank4;

    /// <summary>Metres over her tracks at which the bend of her arm still passes below the bridge on the way.</summary>
    private const float HIGHEST_ELBOW = 7;

    /// <summary>When she pours, as her board says. The sun stands behind the camera then.</summary>
    private const float FOUR = 0.67f;

    /// <summary>Seconds of the film, from before it, when the view is black, until she tips her bucket, and for which she pours.</summary>
    private const float FILM = 8.4f, TIPS = 5.4f, POURS = 3.6f;

    /// <summary>Where her bucket stands on its way when it is full, and when nothing stays in it.</summary>
    private const float FULL = 0.25f, EMPTY = 0.9f;

    /// <summary>The trailer's number for one of its ramps.</summary>
    private const int RAMP = 10;

    /// <summary>Where she stands on the quay, and where the tractor stops in the dock road. East and north as on the map.</summary>
    private static readonly Vector2 quay = new(775, -44), stop = new(808, -12.5f);

    /// <summary>
    /// Whoever passes here comes to the quay from the west, with the ramps beside her and ahead the way round the harbour.
    /// </summary>
    private static readonly Vector2 approach = new(587.5f, 30);

    /// <summary>The children's heap in their sand pit, and where she stands with her bucket over it.</summary>
    private static readonly Vector2 heap = InPit(-33.6f, -47.7f, 0).OnMap(), atHeap = InPit(-43, -43, 0).OnMap();

    private static readonly Digger arm = Digger.Excavator;

    private static readonly Func<KrMissionCondition, bool> areRampsDown = When.Past(KR_SemiTrailer_HeavyDuty, RAMP, 0.1f);

    public override string Id => "EVOII_Special_Transport_01";

    public override int Fee => 100_000;

    private const string CASTLE = "Castle";

    public override (string Name, Action<Form> Build)[] Props => [(CASTLE, Castle)];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Varga),
        difficulty = 3,
        needsTerrains = false,
        neededPlayerLevel = 9,
        requiredPlayedMissions = ["EVOII_Roadworks_75x25_01"],
    };

    public override Step[][] Parts =>
    [
        [
            Happens(LendAt(BR_E56_Excavator, quay.X, quay.Y, 0),
                Fly(5, (Around(quay, -44, -30, 24), Duchess), (Around(quay, -26, -22, 12), Duchess), (Around(quay, -13, -13, 5), Duchess)),
                Note(KrText.Varga, KrText.Duchess_note),
                Hedda(KrText.Duchess_trailer, KrText.Duchess_tail)),
            Seat(KrMachineCategory.TransportVehicle, TRAILER, minutes: 0.5f).Opens(Hint(KrText.Duchess_seat)),
            GoAlong(approach.X, approach.Y, minutes: 0.8f).Opens(Hint(KrText.Duchess_quay)),
            GoAlong(stop.X, stop.Y, minutes: 0.8f).Opens(Hint(KrText.Duchess_quay)),
            Embark(BR_E56_Excavator, TRAILER).Opens(Tell(new KrMissionHint(KrText.Duchess_load, static _ => true))),
        ],
        [
            Happens(Hedda(KrText.Duchess_slowly)),
            // Round the harbour: so long a rig can't turn in a street.
            GoAlong(760, -263, minutes: 1.2f).Opens(Tell(
                new(KrText.Piggyback_rampsUp, areRampsDown), new(KrText.Duchess_way, When.Not(areRampsDown)))),
            GoAlong(175, 75, minutes: 3.6f),
            GoAlong(-290, -386, minutes: 3),
        ],
        [
            Happens(Hedda(KrText.Duchess_corner)),
            Go(PIT, minutes: 2.6f).Opens(Hint(KrText.Duchess_pit)),
            Disembark(BR_E56_Excavator, TRAILER).Opens(Hint(KrText.Duchess_unload)),
            // Each day she fills up the children's heap.
            Happens(Black(), Hour(FOUR, stands: true), LendAt(BR_E56_Excavator, atHeap.X, atHeap.Y, HeadingOf(heap - atHeap)),
                Pose(BR_E56_Excavator, arm.Boom, 0.7f), Pose(BR_E56_Excavator, arm.Stick, 0.9f),
                Pose(BR_E56_Excavator, arm.Bucket, FULL),
                PutInWorld(Id, CASTLE, Over(heap.X, heap.Y, 0), HeadingOf(heap - atHeap)), Pause()),
            Happens(Music("explorer/EVO2/quay"), Pour(BR_E56_Excavator, POURS, after: TIPS, arm.Bucket, FULL, EMPTY),
                FlyToInWorld(new(InPit(-28.4f, -51.6f, 1.9f), InPit(-33.9f, -47.9f, 2), 54), FILM,
                    (InPit(-28.9f, -50.2f, 1.3f), InPit(-34.6f, -49.4f, 1.2f)), (InPit(-28.6f, -51.6f, 1.4f), SandPit)),
                Hedda(KrText.Duchess_breath)),
        ],
    ];

    /// <summary>
    /// What every child tries with a bucket, and she does it at the first go: where the sand comes down a castle grows, and on its keep
    /// the one who has asked for more. Last of all falls what somebody has left in her bucket, and he is king. A king greets.
    /// </summary>
    private static void Castle(Form f)
    {
        const double Heap = 0.2, Size = 1.9, Keep = 1.32 * Size, Deep = 3.3, Mound = 0.95;
        const double Begins = TIPS - Fades + 0.6, Stands = Begins + 3, Falls = Stands + 0.4, Crowned = Falls + 0.6;
        const double Head = 1.12, FromBucket = 0.95, Lifted = 0.24; // metres over his feet, and over his head
        const double Greets = Crowned + 0.6, ToThePeople = 72; // seconds, and degrees
        Point king = (0, Heap + Keep, 0.12);
        f.Moving(Motions.Sliding(Begins, Stands, Motions.Straight((0, Heap - Deep, 0), (0, Heap, 0))),
            static castle => StreetBeach.Castle(castle, (0, 0, 0), Size, 20, flag: QuistGreen));
        f.Moving(Motions.Sliding(Begins, Stands, share => king with { Y = Math.Max(Mound, king.Y - Deep * (1 - share)) }),
            static one => one.At((0, 0, 0), () => Surprises.Reacts(one, Greets, static waits => Figures.WatchingChild(waits, 9),
                static greets => Figures.LiftingChild(greets, 9)), yaw: ToThePeople));
        f.Moving(Motions.During(Falls, double.MaxValue, Motions.Leaping(Falls,
            (Crowned, share => king with { Y = king.Y + Head + FromBucket * (1 - share * share) }),
            (Greets, _ => king with { Y = king.Y + Head }),
            (Greets + 0.2, share => king with { Y = king.Y + Head + Lifted * share }))), static pail =>
                pail.Use(BrennarYellow.On(SurfaceKind.Lacquer)).Cone((0, 0, 0), (0, 0.34, 0), 0.28, 0.2, 24, 0.01)
                    .Tube(0.016, 0.05, (-0.28, 0.02, 0), (0, 0.02, 0.36), (0.28, 0.02, 0)));
    }

    /// <summary>Seconds in which the view comes back from black before the film begins.</summary>
    private const double Fades = 1.3;

    /// <summary>Whoever has raised her arm to load her is told to lower it before anything else.</summary>
    private static Act Tell(params KrMissionHint[] then) => Coaches.Coach(
    [
        new(KrText.Duchess_arm, When.All(When.OnDeck(BR_E56_Excavator), When.Raised(BR_E56_Excavator, arm.Stick, HIGHEST_ELBOW)))
        {
            ComesFirst = true,
        },
        .. then,
    ]);

    /// <summary>What the camera looks at.</summary>
    private static Vector3 Duchess => Around(quay, 0, 0, 2);

    private static Vector3 SandPit => InPit(-36, -48.8f, 2.45f);

    /// <summary>Metres to the right of the yard's middle as seen from the street, away from the street, and up.</summary>
    private static Vector3 InPit(float right, float away, float up) => Layout.Shared[PIT].FromMiddle(right, away, up);

    private static float HeadingOf(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Y));

    private static Vector3 Around(Vector2 place, float east, float north, float high) => Over(place.X + east, place.Y + north, high);

    /// <summary>A gate on the road that is nearest to a place of the map.</summary>
    /// <param name="minutes">By the length of the way. Otherwise the first hundred metres would pay best, again and again.</param>
    private static Step GoAlong(float east, float north, float minutes)
    {
        var (road, foot) = Layout.Shared.Network.Nearest(new(east, north));
        return Go(road.PlaceAt(foot.Along, 0, 0), minutes);
    }
}
