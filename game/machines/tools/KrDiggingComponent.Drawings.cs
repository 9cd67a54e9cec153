using Kr.Debugging;
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// What the bucket touches, for whoever looks for a fault. Drawn while the debug menu shows the drawings of parts.
public partial class KrDiggingComponent
{
    [Flags]
    public enum DiggingDebugFlag { None = 0, HeightPoints = 1, OuterPoints = 2, InnerPoints = 4, EarthCheckPoints = 8 }

    [Flags]
    public enum ShowCollidingPoints { None = 0, Dots = 4, Connections = 8 }

    private const float MarkSize = 0.05f, DotLength = 0.1f;

    private static readonly Color red = new(1, 0, 0), green = new(0, 1, 0), grey = new(0.5f, 0.5f, 0.5f), magenta = new(1, 0, 1);

    /// <summary>The heights are left out at first: there are many, and they hide the others.</summary>
    public DiggingDebugFlag diggingDebug =
        DiggingDebugFlag.OuterPoints | DiggingDebugFlag.InnerPoints | DiggingDebugFlag.EarthCheckPoints;

    /// <summary>Where ground and bucket touch: a short cross at each place, and lines that lead from the bucket to them.</summary>
    public ShowCollidingPoints showCollidingPoints = ShowCollidingPoints.Dots;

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
        bool isOutside = TouchesOutside(at), isInside = TouchesInside(at);
        if (diggingDebug.Has(DiggingDebugFlag.OuterPoints) && isOutside) KrDebugDraw.Sphere(at, MarkSize, red);
        if (diggingDebug.Has(DiggingDebugFlag.InnerPoints) && isInside) KrDebugDraw.Sphere(at, MarkSize, green);
        if (isOutside || isInside) DrawContact(at);
    }

    private void DrawContact(Vector3 at)
    {
        if (showCollidingPoints.Has(ShowCollidingPoints.Dots))
        {
            KrDebugDraw.Line(at, at - Vector3.UnitY * DotLength, Color.White);
            KrDebugDraw.Line(at, at + Transform.Right * DotLength, Color.White);
        }
        if (showCollidingPoints.Has(ShowCollidingPoints.Connections)) KrDebugDraw.Line(Transform.Position, at, grey);
    }
}
