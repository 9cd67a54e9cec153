using Kr;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>The player's account at a platform learns of achievements, also when it could not be reached at first.</summary>
public sealed class AccountTests : SaveFixture, IKrGameServicesPlatform
{
    private readonly IKrGameServicesPlatform platformBefore = KrGameServices.Platform;
    private readonly List<string> sent = [];
    private bool isReachable;

    public AccountTests()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrGameServices.Platform = this;
        KrAchievementManager.Instance.possibleAchievements =
        [
            new()
            {
                achievementID = KrAchievements.OverallDistance,
                levels = 3,
                incremental = true,
                targetValue = [10, 50, 100],
                storeID_Android = ["Near", "Far", "Farther"],
            },
        ];
        KrAchievementManager.Instance.IndexAchievements();
    }

    public bool IsSignedIn { get; set; } = true;

    public override void Dispose()
    {
        KrGameServices.Platform = platformBefore;
        base.Dispose();
    }

    void IKrGameServicesPlatform.UnlockAchievement(string id, Action<bool> answer) => Answer($"unlock {id}", answer);

    void IKrGameServicesPlatform.IncrementAchievement(string id, int steps, Action<bool> answer) =>
        Answer($"{steps} steps to {id}", answer);

    void IKrGameServicesPlatform.ReportProgress(string id, float percent, Action<bool> answer) => Answer($"{id} at {percent}", answer);

    void IKrGameServicesPlatform.LoadAchievements(Action<IReadOnlyList<KrGameServices.OnlineAchievement>> answer) =>
        answer([new("Near", false, 0), new("Far", false, 20), new("Farther", true, 100), new("Other", false, 0)]);

    private void Answer(string request, Action<bool> answer)
    {
        if (isReachable) sent.Add(request);
        answer(isReachable);
    }

    [Fact]
    public void What_could_not_be_sent_is_sent_later_and_only_once()
    {
        KrAchievementManager.IncreaseAchievement(KrAchievements.OverallDistance, 12);
        KrAchievementManager.IncreaseAchievement(KrAchievements.OverallDistance, 7);
        KrAchievementManager.IncreaseAchievement(KrAchievements.OverallDistance, 0.4f); // less than a step
        KrAchievementManager.FlushAchievements();
        Assert.Empty(sent);

        IsSignedIn = false;
        isReachable = true;
        KrAchievementManager.FlushAchievements();
        Assert.Empty(sent);

        IsSignedIn = true;
        KrAchievementManager.FlushAchievements();
        KrAchievementManager.FlushAchievements();

        Assert.Equal(["19 steps to Far", "unlock Near"], sent);
    }

    [Fact]
    public void An_account_that_is_behind_catches_up()
    {
        KrAchievementManager.IncreaseAchievement(KrAchievements.OverallDistance, 25);
        isReachable = true;

        KrGameServices.SyncAchievements();

        Assert.Equal(["Near at 100", "Far at 50"], sent);
    }
}
