using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Tells whoever drives below a chute where the bed stands. From the driver's view nothing but the cab is below it, and the chute is out of
/// sight.
/// </summary>
internal static class ChuteCoach
{
    /// <summary>Metres from the middle of the bed to the chute within which it counts as missed, and not as far away.</summary>
    private const float NEAR = 6;

    /// <param name="mouth">Of the chute, in the world.</param>
    /// <param name="bed">What is to be filled.</param>
    public static KrMissionHint[] Under(Vector3 mouth, Func<KrBulkCargoComponent?> bed) =>
    [
        new(KrText.Hint_chuteAhead, _ => Misses(bed(), mouth, static (bed, chute) => IsInLine(bed, chute) && chute.Z > MiddleOf(bed)))
        {
            Goal = _ => mouth,
        },
        new(KrText.Hint_chuteBehind, _ => Misses(bed(), mouth, static (bed, chute) => IsInLine(bed, chute))) { Goal = _ => mouth },
        new(KrText.Hint_chuteBeside, _ => Misses(bed(), mouth, static (_, _) => true)) { Goal = _ => mouth },
    ];

    /// <summary>The bed is near the chute, but out of its reach, and stands to it as is asked.</summary>
    private static bool Misses(KrBulkCargoComponent? bed, Vector3 mouth, Func<KrBulkCargoComponent, Vector3, bool> isSo)
    {
        if (!bed || KrChuteSpout.Reaches(mouth, bed)) return false;
        return KrUtil.Distance2d(When.MiddleOf(bed), mouth) < NEAR && isSo(bed, bed.Transform.ToLocalPoint(mouth));
    }

    /// <summary>The chute reaches the bed when the truck drives straight on or back, also if it stands a little beside its lane.</summary>
    private static bool IsInLine(KrBulkCargoComponent bed, Vector3 chute) =>
        KrChuteSpout.Reaches(bed.Transform.ToWorldPoint(chute with { Z = MiddleOf(bed) }), bed);

    private static float MiddleOf(KrBulkCargoComponent bed) => (bed.minBounds.Z + bed.maxBounds.Z) / 2;
}
