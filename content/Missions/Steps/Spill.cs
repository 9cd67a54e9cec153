using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Tells for some seconds where a good part of a load has fallen that left the bucket nowhere over the truck's bed.</summary>
/// <param name="goodPart">Share of a bucket.</param>
internal sealed class Spill(float goodPart = 0.3f)
{
    private const float TOLD = 5; // seconds

    private KrDiggingComponent? known;
    private float held;
    private double until;
    private KrText told;

    public KrText? Look(KrMissionCondition task, PlayersDigger digger, KrBulkCargoComponent bed)
    {
        const float Spreads = 0.5f; // metres
        bool isOver = When.IsOver(bed, digger.Pin) || When.IsOver(bed, digger.Teeth);
        return Look(digger.Bucket, isOver, ArmReach.IsOverMarks(task, digger.Pin, Spreads) ? KrText.Hint_fellBack
            : IsBeside(bed, digger.Pin) ? KrText.Hint_fellBeside : null);
    }

    /// <param name="where">What is told if it falls now. Null where he may mean it.</param>
    public KrText? Look(KrDiggingComponent bucket, bool isOver, KrText? where)
    {
        float load = bucket.FillState;
        if (bucket != known) held = load;
        known = bucket;
        if (!isOver && load < held - goodPart)
        {
            if (where is { } text)
            {
                told = text;
                until = Clock.Now + TOLD;
            }
            held = load;
        }
        if (isOver || load > held) held = load;
        return Clock.Now < until ? told : null;
    }

    public static bool IsBeside(KrBulkCargoComponent bed, Vector3 place)
    {
        const float Beside = 6; // metres from its middle
        return KrUtil.Distance2d(place, bed.Middle) < Beside;
    }
}
