namespace Kr.Mission;

/// <summary>Chooses the missions on offer.</summary>
public static partial class KrMissionGenerator
{
    /// <summary>Offers missions that suit the player's level.</summary>
    public static void GenerateMissions() => KrEvents.MissionsGenerated.Fire(KrMissionManager.Instance, new KrMissionGeneratedArgs());

    /// <summary>Offers tutorials for the machines that the player has now.</summary>
    public static void UpdateAvailableTutorials() { }
}
