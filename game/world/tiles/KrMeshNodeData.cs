namespace Kr.Persistence;

/// <summary>A mesh of its own in a tile, on a site or in an extension, as the world's data holds it.</summary>
public sealed class KrMeshNodeData
{
    public int xCoord, zCoord;

    /// <summary>The site whose ground or building it is; empty for the rest of a tile.</summary>
    public string constructionSite = "";

    /// <summary>From here the node's distance and direction are measured.</summary>
    public Vector3 checkPosition;

    public int meshID;
    public KrMaterials materialID;

    public KrMeshNodeData() { }

    public KrMeshNodeData(KrMeshNode node)
    {
        xCoord = node.xCoord;
        zCoord = node.zCoord;
        constructionSite = node.constructionSiteID;
        checkPosition = node.checkPosition;
        meshID = node.meshId;
        materialID = node.materialId;
    }

    public KrMeshNode GetMeshNode()
    {
        var node = new KrMeshNode
        {
            xCoord = xCoord,
            zCoord = zCoord,
            constructionSiteID = constructionSite,
            checkPosition = checkPosition,
            meshId = meshID,
            materialId = materialID,
        };
        node.Complete();
        return node;
    }

    public bool Equals(KrMeshNodeData? other) =>
        other is not null && xCoord == other.xCoord && zCoord == other.zCoord && constructionSite == other.constructionSite
        && checkPosition.AlmostEquals(other.checkPosition) && meshID == other.meshID && materialID == other.materialID;

    public override bool Equals(object? obj) => obj is KrMeshNodeData other && Equals(other);

    public override int GetHashCode() => meshID;
}
