using Kr.Roads;

namespace Kr.MachineSystem;

// Both edges of what the tool will cover, dashed on the ground ahead. A strip that nobody sees would be left between two of them.
public partial class KrRoadPaveComponent
{
    private const float TrackLength = 18; // metres of the track that are shown
    private const float DashesApart = 1.2f; // metres from one dash to the next
    private const float DashLength = 0.7f, DashWidth = 0.09f; // metres

    private const float DashHeight = 0.05f; // metres over the ground
    private const float LooksFrom = 1.5f; // metres over the machine from which the ground is looked for
    private const float LooksDown = 4; // metres down from there

    private static readonly int trackGround =
        KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround, KrLayer.PavingGround);

    private static readonly Mesh dash = KrMeshCreator.Plane(DashWidth, DashLength, "Edge of a track", Color.White);

    /// <summary>Metres from the middle of the tool to the edge of what it covers.</summary>
    private float halfTrack;

    /// <summary>Shows it in this frame.</summary>
    public void ShowTrack()
    {
        if (KrAdministration.CinematicActive || KrCargoManager.hookIndicatorMaterial is not { } paint) return;
        Transform body = machine.MainTransform!;
        Vector3 ahead = Vector3.Normalize(Transform.Forward with { Y = 0 });
        if (allowReverseWorking && machine.IsInReverse) ahead = -ahead;
        Vector3 aside = Vector3.Cross(Vector3.UnitY, ahead) * halfTrack;
        Vector3 from = Transform.Position with { Y = body.Position.Y + LooksFrom };
        Matrix4x4 look = Matrix4x4.CreateFromQuaternion(Turn.Look(ahead));
        for (float way = DashesApart; way < TrackLength; way += DashesApart)
        {
            ShowDash(from + ahead * way + aside, look, paint);
            ShowDash(from + ahead * way - aside, look, paint);
        }
    }

    /// <summary>
    /// 1 when the rest of the work lies to the right of the track, -1 when to its left, and 0 while the track is well used, or leads across
    /// the road.
    /// </summary>
    public int FindSideOfRest(KrRoadParent road)
    {
        const float WellUsed = 0.6f, Across = 9; // share of what a track can cover, and metres
        Vector3 right = Vector3.Normalize(Transform.Right with { Y = 0 }), middle = Transform.Position;
        int below = 0, toTheLeft = 0, toTheRight = 0;
        float first = float.MaxValue, last = float.MinValue;
        for (int i = 0; i < road.VertexState.Length; i++)
        {
            if (road.VertexState[i] == road.targetState) continue;
            float aside = Vector3.Dot(road.GetWorldPosition(i) - middle, right);
            first = MathF.Min(first, aside);
            last = MathF.Max(last, aside);
            if (MathF.Abs(aside) < halfTrack) below++;
            else if (aside < 0) toTheLeft++;
            else toTheRight++;
        }
        float width = last - first, most = MathF.Min(1, 2 * halfTrack / width) * (below + toTheLeft + toTheRight);
        if (below >= WellUsed * most || width > Across) return 0;
        return toTheLeft > toTheRight ? -1 : 1;
    }

    private static void ShowDash(Vector3 above, Matrix4x4 look, Material paint)
    {
        if (!Physics.Raycast(above, -Vector3.UnitY, out RayHit hit, LooksDown, trackGround, TriggerQuery.Ignore)) return;
        look.Translation = hit.Point + new Vector3(0, DashHeight, 0);
        Draw.Mesh(dash, look, paint, shadows: ShadowCasting.Off);
    }
}
