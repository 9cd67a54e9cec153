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

    public override string GetSpecificDescription() => CreateDescription(isMetaData: false, type);

    public static string CreateDescription(bool isMetaData, RoadWorksType type)
    {
        string area = KrUIHelper.GetColoredMarkedArea();
        string site = KrUIHelper.GetColoredLocationName("mission");
        return type is RoadWorksType.Milling or RoadWorksType.Paving ? TextOf(type).Translate(area, site)
            : TextOf(type).Translate(area, site,
                KrMissionMachineText.NameOf(KrMachineCategory.CompactingAsphalt, KrMachineCategoryRank.Rank1));
    }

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

        public override string GetSpecificDescription() => CreateDescription(isMetaData: true, type);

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
