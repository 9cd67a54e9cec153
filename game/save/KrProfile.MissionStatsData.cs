using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class MissionStatsData : StatsData, IEquatable<MissionStatsData>
    {
        public readonly Dictionary<string, SubmissionStatsData> submissionStats = [];

        /// <summary>
        /// What each part has paid that was done before the mission was given up. None is paid twice until the mission is finished, and
        /// those of a lesson never.
        /// </summary>
        public readonly Dictionary<string, int> paidParts = [];

        protected override void Fields(KrRecordFields fields)
        {
            base.Fields(fields);
            Fields(fields, submissionStats);
            fields.After(2.9f).Of(paidParts, static (fields, ref part, ref money) =>
            {
                fields.Of(ref part);
                fields.Of(ref money);
            });
        }

        public bool Equals(MissionStatsData? other) =>
            other is not null && submissionStats.DictEquals(other.submissionStats) && paidParts.DictEquals(other.paidParts)
            && HasEqualTimes(other);
    }
}
