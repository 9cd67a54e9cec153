using Kr.FileSystem;
using Kr.Scene.GridSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Pooling;

/// <summary>A solid box of the world. Only while a machine is near does a collider stand for it.</summary>
public sealed class KrDynamicCollider : ISerializableData, IEquatable<KrDynamicCollider>
{
    /// <summary>Where colliders wait that stand for nothing.</summary>
    public static readonly Vector3 STORE_POSITION = new(-5000);

    public Vector3 position, scale;
    public Quaternion rotation;
    public int layer;

    /// <summary>The box in the frame of the place above.</summary>
    public Vector3 colliderCenter, colliderSize;

    /// <summary>The site, the extension or the parked car that it belongs to; empty for the rest of a tile.</summary>
    public string constructionSiteID = "";

    // Not saved.
    public bool isActive;
    public SceneObject? reference;
    public int gridCoordsX, gridCoordsZ;

    public KrDynamicCollider() { }

    public KrDynamicCollider(KrPoint point, Vector3 offset, Vector3 size)
    {
        position = point.position;
        rotation = point.rotation;
        colliderCenter = offset;
        colliderSize = size;
        scale = Vector3.One;
        gridCoordsX = (int)MathF.Floor(position.X / KrGridManager.TILE_SIZE);
        gridCoordsZ = (int)MathF.Floor(position.Z / KrGridManager.TILE_SIZE);
    }

    public static ISerializableData CreateInstance() => new KrDynamicCollider();

    public void ResetToStorePosition()
    {
        if (isActive && reference) reference.Transform.Position = STORE_POSITION;
    }

    public bool Equals(KrDynamicCollider? other) =>
        other is not null && position.AlmostEquals(other.position) && MathF.Abs(Quaternion.Dot(rotation, other.rotation)) > 0.999999f
        && scale.AlmostEquals(other.scale) && layer == other.layer && colliderCenter.AlmostEquals(other.colliderCenter)
        && colliderSize.AlmostEquals(other.colliderSize) && constructionSiteID == other.constructionSiteID;

    public override bool Equals(object? obj) => obj is KrDynamicCollider other && Equals(other);

    /// <summary>Records that count as equal may differ in their last digits.</summary>
    public override int GetHashCode() => layer;

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteString(writer, constructionSiteID);
        WriteVector3(writer, position);
        WriteQuaternion(writer, rotation);
        WriteVector3(writer, scale);
        WriteInt32(writer, layer);
        WriteVector3(writer, colliderCenter);
        WriteVector3(writer, colliderSize);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        constructionSiteID = ReadString(reader);
        position = ReadVector3(reader);
        rotation = ReadQuaternion(reader);
        scale = ReadVector3(reader);
        layer = ReadInt32(reader);
        colliderCenter = ReadVector3(reader);
        colliderSize = ReadVector3(reader);
        return this;
    }
}
