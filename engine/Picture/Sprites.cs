/*
 * Builds one shared square and three shared materials, so changing one of them affects everything
 * drawn with it.
 */
using System.Numerics;

namespace Kr.Engine;

/// <summary>What particles and glares are drawn with when nothing else is given.</summary>
internal static class Sprites
{
    /// <summary>
    /// Side 1 around the origin, so a scale of 3 makes it 3 wide.
    /// </summary>
    public static readonly Mesh Square = Measured(new("square")
    {
        Vertices = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)], Indices = [0, 1, 2, 0, 2, 3],
    });

    public static readonly Material Puffs = new("Sprite", "puffs") { Blend = Blend.Alpha };

    public static readonly Material Glares = new("Glare", "glares") { Blend = Blend.Add };

    public static readonly Material Solid = new("World", "clods");

    /// <summary>
    /// Returns the mesh so that a field initializer can measure it.
    /// </summary>
    private static Mesh Measured(Mesh mesh)
    {
        mesh.Measure();
        return mesh;
    }
}
