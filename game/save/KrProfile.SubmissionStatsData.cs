using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class SubmissionStatsData : StatsData, IEquatable<SubmissionStatsData>
    {
        public uint skipCounter;
        public readonly Dictionary<string, ConditionStatsData> conditionStats = [];

        public override void Write(BinaryWriter writer)
        {
            base.Write(writer);
            WriteUInt32(writer, skipCounter);
            WriteEntries(writer, conditionStats);
        }

        protected override void Read(BinaryReader reader)
        {
            base.Read(reader);
            skipCounter = ReadUInt32(reader);
            ReadEntries(reader, conditionStats);
        }

        public bool Equals(SubmissionStatsData? other) =>
            other is not null && conditionStats.DictEquals(other.conditionStats) && HasEqualTimes(other);
    }
}
