using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.Sound;

namespace Kr.UI;

/// <summary>The result sheet of a mission: what each step has brought, and the bonus for the player's skills.</summary>
public sealed partial class KrUIMissionEndingWindow : KrUIWindow<KrUIMissionEndingWindow.KrUIMissionEndingWindowData>
{
    private const string Nothing = "-";

    /// <summary>Canvas units in a second with the stick at its end.</summary>
    private const float ScrollSpeed = 900;

    /// <summary>These open a new part of the country, which has a fanfare of its own.</summary>
    private static readonly string[] silentEnds = [KrMissionManager.EVOII_EXPANSION_MISSION,
        KrMissionManager.EVOIII_EXPANSION_MISSION, KrMissionManager.EVOIV_EXPANSION_MISSION];

    /// <summary>7m:05s or 1h:02m:03s.</summary>
    public static string ConvertToTimeFormat(int seconds) => Written.TimePlayed(seconds);

    public override void InitWindow()
    {
        buttonConfirm.onClick += OnConfirm;
        base.InitWindow();
    }

    protected override void OpenWindow(KrUIMissionEndingWindowData data)
    {
        actionOnDeactivate = data.HandleMissionProfit;
        int split = data.header.IndexOf(' ');
        labelHeader01.Content = split < 1 ? data.header : data.header[..split];
        labelHeader02.Content = split < 1 ? "" : data.header[(split + 1)..];
        greetingLabel.Content = data.greetingText;
        introLabel.Content = data.introText;
        ShowPicture(data.GetMissionData().metaData);
        rows.Clear();
        foreach (StepResult step in data.Steps) AddRow(step);
        ShowTotals(data);
        ShowLevel(data.TotalXP);
        aniControl.StartAnimation(KrUIAnimation.State.Default, aniControl.duration);
        buttonConfirm.Select();
        PlayEnd(data);
    }

    private void AddRow(StepResult step)
    {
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
        int percentage = KrMoney.Round(KrSkillSystem.SkillProperties.GetMoneyBonus() * 100 - 100);
        bonusPercentage.Content = Written.Percent(percentage);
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
        float span = Math.Max(1, player.NextLevelExperience - player.CurrentLevelStartExperience);
        float gain = MathF.Min(now, gained / span);
        experience.Jump(now - gain);
        experience.Gain = gain;
    }

    private static string Experience(int amount) => $"{amount} XP";

    /// <summary>Missions that can be played again and again end silently.</summary>
    private static void PlayEnd(KrUIMissionEndingWindowData data)
    {
        KrMissionMetaData mission = data.GetMissionData().metaData;
        if (mission is { missionType: KrMissionType.Special, playableOnlyOnce: false }) return;
        if (!data.IsFinished) KrSoundManager.PlayUISound(KrUISoundId.ABORT_MISSION);
        else if (!silentEnds.Contains(mission.missionID))
        {
            KrSoundManager.PlayUISound(KrUISoundId.MISSION_COMPLETE);
            if (KrSoundManager.Instance) KrSoundManager.Instance.Music.Celebrate(isLong: false);
        }
    }

    private void OnConfirm() => Close(requeue: false);

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, Leave, instant: false);

    private void Leave()
    {
        rows.Clear();
        ClearPicture();
        DeactivateWindow();
    }

    public override void OnBackButton(KrInputManager.ButtonState state) => OnControllerConfirmButton(state);

    public override void OnControllerConfirmButton(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Pressed) return;
        HighlightButton(buttonConfirm);
        if (state == KrInputManager.ButtonState.Up) OnConfirm();
    }

    public override void OnControllerRightStick(Vector2 value) => rows.Scroll(value.Y * ScrollSpeed * Clock.UnscaledDelta);
}
