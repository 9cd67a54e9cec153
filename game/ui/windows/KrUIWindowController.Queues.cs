using System.Collections;

namespace Kr.UI;

// Windows that may not open now wait here.
public partial class KrUIWindowController
{
    /// <summary>Seconds after which the player's hands are free: between two moves they are off the keys for less.</summary>
    private const float LetGo = 0.3f;

    private readonly List<KrUIWindow> pendingWindowQueues = [], restartWindowQueues = [];
    private Routine? restart, handsWatch;
    private int tickets;

    internal int DrawTicket() => ++tickets;

    /// <summary>Remembers a window until the state that keeps it from opening has ended.</summary>
    public void AddPendingWindow(KrUIWindow window)
    {
        if (!pendingWindowQueues.Contains(window)) pendingWindowQueues.Add(window);
    }

    public void RestartPendingWindows()
    {
        restartWindowQueues.AddRange(pendingWindowQueues.Except(restartWindowQueues));
        pendingWindowQueues.Clear();
        if (restartWindowQueues.Count > 0 && restart is not { IsRunning: true }) restart = StartRoutine(ShowWaiting());
    }

    /// <summary>Shows the waiting windows one after the other, in the order in which they were asked for.</summary>
    private IEnumerator ShowWaiting()
    {
        while (restartWindowQueues.Count > 0)
        {
            yield return null; // whatever has just closed finishes its business first
            if (restartWindowQueues.Count == 0) yield break; // the game was left meanwhile
            KrUIWindow next = restartWindowQueues.MinBy(static window => window.NextTicket)!;
            restartWindowQueues.Remove(next);
            yield return next.StartQueue();
            while (next.IsOpen && next.HoldsUpOthers) yield return null;
        }
    }

    /// <summary>
    /// A window that took the screen from a player at work would swallow the keys he holds. It is shown once he has let go.
    /// </summary>
    internal bool AwaitsFreeHands(KrUIWindow window)
    {
        if (KrAdministration.GamePaused || KrAdministration.StartMenuActive || !KrInputManager.IsPlayerAtWork) return false;
        if (window == dialogueWindow && InterruptsWork) return false;
        if (handsWatch is not { IsRunning: true }) handsWatch = StartRoutine(AwaitFreeHands());
        return true;
    }

    private IEnumerator AwaitFreeHands()
    {
        for (double since = Clock.UnscaledNow; Clock.UnscaledNow - since < LetGo && !InterruptsWork;)
        {
            yield return null;
            if (KrInputManager.IsPlayerAtWork) since = Clock.UnscaledNow;
        }
        handsWatch = null;
        RestartPendingWindows();
    }

    /// <summary>
    /// A talk has waited long enough, and is next. Until it is over there is no task: who drove on for long did so without any hint.
    /// </summary>
    private bool InterruptsWork
    {
        get
        {
            if (!dialogueWindow.HasWaited || KrInputManager.IsActionHeld) return false;
            foreach (KrUIWindow other in pendingWindowQueues) if (other.NextTicket < dialogueWindow.NextTicket) return false;
            return true;
        }
    }

    /// <summary>A window that has more to show joins those that wait already, if there are any.</summary>
    internal bool LetOthersGoFirst(KrUIWindow window)
    {
        if (restartWindowQueues.Count == 0) return false;
        if (!restartWindowQueues.Contains(window)) restartWindowQueues.Add(window);
        return true;
    }

    /// <summary>The game has entered or left a state in which some windows may not be seen.</summary>
    public static void NotifyWindowQueues(KrAdministration.State state, bool active)
    {
        if (!Instance) return;
        if (!active)
        {
            Instance.RestartPendingWindows();
            return;
        }
        if (state == KrAdministration.State.Loading) Instance.PutQuestionsAside();
        if (state is KrAdministration.State.Loading or KrAdministration.State.Window) Instance.messageWindow.Close(requeue: false);
        if (state is KrAdministration.State.Window or KrAdministration.State.Menu or KrAdministration.State.Map)
            Instance.overlayWindow.Close(requeue: true);
        if (state is KrAdministration.State.Loading or KrAdministration.State.Window or KrAdministration.State.Menu)
            Instance.accomplishmentWindow.Close(Instance.accomplishmentWindow.Requeue);
    }

    /// <summary>
    /// Nobody could answer them behind the loading screen, and what runs there would wait for ever in a game that they pause. They come
    /// back after it.
    /// </summary>
    private void PutQuestionsAside()
    {
        foreach (KrUIWindow window in activeWindows)
            if (window.IsOpen && window.windowCategory == KrUIWindowCategory.Disruptive) window.Close(requeue: window != keyboardWindow);
    }

    /// <summary>Closes everything and forgets what waits, before the game starts anew.</summary>
    public static void StopController()
    {
        if (!Instance) return;
        foreach (KrUIWindow window in Instance.activeWindows) window.ResetWindow();
        Instance.pendingWindowQueues.Clear();
        Instance.restartWindowQueues.Clear();
    }
}
