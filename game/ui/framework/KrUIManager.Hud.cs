using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.UI;

// Passes on to the HUD what machines, tools, missions and the company have to show.
public partial class KrUIManager
{
    public static event Action<int, bool>? OnUpdatePlayerMoney;

    public static event Action<int>? OnUpdateMonthlyBalance;

    public static void ShowHUD(bool show) { if (Instance && Instance.hudController) Instance.hudController.EnableController(show); }

    /// <summary>The HUD as a game begins with it.</summary>
    public static void StartupHUD()
    {
        KrProfileManager.ActiveProfile.Data.ShowProgress();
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

    public static void UnregisterMachineCondition(KrMachine machine)
    {
        if (Instance) Instance.hudController.UnregisterMachineCondition(machine);
    }

    /// <summary>Shows over a place how far something has come.</summary>
    public static void RegisterProgress(string id, Transform target, float progress, KrSprite sprite, float backgroundAlpha = 1,
        float iconAlpha = 1, float progressAlpha = 1)
    {
        if (Instance) Instance.hudController.RegisterProgress(id, target, progress, sprite, backgroundAlpha, iconAlpha, progressAlpha);
    }

    /// <summary>How far the mission and its present step have come, 0 to 1.</summary>
    public static void UpdateMissionProgress(float mission, float submission)
    {
        if (Instance && Instance.hudController) Instance.hudController.UpdateMissionProgress(mission, submission);
    }

    [Unused]
    public static void UnregisterMissionConditionProgress(string id) { if (Instance) Instance.hudController.UnregisterProgress(id); }

    /// <summary>Marks a place or thing of the world. There is one mark; its number is always 0.</summary>
    public static int ShowWorldIndicator(Vector3 position, bool autoClose, KrUIWorldIndicator.IndicatorType type)
    {
        Instance.worldIndicator.SchwubbleIn(position, autoClose, type);
        return 0;
    }

    [Unused]
    public static int ShowWorldIndicator(SceneObject target, bool autoClose, KrUIWorldIndicator.IndicatorType type)
    {
        Instance.worldIndicator.SchwubbleIn(target, autoClose, type);
        return 0;
    }

    public static void HideWorldIndicator(int indicatorID) => Instance.worldIndicator.SchwubbleOut();

    /// <summary>Tells every display of the account that it has changed by an amount.</summary>
    public static void UpdatePlayerMoney(int amount) => OnUpdatePlayerMoney?.Invoke(amount, false);

    [Unused] public static void UpdateMonthlyBalance(int amount) => OnUpdateMonthlyBalance?.Invoke(amount);
}
