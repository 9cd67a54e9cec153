using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

public partial class KrAdministration : IPauseHook, IQuitHook
{
    private const float AUTO_SAVE_INTERVAL = 600;

    private double lastSaveTime;
    private bool profileSaveRequested, cloudSaveRequested;

    /// <summary>The last save has failed, so what has happened since the one before is only in memory.</summary>
    internal bool HasFailedToSave { get; private set; }

    /// <summary>Seconds since a save was last asked for.</summary>
    public float AutoSaveTimer { get; private set; }

    /// <summary>Always false in this version. The HUD asks it before it saves, as a newer game in the cloud must not be lost.</summary>
    public static bool ProfileSaveDisabledByCloudConflict => false;

    /// <summary>Keeps what the company has just bought, sold or learned. Called as often as it likes.</summary>
    public static void SaveCompany()
    {
        if (Instance) Instance.SaveProfile(requestCloudSync: true, immediately: false);
    }

    /// <summary>
    /// Asks for a save of the running game. Normally it is written at the end of the frame, however often it is asked for; an immediate one
    /// is written now, together with any that still waits.
    /// </summary>
    public void SaveProfile(bool requestCloudSync, bool immediately)
    {
        if (GamesComBuild) return;
        if (requestCloudSync && GameStarted) RequestCloudSave();
        ResetTimer();
        if (loadTestTrack || KrCameraManager.Instance && KrCameraManager.Instance.DebugCameraActive) return;
        if (profileSaveRequested)
        {
            if (immediately) Internal_SaveProfileImmediately(isEndOfFrame: false);
            return;
        }
        if (ReasonNotToSave() is { } reason)
        {
            if (DevelopmentBuild || skipProfileAutoSave) Log.Warning("[KrAdministration]: The game is not saved: " + reason);
        }
        else
        {
            profileSaveRequested = true;
            if (immediately) Internal_SaveProfileImmediately(isEndOfFrame: false);
            else StartRoutine(Internal_SaveProfile());
        }
    }

    private string? ReasonNotToSave() =>
        !GameStarted ? "no game runs." // one that is still being loaded would lose what has not come yet
        : VehicleHallActive || !KrMachineManager.CurrentMachine ? "the situation cannot be saved."
        : KrMissionManager.IsRewardDue ? "a mission has to pay first."
        : KrMissionManager.IsMissionBeingUndone ? "a mission is being given up, or a part of it begins anew."
        : skipProfileAutoSave ? "auto-save is switched off."
        : null;

    /// <summary>The next save goes to the cloud too, if the player wants that for this company.</summary>
    public void RequestCloudSave()
    {
        if (KrProfileManager.ActiveSlot != KrProfileSlot.Undefined && KrProfileManager.ActiveProfile.useCloudSync)
            cloudSaveRequested = true;
    }

    private IEnumerator Internal_SaveProfile()
    {
        yield return Wait.EndOfFrame;
        if (KrMissionManager.IsRewardDue && !IsLeaving) profileSaveRequested = false; // it is saved when it has been paid
        else if (profileSaveRequested) Internal_SaveProfileImmediately(isEndOfFrame: true);
    }

    private void Internal_SaveProfileImmediately(bool isEndOfFrame)
    {
        if (IsLeaving) KrMissionManager.PayDueReward(); // a step may have ended since the save was asked for
        profileSaveRequested = false;
        bool isSaved = KrSerializableObjectManager.SerializeProfile();
        while (!isSaved && IsLeaving && WantsToTryAgain()) isSaved = KrSerializableObjectManager.SerializeProfile();
        if (HasFailedToSave == isSaved) WarnOfFailure(!isSaved);
        if (!isSaved) return; // the cloud has that state already: the next save goes there
        if (!cloudSaveRequested || !KrProfileManager.ActiveProfile.useCloudSync) return;
        if (isEndOfFrame) KrGameServices.SaveScreenshot();
        cloudSaveRequested = false;
        KrGameServices.SaveCloudProfile(KrProfileManager.ActiveSlot);
    }

    /// <summary>The message of a failed save goes soon; the mark on the HUD stays until a save succeeds.</summary>
    private void WarnOfFailure(bool hasFailed)
    {
        HasFailedToSave = hasFailed;
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.ShowDisableSavingIcon(hasFailed);
    }

    /// <summary>There will be no later save to make good for one that fails.</summary>
    private static bool IsLeaving => GameRestarting || App.IsQuitting;

    /// <summary>In a message box of the system, as the game's own windows go with the game.</summary>
    private static bool WantsToTryAgain() => Desktop.Ask(KrText.save_failedTitle.Translate(),
        KrText.save_failedText.Translate(KrProfileManager.GetSavegamePath()), KrText.save_tryAgain.Translate(),
        KrText.save_leave.Translate()) == 0;

    /// <summary>Counts the time to the next automatic save anew.</summary>
    public void ResetTimer()
    {
        AutoSaveTimer = 0;
        batteryStatusTimer = 0;
        lastSaveTime = Clock.UnscaledNow;
    }

    private void UpdateTimer()
    {
        AutoSaveTimer = (float)(Clock.UnscaledNow - lastSaveTime);
        if (AutoSaveTimer >= AUTO_SAVE_INTERVAL)
        {
            Log.Info("[Administration]: Auto Save");
            SaveProfile(requestCloudSync: true, immediately: false);
            KrAchievementManager.FlushAchievements();
        }
        batteryStatusTimer += Clock.Delta;
        if (batteryStatusTimer < BATTERY_CHECK_INTERVAL) return;
        AdjustToBatteryStatus();
        batteryStatusTimer = 0;
    }

    void IPauseHook.OnPause(bool paused)
    {
        if (!paused)
        {
            KrFacebookUtils.ReportActivation();
            return;
        }
        SaveBeforeLeaving();
        KrErrorReporter.SendErrors();
    }

    void IQuitHook.OnQuit()
    {
        // Nothing is saved while the player is in the hall.
        if (VehicleHallActive) KrUIManager.Instance.vehicleHallController.CloseVehicleHall();
        SaveBeforeLeaving();
        KrGameServices.Finish();
        KrErrorReporter.SendLastErrors(); // last: it may take a moment, and the game is safe by now
    }

    private void SaveBeforeLeaving()
    {
        // The game was left for the menu a moment ago, and the program ends before the end of the frame that would have saved it.
        if (!GameStarted && profileSaveRequested) Internal_SaveProfileImmediately(isEndOfFrame: false);
        if (!GameStarted) return;
        KrFirebase.SetUserProperty("Gesamtzeit", KrProfileManager.ActiveProfile.TotalPlayedTime);
        KrFirebase.SetUserProperty("Gekaufte_Fahrzeuge", KrProfileManager.ActiveProfile.GetBoughtMachineCount());
        SettleAccounts();
        SaveProfile(requestCloudSync: true, immediately: true);
    }

    /// <summary>What the company would get or pay in the next seconds belongs to the save of whoever leaves now.</summary>
    private static void SettleAccounts()
    {
        KrMissionManager.PayDueReward();
        KrGravelPlantArea.SettleAll();
        if (KrUIWindowController.Instance) KrUIWindowController.Instance.missionEndingWindow.PayDueBonuses();
    }
}
