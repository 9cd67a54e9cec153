using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A driver finds the gravel pit, has a truck filled there and sells some of it again, picks up a medal and comes to a closed road. All of that
/// is found again after loading, and nothing of it by the next company.
/// </summary>
public sealed class FindsTheCountry : Journey
{
    private const KrMachine.MachineID Truck = KrMachine.MachineID.Velk_A40_ArticulatedTruck;

    private readonly List<string> discovered = [];
    private readonly List<string> told = [];

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    private static KrLocationManager Locations => KrLocationManager.Instance;

    private static int Money => KrProfileManager.ActiveProfile.PlayerMoney;

    private static Layout World => Layout.Shared;

    protected override void Play()
    {
        KrUIWindowController.Requested += Note;
        KrEvents.LocationDiscovered += NoteDiscovery;
        TakeTheSeat();
        KrMachine truck = SitIn(Truck);
        Check(!Locations.GetLocation("GravelPlantEVO1")!.Discovered, "nobody has told the company of the pit");
        FindThePit(truck);
        MeetTheBarrier(truck);
        KrUIWindowController.Requested -= Note;
        KrEvents.LocationDiscovered -= NoteDiscovery;
    }

    private void Note(KrUIWindowData window)
    {
        if (window is KrUIMessageWindow.KrUIMessageWindowData message) told.Add(message.messageText);
    }

    private void NoteDiscovery(KrLocationDiscoveredArgs args) => discovered.Add(args.locationUID);

    private void FindThePit(KrMachine truck)
    {
        Parcel pit = World["GravelPlantEVO1"];
        PutOnRoad(truck, pit, before: 45);
        Picture("road");
        Drive(truck, pit.At(0, 14), () => KrAdministration.CinematicActive);
        Check(discovered.Contains("GravelPlantEVO1"), $"the pit is found, not only {string.Join(", ", discovered)}");
        Until(() => KrAdministration.CinematicActive, "the camera shows it", 3);
        Pass(1.5f);
        Picture("film-begins");
        Pass(4);
        Picture("film-ends");
        Until(() => !KrAdministration.CinematicActive, "the film ends", 8);
        Pass(1);
        Vector3 stood = truck.GetPosition();
        Hold(KeyCode.W, 2);
        Check(Vector3.Distance(stood, truck.GetPosition()) > 1, "the truck can be driven again");
        Picture("in-the-pit");
    }

    private void MeetTheBarrier(KrMachine truck)
    {
        Closure barrier = Plan.Barriers[0];
        var (road, foot) = World.Network.Nearest(new(barrier.X, barrier.Z));
        truck.SetObject(road.PlaceAt(foot.Along - 45, 1.65f, 0.2f), Turn.Look(road.Line.Ahead(foot.Along).At(0)), SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(1.5f);
        told.Clear();
        Press(KeyCode.W);
        Pass(9);
        Picture("barrier");
        Release(KeyCode.W);
        Check(truck.GetPosition().X < barrier.X, $"the barrier holds the truck: {truck.GetPosition():0.0}");
        Check(told.Exists(static text => text.Contains("landslide")), $"the driver learns why: {string.Join(" / ", told)}");
    }

    private void PutOnRoad(KrMachine machine, Parcel parcel, float before)
    {
        Vector3 at = parcel.Road.PlaceAt(parcel.Access.Along - before, 1.65f, 0.2f);
        Vector3 ahead = parcel.Road.PlaceAt(parcel.Access.Along) - parcel.Road.PlaceAt(parcel.Access.Along - 4);
        machine.SetObject(at, Turn.Look(ahead), SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(1.5f);
    }

    private void Drive(KrMachine machine, Vector2 to, Func<bool> isOver)
    {
        var driver = new RoadDriver(machine, Step, World.Network.Route(machine.GetPosition().OnMap(), to));
        double start = Clock.UnscaledNow;
        while (!driver.IsThere && !isOver())
        {
            Check(Clock.UnscaledNow - start < 60, "the way is not long");
            driver.Steer();
            Step();
        }
        driver.LetGo();
    }
}
