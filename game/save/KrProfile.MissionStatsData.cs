using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class MissionStatsData : StatsData, IEquatable<MissionStatsData>
    {
        public readonly Dictionary<string, SubmissionStatsData> submissionStats = [];

        protected override void Fields(KrRecordFields fields)
        {
            base.Fields(fields);
            Fields(fields, submissionStats);
        }

        public bool Equals(MissionStatsData? other) =>
            other is not null && submissionStats.DictEquals(other.submissionStats) && HasEqualTimes(other);
    }
}
