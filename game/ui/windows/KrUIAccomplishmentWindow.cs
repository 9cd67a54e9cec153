/*
 * Shows a short banner in the upper right for a place, an achievement level or a mission step, one
 * kind at a time. Build makes all three under a shared corner, and InitWindow prepares their
 * animations and hides them. OpenWindow then places the corner, fills the banner that matches the
 * data and starts its routine, which slides the banner in, waits, slides it out and asks to be
 * closed. CloseWindow stops that routine, hides everything and runs the callback. In the sliding
 * animations Default is the resting place, while Highlight and Disabled both lie above it.
 */
using System.Collections;
using Kr.Localization;

namespace Kr.UI;

/// <summary>A banner that celebrates something and goes by itself. It waits on real time, so that a pause doesn't hold it up.</summary>
public sealed partial class KrUIAccomplishmentWindow : KrUIWindow<KrUIAccomplishmentWindow.KrUIAccomplishmentWindowData>
{
    /// <summary>Seconds. Every banner appears, stays, and leaves.</summary>
    public float fadeDuration = 0.5f;
    /// <summary>
    /// Only a place uses this: with the values here its banner takes 0.5 + 2 + 0.5 = 3 seconds.
    /// </summary>
    public float waitDuration = 2;

    /// <summary>An achievement first shows that there is one, and then which.</summary>
    public float ani01ToDefaultDuration = 0.25f;
    /// <summary>
    /// The pause in which the banner stands without the achievement's name. All six steps add up to
    /// 0.25 + 1 + 0.5 + 0.25 + 2 + 0.5 = 4.5 seconds.
    /// </summary>
    public float wait01Duration = 1;
    public float ani02ToDefaultDuration = 0.5f;
    public float ani02ToHighlightDuration = 0.25f;
    public float wait02Duration = 2;
    public float ani01ToHighlightDuration = 0.5f;

    /// <summary>Money that was earned is shown longer.</summary>
    public float missionFadeDuration = 0.25f;
    public float missionWait01Duration = 1;
    public float missionWait01DurationLong = 2;
    /// <summary>
    /// Runs after the banner has slid out, so it delays the callback and not the reading: 0.25 + 1
    /// + 0.25 + 1 = 2.5 seconds without a reward, 3.5 with one.
    /// </summary>
    public float missionWait02Duration = 1;

    /// <summary>
    /// Set on opening and back to None on closing. Requeue depends on it, and None makes that
    /// false.
    /// </summary>
    private KrAccomplishmentType currentType;

    /// <summary>It fits between the map and the controls for the right hand.</summary>
    private const float Height = 104;
    /// <summary>
    /// The disc behind the icon has a radius of 60 / 2 + 12 = 42, which leaves 10 units above and
    /// below it in a banner 104 high. The icon itself is drawn at 0.7 of this size, 42.
    /// </summary>
    private const float IconSize = 60, Margin = 8;

    /// <summary>From the right edge, and below the map there: the middle belongs to the instructions, the way and the work.</summary>
    private const float FromRight = 40, BelowMap = 8;

    /// <summary>Units from which a banner comes, and how much larger an icon gets for a moment.</summary>
    private const float Travel = 48;
    private const float Swollen = 1.3f;

    public SceneObject groupLocation = null!;
    public Image spriteLocationType = null!;
    public KrUIText labelEvoStage = null!;
    public KrUIText labelLocationType = null!;
    public KrUIAnimationControl locationAniControl01 = null!;

    public SceneObject groupAchievement = null!;
    public Image spriteAchievementIcon03 = null!;
    public KrUIText labelAchievementUnlocked = null!;
    public KrUIText labelAchievementTitle = null!;

    /// <summary>The money that it pays: the player's account has grown already.</summary>
    public KrUIText labelAchievementReward = null!;
    public KrUIAnimationControl achievementAniControl01 = null!;
    /// <summary>
    /// Moves only the name and the icon inside the resting banner, while the first control moves
    /// the banner as a whole. Requeue reads its state to tell whether the name was shown.
    /// </summary>
    public KrUIAnimationControl achievementAniControl02 = null!;

    public SceneObject groupMissionState = null!;
    public Image spriteMissionState = null!;
    public KrUIText labelMissionState = null!;
    public KrUIAnimationControl missionAniControl01 = null!;

