/*
 * Runs a text menu of nested commands driven by the gamepad. Create builds the sheet once and
 * announces it through InstanceSetCallback, after which the static AddElement accepts commands for
 * the first list. Pad events move activeElement, run the selected entry or go up a level, while
 * OnUpdate writes the visible lines anew. currentElements is the list on show: SetElements and
 * SetRoot replace it, and both reset activeElement and set isRoot to match.
 */
using Kr.UI;

namespace Kr;

/// <summary>
/// A menu of commands for the makers of the game, on a gamepad: hold the right stick down and press up on the D-pad. Whoever has commands
/// adds them when the menu is there.
/// </summary>
public sealed partial class KrConsoleDebugMenu : KrBehaviour
{
    public delegate void InstanceSet();

    private const string NotThere = "KrConsoleDebugMenu isn't initialized";
    private const string Help = "\n\nD-pad right: Execute & open subelements.\nD-pad left: Go up one level.";
    private const int VisibleElements = 22;

    /// <summary>Called once, when the menu comes into being.</summary>
    public static InstanceSet? InstanceSetCallback;

    private static readonly Color backgroundColor = new(0.047f, 0.067f, 0.086f);
    private static readonly Color activeElementColor = new(0.232f, 0.615f, 0.859f);
    private static readonly Color executeColor = new(0.941f, 0.722f, 0.137f);

    private readonly List<KrConsoleDebugMenuElement> elements = [];
    /// <summary>
    /// At the root this is the same list object as elements, so a command added there shows at the
    /// next update. Below the root it is a copy with the way back added, so later additions show
    /// only when the sublist is opened again.
    /// </summary>
    private List<KrConsoleDebugMenuElement> currentElements = [];
    private bool stickPressed;
    private int activeElement;
    private bool isRoot = true;
    private SceneObject sheet = null!;
    private Text list = null!;

    /// <summary>Null outside development builds.</summary>
    public static KrConsoleDebugMenu? Instance { get; private set; }

    /// <summary>The menu is shown.</summary>
    public bool Active => sheet.ActiveSelf;

    /// <summary>
    /// Null when the shown list is empty.
    /// </summary>
    internal KrConsoleDebugMenuElement? Selected => activeElement < currentElements.Count ? currentElements[activeElement] : null;

    public static void Create() =>
        KrUIRootElement.NewCanvas("Debug menu", KrUILayer.Debug).Add<KrConsoleDebugMenu>(static menu => menu.Build());

    /// <summary>Adds a command to the first list. Null while there is no menu.</summary>
    public static KrConsoleDebugMenuElement? AddElement(string name, Action<KrConsoleDebugMenuElement, object?>? action,
        bool closeDebugMenu)
    {
        // Callers that may come too early can wait for InstanceSetCallback and add their commands
        // there.
        if (!Instance)
        {
            Log.Info(NotThere);
            return null;
        }
        var element = new KrConsoleDebugMenuElement(name, null, action, closeDebugMenu);
        Instance.elements.Add(element);
        return element;
    }

    public static KrConsoleDebugMenuElement? AddElement(string name, bool closeDebugMenu) => AddElement(name, null, closeDebugMenu);

    private void Build()
    {
        // The first menu stays; a second one removes itself before it touches Instance or listens
        // to the pad.
        if (Instance)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        Object.KeepAcrossScenes = true;
        Kit kit = Kit.Pinned(Object, "Commands", new(0, 1), 640, 920);
        sheet = kit.Parent;
        kit.Plate(kit.Area, backgroundColor).IsPointerTarget = false;
        list = kit.Paragraph(kit.Area.Inset(24, 20), "", Lettering.Small, Palette.Text);
        sheet.SetActive(false);
        // Set before the callback below, which may already add commands to this list.
        currentElements = elements;
        Listen();
        InstanceSetCallback?.Invoke();
    }

