using Kr.MachineSystem;

namespace Kr.TrafficSystem;

// Cars come and go where nobody sees it.
public sealed partial class KrTrafficSystemManager
{
    /// <summary>Metres at which a car is too small for anyone to see it come or go.</summary>
    public const float SEEN_FROM = 400;

    /// <summary>Metres from the camera where cars begin.</summary>
    private const float Nearest = 45, Farthest = 230;

    /// <summary>When the view has leapt: metres within which new cars begin, and from which the old ones are given up.</summary>
    private const float AfterLeap = 130, LeftBehind = 270;

    /// <summary>Cars that come from ahead begin in a ring of this width, and not at its very edge: the player drives towards it.</summary>
    private const float FarRing = 60, Approach = 15;

    /// <summary>Metres between a new car and any other, and any machine.</summary>
    private const float Room = 22, RoomForMachines = 30;

    /// <summary>Whoever comes must be able to brake: so many seconds more of his way have to be free.</summary>
    private const float BrakingSeconds = 2.5f;

    /// <summary>Seconds between two searches for roads, and seconds that a car stands in somebody's way until it is given up.</summary>
    private const float SearchPause = 0.5f, Patience = 20;

    private const int Most = 21;

    /// <summary>Of so many places a new car takes the one where most is gained (<see cref="Worth"/>).</summary>
    private const int Choice = 6;

    /// <summary>Metres that a new car drives until the player may meet it.</summary>
    private const float Soon = 60;

    /// <summary>Metres behind the camera from which cars are of more use elsewhere: hardly any catches up.</summary>
    private const float Passed = 100;

    /// <summary>Metres from which the same holds for a car that has driven away round a corner.</summary>
    private const float OutOfSight = 150;

    /// <summary>How many times as many cars drive in the street before the player's eyes: the few there are shall fill it.</summary>
    private const int BeforeHim = 4;

    /// <summary>How many times as much a new car is worth in a street that leads there.</summary>
    private const float TowardsIt = 2.5f;

    /// <summary>Places that are tried for new cars: before the player sees the world, and in each frame of a loading screen.</summary>
    private const int FirstAttempts = 400, HiddenAttempts = 20;

    private readonly List<TrafficSystemNode> nearNodes = [];
    private double nextSearch;
    private int nextVehicle;

    /// <summary>Most cars on the roads at once.</summary>
    public static int MaxVehicles { get; private set; } = Most;

    public static void SetTrafficDensity(KrGameSettings.KrTrafficDensity density)
    {
        MaxVehicles = density switch
        {
            KrGameSettings.KrTrafficDensity.None => 0,
            KrGameSettings.KrTrafficDensity.Low => 7,
            KrGameSettings.KrTrafficDensity.Medium => 14,
            KrGameSettings.KrTrafficDensity.Default => Most,
            _ => MaxVehicles,
        };
        while (Instance && Instance.vehicles.Count > MaxVehicles) Store(Instance.vehicles[^1]);
    }

