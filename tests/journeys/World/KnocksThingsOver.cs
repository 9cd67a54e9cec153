using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Pooling;
using Kr.Pooling.DynamicObject;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Drives a truck by its pedals into what stands at the roadside: a post and a street lamp fly away, and a parked car is pushed.
/// </summary>
public sealed class KnocksThingsOver : Journey
{
    private const float RunUp = 22;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeat();
        KrQualitySettings.CurrentSettings = KrQualitySettings.KrGraphicSettings.High; // only there cars are parked
        HearTheFirstMission();
        Parcel home = Layout.Shared["HomebaseEVO1"];
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, home.Stands[0].At(home.Level + 0.1f));
        KrMachine machine = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);

        KnockOver(machine, Nearest(home, static thing => thing.Item.Name == "RoadPost"), "post");
        KnockOver(machine, Nearest(home, static thing => thing.Item.Name == "Lantern"), "lamp");

        Thing car = Nearest(home, static thing => thing.Item.Role == Role.Car && IsAtTheKerb(thing));
        PlaceBefore(machine, car);
        Pass(1);
        Picture("before the car");
        DriveUntil(() => Scenes.FindAll<Body>().Any(body => IsPushed(body, car)), "the parked car is pushed");
        Pass(0.5f);
        Picture("the car is pushed");
        LookAtTheMap(car);
    }

    /// <summary>The street is as it was before.</summary>
    private void LookAtTheMap(Thing car)
    {
        Press(KeyCode.S);
        Until(static () => KrMachineManager.CurrentMachine!.CurrentSpeed < -3, "the truck backs away from it");
        Release(KeyCode.S);
        Pass(4);
        Dictionary<int, Color> colors = ColorsOfParkedCars();
        Body pushed = Scenes.FindAll<Body>().Where(static body => Enum.TryParse<KrStaticCarType>(body.Object.Name, out _))
            .MinBy(body => Vector3.Distance(body.Position, car.At))!;
        Vector3 place = pushed.Position;
        KrUIManager.ShowMap(show: true, counterEnableHUD: true, playSound: false, fadeToBlack: false);
        Pass(1);
        KrUIManager.ShowMap(show: false, counterEnableHUD: true, playSound: false, fadeToBlack: false);
        Pass(1);
        Picture("after the map");
        Check(pushed, "the car that was pushed is still there");
        CheckNear(0, Vector3.Distance(place, pushed.Position), 0.2f, "its way meanwhile");
        Dictionary<int, Color> after = ColorsOfParkedCars();
        Check(colors.Count > 0 && colors.All(car => !after.TryGetValue(car.Key, out Color color) || color == car.Value),
            "the parked cars have their colours");
    }

    private static Dictionary<int, Color> ColorsOfParkedCars() => KrPoolManager.Instance.StaticCarPool.SpawnPoints.Index()
        .Where(static point => point.Item.IsVisible).ToDictionary(static point => point.Index, static point => point.Item.vehicleColor);

    private void KnockOver(KrMachine machine, Thing post, string name)
    {
        PlaceBefore(machine, post);
        KrDynamicObjectPool loose = KrPoolManager.Instance.DynamicObjectPool;
        Until(() => loose.IsComplete, "the loose things stand", 20);
        KrDynamicObjectScript hit = Scenes.FindAll<KrDynamicObjectScript>().MinBy(thing => Vector3.Distance(thing.Place, post.At))!;
        Check(Vector3.Distance(hit.Place, post.At) < 0.5f, $"the {name} stands where it was planned");
        Picture($"before the {name}");
        DriveUntil(() => Vector3.Distance(hit.Transform.Position, post.At) > 1, $"the {name} is knocked away");
        Pass(0.4f);
        Picture($"the {name} flies");
    }

    private void DriveUntil(Func<bool> condition, string what)
    {
        Press(KeyCode.W);
        Until(condition, what, 15);
        Release(KeyCode.W);
    }

    private static bool IsPushed(Body body, Thing car) =>
        !body.GetInParents<KrMachine>() && Vector3.Distance(body.Position, car.At) is > 0.5f and < 12 && body.Velocity.Length() > 0.2f;

    /// <summary>On a straight, where there is room to gather speed, and not in a car park.</summary>
    private static bool IsAtTheKerb(Thing car)
    {
        const float Kerb = 6;
        var (road, foot) = Layout.Shared.Network.Nearest(car.At.OnMap());
        bool isStraight = Vector2.Dot(road.Line.Ahead(foot.Along), road.Line.Ahead(foot.Along - RunUp)) > 0.999f;
        return foot.Distance < Kerb && foot.Along > RunUp && isStraight;
    }

    private static Thing Nearest(Parcel home, Func<Thing, bool> isWanted) => WorldThings()
        .Where(isWanted).MinBy(thing => Vector2.Distance(thing.At.OnMap(), home.Area.Middle));

    private static IEnumerable<Thing> WorldThings()
    {
        for (float x = -1275; x < 0; x += Tile.Size)
            for (float z = -1275; z < 0; z += Tile.Size)
                foreach (Thing thing in Layout.Shared.Lots.Things.At(new(x, z)).ToArray()) yield return thing;
    }

    /// <summary>On the road, so far away that it can gather speed.</summary>
    private void PlaceBefore(KrMachine machine, Thing thing)
    {
        var (road, foot) = Layout.Shared.Network.Nearest(thing.At.OnMap());
        Vector2 ahead = road.Line.Ahead(foot.Along);
        Vector2 from = thing.At.OnMap() - ahead * RunUp;
        machine.SetObject(Layout.Shared.Ground.On(from) + new Vector3(0, 0.2f, 0), Turn.Look(ahead.At(0)), SetObjectParams.None,
            ResetObjectType.SetPosition);
        Pass(3);
    }
}
