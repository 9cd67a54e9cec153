namespace Kr.Persistence;

/// <summary>The materials of the world's own meshes, by the numbers that its data holds.</summary>
public enum KrMaterials
{
    Unknown = 0,
    Vegetation_LOD0 = 1,
    Vegetation_Bushes = 2,
    TiledTerrain_EVOI = 3,
    TransparentAtlas = 4,
    TA_128_TileableTextures_DVE = 5,
    MasterAtlas = 6,
    StaticTerrain_GravelPlant = 7,
    TA_256_Road_Sidewalk = 8,
    StaticTerrain_Mountains = 9,
    Road_Asphalt_tileable_Blend = 11,
    Road_Asphalt_wLines_Blend = 12,
    Road_Asphalt_wLines_BlendTerrain = 13,
    Road_Asphalt_woLines_Blend = 14,
    Road_Markings = 15,
    _128_ConstructionKit = 16,
    RebarGrid = 17,
    ConcreteFlow = 18,
    WoodBeam = 19,
    RoadUsage = 20,
    MasterAtlas_Buildings_VCols_Glow = 21,
    MasterAtlas_Big_VCols = 22,
    MasterAtlas_Small_VCols = 23,
    TiledTerrain_EVOI_VertexSplat = 24,
    Vegetation_BatchBillboard = 58,
}