    /// <summary>
    /// Filled for a mission step only, and emptied as the window closes.
    /// </summary>
    private Action? finishedCallback;
    /// <summary>
    /// A point without size from which all three banners hang. Place moves it, so the slides, which
    /// work on each banner's own position, are not disturbed.
    /// </summary>
    private UiRect corner = null!;

    /// <summary>An achievement whose name has not been seen is shown again.</summary>
    public override bool Requeue =>
        currentType == KrAccomplishmentType.Achievement && achievementAniControl02.CurrentState != KrUIAnimation.State.Highlight;

    /// <summary>A mission goes on only when its banners and dialogues were seen; a row of achievements must not hold it up.</summary>
    protected override bool CanWait(KrUIAccomplishmentWindowData data) => data.type == KrAccomplishmentType.Achievement;

    /// <summary>
    /// A ring of buttons, a list to choose from or the map's filter lies where the banner would. On the map only an achievement waits.
    /// </summary>
    protected override bool MayShow(KrUIAccomplishmentWindowData data) => !(KrAdministration.MapActive && CanWait(data))
        && !KrUIWindowController.IsRingOpen && !KrUIWindowController.IsQuickSelectionActive();

    protected override void OpenWindow(KrUIAccomplishmentWindowData data)
    {
        currentType = data.type;
        Place();
        switch (data.type)
        {
            case KrAccomplishmentType.Location:
                ShowLocation(data.location!);
                StartRoutine(PlayLocation());
                break;
            case KrAccomplishmentType.Achievement:
                ShowAchievement(data.achievement!, data.unlockedLevel);
                StartRoutine(PlayAchievement());
                break;
            case KrAccomplishmentType.MissionState:
                finishedCallback = data.finishedCallback;
                ShowMissionState(data);
                // Any reward other than 0, a negative one too, gets the longer wait, because the
                // text then has a second line with the money.
                StartRoutine(PlayMissionState(data.missionStateReward == 0 ? missionWait01Duration : missionWait01DurationLong));
                break;
        }
    }

    /// <summary>On the map its filter has the corner.</summary>
    internal void Place()
    {
        float above = KrAdministration.MapActive ? KrUIMapController.LowerEdgeOfFilter : KrUIHUDController.LowerEdgeOfViews;
        // Measured from the upper right corner, so both parts are negative: with a lower edge at
        // 300 the point lies at (-40, -308).
        corner.AnchoredPosition = new(-FromRight, -BelowMap - above);
    }

    private IEnumerator PlayLocation()
    {
        yield return Move(locationAniControl01, KrUIAnimation.State.Default, fadeDuration);
        yield return Wait.RealSeconds(waitDuration);
        yield return Move(locationAniControl01, KrUIAnimation.State.Highlight, fadeDuration);
        Close(requeue: false);
    }

    private IEnumerator PlayAchievement()
    {
        yield return Move(achievementAniControl01, KrUIAnimation.State.Default, ani01ToDefaultDuration);
        yield return Wait.RealSeconds(wait01Duration);
        yield return Move(achievementAniControl02, KrUIAnimation.State.Default, ani02ToDefaultDuration);
        // From this state on Requeue is false: the name has appeared, and closing the banner early
        // no longer brings it back.
        yield return Move(achievementAniControl02, KrUIAnimation.State.Highlight, ani02ToHighlightDuration);
        yield return Wait.RealSeconds(wait02Duration);
        // The name is a child of the banner, so it leaves together with it and needs no step of
        // its own.
        yield return Move(achievementAniControl01, KrUIAnimation.State.Highlight, ani01ToHighlightDuration);
        Close(requeue: false);
    }

    private IEnumerator PlayMissionState(float seconds)
    {
        yield return Move(missionAniControl01, KrUIAnimation.State.Default, missionFadeDuration);
        yield return Wait.RealSeconds(seconds);
        yield return Move(missionAniControl01, KrUIAnimation.State.Highlight, missionFadeDuration);
        yield return Wait.RealSeconds(missionWait02Duration);
        Close(requeue: false);
    }

    /// <summary>
    /// Starts an animation and lets the calling routine wait, frame by frame, until the control
    /// reports its end. Without that report the wait lasts until CloseWindow stops the routine.
    /// </summary>
    private static IEnumerator Move(KrUIAnimationControl control, KrUIAnimation.State state, float seconds)
    {
        bool isThere = false;
        control.StartAnimation(state, () => isThere = true, seconds);
        while (!isThere) yield return null;
    }

