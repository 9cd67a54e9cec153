/*
 * Offers an on-screen keyboard that edits a copy of a field's text. Build lays out the keys and
 * records them twice: keys pairs buttons with letters for relabelling, grid keeps the rows for
 * stick navigation. Type and DeleteLast change typed and let Show renew the line and the case of
 * the keys. The field itself is written in OnAccept alone, so cancelling leaves it as it was.
 */
using Kr.Localization;

namespace Kr.UI;

/// <summary>Letters to be chosen one by one, for players without a keyboard at hand.</summary>
public sealed class KrUIKeyboardWindow : KrUIWindow<KrUIKeyboardWindow.KrUIKeyboardWindowData>
{
    public sealed class KrUIKeyboardWindowData(InputField field, string text, string title, string description) : KrUIWindowData
    {
        public readonly InputField field = field;
        public readonly string text = text, title = title, description = description;
        /// <summary>
        /// Gets true if the field holds exactly the typed text after accepting, false if it holds
        /// another.
        /// </summary>
        public Action<bool>? validate;
        public Action? cancel;

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_DISRUPTIVE;
    }

    private const float KeySize = 76, Gap = 9, Row = KeySize + Gap, Margin = 24;

    private static readonly string[] rows = ["1234567890", "qwertyuiop", "asdfghjkl'", "zxcvbnm-.&"];

    public KrUIWindowSheet sheet = null!;

    private readonly List<(KrUIButton Button, char Letter)> keys = [];

    /// <summary>All buttons as they lie, from the top down.</summary>
    private readonly List<KrUIButton[]> grid = [];
    private KrUIText labelText = null!;
    private KrUIKeyboardWindowData currentData = null!;
    private string typed = "";
    private bool areCapitals;

    /// <summary>The whole text is chosen, as in the field behind: the first letter takes its place.</summary>
    private bool isChosen;

    internal override void Build()
    {
        sheet = KrUIWindowSheet.Build(AddContent());
        const float Width = KrUIWindowSheet.Width - 2 * KrUIWindowSheet.Margin;
        // Four letter rows, the text line and the bottom buttons make six rows of 85, with margins
        // 558 in all.
        float height = 2 * Margin + (rows.Length + 2) * Row;
        SceneObject room = sheet.Extras.AddChild("Keys");
        room.Add<LayoutElement>(element => element.SetHeight(height));
        Kit kit = new(room, new(0, 0, Width, height));
        Area place = new(0, Margin, Width, height - 2 * Margin);
        Area line = place.CutTop(KeySize, Gap);
        kit.Plate(line, Palette.Raised);
        labelText = kit.Label<KrUIText>(line.Inset(20, 0), "", Lettering.Body, Palette.Text);
        labelText.IsRich = false;
        foreach (string letters in rows) BuildRow(kit, place.CutTop(KeySize, Gap), letters);
        Area[] below = place.CutTop(KeySize, Gap).Columns(3, Gap);
        grid.Add(
        [
            kit.Button(below[0], KrText.keyboard_capitals, SwitchCapitals, key: "Y"),
            kit.Button(below[1], KrText.keyboard_space, () => Type(' ')),
            kit.Button(below[2], KrText.delete, DeleteLast, key: "X"),
        ]);
        grid.Add([sheet.buttonCancel, sheet.buttonAccept]);
        sheet.SetAcceptKey("RB"); // A presses the chosen letter here
        FadeContent(Motion.Window, sheet.UiRect);
    }

    private void BuildRow(Kit kit, Area row, string letters)
    {
        Area[] places = row.Columns(letters.Length, Gap);
        var buttons = new KrUIButton[letters.Length];
        grid.Add(buttons);
        for (int i = 0; i < letters.Length; i++)
        {
            // Copied per turn of the loop, as i will have moved on by the time of a press. The
            // press reads the case at that moment, so one handler serves both small and capital
            // letters.
            char letter = letters[i];
            KrUIButton key = kit.Button<KrUIButton>(places[i], letter.ToString(), () => Type(Shown(letter)));
            keys.Add((key, letter));
            buttons[i] = key;
        }
    }

