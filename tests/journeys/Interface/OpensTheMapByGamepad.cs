using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIMapItemHolder;

namespace Journeys;

/// <summary>The map with nothing but a gamepad: what lies under the cross-hair is chosen.</summary>
public sealed class OpensTheMapByGamepad : MapJourney
{
    private const int A = 0, B = 1, X = 2, Select = 6, LeftTrigger = 8, RightTrigger = 9;

    private int pad;

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        pad = PlugInPad();
        Tap(Select); // the first press only brings the gamepad into play
        Pass(0.5f);
        if (!KrAdministration.MapActive) Tap(Select);
        AwaitIcons();
        See("1 opened");
        Zoom();
        Filter();
        ShowTheWay();
        JumpWithoutMoney();
        Jump();
        StartAMission();
    }

    private void Tap(int button)
    {
        Hold(Gamepads.Code(pad, button), 0.05f);
        Pass(0.2f);
    }

    private void Zoom()
    {
        Push(pad, LeftTrigger, 1);
        Pass(1.5f);
        Push(pad, LeftTrigger, 0);
        Pass(1);
        Check(View.ZoomDistance > 600, $"the left trigger leads higher, to {View.ZoomDistance}");
        See("2 high");
    }

    private void Filter()
    {
        Tap(X);
        See("3 filters");
        for (int i = 0; i < 2; i++) PushOnce(1, 1);
        Tap(A);
        Check(!Map.filterVehicle.IsOn, "the stick and A have hidden the machines");
        Tap(A);
        Tap(B);
        Check(KrAdministration.MapActive && !Map.toggleShowLegend.IsOn, "B leaves the filters, not the map");
    }

    private void PushOnce(int axis, float value)
    {
        Push(pad, axis, value);
        Pass(0.1f);
        Push(pad, axis, 0);
        Pass(0.15f);
    }

    /// <summary>Pushes the stick until an icon lies under the cross-hair.</summary>
    private void GoTo(Func<KrUIMapItem> icon)
    {
        for (double end = Clock.UnscaledNow + 12; EventSystem.Current!.Selected != icon().Object; Step())
        {
            Check(Clock.UnscaledNow < end, "the icon comes under the cross-hair");
            Vector2 way = icon().Holder.IconCenter / 200;
            if (way.Length() > 1) way = Vector2.Normalize(way);
            Gamepads.MoveAxis(pad, 0, way.X);
            Gamepads.MoveAxis(pad, 1, -way.Y);
        }
        Push(pad, 0, 0);
        Push(pad, 1, 0);
        Pass(0.2f);
    }

    private void Choose(KrText entry)
    {
        Tap(A);
        Check(Map.IsContextMenuOpen, "A opens the menu");
        ChooseInMenu(entry);
    }

    private void ChooseInMenu(KrText entry)
    {
        Check(EventSystem.Current!.Selected, "the menu has the focus");
        while (EventSystem.Current!.Selected != EntryOf(entry).Object) PushOnce(1, 1);
        Tap(A);
        Pass(0.3f);
    }

    private void ShowTheWay()
    {
        GoTo(static () => IconOf(KrLocationType.Bank));
        Tap(A);
        See("4 menu");
        Tap(B);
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
        Tap(A);
        Until(static () => !KrUIManager.ActiveWindow, "A closes the message", 3);
        Pass(0.5f);
        Company.AdjustPlayerMoney(money);
        ChooseInMenu(KrText.startNavigation);
        Check(!Map.IsContextMenuOpen, "another entry can be chosen");
    }

    private void Jump()
    {
        GoTo(static () => IconOf(KrLocationType.TutorialArea));
        Choose(KrText.jumpToLocation);
        Until(static () => KrAdministration.GameRunning, "the machine has been brought there", LoadingTime);
        CheckIsAt(KrLocationType.TutorialArea);
    }

    private void StartAMission()
    {
        Tap(Select);
        AwaitIcons();
        Zoom();
        GoTo(static () => IconOf(static holder => holder.itemType == MapItemType.SITE));
        Choose(KrText.missionDetails);
        Arrive(KrUIScreen.ScreenType.MissionDetails);
        Picture("5 details");
        Tap(B);
        Pass(0.5f);
    }
}
