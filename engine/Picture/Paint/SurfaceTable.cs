/*
 * Holds the light and detail values of each surface kind and lays them out as one block of bytes
 * for the shaders. Pack writes three runs of four floats: shading by kind, detail by kind, then
 * mean colours by layer. The enum values serve as positions in these runs, so enums, counts and
 * the shaders' layout must change together.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>The layers of the painted textures.</summary>
internal enum PaintLayer { Grass, Soil, Gravel, Asphalt, Rock, Concrete, Brick, Planks, Grime, Leaves }

/// <summary>How each <see cref="SurfaceKind"/> answers light.</summary>
internal static class SurfaceTable
{
    /// <summary>
    /// These set where each run starts. Kinds must exceed the highest SurfaceKind value, and Layers
    /// must equal the number of PaintLayer members.
    /// </summary>
    public const int Kinds = 18, Layers = 10;

    private readonly record struct Row(SurfaceKind Kind, float Rough, float Shine, float HoldsDirt, float ShowsWear, PaintLayer Detail,
        float DetailSize, float DetailDepth, float Bump);

    /// <summary>
    /// The order of rows is free, since Pack places each by its Kind. A kind without a row would
    /// keep zeros, and of two rows for one kind the later would win. Rows with Grime have no bump,
    /// as that layer is painted flat.
    /// </summary>
    private static readonly Row[] rows =
    [
        //                      rough  shine  dirt wear  detail               size  colour bump
        new(SurfaceKind.Paint,    0.27f, 0.045f, 1.0f, 1.0f, PaintLayer.Grime,    1.7f, 0.10f, 0),
        new(SurfaceKind.Plastic,  0.55f, 0.040f, 1.0f, 0.3f, PaintLayer.Grime,    1.3f, 0.12f, 0),
        new(SurfaceKind.Rubber,   0.80f, 0.030f, 1.5f, 0,    PaintLayer.Grime,    0.9f, 0.30f, 0),
        new(SurfaceKind.Steel,    0.48f, 0.300f, 1.0f, 0.6f, PaintLayer.Grime,    0.9f, 0.40f, 0),
        new(SurfaceKind.Chrome,   0.10f, 0.700f, 0.2f, 0,    PaintLayer.Grime,    1.0f, 0.02f, 0),
        new(SurfaceKind.Glass,    0.05f, 0.060f, 0.5f, 0,    PaintLayer.Grime,    1.6f, 0,     0),
        new(SurfaceKind.Earth,    0.95f, 0.020f, 0,    0,    PaintLayer.Soil,     1.6f, 0.90f, 1.00f),
        new(SurfaceKind.Lamp,     0.12f, 0.080f, 0.4f, 0,    PaintLayer.Grime,    1.0f, 0,     0),
        new(SurfaceKind.Marking,  0.70f, 0.040f, 0.6f, 2.5f, PaintLayer.Asphalt,  1.5f, 0.50f, 0.60f),
        new(SurfaceKind.Plaster,  0.90f, 0.030f, 0.7f, 0,    PaintLayer.Concrete, 2.4f, 0.35f, 0.35f),
        new(SurfaceKind.Brick,    0.85f, 0.030f, 0.6f, 0,    PaintLayer.Brick,    1.2f, 1.00f, 1.00f),
        new(SurfaceKind.RoofTile, 0.75f, 0.040f, 0,    0,    PaintLayer.Concrete, 1.3f, 0.80f, 0.40f),
        new(SurfaceKind.Wood,     0.70f, 0.040f, 0.6f, 0,    PaintLayer.Planks,   1.2f, 0.80f, 0.80f),
        new(SurfaceKind.Concrete, 0.85f, 0.030f, 0.8f, 0,    PaintLayer.Concrete, 2.2f, 0.70f, 0.60f),
        new(SurfaceKind.Bark,     0.95f, 0.020f, 0,    0,    PaintLayer.Rock,     1.1f, 1.00f, 1.00f),
        new(SurfaceKind.Leaf,     0.65f, 0.030f, 0,    0,    PaintLayer.Grime,    1.0f, 0,     0),
        new(SurfaceKind.Stone,    0.90f, 0.025f, 0.3f, 0,    PaintLayer.Rock,     2.6f, 0.90f, 1.00f),
        new(SurfaceKind.Cloth,    0.95f, 0.020f, 0.4f, 0,    PaintLayer.Grime,    0.7f, 0.20f, 0),
    ];

    /// <summary>As the shaders' Surfaces block wants it: shading rows, detail rows, then the mean colour of each texture.</summary>
    public static byte[] Pack(ReadOnlySpan<Vector3> means)
    {
        // 46 vectors of 16 bytes, 736 bytes in all.
        var values = new Vector4[Kinds * 2 + Layers];
        foreach (Row r in rows)
        {
            values[(int)r.Kind] = new(r.Rough, r.Shine, r.HoldsDirt, r.ShowsWear);
            // The layer travels as a float: Stone becomes (4, 2.6, 0.9, 1), as Rock is layer 4.
            values[Kinds + (int)r.Kind] = new((int)r.Detail, r.DetailSize, r.DetailDepth, r.Bump);
        }
        // Needs at least ten means, in the order of PaintLayer; fewer throw.
        for (int i = 0; i < Layers; i++) values[Kinds * 2 + i] = new(means[i], 0);
        return MemoryMarshal.AsBytes(values.AsSpan()).ToArray();
    }
}
