/*
 * Shows the results of an ended mission, which its data object has taken down beforehand, and
 * leads to the payment of the skill bonus. Build creates the sheet once; each OpenWindow refills
 * the header, picture, step table, totals and level bar, then starts the fade and the closing
 * sound. OpenWindow also hands HandleMissionProfit to actionOnDeactivate, so the bonus is normally
 * booked, the company saved and the mission's callback run only when the window goes.
 * PayDueBonuses can book bonuses earlier, and a flag in the data keeps them from being booked
 * twice.
 */
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.Sound;

namespace Kr.UI;

/// <summary>The result sheet of a mission: what each step has brought, and the bonus for the player's skills.</summary>
public sealed partial class KrUIMissionEndingWindow : KrUIWindow<KrUIMissionEndingWindow.KrUIMissionEndingWindowData>
{
    private const string Nothing = "-";

    /// <summary>These open a new part of the country, which has a fanfare of its own.</summary>
    private static readonly string[] silentEnds = [KrMissionManager.EVOII_EXPANSION_MISSION,
        KrMissionManager.EVOIII_EXPANSION_MISSION, KrMissionManager.EVOIV_EXPANSION_MISSION];

    private const string FallbackPicture = "UI/Backgrounds/1920x1080_Background_LoadingScreen";
    private const float SideWidth = 600;
    private const float PictureHeight = 400;
    /// <summary>
    /// The table, the totals and the bonus rows share these three widths, so a change here moves
    /// them together. They take 590 in all; the names of the steps get the rest.
    /// </summary>
    private const float TimeWidth = 190;
    private const float MoneyWidth = 230;
    private const float ExperienceWidth = 170;
    private const float BonusHeight = 48;
    private const float PaidHeight = 56;

    private static readonly Area place = Kit.Frame.Center(1680, 856);
    private static readonly Lettering firstLine = new(56, FontWeight.Light, 64);

    /// <summary>
    /// This and the other parts are null until Build has made them; InitWindow and OpenWindow use
    /// them without a check.
    /// </summary>
    public KrUIText labelHeader01 = null!;
    public KrUIText labelHeader02 = null!;
    public KrUIText greetingLabel = null!;
    public KrUIText introLabel = null!;
    public KrUIText totalSumTimeLabel = null!;
    public KrUIText totalSumMoneyLabel = null!;
    public KrUIText totalSumXPLabel = null!;
    public KrUIText bonusMoneyLabel = null!;
    public KrUIText bonusXPLabel = null!;
    public KrUIText bonusPercentage = null!;
    public KrUIButton buttonConfirm = null!;

    private Table rows = null!;
    private SceneObject bonusRow = null!;
    private Text paid = null!;
    private Image picture = null!;
    private Text missionName = null!;
    private Text level = null!;
    private Bar experience = null!;

    /// <summary>7m:05s or 1h:02m:03s.</summary>
    public static string ConvertToTimeFormat(int seconds) => Written.TimePlayed(seconds);

    /// <summary>Pays at once what the results that are open or still wait would pay when they are closed.</summary>
    internal void PayDueBonuses()
    {
        // The queue holds the open results as well as those that wait. Only the bonus is booked
        // here: saving and the callback stay with HandleMissionProfit, which later finds the bonus
        // paid and skips it.
        foreach (KrUIMissionEndingWindowData results in dataQueue) results.PayBonus();
    }

    public override void InitWindow()
    {
        buttonConfirm.onClick += OnConfirm;
        base.InitWindow();
    }

    protected override void OpenWindow(KrUIMissionEndingWindowData data)
    {
        // Set anew at each opening, since every result has its own mission, bonus and callback.
        actionOnDeactivate = data.HandleMissionProfit;
        // Breaks the header at its first space: "One two three" gives "One" and "two three". With
        // no space (-1) or a leading one (0) the whole header stands in the first label and the
        // second is emptied.
        int split = data.header.IndexOf(' ');
        labelHeader01.Content = split < 1 ? data.header : data.header[..split];
        labelHeader02.Content = split < 1 ? "" : data.header[(split + 1)..];
        greetingLabel.Content = data.greetingText;
        introLabel.Content = data.introText;
        ShowPicture(data.GetMissionData().metaData);
        rows.Clear();
        foreach (StepResult step in data.Steps) AddRow(step);
        ShowTotals(data);
        // Without the experience bonus, which is normally booked only after the window has gone.
        ShowLevel(data.TotalXP);
        aniControl.StartAnimation(KrUIAnimation.State.Default, aniControl.duration);
        buttonConfirm.Select();
        PlayEnd(data);
    }

    private void AddRow(StepResult step)
    {
        // A step that was not done gets dashes, so that it does not look like one that brought
        // zero.
        if (step.IsDone)
            rows.AddRow(step.Name, ConvertToTimeFormat(step.Seconds), MoneyText.Plain(step.Profit), Experience(step.Experience));
        else rows.AddFaintRow(step.Name, Nothing, Nothing, Nothing);
    }

