using System.Runtime.InteropServices;
using Kr.FileSystem;
using Kr.Persistence;
using Kr.Scene.GridSystem;
using Kr.Shading;
using Kr.Threading;

namespace Kr.VisualFx;

// What the ground far from the camera loses of sun and sky and gets from lamps: one picture for each near tile, and one for the world.
public partial class KrVisualFxSystem
{
    public const int LIGHTMAP_RESOLUTION_HIGH = 512, LIGHTMAP_RESOLUTION_MEDIUM = 256, LIGHTMAP_RESOLUTION_LOW = 128,
        SHADOW_BYTE_BUFFER_SIZE = 1_048_576;

    /// <summary>Metres to a texel at full quality.</summary>
    public const float lightMapWorldResolution = 0.29296875f;

    public const string LIGHTMAP_TAG = "UseForLightmap", GLOBAL_LIGHTMAP = "ShadowMaps/global.lm";

    /// <summary>The texel of a place that nothing shades and no lamp lights.</summary>
    public static readonly Color32 neutralTexel = new(0, 0, 0, 127);

    /// <summary>Jobs that are queued or run, by tile.</summary>
    private static readonly Dictionary<Int2, int> loadingLightMapsJobs = [];

    private static readonly Dictionary<Int2, HashSet<Action>> lmLoadingDoneListeners = [];
    private static readonly ShaderValue globalLightMapId = "GLOBAL_LIGHTMAP_TEX";
    private static Texture? neutralLightMap;

    private static Color32[] SHADOW_COLOR_BUFFER = [];

    /// <summary>The picture of the whole world.</summary>
    public Texture? globalLM;

    private bool areLightMapsReady, isGlobalMapAskedFor;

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

    public void LoadLightMap(Int2 tile)
    {
        if (lightMapArray.LightMapLoaded(tile) || loadingLightMapsJobs.ContainsKey(tile)) return;
        var job = new KrLightMapLoadingJob(GetShadowMapPath(tile.x, tile.y), DoneLoadingLightMap)
        {
            index = tile,
            resolution = LightmapRuntimeResolution,
        };
        loadingLightMapsJobs[tile] = KrThreading.QueueJob(job);
    }

    public void UnloadLightMap(Int2 tile)
    {
        if (loadingLightMapsJobs.Remove(tile, out int job)) KrThreading.CancelJob(job);
        lightMapArray.RemoveLightmap(tile);
    }

    /// <summary>For renderers that show no baked light.</summary>
    public static Texture GetNeutralLightMap() => neutralLightMap ??= Plain(1, "Neutral light map");

    /// <summary>Gives a renderer the light map of its tile, or that of the whole world.</summary>
    public static void BindLightMap(MeshRenderer renderer, Int2 tile, bool isGlobal)
    {
        renderer.Values = new ShaderValues();
        renderer.Values.Set(KrStandardShader.GlobalLightmapFloatID, KrStandardShader.GetGlobalLightmapFloat(isGlobal, tile.x, tile.y));
        Texture? map = isGlobal ? Instance.globalLM : lightMapArray.lightMapTextureArray;
        if (map) renderer.Values.Set(KrStandardShader.LightmapID, map);
    }

    /// <summary>Calls back whenever the tile's light map has come; at once when it is there.</summary>
    public static void RegisterForDoneLoadingLm(Int2 tile, Action callback)
    {
        if (!lmLoadingDoneListeners.TryGetValue(tile, out HashSet<Action>? listeners)) lmLoadingDoneListeners[tile] = listeners = [];
        listeners.Add(callback);
        if (lightMapArray.LightMapLoaded(tile)) callback();
    }

    public static void UnRegisterFromDoneLoadingLm(Int2 tile, Action callback)
    {
        if (!lmLoadingDoneListeners.TryGetValue(tile, out HashSet<Action>? listeners)) return;
        listeners.Remove(callback);
        if (listeners.Count == 0) lmLoadingDoneListeners.Remove(tile);
    }