    /// <summary>Its own command comes after those of all who waited for the menu.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        // A second menu that is on its way out must not add the command again.
        if (Instance != this) return;
        KrConsoleDebugMenuElement? log = AddElement("Toggle Debug Console", static (element, _) =>
        {
            KrDebugConsoleUI.ToggleDebugConsoleUI(includeStacktrace: true);
            ShowState(element);
        }, closeDebugMenu: false);
        // Sets the first status text; after that it is renewed each time the command is run.
        if (log is not null) ShowState(log);
    }

    private static void ShowState(KrConsoleDebugMenuElement log) =>
        log.statusMessage = KrDebugConsoleUI.IsEnabled ? "(Active)" : "(Inactive)";

    private void Listen()
    {
        KrInputManager pad = KrInputManager.Instance;
        // Without an input manager, neither the pad handlers nor the updates are registered.
        if (!pad) return;
        pad.OnButtonStickRight += state => stickPressed = state != KrInputManager.ButtonState.Up;
        pad.OnDpadYTrigger += OnDpadY;
        pad.OnDpadXTrigger += OnDpadX;
        pad.OnButtonA += state =>
        {
            if (Active && state == KrInputManager.ButtonState.Down) Selected?.Execute();
        };
        RegisterForUpdate(KrUIManager.Instance);
    }

    internal void OnDpadY(int value)
    {
        // With the stick held, up opens or closes the menu and doesn't move the selection.
        if (stickPressed && value > 0) Toggle();
        else if (Active && currentElements.Count > 0)
            activeElement = (activeElement - value + currentElements.Count) % currentElements.Count;
    }

    /// <summary>Right runs the command, left goes back.</summary>
    internal void OnDpadX(int value)
    {
        if (!Active || Selected is not { } selected) return;
        if (value > 0) selected.Execute();
        else if (value < 0 && !isRoot) GoUp(selected.parent);
    }

    /// <summary>
    /// Hiding keeps the list and the selection, so the menu opens again where it was left.
    /// </summary>
    internal void Toggle() => sheet.SetActive(!Active);

    /// <summary>Shows the commands below another one, and the way back.</summary>
    public static void SetElements(KrConsoleDebugMenuElement parent, List<KrConsoleDebugMenuElement> list)
    {
        if (!Instance)
        {
            Log.Info(NotThere);
            return;
        }
        Instance.currentElements = [.. list,
            new KrConsoleDebugMenuElement("←", parent, static (back, _) => GoUp(back.parent), closeDebugMenu: false)];
        // The old index belonged to another list and may lie beyond the end of this one.
        Instance.activeElement = 0;
        Instance.isRoot = false;
    }

    public static void SetRoot()
    {
        if (!Instance)
        {
            Log.Info(NotThere);
            return;
        }
        Instance.currentElements = Instance.elements;
        Instance.activeElement = 0;
        Instance.isRoot = true;
    }

    /// <summary>
    /// Takes the entry whose sublist is shown and opens the list that contains it. With B below A,
    /// leaving B's sublist shows A's; A has no parent, so leaving A's sublist shows the root.
    /// </summary>
    private static void GoUp(KrConsoleDebugMenuElement? from)
    {
        if (from?.parent is { } above) SetElements(above, above.elements);
        else SetRoot();
    }

    public override void OnUpdate()
    {
        if (!Active) return;
        // Keeps the selection near the middle of 22 lines, but stops at both ends. With 30 entries
        // and number 20 selected, 20 - 11 = 9 is cut to 8, so 8 to 29 show; with 22 or fewer it is
        // 0.
        int first = Math.Clamp(activeElement - VisibleElements / 2, 0, Math.Max(0, currentElements.Count - VisibleElements));
        list.Content = string.Join('\n', currentElements.Skip(first).Take(VisibleElements).Select(Describe)) + Help;
    }

    private string Describe(KrConsoleDebugMenuElement element)
    {
        // The flash goes before the selection colour, or a command just run, which is still
        // selected, would show no change.
        Color? color = element.IsFlashing ? executeColor : element == Selected ? activeElementColor : null;
        return color is { } shown ? KrUIHelper.GetColoredString(element.Label, shown) : element.Label;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // A second menu that destroyed itself must not clear the reference to the first.
        if (Instance == this) Instance = null;
    }
}
