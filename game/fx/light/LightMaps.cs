/*
 * Keeps the baked light of the ground: Near holds a picture for each loaded tile, World one for
 * everything, and TellShaders hands both to the shaders. Init must run first. Load then queues a
 * job and notes it in jobs; OnLoaded copies its bytes through texels into Near and calls the
 * tile's listeners and onLoaded. ChangeQuality empties Near and asks again for the tiles round the
 * centre, while Stop cancels the tile jobs and clears Near and the listeners.
 */
using System.Runtime.InteropServices;
using Kr.FileSystem;
using Kr.Scene.GridSystem;
using Kr.Shading;
using Kr.Threading;

namespace Kr.VisualFx;

/// <summary>
/// What the ground far from the camera loses of sun and sky and gets from lamps: one picture for each near tile, and one for the world.
/// </summary>
internal sealed class LightMaps(Action<Int2> onLoaded)
{
    private static readonly Dictionary<Int2, HashSet<Action>> listeners = [];
    private static readonly ShaderValue worldId = "GLOBAL_LIGHTMAP_TEX";
    private static Texture? neutral;

    /// <summary>Jobs that are queued or run, by tile.</summary>
    private readonly Dictionary<Int2, int> jobs = [];

    /// <summary>
    /// One buffer serves the tiles in turn. Its length must match LightmapRuntimeResolution, so
    /// MakeTexels runs again when the quality changes.
    /// </summary>
    private Color32[] texels = [];
    private bool isReady, isWorldAskedFor;

    public static Texture Neutral => neutral ??= Plain(1, "Neutral light map");

    public Texture? World { get; private set; }

    public bool IsLoading => jobs.Count > 0;

    private static KrLightmapArray Near => KrVisualFxSystem.lightMapArray;

    public void Init()
    {
        Near.ReInitArray();
        MakeTexels();
        World = Plain(KrVisualFxSystem.LIGHTMAP_RESOLUTION_HIGH, "Light map of the world");
        isReady = true;
        TellShaders();
    }

    public void Stop()
    {
        CancelJobs();
        Near.Clear();
        listeners.Clear();
    }

    public void Load(Int2 tile)
    {
        // A tile that is there or under way is not queued again, which keeps jobs at one job for
        // each tile.
        if (Near.LightMapLoaded(tile) || jobs.ContainsKey(tile)) return;
        var job = new KrLightMapLoadingJob(KrVisualFxSystem.GetShadowMapPath(tile.x, tile.y), OnLoaded)
        {
            index = tile,
            resolution = KrVisualFxSystem.LightmapRuntimeResolution,
        };
        jobs[tile] = KrThreading.QueueJob(job);
    }

    public void Unload(Int2 tile)
    {
        if (jobs.Remove(tile, out int job)) KrThreading.CancelJob(job);
        Near.RemoveLightmap(tile);
    }

    /// <summary>The map of the whole world comes with the first company that is played in it.</summary>
    public void LoadWorld()
    {
        if (isWorldAskedFor || !KrFileManager.StreamingFileExists(KrVisualFxSystem.GLOBAL_LIGHTMAP)) return;
        // Set only once the file is found, so a call without it can be repeated. This job is not
        // entered in jobs: IsLoading does not count it and CancelJobs leaves it alone.
        isWorldAskedFor = true;
        KrThreading.QueueJob(new KrLightMapLoadingJob(KrVisualFxSystem.GLOBAL_LIGHTMAP, OnWorldLoaded));
    }

    public void ChangeQuality()
    {
        if (!isReady) return;
        CancelJobs();
        Near.ReInitArray();
        MakeTexels();
        TellShaders();
        if (!KrGridManager.Instance || KrGridManager.Instance.grid is not { } grid) return;
        // With the centre at (5, 7) this asks for the nine tiles from (4, 6) to (6, 8).
        for (int x = -1; x <= 1; x++)
            for (int y = -1; y <= 1; y++) KrVisualFxSystem.LoadLightMapToTa(grid.currentCenter + new Int2(x, y));
    }

    public static void AddListener(Int2 tile, Action callback)
    {
        if (!listeners.TryGetValue(tile, out HashSet<Action>? ofTile)) listeners[tile] = ofTile = [];
        ofTile.Add(callback);
        // For a loaded tile no OnLoaded may follow, so the callback runs at once; it also stays
        // registered for later loads.
        if (Near.LightMapLoaded(tile)) callback();
    }

    public static void RemoveListener(Int2 tile, Action callback)
    {
        if (!listeners.TryGetValue(tile, out HashSet<Action>? ofTile)) return;
        ofTile.Remove(callback);
        if (ofTile.Count == 0) listeners.Remove(tile);
    }

    private void MakeTexels()
    {
        int size = KrVisualFxSystem.LightmapRuntimeResolution;
        texels = new Color32[size * size];
    }

    private void TellShaders()
    {
        ShaderGlobals.Values.Set(KrStandardShader.LightmapID, Near.lightMapTextureArray);
        ShaderGlobals.Values.Set(worldId, World);
    }

    private void CancelJobs()
    {
        foreach (int job in jobs.Values) KrThreading.CancelJob(job);
        jobs.Clear();
    }

    private void OnLoaded(KrJob finished)
    {
        var job = (KrLightMapLoadingJob)finished;
        // A job from before a change of quality has the old size. It is dropped before
        // jobs.Remove, since the entry may belong to a newer job for the same tile.
        if (job.resolution != KrVisualFxSystem.LightmapRuntimeResolution) return;
        // Removed before the length is tested, so that Load can queue the tile again after a short
        // read.
        jobs.Remove(job.index);
        int size = job.resolution * job.resolution * 4;
        if (job.result.bytesRead < size) return; // the log has told why
        job.result.byteBuffer.AsSpan(0, size).CopyTo(MemoryMarshal.AsBytes(texels.AsSpan()));
        Near.AddLightmap(job.index, texels);
        Near.Apply();
        if (listeners.TryGetValue(job.index, out HashSet<Action>? ofTile))
            foreach (Action listener in ofTile.ToArray()) listener();
        onLoaded(job.index);
    }

    private void OnWorldLoaded(KrJob finished)
    {
        KrLightMapLoadingJob.LmLoadingJobResult result = ((KrLightMapLoadingJob)finished).result;
        // A file that is too short leaves the neutral picture from Init in place.
        if (result.bytesRead < World!.Pixels.Length) return;
        result.byteBuffer.AsSpan(0, World.Pixels.Length).CopyTo(World.Pixels);
        World.Changed();
    }

    private static Texture Plain(int size, string name)
    {
        var texture = new Texture(size, size, mips: false, shape: TextureShape.Array) { Name = name, Wrap = TextureWrap.Clamp };
        MemoryMarshal.Cast<byte, Color32>(texture.Pixels.AsSpan()).Fill(KrVisualFxSystem.neutralTexel);
        return texture;
    }
}
