/*
 * Keeps the figures of one part of a mission, together with those of its conditions by their UID,
 * which are saved inside its own record.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class SubmissionStatsData : StatsData, IEquatable<SubmissionStatsData>
    {
        public uint skipCounter;
        public readonly Dictionary<string, ConditionStatsData> conditionStats = [];

        protected override void Fields(KrRecordFields fields)
        {
            // The base fields come first in the file.
            base.Fields(fields);
            fields.Of(ref skipCounter);
            Fields(fields, conditionStats);
        }

        public bool Equals(SubmissionStatsData? other) =>
            other is not null && conditionStats.DictEquals(other.conditionStats) && HasEqualTimes(other);
    }
}
