using Kr.Sound;

namespace Kr.UI;

/// <summary>A ring of buttons around an object of the world. The game stands still while it is open.</summary>
public partial class KrUIContextMenu : KrBehaviour
{
    /// <summary>The places of the buttons, clockwise from the top, and the kinds of things that have a menu.</summary>
    [Flags]
    public enum ContextMenuParam
    {
        Item00 = 1,
        Item01 = 2,
        Item02 = 4,
        Item03 = 8,
        Item04 = 16,
        Item05 = 32,
        Item06 = 64,
        Item07 = 128,
        Machine = 256,
        Location = 512,
        Cargo = 1024,
        CraneArea = 2048,
        DisableOtherItems = 4096,
        Collectible = 8192,
    }

    /// <summary>What a lesson or mission makes of an entry.</summary>
    public enum ContextMenuState { Enabled = 0, Disabled = 1, Highlighted = 2 }

    public enum State { Closed = 0, Open = 1, Transition = 2, Setup = 3 }

    private readonly List<IKrContextMenuItemValidator> contextMenuValidators = [];
    private IKrContextMenu? currentContextMenuProvider;
    private State targetState;
    private bool pausedGame;

    public State CurrentState { get; private set; }

    public bool IsOpen => CurrentState == State.Open;

    /// <summary>True when the menu is closed or closing.</summary>
    public bool IsClosed => ComingState == State.Closed;

    internal bool IsBeingSetUp => ComingState == State.Setup;

    private State ComingState => CurrentState == State.Transition ? targetState : CurrentState;

    /// <summary>Gets ready at a point of the window layer, while the player still holds the press.</summary>
    public void SetupMenu(float x, float y, bool showLoadingAnimation)
    {
        PlaceAt(new(x, y), isUnderPointer: showLoadingAnimation);
        StartTransition(State.Setup);
        FadeHUD(visible: false);
    }

    public void OpenMenu(IKrContextMenu provider)
    {
        pausedGame |= KrAdministration.SetGamePaused(true);
        currentContextMenuProvider = provider;
        SetContextMenuButtons(provider.GetContextItems());
        StartTransition(State.Open);
        KrSoundManager.PlayUISound(KrUISoundId.CONTEXT_MENU);
    }

    public void CloseMenu()
    {
        if (pausedGame) KrAdministration.SetGamePaused(false);
        pausedGame = false;
        if (IsClosed) return;
        SetInfoActive(false);
        StartTransition(State.Closed);
        FadeHUD(visible: true);
        if (KrInputManager.Instance) KrInputManager.Instance.OnRingClosed();
        if (KrUIManager.LegendPanel) KrUIManager.LegendPanel.DisableLegend();
        if (!KrUIWindowController.Instance) return;
        KrUIWindowController.Instance.overlayWindow.MakeWay(isRingOpen: false);
        KrUIWindowController.Instance.messageWindow.Place();
        KrUIWindowController.Instance.RestartPendingWindows();
    }

    public void CancelSetup() => CloseMenu();

    private static void FadeHUD(bool visible)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.FadeHUD(visible, instant: false);
    }

    private void StartTransition(State newState)
    {
        CurrentState = State.Transition;
        targetState = newState;
        if (newState == State.Open)
        {
            ring.SetActive(true);
            ringGroup.Interactable = true;
            progress.Object.SetActive(false);
        }
        KrUIAnimation.State look = newState switch
        {
            State.Open => KrUIAnimation.State.Highlight, State.Setup => KrUIAnimation.State.Default, _ => KrUIAnimation.State.Disabled,
        };
        if (animationControl.CurrentState == look) StopTransition();
        else animationControl.StartAnimation(look, StopTransition, instant: false);
    }

    private void StopTransition()
    {
        CurrentState = targetState;
        ringGroup.Interactable = IsOpen;
        if (IsOpen)
        {
            SetInfoActive(true);
            KrUIContextMenuButton? chosen = Array.Find(contextMenuButtons, static button => button.IsChosen);
            if (chosen) chosen.EnableTooltip(true); // the mouse rests there already
        }
        if (CurrentState != State.Closed) return;
        ring.SetActive(false); // only now: what was just let go still has to be told
        ClearContextMenuButtons();
        currentContextMenuProvider = null;
    }

    public void SetContextMenuButtons(List<KrUIContextMenuItem> items)
    {
        ClearContextMenuButtons();
        foreach (KrUIContextMenuItem item in items) contextMenuButtons[item.itemIndex].Setup(item);
    }

    public void ClearContextMenuButtons()
    {
        foreach (KrUIContextMenuButton button in contextMenuButtons) button.Clear();
    }

    /// <summary>Lets a lesson or mission decide which entries can be used.</summary>
    public void RequestEvent(IKrContextMenuItemValidator validator) => contextMenuValidators.AddIfNotContained(validator);

    public void ClearEvent(IKrContextMenuItemValidator validator) => contextMenuValidators.Remove(validator);

    public ContextMenuState CheckContextMenuItemState(KrUIContextMenuItem item)
    {
        foreach (IKrContextMenuItemValidator validator in contextMenuValidators)
            if (validator.CheckContextMenuItemState(item) is not ContextMenuState.Enabled and var state) return state;
        return ContextMenuState.Enabled;
    }

    public void ExecuteContextMenuItem(KrUIContextMenuItem item)
    {
        foreach (IKrContextMenuItemValidator validator in contextMenuValidators.ToArray()) validator.ExecuteContextMenuItem(item);
    }

    [Unused]
    public void FireEvent(ContextMenuFunction function)
    {
        if (currentContextMenuProvider.IsAlive()) currentContextMenuProvider.FireEvent(function);
    }

    /// <summary>Chooses one button with the gamepad, and no other.</summary>
    public void SetButtonSelected(ContextMenuParam itemIndex)
    {
        foreach (KrUIContextMenuButton button in contextMenuButtons) if (button.ButtonIndex != itemIndex) button.SetSelected(false);
        foreach (KrUIContextMenuButton button in contextMenuButtons) if (button.ButtonIndex == itemIndex) button.SetSelected(true);
    }

    public void DeselectAllButtons()
    {
        foreach (KrUIContextMenuButton button in contextMenuButtons) button.SetSelected(false);
    }

    public bool HasEntry(ContextMenuParam itemIndex) =>
        Array.Exists(contextMenuButtons, button => button.ButtonIndex == itemIndex && button.HasEntry);

    /// <summary>The entry that lights up: by keys, or because the mouse rests on it.</summary>
    public ContextMenuParam? Chosen => Find(static button => button.IsChosen);

    /// <summary>The entry that a lesson or hint asks for.</summary>
    public ContextMenuParam? Wanted => Find(static button => button.IsWanted);

    private ContextMenuParam? Find(Predicate<KrUIContextMenuButton> isMeant) =>
        Array.Find(contextMenuButtons, isMeant) is var found && found ? found.ButtonIndex : null;

    public bool AnySelected() => Array.Exists(contextMenuButtons, static button => button.IsSelectedViaController);

    /// <summary>Does what the chosen button offers.</summary>
    public void ExecuteSelected()
    {
        if (!IsOpen) return;
        foreach (KrUIContextMenuButton button in contextMenuButtons) if (button.ExecuteEventIfSelected()) return;
    }
}
