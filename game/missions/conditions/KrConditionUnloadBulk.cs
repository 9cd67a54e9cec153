/*
 * Asks for an area to be raised with a given material, or with any. While the condition runs, its
 * area and material stand in static fields of the unload component; InitCondition puts them there
 * and Release takes them back. The base class does the terrain work and gets the share of each
 * cell from ProgressOf, which counts a cell only if its ground type fits. The description is built
 * by one static method that the condition and its metadata record share.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to fill an area up with soil, gravel or sand. Nothing else can be tipped there meanwhile.</summary>
public sealed class KrConditionUnloadBulk : KrConditionTerrainBase
{
    /// <summary>Tells the player where the material is to be had.</summary>
    public bool useCustomSourceLocation;
    public string sourceLocationID = "GravelPlantEVO1";

    /// <summary>
    /// The very array handed to the unload component, kept so that Release can tell whether the
    /// static field still holds this condition's area; null while none is claimed.
    /// </summary>
    private Vector3[]? ownArea;

    public override Type MetaDataType => typeof(KrConditionUnloadBulkMetaData);

    public override TerrainConditionType ConditionType => TerrainConditionType.HEIGHTS_UP;

    protected override KrText HeaderText => KrText.ConditionUnloadBulk_h;

    protected override KrText DescriptionText => KrText.ConditionUnloadBulk_description;

    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() =>
        [new(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank1, 0)];

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        // The marker points are turned into world coordinates once, here, so moving the object
        // later does not move the area.
        ownArea = [.. markerPoints.Select(Transform.ToWorldPoint)];
        KrUnloadComponent.currentUnloadArea = ownArea;
        KrUnloadComponent.currentUnloadMaterial = targetGroundType;
        return base.InitCondition(restoreData);
    }

    /// <summary>Material of another kind on top is of no use.</summary>
    protected override float ProgressOf(KrTerrain cell) =>
        targetGroundType == GroundType.NONE || cell.groundType == targetGroundType ? cell.DiggingProgress : 0;

    protected override void Release()
    {
        base.Release();
        // Compares references, not points. If condition B has put its own array there before A is
        // released, the test fails for A, and B's area and material stay in force.
        if (ownArea is not null && KrUnloadComponent.currentUnloadArea == ownArea)
        {
            KrUnloadComponent.currentUnloadArea = null;
            KrUnloadComponent.currentUnloadMaterial = GroundType.NONE;
        }
        ownArea = null;
    }

    /// <summary>
    /// The ID is passed on only with the flag set, so a stored ID alone does not bring a source
    /// into the text.
    /// </summary>
    public override string GetSpecificDescription() => Describe(targetGroundType, useCustomSourceLocation ? sourceLocationID : "");

    private static string Describe(GroundType material, string source)
    {
        // NONE reads as any material, in line with ProgressOf, which then takes the digging
        // progress of a cell whatever its ground type.
        string type = material == GroundType.NONE ? KrText.Terrain_GroundType_Any.Translate() : KrTextManager.GetTranslation(material);
        string name = KrUIHelper.GetColoredString(type, KrUIHelper.COLOR_GREEN);
        string area = KrUIHelper.GetColoredMarkedArea();
        string site = KrUIHelper.GetColoredLocationName("mission");
        return source == "" ? KrText.ConditionUnloadBulk_description.Translate(name, area, site)
            : KrText.ConditionUnloadBulk_description_objectsource.Translate(name, area, site, KrUIHelper.GetColoredLocationName(source));
    }

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionUnloadBulkMetaData)metaData;
        record.groundType = targetGroundType;
        record.useCustomSourceLocation = useCustomSourceLocation;
        // Copied even when the flag is off; the record applies the flag itself when it builds its
        // description.
        record.sourceLocationID = sourceLocationID;
    }

    public sealed class KrConditionUnloadBulkMetaData : KrMissionConditionMetaData
    {
        public GroundType groundType;
        public bool useCustomSourceLocation;
        public string sourceLocationID = "";

        public override string GetSpecificDescription() => Describe(groundType, useCustomSourceLocation ? sourceLocationID : "");

        protected override void Fields(KrRecordFields fields)
        {
            fields.OfByte(ref groundType);
            fields.After(2.7f).Of(ref useCustomSourceLocation);
            fields.After(2.7f).Of(ref sourceLocationID);
            base.Fields(fields);
        }
    }
}
