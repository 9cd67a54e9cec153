/*
 * Shows one option out of a list and lets two arrows change it. SetData supplies the options and
 * must come before any choice. An arrow's click runs OnPrevious or OnNext, which work out an index
 * for Choose; that stores it, tells the listener and calls Show to refresh label and arrows. Build
 * creates the row with all its parts.
 */
namespace Kr.UI;

/// <summary>One of several options, with arrows to the one before and the next.</summary>
public sealed class KrUISelectionControl : KrBehaviour
{
    /// <param name="title">Its first word is set in bold.</param>
    /// <param name="onValueSelected">Told the index that the player has chosen.</param>
    public sealed class SelectionData(string title, Action<int> onValueSelected, string[] selectionTexts, int selectedIndex)
    {
        public readonly string title = title;
        public readonly Action<int> onValueSelected = onValueSelected;
        public readonly string[] selectionTexts = selectionTexts;
        /// <summary>
        /// An index past the end falls back to the first option: 5 with 3 texts becomes 0. At least
        /// one text is needed, since Show reads the chosen one.
        /// </summary>
        public int selectedIndex = selectedIndex < selectionTexts.Length ? selectedIndex : 0;

        public int numOfOptions => selectionTexts.Length;
    }

    public KrUIText titleBold = null!, titleLight = null!, labelSelection = null!;
    public KrUIButton buttonPrevious = null!, buttonNext = null!;

    /// <summary>
    /// This is the caller's own object, not a copy, so each choice can be read from its
    /// selectedIndex.
    /// </summary>
    private SelectionData data = null!;

    public const float Height = 84;

    private const float ValueWidth = 520, Arrow = 64;

    [Unused] public int SelectedIndex => data.selectedIndex;

    public override void Init()
    {
        buttonPrevious.onClick += OnPrevious;
        buttonNext.onClick += OnNext;
    }

    /// <summary>
    /// Shows the start option without calling onValueSelected.
    /// </summary>
    public void SetData(SelectionData data)
    {
        this.data = data;
        KrUIStartMenu.SetFormattedTitle(data.title, titleBold, titleLight);
        Show();
    }

    /// <summary>
    /// Goes round at the start: with 4 options, 0 leads to 3.
    /// </summary>
    public void OnPrevious() => Choose(data.selectedIndex == 0 ? data.numOfOptions - 1 : data.selectedIndex - 1);

    /// <summary>
    /// Goes round at the end: with 4 options, (3 + 1) % 4 gives 0.
    /// </summary>
    public void OnNext() => Choose((data.selectedIndex + 1) % data.numOfOptions);

    private void Choose(int index)
    {
        // Stored before the callback, so a listener that reads SelectedIndex gets the new one.
        // Show comes last and so displays whatever data the listener leaves behind.
        data.selectedIndex = index;
        data.onValueSelected(index);
        Show();
    }

    private void Show()
    {
        labelSelection.Content = data.selectionTexts[data.selectedIndex];
        // The arrows are disabled at the ends: of 3 options, the first has only next and the last
        // only previous. A single option disables both.
        buttonPrevious.SetEnabled(data.selectedIndex > 0);
        buttonNext.SetEnabled(data.selectedIndex < data.numOfOptions - 1);
    }

    /// <summary>
    /// A row with its title on the left and the value between two arrows on the right. Keys to the left and right press the arrows.
    /// </summary>
    public static KrUISelectionControl Build(Kit kit, Area row)
    {
        Image plate = kit.Plate(row, Palette.Raised, name: "Choice");
        Kit inside = kit.In(plate, row);
        Area place = row.Inset(28, 10), value = place.CutRight(ValueWidth, 24);
        KrUISelectionControl made = plate.Object.Add<KrUISelectionControl>();
        (made.titleBold, made.titleLight) = inside.TwoToneTitle(place, Lettering.Body);
        made.buttonPrevious = inside.IconButton<KrUIButton>(value.CutLeft(Arrow), "x34_Icons_Arrow", turn: 180);
        made.buttonNext = inside.IconButton<KrUIButton>(value.CutRight(Arrow), "x34_Icons_Arrow");
        made.labelSelection = inside.Label<KrUIText>(value.Inset(8, 0), "", Lettering.Strong, Palette.Text, TextAlign.Center);
        // The arrows are no stops of their own; the wrapper on the plate receives left and right
        // and invokes their clicks.
        made.buttonPrevious.Navigation = made.buttonNext.Navigation = Navigation.None;
        KrUIControllerSettingsNavigationWrapper wrapper = plate.Object.Add<KrUIControllerSettingsNavigationWrapper>(
            w =>
            {
                w.decreaseButton = made.buttonPrevious;
                w.increaseButton = made.buttonNext;
            });
        ControlLook.On(wrapper, plate, Tones.Of(Palette.Raised), shrinks: false).FrameDistance = -2;
        made.Init();
        return made;
    }
}