    /// <summary>Whatever ends a banner, its callback runs.</summary>
    protected override void CloseWindow()
    {
        // Comes first: a routine still running could otherwise start another move on a control
        // that HideAll has just reset.
        StopAllRoutines();
        HideAll();
        Action? finished = finishedCallback;
        // Emptied before the call, so that a callback that leads back into closing this window
        // can't run a second time.
        finishedCallback = null;
        finished?.Invoke();
        currentType = KrAccomplishmentType.None;
        DeactivateWindow();
    }

    // Three banners in the same place: for a location, an achievement, and a part of a mission.

    internal override void Build()
    {
        AddContent();
        // It would cover what the player reads there.
        queueBlockStates |= KrAdministration.State.Menu | KrAdministration.State.VehicleHall;
        // The banner only informs; pointer presses go through to what lies beneath it.
        groupContent.Add<CanvasGroup>(group => group.BlocksPointer = false);
        // Must exist before the three banners are built, since Banner attaches each of them to it.
        corner = groupContent.AddChild("Corner").UiRect.Pin(new(1), new(1), Vector2.Zero, Vector2.Zero);
        BuildLocation();
        BuildAchievement();
        BuildMissionState();
    }

    public override void InitWindow()
    {
        // Needs the controls that Build has made, and comes before HideAll, which already plays an
        // animation on each.
        foreach (KrUIAnimationControl control in Controls) control.Init();
        HideAll();
    }

    /// <summary>
    /// InitWindow and HideAll both go through this list: a control that is missing here is neither
    /// prepared nor reset.
    /// </summary>
    private KrUIAnimationControl[] Controls =>
        [locationAniControl01, achievementAniControl01, achievementAniControl02, missionAniControl01];

    private void HideAll()
    {
        foreach (KrUIAnimationControl control in Controls) control.StartAnimation(KrUIAnimation.State.Disabled, instant: true);
        groupLocation.SetActive(false);
        groupAchievement.SetActive(false);
        groupMissionState.SetActive(false);
    }

    private void BuildLocation()
    {
        Kit banner = Banner("Location", 520, Palette.Blue, out Area words, out spriteLocationType);
        groupLocation = banner.Parent;
        // CutTop takes the strip out of words, which keeps the rest: of 88 units, 44 go to the
        // upper line and 44 stay for the lower.
        Area upper = words.CutTop(words.Height / 2);
        labelEvoStage = banner.Label<KrUIText>(upper, "", Lettering.Body, Palette.SoftText);
        labelLocationType = banner.Label<KrUIText>(words, "", Lettering.Heading, Palette.Text);
        locationAniControl01 = Sliding(banner);
    }

    private void BuildAchievement()
    {
        Kit banner = Banner("Achievement", 560, Palette.Yellow, out Area words, out spriteAchievementIcon03);
        groupAchievement = banner.Parent;
        Area upper = words.CutTop(words.Height / 2);
        // Shares its strip with the fixed caption below: the money stands at the right end, and an
        // empty text leaves the caption alone there.
        labelAchievementReward = banner.Label<KrUIText>(upper, "", Lettering.Strong, Palette.Lime, TextAlign.Right);
        labelAchievementUnlocked = banner.Label(upper, KrText.achievementUnlocked, Lettering.Body, Palette.SoftText);
        // A group of its own gives the name its own fader, so it can stay hidden while the rest of
        // the banner is already visible.
        Kit name = banner.Group(words, "Name");
        labelAchievementTitle = name.Label<KrUIText>(words, "", Lettering.Heading, Palette.Text);
        achievementAniControl01 = Sliding(banner);
        achievementAniControl02 = Revealing(name, spriteAchievementIcon03);
    }

    private void BuildMissionState()
    {
        Kit banner = Banner("Mission", 480, Palette.Green, out Area words, out spriteMissionState);
        groupMissionState = banner.Parent;
        labelMissionState = banner.Label<KrUIText>(words, "", Lettering.Strong, Palette.Text);
        labelMissionState.BoldColors = true;
        missionAniControl01 = Sliding(banner);
    }

