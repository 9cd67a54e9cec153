/*
 * Shows one of two groups, a colour or an error, on a single panel. Show reveals the wanted group
 * and stops a hide still pending from before. A colour then hides by a timer, while an error
 * pauses the game and waits for button A. Both ways end in AutoHide and Hide, which also detaches
 * the button and lets the game go on.
 */
using System.Collections;
using static Kr.KrInputManager;
using static Kr.UI.KrUIControllerFocus;

namespace Kr.UI;

/// <summary>A small panel for developers: shows the focus colour for two seconds, or an error that halts the game until A.</summary>
public sealed class KrUIDebugInfo : KrUIRootElement
{
    private const float ColorSeconds = 2;

    public CanvasGroup cgroup = null!;
    public SceneObject colorInfo = null!, errorInfo = null!;
    public KrUIText colorID = null!, colorInfoText = null!, errorText = null!;
    public Image colorImage = null!, errorIcon = null!;

    /// <summary>
    /// The pending hide. Show stops it, or the timer of an earlier colour would close what was
    /// shown after it.
    /// </summary>
    private Routine? hiding;
    /// <summary>
    /// Remembers that SetGamePaused returned true for this panel, so that Hide ends no pause the
    /// panel did not bring about.
    /// </summary>
    private bool pausedGame;

    public bool isHiding { get; private set; }

    public static KrUIDebugInfo Create() => NewCanvas("Debug info", KrUILayer.Debug).Add<KrUIDebugInfo>(static info => info.Build());

    private void Build()
    {
        Kit kit = Kit.Pinned(Object, "Panel", new(1, 0), 620, 220);
        cgroup = kit.Fader;
        Area place = kit.Area;
        kit.Plate(place, Palette.DarkGlass).IsPointerTarget = false;
        Area inside = place.Inset(24, 20);
        Kit colors = kit.Group(place, "Colour"), errors = kit.Group(place, "Error");
        colorInfo = colors.Parent;
        errorInfo = errors.Parent;
        // The left strip serves both groups: the colour plate takes its top 90, the colour's
        // number goes below, and the error icon is centred on its width.
        Area sample = inside.CutLeft(120, 24);
        colorImage = colors.Plate(sample.CutTop(90, 8), Color.White);
        colorID = colors.Label<KrUIText>(sample, "", Lettering.Strong, Palette.Text, TextAlign.Center);
        colorInfoText = colors.Paragraph<KrUIText>(inside, "", Lettering.Small, Palette.Text);
        errorIcon = errors.Icon("x132_Icons_Warning", sample.MiddleX, place.MiddleY, 100, Palette.Red);
        errorText = errors.Paragraph<KrUIText>(inside, "", Lettering.Small, Palette.Text);
        HideParts();
    }

    /// <summary>
    /// Touches the panel alone, neither the input nor the pause. That is why Build can use it to
    /// set the starting state, and Hide adds the rest.
    /// </summary>
    private void HideParts()
    {
        cgroup.Alpha = 0;
        isHiding = false;
        colorInfo.SetActive(false);
        errorInfo.SetActive(false);
    }

    private void Show(SceneObject part)
    {
        hiding?.Stop();
        hiding = null;
        cgroup.Alpha = 1;
        colorInfo.SetActive(part == colorInfo);
        errorInfo.SetActive(part == errorInfo);
    }

    public void ShowColorInfo()
    {
        Show(colorInfo);
        SetColorInfo();
        // Show has already stopped the former timer, so a colour chosen 1.5 seconds after another
        // still stays for its full two seconds.
        hiding = StartRoutine(AutoHide(ColorSeconds));
    }

    public void SetColorInfo()
    {
        // Pads the number to two digits: 3 becomes #03.
        colorID.Content = $"#{FocusColorData.CurrentPointer:00}";
        colorImage.Color = FocusColorData.Color;
        colorInfoText.Content = $"Color Info: \n({FormatColor(FocusColorData.Color)})\n{FocusColorData.CurrentColorToHex()}";
    }

    public static string FormatColor(Color color) =>
        $"{FormatColorValue(color.R)}|{FormatColorValue(color.G)}|{FormatColorValue(color.B)}|{FormatColorValue(color.A)}";

    /// <summary>
    /// Cuts off the fraction instead of rounding: 0.5 gives 127.5 and is shown as 127.
    /// </summary>
    public static string FormatColorValue(float value) => ((int)(value * 255)).ToString(System.Globalization.CultureInfo.InvariantCulture);

    [Unused]
    public void ShowErrorInfo(string text)
    {
        Show(errorInfo);
        SetErrorInfo(text);
        // The |= keeps an earlier true when a second error arrives while the game is already
        // paused; a plain assignment could lose it and leave the game halted.
        pausedGame |= KrAdministration.SetGamePaused(true);
        // Removing before adding leaves one handler, however often errors are shown in a row.
        KrInputManager.Instance.OnButtonA -= OnButtonConfirm;
        KrInputManager.Instance.OnButtonA += OnButtonConfirm;
    }

    public void SetErrorInfo(string text)
    {
        errorText.Content = text;
        errorIcon.Color = KrUIHelper.COLOR_RED;
    }

    public void OnButtonConfirm(ButtonState state)
    {
        // Answers the release of the button. Even with 0 seconds the routine yields once before it
        // hides the panel.
        if (state == ButtonState.Up) hiding = StartRoutine(AutoHide(0));
    }

    public IEnumerator AutoHide(float seconds)
    {
        isHiding = true;
        yield return Wait.RealSeconds(seconds);
        Hide();
    }

    /// <summary>
    /// Serves both groups. For a colour shown alone there is no handler to remove, which C#
    /// ignores, and pausedGame is false.
    /// </summary>
    public void Hide()
    {
        HideParts();
        KrInputManager.Instance.OnButtonA -= OnButtonConfirm;
        if (pausedGame) KrAdministration.SetGamePaused(false);
        pausedGame = false;
    }
}
