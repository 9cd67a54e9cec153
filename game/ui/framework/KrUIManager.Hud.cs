using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Sound;

namespace Kr.UI;

// Passes on to the HUD what machines, tools, missions and the company have to show.
public partial class KrUIManager : IKrPlayerNotices
{
    public static event Action<int, bool>? OnUpdatePlayerMoney;

    public static event Action<int>? OnUpdateMonthlyBalance;

    public static void ShowHUD(bool show) { if (Instance && Instance.hudController) Instance.hudController.EnableController(show); }

    /// <summary>The HUD as a game begins with it.</summary>
    public static void StartupHUD()
    {
        KrProfile.PlayerData data = KrProfileManager.ActiveProfile.Data;
        bool isBeyondLastLevel = data.Level == KrProfileLinks.Balancing.MaxPlayerLevel && data.ParagonProgress > 0 || data.ParagonLevel > 0;
        if (isBeyondLastLevel) Instance.hudController.UpdateParagonProgress(data.ParagonProgress);
        else Instance.hudController.UpdateProfileProgress(data.GetLevelProgess(), data.Level);
        ShowHUD(true);
    }

    /// <summary>Shows over a place how full something is.</summary>
    public static void RegisterFillState(IKrFillState provider, Transform target)
    {
        if (Instance && provider.ShowInHUD) Instance.hudController.RegisterFillState(provider, target);
    }

    public static void UnregisterFillState(IKrFillState provider) { if (Instance) Instance.hudController.UnregisterFillState(provider); }

    /// <summary>Shows a machine's condition over a place.</summary>
    public static void RegisterMachineCondition(KrMachine machine, Transform target)
    {
        if (Instance) Instance.hudController.RegisterMachineCondition(machine, target);
    }

    public static void UnregisterMachineCondition(KrMachine machine) { if (Instance) Instance.hudController.UnregisterMachineCondition(machine); }

    /// <summary>Shows over a place how far something has come.</summary>
    public static void RegisterProgress(string id, Transform target, float progress, KrSprite sprite, float backgroundAlpha = 1, float iconAlpha = 1, float progressAlpha = 1)
    {
        if (Instance) Instance.hudController.RegisterProgress(id, target, progress, sprite, backgroundAlpha, iconAlpha, progressAlpha);
    }

    /// <summary>How far the mission and its present step have come, 0 to 1.</summary>
    public static void UpdateMissionProgress(float mission, float submission)
    {
        if (Instance && Instance.hudController) Instance.hudController.UpdateMissionProgress(mission, submission);
    }

    public static void UnregisterMissionConditionProgress(string id) { if (Instance) Instance.hudController.UnregisterProgress(id); }

    /// <summary>Marks a place or thing of the world. There is one mark; its number is always 0.</summary>
    public static int ShowWorldIndicator(Vector3 position, bool autoClose, KrUIWorldIndicator.IndicatorType type)
    {
        Instance.worldIndicator.SchwubbleIn(position, autoClose, type);
        return 0;
    }

    public static int ShowWorldIndicator(SceneObject target, bool autoClose, KrUIWorldIndicator.IndicatorType type)
    {
        Instance.worldIndicator.SchwubbleIn(target, autoClose, type);
        return 0;
    }

    public static void HideWorldIndicator(int indicatorID) => Instance.worldIndicator.SchwubbleOut();

    /// <summary>Tells every display of the account that it has changed by an amount.</summary>
    public static void UpdatePlayerMoney(int amount) => OnUpdatePlayerMoney?.Invoke(amount, false);

    public static void UpdateMonthlyBalance(int amount) => OnUpdateMonthlyBalance?.Invoke(amount);

    void IKrPlayerNotices.PlayUISound(KrUISoundId id) => KrSoundManager.PlayUISound(id);

    void IKrPlayerNotices.UpdatePlayerMoney(int amount) => UpdatePlayerMoney(amount);

    void IKrPlayerNotices.UpdateProfileProgress(float progress, int level) { if (this) hudController.UpdateProfileProgress(progress, level); }

    void IKrPlayerNotices.UpdateParagonProgress(float progress) { if (this) hudController.UpdateParagonProgress(progress); }

    void IKrPlayerNotices.ShowLevelUpWindow(int level, bool isParagonLevel)
    {
        KrSoundManager.PlayUISound(KrUISoundId.LEVEL_UP);
        if (KrUIWindowController.Instance) KrUIWindowController.ShowMessageWindow($"{KrText.playerLevel.Translate()} {level}", soundOnOpen: false);
    }

    void IKrPlayerNotices.ShowMessageWindow(string text, float seconds, int windowID)
    {
        if (KrUIWindowController.Instance) KrUIWindowController.ShowMessageWindow(text, seconds, windowID);
    }

    void IKrPlayerNotices.ShowConfirmWindow(string header, string text, Action? accept, Action? cancel, string acceptCaption, string cancelCaption)
    {
        if (!KrUIWindowController.Instance) return;
        if (cancelCaption.Length == 0) KrUIWindowController.ShowConfirmWindow(header, text, accept, acceptCaption);
        else KrUIWindowController.ShowConfirmWindow(header, text, accept, cancel, acceptCaption, cancelCaption);
    }
}
