/*
 * Base of the figures kept for missions, submissions and conditions. Write and Read both run
 * through Fields, where a derived class adds its own after those of the base, so one list of
 * fields sets the format for both directions. UpdateData keeps the times without storing each of
 * them.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>Statistics of a mission or of one of its steps: how often and how fast it was done.</summary>
    public abstract class StatsData
    {
        public string UID = "";
        public uint completionCounter, abortCounter;
        /// <summary>
        /// The fastest time starts at the largest number, so that the first completion replaces it.
        /// </summary>
        public float fastestCompletion = float.MaxValue, slowestCompletion, averangeCompletion;

        /// <summary>Counts a completion.</summary>
        public void UpdateData(float time)
        {
            fastestCompletion = MathF.Min(fastestCompletion, time);
            slowestCompletion = MathF.Max(slowestCompletion, time);
            // Needs the count before this completion, so the counter goes up last. Times of 30 and
            // 50 give (0 * 0 + 30) / 1 = 30, then (30 * 1 + 50) / 2 = 40.
            averangeCompletion = (averangeCompletion * completionCounter + time) / (completionCounter + 1);
            completionCounter++;
        }

        public void Write(BinaryWriter writer) => Fields(new(writer));

        public static T Read<T>(BinaryReader reader, float version) where T : StatsData, new()
        {
            var stats = new T();
            stats.Fields(new(reader, version));
            return stats;
        }

        protected virtual void Fields(KrRecordFields fields)
        {
            fields.Of(ref UID);
            fields.Of(ref completionCounter);
            fields.Of(ref abortCounter);
            fields.Of(ref fastestCompletion);
            fields.Of(ref slowestCompletion);
            fields.Of(ref averangeCompletion);
        }

        protected static void Fields<T>(KrRecordFields fields, Dictionary<string, T> parts) where T : StatsData, new() =>
            fields.Of(parts, static (fields, ref uid, ref stats) =>
            {
                (stats ??= new()).Fields(fields);
                // The entry carries its own key, so the UID must be read first.
                uid = stats.UID;
            });

        /// <summary>
        /// Compares times exactly, and knows nothing of the fields that derived classes add.
        /// </summary>
        protected bool HasEqualTimes(StatsData other) =>
            UID == other.UID && completionCounter == other.completionCounter && abortCounter == other.abortCounter
            && fastestCompletion == other.fastestCompletion && slowestCompletion == other.slowestCompletion
            && averangeCompletion == other.averangeCompletion;
    }
}
