using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

// What the entries of the menu do.
public sealed partial class KrUIMapController
{
    /// <summary>Behind a black screen. Where the machine refuses, it says why, and the map stays.</summary>
    public void EnterMachine(KrMachine machine) => KrUILoadingScreenController.OpenLoadingScreen(ChangeMachine(machine), null, null,
        waitForTileLoading: true, KrUILoadingScreenController.ScreenType.Black, instantBlack: false);

    private static IEnumerator ChangeMachine(KrMachine machine)
    {
        yield return null;
        bool hasChanged = KrMachineManager.Instance.SwitchMachine(machine, skipExitCheck: false, skipLoadingscreen: false, null);
        yield return null;
        if (!hasChanged && KrMachineManager.CurrentMachine != machine) yield break;
        KrUIManager.ShowMap(show: false, counterEnableHUD: true, playSound: true, fadeToBlack: true);
        yield return null;
        yield return null;
    }

    [Unused] public void SetWaypoint(KrConstructionSite site) { if (site.location is { } location) SetWaypoint(location); }

    public void SetWaypoint(KrLocation location)
    {
        KrUIManager.ShowNavigationIndicator(location, showMessage: true);
        RefreshMapItems();
        OnEnableContextMenu(false, null, null);
    }

    public void ClearWaypoint()
    {
        KrUIManager.CloseNavigationIndicator(showMessage: true);
        RefreshMapItems();
        OnEnableContextMenu(false, null, null);
    }

    public static int CalculateJumpCosts(KrLocation location) => QuickTravel.CostTo(location);

    /// <summary>Brings the player's machine to a place. Without money or room there the player is told why, and the map stays.</summary>
    /// <param name="price">As it was shown.</param>
    public void JumpToLocation(KrLocation location, int price = 0) =>
        QuickTravel.Go(location, price, static () => KrUIManager.CloseMap(
            fadeToBlack: true, counterEnableHUD: true, playSound: true, onClosed: KrCameraManager.Instance.Settle));

    public void EnterLocation(KrLocation location) => KrUIManager.ShowLocationMenuOfMap(location);

    public void ShowMissionDetails(KrMissionMetaData mission)
    {
        bool isPlayable = mission.IsPlayable(createReport: false, checkMissingMachines: false).isPlayable;
        if (mission.missionType == KrMissionType.Special && !isPlayable)
        {
            KrMissionRequirements needs = mission.MissionRequirements;
            string reason = needs.machinesToPurchase > 0 ? KrText.gatekeeperNotAvailableText.Translate(needs.machinesToPurchase)
                : MissionFacts.ReasonWhyNot(needs) ?? "";
            KrUIWindowController.ShowConfirmWindow(KrText.gatekeeperNotAvailableHeader.Translate(), reason, null, KrText.okay.Translate());
            return;
        }
        // The details also tell what is missing for an offer that the company can't take.
        KrUIManager.OpenFromMap(() => KrUIManager.ShowMissionDetailsScreen(mission));
    }

    public void ShowMissionProgress() => KrUIManager.OpenFromMap(
        static () => KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.MissionProgress));
}
