using Kr.FileSystem;
using Kr.Mission;
using Kr.Scene.GridSystem;
using Kr.Shading;

namespace Kr.VisualFx;

// What others ask of baked light. LightMaps fetches the delivered pictures, LightMapRebaking follows what is built.
public partial class KrVisualFxSystem
{
    public const int LIGHTMAP_RESOLUTION_HIGH = 512, LIGHTMAP_RESOLUTION_MEDIUM = 256, LIGHTMAP_RESOLUTION_LOW = 128,
        SHADOW_BYTE_BUFFER_SIZE = 1_048_576;

    /// <summary>Metres to a texel at full quality.</summary>
    public const float lightMapWorldResolution = 0.29296875f;

    public const string LIGHTMAP_TAG = "UseForLightmap", GLOBAL_LIGHTMAP = "ShadowMaps/global.lm";

    /// <summary>The texel of a place that nothing shades and no lamp lights.</summary>
    public static readonly Color32 neutralTexel = new(0, 0, 0, 127);

    /// <summary>Degrees: from where the sun shines in all light maps.</summary>
    public static readonly Vector3 bakingLightRotation = new(50, -30, 0);

    /// <summary>Without it the ground far away shows the world as it was at the beginning.</summary>
    public bool toggleLightmapRebaking = true;

    private readonly LightMaps lightMaps;
    private readonly LightMapRebaking rebaking;

    /// <summary>The picture of the whole world.</summary>
    public Texture? globalLM => lightMaps.World;

    public static int LightmapRuntimeResolution => EffectiveLightMapLevel switch
    {
        2 => LIGHTMAP_RESOLUTION_LOW, 1 => LIGHTMAP_RESOLUTION_MEDIUM, _ => LIGHTMAP_RESOLUTION_HIGH,
    };

    private static int EffectiveLightMapLevel =>
        KrQualitySettings.LightMaps == 0 && KrDeviceSpecs.isLowMemoryDevice ? 1 : KrQualitySettings.LightMaps;

    public static string GetShadowMapPath(int x, int y) => EffectiveLightMapLevel switch
    {
        1 => $"ShadowMaps/LowQuality/Shadow_Med_{x}_{y}.lm",
        2 => $"ShadowMaps/LowQuality/Shadow_Low_{x}_{y}.lm",
        _ => $"ShadowMaps/Shadow_{x}_{y}.lm",
    };

    public static bool CheckLightMapFileExistence(Int2 tile) => KrFileManager.StreamingFileExists(GetShadowMapPath(tile.x, tile.y));

    public static void LoadLightMapToTa(Int2 tile)
    {
        if (CheckLightMapFileExistence(tile)) Instance.LoadLightMap(tile);
    }

    public void LoadLightMap(Int2 tile) => lightMaps.Load(tile);

    public void UnloadLightMap(Int2 tile) => lightMaps.Unload(tile);

    /// <summary>Gives a renderer the light map of its tile, or that of the whole world.</summary>
    public static void BindLightMap(MeshRenderer renderer, Int2 tile, bool isGlobal)
    {
        renderer.Values = new ShaderValues();
        renderer.Values.Set(KrStandardShader.GlobalLightmapFloatID, KrStandardShader.GetGlobalLightmapFloat(isGlobal, tile.x, tile.y));
        Texture? map = isGlobal ? Instance.globalLM : lightMapArray.lightMapTextureArray;
        if (map) renderer.Values.Set(KrStandardShader.LightmapID, map);
    }

    /// <summary>The player has chosen another quality: all maps around the player come anew.</summary>
    public void ChangeLMQuality() => lightMaps.ChangeQuality();

    /// <summary>For a tile on which a mission has changed something. One without a site changes no light.</summary>
    public void QueueLightmapForRebakeMission(Int2 tile, KrMission mission) => rebaking.QueueMission(tile, mission);

    /// <summary>For a tile in which a site has changed its look.</summary>
    public void QueueLightmapForRebakeSite(Int2 tile, KrConstructionSite site) => rebaking.QueueSite(tile, site);

    public static void QueueLightmapDependencies(KrRuntimeLightMapBakeJob job, List<KrConstructionSite> sites)
    {
        foreach (KrConstructionSite site in sites) job.Enclose(site.ExtendedTopViewLightBakingBounds);
    }

    void IKrTileListener.OnLightMapLoad(Int2 tile) => LoadLightMapToTa(tile);

    void IKrTileListener.OnLightMapUnload(Int2 tile) => UnloadLightMap(tile);

    void IKrLoadingPart.OnLoadGround() => lightMaps.LoadWorld();
}
