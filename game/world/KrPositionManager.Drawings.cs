/*
 * Shows recent area sweeps as arrows: SetInitialValues empties the buffer and hooks DrawLooks to
 * the update event, while CheckAreaForObjects adds entries in development builds.
 */
using System.Collections;
using Kr.Debugging;

namespace Kr;

// For developers: where a place was sought lately, green where it was free.
public partial class KrPositionManager
{
    private const int MostLooks = 50;

    private readonly CircularBuffer<(Vector3 From, Vector3 Way, bool IsTaken)> looks = new(MostLooks);

    public override IEnumerator SetInitialValues()
    {
        looks.Clear();
        RegisterForUpdateEvent(DrawLooks);
        yield return null;
    }

    private void DrawLooks()
    {
        if (!KrDebugDraw.IsShown) return;
        foreach (var (from, way, isTaken) in looks)
        {
            // Red means hits remained after filtering, so a wall shows red even when a listing
            // query finds no object.
            Color color = isTaken ? new(1, 0, 0) : new(0, 1, 0);
            KrDebugDraw.ArrowDirection(from, way, color);
            KrDebugDraw.ArrowDirection(from, -Vector3.UnitX, color);
        }
    }
}
