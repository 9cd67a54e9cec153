using Kr.Localization;
using Kr.Mission;

namespace Kr.UI;

// What a mission shows when something in it has ended.
public partial class KrUIWindowController
{
    private const float ACCOMPLISHMENT_SECONDS = 3;

    /// <summary>Celebrates a step or task. The callback runs when the window has gone.</summary>
    public static void ShowAccomplishmentWindow(KrMissionOperation missionState, int missionStateReward, Action? windowFinishedCallback)
    {
        string text = KrTextManager.GetTranslation("MissionOperation_" + missionState);
        if (missionStateReward > 0) text += "\n" + KrUIHelper.GetMoneyString(missionStateReward, KrUIHelper.KrColorFormat.Positive, false, true);
        ShowMessageWindow(text, windowFinishedCallback, ACCOMPLISHMENT_SECONDS, 0);
    }

    /// <summary>Shows what the mission has brought.</summary>
    public static void ShowMissionEndingWindow(KrMission missionToHandle, Action? callback)
    {
        KrText header = missionToHandle.State == KrMissionState.Finished ? KrText.missionEndingWindow_HeaderSuccess : KrText.missionEndingWindow_HeaderAbort;
        ShowConfirmWindow(header.Translate(), missionToHandle.metaData.Header, callback);
    }

    /// <summary>For the makers of the game.</summary>
    public static void SetMissionInfo(string text)
    {
        if (Instance && Instance.missionInfoLabel) Instance.missionInfoLabel.Content = text;
    }
}
