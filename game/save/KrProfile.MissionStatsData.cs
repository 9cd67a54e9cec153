using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class MissionStatsData : StatsData, IEquatable<MissionStatsData>
    {
        public readonly Dictionary<string, SubmissionStatsData> submissionStats = [];

        /// <summary>What each part has paid that was skipped since it was last done to its end, and each part of a lesson.</summary>
        public readonly Dictionary<string, int> paidParts = [];

        /// <summary>Those that were over when the mission was given up. Whoever takes it again goes on after them.</summary>
        public readonly List<string> partsBehind = [];

        /// <summary>It would have followed by itself on another mission, and the player has left it for later.</summary>
        public bool isPutOff;

        protected override void Fields(KrRecordFields fields)
        {
            base.Fields(fields);
            Fields(fields, submissionStats);
            fields.After(2.9f).Of(paidParts, static (fields, ref part, ref money) =>
            {
                fields.Of(ref part);
                fields.Of(ref money);
            });
            fields.After(3.0f).Of(partsBehind);
            fields.After(3.1f).Of(ref isPutOff);
        }

        public bool Equals(MissionStatsData? other) =>
            other is not null && submissionStats.DictEquals(other.submissionStats) && paidParts.DictEquals(other.paidParts)
            && partsBehind.SequenceEqual(other.partsBehind) && isPutOff == other.isPutOff && HasEqualTimes(other);
    }
}
