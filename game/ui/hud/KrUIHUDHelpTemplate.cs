/*
 * Builds and fills one help line that can show itself for the gamepad or for the keyboard. Build
 * creates the parts for both devices once; Setup gives them a meaning and may be called again on
 * the same line; ShowFor then decides which parts are seen. Say replaces the plain text by a
 * function, until the next Setup. UpdateText writes the description from whichever applies, and is
 * called again after a change of language.
 */
using Kr.Localization;
using static Kr.UI.KrUIHUDHelpController;

namespace Kr.UI;

/// <summary>One or two gamepad buttons, or the key that does the same, and what they do.</summary>
public sealed class KrUIHUDHelpTemplate : KrBehaviour
{
    /// <summary>
    /// An icon of 40 with padding of 4 above and below makes 48. Height does not set the row's
    /// size, it just rounds its corners, so these numbers have to change together.
    /// </summary>
    private const float Height = 48, IconSize = 40;

    public Image imageOne = null!, imageOneFiller = null!, imageTwo = null!;
    public KrUIText textPlus = null!, textDescription = null!;
    public Color defaultTextColor = Palette.Text;

    private KrText text;
    private KeyCap cap = null!;
    /// <summary>
    /// Remembered from Setup, because ShowFor runs again on each change of device without being
    /// told the buttons.
    /// </summary>
    private bool hasSecond;
    /// <summary>
    /// Takes precedence over text while it is not null.
    /// </summary>
    private Func<string>? words;

    /// <summary>The line shows the progress of a long press.</summary>
    public bool UpdateFiller { get; set; }

    public HelpType Type { get; private set; }

    internal static KrUIHUDHelpTemplate Build(SceneObject parent)
    {
        HorizontalLayout row = Row(parent, "Help");
        // Row makes its plate ignore the pointer; this line can be pressed, so that is turned
        // round.
        row.Object.Get<Image>()!.IsPointerTarget = true;
        return row.Object.Add<KrUIHUDHelpTemplate>(t =>
        {
            // The key is read at the moment of use. The cap does not exist yet at this step, and
            // Setup may give it another key later.
            PressesKeys.Of(row.Object, () => t.cap.Key);
            // Parts stand in the order in which they are added: button, plus, second button, key,
            // description.
            t.imageOne = AddIcon(row.Object);
            // A child of the first icon, so it disappears with it when the keyboard is used.
            t.imageOneFiller = t.imageOne.Object.AddChild<Image>("Progress");
            t.imageOneFiller.UiRect.Stretch(-4, -4, -4, -4);
            t.imageOneFiller.Color = Palette.Yellow;
            t.imageOneFiller.Outline = 5;
            t.imageOneFiller.Corner = 24;
            t.imageOneFiller.IsPointerTarget = false;
            t.imageOneFiller.Kind = ImageKind.Filled;
            t.imageOneFiller.FillMethod = FillMethod.Radial360;
            t.imageOneFiller.FillOrigin = FillOrigin.Top;
            t.textPlus = Line(row.Object, "+");
            t.imageTwo = AddIcon(row.Object);
            t.cap = KeyCap.InRow(row.Object, KrInputManager.KeyPlaceMenu);
            t.textDescription = Line(row.Object, "");
        });
    }

    /// <summary>An empty line on a round plate.</summary>
    internal static HorizontalLayout Row(SceneObject parent, string name)
    {
        HorizontalLayout row = parent.AddChild<HorizontalLayout>(name);
        row.Spacing = 10;
        row.Padding = new Padding(12, 18, 4, 4);
        row.Alignment = new(0, 0.5f);
        row.Object.Add<Image>(i =>
        {
            i.Color = Palette.DarkGlass;
            i.Corner = Height / 2;
            i.IsPointerTarget = false;
        });
        return row;
    }

    internal static Image AddIcon(SceneObject row)
    {
        Image icon = row.AddChild<Image>("Button");
        icon.PreservesAspect = true;
        icon.IsPointerTarget = false;
        // ShowButton fetches this element to widen the icon and relies on its being there.
        icon.Object.Add<LayoutElement>(e => e.SetSize(IconSize, IconSize));
        return icon;
    }

