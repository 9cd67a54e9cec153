using System.Collections;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUILoadingScreenController;

namespace Kr;

public partial class KrAdministration
{
    /// <summary>Leaves the game for the start menu. The world stays loaded; all that changes in a game begins anew.</summary>
    public void InitRestartGame(bool saveProfile)
    {
        if (saveProfile)
        {
            SettleAccounts();
            SaveProfile(requestCloudSync: true, immediately: false);
        }
        GameStarted = false;
        GameRestarting = true;
        OpenLoadingScreen(RestartGame(), KrUIManager.ShowProfileSelection, null, false, ScreenType.Tip, false);
    }

    private IEnumerator RestartGame()
    {
        // The save must be written while there still is a game to write.
        while (profileSaveRequested) yield return null;
        KrUICompanyScreenInAppPurchaseSelection.ResetBilling();
        // All that hid or stood still for the map hears of its end only as long as nothing has stopped.
        KrUIManager.CloseMap(fadeToBlack: false, counterEnableHUD: false, playSound: false);
        yield return StartRoutine(StopManagers());
        yield return StartRoutine(WaitAndClearEventLists());
        KrProfileManager.SetInitialValues();
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.ClearCharacterIcon();
        yield return StartRoutine(ResetInitialManagerValues());
    }
}
