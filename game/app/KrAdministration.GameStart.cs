/*
 * Runs the last step of loading. LoadScene calls BeginGame once the start machine is active, and
 * an exception in it makes LoadOrReturn go back to the start menu. BeginGame may first unlock
 * everything, then marks the game as started, shows the HUD and the gathered restore errors, and
 * sets the timers anew. Away from the test track it ends by mending the road barriers and handing
 * them to the location manager.
 */
using Kr.Core;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

public partial class KrAdministration
{
    /// <summary>Everything stands: the player takes over.</summary>
    private void BeginGame(KrProfile profile, bool isUnnamed)
    {
        if (isUnnamed && DevelopmentBuild && !ClosedBeta && !loadTestTrack) UnlockEverything(profile);
        // SaveProfile refuses while this is false, so it must come before the save of a new
        // profile below.
        GameStarted = true;
        KrUIManager.StartupHUD();
        if (restoreErrorQueue.Length > 0)
            KrUIWindowController.ShowConfirmWindow(KrText.restoreError_header.Translate(), restoreErrorQueue.ToString(), null);
        profile.ResetTimeTracking(false);
        // The 600 seconds to the first automatic save count from here, not from before loading.
        ResetTimer();
        if (profile.newProfile)
        {
            Log.Info("New Profile Save");
            SaveProfile(requestCloudSync: false, immediately: false);
        }
        if (loadTestTrack)
        {
            KrTestTrackSettings.SetValues();
            return;
        }
        RepairBarriers(profile);
        KrLocationManager.Instance.SetEvoStageBarriers(profile.PlayerUnlockedEvoStageBarriers, updateProfile: true);
    }

    /// <summary>Some older companies have finished the mission that opens a road and still found it closed.</summary>
    private static void RepairBarriers(KrProfile profile)
    {
        List<string> finished = profile.GetFinishedMissions();
        // The order matters: with both missions finished, EVO1 becomes EVO2 here and EVO3 in the
        // next call. The other way round it would stop at EVO2.
        Repair(KrMissionManager.EVOI_GATEKEEPER_MISSION, KrEVOStage.EVO1, KrEVOStage.EVO2);
        Repair(KrMissionManager.EVOII_GATEKEEPER_MISSION_03, KrEVOStage.EVO2, KrEVOStage.EVO3);

        void Repair(string mission, KrEVOStage wrong, KrEVOStage right)
        {
            if (profile.PlayerUnlockedEvoStageBarriers != wrong || !finished.Contains(mission)) return;
            Log.Info($"[KrAdministration]: Wrong unlocked evo barriers. Set it to {right}");
            profile.PlayerUnlockedEvoStageBarriers = right;
        }
    }

    /// <summary>For the makers of the game: a company without a name has everything.</summary>
    private static void UnlockEverything(KrProfile profile)
    {
        profile.AdjustPlayerMoney(5_000_000);
        profile.PlayerUnlockedEVOStage = profile.PlayerUnlockedEvoStageBarriers = KrEVOStage.EVO3;
        KrLocationManager locations = KrLocationManager.Instance;
        foreach (KrLocation location in locations.staticLocations.Values) location.Discover(false);
        foreach (KrBuildingType type in Enum.GetValues<KrBuildingType>()) profile.PlayerUnlockedBuildingTypes.AddIfNotContained(type);
        KrMachineManager.Instance.BuyAllMachinesDebug(KrEVOStage.None);
        if (locations.GetLocation("HomebaseEVO1") is { } homebase)
            KrMachineManager.CurrentMachine!.SetToLocation(homebase, true, false, SetObjectParams.ResetStore, false);
        profile.AdjustPlayerExperience(KrBalancingManager.Instance.ExperienceTable[^1]);
    }
}
