using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// A job may want the ground at a certain height. A line at the blade shows where that is.
public partial class KrFlattenComponent
{
    /// <summary>Metres of the line's thickness, and of its length beyond both ends of the blade together.</summary>
    private const float LineWidth = 0.05f, BeyondEnds = 0.7f;

    private static readonly Color yellow = new(1, 0.8f, 0);

    private static Material? paint;
    private static Mesh? line;

    /// <summary>Metres by which the edge stands over the ground as the job wants it there. Null where it wants none.</summary>
    public float? HeightOverGoal
    {
        get
        {
            Vector3 edge = Transform.ToWorldPoint(points[points.Length / 2]);
            KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(edge);
            if (!at.terrain || !at.terrain.MeasuresHeights) return null;
            return edge.Y - PointHeight - at.terrain.GetMinHeightAtIndex(at.x, at.y);
        }
    }

    /// <summary>Neither the blade nor earth hides it.</summary>
    private void ShowGoal()
    {
        if (!holdsLevel || HeightOverGoal is not { } height) return;
        paint ??= new Material("Unlit", "Height of the ground") { TestsDepth = false };
        line ??= KrMeshCreator.CubeCenterBottom(1, 1, 1, "Height of the ground");
        Vector3 edge = Transform.ToWorldPoint(points[points.Length / 2]);
        float length = MathF.Abs(points[^1].X - points[0].X) + BeyondEnds;
        Draw.Mesh(line, Matrix4x4.CreateScale(length, LineWidth, LineWidth) * Matrix4x4.CreateRotationY(MathF.Atan2(ahead.X, ahead.Z))
            * Matrix4x4.CreateTranslation(edge - new Vector3(0, height + PointHeight, 0)), paint, shadows: ShadowCasting.Off, tint: yellow);
    }
}
