namespace Kr.UI;

/// <summary>Asks for a rating from 0 to 5 in half steps.</summary>
public sealed class KrUIRatingWindow : KrUIWindow<KrUIRatingWindow.KrUIRatingWindowData>
{
    public sealed class KrUIRatingWindowData : KrUIWindowData
    {
        public string header = "";
        public string bodyHeader = "";
        public string bodyFooter = "";
        public string textAccept = "";
        public string textCancel = "";

        /// <summary>Gets the rating.</summary>
        public Action<float>? actionAccept;
        public Action? actionCancel;

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_DISRUPTIVE;
    }

    internal override void Build()
    {
        AddContent();
        FadeContent(Motion.Window);
    }

    protected override void OpenWindow(KrUIRatingWindowData data) => Close(requeue: false);

    protected override void CloseWindow() => DeactivateWindow();
}
