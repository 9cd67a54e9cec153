using System.Collections;

namespace Kr.UI;

// Pictures that go with a report. A press on one takes it away.
public sealed partial class KrUIMantisWindow
{
    private const int Quality = 75;

    private readonly List<Shot> screenshots = [];

    private sealed record Shot(Button Button, byte[] Data);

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
        Kit kit = Kit.In(shots.Content!.Object);
        float width = ShotHeight * picture.Width / picture.Height;
        Shot shot = null!;
        Button button = kit.Thumbnail(new(0, 0, width, ShotHeight), Sprite.FromTexture(picture), () => OnDeleteScreenshot(shot));
        shot = new Shot(button, picture.ToJpeg(Quality));
        screenshots.Add(shot);
    }

    private void OnDeleteScreenshot(Shot shot)
    {
        if (screenshots.Remove(shot)) shot.Button.Object.Destroy();
    }
}
