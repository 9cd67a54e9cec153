using System.Collections;
using Kr.Sound;

namespace Kr.UI;

/// <summary>A window with its own queue: it shows one record after the other, whenever the game allows it.</summary>
public abstract class KrUIWindow<T> : KrUIWindow where T : KrUIWindowData
{
    /// <summary>Frames to wait before the first record, and between two.</summary>
    public int initialDelay, intermediateDelay = 1;

    /// <summary>Runs once, when the window's current content has been closed.</summary>
    protected Action? actionOnDeactivate;

    /// <summary>The first is the one shown, or shown next.</summary>
    private protected readonly List<T> dataQueue = [];

    private bool isOpen, isClosing, keepsRecord, pausedGame;

    /// <summary>The window over which this one was opened.</summary>
    private KrUIWindow? below;

    /// <summary>The control of the menu round the page that was selected: the page itself knows its own.</summary>
    private Selectable? leftControl;

    public override bool IsOpen => isOpen;

    public override int NextTicket => dataQueue.Count > 0 && !CanWait(dataQueue[0]) ? dataQueue[0].ticket : int.MaxValue;

    protected bool IsClosing => isClosing;

    /// <summary>Whether an interrupted record comes back later.</summary>
    [Unused] public virtual bool Requeue => false;

    /// <summary>Shows the record; its content is visible from now on.</summary>
    protected abstract void OpenWindow(T data);

    /// <summary>Takes the window away, at once or by a motion, and then calls <see cref="DeactivateWindow"/>.</summary>
    protected abstract void CloseWindow();

    /// <summary>Whether this record can be shown now, or has to wait.</summary>
    protected virtual bool MayShow(T data) => true;

    /// <summary>Whether the record has nothing to tell any more. Asked before it is shown.</summary>
    protected virtual bool IsPast(T data) => false;

    /// <summary>Whether the record lets all others go first, also those of other windows.</summary>
    protected virtual bool CanWait(T data) => false;

    public void QueueWindow(T data)
    {
        if (data.windowID < 0 && dataQueue.Exists(d => d.windowID == data.windowID)) return;
        if (data.windowID > 0) RemoveOlder(data.windowID);
        data.ticket = KrUIWindowController.Instance.DrawTicket();
        data.queuedAt = Clock.UnscaledNow;
        dataQueue.Insert(PlaceInQueue(data), data);
        StartRoutine(StartQueue());
    }

    /// <summary>The end of the queue, or before all that can wait. What is shown stays first.</summary>
    private int PlaceInQueue(T data)
    {
        int place = dataQueue.Count;
        int first = isOpen ? 1 : 0;
        while (place > first && !CanWait(data) && CanWait(dataQueue[place - 1])) place--;
        return place;
    }

    /// <summary>The record is shown or waits for its turn.</summary>
    internal bool Has(T data) => dataQueue.Contains(data);

    /// <summary>Closes the record, and no other that has come since.</summary>
    internal void Drop(T data)
    {
        if (isOpen && dataQueue is [{ } shown, ..] && shown == data) Close(requeue: false);
        else dataQueue.Remove(data);
    }

    private void RemoveOlder(int windowID)
    {
        if (isOpen && dataQueue is [{ } shown, ..] && shown.windowID == windowID) Close(requeue: false);
        dataQueue.RemoveAll(d => d.windowID == windowID && !(isOpen && d == dataQueue[0]));
    }

    public override IEnumerator StartQueue()
    {
        for (int i = 0; i < initialDelay; i++) yield return null;
        ShowNext();
    }

    public override void ClearQueue()
    {
        if (isOpen) dataQueue.RemoveRange(1, dataQueue.Count - 1);
        else dataQueue.Clear();
    }

    /// <summary>Closes the window without its closing animation, which would reach into the next game.</summary>
    public override void ResetWindow()
    {
        Close(requeue: false);
        for (int i = 0; i < 3 && isOpen; i++) aniControl.StopTransition();
        ClearQueue();
    }

    private void ShowNext()
    {
        if (!isOpen) dataQueue.RemoveAll(IsPast);
        if (dataQueue.Count == 0) return;
        bool isInTheWay = windowCategory == KrUIWindowCategory.Disruptive && (KrUIWindowController.IsBlack // nobody could answer it
            || KrUIWindowController.IsRingOpen || CountsAsOpen && KrUIWindowController.Instance.AwaitsFreeHands(this));
        if (isOpen || isInTheWay || (KrAdministration.CurrentState & queueBlockStates) != 0 || !MayShow(dataQueue[0]))
            KrUIWindowController.Instance.AddPendingWindow(this);
        else ActivateWindow(dataQueue[0]);
    }

    private IEnumerator GoOn()
    {
        for (int i = 0; i < intermediateDelay; i++) yield return null;
        if (!KrUIWindowController.Instance.LetOthersGoFirst(this)) ShowNext();
    }

