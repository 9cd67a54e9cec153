namespace Kr.TrafficSystem;

public partial class KrTrafficSystemManager
{
    /// <summary>Most cars on the roads at once.</summary>
    public static int MaxVehicles { get; private set; } = 21;

    public static void SetTrafficDensity(KrGameSettings.KrTrafficDensity density) => MaxVehicles = 7 * (int)density;
}
