using Kr.UI;

namespace Kr.Persistence;

/// <summary>What the player sees and hears of the company. Implemented by the interface.</summary>
public interface IKrPlayerNotices
{
    void PlayUISound(KrUISoundId id) { }

    /// <summary>Shows that the account has changed by an amount.</summary>
    void UpdatePlayerMoney(int amount) { }

    /// <summary>Shows how much of a level is done, from 0 to 1.</summary>
    void UpdateProfileProgress(float progress, int level) { }

    void UpdateParagonProgress(float progress) { }

    void ShowLevelUpWindow(int level, bool isParagonLevel) { }

    void ShowMessageWindow(string text, float seconds, int windowID = 0) { }

    /// <summary>Asks the player. Without a caption for it there is no second button.</summary>
    void ShowConfirmWindow(string header, string text, Action? accept, Action? cancel, string acceptCaption, string cancelCaption) { }

    void AddReminder(KrUIReminderNotification reminder) { }

    bool IsReminderRegistered(KrUIReminderNotification reminder) => false;
}
