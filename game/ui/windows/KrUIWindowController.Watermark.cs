namespace Kr.UI;

// The game's name in the corner of pictures that players take.
public partial class KrUIWindowController
{
    private const string Watermark = "Groundwork";

    /// <summary>Canvas units: the size of the letters, their distance from the corner, and the room that they take.</summary>
    private const float WatermarkSize = 34, WatermarkMargin = 28, WatermarkWidth = 320;

    private const float WatermarkStrength = 0.8f;

    private Text? watermark;

    public static void ShowWatermark(bool show)
    {
        if (!Instance) return;
        Instance.HideWords(show);
        if (show) Instance.watermark = Instance.BuildWatermark();
        else if (Instance.watermark)
        {
            Instance.watermark.Object.Destroy();
            Instance.watermark = null;
        }
    }

    /// <summary>Notices, version and frame rate don't belong in a picture.</summary>
    private void HideWords(bool hide)
    {
        foreach (Component words in (Component[])
            [labelVersion, missionInfoLabel, labelFPS, labelLiveValuesTimeStamp, messageWindow, overlayWindow, accomplishmentWindow])
            words.Object.GetOrAdd<CanvasGroup>().Alpha = hide ? 0 : 1;
    }

    private Text BuildWatermark()
    {
        Text name = Object.AddChild<Text>("Watermark");
        name.UiRect.Pin(new(1, 0), new(1, 0), new(-WatermarkMargin, WatermarkMargin), new(WatermarkWidth, WatermarkSize * 1.3f));
        name.Font = Fonts.Bold;
        name.Size = WatermarkSize;
        name.Align = TextAlign.Right;
        name.Color = new(1, 1, 1, WatermarkStrength);
        name.Content = Watermark;
        return name;
    }
}