    private void ActivateWindow(T data)
    {
        if (windowCategory == KrUIWindowCategory.Disruptive) TakeScreen();
        if (data.soundOnOpen) KrSoundManager.PlayUISound(data.WindowOpenSound);
        isOpen = true;
        isClosing = false;
        keepsRecord = false;
        groupContent.SetActive(true);
        actionOnDeactivate = null;
        OpenWindow(data);
    }

    public override void Close(bool requeue)
    {
        if (!isOpen) return;
        // Of two wishes while it closes, the one that ends the record counts.
        keepsRecord = requeue && (keepsRecord || !isClosing);
        if (isClosing) return;
        isClosing = true;
        CloseWindow();
    }

    /// <summary>
    /// Closes the window with what the player has chosen; the action runs when it is gone. Whoever asked may have ended meanwhile, as a
    /// mission does that was given up.
    /// </summary>
    private protected void Answer(Action? action)
    {
        if (!isOpen || isClosing) return;
        actionOnDeactivate = action?.Target is EngineObject { IsDestroyed: true } ? null : action;
        Close(requeue: false);
    }

    /// <summary>The end of closing: the window is gone, the game goes on, and only then the record's action runs.</summary>
    protected void DeactivateWindow()
    {
        if (!isOpen) return;
        isOpen = false;
        isClosing = false;
        groupContent.SetActive(false);
        Action? action = keepsRecord ? null : actionOnDeactivate;
        if (!keepsRecord) dataQueue.RemoveAt(0);
        actionOnDeactivate = null;
        if (windowCategory == KrUIWindowCategory.Disruptive) GiveScreenBack();
        StartRoutine(GoOn());
        action?.Invoke();
    }

    public override void OnBackButton(KrInputManager.ButtonState state) => Close(requeue: false);

    /// <summary>Shows on the screen which button a key stands for.</summary>
    protected static void HighlightButton(KrUIButton button)
    {
        if (button.IsActiveAndEnabled && button.Interactable) button.Attention.StartAnimation(KrUIAnimation.State.Highlight, instant: true);
    }

    /// <summary>A key that stands for a button on the screen: it shows which, and acts when it is let go.</summary>
    private protected static void PressByKey(KrUIButton button, KrInputManager.ButtonState key, Action act)
    {
        if (key == KrInputManager.ButtonState.Pressed) return;
        HighlightButton(button);
        if (key == KrInputManager.ButtonState.Up) act();
    }

    private void TakeScreen()
    {
        below = KrUIManager.ActiveWindow;
        KrUIManager.ActiveWindow = this;
        KrUIWindowController.Instance.ShowShade(true);
        pausedGame = KrAdministration.SetGamePaused(true);
        FadeBehind(show: false);
        leftControl = null;
        if (!KrUIManager.ActiveMenu || !KrUIManager.ActiveMenu.CurrentScreen) return;
        KrUIScreen page = KrUIManager.ActiveMenu.CurrentScreen;
        SceneObject? selected = EventSystem.Current ? EventSystem.Current.Selected : null;
        if (selected && !selected.Transform.IsChildOf(page.Transform)) leftControl = selected.Get<Selectable>();
        page.DeactivateNavigation(); // keys must not walk on to the controls behind the window
    }

    private void GiveScreenBack()
    {
        if (pausedGame) KrAdministration.SetGamePaused(false);
        pausedGame = false;
        if (KrUIManager.ActiveWindow != this) return; // another window has taken over
        if (below is { } open && open && open != this && open.IsOpen)
        {
            KrUIManager.ActiveWindow = open;
            return;
        }
        KrUIWindowController.Instance.ShowShade(false);
        FadeBehind(show: true);
        KrUIManager.ActiveWindow = null;
        if (leftControl && leftControl.IsActiveAndEnabled && leftControl.IsInteractable && EventSystem.Current)
            EventSystem.Current.BeginAt(leftControl);
        else KrUIManager.ReactivateControllerNavigation();
    }

    /// <summary>Menu, HUD or garage, whichever lies behind the window.</summary>
    private static void FadeBehind(bool show)
    {
        if (KrAdministration.MenuActive || KrAdministration.StartMenuActive)
        {
            if (KrUIManager.ActiveMenu) KrUIManager.ActiveMenu.FadeMenu(show, instant: false);
        }
        else if (KrUIHUDController.HUDActive && !KrAdministration.CinematicActive && !KrUIWindowController.IsQuickSelectionActive())
            KrUIManager.Instance.hudController.FadeHUD(show, instant: false);
        else if (KrAdministration.VehicleHallActive) KrUIManager.Instance.vehicleHallController.FadeCanvas(show, instant: false);
    }
}
