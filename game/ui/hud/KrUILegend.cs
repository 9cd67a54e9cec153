/*
 * Builds and fills the bar of button hints that is seen only while the legend is enabled and the
 * gamepad is the device in use. Create builds the hidden bar, Init subscribes to language and
 * device changes, and EnableLegend or DisableLegend sets the wish that OnDeviceChanged combines
 * with the device. The AddEntry overloads all end in Add, which takes a label from the pool or
 * makes one, writes icons and words into it and keeps a record of it. From these records
 * ChangeSkin rewrites the entries when the language or the skin changes. Init must come before the
 * first entry if A and B are to be switched.
 */
using Kr.Localization;
using static Kr.UI.KrMenuControllerButtons;

namespace Kr.UI;

/// <summary>A bar at the lower edge that tells what the gamepad's buttons do here. Nobody else sees it.</summary>
public partial class KrUILegend : KrUIRootElement
{
    /// <summary>What stands between two buttons: either, both together, or one of them.</summary>
    public enum Seperator { KOMMA = 0, PLUS = 1, SLASH = 2 }

    /// <summary>
    /// The buttons are stored as CheckButton returned them, so Write must not switch them again: A
    /// would turn into B and back into A. Text is kept so that the words can be translated anew; it
    /// is Undefined for fixed words, which then live only in the label.
    /// </summary>
    private sealed record LegendEntry(KrMenuControllerButtons Button, KrMenuControllerButtons? SecondButton, Seperator Seperator,
        KrText Text, KrUIText Label);

    private static readonly (KrMenuControllerButtons Button, KrText Text)[] defaultEntries =
        [(LeftStick, KrText.UILegend_Navigate), (A, KrText.UILegend_Confirm), (B, KrText.UILegend_Back), (Y, KrText.UILegend_Help)];

    private readonly List<LegendEntry> entries = [];
    /// <summary>
    /// Labels taken out by ClearLegend wait here, hidden but still children of the row, until Add
    /// uses them again.
    /// </summary>
    private readonly Stack<KrUIText> entryPool = new();

    private SceneObject row = null!;
    private Image plate = null!;
    private bool isDarkSkin, isInitialized, confirmSwitched;

    public static KrUILegend Create() => NewCanvas("Legend", KrUILayer.Legend).Add<KrUILegend>(static legend => legend.Build());

    private void Build()
    {
        plate = Object.AddChild<Image>("Bar");
        plate.Color = Palette.DarkGlass;
        plate.Corner = Kit.Corner;
        plate.IsPointerTarget = false;
        plate.UiRect.Pin(new(1, 0), new(1, 0), new(-40, 40), new(0, 56));
        plate.Object.Add<HorizontalLayout>(l =>
        {
            l.Spacing = 40;
            l.Padding = new Padding(24, 24, 8, 8);
            l.Alignment = new(1, 0.5f);
        });
        // The bar grows with its entries in width only; its height stays as pinned above.
        plate.Object.Add<FitToContent>(f =>
        {
            f.Width = true;
            f.Height = false;
        });
        // The row is the bar's own object, so hiding it hides the plate together with all labels.
        row = plate.Object;
        row.SetActive(false);
    }

    public override void Init() => Init(switchConfirmABack: false);

    /// <summary>On some gamepads, A and B have changed places.</summary>
    public void Init(bool switchConfirmABack)
    {
        // Only the first call counts. A second one would subscribe the handlers twice, and its
        // switchConfirmABack is ignored, even if it differs.
        if (isInitialized) return;
        confirmSwitched = switchConfirmABack;
        isInitialized = true;
        KrEvents.LanguageChanged += OnLanguageChanged;
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
    }

    protected override void OnDestroy()
    {
        // Both events outlive this element, so its handlers must be taken off before it goes;
        // otherwise they would still be called on a destroyed bar.
        KrEvents.LanguageChanged -= OnLanguageChanged;
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
        base.OnDestroy();
    }

    public bool IsActive { get; private set; }

    public void EnableLegend(bool useDarkSkin)
    {
        SetDarkSkin(useDarkSkin);
        IsActive = true;
        // The event tells only of changes, so the device in use now is applied by hand; otherwise
        // the bar would stay hidden until the player changed devices.
        OnDeviceChanged(EventSystem.Device);
    }

    public void DisableLegend()
    {
        IsActive = false;
        row.SetActive(false);
    }

