using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>Keeps cars away from a road block for as long as it stands.</summary>
internal sealed class BlockedRoad : Component
{
    private List<int> nodes = [];

    public Oblong Area { get; set; }

    protected override void OnEnable()
    {
        nodes = RoadLanes.Shared.NodesIn(Area);
        foreach (int node in nodes) KrTrafficSystemManager.RoadNetwork.BlockNode(node, Object.Name);
    }

    protected override void OnDisable()
    {
        foreach (int node in nodes) KrTrafficSystemManager.RoadNetwork.UnblockNode(node, Object.Name);
    }
}
