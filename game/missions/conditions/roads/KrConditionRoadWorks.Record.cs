/*
 * Builds the task text for milling, paving or rolling from the work type and machine rank, and
 * copies the type into a metadata record that can be written and read back. The live condition and
 * the record both go through CreateDescription, so their wording stays the same. UpdateMetaData
 * has to run after the type changes, or the record describes the earlier work.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

// What the player reads of it, and what the catalogue knows.
public sealed partial class KrConditionRoadWorks
{
    protected override KrText HeaderText => KrText.ConditionRoadWorks_h;

    protected override KrText DescriptionText => TextOf(type);

    public override void ShowDescription() => ShowNavigationDescription(DescriptionHeader, GetDescription(), KrText.okay);

    public override string GetSpecificDescription() => CreateDescription(type, rank);

    /// <summary>
    /// Static so that the record can call it without a live condition. Only the third text is given
    /// a machine name, so rank has no effect on milling or paving.
    /// </summary>
    public static string CreateDescription(RoadWorksType type, KrMachineCategoryRank rank)
    {
        string area = KrUIHelper.GetColoredMarkedArea();
        string site = KrUIHelper.GetColoredLocationName("mission");
        return type is RoadWorksType.Milling or RoadWorksType.Paving ? TextOf(type).Translate(area, site)
            : TextOf(type).Translate(area, site,
                KrMissionMachineText.NameOf(KrMachineCategory.CompactingAsphalt, rank));
    }

    /// <summary>
    /// The last arm takes Rolling and undefined values too: a stored 7 gives description3, and
    /// CreateDescription likewise passes it three arguments.
    /// </summary>
    private static KrText TextOf(RoadWorksType type) => type switch
    {
        RoadWorksType.Milling => KrText.ConditionRoadWorks_description1,
        RoadWorksType.Paving => KrText.ConditionRoadWorks_description2,
        _ => KrText.ConditionRoadWorks_description3,
    };

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        ((KrConditionRoadWorksMetaData)metaData).type = type;
    }

    public sealed class KrConditionRoadWorksMetaData : KrMissionConditionMetaData
    {
        public RoadWorksType type;

        /// <summary>The machine that the task needs stands in the record, with its rank.</summary>
        public override string GetSpecificDescription() => CreateDescription(type, requiredFunctionCategories is [var machine, ..]
            ? machine.rank : KrMachineCategoryRank.Rank1);

        /// <summary>
        /// The type goes ahead of the base data, and Read must keep that order. Its number is
        /// stored, so renumbering RoadWorksType changes what existing records mean.
        /// </summary>
        public override void Write(BinaryWriter writer, Type declaredType, object instance)
        {
            WriteInt32(writer, (int)type);
            base.Write(writer, declaredType, instance);
        }

        public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
        {
            type = (RoadWorksType)ReadInt32(reader);
            return base.Read(reader, declaredType, file);
        }
    }
}
