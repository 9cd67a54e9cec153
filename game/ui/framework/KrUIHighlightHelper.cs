/*
 * Moves a button out of its own parent into a room above a full-size shade, and remembers parent,
 * sibling place and gesture so that all can be undone. Create builds the shade once, inactive,
 * under its home. EnableHighlight then hangs it last on the button's root canvas and pauses the
 * game. The listener it puts on the button, PressHighlighted and outside callers all end in
 * DisableHighlightButton, which restores the button before the shade goes home.
 */
namespace Kr.UI;

/// <summary>Lifts one button above a darkened screen and waits until the player presses it.</summary>
public sealed class KrUIHighlightHelper : KrBehaviour
{
    private UiRect initialParent = null!, elementParent = null!;
    private UiRect? storedParent;
    private int storedPlace;
    private KrUIButton? storedButton;
    private UIEvents storedGesture;
    private bool enabledPause;

    public static KrUIHighlightHelper Instance { get; private set; } = null!;

    /// <summary>The button that the player has to press now.</summary>
    [AliveOrNull] public KrUIButton? HighlightedButton => storedButton.OrNull();

    public static KrUIHighlightHelper Create(SceneObject home)
    {
        Image shade = home.AddChild<Image>("Highlight");
        shade.Color = Palette.Dimmed;
        SceneObject room = shade.Object.AddChild("Element");
        room.UiRect.Stretch();
        Instance = shade.Object.Add<KrUIHighlightHelper>(h =>
        {
            h.initialParent = home.UiRect;
            h.elementParent = room.UiRect;
        });
        Instance.SetActive(false);
        return Instance;
    }

    public void SetActive(bool active) => Object.SetActive(active);

    /// <summary>Darkens everything on a canvas.</summary>
    private void EnableHighlight(UiRect root)
    {
        SetActive(true);
        Transform.SetParent(root, keepWorld: false);
        Transform.SetAsLast();
        Object.UiRect.Stretch();
        // Once true, this stays true until DisableHighlight, which resumes the game only if a call
        // here returned true.
        enabledPause |= KrAdministration.SetGamePaused(true);
    }

    /// <summary>
    /// A button still held is put back first, since there is only one set of stored fields. Without
    /// a root canvas nothing is lifted or paused.
    /// </summary>
    public void EnableHighlight(KrUIButton button, UIEvents buttonEvent)
    {
        if (storedButton) DisableHighlightButton();
        Canvas? root = button.UiRect.RootCanvas;
        if (root == null) return;
        EnableHighlight(root.UiRect);
        storedButton = button;
        // Parent and place must be read before SetParent below changes both.
        storedParent = button.UiRect.ParentRect;
        storedPlace = button.Transform.SiblingIndex;
        storedGesture = buttonEvent;
        button.Transform.SetParent(elementParent, keepWorld: true);
        button.Attention.StartPingPong();
        button.ReplaceListeners(buttonEvent, DisableHighlightButton);
    }

    /// <summary>Does what the player is asked to do with the button.</summary>
    internal void PressHighlighted()
    {
        if (storedButton is not { } button || !button) return;
        // Button and gesture are kept in locals because the next call empties storedButton and
        // restores the listeners with None; only then is the gesture passed on.
        UIEvents gesture = storedGesture;
        DisableHighlightButton();
        button.RestoreListeners(gesture);
    }

    public void DisableHighlight()
    {
        Transform.SetParent(initialParent, keepWorld: false);
        SetActive(false);
        if (enabledPause) KrAdministration.SetGamePaused(false);
        enabledPause = false;
    }

    /// <summary>Puts the button back where it was, among its neighbours.</summary>
    public void DisableHighlightButton()
    {
        // If the button has been destroyed meanwhile, only the shade and the pause are undone.
        if (storedButton)
        {
            storedButton.Transform.SetParent(storedParent, keepWorld: true);
            // The place counts among the old parent's children, so it is set after the return
            // there: a button taken from place 2 gets 2 again.
            storedButton.Transform.SiblingIndex = storedPlace;
            storedButton.RestoreListeners(UIEvents.None);
            storedButton.Attention.StopPingPong();
        }
        storedButton = null;
        DisableHighlight();
    }

    public void DisableHighlightButton(KrUIButton button)
    {
        if (storedButton == button && button) DisableHighlightButton();
        else Log.Warning("Can't disable highlighting, incorrect button given!", button);
    }
}
