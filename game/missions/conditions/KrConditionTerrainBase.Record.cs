/*
 * Saves and loads how much of each cell was done, with Read taking the values in the order in
 * which Write puts them: the base's data, the count, then one number per cell.
 */
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

public abstract partial class KrConditionTerrainBase
{
    private const float FIRST_WITH_PROGRESS = 1.6f;

    public sealed class KrMissionConditionRestoreDataTerrain : KrMissionConditionRestoreData
    {
        /// <summary>How much was done in each cell.</summary>
        public List<float> fractionProgress = [];

        public override KrMissionConditionRestoreData Read(BinaryReader reader, float profileVersion)
        {
            base.Read(reader, profileVersion);
            // A profile of exactly 1.6 is also taken to have no list, so fractionProgress stays
            // empty for it and reading stops here.
            if (profileVersion <= FIRST_WITH_PROGRESS) return this;
            for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--)
                fractionProgress.Add(Math.Clamp(ReadSingle(reader), 0, 1));
            return this;
        }

        public override void Write(BinaryWriter writer)
        {
            base.Write(writer);
            WriteInt32(writer, fractionProgress.Count);
            foreach (float progress in fractionProgress) WriteSingle(writer, progress);
        }
    }
}
