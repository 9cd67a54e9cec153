namespace Kr.Persistence;

/// <summary>
/// The parts of the game that the player's company works with. Each puts itself here when it starts; until then it has no effect
/// and answers with the game's standard values.
/// </summary>
public static class KrProfileLinks
{
    private static readonly Absent absent = new();

    public static IKrGameState Game { get; set; } = absent;

    public static IKrEconomy Economy { get; set; } = absent;

    public static IKrBalancing Balancing { get; set; } = absent;

    public static IKrAchievementBook Achievements { get; set; } = absent;

    public static IKrFleet Fleet { get; set; } = absent;

    public static IKrHomebases Homebases { get; set; } = absent;

    public static IKrMissionBoard Missions { get; set; } = absent;

    public static IKrPlayerNotices Notices { get; set; } = absent;

    /// <summary>Deaf while the player does not agree.</summary>
    public static IKrAnalytics Analytics { get => KrAnalytics.trackingEnabled ? field : absent; set; } = absent;

    private sealed class Absent :
        IKrGameState, IKrEconomy, IKrBalancing, IKrAchievementBook, IKrFleet, IKrHomebases, IKrMissionBoard, IKrPlayerNotices, IKrAnalytics;
}
