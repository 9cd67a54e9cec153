using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Shading;
using Kr.UI;
using static Kr.UI.KrUILoadingScreenController;

namespace Kr;

// From the start menu to the driver's seat.
public partial class KrAdministration
{
    /// <summary>Seconds without any new ground after which the player need not wait longer.</summary>
    private const float GroundPatience = 30;

    public string gameScene = "02-Game", testTrackScene = "03-TestTrack";

    /// <summary>The world stays loaded when a game is left, so the next one begins sooner.</summary>
    private bool staticSceneLoaded;

    /// <summary>The last step of loading is done, and the player drives.</summary>
    private bool hasBegun;

    /// <summary>Loads the world of the chosen company behind the loading screen.</summary>
    public void LoadGameSceneAsync()
    {
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) Log.Info("No Profile selected");
        else OpenLoadingScreen(LoadOrReturn(), null, null, false, ScreenType.Feedback | ScreenType.Tip | ScreenType.Loadingbar, false);
    }

    /// <summary>A line for the player about something that could not be restored; shown when the game has started.</summary>
    public void AddRestoreError(string errorLine)
    {
        if (restoreErrorQueue.Length > 0) restoreErrorQueue.Append('\n');
        restoreErrorQueue.Append(errorLine);
    }

    internal string[] RestoreErrors => restoreErrorQueue.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Tells the player once what of a saved game could not be restored: when the game has started, or now.</summary>
    public static void TellRestoreError(KrText text)
    {
        const int MessageID = -667;
        const float Seconds = 8;
        if (GameStarted) KrUIWindowController.ShowMessageWindow(text, Seconds, MessageID);
        else if (Instance && !Instance.restoreErrorQueue.ToString().Contains(text.Translate(), StringComparison.Ordinal))
            Instance.AddRestoreError(text.Translate());
    }

    /// <summary>Whatever goes wrong, the player gets out of the loading screen.</summary>
    private IEnumerator LoadOrReturn()
    {
        hasBegun = false;
        yield return StartRoutine(LoadScene()); // when it throws, that is logged and we go on here
        if (hasBegun) yield break; // perhaps without something that could not be restored
        GameStarted = false; // it may have failed in its very last step
        GameRestarting = true;
        yield return RestartGame();
        KrUIManager.ShowProfileSelection();
        KrUIWindowController.ShowConfirmWindow(KrText.message_loadingFailedHeader, KrText.message_loadingFailedText, null);
    }

    public IEnumerator LoadScene()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        bool isUnnamed = profile.newProfile && profile.profileName.Length == 0;
        KrUIManager.CloseStartMenu();
        if (!staticSceneLoaded) yield return LoadStaticScene();
        staticSceneLoaded = true;
        ForEachPart(static part => part.OnSceneStands());
        KrSerializableObjectManager.RestoreSections();
        yield return null;

        Show(KrText.loadingScreen_grid, 0.16f);
        ForEachPart(static part => part.OnLoadGround());
        yield return null;

        Show(KrText.loadingScreen_machines, 0.44f);
        yield return StartRoutine(KrMachineManager.Instance.SpawnStartMachines());
        yield return null;

        KrCameraManager.Instance.SetCameraPivotWorldSpace(StartMachine.GetPosition());
        Show(KrText.loadingScreen_cargo, 0.55f);
        ForEachPart(static part => part.OnLoadCargo());
        yield return null;

        UpdateLoadingBar(0.7f);
        foreach (IKrLoadingPart part in Parts()) yield return part.OnLoadMission();
        yield return null;

        if (!loadTestTrack)
        {
            StartEconomy(profile);
            Show(KrText.loadingScreen_map, 0.85f);
        }
        ForEachPart(static part => part.OnLoadMap());
        yield return null;

        if (!loadTestTrack)
        {
            Show(KrText.loadingScreen_environment, 1);
            BringBack(StartMachine);
            KrCameraManager.Instance.SetCameraPivotWorldSpace(StartMachine.GetPosition());
            yield return WaitForGround();
        }
        ForEachPart(static part => part.OnBegin());
        yield return null;

        if (!loadTestTrack)
        {
            KrMachineManager.Instance.RegisterNotification();
            KrProfileManager.RegisterNotification();
            if (profile.PlayerUnlockedEVOStage > KrEVOStage.EVO1 && !ClosedBeta) RegisterRateNotification();
        }
        StartMachine.ActivateMachine();
        yield return null;

        BeginGame(profile, isUnnamed);
        hasBegun = true;
        yield return null;
        yield return null;
        // Not before: where the processor draws, each of these frames would take long. The loading screen waits a while yet.
        WorldPicture.IsCovered = false;
    }

    /// <summary>Another one after the mission has been brought back, if that had lent the first and is no more.</summary>
    private static KrMachine StartMachine => KrMachineManager.CurrentMachine is { } machine
        ? machine
        : throw new InvalidOperationException("The company has no machine to start with.");

    private IEnumerator LoadStaticScene()
    {
        const float WholeScene = 0.12f;
        Show(KrText.loadingScreen_scene, 0);
        SceneLoad load = Scenes.Load(loadTestTrack ? testTrackScene : gameScene, additive: false);
        while (!load.IsOver)
        {
            UpdateFeedback(KrText.loadingScreen_gamescene.Translate($"{Math.Min(load.Progress + 0.1f, 1) * 100:0}"));
            UpdateLoadingBar(WholeScene * load.Progress);
            yield return null;
        }
        if (load.HasFailed) throw new InvalidOperationException("The world could not be loaded.");
        KrQualitySettings.ApplyPendingChanges();
        yield return null;
        yield return KrShaderVariantCollection.WarmCurrentCollection(new(false, 0, useInstancing: true, debugShader));
        if (KrDeviceSpecs.isLowMemoryDevice) Resources.ReleaseUnused();
    }

    internal static void StartEconomy(KrProfile profile)
    {
        KrEconomyManager economy = KrEconomyManager.Instance;
        if (profile.newProfile)
        {
            economy.StartVeryFirstCycle();
            return;
        }
        economy.StartFirstCycle(profile.PlayerEcoCycleDuration, profile.PlayerNewEcoCycleDuration, profile.PlayerEcoCycleTime,
            profile.PlayerEcoCycleCount);
        economy.SetCycleDuration(KrGameSettings.EconomyDuration); // the player may have chosen another before coming back
    }

    /// <summary>All ground around the player has come.</summary>
    internal static bool IsGroundLoaded => Parts().All(static part => part.IsGroundLoaded);

    /// <summary>Lets all parts bring their ground as fast as they can, and tells whether it is there.</summary>
    internal static bool BringGround()
    {
        ForEachPart(static part => part.OnAwaitGround());
        return IsGroundLoaded;
    }

    internal static bool IsOnTestTrack => Instance && Instance.loadTestTrack;

    /// <summary>
    /// Machines that stand outside all parts of the country, under water or under ground begin at their homebase, as do all from a former
    /// country.
    /// </summary>
    internal static void BringBack(KrMachine current)
    {
        KrLocationManager locations = KrLocationManager.Instance;
        if (locations.evoBounds.Length == 0) return;
        locations.BeginAt(current);
        bool hasMoved = KrProfileManager.ActiveProfile.IsFromFormerCountry;
        foreach (KrMachine.MachineData data in KrMachineManager.Instance.ActiveMachineDataCopy)
        {
            KrMachine? machine = data.machineInstance;
            if (!machine || machine.HasConnectedActiveCoupling) continue;
            bool isInCountry = locations.GetStageOfPoint(machine.GetPosition()) != KrEVOStage.None;
            if (!hasMoved && isInCountry && !KrMachineRescue.IsLost(machine)) continue;
            Log.Info($"{data.machineID} was saved at {machine.GetPosition()}, where it can't stand, and begins at its homebase.");
            machine.ResetToHomebase();
        }
    }

    /// <summary>Nobody begins among holes that fill in later, however slow the computer is.</summary>
    internal static IEnumerator WaitForGround()
    {
        int count = 0;
        for (double end = Clock.UnscaledNow + GroundPatience; !BringGround() && Clock.UnscaledNow < end;)
        {
            int now = Parts().Sum(static part => part.GroundCount);
            if (now != count) end = Clock.UnscaledNow + GroundPatience;
            count = now;
            yield return null;
        }
    }

    private static void Show(KrText feedback, float progress)
    {
        UpdateFeedback(feedback.Translate());
        UpdateLoadingBar(progress);
    }

    private static IEnumerable<IKrLoadingPart> Parts() => managerList.Where(static manager => manager).OfType<IKrLoadingPart>();

    private static void ForEachPart(Action<IKrLoadingPart> step)
    {
        foreach (IKrLoadingPart part in Parts())
        {
            try { step(part); }
            catch (Exception e)
            {
                Log.Exception(e, part);
                TellRestoreError(KrText.restoreError_section);
            }
        }
    }
}
