using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.UI;

namespace Kr.Mission;

public partial class KrSubmission
{
    private const float FailureSeconds = 5;

    /// <summary>The number of a step as statistics have it.</summary>
    private string StatisticsIndex => submissionIndex.ToString("00");

    public void StartSubmission(KrMission mission, bool restart)
    {
        this.mission = mission;
        UpdateReferencedCargos();
        KrUIManager.UpdateMissionProgress(mission.Progress, 0);
        ResetTimeTracking();
        triggeredMachineOnStart = mission.lastTriggeredMachine;
        State = KrSubmissionState.Active;
        GetAllChildConditions();
        AddJumpPoints();
        if (!restart) SaveTerrainBackups();
        if (mission.hasCraneArea) mission.craneArea.HandleSubmissionChange(submissionIndex, start: true);
        foreach (KrMissionCondition condition in conditions)
        {
            condition.Parent = this;
            condition.StartCondition(this, null);
        }
        if (!restart) KrAnalytics.LogSubmissionStart(MissionID, StatisticsIndex, UID);
        SetMusic();
        KrEventLogger.AddEntry($"StartSubmission: {UID} (restart: {restart})");
    }

    /// <summary>Each frame.</summary>
    public void UpdateSubmission()
    {
        if (state != KrSubmissionState.Active) return;
        UpdateTimeTracking(Clock.Delta);
        bool hasOpen = false;
        foreach (KrMissionCondition condition in conditions)
        {
            if (condition.State != KrMissionConditionState.Finished
                && (!KrAdministration.GamePaused || condition.UpdateOnGamePaused || condition.State == KrMissionConditionState.Fulfilled))
                    condition.UpdateCondition();
            hasOpen |= condition.priority == KrMissionConditionPriority.Important && !condition.IsOver;
        }
        if (hasOpen || handleSubmissionEndRunning) return;
        handleSubmissionEndRunning = true;
        StartRoutine(HandleSubmissionEnd(KrMissionOperation.FinishSubmission, isDebug: false));
    }

    /// <summary>
    /// Also when a saved game is loaded in the middle of the step. The step's own places come first: they are nearer to the work than the
    /// street before the site.
    /// </summary>
    internal void AddJumpPoints()
    {
        TransferJumpPointsToWorldSpace();
        if (Mission.location is not { } place || jumpPoints.Length == 0) return;
        place.RemoveJumpPoints(jumpPoints);
        place.jumpPoints.InsertRange(0, jumpPoints);
    }

    internal void SetMusic()
    {
        if (KrSoundManager.Instance) KrSoundManager.Instance.Music.ConstructionMusicType = musicType;
    }

    public void TransferJumpPointsToWorldSpace()
    {
        if (jumpPointsAreWorldSpace) return;
        jumpPointsAreWorldSpace = true;
        var place = new KrPoint(Mission.Transform);
        jumpPoints = Array.ConvertAll(jumpPoints,
            point => new KrPoint(place.LocalToWorld(point.position), place.rotation * point.rotation));
    }

    /// <summary>Where nothing can be written the step is played all the same. Its restart then leaves the ground as it is.</summary>
    private void SaveTerrainBackups()
    {
        if (!Mission.site) return;
        try
        {
            foreach (Int2 cell in Mission.site.terrainIndices)
                KrTerrainManager.Instance.SaveTerrain(KrTerrainManager.GetTerrainId(cell.x, cell.y), asBackup: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, this);
            DeleteTerrainBackups(); // half of them, or those of the step before, would make a site that never was
            KrUIWindowController.ShowMessageWindow(KrText.profileNotSaved, FailureSeconds);
        }
    }

    /// <summary>Takes note of the mission's cargo, so that a restart can bring it back.</summary>
    public void UpdateReferencedCargos() =>
        restoreCargos = [.. KrCargoManager.Instance.GetAllMissionCargos(MissionID)
            .Select(static piece => piece.obj ? piece.obj.GeneratePersistenceData(isInstantiated: true) : piece.data)];
}