    /// <summary>Whether the player can see a thing as large as a car. Houses and hills near the camera hide what is behind them.</summary>
    public static bool IsSeen(Vector3 place)
    {
        // Half the length of a car, and more the further away it is: the camera may turn before the next frame.
        const float Radius = 4, Turning = 0.12f, HalfWidth = 2, Height = 1.3f;
        if (KrAdministration.GameLoading || KrCameraManager.HasLeapt || !KrCameraManager.Instance) return false;
        Vector3 eye = KrCameraManager.CameraPositionBuffered;
        float distance = Vector3.Distance(eye, place);
        if (distance > SEEN_FROM) return false;
        if (!KrCameraManager.Instance.CameraFrustum.IsSphereInFrustum(place, Radius + Turning * distance)) return false;
        Vector3 side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, place - eye)) * HalfWidth;
        place.Y += Height;
        int walls = KrLayerManager.Mask(KrLayer.Default);
        return !Physics.Linecast(eye, place + side, out _, walls, TriggerQuery.Ignore)
            || !Physics.Linecast(eye, place - side, out _, walls, TriggerQuery.Ignore);
    }

    /// <summary>The view has leapt: whoever is far from there now makes room, and the new streets are full at once.</summary>
    private void Resettle()
    {
        for (int i = vehicles.Count - 1; i >= 0; i--)
            if (!KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, vehicles[i].Transform.Position, LeftBehind)) Store(vehicles[i]);
        nextSearch = 0;
        AddVehicles(FirstAttempts);
    }

    private void AddVehicles(int attempts)
    {
        for (; attempts > 0; attempts--) AddVehicle();
    }

    private void AddVehicle()
    {
        if (vehicles.Count >= MaxVehicles || idle.Count == 0 || ChooseNode() is not { } node) return;
        int index = chance.Next(idle.Count);
        TrafficSystemVehicle vehicle = idle[index];
        idle.RemoveAtBySwap(index);
        vehicles.Add(vehicle);
        vehicle.EnterRoad(node.Lane!, node.Distance);
        vehicle.SwitchFrontLights(areFrontLightsOn);
    }

    private TrafficSystemNode? ChooseNode()
    {
        if (Clock.Now >= nextSearch)
        {
            nextSearch = Clock.Now + SearchPause;
            // Many have to come from far ahead, or the player would meet nobody on an open road.
            bool isFar = !KrCameraManager.HasLeapt && chance.Next(2) == 0;
            RoadNetwork.FindNodes(KrCameraManager.CameraPositionBuffered, isFar ? SEEN_FROM + Approach : Nearest,
                isFar ? SEEN_FROM + FarRing : KrCameraManager.HasLeapt ? AfterLeap : Farthest, nearNodes);
        }
        if (nearNodes.Count == 0) return null;
        TrafficSystemNode node = nearNodes[chance.Next(nearNodes.Count)];
        float most = Worth(node);
        for (int i = 1; i < Choice; i++)
        {
            TrafficSystemNode other = nearNodes[chance.Next(nearNodes.Count)];
            float worth = Worth(other);
            if (worth <= most) continue;
            node = other;
            most = worth;
        }
        // Where a car would be given up at once, none begins. It isn't put into a worse place either: soon there will be a good one.
        if (most == 0 || IsAway(node.position, WayAt(node))) return null;
        return IsFree(node) && !IsSeen(node.position) ? node : null;
    }

    /// <summary>
    /// The few cars there are have to be where the player is about to look: on main roads rather than in the lanes beside them, and on
    /// their way into his view.
    /// </summary>
    private static float Worth(TrafficSystemNode node)
    {
        if (node.Lane is not { From: null } lane) return 0;
        Vector3 way = WayAt(node);
        if (way == Vector3.Zero) return 0;
        Vector3 soon = node.position + Vector3.Normalize(way) * Soon - KrCameraManager.CameraPositionBuffered;
        float ahead = Vector3.Dot(Vector3.Normalize(soon), KrCameraManager.CameraForwardBuffered);
        bool isBeforeHim = IsBeforePlayer(lane);
        return DrawOf(lane, isBeforeHim) * (1 + 3 * Math.Max(0, ahead)) * (!isBeforeHim && LeadsBeforePlayer(lane) ? TowardsIt : 1);
    }

    /// <summary>Where those who drive there are heading.</summary>
    private static Vector3 WayAt(TrafficSystemNode node) => node.Lane!.Path.At(node.Distance + 1) - node.Lane.Path.At(node.Distance - 1);

    /// <summary>How many more drivers choose a street than a quiet one that the player doesn't see.</summary>
    internal static int DrawOf(TrafficLane street) => DrawOf(street, IsBeforePlayer(street));

    private static int DrawOf(TrafficLane street, bool isBeforeHim) => street.Draw * (isBeforeHim ? BeforeHim : 1);

    private static bool LeadsBeforePlayer(TrafficLane lane)
    {
        foreach (TrafficLane way in lane.Next)
            if (IsBeforePlayer(way.Street)) return true;
        return false;
    }

    /// <summary>Whether the player looks along a lane. Houses hide most others.</summary>
    private static bool IsBeforePlayer(TrafficLane lane)
    {
        float first = AheadOnHisStreet(lane.Path.points[0]), last = AheadOnHisStreet(lane.Path.points[^1]);
        return !float.IsNaN(first) && !float.IsNaN(last) && Math.Max(first, last) > 0 && Math.Min(first, last) < SEEN_FROM;
    }

    /// <summary>Metres before the player of a place in the middle of his view; NaN for one beside it.</summary>
    private static float AheadOnHisStreet(Vector3 place)
    {
        const float HalfStreet = 12, Spread = 0.08f;
        Vector3 way = (place - KrCameraManager.CameraPositionBuffered) with { Y = 0 };
        Vector3 forward = Vector3.Normalize(KrCameraManager.CameraForwardBuffered with { Y = 0 });
        float ahead = Vector3.Dot(way, forward);
        return (way - forward * ahead).Length() < HalfStreet + Spread * MathF.Abs(ahead) ? ahead : float.NaN;
    }

    private bool IsFree(TrafficSystemNode node)
    {
        if (node.Lane is not { IsOpen: true } || activeStage != KrEVOStage.None && node.evoStage != activeStage) return false;
        foreach (TrafficSystemVehicle vehicle in vehicles)
        {
            Vector3 way = node.position - vehicle.Transform.Position;
            bool isComing = Vector3.Dot(way, vehicle.Transform.Forward) > 0;
            if (way.Length() < Room + (isComing ? BrakingSeconds * vehicle.Speed : 0)) return false;
        }
        return DistanceToMachine(node.position) > RoomForMachines;
    }

    /// <summary>Metres on the ground to the nearest of the player's machines.</summary>
    private static float DistanceToMachine(Vector3 place)
    {
        float nearest = float.PositiveInfinity;
        if (!KrMachineManager.Instance) return nearest;
        foreach (KrMachine.MachineData data in KrMachineManager.Instance.ActiveMachineData)
            if (data.machineInstance is { } machine && machine)
                nearest = MathF.Min(nearest, KrUtil.Distance2dSqr(machine.GetPosition(), place));
        return MathF.Sqrt(nearest);
    }

    /// <summary>Looks after one car in each frame: its sound, its lamps, and whether anybody still needs it.</summary>
    private void CheckNextVehicle()
    {
        if (vehicles.Count == 0) return;
        nextVehicle = (nextVehicle + 1) % vehicles.Count;
        TrafficSystemVehicle vehicle = vehicles[nextVehicle];
        Vector3 place = vehicle.Transform.Position;
        bool isAway = IsAway(place, vehicle.Transform.Forward);
        bool isLost = !KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, SEEN_FROM + 2 * FarRing);
        if (isLost || (isAway || vehicle.StandsFor > Patience || vehicle.IsStranded) && !IsSeen(place))
        {
            Store(vehicle);
            return;
        }
        UpdateSound(vehicle);
        vehicle.ShowLamps(KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, LampsSeenFrom));
        if (!vehicle.BecomeSolid(DistanceToMachine(place))) Store(vehicle);
    }

    /// <summary>Whether the player will hardly meet a car any more. Those who come from far ahead are still on their way to him.</summary>
    private static bool IsAway(Vector3 place, Vector3 forward)
    {
        Vector3 way = place - KrCameraManager.CameraPositionBuffered;
        bool isBehind = Vector3.Dot(way, KrCameraManager.CameraForwardBuffered) < 0;
        bool isLeaving = Vector3.Dot(way, forward) > 0;
        return way.Length() > (isBehind ? Passed : OutOfSight) && (isBehind || isLeaving);
    }
}
