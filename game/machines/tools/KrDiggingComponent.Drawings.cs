using Kr.Debugging;
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// What the bucket touches, for whoever looks for a fault. Drawn while the debug menu shows the drawings of parts.
public partial class KrDiggingComponent
{
    [Flags]
    public enum DiggingDebugFlag { None = 0, HeightPoints = 1, OuterPoints = 2, InnerPoints = 4, EarthCheckPoints = 8 }

    private const float MarkSize = 0.05f;

    private static readonly Color red = new(1, 0, 0), green = new(0, 1, 0), grey = new(0.5f, 0.5f, 0.5f), magenta = new(1, 0, 1);

    /// <summary>The heights are left out at first: there are many, and they hide the others.</summary>
    public DiggingDebugFlag diggingDebug =
        DiggingDebugFlag.OuterPoints | DiggingDebugFlag.InnerPoints | DiggingDebugFlag.EarthCheckPoints;

    /// <summary>The line from which the tilt is taken, and the points that look for earth.</summary>
    private void DrawBucket()
    {
        if (firstPoint is not null && secondPoint is not null)
            KrDebugDraw.Arrow(firstPoint.Position, secondPoint.Position, red, arrowHeadLength: 0.05f);
        if (!diggingDebug.Has(DiggingDebugFlag.EarthCheckPoints)) return;
        foreach (Vector3 point in earthCheckPoints)
        {
            Vector3 at = Transform.ToWorldPoint(point);
            bool isBelow = at.Y <= KrTerrainManager.GetSmoothedHeightAtWorldPosition(at);
            KrDebugDraw.Sphere(at, MarkSize, isBelow ? magenta : Color.Black);
        }
    }

    private void DrawTexel(Vector3 at)
    {
        if (diggingDebug.Has(DiggingDebugFlag.HeightPoints)) KrDebugDraw.Sphere(at, MarkSize, grey);
        if (diggingDebug.Has(DiggingDebugFlag.OuterPoints) && TouchesOutside(at)) KrDebugDraw.Sphere(at, MarkSize, red);
        if (diggingDebug.Has(DiggingDebugFlag.InnerPoints) && TouchesInside(at)) KrDebugDraw.Sphere(at, MarkSize, green);
    }
}
