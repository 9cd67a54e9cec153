using System.Collections;
using Kr.Core;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.Mission;

public partial class KrMission
{
    private const string FirstWorkshopMission = "EVOI_GameStart_25x25_04";

    private Action? returning;

    /// <summary>For a player who comes from elsewhere than the driver's seat. He goes back when he has seen the results.</summary>
    internal void LeadBackTo(Action? returning) => this.returning = returning;

    /// <summary>The game is left: the mission goes on when the company is loaded again.</summary>
    internal bool IsPutAside { get; private set; }

    /// <summary>Nobody pays for what was done of a step that ends like this.</summary>
    internal bool EndsForNothing(KrMissionOperation operation) =>
        !IsPutAside && operation is KrMissionOperation.AbortMission or KrMissionOperation.RestartSubmission;

    /// <summary>Its parts end one after the other, without pay. Saved in between, it would go on with parts that nobody has done.</summary>
    internal bool IsBeingGivenUp { get; private set; }

    /// <summary>The last step is done: what the mission has brought is about to be shown.</summary>
    internal bool IsEnding => handleMissionEndRunning
        || currentSubmissionIndex == submissions.Count - 1 && activeSubmission && activeSubmission.IsOver;

    /// <summary>Gives the mission up, behind a black screen.</summary>
    public void AbortMission(bool isReturnToHomescreen, Action? onMissionAbortedCallback) => KrUILoadingScreenController.OpenLoadingScreen(
        AbortMissionRoutine(isReturnToHomescreen, null), onMissionAbortedCallback, null, false,
        KrUILoadingScreenController.ScreenType.Black, false);

    /// <summary>Gives the mission up. For whoever has a loading screen of their own.</summary>
    public IEnumerator AbortMissionRoutine(bool isReturnToHomescreen, Action? callback)
    {
        if (handleMissionEndRunning) yield break;
        KrEventLogger.AddEntry("Abort Mission " + metaData.missionID);
        if (!isReturnToHomescreen) SaveBeforeUndoing();
        IsBeingGivenUp = !isReturnToHomescreen;
        try { yield return EndNow(KrMissionOperation.AbortMission, isReturnToHomescreen); }
        finally { IsBeingGivenUp = false; } // also when it fails: the game must be saved again
        callback?.Invoke();
    }

    /// <summary>Whoever quits before it is given up, or a part has begun anew, finds the mission as it was.</summary>
    internal static void SaveBeforeUndoing()
    {
        KrMissionManager.PayDueReward(); // nothing is saved before that
        KrAdministration.Instance.SaveProfile(requestCloudSync: false, immediately: true);
    }

    /// <summary>For the makers of the game: the mission is done at once.</summary>
    public void FulfillMission(Action? callback, bool withRewards) => KrUILoadingScreenController.OpenLoadingScreen(
        Fulfill(callback, withRewards), null, null, false, KrUILoadingScreenController.ScreenType.Black, false);

    private IEnumerator Fulfill(Action? callback, bool withRewards)
    {
        if (handleMissionEndRunning) yield break;
        KrEventLogger.AddEntry("Fulfill Mission " + metaData.missionID);
        if (withRewards) foreach (KrSubmission submission in submissions) PayRestOf(submission);
        yield return EndNow(KrMissionOperation.FinishMission, isReturnToHomescreen: false);
        callback?.Invoke();
    }

    private static void PayRestOf(KrSubmission submission)
    {
        if (submission.IsOver) return;
        bool isActive = submission.State == KrSubmissionState.Active;
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.Book(
            TransactionItem.Mission, submission.metaData.GetTotalProfit() - (isActive ? submission.GetCurrentProfit() : 0));
        profile.AdjustPlayerExperience(submission.metaData.GetTotalExpirience() - (isActive ? submission.GetCurrentExperience() : 0));
    }

    private IEnumerator EndNow(KrMissionOperation operation, bool isReturnToHomescreen)
    {
        handleMissionEndRunning = true;
        craneArea.HandleSubmissionChange(int.MaxValue, start: false);
        return HandleMissionEnd(operation, isReturnToHomescreen);
    }

    /// <summary>
    /// Ends all steps, clears the site, gives out what the mission opens, and drops it. It runs in the routine that asks for it and not in
    /// one of the mission's own, which end with the mission.
    /// </summary>
    public IEnumerator HandleMissionEnd(KrMissionOperation operation, bool isReturnToHomescreen)
    {
        KrEventLogger.AddEntry($"HandleMissionEnd {metaData.missionID} with operation: {operation}");
        IsPutAside = isReturnToHomescreen;
        if (!IsPutAside) Gifts.TakeBack();
        foreach (KrSubmission submission in submissions) yield return submission.HandleMissionEnd(operation);
        if (!isReturnToHomescreen)
        {
            NotePay(operation);
            if (operation == KrMissionOperation.AbortMission) State = KrMissionState.Aborted;
            if (operation == KrMissionOperation.FinishMission) State = KrMissionState.Finished;
            if (location is { } place) yield return ClearSite(place.center, removeMissionCargos: true, isMissionEnd: true);
            location = null;
        }
        LeaveSite(operation, isReturnToHomescreen);
        if (!isReturnToHomescreen)
        {
            ReportResults(operation);
            GiveOut(operation);
        }
        string next = operation == KrMissionOperation.AbortMission ? "" : metaData.nextMissionToStart;
        KrMissionManager.UnregisterMission(this);
        DestroyMissionCargo();
        handleMissionEndRunning = false;
        if (!KrMissionManager.Instance.preventMissionDestroy) Object.Destroy();
        if (isReturnToHomescreen) yield break;
        KrAdministration.SaveCompany();
        // What follows by itself is known before the new offers are told: nobody could take one in between.
        if (next.Length > 0) KrMissionManager.Instance.StartRoutine(KrMissionManager.Instance.StartNextMission(next, null, null));
        KrMissionGenerator.GenerateMissions();
    }

