namespace Kr.TrafficSystem;

/// <summary>Barriers across a road or a pavement beside a construction site.</summary>
public sealed class KrTrafficBlocker : Component
{
    public BoxCollider? collider;
    [Unused] public bool isSharedByMultipleSites;
    [Unused] public Mission.KrConstructionSite[] linkedConstructionSites = [];
}
