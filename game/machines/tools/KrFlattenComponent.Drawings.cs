using Kr.Debugging;

namespace Kr.MachineSystem;

// Where the blade cuts, for whoever looks for a fault. Drawn while the debug menu shows the drawings of parts.
public partial class KrFlattenComponent
{
    public bool showPoints = true;

    /// <summary>Each point of the edge: brown while it carries earth, white while it is empty.</summary>
    private void DrawPoints()
    {
        const float MarkSize = 0.08f, Noticeable = 0.01f;
        for (int i = 0; i < points.Length; i++)
            KrDebugDraw.Sphere(Transform.ToWorldPoint(points[i]), MarkSize, differences[i] > Noticeable ? new(0.6f, 0.3f, 0) : Color.White);
    }
}