    /// <summary>Whoever gives a mission up and takes it again goes on with the part at which he was. A lesson begins anew.</summary>
    private void NotePay(KrMissionOperation operation)
    {
        foreach (KrSubmission part in submissions) part.NotePay();
        bool goesOn = operation == KrMissionOperation.AbortMission && !metaData.IsLesson;
        KrProfileManager.ActiveProfile.LeaveBehind(metaData.missionID,
            goesOn ? from part in submissions where part.IsOver && !part.IsGivenUp select part.UID : []);
    }

    private void LeaveSite(KrMissionOperation operation, bool isReturnToHomescreen)
    {
        if (!site) return;
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.RemoveConstructionSiteEffects(site);
        if (isReturnToHomescreen) site.HandleTerrains(load: false, deleteFromProfile: false, save: false);
        else
        {
            foreach (Int2 cell in site.terrainIndices)
            {
                KrTerrainManager.Instance.DeleteBackup(cell.x, cell.y);
                KrTerrainManager.Instance.DeleteTerrainFromProfile(cell.x, cell.y);
            }
            bool isFinished = operation == KrMissionOperation.FinishMission;
            site.finishedMissionId = isFinished ? metaData.missionID : "";
            site.SetState(isFinished ? KrConstructionSiteState.Final : KrConstructionSiteState.Pre, overrideUnlockedCheck: false,
                isRestore: false);
            site.RepaintLight(); // nothing of the mission throws a shadow any more
        }
        site = null;
    }

    /// <summary>What the mission opens, and what the player sees of its end.</summary>
    private void GiveOut(KrMissionOperation operation)
    {
        if (IsStartTutorial) BeginCareer();
        KrUIWindowController.CloseOverlayWindow();
        KrUIWindowController.ShowMissionEndingWindow(this, AskForRating(operation) + returning);
        if (operation == KrMissionOperation.AbortMission && metaData.missionType == KrMissionType.Tutorial)
            KrAchievementManager.IncreaseAchievement(KrAchievements.AbortATutorial, 1);
        if (operation == KrMissionOperation.FinishMission) Unlock();
        if (metaData.missionID == FirstWorkshopMission) KrProfileManager.ActiveProfile.Data.BuildWorkshop(KrEVOStage.EVO1, true);
    }

    /// <summary>What the first mission gives apart from its pay.</summary>
    private static void BeginCareer()
    {
        if (KrAdministration.CommunityBuild)
        {
            GiveEverything(KrProfileManager.ActiveProfile);
            return;
        }
        KrProfileManager.ActiveProfile.AdjustPlayerExperience(KrBalancingManager.Instance.ExperienceTable[0]);
        KrLocationManager.Instance.GetLocation(KrLocationManager.GetHomebaseID(KrEVOStage.EVO1))?.Discover(showNotification: true);
    }

    /// <summary>Players who try a build for the community see all of the game.</summary>
    private static void GiveEverything(KrProfile profile)
    {
        profile.AdjustPlayerMoney(5_000_000);
        profile.AdjustPlayerExperience(100_000);
        profile.PlayerUnlockedEVOStage = KrEVOStage.EVO3;
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values) location.Discover(showNotification: false);
        KrMachineManager.Instance.BuyAllMachinesDebug(KrEVOStage.None);
    }

    private void Unlock()
    {
        KrMissionManager.Instance.lastPlayedMission = metaData.missionID;
        KrProfile profile = KrProfileManager.ActiveProfile;
        if (metaData.unlockedEvoStage > profile.PlayerUnlockedEVOStage)
        {
            Log.Info($"[Mission] '{metaData.missionID}' unlocking evo stage {metaData.unlockedEvoStage}");
            KrLocationManager.Instance.SetEvoStageBarriers(metaData.unlockedEvoStage, updateProfile: true);
        }
        foreach (KrBuildingType type in metaData.unlockedBuildingTypes) profile.PlayerUnlockedBuildingTypes.AddIfNotContained(type);
        if (metaData.missionType is KrMissionType.Contract or KrMissionType.Special)
            KrAchievementManager.IncreaseAchievement(KrAchievements.FinishedMissions, 1);
    }

    /// <summary>For statistics and achievements.</summary>
    private void ReportResults(KrMissionOperation operation)
    {
        if (operation != KrMissionOperation.FinishMission)
        {
            KrAnalytics.LogMissionEnd(metaData.missionID, KrAnalytics.CompletionStatus.Fail, PlayedTime);
            return;
        }
        ReportTrades();
        bool isComplete =
            !submissions.Exists(static submission => submission.State is KrSubmissionState.PartiallyFinished or KrSubmissionState.Aborted);
        KrAnalytics.LogMissionEnd(
            metaData.missionID, isComplete ? KrAnalytics.CompletionStatus.Complete : KrAnalytics.CompletionStatus.SkipComplete, PlayedTime);
        if (isComplete && metaData.missionType is KrMissionType.Contract or KrMissionType.Special)
            KrAchievementManager.IncreaseAchievement(KrAchievements.UnskippedMission, 1);
    }
}
