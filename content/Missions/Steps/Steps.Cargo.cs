using Kr.Content.Cargo;
using Kr.Content.World.Sites;
using Kr.Mission;

namespace Kr.Content.Missions;

// Steps that are done with cargo.
internal static partial class Steps
{
    /// <summary>Minutes to set one piece, and more for each metre that it has to be lifted.</summary>
    private const float MINUTES_OF_A_PIECE = 1.1f, MINUTES_OF_A_METRE = 0.02f;

    /// <summary>Minutes to fetch cargo elsewhere, and more for each piece.</summary>
    private const float MINUTES_OF_A_TOUR = 3, MINUTES_OF_A_LOAD_MORE = 0.7f;

    /// <summary>Bring cargo home and put it into the company's warehouse.</summary>
    /// <param name="minutes">To load it and to drive home.</param>
    public static Step Store(int amount, string cargo, float minutes) =>
        Store(amount, cargo, KrConditionCargoStored.StoredDirection.Store, minutes);

    /// <summary>Take cargo out of the company's warehouse.</summary>
    public static Step Fetch(int amount, string cargo) =>
        Store(amount, cargo, KrConditionCargoStored.StoredDirection.Restore, MINUTES_OF_A_HINT);

    private static Step Store(int amount, string cargo, KrConditionCargoStored.StoredDirection direction, float minutes) =>
        Step.Of<KrConditionCargoStored>(direction.ToString(), minutes, condition =>
        {
            condition.cargoID = cargo;
            condition.amount = amount;
            condition.storedDirection = direction;
        });

    /// <summary>Set each piece into its place on the site. It stays there to the end of the mission.</summary>
    /// <param name="isOwn">The client's own pieces, which the mission has laid out; otherwise the player buys them.</param>
    /// <param name="slots">Places from the site's middle, y up, and the turn of each in degrees.</param>
    public static Step Set(string cargo, bool isOwn, params (Vector3 Place, float Turn)[] slots)
    {
        float minutes = slots.Sum(static slot => MINUTES_OF_A_PIECE + MINUTES_OF_A_METRE * slot.Place.Y);
        return Step.Of<KrConditionDeliverObjects>("Set " + cargo, minutes, condition =>
        {
            condition.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Position;
            condition.objectSource = SourceOf(isOwn);
            if (!isOwn) condition.rank = RankOf(cargo); // the player has to bring it
            condition.lifespan = KrMissionObjectLifespan.MissionEnd;
            condition.cargoIDs = [.. slots.Select(_ => cargo)];
            condition.guids = [.. slots.Select((_, i) => $"{cargo} {i}")];
            condition.positions = [.. slots.Select(static slot => slot.Place)];
            condition.rotations = [.. slots.Select(static slot => Turn.Euler(0, slot.Turn, 0))];
        }, isOwn ? null : new(slots.Length * PriceOf(cargo)));
    }

    /// <summary>Bring the client's own pieces from a location of the map to the site, and set them down anywhere there.</summary>
    public static Step Haul(int amount, string cargo, string from) =>
        Step.Of<KrConditionDeliverObjects>("Haul " + cargo, MINUTES_OF_A_TOUR + MINUTES_OF_A_LOAD_MORE * amount, condition =>
        {
            condition.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Location;
            condition.objectSource = SourceOf(isOwn: true);
            condition.rank = RankOf(cargo); // of the truck
            condition.lifespan = KrMissionObjectLifespan.MissionEnd;
            condition.cargoIDs = [cargo];
            condition.cargoAmounts = [amount];
            condition.useCustomSourceLocation = true;
            condition.sourceLocationID = from;
        });

    /// <summary>Bring the client's own pieces from the site to a location of the map, and set them down anywhere there.</summary>
    public static Step Deliver(int amount, string cargo, string to) =>
        Step.Of<KrConditionDeliverObjects>("Deliver " + cargo, MINUTES_OF_A_TOUR + MINUTES_OF_A_LOAD_MORE * amount, condition =>
        {
            condition.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Location;
            condition.objectSource = SourceOf(isOwn: true);
            condition.rank = RankOf(cargo);
            condition.lifespan = KrMissionObjectLifespan.MissionEnd;
            condition.locationID = to;
            condition.cargoIDs = [cargo];
            condition.cargoAmounts = [amount];
            condition.useCustomSourceLocation = true;
            condition.sourceLocationID = SITE;
            condition.enableNavigation = true;
        });

    /// <summary>Set pieces where the plan of a building has them.</summary>
    public static Step Set(bool isOwn, params Slot[] slots) => slots.GroupBy(static slot => slot.Cargo)
        .Select(same => Set(same.Key, isOwn, [.. same.Select(static slot =>
            (new Vector3((float)slot.At.X, (float)slot.At.Y, -(float)slot.At.Z), SiteLooks.TOWARDS_STREET - (float)slot.Yaw))]))
        .Aggregate(static (all, next) => all & next);

    /// <summary>Take all machines off the site.</summary>
    public static Step Clear() => Step.Of<KrConditionClearArea>("Clear", 1, static condition =>
        condition.clearArea = KrConditionClearArea.ClearArea.Location);

    private static KrConditionDeliverObjectsBase.ObjectSource SourceOf(bool isOwn) =>
        isOwn ? KrConditionDeliverObjectsBase.ObjectSource.Loaded : KrConditionDeliverObjectsBase.ObjectSource.Bought;

    /// <summary>A misspelt name counts for nothing here: <see cref="MissionCheck"/> reports it with the mission.</summary>
    private static int PriceOf(string cargo) => Goods.All.GetValueOrDefault(cargo)?.Price ?? 0;

    /// <inheritdoc cref="PriceOf"/>
    private static KrMachineCategoryRank RankOf(string cargo) =>
        Goods.All.GetValueOrDefault(cargo)?.Rank ?? KrMachineCategoryRank.Rank1;
}
