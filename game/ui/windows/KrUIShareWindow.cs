/*
 * Shows a screenshot with a field for a description and saves both when the player accepts. The
 * data wraps the texture in a sprite, and OpenWindow puts it in and fits the frame to its shape.
 * While the window lives, Changed keeps the character count up to date and OnUpdate watches the
 * focus of the field to fade the picture. OnAccept saves first, then leaves a message to be shown
 * after closing; cancelling only closes. Both go through CloseWindow, which fades out before Leave
 * drops the sprite.
 */
using Kr.Localization;

namespace Kr.UI;

/// <summary>Shows a picture that the player has taken, to be kept with a description.</summary>
public sealed class KrUIShareWindow : KrUIWindow<KrUIShareWindow.KrUIShareWindowData>
{
    public sealed class KrUIShareWindowData(Texture screenShot) : KrUIWindowData
    {
        public Texture screenShot = screenShot;
        public Sprite thumbnail = Sprite.FromTexture(screenShot);

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_DISRUPTIVE;
    }

    private const float PictureWidth = KrUIWindowSheet.Width - 2 * KrUIWindowSheet.Margin;
    private const int MostCharacters = 140;
    private const float Gap = 20;

    /// <summary>Seconds for which the player can read where the picture is.</summary>
    private const float MessageDuration = 4;

    /// <summary>While the description is typed, the picture steps back.</summary>
    private const float FaintPicture = 0.75f;

    public KrUIWindowSheet sheet = null!;
    public Image screenshot = null!;
    public LayoutElement screenShotContainer = null!;
    public KrUIAnimationControl screenShotAnimationControl = null!;
    public InputField descriptionText = null!;
    public KrUIText signCountLabel = null!;

    private KrUIShareWindowData currentData = null!;
    private bool focusEvent;

    internal override void Build()
    {
        sheet = KrUIWindowSheet.Build(AddContent());
        SceneObject frame = sheet.Extras.AddChild("Picture");
        // Only the width is fixed here. The height depends on the picture and is set in
        // OpenWindow.
        screenShotContainer = frame.Add<LayoutElement>(static element => element.SetWidth(PictureWidth));
        screenshot = frame.AddChild<Image>("Screenshot");
        screenshot.UiRect.Stretch();
        screenshot.PreservesAspect = true;
        screenshot.IsPointerTarget = false;
        screenShotAnimationControl = Fading.On(screenshot.Object.Add<CanvasGroup>(), normal: 1, highlight: FaintPicture);

        SceneObject room = sheet.Extras.AddChild("Description");
        room.Add<LayoutElement>(element => element.SetHeight(Gap + Kit.ButtonHeight));
        Area row = new(0, Gap, PictureWidth, Kit.ButtonHeight);
        Kit kit = new(room, new(0, 0, PictureWidth, Gap + Kit.ButtonHeight));
        // The count takes its 130 and the gap from the right end of the row first, and the field
        // gets what is left. In the other order the two would overlap.
        signCountLabel = kit.Label<KrUIText>(row.CutRight(130, Gap), "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        descriptionText = kit.Field(row, "", "");
        FadeContent(Motion.Window, sheet.UiRect);
    }

    public override void InitWindow()
    {
        sheet.buttonAccept.onClick += OnAccept;
        sheet.buttonCancel.onClick += OnCancel;
        sheet.Above = descriptionText;
        // The limit has to stand before the first UpdateSignCount, which writes it into the label.
        descriptionText.CharacterLimit = MostCharacters;
        descriptionText.Changed.Add(UpdateSignCount);
        base.InitWindow();
        // The focus is polled in OnUpdate, and this registration is what gets it called.
        RegisterForUpdate(KrUIManager.Instance);
    }

    protected override void OpenWindow(KrUIShareWindowData data)
    {
        currentData = data;
        sheet.Fill(KrText.message_shareScreenshotHeader.Translate(), "", KrText.keepPicture.Translate(), KrText.cancel.Translate());
        screenshot.Sprite = data.thumbnail;
        ((Text)descriptionText.Placeholder!).Content = KrText.picture_words.Translate();
        // Opening doesn't change the text, so Changed can't be relied on to fill the label. An
        // empty field gives "(0/140)".
        UpdateSignCount(descriptionText.Value);
        // Keeps the proportions of the picture: one of 1920 x 1080 becomes 0.5625 times as high as
        // PictureWidth. PictureWidth comes first and is a float, so nothing is lost to
        // whole-number division.
        float height = PictureWidth / data.screenShot.Width * data.screenShot.Height;
        screenShotContainer.SetHeight(height);
        aniControl.StartAnimation(KrUIAnimation.State.Default, aniControl.duration);
        sheet.buttonAccept.Select();
    }

    private void UpdateSignCount(string text) => signCountLabel.Content = $"({text.Length}/{descriptionText.CharacterLimit})";

    public override void OnUpdate()
    {
        // Goes on only when the focus has changed since the last call, otherwise the animation
        // would be started anew with every update.
        if (descriptionText.IsFocused == focusEvent) return;
        focusEvent = descriptionText.IsFocused;
        screenShotAnimationControl.StartAnimation(focusEvent ? KrUIAnimation.State.Highlight : KrUIAnimation.State.Default, instant: false);
    }

    private void OnAccept()
    {
        // The button can still be pressed while the window fades out, and a second press would
        // save the picture again.
        if (!IsOpen || IsClosing) return;
        string? path = KrFacebookUtils.UploadScreenshot(currentData.screenShot, descriptionText.Value);
        string message = path is null ? KrText.hud_PictureFailed.Translate() : KrText.hud_PictureKept.Translate(NameWithFolder(path));
        // Must be set before Close, so that it is there when the window is deactivated. The text
        // is already made, so the callback needs neither the path nor currentData.
        actionOnDeactivate = () => KrUIWindowController.ShowMessageWindow(message, MessageDuration);
        KrAnalytics.LogScreenshotShared();
        Close(requeue: false);
    }

    /// <summary>A whole path is longer than the line.</summary>
    private static string NameWithFolder(string path) =>
        Path.Combine(Path.GetFileName(Path.GetDirectoryName(path)) ?? "", Path.GetFileName(path));

    private void OnCancel() => Close(requeue: false);

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, Leave, instant: false);

    private void Leave()
    {
        // Done only after the fade, as the picture would otherwise vanish while the window is
        // still visible.
        screenshot.Sprite = null;
        DeactivateWindow();
    }

    public override void OnBackButton(KrInputManager.ButtonState state) => PressByKey(sheet.buttonCancel, state, OnCancel);
}
