namespace Kr.UI;

/// <summary>
/// Rows of a name and its values under a common head. Every other row is striped. Tables longer than their place scroll;
/// keys and gamepad scroll them by walking through the rows.
/// </summary>
public sealed class Table : UiComponent
{
    public const float RowHeight = 66;

    /// <summary>From the table's edge to its names and values.</summary>
    public const float Indent = Kit.ListMargin + Margin;

    internal const float HeadHeight = 48;
    private const float Margin = 20;

    private float[] widths = [];
    private Kit head;
    private ScrollView rows = null!;
    private int count;

    /// <summary>True for tables that can be longer than their place. Their rows can be selected.</summary>
    public bool Scrolls { get; set; }

    internal void Build(Kit kit, float[] columnWidths)
    {
        widths = columnWidths;
        Area place = kit.Area;
        head = kit.Group(place.CutTop(HeadHeight), "Head");
        rows = kit.List(place, spacing: 0);
    }

    /// <summary>Writes a word or draws an icon over each column of values. Names of icons begin with an x and their size.</summary>
    public void SetHead(params ReadOnlySpan<string> titles)
    {
        head.Parent.Transform.DestroyChildren(immediate: true);
        Area place = head.Area.Inset(Indent, 0);
        for (int i = widths.Length - 1; i >= 0; i--)
        {
            Area cell = place.CutRight(widths[i]);
            if (Icons.Exists(titles[i])) head.Icon(titles[i], cell.Right - 18, cell.MiddleY, 34, Palette.SoftText);
            else head.Label(cell, titles[i], Lettering.Small, Palette.SoftText, TextAlign.Right);
        }
    }

    /// <summary>By a distance in canvas units; upwards is positive. For gamepad sticks.</summary>
    public void Scroll(float distance) => rows.Scroll(distance);

    /// <summary>What is listed next is read from its beginning.</summary>
    public void Clear()
    {
        rows.VerticalPosition = 1;
        rows.Content!.DestroyChildren(immediate: true);
        count = 0;
    }

    /// <summary>Adds a row. Values may be coloured with tags, such as those of <see cref="KrUIHelper.GetMoneyString"/>.</summary>
    public void AddRow(string name, params ReadOnlySpan<string> values) => Add(name, Lettering.Body, Palette.Text, count % 2 == 0, values);

    /// <summary>Adds a text with coloured names, which are hard to read on a stripe. Each of its lines is a row.</summary>
    public void AddText(string text)
    {
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            Add(line, Lettering.Body, Palette.Text, isStriped: false, [""]);
    }

    /// <summary>Adds a row that leads somewhere when it is pressed.</summary>
    public void AddWay(string name, Action go)
    {
        Kit row = Kit.Row(rows, RowHeight, name);
        row.Way(row.Area, name, go);
    }

    /// <summary>Adds a row that does not count, such as a step that was skipped.</summary>
    public void AddFaintRow(string name, params ReadOnlySpan<string> values) =>
        Add(name, Lettering.Body, Palette.SoftText, count % 2 == 0, values);

    /// <summary>Adds the name of a group with its sums, for the rows that follow.</summary>
    public void AddHeading(string name, params ReadOnlySpan<string> values)
    {
        Add(name, Lettering.Strong, Palette.Text, isStriped: false, values);
        count = 0;
    }

    /// <summary>Lets keys and gamepad begin at the top.</summary>
    public void SelectFirst()
    {
        if (rows.Content!.Object.GetInChildren<Selectable>() is { } first) first.Select();
    }

    /// <summary>Adds a line and the sums below it.</summary>
    public void AddTotal(string name, params ReadOnlySpan<string> values)
    {
        Kit gap = Kit.Row(rows, 20, "Line");
        gap.Plate(gap.Area with { Y = 9, Height = 2 }, Palette.Edge, 0).IsPointerTarget = false;
        Add(name, Lettering.Heading, Palette.Text, isStriped: false, values);
    }

    private static bool HasAny(ReadOnlySpan<string> values)
    {
        foreach (string value in values) if (value.Length > 0) return true;
        return false;
    }

    /// <summary>A name without values has the whole row.</summary>
    private void Add(string name, Lettering type, Color color, bool isStriped, ReadOnlySpan<string> values)
    {
        Kit row = Kit.Row(rows, RowHeight, name);
        Image stripe = row.Plate(row.Area, isStriped ? Palette.Stripe : Color.Clear, 0, "Stripe");
        Area cells = row.Area.Inset(Margin, 0);
        for (int i = widths.Length - 1; i >= 0; i--)
            if (HasAny(values[..(i + 1)])) row.Label(cells.CutRight(widths[i]), values[i], type, color, TextAlign.Right);
        row.LabelOrLines(cells, name, type, color);
        if (Scrolls) ControlLook.On(stripe.Object.Add<Selectable>(), null, default, shrinks: false).FrameDistance = -5;
        count++;
    }
}
