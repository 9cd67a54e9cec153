namespace Kr.TrafficSystem;

/// <summary>The cars on the roads.</summary>
public partial class KrTrafficSystemManager
{
    /// <summary>Takes a car off the road until it is needed again.</summary>
    public static void Store(TrafficSystemVehicle vehicle) => vehicle.Object.SetActive(false);
}
