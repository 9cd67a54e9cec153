/*
 * Adds a skip counter to the fields of StatsData. It is saved after them, and equality needs both
 * the counter and the times to match.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class ConditionStatsData : StatsData, IEquatable<ConditionStatsData>
    {
        public uint skipCounter;

        protected override void Fields(KrRecordFields fields)
        {
            base.Fields(fields);
            fields.Of(ref skipCounter);
        }

        public bool Equals(ConditionStatsData? other) => other is not null && skipCounter == other.skipCounter && HasEqualTimes(other);
    }
}
