/*
 * Lets the player fill a row of five stars with a plus and a minus button and hands the result to
 * a callback. The fill of sliderImage is the only place where the rating is kept: OpenWindow
 * empties it, Rate changes it and OnAccept turns it into a number. The callbacks come with the
 * data given to OpenWindow, which stays in currentData until the player answers. Accepting and
 * cancelling both end in Answer, and the back button takes the path of cancelling.
 */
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

    /// <summary>
    /// Stars, Step and StepsInStar depend on each other: 1 / (5 * 2) = 0.1. Another number of stars
    /// needs another Step, or a press no longer moves by half a star.
    /// </summary>
    private const int Stars = 5;
    private const float StarSize = 96;

    /// <summary>Half a star.</summary>
    private const float Step = 0.1f;
    private const int StepsInStar = 2;

    public KrUIWindowSheet sheet = null!;
    public KrUIText labelBodyFooter = null!;
    public KrUIButton buttonIncrease = null!;
    public KrUIButton buttonDecrease = null!;

    /// <summary>Filled from 0 to 1.</summary>
    public Image sliderImage = null!;

    private KrUIRatingWindowData currentData = null!;

    internal override void Build()
    {
        sheet = KrUIWindowSheet.Build(AddContent());
        const float Width = KrUIWindowSheet.Width - 2 * KrUIWindowSheet.Margin;
        SceneObject room = sheet.Extras.AddChild("Stars");
        room.Add<LayoutElement>(element => element.SetHeight(220));
        Area place = new(0, 24, Width, StarSize);
        Kit kit = new(room, new(0, 0, Width, 220));
        buttonDecrease = kit.IconButton<KrUIButton>(place.CutLeft(StarSize), "x50_Icons_Minus", DecreaseRating);
        buttonIncrease = kit.IconButton<KrUIButton>(place.CutRight(StarSize), "x50_Icons_Plus", IncreaseRating);
        Area stars = place.Center(Stars * StarSize, StarSize);
        // The row is drawn twice in the same place. The lower one stays whole and shows the empty
        // stars, while the yellow one on top is cut off by its fill.
        kit.Picture(RowOfStars(), stars).Color = Palette.Control;
        sliderImage = kit.Picture(RowOfStars(), stars);
        sliderImage.Color = Palette.Yellow;
        sliderImage.Kind = ImageKind.Filled;
        labelBodyFooter = kit.Label<KrUIText>(new(0, 156, Width, 40), "", Lettering.Small, Palette.SoftText);
        FadeContent(Motion.Window, sheet.UiRect);
    }

    private static Sprite RowOfStars() => Sprite.Drawn("Stars", (int)(Stars * StarSize), (int)StarSize, static pen =>
    {
        Sprite? star = Icons.Find("RatingStars");
        // The centres lie at 48, 144, 240, 336 and 432 of 480, so every star takes a fifth of the
        // width and a fill of 0.2 ends exactly between two stars.
        for (int i = 0; i < Stars; i++) pen.Icon(star, (i + 0.5f) * StarSize, StarSize / 2, StarSize * 0.9f, pen.Color);
    });

    public override void InitWindow()
    {
        sheet.Above = buttonIncrease;
        sheet.buttonAccept.onClick += OnAccept;
        sheet.buttonCancel.onClick += OnCancel;
        base.InitWindow();
    }

    protected override void OpenWindow(KrUIRatingWindowData data)
    {
        currentData = data;
        sheet.Fill(data.header, data.bodyHeader, data.textAccept, data.textCancel);
        labelBodyFooter.Content = data.bodyFooter;
        // The same window serves every rating, so the last one has to be wiped and the accept
        // button locked again.
        sliderImage.FillAmount = 0;
        sheet.buttonAccept.SetEnabled(false);
        aniControl.StartAnimation(KrUIAnimation.State.Default, aniControl.duration);
        buttonIncrease.Select();
    }

    public void IncreaseRating() => Rate(Step);

    public void DecreaseRating() => Rate(-Step);

    /// <summary>Only a rating that was touched once can be sent.</summary>
    private void Rate(float by)
    {
        sliderImage.FillAmount += by;
        // Either direction counts as a touch, so plus followed by minus lets the player send a
        // rating of 0.
        sheet.buttonAccept.SetEnabled(true);
    }

    private void OnAccept()
    {
        // Repeated adding of 0.1 leaves small float errors, which the rounding to whole steps
        // removes. A fill of about 0.7 gives 7 steps, and 7 / 2 is a rating of 3.5.
        float rating = MathF.Round(sliderImage.FillAmount / Step) / StepsInStar;
        // The rating is worked out before Answer gets the callback, so it no longer depends on the
        // slider. The data is read only when the callback runs.
        Answer(() => currentData.actionAccept?.Invoke(rating));
    }

    private void OnCancel() => Answer(currentData.actionCancel);

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, DeactivateWindow, instant: false);

    public override void OnBackButton(KrInputManager.ButtonState state) => PressByKey(sheet.buttonCancel, state, OnCancel);
}
