namespace Kr.TrafficSystem;

/// <summary>A vehicle that the traffic on the roads knows of.</summary>
public partial class TrafficSystemVehicle : KrBehaviour;