    internal static KrUIText Line(SceneObject row, string content)
    {
        KrUIText line = row.AddChild<KrUIText>("Text");
        Lettering.Small.ApplyTo(line);
        line.Content = content;
        line.Wraps = false;
        line.IsPointerTarget = false;
        return line;
    }

    public void Setup(HelpType type, KrText text, KrMenuControllerButtons spriteOne, KrMenuControllerButtons? spriteTwo, Color? textColor)
    {
        // Must be set before UpdateText, which treats the place's menu differently.
        Type = type;
        this.text = text;
        // A reused line would otherwise keep the words of its former use. Say therefore has to
        // come after Setup.
        words = null;
        imageOneFiller.Object.SetActive(false);
        // For the place's menu spriteOne is ignored; UpdateText at the end sets that picture.
        if (type != HelpType.LocationMenu) ShowButton(KrUIManager.GetPadIcon(spriteOne));
        textPlus.Color = textDescription.Color = textColor ?? defaultTextColor;
        hasSecond = spriteTwo is not null;
        // Without a second button the old picture stays in place, and hasSecond keeps it hidden.
        if (spriteTwo is { } second) imageTwo.Sprite = KrUIManager.GetPadIcon(second);
        cap.ChangeInRow(KeyFor(type));
        UpdateText();
    }

    /// <summary>A button that must be held has a wider picture.</summary>
    private void ShowButton(Sprite? icon)
    {
        imageOne.Sprite = icon;
        // The height stays 40 and the width follows the picture: 80 by 40 gives 80, while a narrow
        // 20 by 40 is held at 40. Without a picture the former size remains.
        if (icon is not null) imageOne.Get<LayoutElement>()!.SetSize(IconSize * MathF.Max(1, icon.Size.X / icon.Size.Y), IconSize);
    }

    /// <summary>None where a control on the screen has the keys already.</summary>
    private static KeyCode KeyFor(HelpType type) => type switch
    {
        HelpType.LocationMenu => KrInputManager.KeyPlaceMenu,
        HelpType.ConnectCargo or HelpType.DisconnectCargo or HelpType.FillMachine or HelpType.PourConcrete =>
            KrInputManager.InputData.SPECIAL_ACTION,
        _ => KeyCode.None,
    };

    /// <param name="isWaiting">The gamepad's button does something else for now.</param>
    internal void ShowFor(UsedDevice device, bool isWaiting)
    {
        bool isPad = device == UsedDevice.Gamepad;
        imageOne.Object.SetActive(isPad);
        textPlus.Object.SetActive(isPad && hasSecond);
        imageTwo.Object.SetActive(isPad && hasSecond);
        cap.Object.SetActive(!isPad);
        // Waiting matters to the gamepad alone. With the keyboard a line without a key vanishes
        // whole, as RotateCargo does, for which KeyFor gives None.
        Object.SetActive(isPad ? !isWaiting : cap.Key != KeyCode.None);
    }

    public void SetFillstate(float value, float threshold)
    {
        imageOneFiller.FillAmount = value;
        // The comparison with the threshold is made first, then its result is held against the
        // present state, so the object is switched just when that changes. With a threshold of
        // 0.1, a value of 0.05 hides the ring and 0.1 shows it.
        if (imageOneFiller.Object.ActiveSelf != value >= threshold) imageOneFiller.Object.SetActive(value >= threshold);
    }

    public void UpdateText()
    {
        textDescription.Content = words is null ? text.Translate() : words();
        // Looked up at each call, so a change of language reaches the picture as well as the text.
        if (Type == HelpType.LocationMenu) ShowButton(Icons.Find("xbox_btn_A_long")); // it has a word on it
    }

    /// <summary>Tells more than its text does, such as a price. Asked again whenever the language changes.</summary>
    public void Say(Func<string> words)
    {
        // The function is kept, not its result, so each later UpdateText gets fresh words.
        this.words = words;
        UpdateText();
    }
}
