/*
 * Declares the eleven chunk lists of a saved game and adds no logic to the base class. Each list
 * has a number of its own, 1 to 11, in its attribute. The properties have no setter, so a list
 * object stays the same while the file object lives.
 */
namespace Kr.FileSystem;

/// <summary>The saved game of one slot.</summary>
[DataFileAttr("krp", 3, 2)]
public sealed class KrProfileFile : KrFile
{
    [DataChunkListAttr(1)] public KrFileDataList VehicleData { get; } = new();
    [DataChunkListAttr(2)] public KrFileDataList StoredVehicleData { get; } = new();
    [DataChunkListAttr(3)] public KrFileDataList CargoData { get; } = new();
    [DataChunkListAttr(4)] public KrFileDataList StoredCargoData { get; } = new();
    [DataChunkListAttr(5)] public KrFileDataList ProfileData { get; } = new();
    [DataChunkListAttr(6)] public KrFileDataList MissionData { get; } = new();
    [DataChunkListAttr(7)] public KrFileDataList LocationData { get; } = new();
    [DataChunkListAttr(8)] public KrFileDataList AchievementData { get; } = new();
    [DataChunkListAttr(9)] public KrFileDataList ConstructionSiteData { get; } = new();
    [DataChunkListAttr(10)] public KrFileDataList ProfileEcoData { get; } = new();
    [DataChunkListAttr(11)] public KrFileDataList CollectibleData { get; } = new();
}
