/*
 * Supplies the values that make the shared earthwork condition a levelling task: the ground is to
 * be flattened, a blade is the tool, and the texts say so. How progress is measured is inherited
 * from the base class.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>The player has to give the ground a shape.</summary>
public sealed class KrConditionTerrainSculpting : KrConditionEarthwork
{
    public override Type MetaDataType => typeof(KrConditionTerrainSculptingMetaData);

    public override TerrainConditionType ConditionType => TerrainConditionType.FLATTEN;

    protected override KrMachineCategory Tool => KrMachineCategory.Blade;

    protected override KrText HeaderText => KrText.ConditionTerrainSculpting_h;

    protected override KrText DescriptionText => KrText.ConditionTerrainSculpting_description;

    public sealed class KrConditionTerrainSculptingMetaData : KrMissionConditionMetaData
    {
        /// <summary>
        /// Needs only the text key, so the record can describe the task without the live condition.
        /// </summary>
        public override string GetSpecificDescription() => Describe(KrText.ConditionTerrainSculpting_description);
    }
}
