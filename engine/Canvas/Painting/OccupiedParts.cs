using SkiaSharp;

namespace Kr.Engine;

/// <summary>Finds the parts of the picture that have anything on them, so that the clear rest need not be laid over the world.</summary>
internal sealed class OccupiedParts
{
    private const int Cell = 64;

    private readonly List<SKRectI> parts = [];
    private bool[] cells = [];

    /// <summary>A plain list: walking it in each frame allocates nothing.</summary>
    public List<SKRectI> Parts => parts;

    public void Find(SKSizeI size)
    {
        int columns = (size.Width + Cell - 1) / Cell, rows = (size.Height + Cell - 1) / Cell;
        if (cells.Length != columns * rows) cells = new bool[columns * rows];
        else Array.Clear(cells);
        foreach (Canvas canvas in Canvas.Roots)
            foreach (PaintItem item in canvas.Items.Items) Occupy(item.Bounds, columns, rows);

        parts.Clear();
        for (int y = 0; y < rows; y++)
            for (int x = 0; x < columns; x++)
            {
                if (!cells[y * columns + x]) continue;
                int end = x;
                while (end < columns && cells[y * columns + end]) end++;
                AddRun(x * Cell, y * Cell, end * Cell, size);
                x = end;
            }
    }

    private void Occupy(SKRect area, int columns, int rows)
    {
        if (area.IsEmpty) return;
        int right = Math.Min(columns - 1, (int)area.Right / Cell), bottom = Math.Min(rows - 1, (int)area.Bottom / Cell);
        for (int y = Math.Max(0, (int)area.Top / Cell); y <= bottom; y++)
            cells.AsSpan(y * columns, columns)[Math.Max(0, (int)area.Left / Cell)..(right + 1)].Fill(true);
    }

    /// <summary>A run of cells goes on the rectangle above it when that is just as wide.</summary>
    private void AddRun(int left, int top, int right, SKSizeI size)
    {
        var run = new SKRectI(left, top, Math.Min(right, size.Width), Math.Min(top + Cell, size.Height));
        for (int i = parts.Count - 1; i >= 0; i--)
        {
            if (parts[i].Left != run.Left || parts[i].Right != run.Right || parts[i].Bottom != run.Top) continue;
            parts[i] = new(run.Left, parts[i].Top, run.Right, run.Bottom);
            return;
        }
        parts.Add(run);
    }
}
