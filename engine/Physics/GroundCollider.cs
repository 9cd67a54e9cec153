namespace Kr.Engine;

/// <summary>A square cell of ground heights, replaced at will while the game runs. It spans +x and +z from its object and does not turn with it.</summary>
public sealed class GroundCollider : Collider
{
    /// <summary>Edge length in metres.</summary>
    public float Size { get; set; } = 25;

    /// <summary>
    /// Takes over a square grid of heights above the object, row by row with x first; the outer ones are shared with the neighbours.
    /// Wakes what stands on the cell.
    /// </summary>
    public void SetHeights(ReadOnlySpan<float> heights) => throw new NotImplementedException();
}
