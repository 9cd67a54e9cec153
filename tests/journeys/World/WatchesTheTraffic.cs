/*
 * Moves a camera along random routes through a stage while the traffic runs, and collects faults
 * instead of stopping at the first. In each frame Watch moves the eye, Step advances the game and
 * LookAt judges the cars, in that order. Fault counts by text, and Play prints the averages and
 * faults before it checks them. The short run then tries the settings, which the hour-long variant
 * leaves out.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.TrafficSystem;

namespace Journeys;

/// <summary>
/// Somebody drives through a stage for some minutes and watches the cars and the people: they keep to their lanes and pavements, never
/// touch each other, don't stand for long, and come and go where nobody looks.
/// </summary>
public class WatchesTheTraffic : Journey
{
    /// <summary>Metres per second of the one who watches.</summary>
    private const float Pace = 11;

    /// <summary>Metres above the road from which he looks.</summary>
    private const float EyeHeight = 2.5f;

    /// <summary>Degrees a second by which he turns his head.</summary>
    private const float FastestTurn = 180;

    /// <summary>Seconds that a car may stand without cause.</summary>
    private const float LongestStand = 60;

    /// <summary>
    /// Cars met so far. One that is no longer active is taken out, so the same object counts as
    /// newly appeared when it comes back.
    /// </summary>
    private readonly HashSet<TrafficSystemVehicle> known = [];
    /// <summary>
    /// The text is the key. Texts with a rounded position therefore count separately for each spot.
    /// </summary>
    private readonly Dictionary<string, int> faults = [];
    /// <summary>
    /// The fixed seed makes the choice of places repeatable from run to run.
    /// </summary>
    private readonly Random chance = new(5);
    private List<Vector3> route = [];
    private float along, mostStanding;
    /// <summary>
    /// Sums over all looks, not current values: divided by looks they give averages, while speeds
    /// is divided by cars.
    /// </summary>
    private double cars, carsInView, people, speeds;
    private int looks;

    public override IEnumerable<string> Cases => ["EVO3"];

    protected virtual float Minutes => 3;

    protected override bool IsSeen => false;

    protected override bool IsInOpenWorld => true;

    private static Layout World => Layout.Shared;

    private KrEVOStage Stage => Enum.Parse<KrEVOStage>(Case);

    protected override void Begin()
    {
        FastRandom.UsualSeed = 11;
        StreetLife.Build();
    }

    protected override void Play()
    {
        AwaitManagers();
        SitePlan works = Array.Find(Plan.Sites, site => site.IsOnRoad && WorldPlaces.StageOf(World[site.Id]) == Stage)!;
        // The nodes are blocked before the traffic starts, so no car is already on its way through
        // the works.
        Block(works);
        StreetLife.Start(Stage);
        for (int frame = 0; frame < Minutes * 60 / FrameLength; frame++)
        {
            Watch();
            Step();
            LookAt(frame);
            if (Cars.Any(car => works.Area.Contains(car.Transform.Position.OnMap()))) Fault("a car drove through road works");
        }
        // Speeds of 12000 m/s in all over 1200 counted cars give 10 m/s, printed as 36 km/h.
        // Math.Max keeps the division valid when there was no car at all.
        Console.WriteLine($"{Case}: {cars / looks:0.0} cars at {speeds / Math.Max(1, cars) * 3.6:0} km/h, of which one sees "
            + $"{carsInView / looks:0.0}, and {people / looks:0.0} people; the longest stand took {mostStanding:0} s");
        foreach (var (fault, count) in faults) Console.WriteLine($"{count} times {fault}");
        Check(faults.Count == 0, "the traffic is without a fault");
        Check(cars / looks > 12, "there are cars on the roads");
        Check(people / looks > 15, "there are people in the streets");
        if (!IsLong) TryTheSwitches();
    }

    /// <summary>Somebody builds on a road.</summary>
    private static void Block(SitePlan works)
    {
        KrTrafficSystemRoadNetwork network = KrTrafficSystemManager.RoadNetwork;
        // The index in the array is also the number by which BlockNode knows the node. The area is
        // grown by 3 to catch nodes just outside it.
        for (int i = 0; i < network.trafficSystemNodes.Length; i++)
            if (works.Area.Grown(3).Contains(network.trafficSystemNodes[i].position.OnMap())) network.BlockNode(i, works.Id);
    }

    /// <summary>Every setting changes what is on the streets, and the map and the pause leave it alone.</summary>
    private void TryTheSwitches()
    {
        // Too many cars must be gone at once, without a step in between, whereas missing ones get
        // time to come. From None to Low, for example, the first check holds with 0 cars and the
        // wait lasts until there are 7.
        foreach (var (density, most) in new[] { (KrGameSettings.KrTrafficDensity.Medium, 14), (KrGameSettings.KrTrafficDensity.None, 0),
            (KrGameSettings.KrTrafficDensity.Low, 7), (KrGameSettings.KrTrafficDensity.Default, 21) })
        {
            KrGameSettings.TrafficDensity = density;
            Check(Cars.Count <= most, $"at most {most} cars are left");
            Until(() => Cars.Count == most, $"{most} cars come", 60);
        }
        KrQualitySettings.NpcVehicles = false;
        KrQualitySettings.NpcPedestrians = false;
        Pass(3);
        Check(Cars.Count == 0 && People == 0, "the streets are empty");
        KrQualitySettings.NpcVehicles = true;
        KrQualitySettings.NpcPedestrians = true;
        Until(static () => Cars.Count > 10 && People > 10, "all are back", 60);
        KrAgentManager.SetSpawnerLimits(-KrAgentManager.ActiveSpawner!.maxPopulation);
        Until(static () => People == 0, "nobody is needed any more", 120);
        KrAgentManager.SetSpawnerLimits(40);
        Until(static () => People == 40, "forty people walk about", 60);
        KrQualitySettings.Boids = false;
        Check(!Boids.Active, "there are no birds");
        KrQualitySettings.Boids = true;
        // A zero vector counts as no place found. The limit of 80 leaves some room above the 75
        // asked for.
        Vector3 behind = KrTrafficSystemManager.GetRandomPositionBehindCamera(25, 75);
        Vector3 way = behind - KrCameraManager.CameraPositionBuffered;
        Check(behind != Vector3.Zero && Vector3.Dot(way, KrCameraManager.CameraForwardBuffered) < 0 && way.Length() < 80,
            "there is a road behind the camera");
    }

    private static IReadOnlyList<TrafficSystemVehicle> Cars => KrTrafficSystemManager.Instance.Vehicles;

    private static int People => KrAgentManager.ActiveSpawner is { } spawner ? spawner.GetAgentCount() : 0;

    /// <summary>The camera drives from one place of the stage to another.</summary>
    private void Watch()
    {
        // The route's points are taken to be this far apart. At 7 m along, the index is 3 and the
        // eye is halfway to point 4.
        const float Spacing = 2;
        along += Pace * FrameLength;
        int index = (int)(along / Spacing);
        // The view needs the point three further on, so the route is replaced before its end: with
        // 10 points, 5 is the last index used. It is a loop because a new route may itself be too
        // short.
        while (index >= route.Count - 4)
        {
            Parcel[] places = [.. World.Parcels.Where(parcel => WorldPlaces.StageOf(parcel) == Stage && parcel.Within is null)];
            // A new route begins where the last one ended, so the camera doesn't jump and make
            // cars seem to appear or vanish. Only the first starts at a random place.
            Vector2 from = route.Count > 0 ? route[^1].OnMap() : places[chance.Next(places.Length)].At(0, 0);
            route = World.Network.Route(from, places[chance.Next(places.Length)].At(0, 0));
            along = 0;
            index = 0;
        }
        Transform eye = Camera.Main!.Transform;
        eye.Position = Vector3.Lerp(route[index], route[index + 1], along / Spacing - index) + new Vector3(0, EyeHeight, 0);
        Vector3 ahead = route[index + 3] - route[index];
        // Points that nearly coincide give no direction, so the eye then keeps its rotation.
        if (ahead.LengthSquared() > 0.01f) eye.Rotation = Turn.Towards(eye.Rotation, Turn.Look(ahead), FastestTurn * FrameLength);
    }

    private void LookAt(int frame)
    {
        IReadOnlyList<TrafficSystemVehicle> vehicles = Cars;
        // Add comes first in the condition so that every car is noted, even out of view. Cars that
        // turn up in the first 60 frames are no fault, since the streets are still filling.
        foreach (TrafficSystemVehicle vehicle in vehicles)
            if (known.Add(vehicle) && IsInView(vehicle) && frame > 60) Fault("a car appeared in view");
        // The copy is needed because the loop removes from the set it would otherwise be reading.
        foreach (TrafficSystemVehicle gone in known.Where(vehicle => !vehicle.IsActiveAndEnabled).ToArray())
        {
            known.Remove(gone);
            if (IsInView(gone)) Fault("a car vanished in view");
        }
        // Appearing and vanishing have to be caught in the very frame, while the costlier checks
        // and the averages make do with every sixth.
        if (frame % 6 != 0) return;
        looks++;
        cars += vehicles.Count;
        carsInView += vehicles.Count(IsInView);
        people += People;
        for (int i = 0; i < vehicles.Count; i++) LookAt(vehicles, i);
    }

    private void LookAt(IReadOnlyList<TrafficSystemVehicle> vehicles, int index)
    {
        TrafficSystemVehicle vehicle = vehicles[index];
        speeds += vehicle.Speed;
        mostStanding = Math.Max(mostStanding, vehicle.StandsFor);
        if (vehicle.StandsFor > LongestStand) Fault($"a car stood too long at {vehicle.Transform.Position:0}");
        // A corner may be up to 0.25 beyond the road's edge. The search for a bridge only runs for
        // corners further out.
        foreach (Vector2 corner in CornersOf(vehicle, 0))
            if (World.Ground.EdgesAt(corner).Road > 0.25f && !IsOnBridge(corner))
                Fault($"a car left the road at {vehicle.Transform.Position:0}");
        // Comparing only with earlier cars takes each pair once: car 2 is held against 0 and 1,
        // and car 0 against none.
        for (int i = 0; i < index; i++)
            if (Touch(vehicle, vehicles[i])) Fault($"two cars touched at {vehicle.Transform.Position:0}");
    }

    private void Fault(string what) => faults[what] = faults.GetValueOrDefault(what) + 1;

    private static bool IsOnBridge(Vector2 place) => World.Network.Nearest(place) is var (road, foot) && road.IsBridged(foot.Along, 12);

    /// <summary>Nothing hides anything here: there are only roads.</summary>
    private static bool IsInView(TrafficSystemVehicle vehicle)
    {
        Vector3 place = vehicle.Transform.Position;
        // The 2 taken off keeps cars right at the limit of sight from counting as in view.
        return KrCameraManager.Instance.CameraFrustum.IsSphereInFrustum(place, 1.5f)
            && KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, KrTrafficSystemManager.SEEN_FROM - 2);
    }

    /// <summary>
    /// The corners go round the oblong in order, so neighbours in the array span a side, which
    /// Touch relies on. A negative value shrinks the oblong.
    /// </summary>
    private static Vector2[] CornersOf(TrafficSystemVehicle vehicle, float grown)
    {
        float x = vehicle.size.X / 2 + grown;
        float z = vehicle.size.Z / 2 + grown;
        Transform t = vehicle.Transform;
        return [t.ToWorldPoint(new(-x, 0, -z)).OnMap(), t.ToWorldPoint(new(x, 0, -z)).OnMap(), t.ToWorldPoint(new(x, 0, z)).OnMap(),
            t.ToWorldPoint(new(-x, 0, z)).OnMap()];
    }

    /// <summary>Two oblongs touch unless a line along one of their sides parts them.</summary>
    private static bool Touch(TrafficSystemVehicle one, TrafficSystemVehicle two)
    {
        // Spares distant pairs the work below.
        if (!KrUtil.InRadius(one.Transform.Position, two.Transform.Position, 7)) return false;
        Vector2[] a = CornersOf(one, -0.05f);
        Vector2[] b = CornersOf(two, -0.05f);
        // Two sides of each are enough, as the opposite ones are parallel. If the corners of one
        // reach from 0 to 4 along a side and those of the other from 5 to 9, there is a gap and
        // they don't touch.
        foreach (Vector2 side in new[] { a[1] - a[0], a[2] - a[1], b[1] - b[0], b[2] - b[1] })
        {
            float[] first = Array.ConvertAll(a, corner => Vector2.Dot(corner, side));
            float[] second = Array.ConvertAll(b, corner => Vector2.Dot(corner, side));
            if (first.Max() < second.Min() || second.Max() < first.Min()) return false;
        }
        return true;
    }
}

/// <summary>The same for an hour in each stage.</summary>
public sealed class WatchesTheTrafficForAnHour : WatchesTheTraffic
{
    /// <summary>
    /// Also makes Play skip TryTheSwitches.
    /// </summary>
    public override bool IsLong => true;

    public override IEnumerable<string> Cases => ["EVO1", "EVO2", "EVO3"];

    protected override float Minutes => 60;
}
