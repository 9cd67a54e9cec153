using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr.UI;

// What the company, the mission and the machines have to show. They tell the HUD; it finds out nothing by itself.
public partial class KrUIHUDController
{
    /// <summary>The mission's name and how far it has come.</summary>
    public SceneObject missionPlate = null!;
    public KrUIText missionTitle = null!, missionPercent = null!;
    public Image spriteProgressMission = null!, spriteProgressSubMission = null!;

    /// <summary>The experience bar below the money; it shows the same as the ring round the level.</summary>
    public Image experienceBar = null!;

    /// <summary>The two faces of the profile button: the level, or the icon shown while the game is being saved.</summary>
    public CanvasGroup cGroupLevelText = null!, cGroupSyncIcon = null!;

    public KrUIAnimationControl aniControlSyncIcon = null!;

    /// <summary>The month's ring, where the company's button has none of its own.</summary>
    [Unused] public Image? consoleEconomyFillState;

    private bool characterIconLoaded;

    /// <summary>Shows how full a machine's bed or bucket is.</summary>
    [Unused] public KrUIInteriorInfoDisplay InteriorInfoDisplay => machineIcon.loadDisplay;

    public void UpdateProfileProgress(float currentProgress, int level)
    {
        ShowLevel(currentProgress, level.ToString(KrTextManager.currentLanguage), KrUIHelper.COLOR_GREEN);
        if (KrAdministration.IsConsole) LoadCharacterIcon();
    }

    /// <summary>Shows the progress of a player who has passed the last level.</summary>
    public void UpdateParagonProgress(float currentProgress)
    {
        ShowLevel(currentProgress, "∞", KrUIHelper.COLOR_BLUE);
        if (KrAdministration.IsConsole) LoadCharacterIcon();
    }

    /// <summary>Puts the player's face on the profile button. It stays until the game is left.</summary>
    public void LoadCharacterIcon()
    {
        if (characterIconLoaded) return;
        string path = KrProfileManager.ActiveProfile.GetCurrentCharacterIconResourcePath(large: false);
        if (Pictures.Find(path) is not { } face)
        {
            Log.Error("Profile Character Image not found: " + path);
            return;
        }
        buttonProfile.imgIcon!.Sprite = face;
        characterIconLoaded = true;
    }

    /// <summary>The face gives way to the icon that shows while the game is saved.</summary>
    public void ClearCharacterIcon()
    {
        if (characterIconLoaded) buttonProfile.SetSpriteIcon(KrSprite.x50_Icons_SavedGames);
        characterIconLoaded = false;
    }

    private void ShowLevel(float progress, string level, Color color)
    {
        experienceBar.Color = color;
        experienceBar.FillAmount = progress;
        buttonProfile.fillElement!.Color = color;
        buttonProfile.fillElement.FillAmount = progress;
        buttonProfile.textLabel!.Content = level;
    }

    /// <summary>How much of the month has passed, 0 to 1.</summary>
    public void UpdateEconomyProgress(float value)
    {
        if (KrAdministration.IsConsole)
        {
            if (consoleEconomyFillState) consoleEconomyFillState.FillAmount = value;
            return;
        }
        buttonCompanyMenu.SetActive(true);
        buttonCompanyMenu.fillElement!.FillAmount = value;
    }

    [Unused] public void ShowMissionProgress(bool show) => buttonMission.SetActive(show);

    public void UpdateMissionProgress(float missionProgress, float subMissionProgress)
    {
        spriteProgressMission.FillAmount = missionProgress;
        spriteProgressSubMission.FillAmount = subMissionProgress;
        ShowPercent();
    }

    /// <summary>What is done of the present step, after its number: one that is done isn't the whole job.</summary>
    private void ShowPercent()
    {
        const float Rounded = 0.01f; // percent that a sum of shares may lack when all is done
        string percent = Written.Percent((int)(spriteProgressSubMission.FillAmount * 100 + Rounded));
        KrMission? mission = KrMissionManager.CurrentMission;
        missionPercent.Content = mission && mission.submissions.Count > 1
            ? $"{mission.CurrentSubmissionIndex + 1}/{mission.submissions.Count} · {percent}" : percent;
    }

    public void UpdateMissionState()
    {
        bool isActive = KrMissionManager.IsMissionActive;
        buttonMission.SetSpriteIcon(isActive ? KrSprite.x50_Icons_FilterTask : KrSprite.x50_Icons_Contracts);
        missionPlate.SetActive(isActive);
        if (!isActive)
        {
            UpdateMissionProgress(0, 0);
            return;
        }
        string id = KrMissionManager.CurrentMission!.metaData.missionID;
        missionTitle.Content = KrTextManager.HasTranslation(id) ? KrTextManager.GetTranslation(id) : KrText.mission.Translate();
        ShowPercent();
    }

    public void OnMissionStateChange(KrMissionStateChangeArgs args)
    {
        UpdateMissionState();
        ShowHelpAsWanted();
    }

    /// <summary>Shows on the camera's button which view is in use.</summary>
    public void UpdateCameraIcon(KrCameraTarget cameraTarget)
    {
        buttonSwitchCamera.SetSpriteIcon(KrUIManager.GetCameraThumb(cameraTarget.CameraName, largeIcon: false));
        machineIcon.loadDisplay.Activate(); // a cab that was left has taken it away
        ShowAtWheel(cameraTarget is KrCameraTargetInterieur);
    }

    public void ShowSyncIcon(KrCloudSaveInProgressArgs args)
    {
        ShowIconOnProfile(args.inProgress || KrAdministration.Instance.HasFailedToSave);
        if (args.inProgress) aniControlSyncIcon.StartPingPong();
        else aniControlSyncIcon.StopPingPong();
    }

    /// <summary>Warns that nothing is saved now.</summary>
    public void ShowDisableSavingIcon(bool show)
    {
        ShowIconOnProfile(show);
        buttonProfile.imgIcon!.Color = show ? KrUIHelper.COLOR_RED : KrUIHelper.COLOR_WHITE;
    }

    private void ShowIconOnProfile(bool show) => (cGroupLevelText.Alpha, cGroupSyncIcon.Alpha) = show ? (0, 1) : (1, 0);

    public void SaveProfile()
    {
        KrAchievementManager.FlushAchievements();
        if (!KrAdministration.ProfileSaveDisabledByCloudConflict)
            KrAdministration.Instance.SaveProfile(requestCloudSync: true, immediately: false);
    }

    /// <summary>Bars over things of the world.</summary>
    public KrUIStateController stateController = null!;

    public void RegisterFillState(IKrFillState fillStateProvider, Transform target) =>
        stateController.RegisterItem(fillStateProvider, target);

    public void UnregisterFillState(IKrFillState fillStateProvider) => stateController.UnregisterItem(fillStateProvider);

    public void RegisterMachineCondition(KrMachine machine, Transform target) => stateController.RegisterItem(machine, target);

    public void UnregisterMachineCondition(KrMachine machine) => stateController.UnregisterItem(machine);

    public void RegisterProgress(string id, Transform target, float progress, KrSprite sprite, float backgroundAlpha, float iconAlpha,
        float progressAlpha) =>
        stateController.RegisterItem(id, target, progress, sprite, backgroundAlpha, iconAlpha, progressAlpha);

    public void UnregisterProgress(string id) => stateController.UnregisterItem(id);
}
