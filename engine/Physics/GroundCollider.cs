using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// A square cell of ground heights, replaced at will while the game runs. It spans +x and +z from its object.
/// Triggers do not report it.
/// </summary>
public sealed class GroundCollider : Collider
{
    private readonly HeightSurface surface;

    public GroundCollider()
    {
        surface = new HeightSurface(this);
        SetHeights([0, 0, 0, 0]);
    }

    /// <summary>Edge length in metres; set it before the heights.</summary>
    public float Size { get; set; } = 25;

    /// <summary>
    /// Takes over a square grid of heights above the object, row by row with x first; the outer ones are shared with the neighbours.
    /// Wakes what stands where the ground has changed.
    /// </summary>
    public void SetHeights(ReadOnlySpan<float> heights)
    {
        if (surface.SetHeights(heights, Size) is not { } changed || Form is null) Reshape();
        else if (changed.Min.X <= changed.Max.X) surface.Wake(changed);
    }

    private protected override IColliderForm Shape(Vector3 scale) => surface;
}