    private void OnDeviceChanged(UsedDevice device) => row.SetActive(IsActive && device == UsedDevice.Gamepad);

    private void OnLanguageChanged(KrLanguageChangedArgs args) => ChangeSkin();

    /// <summary>Dark letters, for a light ground.</summary>
    public void SetDarkSkin(bool dark)
    {
        if (isDarkSkin == dark) return;
        isDarkSkin = dark;
        ChangeSkin();
    }

    public void ClearLegend()
    {
        // Pushed from last to first, the first entry's label ends on top of the stack. The next
        // filling thus gets the labels back in their former order.
        for (int i = entries.Count - 1; i >= 0; i--)
        {
            entries[i].Label.Object.SetActive(false);
            entryPool.Push(entries[i].Label);
        }
        entries.Clear();
    }

    [Unused]
    public void ResetToDefaultEntries()
    {
        ClearLegend();
        Init();
        foreach (var (button, text) in defaultEntries) AddEntry(button, text);
    }

    public void AddEntry(KrMenuControllerButtons button, KrText text) => Add(button, null, default, text, text.Translate());

    public void AddEntry(KrMenuControllerButtons button, KrMenuControllerButtons secondButton, Seperator seperator, KrText text) =>
        Add(button, secondButton, seperator, text, text.Translate());

    /// <summary>With words that stay the same in all languages.</summary>
    public void AddEntry(KrMenuControllerButtons button, string text) => Add(button, null, default, KrText.Undefined, text);

    public void AddEntry(KrMenuControllerButtons button, KrMenuControllerButtons secondButton, Seperator seperator, string text) =>
        Add(button, secondButton, seperator, KrText.Undefined, text);

    /// <summary>
    /// The words come in already translated or fixed; text is stored beside them only for later
    /// rewriting. Without a second button the separator is left at its default and Write doesn't
    /// show it.
    /// </summary>
    private void Add(KrMenuControllerButtons button, KrMenuControllerButtons? second, Seperator seperator, KrText text, string words)
    {
        KrUIText label = entryPool.TryPop(out KrUIText? idle) ? idle : MakeLabel();
        var entry = new LegendEntry(CheckButton(button), second is { } other ? CheckButton(other) : null, seperator, text, label);
        Write(entry, words);
        label.Object.SetActive(true);
        // A label from the pool still has its old place among the row's children, so it is moved
        // to the end to stand in the order of adding.
        label.Transform.SetAsLast();
        entries.Add(entry);
    }

    private KrUIText MakeLabel()
    {
        KrUIText label = row.AddChild<KrUIText>("Entry");
        Lettering.Small.ApplyTo(label);
        label.Wraps = false;
        label.IsPointerTarget = false;
        return label;
    }

    /// <summary>
    /// With the switch on, a caller that asks for A gets the picture of B and the other way round;
    /// other buttons stay as they are.
    /// </summary>
    private KrMenuControllerButtons CheckButton(KrMenuControllerButtons button) =>
        !confirmSwitched ? button : button switch { A => B, B => A, _ => button };

    private void ChangeSkin()
    {
        plate.Color = isDarkSkin ? Palette.Text.WithAlpha(0.85f) : Palette.DarkGlass;
        foreach (LegendEntry entry in entries)
        {
            // The record holds no words for a fixed text, so only the colour is changed and the
            // label keeps its content. Translating Undefined here would overwrite it.
            if (entry.Text == KrText.Undefined) entry.Label.Color = InkColor;
            else Write(entry, entry.Text.Translate());
        }
    }

    private Color InkColor => isDarkSkin ? Color.Black : Color.White;

    private void Write(LegendEntry entry, string words)
    {
        // A, B and SLASH give the picture of A, " / ", the picture of B, a space and the words.
        // Any value other than KOMMA and PLUS is written as a slash.
        string between = entry.Seperator switch { Seperator.KOMMA => " , ", Seperator.PLUS => " + ", _ => " / " };
        string second = entry.SecondButton is { } button ? between + GetButtonIcon(button) : "";
        entry.Label.Color = InkColor;
        entry.Label.Content = $"{GetButtonIcon(entry.Button)}{second} {words}";
    }

    /// <summary>The tag of a button's picture within a text.</summary>
    public static string GetButtonIcon(KrMenuControllerButtons button) =>
        $"<sprite={KrUIText.GetSpriteAtlas()} name=\"{GamepadIcons.NameOf(button)}\"/>";
}
