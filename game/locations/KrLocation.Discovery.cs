using System.Collections;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// The player finds places by driving there. A short film shows each of them.
public partial class KrLocation
{
    /// <summary>Name of the text that the camera shows while it flies over the location.</summary>
    internal string IntroText => uid + "_CameraText";

    /// <summary>As a new company finds it: only the first dealer is known.</summary>
    public void Reset()
    {
        Discovered = type == KrLocationType.VehicleTrader && evoStage == KrEVOStage.EVO1;
        Machines = [];
        Cargos = [];
    }

    /// <summary>Nothing happens while the road to its stage is closed.</summary>
    public void Discover(bool showNotification)
    {
        if (Discovered || evoStage > KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers) return;
        if (DisplayNotification && showNotification) Announce();
        Discovered = true;
        if (type == KrLocationType.TutorialArea) return;
        if (KrLocationManager.Instance.staticLocations.Values.All(static location => location.IsKnown))
            KrAchievementManager.IncreaseAchievement(KrAchievements.AllLocationsFound, 1);
    }

    /// <summary>Everybody knows the training ground, also who has not been there yet.</summary>
    private bool IsKnown => Discovered || type == KrLocationType.TutorialArea;

    [Unused] public void Undiscover() => Discovered = false;

    private void Announce()
    {
        KrEvents.LocationDiscovered.Fire(KrLocationManager.Instance, new KrLocationDiscoveredArgs(uid));
        if (!CameraBehaviour || type == KrLocationType.Homebase) return;
        CameraBehaviour.discoveryLocaKey = "";
        KrLocationManager.Instance.StartRoutine(WaitForCameraActionToStart(CameraBehaviour));
        if (KrAdministration.GameStarted) Celebrate();
    }

    /// <summary>A banner with the name of the place.</summary>
    private void Celebrate() => KrUIWindowController.ShowAccomplishmentWindow(this);

    /// <summary>The machine stands still while the camera is away. It has entered the location by the next frame, or never will.</summary>
    private IEnumerator WaitForCameraActionToStart(KrCameraBehaviour intro)
    {
        yield return null;
        KrMachine? driven = KrMachineManager.CurrentMachine;
        if (!driven || !Machines.Contains(driven.data)) yield break;
        Hold(driven, true);
        if (!intro.StartCamera(() => Hold(driven, false))) Hold(driven, false);
    }

    private static void Hold(KrMachine machine, bool isHeld)
    {
        if (!machine) return;
        machine.ForceBrake = isHeld;
        machine.PrepareMainRigidbody(isHeld);
    }
}
