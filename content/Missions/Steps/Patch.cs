using System.Numerics;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>An area of a site whose ground gets a new height.</summary>
/// <param name="Height">Metres above the level of the site.</param>
/// <param name="Corners">In their order: metres from the site's middle, to the right and away from the street.</param>
internal sealed record Patch(float Height, params Vector2[] Corners)
{
    /// <summary>Metres and texels along each side of a cell of the site.</summary>
    private const int CELL = 25, TEXELS = 128;

    public List<Vector3> Marks => [.. Corners.Select(static corner => new Vector3(corner.X, 0, corner.Y))];

    public static Patch Box(float height, Vector2 middle, float width, float depth)
    {
        Vector2 half = new Vector2(width, depth) / 2;
        return new(height, middle - half, middle + half with { X = -half.X }, middle + half, middle + half with { Y = -half.Y });
    }

    /// <summary>What is wanted of each cell of the site, column by column from the left, each from the street inwards.</summary>
    public List<KrTerrainConditionFraction> InCells(KrMissionMetaData site)
    {
        var cells = new List<KrTerrainConditionFraction>();
        Vector3[] marks = [.. Marks];
        for (float x = -site.xLength / 2f; x < site.xLength / 2f; x += CELL)
            for (float z = -site.zLength / 2f; z < site.zLength / 2f; z += CELL)
                cells.Add(new(null) { planarMinHeight = Height, conditionIndices = FindTexels(marks, new(x, 0, z)) });
        return cells;
    }

    private static int[] FindTexels(Vector3[] marks, Vector3 corner) =>
        [.. Enumerable.Range(0, TEXELS * TEXELS).Where(i => KrMath.PointInPolygon(marks, corner + MiddleOf(i)))];

    private static Vector3 MiddleOf(int texel) => new Vector3(texel % TEXELS + 0.5f, 0, texel / TEXELS + 0.5f) * CELL / TEXELS;
}
