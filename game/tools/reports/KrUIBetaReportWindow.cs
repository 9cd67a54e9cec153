/*
 * Shows a panel in which testers collect pictures of a fault and send them with a report. Create
 * builds it hidden, and Toggle or Show opens it; the strip of thumbnails is read from the files
 * that KrBugReporter lists when it is still empty. The list screenshotButtons ties each row of the
 * strip to its file, so adding, deleting and rebuilding must change the list and the rows
 * together. Taking a picture hides the panel until KrBugReporter answers, and sending ends by
 * reading the strip and the last number again.
 */
using Kr.Localization;

namespace Kr.UI;

/// <summary>Testers take pictures of what is wrong, and send them with a report.</summary>
public sealed class KrUIBetaReportWindow : KrBehaviour
{
    private const int MostScreenshots = 5, ScreenshotQuality = 75, ThumbnailWidth = 220;
    private const float Width = 620, LabelHeight = 40, Gap = 12, RowHeight = 190;

    private readonly List<Shot> screenshotButtons = [];

    private KrUIText lastTAN = null!;
    private ScrollView shots = null!;

    private sealed record Shot(SceneObject Row, string File);

    public bool IsActive => Object.ActiveSelf;

    public static KrUIBetaReportWindow Create(SceneObject hud)
    {
        // Six strips stand one above the other: the number, the thumbnails and four buttons. They
        // need five gaps between them and two at the edges, hence 7 * Gap. A new strip in Build
        // needs its height and a gap added here.
        Kit kit = Kit.Pinned(hud, "Report", new(0, 0.5f), Width, 4 * Kit.ButtonHeight + RowHeight + LabelHeight + 7 * Gap);
        KrUIBetaReportWindow window = kit.Parent.Add<KrUIBetaReportWindow>();
        window.Build(kit);
        window.Hide();
        return window;
    }

    public void Toggle()
    {
        if (IsActive) Hide();
        else Show(updateScreenshots: true);
    }

    public void Show(bool updateScreenshots)
    {
        ShowNumber();
        Object.SetActive(true);
        ShowDisplays(false);
        // A filled strip is kept as it is. AddScreenshot passes false because its callback adds
        // the new picture itself; with an empty strip the same picture could otherwise appear
        // twice, once from its file and once from the callback.
        if (updateScreenshots && screenshotButtons.Count == 0) UpdateScreenshotsButtons();
    }

    public void Hide()
    {
        Object.SetActive(false);
        ShowDisplays(true);
    }

    public void UpdateScreenshotsButtons()
    {
        foreach (Shot shot in screenshotButtons) shot.Row.Destroy();
        screenshotButtons.Clear();
        foreach (string path in KrBugReporter.GetScreenshots()) AddScreenshotButton(path);
    }

    private static string LanguageCode => KrTextManager.currentLanguage?.TwoLetterISOLanguageName ?? "en";

    /// <summary>
    /// There are two names to choose from: "de" gives howto_de.pdf, and any other language, such as
    /// "fr", gives howto_en.pdf.
    /// </summary>
    private static string HelpPath => Path.Combine(Folders.Delivered, "ClosedBeta", $"howto_{(LanguageCode == "de" ? "de" : "en")}.pdf");

    /// <summary>Opens the document that tells testers what is wanted.</summary>
    public static void ShowHelp()
    {
        Log.Info($"Two Letter Language: {LanguageCode}");
        Log.Info($"Trying to open: {HelpPath}");
        KrOpenDocumentNative.OpenDocument(HelpPath);
    }

