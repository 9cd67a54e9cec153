using System.Collections;

namespace Kr.UI;

public enum KrUIWindowType
{
    None = 0,
    Dialogue = 1,
    Message = 2,
    Confirm = 3,
    MissionEnding = 4,
    Overlay = 5,
    FadeToBlack = 6,
    Achievement = 8,
    Accomplishment = 9,
    LevelUp = 10,
    InputConfirm = 11,
}

/// <summary>Disruptive windows take the screen and pause the game; concurrent ones only show themselves.</summary>
public enum KrUIWindowCategory { None = 0, Disruptive = 1, Concurrent = 2 }

/// <summary>A window that pops up over the game. Keys and gamepad reach the disruptive one that was opened last.</summary>
public abstract class KrUIWindow : KrBehaviour
{
    public KrUIWindowType windowType;
    public KrUIWindowCategory windowCategory = KrUIWindowCategory.Disruptive;

    /// <summary>The object that holds everything visible of the window.</summary>
    public SceneObject groupContent = null!;

    /// <summary>Fades the content in and out.</summary>
    public KrUIAnimationControl aniControl = null!;

    /// <summary>The window does not open while any of these holds.</summary>
    public KrAdministration.State queueBlockStates = KrAdministration.State.Loading | KrAdministration.State.Window
        | KrAdministration.State.Cinematic;

    /// <summary>The window is showing something.</summary>
    public abstract bool IsOpen { get; }

    /// <summary>The game waits for it before it goes on to something else. Messages, overlays and fades don't count.</summary>
    public virtual bool CountsAsOpen => true;

    /// <summary>Called once, when the window is created: makes what will be seen of it.</summary>
    internal abstract void Build();

    /// <summary>Called once by the controller, when all windows are there.</summary>
    public virtual void InitWindow()
    {
        aniControl.Init();
        aniControl.StartAnimation(KrUIAnimation.State.Disabled, instant: true);
    }

    /// <summary>When the next record was queued: lower numbers came first.</summary>
    public virtual int NextTicket => int.MaxValue;

    /// <summary>What waits in other windows is not shown before this one has closed.</summary>
    public virtual bool HoldsUpOthers => true;

    /// <summary>Tries to show what waits.</summary>
    public virtual IEnumerator StartQueue() { yield break; }

    /// <summary>Closes the window if it is open. With <paramref name="requeue"/> the same record is shown again later.</summary>
    public virtual void Close(bool requeue) { }

    [Unused] public virtual void ClearQueue() { }

    /// <summary>Closes what is shown and forgets what waits.</summary>
    public virtual void ResetWindow() { }

    /// <summary>Selects the first control, when a click beside all of them has left none selected. False when there is none.</summary>
    internal bool SelectStart()
    {
        foreach (Selectable control in groupContent.GetAllInChildren<Selectable>())
        {
            if (!control.IsReachedByKeys) continue;
            control.Select();
            return true;
        }
        return false;
    }

    public virtual void OnBackButton(KrInputManager.ButtonState state) { }

    public virtual void OnControllerBackButton(KrInputManager.ButtonState state) => OnBackButton(state);

    public virtual void OnAndroidBackButton() => OnBackButton(KrInputManager.ButtonState.Up);

    public virtual void OnControllerConfirmButton(KrInputManager.ButtonState state) { }

    public virtual void OnControllerRightStick(Vector2 value) { }

    public virtual void OnControllerFilterButton(KrInputManager.ButtonState state) { }

    public virtual void OnControllerHelpButton(KrInputManager.ButtonState state) { }

    public virtual void OnControllerBumperRight(KrInputManager.ButtonState state) { }

    public virtual void InputModeChanged(bool useController) { }

    /// <summary>An object for the content, which fades as a whole. <paramref name="sheet"/> also grows a little as it appears.</summary>
    private protected void FadeContent(float seconds, UiRect? sheet = null)
    {
        CanvasGroup group = groupContent.GetOrAdd<CanvasGroup>();
        aniControl = Object.Add<KrUIAnimationControl>(c =>
        {
            c.duration = seconds;
            c.canvasAnimations = [new KrUIAnimationCanvasGroup { cGroup = group }];
            if (sheet is not null)
                c.transformAnimations = [new KrUIAnimationTransform { transform = sheet, animateScale = true, disabledScale = new(0.96f) }];
        });
    }

    private protected SceneObject AddContent()
    {
        groupContent = Object.AddChild("Content");
        groupContent.UiRect.Stretch();
        groupContent.SetActive(false);
        return groupContent;
    }
}
