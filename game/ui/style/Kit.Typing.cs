/*
 * Builds the controls for entering text and for picking from a list that opens. Field and Choice
 * both make a plate, put their labels on it, add the control to the plate's object and then hand
 * it the parts. The start value is set quietly and before the caller's handler is added, so the
 * caller hears only of later changes. Choice also gives the Dropdown two methods, MakeOptionList
 * and MakeOption, with which it makes its list and the entries.
 */
namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>A text to be typed.</summary>
    public InputField Field(Area at, string value, string placeholder = "", Action<string>? changed = null) =>
        Field<InputField>(at, value, placeholder, changed);

    /// <summary>
    /// The texts sit in a masked frame 20 units in from the sides, so a long text is cut off there
    /// and not at the outline.
    /// </summary>
    public T Field<T>(Area at, string value, string placeholder = "", Action<string>? changed = null) where T : InputField, new()
    {
        Image plate = Plate(at, Palette.Raised, name: "Field");
        plate.Object.Name = placeholder.Length > 0 ? placeholder : "Field";
        In(plate, at).Outline(at, Palette.Edge);
        Area inside = at.Inset(20, 0);
        SceneObject frame = In(plate, at).Place("Frame", inside);
        frame.Add<Mask>();
        Kit room = new(frame, inside);
        Text label = room.Label(inside, "", Lettering.Body, Palette.Text);
        Text hint = room.Label(inside, placeholder, Lettering.Body, Palette.SoftText);
        // Label has just turned on shrinking and scrolling, which would work against the field's
        // own moving of the text.
        label.IsAutoSized = false;
        label.Overflow = TextOverflow.Show; // the field moves it itself
        label.IsRich = false;
        T field = plate.Object.Add<T>();
        field.Label = label;
        field.Placeholder = hint;
        field.SetQuietly(value);
        if (changed is not null) field.Changed.Add(changed);
        ControlLook.On(field, null, default, shrinks: false).With(label, Tones.Of(Palette.Text));
        return field;
    }

    /// <summary>One choice of several, in a list that opens below.</summary>
    public Dropdown Choice(Area at, IReadOnlyList<string> options, int value, Action<int>? changed = null)
    {
        Image plate = Plate(at, Palette.Control, name: "Choice");
        Kit inside = In(plate, at);
        // Leaves room for the arrow: on a place 400 wide the label runs from 24 to 328 and the
        // arrow from 349 to 379.
        Text label = inside.Label(at.Inset(24, 0) with { Width = at.Width - 96 }, "", Lettering.Strong, Palette.Text);
        Image arrow = inside.Icon("x34_Icons_Arrow", at.Right - 36, at.MiddleY, 30, Palette.SoftText);
        arrow.UiRect.LocalRotation = Turn.Euler(0, 0, -90);
        Dropdown choice = plate.Object.Add<Dropdown>();
        choice.MakeList = MakeOptionList;
        choice.MakeOption = MakeOption;
        // The value is an index into these options, so they are set before it.
        choice.Options = options;
        choice.Label = label;
        choice.SetQuietly(value);
        if (changed is not null) choice.Changed.Add(changed);
        ControlLook.On(choice, plate, TonesOf(Rank.Other), shrinks: false).With(label, Tones.Of(Palette.Text))
            .With(arrow, Tones.Of(Palette.SoftText));
        return choice;
    }

    private static SceneObject MakeOptionList(SceneObject below)
    {
        Image sheet = below.AddChild<Image>("Options");
        sheet.Color = Palette.Raised;
        sheet.Corner = Corner;
        // Hangs from the upper left corner of the given object, 8 units lower and equally wide.
        // The height starts at 0 and is left to FitToContent.
        sheet.UiRect.Pin(new(0, 1), new(0, 1), new(0, -8), new(below.UiRect.Size.X, 0));
        sheet.Object.Add<Shadow>(s =>
        {
            s.Offset = new(0, -12);
            s.Blur = 10;
            s.Color = Color.Black.WithAlpha(0.6f);
        });
        sheet.Object.Add<VerticalLayout>(l =>
        {
            l.Padding = new Padding(10);
            l.Spacing = 4;
            l.ExpandsWidth = true;
        });
        sheet.Object.Add<FitToContent>();
        return sheet.Object;
    }

    private static Button MakeOption(SceneObject list, string option)
    {
        Image plate = list.AddChild<Image>(option);
        plate.Corner = Corner;
        plate.Object.Add<LayoutElement>(e => e.SetHeight(60));
        Text label = plate.Object.AddChild<Text>("Label");
        label.UiRect.Stretch(20, 0, 20, 0);
        Lettering.Body.ApplyTo(label);
        label.Content = option;
        label.Wraps = false;
        label.IsPointerTarget = false;
        // Takes the largest size from the label's present size, so the lettering has to be applied
        // first.
        Shrinks(label);
        Button button = plate.Object.Add<Button>();
        // Options are only 4 units apart; the negative distance keeps the focus frame off the
        // neighbours.
        ControlLook.On(button, plate, new(Palette.Raised, Palette.Control, Palette.Raised), shrinks: false).FrameDistance = -5;
        return button;
    }
}
