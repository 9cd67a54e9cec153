namespace Kr.UI;

/// <summary>Pairs of columns on a common line, such as the income of each day above it and the spending below.</summary>
public sealed class ColumnChart : Graphic
{
    private const float ColumnWidth = 44;
    private const float LineWidth = 4;
    private const float ColumnCorner = 3;

    private readonly List<(float Up, float Down)> columns = [];

    public Color UpColor { get; set; } = Palette.Green;

    public Color DownColor { get; set; } = Palette.BrightRed;

    /// <summary>Replaces all columns. Both values count away from the line, so neither is negative.</summary>
    public void SetColumns(params ReadOnlySpan<(float Up, float Down)> values)
    {
        columns.Clear();
        columns.AddRange(values);
        MarkChanged();
    }

    protected override void OnPaint(Pen pen)
    {
        float highest = 0;
        float lowest = 0;
        foreach ((float up, float down) in columns)
        {
            highest = MathF.Max(highest, up);
            lowest = MathF.Max(lowest, down);
        }
        float sum = highest + lowest;
        float scale = sum > 0 ? (pen.Area.Height - LineWidth) / sum : 0;
        float line = sum > 0 ? highest * scale : pen.Area.Height / 2;
        float step = pen.Area.Width / Math.Max(1, columns.Count);
        for (int i = 0; i < columns.Count; i++)
        {
            float x = (i + 0.5f) * step - ColumnWidth / 2;
            float up = columns[i].Up * scale;
            pen.Fill(new(x, line - up, ColumnWidth, up), UpColor, ColumnCorner);
            pen.Fill(new(x, line + LineWidth, ColumnWidth, columns[i].Down * scale), DownColor, ColumnCorner);
        }
        pen.Fill(new(0, line, pen.Area.Width, LineWidth), Palette.Edge);
    }
}
