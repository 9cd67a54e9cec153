/*
 * Gathers what a company sets off through several static channels into one list of short strings,
 * so that a test can check the order of effects across them. The constructor subscribes to the
 * events and puts the diary in place of the analytics service; Dispose undoes both. As these hooks
 * are static, a diary that is not disposed would go on noting what later tests do.
 */
using System.Globalization;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.UI;

namespace Game.Tests;

/// <summary>
/// Notes in order what a company causes around it: windows, saves, achievements, new missions and what analytics are told.
/// </summary>
public sealed class CompanyDiary : IDisposable, IKrAnalyticsService
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this still holds the earlier
    /// service, which Dispose puts back.
    /// </summary>
    private readonly IKrAnalyticsService analyticsBefore = KrAnalytics.Service;

    public CompanyDiary()
    {
        KrAnalytics.Service = this;
        KrUIWindowController.Requested += OnWindow;
        KrEvents.AchievementUnlocked += OnAchievement;
        KrEvents.MissionsGenerated += OnMissions;
        Log.Received += OnLogged;
    }

    public List<string> Noted { get; } = [];

    public void Dispose()
    {
        KrAnalytics.Service = analyticsBefore;
        KrUIWindowController.Requested -= OnWindow;
        KrEvents.AchievementUnlocked -= OnAchievement;
        KrEvents.MissionsGenerated -= OnMissions;
        Log.Received -= OnLogged;
    }

    void IKrAnalyticsService.AddDesignEvent(string id, float? value)
    {
        // "Levelup:3" gives "analytics 3"; the ids of levels and skills therefore need a second
        // part.
        string[] parts = id.Split(':');
        if (parts[0] == "Levelup") Noted.Add($"analytics {parts[1]}");
        if (parts[0] == "PlayerBankrupt") Noted.Add("bankrupt");
        // With the culture of the machine, 0.5 could be noted as "0,5" and comparisons would fail.
        if (parts[0] == "Skill") Noted.Add(string.Create(CultureInfo.InvariantCulture, $"{parts[1]} {value}"));
    }

    private void OnWindow(KrUIWindowData data)
    {
        if (data is KrUILevelUpWindow.KrUILevelUpWindowData level) Noted.Add($"window {level.level}");
        if (data is KrUIParagonLevelUpWindow.KrUIParagonLevelUpWindowData paragon) Noted.Add($"paragon window {paragon.level}");
        if (data is KrUIMessageWindow.KrUIMessageWindowData message) Noted.Add($"message for {message.messageDuration} s");
    }

    private void OnAchievement(KrAchievementUnlockedArgs args) => Noted.Add($"{args.achievementId} {args.reachedValue}");

    private void OnMissions(KrMissionGeneratedArgs args) => Noted.Add("missions");

    /// <summary>The fixture switches saving off, which the game tells whenever it is asked for a save.</summary>
    private void OnLogged(LogMessage message)
    {
        if (message.Text.Contains("The game is not saved")) Noted.Add("save");
    }
}
