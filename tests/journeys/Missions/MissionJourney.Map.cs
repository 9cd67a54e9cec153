using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// The map, as missions ask for it.
public abstract partial class MissionJourney
{
    protected static KrUIMapController Map => KrUIMapController.Instance;

    /// <summary>Opens the map by its key, and lets it show the way to a location.</summary>
    protected void ShowTheWayTo(string location)
    {
        OpenMap();
        OpenMenuOnMap(thing => thing is KrLocation place && place.uid == location, location);
        See("map");
        ChooseOnMap(KrText.startNavigation);
        Pass(0.5f);
        KrLocation? target = KrUIHUDController.Instance!.minimap!.TargetLocation;
        Check(target?.uid == location, $"the way to {location} is shown");
        CloseMap();
        Pass(1);
    }

    /// <summary>Has the machine brought to the mission's site: the way of one that is too slow for the road.</summary>
    protected void SendToSite()
    {
        string site = Mission!.metaData.missionID;
        SendTo(OnSite(0, 0), thing => thing is KrMissionMetaData mission && mission.missionID == site, site);
    }

    /// <summary>Has a slow machine brought to the street before the site, and drives in over places on it.</summary>
    protected void BringIn(params (float Right, float Ahead)[] way)
    {
        SendToSite();
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Vector3 from = Mission!.Transform.ToLocalPoint(machine.GetPosition());
        if (machine.driveType == KrMachineDriveType.Track)
        {
            var crawler = new CrawlerDriver(machine, Step);
            Check(crawler.GoTo(OnSite(way[0].Right, from.Z)), "the machine is before the gate");
            foreach (var (right, ahead) in way) Check(crawler.GoTo(OnSite(right, ahead)), "the machine is on the site");
            return;
        }
        GoAlong(way[0].Right, Mission.Transform.ToLocalPoint(LaneBeside(machine)).Z);
        new YardDriver(machine, Step).TurnTo(Inwards);
        Follow([.. way.Select(static place => OnSite(place.Right, place.Ahead).OnMap())]);
    }

    /// <summary>Whoever waits on a lay-by pulls out to his left first: houses and lamps stand before and behind it.</summary>
    private static Vector3 LaneBeside(KrMachine machine)
    {
        const float ToLane = 3.5f;
        Vector3 place = machine.GetPosition();
        bool waits = Layout.Shared.LayBys.Any(layBy => layBy.DistanceTo(place.OnMap()) < 0);
        return waits ? place - ToLane * machine.MainTransform!.Right : place;
    }

    /// <summary>Stays on the street, backwards where the machine looks the other way.</summary>
    protected void GoAlong(float right, float ahead)
    {
        const float RunUp = 12;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        bool isToTheRight = right > Mission!.Transform.ToLocalPoint(machine.GetPosition()).X;
        float along = Inwards + (isToTheRight ? 90 : -90);
        bool isBehind = MathF.Abs(KrMovementComponent.WrapAngle(along - machine.MainTransform!.Euler.Y)) > 90;
        float speed = isBehind ? 8 : 12, heading = along + (isBehind ? 180 : 0);
        Check(new YardDriver(machine, Step).GoOnLine(OnSite(right, ahead), heading, isBehind ? -RunUp : RunUp, speed, seconds: 90),
            "the machine is in its place on the street");
    }

    /// <summary>Has the machine brought home, where it is in nobody's way.</summary>
    protected void SendHome()
    {
        const string Home = "HomebaseEVO1";
        Parcel yard = Layout.Shared[Home];
        SendTo(yard.At(0, 0).At(yard.Level), static thing => thing is KrLocation { uid: Home }, Home);
    }

    private void SendTo(Vector3 place, Predicate<object?> isMeant, string name)
    {
        const float Near = 100;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        SwitchTo(KrMachineState.Drive);
        OpenMap();
        if (Map.filterVehicle.IsOn) HideMachines();
        OpenMenuOnMap(isMeant, name);
        ChooseOnMap(KrText.jumpToLocation);
        Until(() => KrAdministration.GameRunning && !KrAdministration.GameLoading && Vector3.Distance(machine.GetPosition(), place) < Near,
            $"the machine is at {name}", 60);
        Pass(1);
    }

    protected void OpenMap()
    {
        Tap(KeyCode.M);
        Until(static () => KrAdministration.MapActive && Map.MapItems.Count > 0 && !KrAdministration.GameLoading, "the map is open", 8);
        Pass(1.5f);
    }

    private void ReopenMap()
    {
        CloseMap();
        OpenMap();
    }

    protected void CloseMap()
    {
        Tap(KeyCode.Escape);
        Until(static () => KrAdministration.GameRunning, "the map is closed", LoadingTime);
    }

    /// <summary>Those that stand at a place may cover its own icon.</summary>
    private void HideMachines()
    {
        if (Map.IsContextMenuOpen) Tap(KeyCode.Escape);
        PointAt(Middle(Map.toggleShowLegend));
        Pass(0.5f);
        if (!Map.toggleShowLegend.IsOn) Click(Middle(Map.toggleShowLegend));
        Click(Middle(Map.filterVehicle));
        Check(!Map.filterVehicle.IsOn, "the map hides the machines");
    }

    private void ChooseOnMap(KrText choice)
    {
        KrUIMapContextMenuItem? entry = Map.ContextMenuEntries.FirstOrDefault(entry => entry.Label.Content.StartsWith(choice.Translate()));
        Check(entry, $"the map offers {choice}");
        Click(Middle(entry!));
    }

    /// <summary>
    /// Far from the job, the map has opened the menu of its place. Where another one lies beyond the map's edge, the first clicks on its
    /// icon lead there.
    /// </summary>
    protected void OpenMenuOnMap(Predicate<object?> isMeant, string name)
    {
        const int MostClicks = 6;
        KrUIMapItem? IconOnMap() => Map.MapItems.FirstOrDefault(item => isMeant(item.Holder.LinkedObject));
        KrUIMapItem? meant = IconOnMap();
        if (Map.IsContextMenuOpen && !(meant && meant.HasContextMenu))
        {
            Tap(KeyCode.Escape); // it may lie on the icon
            Pass(0.3f);
        }
        for (int click = 0; click < MostClicks && !Map.IsContextMenuOpen; click++)
        {
            KrUIMapItem? icon = IconOnMap();
            if (icon) Click(icon.Place.ToScreen(Vector2.Zero));
            else ReopenMap(); // the last click has led too far away
            Pass(2.5f);
        }
        Check(Map.IsContextMenuOpen, $"the menu of {name} is open");
    }
}
