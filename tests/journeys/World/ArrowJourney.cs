using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.TrafficSystem;
using Kr.UI;

namespace Journeys;

/// <summary>A truck is driven to where a hint would send its driver, who looks at nothing but the arrow.</summary>
public abstract class ArrowJourney : Journey
{
    /// <summary>
    /// Metres from a goal at which a driver sees it and the arrow goes, and seconds for each metre of the way before one gives up.
    /// </summary>
    private const float Near = 17, Patience = 0.45f, LeastPatience = 60;

    /// <summary>Whoever runs into a post backs off and goes on; more often than this, the way is to blame.</summary>
    private const int MostTimesStuck = 2;

    /// <summary>Metres between a street and what lies beside it.</summary>
    private const float Pavement = 12;

    /// <summary>Metres from the rear end of a machine to its middle.</summary>
    private const float HalfTruck = 4;

    private const KrMachine.MachineID Truck = KrMachine.MachineID.DROVIK_VS_D31_DumperCrane;

    private readonly List<string> missed = [];
    private KrMachine truck = null!;

    protected override bool IsInOpenWorld => true;

    protected static Layout World => Layout.Shared;

    protected void GetReady()
    {
        TakeTheSeatInOpenCountry();
        truck = SitIn(Truck);
        Pass(1);
    }

    /// <summary>From a stand of a yard to the middle of a site, or to the stands of another yard.</summary>
    protected void Follow(string from, Parcel to)
    {
        KrPoint stand = WorldPlaces.JumpPoints(World[from]).First();
        Follow(from, stand with { position = stand.position + Vector3.Transform(new(0, 0.15f, HalfTruck), stand.rotation) }, to);
    }

    /// <param name="from">The name of the place where the truck stands.</param>
    protected void Follow(string from, KrPoint start, Parcel to)
    {
        Vector3 goal = to.Plan is SitePlan ? to.FromMiddle(0) : WorldPlaces.JumpPoints(to).First().position;
        truck.SetObject(start, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Pass(3);
        KrUIHUDController hud = KrUIHUDController.Instance!;
        hud.minimap.ActivateNavigation(goal, isOwnWay: true); // comes before the hints of the mission
        var way = new GuidedWay();
        way.Follow(start.position, goal, 0);
        Oblong ground = (to.Within ?? to).Area.Grown(Pavement);
        var driver = new ArrowDriver(truck, Step, hud.GetInChildren<WaySign>(includeInactive: true)!, ground);
        double begin = Clock.UnscaledNow, end = begin + MathF.Max(LeastPatience, way.Left * Patience);
        while (KrUtil.Distance2d(truck.GetPosition(), goal) > Near && Clock.UnscaledNow < end && driver.TimesStuck <= MostTimesStuck)
        {
            driver.Steer();
            Step();
        }
        bool isThere = KrUtil.Distance2d(truck.GetPosition(), goal) <= Near;
        string told = $"{from} to {to.Plan.Id}, {way.Left:0} m in {Clock.UnscaledNow - begin:0} s";
        if (driver.TimesStuck > 0) told += $", stuck {driver.TimesStuck} times";
        Console.WriteLine(isThere ? told : $"MISSED {told}, at {truck.GetPosition():0}");
        if (!isThere) missed.Add(told);
        See($"{from} to {to.Plan.Id}");
        driver.Stop();
        KrUIManager.CloseNavigationIndicator(showMessage: false);
    }

    protected void CheckAll() => Check(missed.Count == 0, $"the arrow leads everywhere, also from {string.Join("; ", missed)}");
}
