using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>
/// Names the key that brings the hook of a crane behind a truck's cab out or in. Which one does depends on how its arms stand: while the
/// outer one hangs, it comes out as it unfolds, and above its hinge it comes in.
/// </summary>
internal static class KnuckleCoach
{
    /// <summary>The least share of the tip's movement that has to go out or in.</summary>
    private const float OF_USE = 0.1f;

    /// <summary>The boom is slow, and takes hook and load up and down with it: the others come first.</summary>
    private const float BOOM_LAST = 0.5f;

    /// <summary>States between which a part moves. An arm that is folded further lays its hook on the truck.</summary>
    private const float AT_START = 0.03f, ARM_IS_FOLDED = 0.3f, AT_END = 0.97f;

    /// <param name="Outwards">The share of the tip's movement that goes out when the part extends; below 0 it comes in.</param>
    private sealed record Lever(string Part, InputElement Stick, float Start, Func<Vector3, float> Outwards)
    {
        public KrMovementComponent Moved => TruckCraneCoach.Find(Part)!;
    }

    private static readonly Lever[] levers =
    [
        new("CraneExtension1", InputElement.Thumbstick_Right, AT_START, static arm => arm.OnMap().Length()),
        new("CraneArm", InputElement.Thumbstick_Left, ARM_IS_FOLDED, static arm => -arm.Y),
        new("CraneBoom", InputElement.Thumbstick_Right, AT_START, static boom => -boom.Y * BOOM_LAST),
    ];

    /// <param name="missing">Metres that the tip has to come out; below 0 when it has to come in, and 0 when it hangs well enough.</param>
    public static KrMissionHint[] Reaching(Func<KrMissionCondition, float> missing) =>
    [
        .. levers.SelectMany(lever => Naming(lever, extends: true, missing)),
        .. levers.SelectMany(lever => Naming(lever, extends: false, missing)),
    ];

    private static KrMissionHint[] Naming(Lever lever, bool extends, Func<KrMissionCondition, float> missing)
    {
        return [Told(KrText.Crane_out, 1), Told(KrText.Crane_in, -1)];

        KrMissionHint Told(KrText text, int way) => new(text, task => missing(task) * way > 0 && FindBest(way) == (lever, extends))
        {
            Control = lever.Stick, IsAim = true, Detail = _ => lever.Moved.PictureOfControl(extends),
        };
    }

    /// <param name="way">1 for out, -1 for in.</param>
    private static (Lever Lever, bool Extends)? FindBest(int way)
    {
        (Lever, bool)? best = null;
        float most = OF_USE;
        foreach (Lever lever in levers)
        {
            KrMovementComponent part = lever.Moved;
            float share = lever.Outwards(Vector3.Normalize(TruckCraneCoach.Tip - part.Transform.Position)) * way;
            bool extends = share > 0, canMove = extends ? part.state < AT_END : part.state > lever.Start;
            if (!canMove || MathF.Abs(share) <= most) continue;
            most = MathF.Abs(share);
            best = (lever, extends);
        }
        return best;
    }
}
