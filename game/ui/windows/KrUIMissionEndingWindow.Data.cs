using Kr.Core;
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;

namespace Kr.UI;

public sealed partial class KrUIMissionEndingWindow
{
    /// <summary>One step of the mission as the sheet shows it.</summary>
    /// <param name="IsDone">At least in part; what was given up shows no results.</param>
    /// <param name="OwnProfit">Without what others have cost: it brings no bonus.</param>
    public readonly record struct StepResult(string Name, bool IsDone, int Seconds, int Profit, int OwnProfit, int Experience);

    /// <summary>
    /// The results of a mission that has ended. They are taken down at once, since the mission is gone when the window opens. Its steps
    /// have paid already; only the bonus for the player's skills is still due.
    /// </summary>
    public sealed class KrUIMissionEndingWindowData : KrUIWindowData
    {
        private readonly KrMission mission;
        private readonly Action? callback;
        private bool isPaid;

        public string header;
        public string greetingText;
        public string introText;

        /// <param name="callback">Runs when the bonus is paid.</param>
        public KrUIMissionEndingWindowData(KrMission mission, Action? callback)
        {
            this.mission = mission;
            this.callback = callback;
            Steps = [.. mission.submissions.Select(ResultOf)];
            NothingSkipped =
                !mission.submissions.Exists(static step => step.State is KrSubmissionState.PartiallyFinished or KrSubmissionState.Aborted);
            IsFinished = mission.State == KrMissionState.Finished;
            header = (IsFinished ? KrText.missionEndingWindow_HeaderSuccess : KrText.missionEndingWindow_HeaderAbort).Translate();
            greetingText = (IsFinished ? KrText.missionEndingWindow_GreetingSuccess : KrText.missionEndingWindow_GreetingAbort).Translate();
            KrText intro = !IsFinished ? KrText.missionEndingWindow_Intro_Abort
                : NothingSkipped ? KrText.missionEndingWindow_intro_Success
                : KrText.missionEndingWindow_Intro_Finish;
            introText = intro.Translate(mission.metaData.Header);
        }

        /// <summary>In the order of the mission.</summary>
        public StepResult[] Steps { get; }

        public bool IsFinished { get; }

        public bool NothingSkipped { get; }

        /// <summary>Whole seconds.</summary>
        public int TotalTime => Steps.Sum(static step => step.Seconds);

        public int TotalProfit => Steps.Sum(static step => step.Profit);

        public int TotalXP => Steps.Sum(static step => step.Experience);

        public int MoneyBonus =>
            KrMoney.Round(Steps.Sum(static step => step.OwnProfit) * (KrSkillSystem.SkillProperties.GetMoneyBonus() - 1));

        public int XPBonus => KrMoney.Round(TotalXP * (KrSkillSystem.SkillProperties.GetXPBonus() - 1));

        public KrMission GetMissionData() => mission;

        /// <summary>The window has gone.</summary>
        public void HandleMissionProfit()
        {
            PayBonus();
            KrAdministration.SaveCompany();
            callback?.Invoke();
        }

        /// <summary>Once, whoever asks first: the window when it has gone, or the player who leaves before.</summary>
        internal void PayBonus()
        {
            if (isPaid) return;
            isPaid = true;
            int money = Math.Max(0, MoneyBonus);
            string id = mission.metaData.missionID;
            KrAnalytics.LogMissionReward(id, TotalProfit);
            KrAnalytics.LogMissionRewardXP(id, TotalXP);
            KrProfile profile = KrProfileManager.ActiveProfile;
            profile.AdjustPlayerExperience(Math.Max(0, XPBonus));
            profile.Book(TransactionItem.Mission, money);
            KrAchievementManager.IncreaseAchievement(KrAchievements.MoneyEarned, money);
            profile.AdjustPlayerHighscore(money);
            KrGameServices.PostScoreToLeaderboard(KrGameServices.DefaultLeaderboardID, profile.Data.Highscore);
        }

        private static StepResult ResultOf(KrSubmission step) => new(
            step.metaData.Header,
            !step.IsGivenUp && step.State is KrSubmissionState.Finished or KrSubmissionState.PartiallyFinished,
            KrMoney.Round(step.PlayedTime),
            step.IsGivenUp ? 0 : step.GetCurrentProfit(),
            step.IsGivenUp ? 0 : step.GetOwnProfit(),
            step.IsGivenUp ? 0 : step.GetCurrentExperience());
    }
}
