using Kr.FileSystem;
using Kr.Scene.GridSystem;
using Kr.Shading;
using Kr.VisualFx;

namespace Kr.Persistence;

/// <summary>A mesh in its place in the world. It borrows a renderer while it is to be seen.</summary>
public sealed class KrMeshNode : ISerializableData
{
    /// <summary>Meshes that are drawn later than this stage cast no shadows.</summary>
    public const int LAST_SHADOW_STAGE = 12;

    private const int AfterOpaque = 11, BeforeTransparent = 16, NotAsked = -99;

    /// <summary>Meshes that are needed so soon are loaded even behind the camera.</summary>
    private const int Urgent = 9;

    private const int MaxDrawingLod = 4;

    public int xCoord, zCoord;

    /// <summary>The direction from the camera to it decides whether the mesh is drawn.</summary>
    public Vector3 checkPosition;

    public string constructionSiteID = "";
    public int meshId;
    public KrMaterials materialId;

    private Matrix4x4 matrix = Matrix4x4.Identity;
    private Material? material;
    private byte currentLOD = 255, drawingLOD = 99;
    private bool usingGlobalLM, useCustomLightmapCoord;
    private int cameraEvent = KrPersistenceManager.BEFORE_OPAQUE, tileId = NotAsked, customXCoord, customZCoord, compareValue;
    private Int2 tileCoords;
    private ShaderValue? shaderPropertyID;
    private MeshRenderer? renderer;

    public bool ValidMesh { get; set; }

    public bool UseLightmap { get; set; }

    /// <summary>The texture without which the material is not drawn.</summary>
    public string ShaderProperty { get; set; } = "";

    public ShaderValue ShaderPropertyID => shaderPropertyID ??= ShaderProperty;

    public int CameraEvent
    {
        get => cameraEvent is KrPersistenceManager.BEFORE_OPAQUE or BeforeTransparent ? cameraEvent + 1 : cameraEvent;
        set => cameraEvent = value;
    }

    [Unused] public Matrix4x4 Matrix => matrix;

    public Int2 Coords => new(xCoord, zCoord);

    private static KrPersistenceManager Streaming => KrPersistenceManager.Instance;

    public void SetCoords() => tileCoords = Coords;

    public void SetMatrix(Matrix4x4 place) => matrix = place;

    /// <summary>For sites that reach over the border of their tile.</summary>
    public void UseCustomLightMapCoord(int x, int z)
    {
        customXCoord = x;
        customZCoord = z;
        useCustomLightmapCoord = true;
    }

    /// <summary>Takes over what the tables say of its mesh and material.</summary>
    internal void Complete()
    {
        SetCoords();
        UseLightmap = Streaming.UseLightmap(materialId);
        CameraEvent = Streaming.GetCameraEvent(materialId);
        ValidMesh = Streaming.ContainsMesh(meshId);
        ShaderProperty = Streaming.GetShaderProperty(materialId);
        compareValue = Streaming.GetLoadingOrder(materialId);
    }

    public static ISerializableData CreateInstance() => new KrMeshNode();

