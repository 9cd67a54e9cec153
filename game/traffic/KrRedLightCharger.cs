namespace Kr.TrafficSystem;

/// <summary>Fines a machine that passes a red light.</summary>
public partial class KrRedLightCharger : KrBehaviour
{
    /// <summary>The body whose way through traffic lights counts.</summary>
    public Body? CachedRigidbody { get; set; }

    /// <summary>Begins to watch the body, or stops.</summary>
    public void HandleTriggerComponent(bool activate) { }
}
