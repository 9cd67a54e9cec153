namespace Kr.Persistence;

/// <summary>A material of the world's meshes, and how they are treated.</summary>
public sealed class KrMaterialPersistence
{
    public KrMaterials id;

    /// <summary>Its texture among the resources; empty for one that needs none.</summary>
    public string texturePath = "";

    /// <summary>The value that takes the texture; empty for the main one.</summary>
    public string shaderPropertyName = "";

    public Material? mat;

    /// <summary>The coarsest level of detail at which its meshes are drawn.</summary>
    public byte LOD = 2;

    public bool applyLightmap;

    /// <summary>The texture goes with the manager.</summary>
    public bool autoUnload = true;

    [Unused] public bool isTextureArray, hasLowQualityVersion;

    /// <summary>When in a frame its meshes are drawn. Only those before <see cref="KrMeshNode.LAST_SHADOW_STAGE"/> cast shadows.</summary>
    public int cameraEvent = KrPersistenceManager.BEFORE_OPAQUE;

    /// <summary>Meshes with a smaller one are loaded first.</summary>
    public int loadingOrder = 99;

    /// <summary>Its texture is on the way.</summary>
    public bool isLoading;
}
