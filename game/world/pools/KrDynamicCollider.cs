using Kr.FileSystem;
using Kr.Localization;
using Kr.Persistence;
using Kr.Scene.GridSystem;

namespace Kr.Pooling;

/// <summary>A solid box of the world. Only while a machine is near does a collider stand for it.</summary>
public sealed class KrDynamicCollider : KrFieldRecord, IEquatable<KrDynamicCollider>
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
    /// <summary>What its owner asks money for from whoever runs into it.</summary>
    public KrText damage = KrText.trafficDamage;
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

    /// <summary>It has been the same in all versions.</summary>
    protected override float VersionOf(KrFile? file) => 0;

    protected internal override void Fields(KrRecordFields fields)
    {
        fields.Of(ref constructionSiteID);
        fields.Of(ref position);
        fields.Of(ref rotation);
        fields.Of(ref scale);
        fields.Of(ref layer);
        fields.Of(ref colliderCenter);
        fields.Of(ref colliderSize);
    }
}
