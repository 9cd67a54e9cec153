using System.Collections;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>
/// The loading screen. Work that the player should not watch is handed over as a routine; all routines that come while the screen is
/// shown run behind it, one after the other.
/// </summary>
public partial class KrUILoadingScreenController
{
    /// <summary>What the loading screen shows.</summary>
    [Flags]
    public enum ScreenType { Undefined = 0, Feedback = 1, Tip = 2, Loadingbar = 4, Black = 8 }

    public enum ScreenState { InActive = 0, FadeIn = 1, Active = 2, FadeOut = 3 }

    /// <summary>
    /// PATIENCE: seconds that the terrain may take after the last request. SETTLING: seconds for physics to come to rest behind the screen.
    /// PICTURE_PATIENCE: seconds that the world's first pictures may take to have all their parts.
    /// </summary>
    private const float Patience = 30, Settling = 1, PicturePatience = 5;

    private readonly Queue<IEnumerator> loadingScreenActions = new();
    private readonly Queue<Action> loadingScreencallbacks = new(), loadingScreenFailedcallbacks = new();
    private ScreenType screenType;
    private Routine? mainRoutine;
    private double emergencyQuit;
    private bool waitForTileLoading, hidesWorld;
    private KrMachine? heldMachine;

    public static KrUILoadingScreenController Instance { get; private set; } = null!;

    public ScreenState CurrentState { get; private set; }

    /// <summary>
    /// Runs the action behind the loading screen, then the callback. If the terrain has not loaded in time, the failed callback runs
    /// first.
    /// </summary>
    public static void OpenLoadingScreen(IEnumerator action, Action? callback, Action? failedCallback, bool waitForTileLoading,
        ScreenType screenType, bool instantBlack)
    {
        if (!Instance) CreateWithoutInterface();
        Instance.Accept(action, callback, failedCallback, waitForTileLoading, screenType, instantBlack);
    }

    private void Accept(IEnumerator action, Action? callback, Action? failedCallback, bool waitsForGround, ScreenType type,
        bool instantBlack)
    {
        KrAdministration.GameLoading = true;
        KrUIWindowController.CloseContextMenu(); // it keeps the game paused, and nobody could close it behind this screen
        if (waitsForGround && !screenType.Has(ScreenType.Feedback)) type |= ScreenType.Loadingbar;
        screenType |= type;
        emergencyQuit = Clock.UnscaledNow + Patience;
        loadingScreenActions.Enqueue(action);
        if (callback is not null) loadingScreencallbacks.Enqueue(callback);
        if (failedCallback is not null) loadingScreenFailedcallbacks.Enqueue(failedCallback);
        waitForTileLoading |= waitsForGround;
        if (CurrentState is ScreenState.FadeIn or ScreenState.Active) return;
        // A loading screen that was just fading out comes back at once; what its callers still wait for is kept.
        bool isInterrupted = CurrentState == ScreenState.FadeOut;
        if (isInterrupted) mainRoutine?.Stop();
        ReleaseMachine();
        mainRoutine = StartRoutine(Run(instantBlack || isInterrupted));
    }

    private IEnumerator Run(bool skipFadeIn)
    {
        CurrentState = ScreenState.FadeIn;
        if (skipFadeIn) InstantFadeToBlack();
        else yield return FadeToBlack();
        CurrentState = ScreenState.Active;
        // Nobody sees the world now, and the bar moves evenly while it isn't drawn.
        hidesWorld |= !WorldPicture.IsCovered;
        WorldPicture.IsCovered = true;
        KrMemoryManager.CleanGarbageWithLimit();
        yield return null;
        while (loadingScreenActions.TryDequeue(out IEnumerator? action)) yield return StartRoutine(action);

        CurrentState = ScreenState.FadeOut;
        HoldMachine();
        yield return Wait.RealSeconds(Settling);
        if (waitForTileLoading && !KrAdministration.IsOnTestTrack) yield return WaitForGround();
        ReleaseMachine();
        bool isShown = hidesWorld || !WorldPicture.IsCovered; // a company that was loaded has uncovered its world itself
        if (isShown && !KrAdministration.StartMenuActive) yield return ShowWorld();
        hidesWorld = false;
        waitForTileLoading = false;
        loadingBar.Share = 1;
        yield return null;
        KrMemoryManager.CloseGaps();
        Tell(loadingScreencallbacks);
        loadingScreenFailedcallbacks.Clear();
        yield return FadeToClear();
        CurrentState = ScreenState.InActive;
        KrAdministration.GameLoading = false;
    }

    /// <summary>The first pictures of a new place take longer than others: they are drawn while the player still sees the bar.</summary>
    private IEnumerator ShowWorld()
    {
        WorldPicture.IsCovered = false;
        yield return null;
        for (double end = Clock.UnscaledNow + PicturePatience; PictureStatistics.Waiting > 0 && Clock.UnscaledNow < end;)
        {
            UpdateLoadingBar(barTargetValue + Clock.UnscaledDelta);
            yield return null;
        }
    }

    private IEnumerator WaitForGround()
    {
        while (!KrAdministration.BringGround())
        {
            UpdateLoadingBar(barTargetValue + Clock.UnscaledDelta);
            if (Clock.UnscaledNow >= emergencyQuit)
            {
                Tell(loadingScreenFailedcallbacks);
                Log.Warning("LoadingScreen time out: Something went terribly wrong!");
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>Freezes the player's machine, which would fall through terrain that has not loaded yet.</summary>
    private void HoldMachine()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (machine == null || !machine.IsActive || machine.isStabilized) return;
        machine.ActivateFreezeState(true);
        heldMachine = machine;
    }

    private void ReleaseMachine()
    {
        if (heldMachine && !heldMachine.isStabilized && !heldMachine.IsInTransportMode) heldMachine.ActivateFreezeState(false);
        heldMachine = null;
    }

    /// <summary>
    /// Runs all callbacks that wait now. One that opens the loading screen again adds its own callback for the next time; one that fails
    /// stops no other.
    /// </summary>
    private static void Tell(Queue<Action> callbacks)
    {
        for (int left = callbacks.Count; left > 0; left--)
        {
            Action callback = callbacks.Dequeue();
            try { callback(); }
            catch (Exception e) { Log.Exception(e, callback.Target); }
        }
    }
}
