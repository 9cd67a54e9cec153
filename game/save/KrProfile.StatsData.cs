using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>Statistics of a mission or of one of its steps: how often and how fast it was done.</summary>
    public abstract class StatsData
    {
        public string UID = "";
        public uint completionCounter, abortCounter;
        public float fastestCompletion = float.MaxValue, slowestCompletion, averangeCompletion;

        /// <summary>Counts a completion.</summary>
        public void UpdateData(float time)
        {
            fastestCompletion = MathF.Min(fastestCompletion, time);
            slowestCompletion = MathF.Max(slowestCompletion, time);
            averangeCompletion = (averangeCompletion * completionCounter + time) / (completionCounter + 1);
            completionCounter++;
        }

        public virtual void Write(BinaryWriter writer)
        {
            WriteString(writer, UID);
            WriteUInt32(writer, completionCounter);
            WriteUInt32(writer, abortCounter);
            WriteSingle(writer, fastestCompletion);
            WriteSingle(writer, slowestCompletion);
            WriteSingle(writer, averangeCompletion);
        }

        protected virtual void Read(BinaryReader reader)
        {
            UID = ReadString(reader);
            completionCounter = ReadUInt32(reader);
            abortCounter = ReadUInt32(reader);
            fastestCompletion = ReadSingle(reader);
            slowestCompletion = ReadSingle(reader);
            averangeCompletion = ReadSingle(reader);
        }

        protected bool HasEqualTimes(StatsData other) =>
            UID == other.UID && completionCounter == other.completionCounter && abortCounter == other.abortCounter
            && fastestCompletion == other.fastestCompletion && slowestCompletion == other.slowestCompletion
            && averangeCompletion == other.averangeCompletion;

        protected static void WriteEntries<T>(BinaryWriter writer, Dictionary<string, T> entries) where T : StatsData
        {
            WriteInt32(writer, entries.Count);
            foreach (T entry in entries.Values) entry.Write(writer);
        }

        protected static void ReadEntries<T>(BinaryReader reader, Dictionary<string, T> entries) where T : StatsData, new()
        {
            int count = CheckCount(reader, ReadInt32(reader));
            for (int i = 0; i < count; i++)
            {
                T entry = ReadEntry<T>(reader);
                entries.Add(entry.UID, entry);
            }
        }

        public static T ReadEntry<T>(BinaryReader reader) where T : StatsData, new()
        {
            var entry = new T();
            entry.Read(reader);
            return entry;
        }
    }
}
