namespace Kr.UI;

// The screen that asks for any button.
public partial class KrUIManager
{
    private KrXBoxControllerEngagement? engagement;

    /// <summary>Pauses the game until the player presses any button or key, and then calls back.</summary>
    public void OpenControllerEngagementScreen(Action? callback)
    {
        if (!engagement)
        {
            engagement = Create(new KrUIPlatformPrefab<KrXBoxControllerEngagement>(KrXBoxControllerEngagement.Create));
            engagement.Init();
        }
        engagement.Open(callback);
    }
}
