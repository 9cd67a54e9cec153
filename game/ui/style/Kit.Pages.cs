namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>The head of a full page: its title on the ground line. Gives the title.</summary>
    public Text PageHead(ref Area page, string title) => PageHead<Text>(ref page, title);

    public T PageHead<T>(ref Area page, string title) where T : Text, new()
    {
        Area head = page.CutTop(92, 28);
        GroundLine(head.X, head.Y + 74, 96);
        return Label<T>(head with { Width = head.Width - 560, Height = 64 }, title, Lettering.Title, Palette.Text);
    }

    /// <summary>The company's money at the right end of a page's head, without the currency sign.</summary>
    public Text Money(Area page, string amount) => Money<Text>(page, amount);

    public T Money<T>(Area page, string amount) where T : Text, new()
    {
        HorizontalLayout row = Place<HorizontalLayout>("Money", new(page.Right - 480, page.Y, 480, 64));
        row.Spacing = 14;
        row.Alignment = new(1, 0.5f);
        InRow(row.Object, "x50_Icons_Money", 44).Color = Palette.Yellow;
        T label = row.Object.AddChild<T>("Amount");
        Lettering.Heading.ApplyTo(label);
        label.Content = amount;
        label.Color = Palette.Text;
        label.Wraps = false;
        label.IsPointerTarget = false;
        return label;
    }

    /// <summary>Tabs over a page; the chosen one stands on a yellow line.</summary>
    public Tabs Tabs(Area row, int chosen, params ReadOnlySpan<string> names)
    {
        Tabs tabs = Place<Tabs>("Tabs", row);
        tabs.SetNames(names, chosen);
        return tabs;
    }

    /// <summary>Room around the rows of a list, so that its mask does not cut off the focus frame of the first and last.</summary>
    internal const int ListMargin = 10;

    /// <summary>A list that scrolls; its rows are laid out below one another. Add rows with <see cref="Row"/>.</summary>
    public ScrollView List(Area at, float spacing = 8, bool vertical = true) => List<ScrollView>(at, spacing, vertical);

    public T List<T>(Area at, float spacing = 8, bool vertical = true) where T : ScrollView, new()
    {
        Image area = Plate(at, Color.Clear, 0, "List"); // takes drags between the rows
        T view = area.Object.Add<T>();
        area.Object.Add<Mask>();
        LinearLayout content = vertical ? area.Object.AddChild<VerticalLayout>("Rows") : area.Object.AddChild<HorizontalLayout>("Rows");
        content.Spacing = spacing;
        content.Padding = new Padding(ListMargin);
        content.Object.Add<FitToContent>(f =>
        {
            f.Width = !vertical;
            f.Height = vertical;
        });
        content.UiRect.Pin(new(0, 1), new(0, 1), Vector2.Zero, new(at.Width, at.Height));
        view.Content = content.UiRect;
        view.Horizontal = !vertical;
        view.Vertical = vertical;
        view.FollowsSelection = true;
        if (vertical) view.VerticalBar = ListBar(view, at);
        return view;
    }

    private Scrollbar ListBar(ScrollView view, Area at)
    {
        Area place = new(at.Right + 4, at.Y + 10, 8, at.Height - 20);
        Image track = Plate(place, Palette.Control, 4, "Scrollbar"), handle = In(track, place).Plate(place, Palette.Edge, 4, "Handle");
        handle.UiRect.Stretch();
        Scrollbar bar = track.Object.Add<Scrollbar>();
        bar.Handle = handle.UiRect;
        view.Changed.Add(_ => track.Object.SetActive(bar.Size < 0.999f));
        return bar;
    }

    /// <summary>Below a row of cards: shows that there are more, and which are in sight.</summary>
    public void RowBar(ScrollView view, Area at)
    {
        Area place = at with { Y = at.Bottom, Height = 6 };
        Image track = Plate(place, Palette.Control, 3, "Scrollbar"), handle = In(track, place).Plate(place, Palette.Edge, 3, "Handle");
        handle.UiRect.Stretch();
        Scrollbar bar = track.Object.Add<Scrollbar>(b => b.Direction = SlideDirection.LeftToRight);
        bar.Handle = handle.UiRect;
        view.HorizontalBar = bar;
        view.Changed.Add(_ => track.Object.SetActive(bar.Size < 0.999f));
    }

    /// <summary>An empty row of a list, and a kit whose area begins at (0, 0).</summary>
    public static Kit Row(ScrollView list, float height, string name = "Row") =>
        Row(list.Content!.Object, list.UiRect.Size.X - 2 * ListMargin, height, name);

    /// <summary>The same in any object that lays its children out.</summary>
    internal static Kit Row(SceneObject parent, float width, float height, string name)
    {
        SceneObject row = parent.AddChild(name);
        row.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(width, height));
        row.Add<LayoutElement>(e => e.SetSize(width, height));
        return new(row, new(0, 0, width, height));
    }
}
