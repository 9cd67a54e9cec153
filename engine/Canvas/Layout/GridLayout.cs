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

    public override void ComputeHorizontal() => throw new NotImplementedException();

    public override void ComputeVertical() => throw new NotImplementedException();

    public override void SetHorizontal() => throw new NotImplementedException();

    public override void SetVertical() => throw new NotImplementedException();
}
