using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A driver finds the gravel pit, has a truck filled there and sells the load again, picks up a medal and comes to a closed road.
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
        AwaitCompanies();
        KrMissionManager.Instance.autoStartMission = true; // nothing else than this journey shall begin
        TakeTheSeat();
        Check(KrMachineManager.Instance.GetTemporaryVehicle(Truck, "HomebaseEVO1", skipMaxMachineCountCheck: true), "a truck is lent");
        Pass(1);
        KrMachine truck = SitIn(Truck);
        Check(!Locations.GetLocation("GravelPlantEVO1")!.Discovered, "nobody has told the company of the pit");
        FindThePit(truck);
        FillTheTruck(truck);
        SellTheLoad(truck);
        ShowTheMedals();
        PickAMedal(truck);
        MeetTheBarrier(truck);
        KrUIWindowController.Requested -= Note;
        KrEvents.LocationDiscovered -= NoteDiscovery;
    }

    /// <summary>Closes one after the other, until none comes any more.</summary>
    private void ReadWindows()
    {
        Pass(6);
        for (int i = 0; i < 4 && KrUIManager.ActiveWindow; i++)
        {
            Click(Middle(KrUIManager.ActiveWindow!.Object.GetAllInChildren<Selectable>()[^1]));
            Pass(3);
        }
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

    /// <summary>Stops under a chute, opens it with the key that the screen names, and is charged for what lies in the bed.</summary>
    private void FillTheTruck(KrMachine truck)
    {
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Chute gravel = AllPlaces.Get("GravelPlantEVO1").Chutes.First(static chute => chute.Label == "GRAVEL");
        Parcel pit = World["GravelPlantEVO1"];
        truck.SetObject(pit.At(gravel.Mouth.X, gravel.Mouth.Z - 24).At(pit.Level + 0.2f), Turn.Look(pit.Inwards.At(0)),
            SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(1);
        Until(() => Creeps(truck), "the bed is below the chute", 30);
        Release(KeyCode.W);
        Press(KeyCode.S);
        Until(() => truck.AbsCurrentSpeed < 0.5f, "the truck brakes", 5);
        Release(KeyCode.S);
        Until(() => truck.AbsCurrentSpeed < 0.1f, "the truck stands", 10);
        Check(KrGravelPlantUnloader.ActiveUnloader, "it still stands below the chute");
        Picture("below-the-chute");

        int before = Money;
        Tap(KeyCode.Space);
        Until(() => bed.FillState > 0.3f, "the bed is filled to a third", 40);
        Picture("pours");
        Until(() => bed.FillState > 0.9999f, "the bed is full", 60);
        Until(() => Money < before, "the load is charged", 8);
        float capacity = KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        CheckNear((float)bed.CurrentFillAmount * capacity * 1000, before - Money, 1, "money paid for the gravel");
        Pass(4);
        CheckNear((float)bed.CurrentFillAmount * capacity * 1000, before - Money, 1, "money paid in the end");
        Picture("full");
    }

    /// <summary>Drives at a walking pace until the truck is below a chute.</summary>
    private static bool Creeps(KrMachine truck)
    {
        if (truck.AbsCurrentSpeed < 5) Press(KeyCode.W);
        else Release(KeyCode.W);
        return KrGravelPlantUnloader.ActiveUnloader;
    }

    private void SellTheLoad(KrMachine truck)
    {
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Parcel pit = World["GravelPlantEVO1"];
        Vector3 tip = AllPlaces.Get("GravelPlantEVO1").Tip!.Value;
        truck.SetObject(pit.At(tip.X, tip.Z - 5.5f).At(pit.Level + 0.1f), Turn.Look(-pit.Inwards.At(0)), SetObjectParams.None,
            ResetObjectType.SetPosition);
        Pass(1.5f);
        double load = bed.CurrentFillAmount;
        int before = Money;
        Press(KeyCode.UpArrow);
        Until(() => !bed.locked, "the bed opens", 20);
        Pass(2.5f);
        Picture("tips");
        Until(() => bed.FillState < 0.01f, "the bed is empty", 90);
        Release(KeyCode.UpArrow);
        Until(() => Money > before, "the load is paid", 8);
        float sold = (float)(load - bed.CurrentFillAmount) * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        CheckNear(sold * 500, Money - before, 5, "money for the gravel");
        ReadWindows();
        Picture("sold");
        Press(KeyCode.DownArrow);
        Until(() => bed.locked, "the bed is down", 20);
        Release(KeyCode.DownArrow);
    }

    /// <summary>What they look like on ordinary days, at Easter, at Halloween and at Christmas.</summary>
    private void ShowTheMedals()
    {
        Transform eye = KrCameraManager.CurrentCamera!.Transform;
        Template?[] looks = [Locations.collectibleNormal, Locations.collectibleEaster, Locations.collectibleHalloween,
            Locations.collectibleChristmas];
        SceneObject[] medals =
            [.. looks.Select((look, i) =>
                look!.Create(eye.ToWorldPoint(new(i * 2.4f - 3.6f, 0.4f, 7)), Turn.Look(eye.Position - eye.ToWorldPoint(new(0, 0, 7)))))];
        Picture("medals");
        foreach (SceneObject medal in medals) medal.Destroy();
    }

    private void PickAMedal(KrMachine truck)
    {
        Vector3 medal = Locations.collectibles[0].position;
        var (lane, foot) = World.Network.Nearest(medal.OnMap());
        Vector3 at = lane.PlaceAt(foot.Along + 55, 0, 0.3f);   // on the way from the company's first site to its yard
        truck.SetObject(at, Turn.Look(lane.PlaceAt(foot.Along + 45) - at), SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(2);
        Picture("medal");
        int before = Money;
        PointAtPlace(medal);
        Click(Mouse.Position);
        Until(() => Locations.collectibles[0].discovered, "the medal is found", 2);
        Check(Money >= before + 1000, $"the medal is rewarded with {Money - before}");
        Pass(3.6f);
        Picture("medal-bursts");
        ReadWindows();
        Check(Scenes.FindAll<KrCollectibleItem>().All(static item => item.ListIndex != 0), "the medal has gone");
    }

    private void MeetTheBarrier(KrMachine truck)
    {
        Closure barrier = Plan.Barriers[0];
        var (road, foot) = World.Network.Nearest(new(barrier.X, barrier.Z));
        truck.SetObject(road.PlaceAt(foot.Along - 100, 1.65f, 0.2f), Turn.Look(road.Line.Ahead(foot.Along).At(0)), SetObjectParams.None,
            ResetObjectType.SetPosition);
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