    public void Write(BinaryWriter writer, Type declaredType, object instance) => Fields(new(writer));

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        Fields(new(reader, version: 0));              // it has been the same in all versions
        Complete();
        if (cameraEvent == BeforeTransparent) cameraEvent = AfterOpaque;
        return this;
    }

    private void Fields(KrRecordFields fields)
    {
        fields.Of(ref xCoord);
        fields.Of(ref zCoord);
        fields.Of(ref constructionSiteID);
        fields.Of(ref checkPosition);
        fields.Of(ref meshId);
        fields.Of(ref materialId);
    }

    /// <summary>Takes or returns the renderer, as the camera's place and direction ask for it.</summary>
    public void DrawMeshNode(Vector3 position, Vector3 direction)
    {
        if (!ValidMesh) return;
        if (tileId == NotAsked) tileId = Streaming.GetTileIndex(Coords);
        currentLOD = KrGridManager.Instance.GetLOD(Coords);
        drawingLOD = (byte)Math.Clamp(Streaming.GetLOD(materialId) - KrQualitySettings.ViewDistance, 0, MaxDrawingLod);
        KrMeshData entry = KrPersistenceManager.MeshPaths[meshId];
        if (compareValue <= Urgent) RequestMesh(entry);
        if (currentLOD > drawingLOD || !IsAhead(position, direction)) RemoveRenderer();
        else Show(entry);
    }

    public void AddRenderer()
    {
        bool isVisible = Streaming.IsTileIndexVisible(tileId);
        // Other cameras than the player's, such as that of the minimap, see the far ground where this one hides.
        if (IsRelevantForLOD() && (isVisible || renderer)) SetLowResActive(!isVisible);
        if (renderer)
        {
            renderer.Enabled = isVisible;
            return;
        }
        if (!isVisible || !KrPersistenceManager.MeshPaths.TryGetValue(meshId, out KrMeshData? entry) || !entry.mesh) return;
        renderer = KrPersistenceManager.GetRenderer();
        renderer.Mesh = entry.mesh;
        renderer.Material = material;
        PlaceRenderer(renderer.Transform);
        bool hasShadows = KrQualitySettings.Shadow;
        renderer.ReceivesShadows = hasShadows;
        renderer.Shadows = hasShadows && cameraEvent < LAST_SHADOW_STAGE ? ShadowCasting.On : ShadowCasting.Off;
        renderer.Object.Layer = (int)(drawingLOD <= 1 ? KRCullingLayer.Detail : KRCullingLayer.Default);
        if (UseLightmap) ApplyLightmap(renderer);
    }

    public void RemoveRenderer()
    {
        if (IsRelevantForLOD()) SetLowResActive(true);
        usingGlobalLM = false;
        if (!renderer) return;
        renderer.Enabled = false;
        KrPersistenceManager.ReturnRenderer(renderer);
        renderer = null;
    }

    public void ClearNode(bool unloadMesh)
    {
        RemoveRenderer();
        if (unloadMesh) Streaming.EnqueueMeshUnload(meshId);
    }

    /// <summary>Takes another renderer, after something has changed that it only learns at the beginning.</summary>
    public void RefreshNode()
    {
        RemoveRenderer();
        if (material is null || !HasTexture(material)) return;
        if (KrPersistenceManager.MeshPaths.TryGetValue(meshId, out KrMeshData? entry) && entry.mesh) AddRenderer();
    }

    /// <summary>While it is drawn, the tile is not shown as it looks from afar.</summary>
    public bool IsRelevantForLOD() => materialId is KrMaterials.TA_128_TileableTextures_DVE or KrMaterials.MasterAtlas;

    public void SetLowResActive(bool value) => Streaming.SetLowResActive(tileCoords, value);

    /// <summary>Next to the camera everything is drawn, and so is what is meant to be seen from much further away.</summary>
    private bool IsAhead(Vector3 position, Vector3 direction) =>
        Vector3.Dot(checkPosition - position, direction) > 0 || currentLOD == 0 || currentLOD <= drawingLOD - 2;

    private void Show(KrMeshData entry)
    {
        material ??= Streaming.RequestMaterial(materialId);
        RequestMesh(entry);
        if (!entry.isMeshLoaded) return;
        bool isFar = currentLOD >= 2;
        if (UseLightmap && renderer && usingGlobalLM != isFar) RemoveRenderer();
        if (materialId == KrMaterials.Unknown || HasTexture(material)) AddRenderer();
    }

    private void RequestMesh(KrMeshData entry)
    {
        if (!entry.isMeshLoaded && !entry.loadingRequested) Streaming.RequestMeshLoading(meshId, Coords, materialId);
    }

    /// <summary>A material that needs none always has it.</summary>
    private bool HasTexture(Material of) => !Streaming.NeedsTexture(materialId) || of.Values.GetTexture(ShaderPropertyID) is not null;

    private void PlaceRenderer(Transform place)
    {
        Matrix4x4.Decompose(matrix, out Vector3 scale, out Quaternion rotation, out Vector3 position);
        place.SetPose(position, rotation);
        place.LocalScale = scale;
    }

    /// <summary>Near tiles have a light map of their own; further away that of the whole world will do.</summary>
    private void ApplyLightmap(MeshRenderer on)
    {
        usingGlobalLM = currentLOD >= 2;
        KrVisualFxSystem.BindLightMap(on, useCustomLightmapCoord ? new(customXCoord, customZCoord) : Coords, usingGlobalLM);
    }
}
