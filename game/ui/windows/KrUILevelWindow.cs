/*
 * Lays out and runs a sheet that a derived window completes with a badge, a name for the number
 * and, if it likes, more words. Build must come first, since it creates the labels, the button and
 * the shine that the other methods use without a check. A derived OpenWindow then calls Show,
 * which fills in the level and its text and starts the animations. Confirm and back both end in
 * Close; CloseWindow fades the sheet out, and only then does Leave stop what still runs and
 * deactivate the window.
 */
using Kr.Localization;
using Kr.Mission;

namespace Kr.UI;

/// <summary>Congratulates the player on a level: the number on the left, what it means on the right.</summary>
public abstract class KrUILevelWindow<T> : KrUIWindow<T> where T : KrUIWindowData
{
    private const float SideWidth = 440;
    private const float ShineAlpha = 0.16f;
    private protected const float TextHeight = 160, ButtonWidth = 320;
    /// <summary>
    /// The button's row and a gap of 28 above it, for derived windows that put something between
    /// the text and the button.
    /// </summary>
    private protected const float ButtonRoom = Kit.ButtonHeight + 28;

    private static readonly Lettering numberType = new(180, FontWeight.Light, 180);

    /// <summary>The first line of the level's text, and the others below it.</summary>
    public KrUIText labelTitle = null!;
    public KrUIText labelText = null!;
    public KrUIText labelLevel = null!;
    public KrUIButton buttonConfirm = null!;

    /// <summary>Seconds.</summary>
    public float fadeDuration = Motion.Window;

    private SoftMaskAnimation shine = null!;

    /// <summary>
    /// Read while Build runs, so an override must not depend on the data of an opening.
    /// </summary>
    private protected virtual float Height => 600;

    /// <summary>What the number is.</summary>
    private protected abstract KrText NumberName { get; }

    internal override void Build()
    {
        AddContent();
        Area place = Kit.Frame.Center(1320, Height);
        Kit sheet = Kit.On(groupContent).Group(place, "Sheet");
        sheet.Shadow(place, 40);
        sheet.Plate(place, Palette.Ground);
        Area page = place;
        // CutLeft also shortens page: of the 1320 across, 440 go to the side and 880 stay for the
        // words.
        BuildSide(sheet, page.CutLeft(SideWidth));
        BuildWords(sheet, page.Inset(56, 48));
        FadeContent(fadeDuration, sheet.Parent.UiRect);
    }

    private void BuildSide(Kit sheet, Area side)
    {
        Image plate = sheet.Plate(side, Palette.Raised, name: "Level");
        Kit kit = sheet.In(plate, side);
        // Built before the labels, since the name and the number are to stand on it.
        BuildBadge(kit, side);
        // The name takes 40 from 112 above the middle, so it ends 72 above it, just where the
        // number's area of 190 begins.
        kit.Label(side.Center(220, 40) with { Y = side.MiddleY - 112 }, NumberName, Lettering.Small, Palette.SoftText, TextAlign.Center);
        labelLevel = kit.Label<KrUIText>(side.Center(side.Width - 180, 190) with { Y = side.MiddleY - 74 }, "", numberType, Palette.Text,
            TextAlign.Center);
        shine = BuildShine(kit, side);
    }

    /// <summary>What the number stands on.</summary>
    private protected abstract void BuildBadge(Kit kit, Area side);

    private static SoftMaskAnimation BuildShine(Kit kit, Area side)
    {
        SceneObject mask = kit.Place("Shine", side);
        SoftMask band = mask.Add<SoftMask>();
        Image light = mask.AddChild<Image>("Light");
        light.UiRect.Stretch();
        light.Color = Color.White.WithAlpha(ShineAlpha);
        light.Corner = Kit.Corner;
        light.IsPointerTarget = false;
        return mask.Add<SoftMaskAnimation>(animation =>
        {
            animation.softMask = band;
            animation.useQuadric = true;
            animation.animationLength = 1.2f;
            animation.animationDelay = 3;
            animation.startDelay = 0.4f;
        });
    }

    private protected virtual void BuildWords(Kit sheet, Area page)
    {
        // The foot is cut off first, so that the texts share only what is left above it. What
        // remains of the foot beside the button stays empty here; a derived window may use it.
        Area foot = page.CutBottom(Kit.ButtonHeight);
        buttonConfirm = sheet.Button(foot.CutRight(ButtonWidth), KrText.okay, rank: Rank.Main, key: "A");
        buttonConfirm.Navigation = new(NavigationMode.Explicit);
        labelTitle = sheet.Label<KrUIText>(page.CutTop(52, 12), "", Lettering.Heading, Palette.Text);
        labelText = sheet.Paragraph<KrUIText>(page.CutTop(80), "", Lettering.Body, Palette.SoftText);
    }

    public override void InitWindow()
    {
        buttonConfirm.onClick += OnConfirm;
        base.InitWindow();
    }

    private protected void Show(int level, KrText text)
    {
        labelLevel.Content = $"{level}";
        // At most two pieces: "A\nB\nC" gives "A" as title and "B\nC" as text. Without a line
        // break there is one piece, and the text is emptied so that none stays from an earlier
        // level.
        string[] lines = text.Translate().Split('\n', 2);
        labelTitle.Content = lines[0];
        labelText.Content = lines.Length > 1 ? lines[1] : "";
        shine.StartAnimation();
        aniControl.StartAnimation(KrUIAnimation.State.Default, fadeDuration);
        buttonConfirm.Select();
    }

    /// <summary>The mission that has brought the level is celebrated first.</summary>
    protected override bool MayShow(T data) => !KrMissionManager.IsMissionEnding;

    private void OnConfirm() => Close(requeue: false);

    /// <summary>
    /// Leave is handed over as the callback of the fade, so the sheet stays active until it has
    /// faded out.
    /// </summary>
    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, Leave, fadeDuration);

    /// <summary>
    /// An override must call this one, or the window is never deactivated.
    /// </summary>
    private protected virtual void Leave()
    {
        shine.StopAnimation();
        StopAllRoutines();
        DeactivateWindow();
    }

    public override void OnBackButton(KrInputManager.ButtonState state) => OnControllerConfirmButton(state);

    public override void OnControllerConfirmButton(KrInputManager.ButtonState state) => PressByKey(buttonConfirm, state, OnConfirm);
}
