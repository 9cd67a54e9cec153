/*
 * Describes a contract in four parts: the ground and the last bay of the floor, then columns,
 * beams and roof of a steel hall. The three steel steps are taken from one project, and each is
 * shared out between player and crew. Stages builds the crew's share and Parts asks for the
 * player's, so the counts of slots in both must agree. Complete then uses up the same slots that
 * the player has filled. Ground work, floor and hints are all placed around middle.
 */
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Brackwater;

/// <summary>A steel hall for the harbour. One marked stand is the place from which a crane reaches all of its beams.</summary>
internal sealed class RoomForCoffee : MissionPlan
{
    private const string WORKS = "SteelFactory", PLANT = "GravelPlantEVO2";

    /// <summary>Shares of the day. Each part has its hour, at which the sun waits.</summary>
    private const float MORNING = 0.36f, NOON = 0.5f, AFTERNOON = 0.62f, EVENING = 0.7f, DUSK = 0.79f;

    /// <summary>Metres from the site's middle to that of the hall: cargo is put down along the front.</summary>
    private const float BACK = 1.75f;

    /// <summary>
    /// Has to stay above the steps read from it, as static fields are set from top to bottom.
    /// </summary>
    private static readonly Project hall = Projects.SteelHall(2);

    /// <summary>
    /// Picked by position, so they depend on the order in which the project lists its steps.
    /// </summary>
    private static readonly World.Sites.Step columns = hall.Steps[2], beams = hall.Steps[3], roof = hall.Steps[4];

    /// <summary>
    /// Must stay above the patches and the slab: set after them, middle would still be zero when
    /// they read it, and they would lie 1.75 metres off without any error. The stand is on the
    /// other side, at -9, along the front.
    /// </summary>
    private static readonly Vector2 middle = new(0, BACK), stand = new(6, -9);

    /// <summary>300 square metres under the floor.</summary>
    private static readonly Patch bed = Patch.Box(0, middle, 30, 10);

    /// <summary>The last bay of the floor. The crew has poured the others.</summary>
    private static readonly Slab floor = Slab.Box(height: 0.25f, middle, width: 8, depth: 4) with { Floor = -0.23f };

    /// <summary>
    /// Each side is 0.2 metres wider than the slab and the bottom one centimetre below its
    /// underside at -0.23, so that no ground sticks into the concrete.
    /// </summary>
    private static readonly Patch bay = Patch.Box(-0.24f, middle, 8.4f, 4.4f);

    /// <summary>No earth comes up through the floor.</summary>
    private static readonly Patch under = Patch.Box(-0.24f, middle, 30.6f, 14.6f);

    public override string Id => "EVOII_Industrial_50x25_01";

    public override int Fee => 140_000;

    /// <summary>
    /// The front is measured from the hall's middle, but the wharf is given it from the site's: 7 -
    /// 1.75 = 5.25 metres.
    /// </summary>
    public override Action<Form> Result => hall.After + (static f => CoffeeWharf.Build(f, front: 7 - BACK));

    /// <summary>
    /// Each stage leaves work for the part after it. The slices begin where Take ends in Parts: the
    /// crew has beams from the fourth on and roof pieces from the third on, the player the first
    /// three and the first two. Change one number without the other and places are filled twice or
    /// stay empty. The columns are all left to the player.
    /// </summary>
    public override (int Part, Action<Form> Build)[] Stages =>
    [
        (0, columns.ByCrew),
        (1, beams.ByCrew + Progress.Pieces(beams.Slots[3..])),
        (2, roof.ByCrew + Progress.Pieces(roof.Slots[2..])),
    ];

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Contract,
        buildingType = KrBuildingType.IndustrialFacility,
        evoStages = [KrEVOStage.EVO2],
        contractor = nameof(KrText.Varga),
        difficulty = 2,
        neededPlayerLevel = 7,
        needsTerrains = true,
        xLength = 50,
        zLength = 25,
    };

    /// <summary>
    /// The bay is shaped before the pour, to make room for the slab, and the wider patch only after
    /// it. In the third part, parking on the stand and setting the beams are joined into one step
    /// by the &amp; operator, so the stand is marked while there are beams to set.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Varga, KrText.Coffee_note), Hedda(KrText.Coffee_roll)),
            Roll(bed, minutes: 3, rank: KrMachineCategoryRank.Rank2).Opens(GroundCoach.Rolling(middle)),
            Crew(Shape(bay)),
            Pour(floor).Opens(PouringCoach.Pouring(middle, PLANT)),
            Crew(Shape(under)),
        ],
        [
            Happens(Hour(NOON, stands: true), Hedda(KrText.Coffee_columns)),
            Set(isOwn: false, columns.Slots).EachOpens(SettingCoach.Setting(middle, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Crew(),
        ],
        [
            Happens(Hour(AFTERNOON, stands: true), Hedda(KrText.Coffee_beams, KrText.Coffee_stand)),
            Guide(Park(stand, width: 13, depth: 4, heading: 90, crane: KrMachineCategoryRank.Rank3)
                .Opens(Objective(hasText: false), Hint(KrText.Coffee_park)))
            & Set(isOwn: false, [.. beams.Slots.Take(3)])
                .EachOpens(SettingCoach.Setting(middle, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Crew(),
        ],
        [
            Happens(Hour(EVENING, stands: true), Hedda(KrText.Coffee_roof)),
            Set(isOwn: false, [.. roof.Slots.Take(2)])
                .EachOpens(SettingCoach.Setting(middle, KrText.Hint_buySteel, SettingCoach.GoodsOf(WORKS))),
            Complete(Hour(DUSK, stands: true), UseUp(columns.Slots), UseUp([.. beams.Slots.Take(3)]), UseUp([.. roof.Slots.Take(2)])),
            Happens(FlyTo(new(new(8.6f, 1.8f, -16.8f), new(10.4f, 2.9f, -9), 50), 8.8f, (new(3.2f, 1.9f, -17.5f), new(5.2f, 3.3f, -6.5f)),
                    (new(6, 1.9f, -17.4f), new(7.9f, 3.1f, -7.5f))), NextMorning(),
                Note(KrText.Varga, KrText.Coffee_word)),
        ],
    ];
}
