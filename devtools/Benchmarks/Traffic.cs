/*
 * Brings the city to full load, so that a run is nothing but one more frame of it. SetUp builds
 * the scene, steps frames until the managers are ready, sets the camera near the ground, starts
 * cars, people and birds, and goes on stepping until IsFull finds all of them there.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.TrafficSystem;
using ZelBoids;

namespace Groundwork.Benchmarks;

/// <summary>A frame with 21 cars and 60 people in the city, and a flock of birds that is kept in the air.</summary>
internal sealed class Traffic : Benchmark
{
    private static readonly Vector3 place = new(-537, 0, 600);

    public override string Name => "traffic";

    public override void SetUp()
    {
        AllModels.Register();
        MainScene.Build(typeof(KrLayerManager), typeof(KrInputManager), typeof(KrCameraManager), typeof(KrTrafficSystemManager),
            typeof(KrAgentManager));
        while (!KrManagerBase.AllManagersInitialized) Frame();
        KrAdministration.GameStarted = true;
        Vector3 eye = Layout.Shared.Ground.On(place.OnMap()) + new Vector3(0, 3, 0);
        Camera.Main!.Transform.Position = eye;
        Frame();
        Frame();
        KrTrafficSystemManager.DisableTrafficSystem(false);
        KrAgentManager.SetPedestriansActive(true);
        IKrLoadingPart people = KrAgentManager.Instance;
        people.OnSceneStands();
        people.OnBegin();
        KrEvents.EvoStageTriggered.Fire(null, new KrEvoTriggerArgs(KrEVOStage.EVO3, true, KrMachine.MachineID.Undefined));
        Boids flock = Scenes.FindAll<Boids>().Single();
        // Ends after 6000 frames at the latest, so a city that does not fill can't hold up the
        // benchmark; it then goes on with what there is.
        for (int i = 0; i < 6000 && !IsFull(flock); i++) Frame();
        if (!IsFull(flock))
            Console.Error.WriteLine($"There are only {KrTrafficSystemManager.Instance.Vehicles.Count} cars, "
                + $"{KrAgentManager.ActiveSpawner!.GetAgentCount()} people, and birds: {flock.flock.ActiveSelf}.");
        new SceneObject("Cat").Add<AvoidBehaviour>(cat => cat.radius = 400).Transform.Position = flock.Home;
    }

    protected override void Run() => Frame();

    /// <summary>
    /// Asks for exact counts: one car or person too many is as little full as one too few.
    /// </summary>
    private static bool IsFull(Boids flock) => KrTrafficSystemManager.Instance.Vehicles.Count == KrTrafficSystemManager.MaxVehicles
        && KrAgentManager.ActiveSpawner!.GetAgentCount() == KrAgentManager.ActiveSpawner.maxPopulation && flock.flock.ActiveSelf;
}
