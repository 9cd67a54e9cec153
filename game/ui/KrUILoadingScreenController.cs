using System.Collections;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>
/// The one curtain of the game. Whoever does work that the player should not watch hands it a routine; all that come while it is down run
/// behind it, one after the other.
/// </summary>
public partial class KrUILoadingScreenController
{
    /// <summary>What the curtain shows.</summary>
    [Flags]
    public enum ScreenType { Undefined = 0, Feedback = 1, Tip = 2, Loadingbar = 4, Black = 8 }

    public enum ScreenState { InActive = 0, FadeIn = 1, Active = 2, FadeOut = 3 }

    /// <summary>Seconds after the last request in which the ground must have come, and seconds for things to settle behind the curtain.</summary>
    private const float PATIENCE = 30, SETTLING = 1;

    private readonly Queue<IEnumerator> loadingScreenActions = new();
    private readonly Queue<Action> loadingScreencallbacks = new(), loadingScreenFailedcallbacks = new();
    private ScreenType screenType;
    private Routine? mainRoutine;
    private double emergencyQuit;
    private bool waitForTileLoading;
    private KrMachine? heldMachine;

    public static KrUILoadingScreenController Instance { get; private set; } = null!;

    public ScreenState CurrentState { get; private set; }

    /// <summary>Runs the action behind the curtain, then the callback. The failed callback comes before it when the ground has not come in time.</summary>
    public static void OpenLoadingScreen(IEnumerator action, Action? callback, Action? failedCallback, bool waitForTileLoading,
        ScreenType screenType, bool instantBlack)
    {
        if (!Instance) CreateWithoutInterface();
        Instance.Accept(action, callback, failedCallback, waitForTileLoading, screenType, instantBlack);
    }

    private void Accept(IEnumerator action, Action? callback, Action? failedCallback, bool waitsForGround, ScreenType type, bool instantBlack)
    {
        KrAdministration.GameLoading = true;
        if (waitsForGround && !screenType.Has(ScreenType.Feedback)) type |= ScreenType.Loadingbar;
        screenType |= type;
        emergencyQuit = Clock.UnscaledNow + PATIENCE;
        loadingScreenActions.Enqueue(action);
        if (callback is not null) loadingScreencallbacks.Enqueue(callback);
        if (failedCallback is not null) loadingScreenFailedcallbacks.Enqueue(failedCallback);
        waitForTileLoading |= waitsForGround;
        if (CurrentState is ScreenState.FadeIn or ScreenState.Active) return;
        // A curtain that was just going up comes down again at once; what its callers still wait for is kept.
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
        KrMemoryManager.CleanGarbageWithLimit();
        yield return null;
        while (loadingScreenActions.TryDequeue(out IEnumerator? action)) yield return StartRoutine(action);

        CurrentState = ScreenState.FadeOut;
        HoldMachine();
        yield return Wait.RealSeconds(SETTLING);
        if (waitForTileLoading && !KrAdministration.IsOnTestTrack) yield return WaitForGround();
        ReleaseMachine();
        (waitForTileLoading, loadingBar.Share) = (false, 1);
        yield return null;
        Tell(loadingScreencallbacks);
        loadingScreenFailedcallbacks.Clear();
        yield return FadeToClear();
        CurrentState = ScreenState.InActive;
        KrAdministration.GameLoading = false;
    }

    private IEnumerator WaitForGround()
    {
        while (!KrAdministration.IsGroundLoaded)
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

    /// <summary>The player's machine must not fall through ground that has not come yet.</summary>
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

    /// <summary>A callback may ask for the curtain again, with one that waits for its own turn; one that fails keeps no other from being told.</summary>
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
