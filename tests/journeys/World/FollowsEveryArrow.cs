using Kr;
using Kr.Content.World;

namespace Journeys;

/// <summary>
/// From the company's yard in each region to all its sites and places, and from its dealer and merchant to the first of them.
/// </summary>
public sealed class FollowsEveryArrow : ArrowJourney
{
    private const int FromShops = 3;

    public override bool IsLong => true;

    public override IEnumerable<string> Cases => ["EVO1", "EVO2", "EVO3"];

    protected override void Play()
    {
        GetReady();
        var stage = Enum.Parse<KrEVOStage>(Case);
        Parcel[] goals = [.. World.Parcels.Where(parcel => parcel.Plan is SitePlan or YardPlan { Type: not null }
            && WorldPlaces.StageOf(parcel) == stage)];
        foreach (string from in new[] { "Homebase", "VehicleTrader", "BuildingMerchant" })
            foreach (Parcel to in goals.Where(to => to.Plan.Id != from + Case).Take(from == "Homebase" ? goals.Length : FromShops))
                Follow(from + Case, to);
        CheckAll();
    }
}
