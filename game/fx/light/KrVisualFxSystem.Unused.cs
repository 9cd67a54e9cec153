namespace Kr.VisualFx;

// What the delivered game never uses.
public partial class KrVisualFxSystem
{
    /// <summary>For renderers that show no baked light.</summary>
    [Unused] public static Texture GetNeutralLightMap() => LightMaps.Neutral;

    /// <summary>Calls back whenever the tile's light map has come; at once when it is there.</summary>
    [Unused] public static void RegisterForDoneLoadingLm(Int2 tile, Action callback) => LightMaps.AddListener(tile, callback);

    [Unused] public static void UnRegisterFromDoneLoadingLm(Int2 tile, Action callback) => LightMaps.RemoveListener(tile, callback);

    /// <summary>Gives the job that waits for the tile, or a new one; true when there was one.</summary>
    [Unused] public bool GetOrAddLightmapBakeJob(Int2 tile, out KrRuntimeLightMapBakeJob job) => rebaking.GetOrAddJob(tile, out job);
}
