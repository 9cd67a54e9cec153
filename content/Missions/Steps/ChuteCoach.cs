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
    /// <returns>Null where the chute reaches the bed, or is far away.</returns>
    public static Word? Under(Vector3 mouth, KrBulkCargoComponent bed)
    {
        if (KrChuteSpout.Reaches(mouth, bed) || KrUtil.Distance2d(bed.Middle, mouth) >= NEAR) return null;
        Vector3 chute = bed.Transform.ToLocalPoint(mouth);
        float middle = (bed.minBounds.Z + bed.maxBounds.Z) / 2;
        // Straight on or back is enough, also for a truck that stands a little beside its lane.
        bool isInLine = KrChuteSpout.Reaches(bed.Transform.ToWorldPoint(chute with { Z = middle }), bed);
        if (!isInLine) return Word.To(mouth, KrText.Hint_chuteBeside);
        return Word.To(mouth, chute.Z > middle ? KrText.Hint_chuteAhead : KrText.Hint_chuteBehind);
    }
}
