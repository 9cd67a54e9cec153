using Kr.Mission;

namespace Kr.UI;

// What a mission shows when something in it has ended.
public partial class KrUIWindowController
{
    /// <summary>Celebrates a step or task. The callback runs when the window has gone, also when something else has ended it.</summary>
    public static void ShowAccomplishmentWindow(KrMissionOperation missionState, int missionStateReward, Action? windowFinishedCallback) =>
        Queue(static windows => windows.accomplishmentWindow, new(missionState, missionStateReward, windowFinishedCallback));

    /// <summary>Shows what the mission has brought, and pays the bonus for the player's skills. The callback runs after that.</summary>
    public static void ShowMissionEndingWindow(KrMission missionToHandle, Action? callback) =>
        Queue(static windows => windows.missionEndingWindow, new(missionToHandle, callback));

    /// <summary>For the makers of the game.</summary>
    public static void SetMissionInfo(string text)
    {
        if (Instance && Instance.missionInfoLabel) Instance.missionInfoLabel.Content = text;
    }
}
