using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Tells for some seconds where a good part of a load has fallen that left the bucket nowhere over the truck's bed.</summary>
internal sealed class Spill
{
    private PlayersDigger? known;
    private float held;
    private double until;
    private KrText told;

    public KrText? Look(KrMissionCondition task, PlayersDigger digger, KrBulkCargoComponent bed)
    {
        const float GoodPart = 0.3f, Told = 5, Beside = 6, Spreads = 0.5f; // share of a bucket, seconds, and metres
        if (digger != known) held = digger.Load;
        known = digger;
        bool isOver = When.IsOver(bed, digger.Pin) || When.IsOver(bed, digger.Teeth);
        if (!isOver && digger.Load < held - GoodPart)
        {
            bool isInHole = ArmReach.IsOverMarks(task, digger.Pin, Spreads);
            if (isInHole || KrUtil.Distance2d(digger.Pin, bed.Middle) < Beside) until = Clock.Now + Told;
            told = isInHole ? KrText.Hint_fellBack : KrText.Hint_fellBeside;
            held = digger.Load;
        }
        if (isOver || digger.Load > held) held = digger.Load;
        return Clock.Now < until ? told : null;
    }
}
