using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.TrafficSystem;
using Kr.VisualFx;
using ZelBoids;

namespace Journeys;

/// <summary>
/// A tractor in the streets of Highmoor: cars wait behind it, a dent and a red light cost money once each, and at dusk all lamps burn.
/// </summary>
public sealed class MeetsTheTraffic : Journey
{
    private static readonly Vector2 boulevard = new(-537.5f, 560);

    private KrMachine truck = null!;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    private static int Money => KrProfileManager.ActiveProfile.PlayerMoney;

    private static IReadOnlyList<TrafficSystemVehicle> Cars => KrTrafficSystemManager.Instance.Vehicles;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        KrQualitySettings.NpcVehicles = true;
        KrQualitySettings.NpcPedestrians = true;
        KrQualitySettings.StreetLamps = true;
        SeeTheBirds();
        Parcel home = Layout.Shared["HomebaseEVO1"];
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, home.Stands[0].At(home.Level + 0.1f));
        truck = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        var (road, foot) = Layout.Shared.Network.Nearest(boulevard);
        Place(road.PlaceAt(foot.Along, 1.65f), road.PlaceAt(foot.Along + 5, 1.65f));
        Until(static () => Cars.Count > 14, "cars have come", 60);
        Pass(25);
        Picture("avenue");
        Look("pavement", road.PlaceAt(foot.Along + 8, 9, 2.2f), road.PlaceAt(foot.Along + 40, 8, 1));
        LookAtACar("car");
        for (double end = Clock.UnscaledNow + 60; !Cars.Any(IsPassing) && Clock.UnscaledNow < end;) Pass(0.25f);
        if (Cars.Any(IsPassing)) Picture("passing");
        else Console.WriteLine("Nobody took the tractor's lane within a minute.");
        Check(!Cars.Any(static car => car.IsLoose), "nobody has run into anything");

        KrGameSettings.TrafficViolations = true;
        Ram();
        int before = Money;
        KrTrafficSystemManager.SetTrafficDensity(KrGameSettings.KrTrafficDensity.None); // somebody might wait at the light
        RunTheRedLight();
        KrTrafficSystemManager.SetTrafficDensity(KrGameSettings.KrTrafficDensity.Default);
        Picture("red");
        LookAtTheLights();
        Check(before - Money == 800, $"the red light costs 800, not {before - Money}");

        KrVisualFxSystem.Instance.SetDaytime(0.85f, instant: true);
        Pass(12);
        Picture("night");
        LookAtACar("night-car");
    }

    /// <summary>Beside the tractor, the same way.</summary>
    private bool IsPassing(TrafficSystemVehicle car) => Vector3.Dot(car.Transform.Forward, truck.MainTransform!.Forward) > 0.8f
        && truck.MainTransform.ToLocalPoint(car.Transform.Position) is { X: > -5 and < -2, Z: > -2 and < 4 };

    private TrafficLight NearestLight =>
        KrTrafficSystemManager.RoadNetwork.Lights.MinBy(light => Vector3.Distance(light.Line.position, truck.GetPosition()))!;

    private float Distance(TrafficSystemVehicle car) => Vector3.Distance(car.Transform.Position, truck.GetPosition());

    private void Place(Vector3 at, Vector3 ahead)
    {
        Quaternion turn = Turn.Look((ahead - at) with { Y = 0 });
        truck.SetObject(at + new Vector3(0, 0.3f, 0), turn, SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(3);
    }

    private void Look(string name, Vector3 eye, Vector3 target)
    {
        Transform camera = Camera.Main!.Transform;
        Vector3 place = camera.LocalPosition;
        Quaternion turn = camera.LocalRotation;
        camera.Position = eye;
        camera.LookAt(target);
        Picture(name);
        camera.SetLocalPose(place, turn);
    }

    /// <summary>A cat among them makes them rise, and they come down elsewhere.</summary>
    private void SeeTheBirds()
    {
        Boids flock = Scenes.FindAll<Boids>().Single();
        Until(() => flock.flock.ActiveSelf && !flock.IsFlying, "a flock sits in the fields", 60);
        Look("birds", flock.Home + new Vector3(5, 2, 5), flock.Home);
        var cat = new SceneObject("Cat");
        cat.Transform.Position = flock.Home;
        cat.Add<AvoidBehaviour>();
        Until(() => flock.IsFlying, "the birds rise");
        Pass(2.5f);
        Check(flock.flock.ActiveSelf, "the birds are in the air");
        Vector3 bird = flock.birds[0].Body.Position;
        Look("birds-flying", bird + new Vector3(-14, -5, -14), bird);
        cat.Destroy();
        Until(() => !flock.IsFlying, "the birds come down again", 60);
    }

    /// <summary>From the pavement, at one that comes.</summary>
    private void LookAtACar(string name)
    {
        Transform car = Cars.Where(static car => car.Speed > 4).MinBy(Distance)!.Transform;
        Look(name, car.ToWorldPoint(new(3.6f, 1.7f, 7)), car.ToWorldPoint(new(-1, 0.9f, -3)));
    }

    /// <summary>Drives into the back of a car that waits at a red light, and sees it drive on.</summary>
    private void Ram()
    {
        TrafficSystemVehicle? car = null;
        Until(() => car = Cars.FirstOrDefault(static car => car.StandsFor is > 0.3f and < 1 && car.Lane is { From: null, Vehicles: [_] }),
            "somebody waits at a red light", 90);
        Transform place = car!.Transform;
        Vector3 behind = place.Position - place.Forward * 13;
        truck.SetObject(behind + new Vector3(0, 0.3f, 0), place.Rotation, SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(0.5f);
        int before = Money;
        Press(KeyCode.W);
        Until(() => car.IsLoose, "the tractor runs into the car", 20);
        Release(KeyCode.W);
        Check(before - Money == 400, $"the dent costs 400, not {before - Money}"); // it may yet roll past the red light
        Picture("blow");
        Hold(KeyCode.S, 2);
        Until(() => !car.IsLoose, "the car drives on", 40);
    }

    private void LookAtTheLights()
    {
        KrPoint line = NearestLight.Line;
        Look("lights", At(-1, 2, -11), At(1, 2.6f, 6));

        Vector3 At(float x, float y, float z) => line.position + Vector3.Transform(new(x, y, z), line.rotation);
    }

    private void RunTheRedLight()
    {
        TrafficLight light = NearestLight;
        Vector3 into = Vector3.Transform(Vector3.UnitZ, light.Line.rotation);
        Place(light.Line.position - into * 14, light.Line.position);
        Until(() => light.Now == TrafficLight.Phase.Red, "the light turns red", 60);
        int before = Money;
        Press(KeyCode.W);
        Until(() => Money < before, "the tractor passes the red light", 15);
        Pass(1.5f);
        Release(KeyCode.W);
    }
}
