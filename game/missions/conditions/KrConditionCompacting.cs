/*
 * Describes a rolling task to the earthwork base class, which gets from here the terrain state to
 * reach, the machine category, the texts and the progress of a single cell. The condition and its
 * record share Describe, so both word the task alike.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.Mission;

/// <summary>The player has to roll the ground.</summary>
public sealed class KrConditionCompacting : KrConditionEarthwork
{
    public override Type MetaDataType => typeof(KrConditionCompactingMetaData);

    public override TerrainConditionType ConditionType => TerrainConditionType.STATE;

    public override TerrainDataState TerrainState => TerrainDataState.COMPACTED;

    public override KrAchievements? Trade => KrAchievements.CompleteFlattenMissions;

    protected override KrMachineCategory Tool => KrMachineCategory.CompactingSoil;

    protected override KrText HeaderText => KrText.ConditionCompacting_h;

    protected override KrText DescriptionText => KrText.ConditionCompacting_description;

    public override string GetSpecificDescription() => Describe(rank);

    /// <summary>
    /// Static, so that the record can call it without a live condition; the rank is all that
    /// differs between callers.
    /// </summary>
    private static string Describe(KrMachineCategoryRank rank) => KrText.ConditionCompacting_description.Translate(
        KrUIHelper.GetColoredMarkedArea(), KrUIHelper.GetColoredLocationName("mission"),
        KrMissionMachineText.NameOf(KrMachineCategory.CompactingSoil, rank));

    public override void ShowDescription() => ShowNavigationDescription(DescriptionHeader, GetDescription(), KrText.okay);

    protected override float ProgressOf(KrTerrain cell) => cell.CompactedProgress;

    /// <summary>
    /// The rank comes from the first required function category, and further entries are ignored. A
    /// list that is null or empty gives Rank1.
    /// </summary>
    public sealed class KrConditionCompactingMetaData : KrMissionConditionMetaData
    {
        /// <summary>The machine that the task needs stands in the record, with its rank.</summary>
        public override string GetSpecificDescription() => Describe(requiredFunctionCategories is [var roller, ..]
            ? roller.rank : KrMachineCategoryRank.Rank1);
    }
}