    private void ShowTotals(KrUIMissionEndingWindowData data)
    {
        totalSumTimeLabel.Content = ConvertToTimeFormat(data.TotalTime);
        totalSumMoneyLabel.Content = MoneyText.Plain(data.TotalProfit);
        totalSumXPLabel.Content = Experience(data.TotalXP);
        bonusMoneyLabel.Content = "+"
            + KrUIHelper.GetMoneyString(data.MoneyBonus, KrUIHelper.KrColorFormat.Positive, unsigned: true, showCurrencySymbol: true);
        bonusXPLabel.Content = "+" + Experience(data.XPBonus);
        // The skill gives a factor, and this is the part above 1: a factor of 1.2 shows 20
        // percent, and an own profit of 10,000 then brings a bonus of 2,000.
        int percentage = KrMoney.Round(KrSkillSystem.SkillProperties.GetMoneyBonus() * 100 - 100);
        bonusPercentage.Content = Written.Percent(percentage);
        paid.Content = MoneyText.Plain(data.TotalProfit + data.MoneyBonus);
        // Hides the group that BuildBonus makes, and the paid sum with it: without a money bonus
        // that sum would only repeat the total.
        bonusRow.SetActive(percentage > 0);
        KrText caption = data.MoneyBonus >= 1 ? KrText.missionEndingWindow_Button_Reward : KrText.missionEndingWindow_Button_OK;
        buttonConfirm.textLabel!.Content = caption.Translate();
    }

    /// <summary>What the mission has added stands out white.</summary>
    private void ShowLevel(int gained)
    {
        KrProfile.PlayerData player = KrProfileManager.ActiveProfile.Data;
        level.Content = $"{KrText.playerLevel.Translate()} {player.Level}";
        float now = player.GetLevelProgess();
        // At least 1, so that a level whose start and next threshold are equal does not divide by
        // zero. Being a float, it also keeps the division below from dropping the fraction.
        float span = Math.Max(1, player.NextLevelExperience - player.CurrentLevelStartExperience);
        // No more than the progress within the present level. With a span of 2,000 and 0.25
        // reached, 300 points are 0.15 and the bar starts at 0.10; 800 points would be 0.4, so the
        // gain is held at 0.25 and the bar starts at 0.
        float gain = MathF.Min(now, gained / span);
        experience.Jump(now - gain);
        experience.Gain = gain;
    }

    private static string Experience(int amount) => KrText.missions_experience.Translate(amount);

    /// <summary>Missions that can be played again and again end without a fanfare.</summary>
    private static void PlayEnd(KrUIMissionEndingWindowData data)
    {
        KrMissionMetaData mission = data.GetMissionData().metaData;
        bool isRoutine = mission is { missionType: KrMissionType.Special, playableOnlyOnce: false };
        // A finished expansion mission is not celebrated here, yet it gets no abort sound either,
        // as that needs an unfinished mission. An expansion that is aborted does get it, unless it
        // counts as routine.
        bool isCelebrated = data.IsFinished && !isRoutine && !silentEnds.Contains(mission.missionID);
        if (isCelebrated) KrSoundManager.PlayUISound(KrUISoundId.MISSION_COMPLETE);
        else if (!data.IsFinished && !isRoutine) KrSoundManager.PlayUISound(KrUISoundId.ABORT_MISSION);
        // The music is reached through the instance, which may be missing; the sounds above go
        // through a static call and come before this check.
        if (!KrSoundManager.Instance) return;
        if (isCelebrated) KrSoundManager.Instance.Music.Celebrate(isLong: false);
        else KrSoundManager.Instance.Music.Accompany();
    }

