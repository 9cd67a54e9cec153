namespace Kr;

/// <summary>Keeps named boxes with a scene, for whoever builds the world: pieces of large meshes that belong together.</summary>
[Unused]
public sealed class KrBigMeshContainer : Component
{
    private const float HalfSize = 100;

    public string scene = "";
    public int selectedIndex;
    public List<Vector3> boundsMin = [], boundsMax = [];
    public List<string> boundsId = [];

    public void AddNewBounds()
    {
        boundsMin.Add(new(-HalfSize, 0, -HalfSize));
        boundsMax.Add(new(HalfSize, 0, HalfSize));
        boundsId.Add(Guid.NewGuid().ToString());
        selectedIndex = boundsMin.Count - 1;
    }

    /// <summary>Names the boxes that have no name yet.</summary>
    public void FixIdList()
    {
        while (boundsId.Count < boundsMin.Count) boundsId.Add(Guid.NewGuid().ToString());
    }
}
