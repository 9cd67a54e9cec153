using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

// Steps that are done with a drilling rig.
internal static partial class Steps
{
    private const float MINUTES_TO_SET_UP_A_RIG = 4, MINUTES_OF_A_HOLE = 3.5f, MINUTES_OF_A_CAP = 1;

    /// <summary>The concrete on a pile: three cubic metres.</summary>
    private const float HEIGHT_OF_A_CAP = 0.52f, WIDTH_OF_A_CAP = 2.4f;

    /// <summary>Drilling tasks have numbers that stay, so that others can name them.</summary>
    private const int FIRST_HOLE = 90;

    /// <summary>
    /// The casings of a hole, and where they stand from it. A rig that stands before the hole only has to swing to get them, its mast
    /// doesn't pass the one that it takes, and its counterweight touches none while the auger is emptied on the other side.
    /// </summary>
    private static readonly (string Kind, Vector2 Aside)[] casings =
        [(KrCargoManager.CARGOID_DRILLHEAD, new(3.03f, -1.41f)), (KrCargoManager.CARGOID_DRILLPIPE, new(3.83f, -2.99f))];

    /// <summary>Half of a casing: it stands upright, and its origin is in the middle of its side.</summary>
    private static readonly Vector3 middleOfCasing = new(0, 1.64f, 0.56f);

    /// <summary>Drill a deep hole for each pile and line it with the client's casings, then fill all of them with concrete.</summary>
    /// <param name="piles">From the site's middle, to the right and away from the street. On the right and before it, four metres
    /// have to be free for its casings, and the same before it for the rig.</param>
    public static Step Pile(params Vector2[] piles) => Pile(default(Vector3), piles);

    /// <param name="middle">What the places are measured from, where there is no site.</param>
    public static Step Pile(Vector3 middle, params Vector2[] piles)
    {
        KrText[] names = piles.Length > 1 ? [KrText.Drill_pile1, KrText.Drill_pile2] : [];
        Step[] holes = [.. piles.Select((place, i) => Drill(i + 1, place, middle, names.ElementAtOrDefault(i))
            .Opens(DrillingCoach.Piling(place)))];
        Step caps = piles.Select((place, i) => Pour(Slab.Box(HEIGHT_OF_A_CAP, place, WIDTH_OF_A_CAP, WIDTH_OF_A_CAP), MINUTES_OF_A_CAP,
            middle: middle, hole: HoleUid(i + 1)).Opens(PouringCoach.Filling(place))).Aggregate(static (all, next) => all & next);
        return Step.Chain([.. holes, caps]);
    }

    /// <summary>Drill one hole. It stays open.</summary>
    /// <param name="number">Among the holes of the mission, from 1 on.</param>
    /// <param name="name">Where there are several, each has its own: otherwise all would seem to begin anew.</param>
    public static Step Drill(int number, Vector2 place, Vector3 middle = default, KrText name = KrText.Undefined) =>
        Step.Of<KrConditionDrilling>("Drill", MINUTES_OF_A_HOLE + (number == 1 ? MINUTES_TO_SET_UP_A_RIG : 0), condition =>
        {
            condition.pipePosition = new(place.X, 0, place.Y);
            condition.metaData.uid = HoleUid(number);
            condition.metaData.useCustomHeader = name != KrText.Undefined;
            condition.metaData.customHeaderID = name;
            condition.metaData.useCustomFunctionCategories = true;
            condition.metaData.requiredFunctionCategories = [new(KrMachineCategory.RotaryDrill, KrMachineCategoryRank.Rank1, 0)];
            if (middle != default) condition.Transform.Position = middle;
        }).Opens(Casings(number, place));

    /// <summary>The uid of a hole.</summary>
    public static string HoleUid(int number) => $"C{FIRST_HOLE + number}";

    private static Act Casings(int number, Vector2 hole) => Act.Of<KrActionLoadObject>("Casings", load =>
    {
        load.dynamicObjects = true;
        load.lifespan = KrMissionObjectLifespan.MissionEnd;
        foreach ((string kind, Vector2 aside) in casings)
        {
            load.templatePaths.Add("Cargo/" + kind);
            load.guids.Add($"Hole {number} {kind}");
            load.positions.Add(new Vector3(hole.X + aside.X, 0, hole.Y + aside.Y) + middleOfCasing);
            load.rotations.Add(Turn.Euler(-90, 0, 0));
        }
    });
}
