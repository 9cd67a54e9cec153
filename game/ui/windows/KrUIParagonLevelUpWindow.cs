namespace Kr.UI;

/// <summary>Congratulates the player on a level beyond the last one.</summary>
public sealed class KrUIParagonLevelUpWindow : KrUIWindow<KrUIParagonLevelUpWindow.KrUIParagonLevelUpWindowData>
{
    public sealed class KrUIParagonLevelUpWindowData(int level) : KrUIWindowData
    {
        public int level = level;

        public override KrUISoundId WindowOpenSound => KrUISoundId.LEVEL_UP;
    }

    internal override void Build()
    {
        AddContent();
        FadeContent(Motion.Window);
    }

    protected override void OpenWindow(KrUIParagonLevelUpWindowData data) => Close(requeue: false);

    protected override void CloseWindow() => DeactivateWindow();
}
