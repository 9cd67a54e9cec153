using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>Gives the game the roads, the pavements, and whoever is on them.</summary>
internal static class TrafficSetUp
{
    public static void Set(KrTrafficSystemManager traffic)
    {
        traffic.vehicleTemplates = TrafficCars.Templates;
        if (!AllScenes.IsOnTestTrack) Task.Run(Sounds.TrafficSounds.Prepare); // the loading screen is not to wait for them
        KrTrafficSystemManager.loadNetwork = static () => AllScenes.IsOnTestTrack ? new() : RoadLanes.Shared.Network;
        GuidedWay.Find = AllScenes.IsOnTestTrack ? GuidedWay.Straight : RouteFinder.Shared.Find;
    }

    public static void Set(KrAgentManager people)
    {
        people.agentTemplates = Walkers.Templates;
        people.makeSpawner = static stage => AllScenes.IsOnTestTrack ? null : Pavements.Make(stage);
        people.makeCrews = static parent => AllScenes.IsOnTestTrack ? [] : [Walkers.Crews(parent), Markets.Crowd(parent)];
        if (!AllScenes.IsOnTestTrack) Crows.Add(people.Object);
    }
}
