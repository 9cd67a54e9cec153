namespace Kr.UI;

/// <summary>Shows a picture that the player has taken, to be kept with a description.</summary>
public sealed class KrUIShareWindow : KrUIWindow<KrUIShareWindow.KrUIShareWindowData>
{
    public sealed class KrUIShareWindowData(Texture screenShot) : KrUIWindowData
    {
        public Texture screenShot = screenShot;

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_DISRUPTIVE;
    }

    internal override void Build()
    {
        AddContent();
        FadeContent(Motion.Window);
    }

    protected override void OpenWindow(KrUIShareWindowData data) => Close(requeue: false);

    protected override void CloseWindow() => DeactivateWindow();
}