    /// <summary>The player has chosen another quality: all maps around the player come anew.</summary>
    public void ChangeLMQuality()
    {
        if (!areLightMapsReady) return;
        CancelLightMapJobs();
        lightMapArray.ReInitArray();
        SHADOW_COLOR_BUFFER = new Color32[LightmapRuntimeResolution * LightmapRuntimeResolution];
        TellLightMaps();
        if (!KrGridManager.Instance || KrGridManager.Instance.grid is not { } grid) return;
        for (int x = -1; x <= 1; x++)
            for (int y = -1; y <= 1; y++) LoadLightMapToTa(grid.currentCenter + new Int2(x, y));
    }

    void IKrTileListener.OnLightMapLoad(Int2 tile) => LoadLightMapToTa(tile);

    void IKrTileListener.OnLightMapUnload(Int2 tile) => UnloadLightMap(tile);

    /// <summary>The map of the whole world comes with the first company that is played in it.</summary>
    void IKrLoadingPart.OnLoadGround()
    {
        if (isGlobalMapAskedFor || !KrFileManager.StreamingFileExists(GLOBAL_LIGHTMAP)) return;
        isGlobalMapAskedFor = true;
        KrThreading.QueueJob(new KrLightMapLoadingJob(GLOBAL_LIGHTMAP, DoneLoadingGlobalLightMap));
    }

    private void InitLightMaps()
    {
        lightMapArray.ReInitArray();
        SHADOW_COLOR_BUFFER = new Color32[LightmapRuntimeResolution * LightmapRuntimeResolution];
        globalLM = Plain(LIGHTMAP_RESOLUTION_HIGH, "Light map of the world");
        areLightMapsReady = true;
        TellLightMaps();
    }

    private void TellLightMaps()
    {
        ShaderGlobals.Values.Set(KrStandardShader.LightmapID, lightMapArray.lightMapTextureArray);
        ShaderGlobals.Values.Set(globalLightMapId, globalLM);
    }

    private void StopLightMaps()
    {
        CancelLightMapJobs();
        lightMapArray.Clear();
        lmLoadingDoneListeners.Clear();
        lmsToRebake.Clear();
        lightmapDependencies.Clear();
    }

    private static void CancelLightMapJobs()
    {
        foreach (int job in loadingLightMapsJobs.Values) KrThreading.CancelJob(job);
        loadingLightMapsJobs.Clear();
    }

    private void DoneLoadingLightMap(KrJob finished)
    {
        var job = (KrLightMapLoadingJob)finished;
        if (job.resolution != LightmapRuntimeResolution) return;
        loadingLightMapsJobs.Remove(job.index);
        int size = job.resolution * job.resolution * 4;
        if (job.result.bytesRead < size) return; // the log has told why
        job.result.byteBuffer.AsSpan(0, size).CopyTo(MemoryMarshal.AsBytes(SHADOW_COLOR_BUFFER.AsSpan()));
        lightMapArray.AddLightmap(job.index, SHADOW_COLOR_BUFFER);
        lightMapArray.Apply();
        if (lmLoadingDoneListeners.TryGetValue(job.index, out HashSet<Action>? listeners))
            foreach (Action listener in listeners.ToArray()) listener();
        RebakeAfterLoading(job.index);
    }

    private void DoneLoadingGlobalLightMap(KrJob finished)
    {
        KrLightMapLoadingJob.LmLoadingJobResult result = ((KrLightMapLoadingJob)finished).result;
        if (result.bytesRead < globalLM!.Pixels.Length) return;
        result.byteBuffer.AsSpan(0, globalLM.Pixels.Length).CopyTo(globalLM.Pixels);
        globalLM.Changed();
    }

    private static Texture Plain(int size, string name)
    {
        var texture = new Texture(size, size, mips: false, shape: TextureShape.Array) { Name = name, Wrap = TextureWrap.Clamp };
        MemoryMarshal.Cast<byte, Color32>(texture.Pixels.AsSpan()).Fill(neutralTexel);
        return texture;
    }
}
