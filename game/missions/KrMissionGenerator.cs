namespace Kr.Mission;

/// <summary>Chooses the missions on offer.</summary>
public static partial class KrMissionGenerator
{
    /// <summary>Offers tutorials for the machines that the player has now.</summary>
    public static void UpdateAvailableTutorials() { }
}
