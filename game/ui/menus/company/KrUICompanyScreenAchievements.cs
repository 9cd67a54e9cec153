using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenAchievements>(ScreenType.ProfileAchievements, above: ScreenType.ProfileSelection)]

namespace Kr.UI;

/// <summary>What the player has achieved and can achieve, with the way that is left.</summary>
public sealed class KrUICompanyScreenAchievements : KrUIScreen
{
    /// <summary>In groups of three, with a decimal where there is one.</summary>
    private const string AmountFormat = "#,0.#";

    private const float RowHeight = 116;
    private const float SignSize = 92;

    private readonly List<Row> rows = [];
    private PageFrame frame = null!;
    private ScrollView list = null!;
    private Text total = null!;
    private KrUIButton account = null!;

    /// <summary>The parts of one row that change.</summary>
    private sealed record Row(KrAchievement Achievement, Selectable Control, Image Plate, Image Sign, Text Title,
        Text Description, Bar Progress, Text Amount, Text Level);

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.achievements_title);
        Area head = frame.Place.CutTop(Kit.ButtonHeight, 20);
        total = frame.Kit.Label(head with { Width = 700 }, "", Lettering.Heading, Palette.Text);
        account = frame.Kit.Button(head with { X = head.Right - 360, Width = 360 }, KrText.services_signIn, ShowAccount);
        Area place = PageFrame.ForWholeRows(frame.Place, RowHeight, 8);
        list = frame.Kit.List(new(place.X - 10, place.Y, place.Width + 20, place.Height), spacing: 8);
    }

    public override void FillScreen()
    {
        frame.ShowKeys();
        total.Content = KrText.profile_achievements.Translate(
            KrAchievementManager.CountFulfilledAchievements(), KrAchievementManager.CountAchievements());
        account.SetActive(KrGameServices.IsAvailable);
        account.textLabel!.SetLocaKey(KrGameServices.Authenticated ? KrText.googlePlayGames : KrText.services_signIn);
        if (rows.Count == 0) foreach (KrAchievement achievement in KrAchievementManager.Achievements.Values) AddRow(achievement);
        foreach (Row row in rows) Show(row);
        NavigationStartElement = rows.Count > 0 ? rows[0].Control : null;
    }

    private void AddRow(KrAchievement achievement)
    {
        Kit row = Kit.Row(list, RowHeight, achievement.achievementID.ToString());
        Image card = row.Plate(row.Area, Palette.Ground);
        Selectable control = card.Object.Add<Selectable>();
        ControlLook.On(control, null, default, shrinks: false).FrameDistance = -5;
        Kit kit = row.In(card, row.Area);
        Area inside = row.Area.Inset(24, 12);
        Area sign = inside.CutLeft(SignSize, 24);
        Image plate = kit.Icon((Sprite?)null, sign.MiddleX, sign.MiddleY, SignSize, Palette.Control);
        Image icon = kit.Icon((Sprite?)null, sign.MiddleX, sign.MiddleY, SignSize / 2, Palette.Text);
        Area way = inside.CutRight(380, 32);
        Text level = kit.Label(way.CutRight(90), "", Lettering.Strong, Palette.SoftText, TextAlign.Right);
        Text amount = kit.Label(way.CutTop(44), "", Lettering.Small, Palette.SoftText, TextAlign.Right);
        Bar progress = kit.Bar(new(way.X, way.Y + 12, way.Width, 14), 0, Palette.Lime);
        Text title = kit.Label(inside.CutTop(46), "", Lettering.Heading, Palette.Text);
        Text description = kit.Label(inside, "", Lettering.Small, Palette.SoftText);
        rows.Add(new Row(achievement, control, plate, icon, title, description, progress, amount, level));
    }

    /// <summary>A hidden achievement keeps its secret until the player has begun it.</summary>
    private static void Show(Row row)
    {
        KrAchievement achievement = row.Achievement;
        bool isSecret = achievement is { hidden: true, Completed: false, currentValue: 0, currentLevel: 1 };
        row.Plate.Sprite = KrAchievementManager.BackgroundForAchievement(achievement.achievementID, achievement.currentLevel);
        row.Plate.Color = achievement.Completed ? Palette.Lime : Palette.Control;
        row.Sign.Sprite = isSecret ? Icons.Find("x30_Icons_Lock")
            : KrAchievementManager.SpriteForAchievement(achievement.achievementID, achievement.currentLevel);
        row.Sign.Color = achievement.Completed ? Palette.Night : Palette.Text;
        row.Title.Content = isSecret ? KrText.achievements_secret.Translate() : achievement.CurrentTitle.Translate();
        row.Description.Content = isSecret ? KrText.achievements_secretInfo.Translate()
            : achievement.GetDescirptionForLevel(achievement.currentLevel - 1);
        row.Progress.Jump(achievement.Completed ? 1 : achievement.CurrentState);
        row.Amount.Content = isSecret ? "" : AmountOf(achievement);
        row.Level.Content = $"{achievement.FulfilledLevels}/{achievement.levels}";
    }

    private static string AmountOf(KrAchievement achievement) =>
        $"{Written.Number(achievement.Shown(MathF.Min(achievement.currentValue, achievement.CurrentTargetValue)), AmountFormat)} / "
        + Written.Number(achievement.Shown(achievement.CurrentTargetValue), AmountFormat);

    /// <summary>The platform shows what the account has; without one it is asked for first.</summary>
    private void ShowAccount()
    {
        if (KrGameServices.Authenticated) KrGameServices.ShowDefaultAchievementsUI();
        else
            KrGameServices.Authenticate(() =>
            {
                RefreshScreen(immediate: true);
                KrGameServices.ShowDefaultAchievementsUI();
            }, static () => KrUIWindowController.ShowMessageWindow(KrText.services_failed, 3));
    }
}