    public void AddScreenshot()
    {
        if (screenshotButtons.Count >= MostScreenshots)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.Generic_Feedback, KrText.FeedbackScreenshotLimit, null);
            return;
        }
        // The panel goes away first so that it does not cover what the tester wants to show. The
        // callback has to bring it back.
        Hide();
        KrBugReporter.SaveScreenshot((picture, file) =>
        {
            // Comes before the result is looked at, so the panel returns after a failure as well.
            // An empty file name stands for a picture that was not saved, and the picture may then
            // be null.
            Show(updateScreenshots: false);
            if (file.Length > 0) AddScreenshotButton(picture!, file);
            else KrUIWindowController.ShowConfirmWindow(KrText.Generic_Feedback, KrText.FeedbackScreenshotLost, null);
        }, ScreenshotQuality);
    }

    public void SendReport() => KrBugReporter.SendBugReport(ServiceSettings.Get("mail", "feedback"), (status, number) =>
    {
        if (status == KrBugReporter.MailStatus.SendSelf)
            KrUIWindowController.ShowConfirmWindow(KrText.Generic_Feedback.Translate(), KrText.FeedbackThanksTan.Translate(number), null);
        else if (status == KrBugReporter.MailStatus.Send)
            KrUIWindowController.ShowConfirmWindow(KrText.Generic_Feedback, KrText.FeedbackThanks, null);
        else if (status == KrBugReporter.MailStatus.Failed)
            KrUIWindowController.ShowConfirmWindow(
                KrText.Generic_Feedback.Translate(), KrText.FeedbackNotSent.Translate(KrBugReporter.Archive), null);
        // Done for every status, even one that shows no message, so that the strip follows the
        // files KrBugReporter lists after the attempt.
        UpdateScreenshotsButtons();
        ShowNumber();
    });

    /// <summary>A smaller copy, each pixel taken from the nearest.</summary>
    public static Texture Resize(Texture source, int newWidth, int newHeight)
    {
        var result = new Texture(newWidth, newHeight, source.Format, mips: false) { Filter = TextureFilter.Point };
        int size = source.BytesPerPixel;
        for (int y = 0; y < newHeight; y++)
            for (int x = 0; x < newWidth; x++)
            {
                // The order of the whole-number divisions matters: the source row is rounded down
                // before it is multiplied by the width, or the index would land in the middle of a
                // row. From 4x4 to 2x2, the pixel x = 1, y = 1 gives 1 * 4 / 2 * 4 + 1 * 4 / 2 =
                // 10, which is row 2, column 2.
                int from = y * source.Height / newHeight * source.Width + x * source.Width / newWidth;
                source.Pixels.AsSpan(from * size, size).CopyTo(result.Pixels.AsSpan((y * newWidth + x) * size));
            }
        return result;
    }

    /// <summary>
    /// Keeps the proportions at the fixed width: 1920x1080 gives 1080 * 220 / 1920 = 123.75,
    /// rounded to 124.
    /// </summary>
    internal static int HeightOfThumbnail(int width, int height) => (int)MathF.Round((float)height * ThumbnailWidth / width);

    private static void ShowDisplays(bool show)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.ShowTopDisplays(show);
    }

    private void Build(Kit kit)
    {
        kit.Plate(kit.Area, Palette.Ground);
        // Each cut takes its strip off place, so the order of the calls below is the order on the
        // screen from top to bottom.
        Area place = kit.Area.Inset(Gap, Gap);
        lastTAN = kit.Label<KrUIText>(place.CutTop(LabelHeight, Gap), "", Lettering.Small, Palette.SoftText);
        shots = kit.List(place.CutTop(RowHeight, Gap), vertical: false);
        kit.Button(place.CutTop(Kit.ButtonHeight, Gap), "Add a screenshot", AddScreenshot);
        if (File.Exists(HelpPath)) kit.Button(place.CutTop(Kit.ButtonHeight, Gap), "How to report", ShowHelp);
        kit.Button(place.CutTop(Kit.ButtonHeight, Gap), "Send the report", SendReport, Rank.Main);
        kit.Button(place.CutTop(Kit.ButtonHeight), "Close", Hide);
    }

    private void ShowNumber() => lastTAN.Content = $"Last Tan: {KrBugReporter.LastTAN}";

    private void AddScreenshotButton(string path)
    {
        // A file that yields no picture gets no row, and the others are still shown.
        if (Sprite.FromFile(path) is { } picture) AddScreenshotButton(picture, picture.Size, path);
    }

    private void AddScreenshotButton(Texture image, string path)
    {
        Texture small = Resize(image, ThumbnailWidth, HeightOfThumbnail(image.Width, image.Height));
        AddScreenshotButton(Sprite.FromTexture(small), new(small.Width, small.Height), path);
    }

    private void AddScreenshotButton(Sprite picture, Vector2 size, string path)
    {
        float height = HeightOfThumbnail((int)size.X, (int)size.Y);
        Kit kit = Kit.Row(shots.Content!.Object, ThumbnailWidth, height + LabelHeight, "Screenshot");
        // Puts the newest picture first in the strip, while screenshotButtons gets it at the end:
        // the two run in opposite order.
        kit.Parent.Transform.SiblingIndex = 0;
        Shot shot = new(kit.Parent, path);
        Image card = kit.Plate(kit.Area, Palette.Control, name: "Thumbnail");
        Kit face = kit.In(card, kit.Area);
        // The picture lies on the card and must let the pointer through, or a press on it would
        // not reach the card's handler.
        face.Picture(picture, new(0, 0, ThumbnailWidth, height), Kit.Corner).IsPointerTarget = false;
        face.Label(new(0, height, ThumbnailWidth, LabelHeight), KrText.delete, Lettering.Small, Palette.Text, TextAlign.Center);
        kit.Pressable(card, () => OnDeleteScreenshot(shot));
        screenshotButtons.Add(shot);
    }

    private void OnDeleteScreenshot(Shot shot)
    {
        // A shot that has left the list, for instance through a rebuild, has no row to ask about.
        if (!screenshotButtons.Contains(shot)) return;
        KrUIWindowController.ShowConfirmWindow(KrText.Generic_Feedback, KrText.FeedbackDeleteScreenshot, () =>
        {
            screenshotButtons.Remove(shot);
            shot.Row.Destroy();
            if (File.Exists(shot.File)) File.Delete(shot.File);
        }, actionCancel: null);
    }
}
