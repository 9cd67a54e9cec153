/*
 * Carries out what the player picks in a location's menu: leasing a home base, showing the
 * location's film, fetching its machine, filling or clearing the crane pad, and running a gravel
 * chute. Leasing is a chain in which each step waits for an answer: SignLease either offers the
 * expansion mission or goes on to ConfirmLease, and only a yes there reaches MoveIn. The other
 * actions look at the current state when chosen, so the same entry can start something or end it.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using Kr.VisualFx;

namespace Kr;

// What the entries do.
public partial class KrLocationContextMenu
{
    /// <summary>The mission by which a company shows that it is ready for a stage; empty for the first.</summary>
    private string ExpansionMission => Location!.evoStage switch
    {
        KrEVOStage.EVO2 => KrMissionManager.EVOII_EXPANSION_MISSION,
        KrEVOStage.EVO3 => KrMissionManager.EVOIII_EXPANSION_MISSION,
        _ => "",
    };

    private void SignLease()
    {
        string id = ExpansionMission;
        KrMission? running = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission : null;
        // A mission that is still running counts as well as a finished one, so the lease can be
        // signed in the middle of it.
        bool isRunning = running && running.metaData.missionID == id;
        if (!isRunning && !Profile.HasFinishedMission(id)) OfferExpansionMission(id);
        else ConfirmLease();
    }

    private static void OfferExpansionMission(string id) => KrUIWindowController.ShowConfirmWindow(
        KrText.StartExpensionMissionHeader.Translate(), KrText.StartExpensionMission.Translate(KrTextManager.GetTranslation(id)),
        () => KrMissionManager.StartMission(id), null, KrText.okay.Translate(), KrText.cancel.Translate());

    private void ConfirmLease()
    {
        // Held in a local, so that the answer applies to the stage whose upkeep was shown, even if
        // Location changes while the window is open.
        KrEVOStage stage = Location!.evoStage;
        int upkeep = KrEconomyManager.Instance.GetHomebaseMaintainingCost(stage);
        string money = KrUIHelper.GetMoneyString(upkeep, KrUIHelper.KrColorFormat.Negative, unsigned: false, showCurrencySymbol: true);
        KrUIWindowController.ShowConfirmWindow(KrText.signLeaseConfirmHeader.Translate(), KrText.signLeaseConfirmText.Translate(money),
            () => MoveIn(stage), null, KrText.yes.Translate(), KrText.LaterButton.Translate());
    }

    private static void MoveIn(KrEVOStage stage)
    {
        KrLocationManager.Instance.UnlockEvoStage(stage);
        KrAnalytics.LogEvoUnlocked(stage, Profile.TotalPlayedTime);
    }

    private void OpenLocationMenu() => KrUIManager.ShowLocationMenu(Location!);

    private static void CoffeeBreak()
    {
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.CoffeeBreak();
    }

    private void ShowLocationInfo()
    {
        KrCameraBehaviour? film = Location!.CameraBehaviour;
        if (!film) return;
        // Discovery blanks this key before it plays the same film, so it has to be set again here
        // or the text would be missing.
        film.discoveryLocaKey = Location.IntroText;
        film.infoBoxTop = Location.type == KrLocationType.Homebase;
        film.StartCamera(null);
    }

    /// <summary>Fetches the machine that belongs here, or sends it away when it is in use somewhere.</summary>
    private void SpawnLocationBoundMachine()
    {
        KrMachineManager machines = KrMachineManager.Instance;
        KrMachine.MachineID id = BoundMachine;
        // The machine that the player is driving is neither sent away nor fetched.
        if (KrMachineManager.CurrentMachineID == id) return;
        if (machines.GetMachineData(id).IsInCompany)
            machines.UnloadMachine(id, MachineUnloadMode.Destroy, out _, KrMachine.UnloadTime.EndOfFrame);
        else if (machines.GetLocationBoundMachine(id, locationUID))
            machines.SwitchMachine(machines.GetMachine(id)!, skipExitCheck: false, skipLoadingscreen: false, null);
    }

    private static void OpenSpawnCraneSelection()
    {
        KrMission? mission = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission : null;
        // The pattern also fails when the mission has no crane area, so pad is never null below.
        if (!mission || mission.craneArea is not { CraneAreaInitialized: true } pad) return;
        if (!pad.Occupied)
        {
            pad.CalculatePossibleMachines();
            KrUIHUDController.Instance!.ShowCraneQuickSelection(pad.AllowedMachines);
            return;
        }
        // In a tutorial an empty pad can be filled, but an occupied one is not cleared from here.
        if (mission.metaData.missionType == KrMissionType.Tutorial) return;
        if (pad.CurrentMachine is { machineExistence: KrMachineExistence.Rented } rented)
            RentedMachine.AskToGiveBack(rented, pad.ClearMachine);
        else
            KrUIWindowController.ShowConfirmWindow(KrText.clearCraneAreaConfirmHeader, KrText.clearCraneAreaConfirmText,
                pad.ClearMachine, null);
    }

    /// <summary>Pours, or ends it.</summary>
    private static void StartGravelPlantUnloader()
    {
        KrGravelPlantUnloader? active = KrGravelPlantUnloader.ActiveUnloader;
        // Read before all chutes are stopped, because stopping is meant to end the very state it
        // asks about. With the active chute idle, begins is true and it starts after the others
        // have stopped; with it pouring, begins is false and everything just stops.
        bool begins = active && !active.IsUnLoading;
        KrGravelPlantUnloader.StopAllUnloaders();
        if (begins) active!.Unload(true);
    }
}
