/*
 * Builds the plate once and refills it for each record. Build stacks title, text, Extras and
 * buttons in a vertical layout, and the plate's height follows from theirs. Fill then writes the
 * words, sizes the text and links the buttons for the keys; it sets all of this anew, so it can be
 * called again. Ranks and key signs are changed apart from it, by Recommend, SetAcceptKey and
 * SetCancelKey.
 */
namespace Kr.UI;

/// <summary>
/// The plate of a window that asks or tells something: title on the ground line, text, and the buttons below. As high as its text.
/// </summary>
public sealed class KrUIWindowSheet : UiComponent
{
    public const float Width = 960, Margin = 56;

    /// <summary>Longer texts are scrolled.</summary>
    private const float MostText = 560;

    /// <summary>
    /// The width between the margins: 960 - 2 * 56 = 848.
    /// </summary>
    private const float Room = Width - 2 * Margin, Gap = 24;

    public KrUIText labelHeader01 = null!, labelHeader02 = null!, labelText = null!;
    public KrUIButton buttonAccept = null!, buttonCancel = null!;
    public SceneObject groupHeader = null!, groupFooter = null!;

    private LayoutElement textRoom = null!;

    /// <summary>Where keys lead from the buttons upwards. Null on a sheet that has nothing to choose but its buttons.</summary>
    public Selectable? Above { get; set; }

    /// <summary>Between the text and the buttons.</summary>
    public SceneObject Extras { get; private set; } = null!;

