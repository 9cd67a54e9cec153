using Kr.FileSystem;
using Kr.Scene.GridSystem;
using Kr.Shading;
using Kr.VisualFx;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>A mesh in its place in the world. It borrows a renderer while it is to be seen.</summary>
public sealed partial class KrMeshNode : ISerializableData
{
    /// <summary>Meshes that are drawn later than this stage cast no shadows.</summary>
    public const int LAST_SHADOW_STAGE = 12;

    private const int AFTER_OPAQUE = 11, BEFORE_TRANSPARENT = 16, NOT_ASKED = -99;

    /// <summary>Meshes that are needed so soon are loaded even behind the camera.</summary>
    private const int URGENT = 9;

    private const int MAX_DRAWING_LOD = 4;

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
    private int cameraEvent = KrPersistenceManager.BEFORE_OPAQUE, tileId = NOT_ASKED, customXCoord, customZCoord, compareValue;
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
        get => cameraEvent is KrPersistenceManager.BEFORE_OPAQUE or BEFORE_TRANSPARENT ? cameraEvent + 1 : cameraEvent;
        set => cameraEvent = value;
    }

    public Matrix4x4 Matrix => matrix;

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

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteInt32(writer, xCoord);
        WriteInt32(writer, zCoord);
        WriteString(writer, constructionSiteID);
        WriteVector3(writer, checkPosition);
        WriteInt32(writer, meshId);
        WriteInt32(writer, (int)materialId);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        xCoord = ReadInt32(reader);
        zCoord = ReadInt32(reader);
        constructionSiteID = ReadString(reader);
        checkPosition = ReadVector3(reader);
        meshId = ReadInt32(reader);
        materialId = (KrMaterials)ReadInt32(reader);
        Complete();
        if (cameraEvent == BEFORE_TRANSPARENT) cameraEvent = AFTER_OPAQUE;
        return this;
    }
}