    /// <summary>
    /// Makes the parts that the three banners share and hands back the area left for text and an
    /// icon still without a picture, which the Show methods set. The group it creates is the
    /// banner's parent object, which is switched on and off as a whole.
    /// </summary>
    private Kit Banner(string name, float width, Color color, out Area words, out Image icon)
    {
        Kit banner = Kit.Pinned(corner.Object, name, new(1), width, Height, across: 0, down: 0);
        Area place = banner.Area;
        banner.Plate(place, Palette.DarkGlass).IsPointerTarget = false;
        banner.Disc(Height / 2, Height / 2, IconSize / 2 + 12, color).IsPointerTarget = false;
        icon = banner.Icon((Sprite?)null, Height / 2, Height / 2, IconSize * 0.7f,
            color == Palette.Green ? Palette.Text : Palette.OnYellow);
        words = place.Inset(0, Margin);
        // Keeps the text clear of the disc, which fills a square at the left end. With 32 units
        // taken off at the right, a banner 520 wide leaves 520 - 108 - 32 = 380 for words.
        words.CutLeft(Height + 4);
        words.Width -= 32;
        return banner;
    }

    /// <summary>The banner comes down a little and leaves upwards.</summary>
    private static KrUIAnimationControl Sliding(Kit banner)
    {
        UiRect place = banner.Parent.UiRect;
        // Worked out from the position at this moment, so the banner must already be at its
        // resting place when this is called.
        Vector2 above = place.AnchoredPosition + new Vector2(0, Travel);
        return banner.Parent.Add<KrUIAnimationControl>(control =>
        {
            control.canvasAnimations = [new KrUIAnimationCanvasGroup { cGroup = banner.Fader, highlightAlpha = 0 }];
            control.rectTransformAnimations =
            [
                new KrUIAnimationRectTransform
                {
                    rectTrans = place,
                    animateAnchoredPosition = true,
                    highlightAnchoredPosition = above,
                    disabledAnchoredPosition = above,
                },
            ];
        });
    }

    /// <summary>The name appears while the icon swells, and then the icon settles.</summary>
    private static KrUIAnimationControl Revealing(Kit name, Image icon)
    {
        icon.UiRect.LocalScale = new(Swollen);
        return name.Parent.Add<KrUIAnimationControl>(control =>
        {
            control.canvasAnimations = [new KrUIAnimationCanvasGroup { cGroup = name.Fader }];
            control.transformAnimations = [new KrUIAnimationTransform { transform = icon.UiRect, animateScale = true }];
        });
    }

    private void ShowLocation(KrLocation location)
    {
        groupLocation.SetActive(true);
        labelEvoStage.Content = KrTextManager.GetTranslation(location.evoStage);
        labelLocationType.Content = KrTextManager.GetTranslation(location.type);
        spriteLocationType.Sprite = KrUIManager.GetIcon(KrUIManager.GetLocationThumb(location.type));
    }

    private void ShowAchievement(KrAchievement achievement, int unlockedLevel)
    {
        groupAchievement.SetActive(true);
        // Levels count from 1 but pictures and titles from 0: level 1 takes entry 0. The level
        // must therefore be at least 1. RewardMoneyOf below takes the level as it is.
        spriteAchievementIcon03.Sprite = KrAchievementManager.SpriteForAchievement(achievement.achievementID, unlockedLevel - 1);
        labelAchievementTitle.Content = achievement.title[unlockedLevel - 1].Translate();
        int money = achievement.rewardType.HasFlag(KrAchievement.RewardType.Money) ? achievement.RewardMoneyOf(unlockedLevel) : 0;
        labelAchievementReward.Content = money > 0 ? $"+{MoneyText.Plain(money)}" : "";
    }

    private void ShowMissionState(KrUIAccomplishmentWindowData data)
    {
        groupMissionState.SetActive(true);
        // The key contains the name of the enum member, such as MissionOperation_AbortCondition,
        // so renaming a member also changes the text that is looked up.
        string text = KrTextManager.GetTranslation($"MissionOperation_{data.missionState}");
        if (data.missionStateReward != 0)
            text += "\n" + KrUIHelper.GetMoneyString(data.missionStateReward, KrUIHelper.KrColorFormat.Auto, unsigned: true,
                showCurrencySymbol: true);
        labelMissionState.Content = text;
        spriteMissionState.Sprite = Icons.Find(data.IsAborted ? "Icons_Skip" : "Icons_check");
    }
}
