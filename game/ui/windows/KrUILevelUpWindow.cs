namespace Kr.UI;

/// <summary>Congratulates the player on a new level.</summary>
public sealed class KrUILevelUpWindow : KrUIWindow<KrUILevelUpWindow.KrUILevelUpWindowData>
{
    public sealed class KrUILevelUpWindowData(int level) : KrUIWindowData
    {
        public int level = level;

        public override KrUISoundId WindowOpenSound => KrUISoundId.LEVEL_UP;
    }

    internal override void Build()
    {
        AddContent();
        FadeContent(Motion.Window);
    }

    protected override void OpenWindow(KrUILevelUpWindowData data) => Close(requeue: false);

    protected override void CloseWindow() => DeactivateWindow();
}
