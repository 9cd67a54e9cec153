namespace Kr.Content.World;

/// <summary>A camera beside the road that lies nearest to a place.</summary>
/// <param name="Limit">Km/h that are allowed there.</param>
public sealed record SpeedTrapPlan(string Id, float X, float Z, float Limit);

public static partial class Plan
{
    public static readonly SpeedTrapPlan[] SpeedTraps =
        [new("SpeedTrap_AlderVale", -372, -389, 50), new("SpeedTrap_Brackwater", 745, 212, 50), new("SpeedTrap_Highmoor", -537, 632, 50)];
}
