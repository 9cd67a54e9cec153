using Kr.Mission;

namespace Kr.UI;

public sealed partial class KrUIMissionEndingWindow
{
    /// <summary>The results of a mission that has ended.</summary>
    public sealed class KrUIMissionEndingWindowData(KrMission mission, Action? callback) : KrUIWindowData
    {
        public Action? callback = callback;

        public KrMission GetMissionData() => mission;
    }
}
