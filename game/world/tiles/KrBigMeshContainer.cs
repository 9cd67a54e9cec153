namespace Kr;

/// <summary>Keeps named boxes with a scene, for whoever builds the world: pieces of large meshes that belong together.</summary>
public sealed class KrBigMeshContainer : Component
{
    private const float HALF_SIZE = 100;

    [Unused] public string scene = "";
    public int selectedIndex;
    public List<Vector3> boundsMin = [], boundsMax = [];
    public List<string> boundsId = [];

    [Unused]
    public void AddNewBounds()
    {
        boundsMin.Add(new(-HALF_SIZE, 0, -HALF_SIZE));
        boundsMax.Add(new(HALF_SIZE, 0, HALF_SIZE));
        boundsId.Add(Guid.NewGuid().ToString());
        selectedIndex = boundsMin.Count - 1;
    }

    /// <summary>Names the boxes that have no name yet.</summary>
    [Unused]
    public void FixIdList()
    {
        while (boundsId.Count < boundsMin.Count) boundsId.Add(Guid.NewGuid().ToString());
    }
}
