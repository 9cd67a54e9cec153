namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class MissionStatsData : StatsData, IEquatable<MissionStatsData>
    {
        public readonly Dictionary<string, SubmissionStatsData> submissionStats = [];

        public override void Write(BinaryWriter writer)
        {
            base.Write(writer);
            WriteEntries(writer, submissionStats);
        }

        protected override void Read(BinaryReader reader)
        {
            base.Read(reader);
            ReadEntries(reader, submissionStats);
        }

        public bool Equals(MissionStatsData? other) =>
            other is not null && submissionStats.DictEquals(other.submissionStats) && HasEqualTimes(other);
    }
}
