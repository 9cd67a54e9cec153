using Kr.Content.World;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Where a drilling rig stands for a hole. Its hook and its drive have one distance from its middle: from there they have to come over the
/// hole, and over all casings that wait for it, from the first to the last.
/// </summary>
internal sealed class DrillStand(Vector2 hole)
{
    /// <summary>Metres from the middle of the rig to its hook, and to its drive.</summary>
    public const float REACH = 3.95f;

    /// <summary>Metres by which the drive may miss the hole, and the hook a casing, which is wide.</summary>
    private const float HOLE_SLACK = 0.6f, CASING_SLACK = 0.85f;

    /// <summary>The share of that within which the player is told to stop: who has stopped isn't sent away again.</summary>
    private const float ARRIVED = 0.85f;

    /// <summary>In which order the hole needs them.</summary>
    private static readonly string[] kinds = [KrCargoManager.CARGOID_DRILLHEAD, KrCargoManager.CARGOID_DRILLPIPE];

    /// <summary>Of the rig's middle, in the task's own space.</summary>
    private Vector2 place = Beside(hole, 0);

    public Vector3 Find(KrMissionCondition task) => When.OnSite(task, place);

    public List<Vector3> Outline => StandOutline.Box(place, width: 4.6f, length: 5.8f);

    /// <summary>Whether a rig can work from there. Where it can't, the place is found anew, for somebody may have moved a casing.</summary>
    /// <param name="step">1 to 4, as the hole counts them.</param>
    public bool Suits(KrMissionCondition task, Vector3 rig, int step)
    {
        const int Places = 24;
        Vector3 middle = When.OnSite(task, hole);
        // One that has fallen over doesn't tell where it will stand.
        Vector3[] casings = [.. from kind in kinds.Skip(step / 2) let piece = FindCasing(kind, middle)
            where piece && !piece.HasToppled select MiddleOf(piece)];
        float most = When.IsDriving ? ARRIVED : 1;
        if (Strain(rig) < most) return true;
        Vector2[] places = [.. Enumerable.Range(0, Places).Select(i => Beside(hole, i * MathF.Tau / Places))];
        // Casings may have been moved so far that no place suits all: the rig then moves once more for the later one.
        int needed = step % 2; // one is set, then drilled in
        while (casings.Length > needed && !Array.Exists(places, IsGood)) casings = casings[..^1];
        place = places.FirstOrDefault(IsGood, places[0]);
        return Strain(rig) < most;

        bool IsGood(Vector2 stand) => Strain(When.OnSite(task, stand)) < ARRIVED;

        // Above 1, something is out of reach.
        float Strain(Vector3 stand) =>
            casings.Aggregate(Missing(stand, middle) / HOLE_SLACK,
                (most, casing) => MathF.Max(most, Missing(stand, casing) / CASING_SLACK));
    }

    /// <summary>The nearest of a kind: those of another hole wait for it.</summary>
    public static KrCargoObject? FindCasing(string kind, Vector3 hole) => KrCargoManager.Instance.GetFreeCargos(kind)
        .Where(static piece => piece.IsLoose).MinBy(piece => KrUtil.Distance2d(piece.Position, hole))?.obj;

    public static Vector3 MiddleOf(KrCargoObject piece) => piece.Transform.ToWorldPoint(piece.cargoTrigger!.Center);

    private static float Missing(Vector3 stand, Vector3 work) => MathF.Abs(KrUtil.Distance2d(stand, work) - REACH);

    /// <summary>Before the hole, from where the rig only has to swing to the casings as set down, or round it from there.</summary>
    private static Vector2 Beside(Vector2 hole, float turned) => hole - REACH * new Vector2(MathF.Sin(turned), MathF.Cos(turned));
}
