namespace Kr.UI;

/// <summary>
/// Lays the controls of a developers' page out from left to right and row by row, in a list that scrolls. Its words are English in every
/// language.
/// </summary>
public sealed class DebugSheet
{
    private const int Columns = 4;
    private const float RowHeight = 60;
    private const float Gap = 12;

    private Kit row;
    private Area[] cells = [];
    private int next;

    public DebugSheet(Kit kit, Area place) => View = kit.List<KrUIScrollRect>(place, Gap);

    public KrUIScrollRect View { get; }

    /// <summary>Begins a new row below a heading.</summary>
    public void Section(string name)
    {
        Kit head = Kit.Row(View, RowHeight - 8, name);
        head.Label(head.Area, name, Lettering.Strong, Palette.Yellow);
        View.AddElement(head.Parent.UiRect, setParent: false);
        next = cells.Length;
    }

    private Area NextCell()
    {
        if (next == cells.Length)
        {
            row = Kit.Row(View, RowHeight);
            View.AddElement(row.Parent.UiRect, setParent: false);
            cells = row.Area.Columns(Columns, Gap);
            next = 0;
        }
        return cells[next++];
    }

    public KrUIButton Button(string text, Action? clicked = null)
    {
        Area cell = NextCell();
        KrUIButton button = row.Button<KrUIButton>(cell, text, null);
        if (clicked is not null) button.onClick += clicked;
        return button;
    }

    public KrUIToggle Toggle(string text, Action<bool>? changed = null)
    {
        Area cell = NextCell();
        KrUIToggle toggle = row.Switch<KrUIToggle>(cell.X + 4, cell.MiddleY, on: false);
        toggle.Object.Name = text;
        toggle.textLabel = Kit.WordsOf(toggle,
            row.Label<KrUIText>(cell.Inset(84, 0) with { Width = cell.Width - 84 }, text, Lettering.Small, Palette.Text));
        if (changed is not null) toggle.onValueChanged.Add(changed);
        return toggle;
    }

    /// <summary>A slider with its name before it; the stick and the D-pad move it while it is selected.</summary>
    public KrUIDebugMenuSlider Slider(string text, float min, float max, Action<float>? changed = null)
    {
        Area cell = NextCell();
        row.Label(cell with { Width = cell.Width * 0.4f }, text, Lettering.Small, Palette.Text);
        return KrUIDebugMenuSlider.Build(row, cell with { X = cell.X + cell.Width * 0.4f, Width = cell.Width * 0.6f }, min, max, changed);
    }

    public Dropdown Choice(Action<int>? changed = null) => row.Choice(NextCell(), [], 0, changed);

    public InputField Field(string placeholder, Action<string>? changed = null) => row.Field(NextCell(), "", placeholder, changed);

    /// <summary>A text of one cell, or of several.</summary>
    public KrUIText Label(string text = "", int span = 1)
    {
        Area first = NextCell(), last = first;
        for (int i = 1; i < span && next < cells.Length; i++) last = NextCell();
        return row.Label<KrUIText>(first with { Width = last.Right - first.X }, text, Lettering.Small, Palette.SoftText);
    }
}