    private void OnConfirm() => Close(requeue: false);

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, Leave, instant: false);

    /// <summary>
    /// Runs when the fade has ended, so the player does not see the table and picture vanish from a
    /// sheet still in view. DeactivateWindow comes last.
    /// </summary>
    private void Leave()
    {
        rows.Clear();
        picture.Sprite = null;
        DeactivateWindow();
    }

    public override void OnBackButton(KrInputManager.ButtonState state) => OnControllerConfirmButton(state);

    public override void OnControllerConfirmButton(KrInputManager.ButtonState state) => PressByKey(buttonConfirm, state, OnConfirm);

    /// <summary>
    /// Scaled by the unscaled frame time, so the speed depends neither on the frame rate nor on the
    /// game's time scale.
    /// </summary>
    public override void OnControllerRightStick(Vector2 value) => rows.Scroll(value.Y * KrUIMenu.ScrollSpeed * Clock.UnscaledDelta);

    internal override void Build()
    {
        AddContent();
        Kit sheet = Kit.On(groupContent).Group(place, "Sheet");
        sheet.Shadow(place, 40);
        sheet.Plate(place, Palette.Ground);
        Area page = place;
        BuildSide(sheet, page.CutLeft(SideWidth));
        page = page.Inset(56, 48);
        // Each cut shrinks page, so the order sets the layout: from the bottom up come the foot,
        // bonus, totals and dividing line, from the top down greeting and intro, and the table
        // takes what is left. Moving a call moves its part.
        BuildFoot(sheet, page.CutBottom(Kit.ButtonHeight, 24));
        greetingLabel = sheet.Label<KrUIText>(page.CutTop(44, 4), "", Lettering.Heading, Palette.Text);
        introLabel = sheet.Paragraph<KrUIText>(page.CutTop(80, 8), "", Lettering.Body, Palette.SoftText);
        BuildBonus(sheet, page.CutBottom(BonusHeight + PaidHeight));
        BuildTotals(sheet, page.CutBottom(64, 4));
        sheet.Plate(page.CutBottom(2, 8).Inset(-20, 0), Palette.Edge, 0).IsPointerTarget = false;
        // The table keeps a margin of its own, so that its columns stand in line with the totals.
        rows = sheet.Table(page.Inset(-Table.Indent, 0), scrolls: true, TimeWidth, MoneyWidth, ExperienceWidth);
        // One icon for each column of fixed width, in the order time, money, experience, which
        // AddRow keeps too.
        rows.SetHead("x34_Icons_Clock", "x38_Icons_Money", "x640_RatingStars");
        FadeContent(Motion.Window, sheet.Parent.UiRect);
    }

    /// <summary>What has come of the work, wide enough to be seen nearly whole, between the greeting and the mission's name.</summary>
    private void BuildSide(Kit sheet, Area side)
    {
        sheet.Plate(side, Palette.Night, Kit.Corner);
        Area words = side.Inset(56, 52);
        labelHeader01 = sheet.Label<KrUIText>(words.CutTop(64), "", firstLine, Palette.Text);
        labelHeader02 = sheet.Label<KrUIText>(words.CutTop(88, 14), "", Lettering.Display, Palette.Text);
        // The cuts above have moved the top of words down, so the line and the picture follow
        // below both header labels.
        sheet.GroundLine(words.X, words.Y, 96);
        missionName = sheet.Paragraph(words.CutBottom(88), "", Lettering.Heading, Palette.Text);
        missionName.Place = TextPlace.Bottom;
        // Takes its width from side and not from the inset words, so it reaches across all 600.
        picture = sheet.Picture(null, side with { Y = words.Y + 36, Height = PictureHeight });
        picture.IsPointerTarget = false;
    }

    private void BuildTotals(Kit sheet, Area row)
    {
        // Cut from the right, hence in the reverse order of the columns; the caption gets what
        // remains.
        totalSumXPLabel = Value(sheet, ref row, ExperienceWidth, Lettering.Heading);
        totalSumMoneyLabel = Value(sheet, ref row, MoneyWidth, Lettering.Heading);
        totalSumTimeLabel = Value(sheet, ref row, TimeWidth, Lettering.Heading);
        sheet.Label(row, KrText.missionEnding_total, Lettering.Heading, Palette.Text);
    }

    /// <summary>With what the mission has paid in all, as its offer has told it.</summary>
    private void BuildBonus(Kit sheet, Area row)
    {
        Kit kit = sheet.Group(row, "Bonus");
        bonusRow = kit.Parent;
        Area sum = row.CutBottom(PaidHeight);
        // The piece is dropped on purpose: it leaves the experience column empty, so that the paid
        // sum stands below the money.
        sum.CutRight(ExperienceWidth);
        paid = kit.Label(sum.CutRight(MoneyWidth), "", Lettering.Heading, Palette.Text, TextAlign.Right);
        kit.Label(sum, KrText.missionEnding_paid, Lettering.Heading, Palette.Text);
        bonusXPLabel = Value(kit, ref row, ExperienceWidth, Lettering.Strong);
        bonusMoneyLabel = Value(kit, ref row, MoneyWidth, Lettering.Strong);
        bonusMoneyLabel.Color = Palette.Green;
        kit.Label(row.CutLeft(250), KrText.missionEnding_skillBonus, Lettering.Strong, Palette.Text);
        bonusPercentage = kit.Label<KrUIText>(row, "", Lettering.Strong, Palette.Text);
    }

    /// <summary>
    /// Takes the row by reference, because each value must shorten the caller's row; with a copy,
    /// all of them would lie on the same spot.
    /// </summary>
    private static KrUIText Value(Kit kit, ref Area row, float width, Lettering type) =>
        kit.Label<KrUIText>(row.CutRight(width), "", type, Palette.Text, TextAlign.Right);

    private void BuildFoot(Kit sheet, Area foot)
    {
        buttonConfirm = sheet.Button<KrUIButton>(foot.CutRight(420, 56), "Confirm", rank: Rank.Main, key: "A");
        level = sheet.Label(foot.CutTop(40), "", Lettering.Strong, Palette.Text);
        // The cut for the level's label has moved the top of foot, so the bar lies 8 below that
        // label and beside the button.
        experience = sheet.Bar(foot with { Y = foot.Y + 8, Height = 14 }, 0, Palette.Green);
    }

    private void ShowPicture(KrMissionMetaData mission)
    {
        missionName.Content = mission.Header;
        // Falls back to the general background when the mission has no picture. It is set at each
        // opening, since Leave has removed the last one.
        picture.Show(MissionPictures.Find(mission) ?? Pictures.Find(FallbackPicture));
    }
}
