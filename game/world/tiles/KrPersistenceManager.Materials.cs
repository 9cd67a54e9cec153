using System.Collections;

namespace Kr.Persistence;

// The materials of the world's meshes.
public sealed partial class KrPersistenceManager
{
    /// <summary>Stage of a frame in which solid things are drawn.</summary>
    public const int BEFORE_OPAQUE = 10;

    private const string DefaultProperty = "_MainTex", TextureArrayFormat = "ETC2_RGBA8";

    /// <summary>Content sets them.</summary>
    public KrMaterialPersistence[] materials = [];

    [Unused] public bool ContainsId(KrMaterials id) => GetIndex(id) >= 0;

    public int GetIndex(KrMaterials id) => Array.FindIndex(materials, entry => entry.id == id);

    public byte GetLOD(KrMaterials id) => Find(id) is { } entry ? entry.LOD : (byte)0;

    public bool UseLightmap(KrMaterials id) => Find(id) is { applyLightmap: true };

    public int GetCameraEvent(KrMaterials id) => Find(id) is { } entry ? entry.cameraEvent : BEFORE_OPAQUE;

    public int GetLoadingOrder(KrMaterials id) => Find(id) is { } entry ? entry.loadingOrder : 100;

    public string GetShaderProperty(KrMaterials id) =>
        Find(id) is { shaderPropertyName.Length: > 0 } entry ? entry.shaderPropertyName : DefaultProperty;

    /// <summary>Its meshes wait until its texture has come.</summary>
    internal bool NeedsTexture(KrMaterials id) => Find(id) is { texturePath.Length: > 0 };

    /// <summary>Gives the material at once; its texture may still be on the way.</summary>
    public Material RequestMaterial(KrMaterials id)
    {
        if (Find(id) is not { mat: not null } entry)
        {
            Log.Warning($"The Material you requested is not setup in the KrMaterialLoader! Default material will be applied... {id}");
            return new Material("World", "Default");
        }
        if (entry.shaderPropertyName.Length == 0) entry.shaderPropertyName = DefaultProperty;
        bool lacksTexture = entry.texturePath.Length > 0 && entry.mat.Values.GetTexture(entry.shaderPropertyName) is null;
        if (lacksTexture && !entry.isLoading) StartRoutine(LoadTexture(entry));
        return entry.mat;
    }

    public void UnloadMaterial(KrMaterials id)
    {
        if (Find(id) is not { autoUnload: true, isTextureArray: false, mat: not null } entry || entry.texturePath.Length == 0) return;
        if (entry.texturePath == "TransparentAtlas_DIFF" || entry.mat.Values.GetTexture(GetShaderProperty(id)) is null) return;
        Resources.Release<Texture>(TexturePathOf(entry));
        entry.mat.Values.Set(GetShaderProperty(id), (Texture?)null);
    }

    private KrMaterialPersistence? Find(KrMaterials id)
    {
        foreach (KrMaterialPersistence entry in materials)
            if (entry.id == id) return entry;
        return null;
    }

    private static IEnumerator LoadTexture(KrMaterialPersistence entry)
    {
        entry.isLoading = true;
        AssetLoad<Texture> load = Resources.LoadAsync<Texture>(TexturePathOf(entry));
        yield return load;
        entry.mat!.Values.Set(entry.shaderPropertyName, load.Result);
        entry.isLoading = false;
    }

    private static string TexturePathOf(KrMaterialPersistence entry)
    {
        string path = entry.texturePath.Replace('\\', '/');
        if (entry.isTextureArray) return $"{path}_{TextureArrayFormat}";
        bool isCoarse = KrQualitySettings.TextureSize != KrQualitySettings.KrGraphicSettings.High && entry.hasLowQualityVersion;
        return isCoarse ? "LowQuality/" + path : path;
    }
}