    /// <summary>The stick stays within the window: controls behind it would be nearer to some keys.</summary>
    private void LinkButtons()
    {
        for (int row = 0; row < grid.Count; row++)
            for (int i = 0; i < grid[row].Length; i++)
            {
                KrUIButton[] own = grid[row];
                // Left and right run round the row: in one of ten, left of 0 is 9. Up and down
                // stop at the first and last row. Nearest takes the middle of the button as a
                // share of its row and finds the button there in the other: from key 4 of ten to a
                // row of three, 9 * 3 / 20 is 1, the middle one. As number is below of, its result
                // stays below row.Length.
                own[i].Navigation = new(NavigationMode.Explicit)
                {
                    Left = own[(i + own.Length - 1) % own.Length],
                    Right = own[(i + 1) % own.Length],
                    Up = row > 0 ? Nearest(grid[row - 1], i, own.Length) : null,
                    Down = row + 1 < grid.Count ? Nearest(grid[row + 1], i, own.Length) : null,
                };
            }
    }

    /// <summary>The button of another row that lies over or under the one with this number.</summary>
    private static KrUIButton Nearest(KrUIButton[] row, int number, int of) => row[(2 * number + 1) * row.Length / (2 * of)];

    public override void InitWindow()
    {
        queueBlockStates &= ~KrAdministration.State.Window; // the field may lie in a window
        sheet.buttonAccept.onClick += OnAccept;
        sheet.buttonCancel.onClick += OnCancel;
        base.InitWindow();
    }

    protected override void OpenWindow(KrUIKeyboardWindowData data)
    {
        currentData = data;
        typed = data.text;
        isChosen = typed.Length > 0;
        sheet.Fill(data.title, data.description, KrText.okay.Translate(), KrText.cancel.Translate());
        Show();
        LinkButtons();
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: false);
        // The first row has ten keys, so this is number 10, the q.
        keys[rows[0].Length].Button.Select();
    }

    /// <summary>A name begins with a capital, and so does each word in it.</summary>
    private void Show()
    {
        // The underscore is a cursor for the eye and never gets into typed.
        labelText.Content = isChosen ? typed : typed + "_";
        labelText.Color = isChosen ? Palette.Yellow : Palette.Text;
        // After "Ann" the keys turn small, after "Ann " capital. A case switched by hand therefore
        // lasts until the next letter or deletion.
        SetCapitals(isChosen || typed.Length == 0 || typed[^1] == ' ');
    }

    private void Type(char letter)
    {
        if (isChosen) Clear();
        int limit = currentData.field.CharacterLimit;
        // A limit of zero or less means none; at the limit the letter is dropped.
        if (limit > 0 && typed.Length >= limit) return;
        // The field's own check may swap the letter or refuse it with '\0'; without a check it is
        // taken as it is.
        char taken = currentData.field.Validate?.Invoke(typed, typed.Length, letter) ?? letter;
        if (taken != '\0') typed += taken;
        Show();
    }

    private void DeleteLast()
    {
        if (isChosen) Clear();
        else if (typed.Length > 0) typed = typed[..^1];
        Show();
    }

    private void Clear()
    {
        typed = "";
        isChosen = false;
    }

    private void SwitchCapitals() => SetCapitals(!areCapitals);

    private void SetCapitals(bool on)
    {
        // Keys are built with small letters while areCapitals is false, so the labels agree with
        // it from the start and need work on a change alone.
        if (areCapitals == on) return;
        areCapitals = on;
        foreach ((KrUIButton button, char letter) in keys)
            button.textLabel!.Content = Shown(letter).ToString();
    }

    private char Shown(char letter) => areCapitals ? Capitals.Of(letter) : letter;

    public override void OnControllerHelpButton(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) SwitchCapitals();
    }

    public override void OnControllerFilterButton(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) DeleteLast();
    }

    public override void OnControllerBumperRight(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) OnAccept();
    }

    private void OnAccept() => Answer(() =>
    {
        // Read back after writing, since the field may not keep the text as given.
        currentData.field.Value = typed;
        currentData.validate?.Invoke(currentData.field.Value == typed);
    });

    private void OnCancel() => Answer(currentData.cancel);

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, DeactivateWindow, instant: false);

    public override void OnBackButton(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up) OnCancel();
    }
}
