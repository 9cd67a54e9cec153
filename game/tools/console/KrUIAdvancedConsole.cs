/*
 * Shows the entries of KrDebug as rows on a panel that is created at first use and kept in a
 * static field. Toggle makes the instance, Init lays out its controls and leaves it inactive, and
 * ToggleActive then switches it. Rows are built from the log on opening and destroyed on closing,
 * and the right stick is heard between the two.
 */
namespace Kr.UI;

/// <summary>The game's own log on a panel, from which it can be mailed to its makers.</summary>
public sealed class KrUIAdvancedConsole : KrBehaviour
{
    private const float LineHeight = 44, Gap = 12, ButtonWidth = 260;

    private static KrUIAdvancedConsole? instance;

    public ScrollView scrollRect = null!;

    private readonly List<SceneObject> rows = [];
    private Toggle measuring = null!;
    /// <summary>
    /// Set on opening and cleared by the next OnUpdate that finds the panel active, so the list
    /// jumps once and can be scrolled freely afterwards.
    /// </summary>
    private bool goesToEnd;

    /// <summary>Opens the panel or closes it.</summary>
    public static void Toggle()
    {
        if (!instance)
        {
            instance = KrUIRootElement.NewCanvas("Log", KrUILayer.Debug).Add<KrUIAdvancedConsole>();
            instance.Init();
        }
        // Init leaves the panel inactive, so this call opens it on first use as well.
        instance!.ToggleActive();
    }

    public override void Init()
    {
        Kit.Backdrop(Object).Color = Color.Black.WithAlpha(0.92f);
        Kit kit = Kit.On(Object);
        Area page = Kit.Page;
        // Each cut takes its strip off the area it is called on, so the order of these lines is
        // the layout: Close at the right edge, the mail button left of it, and the label in what
        // remains.
        Area buttons = page.CutTop(Kit.ButtonHeight, Gap);
        Button closeButton = kit.Button(buttons.CutRight(ButtonWidth, Gap), "Close", ToggleActive);
        if (KrBugReporter.HasAccount) kit.Button(buttons.CutRight(ButtonWidth, Gap), "Mail the log", SendLog);
        Area measured = buttons.CutLeft(ButtonWidth, Gap);
        measuring = kit.Switch(measured.X + Kit.ButtonHeight, measured.MiddleY, on: false, KrUIManager.Instance.ToggleUIDebugger);
        Kit.WordsOf(measuring, kit.Label(buttons, "Frame rate and memory", Lettering.Small, Palette.SoftText));
        scrollRect = kit.List(page, 0);
        RegisterForUpdate(KrAdministration.Instance);
        Object.SetActive(false);
        ToolWindow.Put(Object, closeButton, ToggleActive);
    }

    public void ToggleActive()
    {
        bool isOpening = !Object.ActiveSelf;
        Object.SetActive(isOpening);
        if (isOpening)
        {
            foreach (KrLogEntry entry in KrDebug.LogEntries) CreateNewLogEntry(entry);
            goesToEnd = true;
            // The switch is built as off, so the debugger's real state has to be copied in at each
            // opening.
            measuring.SetQuietly(KrUIPerformanceDebugger.active);
            // The closing branch must take this handler off again. Otherwise a hidden panel would
            // follow the stick, and the next opening would add a second handler and double the
            // speed.
            RegisterController();
            return;
        }
        foreach (SceneObject row in rows) row.Destroy();
        // Without this the next closing would destroy the same rows again.
        rows.Clear();
        UnregisterController();
    }

    /// <summary>The newest line is seen first, as soon as the rows have their places.</summary>
    public override void OnUpdate()
    {
        if (!goesToEnd || !Object.ActiveSelf) return;
        goesToEnd = false;
        // Rows are added in the order of the log, so the newest lies at the end of the list, at
        // position 0.
        scrollRect.VerticalPosition = 0;
    }

    public void CreateNewLogEntry(KrLogEntry entry)
    {
        Kit row = Kit.Row(scrollRect, LineHeight, "Entry");
        Area place = row.Area;
        Area icon = place.CutLeft(LineHeight, Gap);
        string picture = entry.logType == LogKind.Info ? "x50_Icons_Info" : "x132_Icons_Warning";
        Color color = entry.logType switch
        {
            LogKind.Info => Palette.SoftText,
            LogKind.Warning => Palette.Yellow,
            _ => Palette.Red,
        };
        row.Icon(picture, icon.MiddleX, icon.MiddleY, LineHeight * 0.6f, color);
        row.Label(place, entry.message.Split('\n', 2)[0], Lettering.Small, Palette.Text);
        rows.Add(row.Parent);
    }

    private void RegisterController() => KrInputManager.Instance.OnRightStick += Scroll;

    private void UnregisterController() => KrInputManager.Instance.OnRightStick -= Scroll;

    /// <summary>
    /// Unscaled frame time keeps the speed independent of the frame rate and of a slowed game
    /// clock: a stick held at 0.5 moves the position by 0.5 in a second.
    /// </summary>
    private void Scroll(Vector2 stick) => scrollRect.VerticalPosition += stick.Y * Clock.UnscaledDelta;

    private static void SendLog() => KrBugReporter.SendMail("Log File", KrDeviceSpecs.GetString(withColor: true), useSSL: true,
        callback: null, [new MailAttachment("log.txt", "text/plain", KrDebug.GetLogEntrys())]);
}
