namespace Kr.Engine;

/// <summary>What a surface is made of. The world shader keeps one row of shading values for each.</summary>
public enum SurfaceKind : byte
{
    Paint, Plastic, Rubber, Steel, Chrome, Glass, Earth, Lamp, Marking, Plaster, Brick, RoofTile, Wood, Concrete, Bark, Leaf, Stone, Cloth,
}

/// <summary>
/// What the world shader knows of a corner besides its colour. Leaves keep their texture corner in Wear and Dirt. A lamp that belongs to
/// a group keeps the group's number (2, 3, 5, 11, 17, 19 or 23) in Wear: it burns while that number divides the renderer's value "_Input".
/// </summary>
[System.Runtime.InteropServices.StructLayout(System.Runtime.InteropServices.LayoutKind.Sequential)]
public record struct SurfaceCorner(SurfaceKind Kind, byte Wear = 0, byte Dirt = 0, byte Glow = 0);
