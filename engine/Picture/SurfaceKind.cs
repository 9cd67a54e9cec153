namespace Kr.Engine;

/// <summary>What a surface is made of. The world shader keeps one row of shading values for each.</summary>
public enum SurfaceKind : byte
{
    Paint, Plastic, Rubber, Steel, Chrome, Glass, Earth, Lamp, Marking, Plaster, Brick, RoofTile, Wood, Concrete, Bark, Leaf, Stone, Cloth,
}

/// <summary>What the world shader knows of a corner besides its colour. Leaves keep their texture corner in Wear and Dirt.</summary>
[System.Runtime.InteropServices.StructLayout(System.Runtime.InteropServices.LayoutKind.Sequential)]
public record struct SurfaceCorner(SurfaceKind Kind, byte Wear = 0, byte Dirt = 0, byte Glow = 0);
