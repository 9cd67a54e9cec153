/*
 * Narrows the earthwork base to levelling: the terrain goal is FLATTEN, and the nested record
 * describes the task with the same text key as the live condition.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>The player has to level the ground, from above and from below.</summary>
public sealed class KrConditionFlatten : KrConditionEarthwork
{
    public override Type MetaDataType => typeof(KrConditionFlattenMetaData);

    public override TerrainConditionType ConditionType => TerrainConditionType.FLATTEN;

    public override KrAchievements? Trade => KrAchievements.CompleteFlattenMissions;

    /// <summary>
    /// GetRequieredFunctions in the base pairs this with rank, so an unchanged condition asks for a
    /// machine with a blade of Rank1.
    /// </summary>
    protected override KrMachineCategory Tool => KrMachineCategory.Blade;

    protected override KrText HeaderText => KrText.ConditionFlatten_h;

    protected override KrText DescriptionText => KrText.ConditionFlatten_description;

    public sealed class KrConditionFlattenMetaData : KrMissionConditionMetaData
    {
        public override string GetSpecificDescription() => Describe(KrText.ConditionFlatten_description);
    }
}