    public static KrUIWindowSheet Build(SceneObject parent)
    {
        Image plate = parent.AddChild<Image>("Sheet");
        plate.Color = Palette.Ground;
        plate.Corner = Kit.Corner;
        // The height of 400 is only a start, since FitToContent sets it from the rows.
        plate.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(Width, 400));
        plate.Object.Add<Shadow>(s =>
        {
            s.Offset = new(0, -20);
            s.Blur = 20;
            s.Color = Color.Black.WithAlpha(0.59f);
        });
        plate.Object.Add<VerticalLayout>(l =>
        {
            l.Padding = new Padding((int)Margin);
            l.ExpandsWidth = true;
        });
        plate.Object.Add<FitToContent>();
        Image edge = plate.Object.AddChild<Image>("Edge");
        edge.Color = Palette.Control;
        edge.Corner = Kit.Corner;
        edge.Outline = 2;
        edge.IsPointerTarget = false;
        edge.UiRect.Stretch();
        // Otherwise the vertical layout would give the edge a row of its own instead of letting it
        // span the plate.
        edge.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        var sheet = plate.Object.Add<KrUIWindowSheet>();
        // The order of these steps is the order of the rows from top to bottom.
        sheet.BuildHeader();
        sheet.BuildText();
        sheet.Extras = sheet.Object.AddChild<VerticalLayout>("Extras").Object;
        sheet.BuildButtons();
        return sheet;
    }

    private void BuildHeader()
    {
        VerticalLayout header = Object.AddChild<VerticalLayout>("Header");
        header.Spacing = 6;
        groupHeader = header.Object;
        HorizontalLayout row = header.Object.AddChild<HorizontalLayout>("Title");
        row.Spacing = 10;
        labelHeader01 = Title(row.Object);
        labelHeader02 = Title(row.Object);
        SceneObject line = header.Object.AddChild("Line");
        line.Add<LayoutElement>(e => e.SetHeight(30));
        new Kit(line, new(0, 0, Room, 30)).GroundLine(0, 0, 96);
    }

    private static KrUIText Title(SceneObject row)
    {
        KrUIText title = row.AddChild<KrUIText>("Word");
        Lettering.Heading.ApplyTo(title);
        title.Wraps = false;
        title.IsPointerTarget = false;
        title.Overflow = TextOverflow.Scroll;
        title.IsAutoSized = true;
        title.MaxSize = title.Size;
        title.MinSize = Lettering.Small.Size;
        return title;
    }

    private void BuildText()
    {
        Image frame = Object.AddChild<Image>("Text");
        frame.Color = Color.Clear;
        // Fill sets the height of this masked view; the label inside may be higher and is then
        // scrolled.
        textRoom = frame.Object.Add<LayoutElement>();
        frame.Object.Add<Mask>();
        ScrollView view = frame.Object.Add<ScrollView>();
        labelText = frame.Object.AddChild<KrUIText>("Words");
        Lettering.Body.ApplyTo(labelText);
        labelText.Color = Palette.SoftText;
        labelText.Place = TextPlace.Top;
        labelText.IsBalanced = true;
        labelText.BoldColors = true;
        labelText.IsPointerTarget = false;
        view.Content = labelText.UiRect;
        view.Horizontal = false;
        view.Limit = ScrollLimit.Clamped;
    }

    private void BuildButtons()
    {
        HorizontalLayout footer = Object.AddChild<HorizontalLayout>("Buttons");
        footer.Spacing = Gap;
        footer.Alignment = new(1, 0.5f);
        footer.Padding = new Padding(0, 0, 56, 0);
        groupFooter = footer.Object;
        // Cancel comes first and so stands on the left, as the links in Fill expect. Button puts
        // both into groupFooter, which has to be set by now.
        buttonCancel = Button(Rank.Other, "B");
        buttonCancel.onClickSound = KrUISoundId.DENIED;
        buttonAccept = Button(Rank.Main, "A");
        buttonAccept.onClickSound = KrUISoundId.AFFIRMED;
    }

    private KrUIButton Button(Rank rank, string key)
    {
        // Two buttons and the gap fill the row: (848 - 24) / 2 = 412 for each.
        Area at = new(0, 0, (Room - Gap) / 2, Kit.ButtonHeight);
        KrUIButton button = new Kit(groupFooter, at).Button<KrUIButton>(at, rank == Rank.Main ? "Accept" : "Cancel", rank: rank, key: key);
        button.Object.Add<LayoutElement>(e => e.SetSize(at.Width, at.Height));
        return button;
    }

    /// <summary>The title's first word and the rest stand on labels of their own. Without a caption there is no second button.</summary>
    public void Fill(string header, string text, string textAccept, string? textCancel, bool hasButtons = true)
    {
        // "Leave the game" becomes "Leave" and "the game". Without a space the index is -1, with
        // one in front it is 0; either way the whole title stays on the first label.
        int split = header.IndexOf(' ');
        (labelHeader01.Content, labelHeader02.Content) = split < 1 ? (header, "") : (header[..split], header[(split + 1)..]);
        groupHeader.SetActive(header.Length > 0);
        labelText.Content = text;
        // The label gets its full height, the view at most MostText: a text 700 high scrolls in
        // 560, one 200 high takes just 200.
        float height = labelText.HeightAt(Room);
        labelText.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(Room, height));
        textRoom.SetHeight(MathF.Min(height, MostText));
        groupFooter.SetActive(hasButtons);
        buttonAccept.textLabel!.Content = textAccept;
        // Only null hides the button; an empty caption leaves it there without words.
        buttonCancel.SetActive(textCancel is not null);
        buttonCancel.textLabel!.Content = textCancel ?? "";
        // Above is read here, so it has to be set before Fill. Explicit links are the only ways
        // the keys take, so accept has no left neighbour while cancel is hidden.
        buttonAccept.Navigation = new(NavigationMode.Explicit) { Left = textCancel is null ? null : buttonCancel, Up = Above };
        buttonCancel.Navigation = new(NavigationMode.Explicit) { Right = buttonAccept, Up = Above };
    }

    /// <summary>The button that stands out is the one that Enter presses.</summary>
    public void Recommend(bool isAccepting)
    {
        // Swaps the looks alone. Fill doesn't reset them, so the choice holds for later records
        // until this is called again.
        buttonAccept.Get<ControlLook>()!.SetRank(isAccepting ? Rank.Main : Rank.Other);
        buttonCancel.Get<ControlLook>()!.SetRank(isAccepting ? Rank.Other : Rank.Main);
    }

    /// <summary>The gamepad button that accepts.</summary>
    public void SetAcceptKey(string key) => Kit.ChangeKey(buttonAccept.Object.FindChild("Content/Key")!, key);

    public void SetCancelKey(string key) => Kit.ChangeKey(buttonCancel.Object.FindChild("Content/Key")!, key);
}
