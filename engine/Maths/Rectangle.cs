/*
 * A flat rectangle whose left and lower edges belong to it but whose right and top edges do not,
 * so a point on the border of two neighbours is in just one.
 */
using System.Numerics;

namespace Kr.Engine;

/// <summary>A rectangle by its lower left corner and its size; y points up.</summary>
public record struct Rectangle(float X, float Y, float Width, float Height)
{
    public readonly float Right => X + Width;

    public readonly float Top => Y + Height;

    public readonly Vector2 Corner => new(X, Y);

    public readonly Vector2 Size => new(Width, Height);

    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public readonly bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>
    /// Strict comparisons: rectangles that only share an edge do not overlap.
    /// </summary>
    public readonly bool Overlaps(Rectangle other) => other.X < Right && X < other.Right && other.Y < Top && Y < other.Top;
}
