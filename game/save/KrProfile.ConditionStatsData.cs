using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed class ConditionStatsData : StatsData, IEquatable<ConditionStatsData>
    {
        public uint skipCounter;

        public override void Write(BinaryWriter writer)
        {
            base.Write(writer);
            WriteUInt32(writer, skipCounter);
        }

        protected override void Read(BinaryReader reader)
        {
            base.Read(reader);
            skipCounter = ReadUInt32(reader);
        }

        public bool Equals(ConditionStatsData? other) => other is not null && skipCounter == other.skipCounter && HasEqualTimes(other);
    }
}
