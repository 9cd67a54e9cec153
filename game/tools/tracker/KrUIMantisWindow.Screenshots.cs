/*
 * Hides the window, captures the display at the end of that frame and shows the window again, so
 * that it is not in its own picture. Each picture becomes a thumbnail row and a Shot with its JPEG
 * bytes. A press removes both together.
 */
using System.Collections;

namespace Kr.UI;

// Pictures that go with a report. A press on one takes it away.
public sealed partial class KrUIMantisWindow
{
    private const int Quality = 75;

    private readonly List<Shot> screenshots = [];

    private sealed record Shot(SceneObject Row, byte[] Data);

    private void OnAttachScreenshot() => KrAdministration.Instance.StartRoutine(CreateScreenshot());

    private IEnumerator CreateScreenshot()
    {
        Object.SetActive(false);
        yield return Wait.EndOfFrame;
        Texture? picture = Display.Capture();
        Object.SetActive(true);
        yield return null;
        if (picture is not null) AddScreenshotButton(picture);
    }

    private void AddScreenshotButton(Texture picture)
    {
        const float Height = ShotHeight - 2 * Kit.ListMargin;
        Kit row = Kit.Row(shots.Content!.Object, Height * picture.Width / picture.Height, Height, "Screenshot");
        var shot = new Shot(row.Parent, picture.ToJpeg(Quality));
        row.Thumbnail(row.Area, Sprite.FromTexture(picture), () => OnDeleteScreenshot(shot));
        screenshots.Add(shot);
    }

    private void OnDeleteScreenshot(Shot shot)
    {
        // A second press on the same shot finds nothing to remove, so the row is destroyed once.
        if (screenshots.Remove(shot)) shot.Row.Destroy();
    }
}
