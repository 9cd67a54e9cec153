using Kr.Localization;

namespace Kr.UI;

// Figures in rows and columns.
public readonly partial struct Kit
{
    /// <summary>An empty table. The widths are those of the value columns; names take what is left.</summary>
    public Table Table(Area at, bool scrolls, params float[] columnWidths)
    {
        Table table = Place<Table>("Table", at);
        table.Scrolls = scrolls;
        table.Build(In(table, at), columnWidths);
        return table;
    }

    /// <summary>An icon and a name on the left, its value on the right. Gives the value.</summary>
    public Text Pair(Area row, string icon, string name, string value)
    {
        Icon(icon, row.X + 18, row.MiddleY, 34, Palette.SoftText);
        Text shown = Label(row.CutRight(row.Width * 0.45f, 12), value, Lettering.Strong, Palette.Text, TextAlign.Right);
        row.CutLeft(52);
        Label(row, name, Lettering.Small, Palette.SoftText);
        return shown;
    }

    /// <summary>The same with a name that follows the player's language.</summary>
    public Text Pair(Area row, string icon, KrText name)
    {
        Icon(icon, row.X + 18, row.MiddleY, 34, Palette.SoftText);
        Text shown = Label(row.CutRight(row.Width * 0.45f, 12), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        row.CutLeft(52);
        Label(row, name, Lettering.Small, Palette.SoftText);
        return shown;
    }

    /// <summary>A sum under its name, both at the right edge. Gives the sum.</summary>
    public Text Sum(ref Area column, string name, string amount, Color color)
    {
        Label(column.CutTop(36), name, Lettering.Small, Palette.SoftText, TextAlign.Right);
        return Label(column.CutTop(52, 14), amount, new(44, FontWeight.Bold, 52), color, TextAlign.Right);
    }

    /// <summary>The same with a name that follows the player's language, and no amount yet.</summary>
    public Text Sum(ref Area column, KrText name, Color color, float gap = 14) => Sum(ref column, name, color, out _, gap);

    /// <param name="title">Shows the name.</param>
    public Text Sum(ref Area column, KrText name, Color color, out KrUIText title, float gap = 14)
    {
        title = Label(column.CutTop(36), name, Lettering.Small, Palette.SoftText, TextAlign.Right);
        return Label(column.CutTop(52, gap), "", new Lettering(44, FontWeight.Bold, 52), color, TextAlign.Right);
    }

    /// <summary>Fills the row of a list that leads somewhere when it is pressed.</summary>
    public void Way(Area row, string text, Action go)
    {
        Image plate = Plate(row.Inset(0, 3), Color.Clear, name: "Way"); // red words are hard to read on a lighter plate
        Kit kit = In(plate, row.Inset(0, 3));
        Area place = row.Inset(20, 0);
        Area arrow = place.CutRight(36, 12);
        kit.Icon("x50_Icons_Enter", arrow.MiddleX, arrow.MiddleY, arrow.Width, Palette.Text);
        kit.LabelOrLines(place, text, Lettering.Body, Palette.Text);
        kit.Pressable<KrUIButton>(plate, go);
    }

    /// <summary>One line of a list of tasks.</summary>
    public TaskRow Task(Area row, string text)
    {
        TaskRow task = Place<TaskRow>("Task", row);
        task.Build(In(task, row), text);
        return task;
    }

    /// <summary>Branches of skills side by side, each with its icon and name.</summary>
    public SkillTree SkillTree(Area at, int levels, params ReadOnlySpan<(string Icon, string Name)> branches)
    {
        SkillTree tree = Place<SkillTree>("Skills", at);
        tree.Build(In(tree, at), levels, branches);
        return tree;
    }
}
