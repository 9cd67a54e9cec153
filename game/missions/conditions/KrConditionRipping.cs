/*
 * Tells the shared earthwork logic what ripping means: the state of the ground has to become
 * RIPPED, and progress is read from each cell's RippedProgress.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>The player has to tear the ground up.</summary>
public sealed class KrConditionRipping : KrConditionEarthwork
{
    public override Type MetaDataType => typeof(KrConditionRippingMetaData);

    public override TerrainConditionType ConditionType => TerrainConditionType.STATE;

    public override TerrainDataState TerrainState => TerrainDataState.RIPPED;

    protected override KrMachineCategory Tool => KrMachineCategory.Ripping;

    protected override KrText HeaderText => KrText.ConditionRipping_h;

    protected override KrText DescriptionText => KrText.ConditionRipping_description;

    /// <summary>
    /// Goes with the RIPPED state above, so the two have to be changed together.
    /// </summary>
    protected override float ProgressOf(KrTerrain cell) => cell.RippedProgress;

    public sealed class KrConditionRippingMetaData : KrMissionConditionMetaData
    {
        /// <summary>
        /// Takes the same text as DescriptionText, so that both descriptions agree.
        /// </summary>
        public override string GetSpecificDescription() => Describe(KrText.ConditionRipping_description);
    }
}
