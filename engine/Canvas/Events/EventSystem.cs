using System.Numerics;

namespace Kr.Engine;

public enum UsedDevice { Pointer, Keyboard, Gamepad }

/// <summary>
/// Brings pointers, keys and gamepad to the interface, and knows what is selected. Switched off, the interface hears nothing.
/// An input module on the same object decides which devices are read.
/// </summary>
public sealed class EventSystem : Component
{
    private static readonly List<EventSystem> active = [];

    private readonly List<InputModule> modules = [];
    private readonly UiEvent plainEvent = new();
    private InputModule? module;
    private SceneObject? selected, lastSelected;
    private bool isUnseen;

    // Before the frame hooks, so that they see what the player has just pressed.
    static EventSystem() => GameLoop.FrameBegins += ProcessCurrent;

    /// <summary>The one that is switched on, or null.</summary>
    [AliveOrNull] public static EventSystem? Current => active.Count > 0 ? active[^1] : null;

    /// <summary>What the player last used on the interface. A game with an input mode of its own may set it.</summary>
    public static UsedDevice Device
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            DeviceChanged.Invoke(value);
        }
    }

    /// <summary>A control has used this frame's press of Escape or B, for instance to close its list.</summary>
    public static bool CancelWasUsed { get; internal set; }

    public static Signal<UsedDevice> DeviceChanged { get; } = new();

    /// <summary>The selected control must stand out: the player walks from one to the next.</summary>
    public static bool ShowsFocus => Device != UsedDevice.Pointer;

    [AliveOrNull] public SceneObject? Selected => selected.OrNull();

    /// <summary>Selected when the module starts and nothing else is.</summary>
    public SceneObject? FirstSelected { get; set; }

    /// <summary>True while objects are told of a change of the selection; it cannot be changed meanwhile.</summary>
    public bool IsSelecting { get; private set; }

    /// <summary>Off: keys and gamepad neither move the selection nor press anything.</summary>
    public bool SendsNavigation { get; set; } = true;

    /// <summary>
    /// Selects where to begin when the player goes on with keys and what was selected last has gone. False when there is nothing.
    /// </summary>
    public Func<bool>? SelectStart { get; set; }

    /// <summary>A window that lies over everything: keys and gamepad lead to nothing outside it, and press nothing there.</summary>
    public SceneObject? Scope { get; set; }

    /// <summary>Pixels that a pointer must move before a press becomes a drag.</summary>
    public float DragThreshold { get; set; } = 10;

    /// <summary>Selects an object, or nothing. The old one is told first.</summary>
    public void Select(SceneObject? thing, UiEvent? e = null)
    {
        if (IsSelecting)
        {
            Log.Warning($"{thing} was not selected: the selection is just being changed.", thing);
            return;
        }
        isUnseen = false;
        if (thing == selected) return;
        IsSelecting = true;
        if (e is null) (e = plainEvent).Reset();
        SceneObject? old = selected;
        selected = thing;
        if (thing == null) lastSelected = old;
        Dispatch.Deselect(old, e);
        Dispatch.Select(thing, e);
        IsSelecting = false;
    }

    /// <summary>A click beside all controls leaves nothing selected: whoever goes on with keys begins where the selection was.</summary>
    internal bool SelectLast()
    {
        if (lastSelected == null || lastSelected.Get<Selectable>() is not { } control || !control.IsActiveAndEnabled
            || !control.IsInteractable || !IsInScope(control))
            return SelectStart is not null && SelectStart();
        Select(lastSelected);
        return true;
    }

    /// <summary>Selects where a page begins. Whoever uses the mouse doesn't see that, so the first press of a key only shows it.</summary>
    public void BeginAt(Selectable first)
    {
        first.Select();
        isUnseen = !ShowsFocus && Selected == first.Object;
    }

    /// <summary>True for the first press of a key on a page that began unseen.</summary>
    internal bool IsFirstSight(bool wasShown)
    {
        bool isFirst = isUnseen && !wasShown;
        isUnseen = false;
        return isFirst;
    }

    internal bool IsInScope(Selectable control) => IsInScope(control.Object);

    private bool IsInScope(SceneObject thing) => Scope == null || thing.Transform.IsChildOf(Scope.Transform);

    /// <summary>A pointer is over something of the interface.</summary>
    public bool IsPointerOver(int pointerId = PointerEvent.Mouse) =>
        module is PointerInputModule pointers && pointers.IsOverSomething(pointerId);

    /// <summary>Adds every object whose graphic lies under a screen point, the topmost first.</summary>
    public static void ObjectsAt(Vector2 screen, List<SceneObject> into)
    {
        for (int i = Canvas.Roots.Count - 1; i >= 0; i--) Find(Canvas.Roots[i], screen, into);
    }

    public static SceneObject? TopObjectAt(Vector2 screen)
    {
        SceneObject? top = null;
        for (int i = Canvas.Roots.Count - 1; i >= 0 && !top; i--) top = Find(Canvas.Roots[i], screen, null);
        return top;
    }

    private static SceneObject? Find(Canvas canvas, Vector2 screen, List<SceneObject>? all)
    {
        canvas.Items.Refresh(canvas);
        List<PaintItem> items = canvas.Items.Items;
        for (int i = items.Count - 1; i >= 0; i--)
        {
            Graphic graphic = items[i].Graphic;
            if (!graphic.IsPointerTarget || items[i].List is null || !IsAt(graphic, items[i].Clip, screen)) continue;
            if (all is null) return graphic.Object;
            all.Add(graphic.Object);
        }
        return null;
    }

    private static bool IsAt(Graphic graphic, Mask? mask, Vector2 screen)
    {
        Vector2 local = graphic.UiRect.FromScreen(screen);
        if (!graphic.UiRect.Local.Contains(local) || !graphic.IsHitAt(local)) return false;
        for (; mask; mask = mask.Above) if (!mask.UiRect.Contains(screen)) return false;
        return CanvasGroup.BlocksPointerAt(graphic.UiRect);
    }

    private static void ProcessCurrent()
    {
        if (Current) Current.Process();
    }

    private void Process()
    {
        modules.Clear();
        Object.GetAll(modules);
        foreach (InputModule m in modules) if (m.IsActiveAndEnabled) m.UpdateModule();
        if (selected != null && !IsInScope(selected)) Select(null);
        if (module != null && !module.IsActiveAndEnabled) Change(null);
        foreach (InputModule m in modules)
        {
            if (!m.IsModuleSupported() || !m.ShouldActivateModule()) continue;
            if (m != module) Change(m);
            break;
        }
        if (module && module.IsActiveAndEnabled) module.Process();
    }

    private void Change(InputModule? to)
    {
        if (module != null) module.DeactivateModule();
        module = to;
        if (to != null) to.ActivateModule();
    }

    protected internal override void OnEnable() => active.Add(this);

    protected internal override void OnDisable()
    {
        Change(null);
        active.Remove(this);
    }
}
