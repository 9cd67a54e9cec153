/*
 * Places children in equal cells, filling each row from the left before the next one down. Sizes
 * are worked out when read, so the compute steps are empty. With automatic columns the height
 * depends on the current width, so the width must be settled first.
 */
using System.Numerics;

namespace Kr.Engine;

/// <summary>Children in cells of one size, row by row.</summary>
public sealed class GridLayout : LayoutGroup
{
    private Vector2 cellSize = new(100), spacing;
    private int columns;

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }

    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>0 fits as many as there is room for.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    public override float MinWidth => PreferredWidth;

    /// <summary>
    /// Automatic columns ask for the width of one cell only.
    /// </summary>
    public override float PreferredWidth => Length(Math.Max(1, columns), cellSize.X, spacing.X) + Padding.Across;

    public override float MinHeight => PreferredHeight;

    /// <summary>
    /// Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows.
    /// </summary>
    public override float PreferredHeight => Length((Children.Count + ColumnCount - 1) / ColumnCount, cellSize.Y, spacing.Y) + Padding.Down;

    private static float Length(int cells, float size, float gap) => cells * (size + gap) - (cells > 0 ? gap : 0);

    /// <summary>
    /// The hundredth absorbs rounding: width 320 without padding, cells 100 and gaps 10 give 330.01
    /// / 110, so 3. At least 1, because rows are found by dividing by it.
    /// </summary>
    private int ColumnCount =>
        columns > 0 ? columns : Math.Max(1, (int)((UiRect.Size.X - Padding.Across + spacing.X + 0.01f) / (cellSize.X + spacing.X)));

    public override void ComputeHorizontal() { }

    public override void ComputeVertical() { }

    public override void SetHorizontal() => SetPlaces(0);

    public override void SetVertical() => SetPlaces(1);

    private void SetPlaces(int along)
    {
        List<UiRect> children = Children;
        int across = ColumnCount, down = (children.Count + across - 1) / across;
        float free = along == 0
            ? UiRect.Size.X - Padding.Across - Length(Math.Min(across, children.Count), cellSize.X, spacing.X)
            : UiRect.Size.Y - Padding.Down - Length(down, cellSize.Y, spacing.Y);
        // Places count from the top, but an Alignment.Y of 1 means the top, hence the reversal.
        float first = along == 0 ? Padding.Left + free * Alignment.X : Padding.Top + free * (1 - Alignment.Y);
        for (int i = 0; i < children.Count; i++)
        {
            float step = along == 0 ? i % across * (cellSize.X + spacing.X) : i / across * (cellSize.Y + spacing.Y);
            children[i].SetAlong(along, first + step, along == 0 ? cellSize.X : cellSize.Y, true);
        }
    }
}
