using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIMapItemHolder;

namespace Journeys;

/// <summary>The map with nothing but a gamepad: what lies under the cross-hair is chosen.</summary>
public sealed class OpensTheMapByGamepad : PadMapJourney
{
    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        HeldPad = PlugInPad();
        OpenTheMap();
        See("1 opened");
        ZoomOut();
        See("2 high");
        Filter();
        OpenAGroup();
        ShowTheWay();
        JumpWithoutMoney();
        Jump(KrLocationType.TutorialArea);
        OpenTheMap();
        Jump(KrLocationType.Homebase);
        OpenTheMapOverARing();
        StartAMission();
    }

    private void Filter()
    {
        PressPad(X);
        See("3 filters");
        for (int i = 0; i < 2; i++) PushStick(0, -1);
        PressPad(A);
        Check(!Map.filterVehicle.IsOn, "the stick and A have hidden the machines");
        PressPad(A);
        PressPad(B);
        Check(KrAdministration.MapActive && !Map.toggleShowLegend.IsOn, "B leaves the filters, not the map");
    }

    private void OpenAGroup()
    {
        GoTo(static () => IconOf(static holder => holder.isItemGroup));
        PressPad(A);
        Check(Map.IsContextMenuOpen && Map.ContextMenuEntries.Count == 2, "the group lists its two machines");
        Check(EventSystem.Current!.Selected == Map.ContextMenuEntries[0].Object, $"the focus is in the list, not on {Chosen}");
        PressPad(B);
    }

    private void ShowTheWay()
    {
        GoTo(static () => IconOf(KrLocationType.Bank));
        PressPad(A);
        See("4 menu");
        PressPad(B);
        Check(KrAdministration.MapActive && !Map.IsContextMenuOpen, "B closes the menu, not the map");
        GoTo(static () => IconOf(KrLocationType.Bank));
        Choose(KrText.startNavigation);
        Check(KrUIHUDController.Instance!.minimap!.IsNavigationActive, "the way to the bank is shown");
    }

    /// <summary>Once the refusal has been read, the gamepad is back in the menu.</summary>
    private void JumpWithoutMoney()
    {
        int money = Company.PlayerMoney;
        Company.AdjustPlayerMoney(-money);
        GoTo(static () => IconOf(KrLocationType.BuildingMerchant));
        Choose(KrText.jumpToLocation);
        Until(static () => KrUIManager.ActiveWindow, "the player is told that money is missing", 3);
        Pass(0.5f);
        PressPad(A);
        Until(static () => !KrUIManager.ActiveWindow, "A closes the message", 3);
        Pass(0.5f);
        Company.AdjustPlayerMoney(money);
        ChooseInMenu(KrText.startNavigation);
        Check(!Map.IsContextMenuOpen, "another entry can be chosen");
    }

    private void Jump(KrLocationType place)
    {
        GoTo(() => IconOf(place));
        Choose(KrText.jumpToLocation);
        Until(static () => KrAdministration.GameRunning, "the machine has been brought there", LoadingTime);
        CheckIsAt(place);
    }

    /// <summary>The view rests on the place whose ring is open, and has to come up from there.</summary>
    private void OpenTheMapOverARing()
    {
        const float Held = 2.2f; // seconds
        Pass(2);
        Hold(Gamepads.Code(HeldPad, A), Held);
        Until(KrUIWindowController.IsContextMenuOpen, "A, held, opens the ring of the place", 3);
        PressPad(Select);
        AwaitIcons();
        Check(!KrUIWindowController.IsContextMenuOpen(), "the ring is gone");
        Check(KrCameraManager.Instance.MapCameraActive, "the map has its view");
    }

    private void StartAMission()
    {
        ZoomOut();
        GoTo(static () => IconOf(static holder => holder.itemType == MapItemType.SITE));
        Choose(KrText.missionDetails);
        Arrive(KrUIScreen.ScreenType.MissionDetails);
        Picture("5 details");
        PressPad(B);
        Pass(0.5f);
    }
}
