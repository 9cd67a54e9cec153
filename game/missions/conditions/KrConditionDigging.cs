/*
 * Narrows the earthwork base to digging: the terrain goal is HEIGHTS_DOWN, and the nested record
 * describes the task with the same text key as the live condition.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>The player has to dig down to a depth.</summary>
public sealed class KrConditionDigging : KrConditionEarthwork
{
    public override Type MetaDataType => typeof(KrConditionDiggingMetaData);

    public override TerrainConditionType ConditionType => TerrainConditionType.HEIGHTS_DOWN;

    public override KrAchievements? Trade => KrAchievements.CompleteDiggingMissions;

    /// <summary>
    /// GetRequieredFunctions in the base pairs this with rank, so an unchanged condition asks for
    /// an excavator of Rank1.
    /// </summary>
    protected override KrMachineCategory Tool => KrMachineCategory.Excavator;

    protected override KrText HeaderText => KrText.ConditionDigging_h;

    protected override KrText DescriptionText => KrText.ConditionDigging_description;

    public sealed class KrConditionDiggingMetaData : KrMissionConditionMetaData
    {
        public override string GetSpecificDescription() => Describe(KrText.ConditionDigging_description);
    }
}
