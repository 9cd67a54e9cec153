namespace Kr.TrafficSystem;

/// <summary>All roads as cars know them: nodes, by their numbers.</summary>
public sealed class KrTrafficSystemRoadNetwork
{
    public TrafficSystemNode[] trafficSystemNodes = [];

    public void BlockNode(int node, string siteID) => Find(node)?.Block(siteID);

    public void UnblockNode(int node, string siteID) => Find(node)?.Unblock(siteID);

    private TrafficSystemNode? Find(int node) => (uint)node < trafficSystemNodes.Length ? trafficSystemNodes[node] : null;
}
