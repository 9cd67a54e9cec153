using System.Diagnostics;
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIMapItemHolder;

namespace Journeys;

/// <summary>
/// The map shows the real country from above. By mouse it is moved, zoomed and filtered, a group of machines is opened, the way to a place
/// is shown, a mission is looked at, and a machine is brought somewhere for money, but not without.
/// </summary>
public sealed class OpensTheMap : Journey
{
    private static KrUIMapController Map => KrUIMapController.Instance;

    private static KrCameraManager View => KrCameraManager.Instance;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        HoldTheMapButton();
        See("1 opened");
        ShowTheWay();
        LookFromHighAbove();
        Filter();
        OpenAGroup();
        JumpWithoutMoney();
        Jump();
        LookAtAMission();
    }

    /// <summary>The first missions are done, so others are on offer, and no lesson is in the way.</summary>
    private void TakeTheSeatOfAnOldCompany()
    {
        AwaitCompanies();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        Company.profileName = "Test driver";
        ReachLevel(6);
        for (int i = 1; i <= 4; i++) Company.IncreaseFinishedMission($"EVOI_GameStart_25x25_0{i}", 300, isTutorial: false);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        Pass(2);
        foreach (KrLocation place in KrLocationManager.Instance.staticLocations.Values)
            if (place.evoStage == KrEVOStage.EVO1) place.Discover(showNotification: false);
        Parcel pit = Layout.Shared["GravelPlantEVO1"];
        Spawn(KrMachine.MachineID.Ostrin_W50_WheelLoader, pit.Stands[0].At(pit.Level + 0.1f));
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, pit.Stands[1].At(pit.Level + 0.1f));
        DismissWindows();
    }

    private void HoldTheMapButton()
    {
        PointAt(Middle(KrUIHUDController.Instance!.ButtonMap!));
        Press(KeyCode.MouseLeft);
        var watch = new Stopwatch();
        long longest = 0;
        while (!KrAdministration.MapActive)
        {
            watch.Restart();
            Step();
            longest = watch.ElapsedMilliseconds;
        }
        Release(KeyCode.MouseLeft);
        Console.WriteLine($"The frame that opens the map takes {longest} ms.");
        AwaitIcons();
    }

    private void AwaitIcons()
    {
        Until(static () => KrAdministration.MapActive && Map.MapItems.Count > 0 && !KrAdministration.GameLoading, "the map shows icons", 8);
        PointAt(new(640, 200));
        Pass(1.5f);
    }

    private void Zoom(float notches)
    {
        PointAt(new(500, 200));
        for (int i = 0; i < MathF.Abs(notches); i++)
        {
            Mouse.Scroll(new(0, MathF.Sign(notches)));
            Step();
        }
        Pass(1.5f);
    }

    private static KrUIMapItem IconOf(Predicate<KrUIMapItemHolder> isWanted) =>
        Map.MapItems.FirstOrDefault(item => isWanted(item.Holder)) ?? throw new JourneyException("no such icon is on the map");

    private static KrUIMapItem IconOf(KrLocationType type) => IconOf(holder => holder.LinkedObject is KrLocation place && place.type == type);

    /// <summary>One at the edge is pressed twice: first the map goes there.</summary>
    private void OpenMenu(Func<KrUIMapItem> icon)
    {
        if (icon().Holder.blockDirection != Direction.FREE)
        {
            Click(Middle(icon()));
            Pass(2.5f);
        }
        Check(icon().Holder.blockDirection == Direction.FREE, "the map has gone to the place");
        Click(icon().Place.ToScreen(Vector2.Zero));
        Until(() => Map.IsContextMenuOpen, "the menu is open", 1);
        Pass(0.3f);
    }

    private void Choose(KrText entry)
    {
        KrUIMapContextMenuItem? found = Map.ContextMenuEntries.FirstOrDefault(item => item.Label.Content.StartsWith(entry.Translate()));
        Check(found, $"the menu has {entry}, not only {string.Join(", ", Map.ContextMenuEntries.Select(item => item.Label.Content))}");
        Click(Middle(found!));
        Pass(0.5f);
    }

    private void ShowTheWay()
    {
        OpenMenu(() => IconOf(KrLocationType.BuildingMerchant));
        See("2 menu");
        Choose(KrText.startNavigation);
        Check(KrUIHUDController.Instance!.minimap!.IsNavigationActive, "the way to the merchant is shown");
        Check(!Map.IsContextMenuOpen, "the menu is closed");
        Picture("3 way");
    }

    private void LookFromHighAbove()
    {
        Zoom(-12);
        Check(View.ZoomDistance > 850, $"the wheel has zoomed out, to {View.ZoomDistance}");
        float west = Map.FrustrumTopLeft.X;
        Drag(new(800, 200), new(500, 200));
        Pass(1);
        Check(Map.FrustrumTopLeft.X > west + 50, "the map is dragged to the east");
        See("4 high");
        Console.WriteLine($"{Camera.Main!.Count()} draws and triangles, {Map.MapItems.Count} icons");
    }

    private void Filter()
    {
        Click(Middle(Map.filterLocation));
        Pass(0.3f);
        Check(!Map.MapItems.Any(static item => item.Holder.itemType == MapItemType.LOCATION), "no places are shown");
        Check(!Map.filterAll.IsOn && Map.filterSite.IsOn, "the filters tell so");
        Click(Middle(Map.filterAll));
        Pass(0.3f);
        Check(Map.MapItems.Any(static item => item.Holder.itemType == MapItemType.LOCATION), "places are shown again");
    }

    private void OpenAGroup()
    {
        OpenMenu(static () => IconOf(static holder => holder.isItemGroup));
        See("5 group");
        Click(new(300, 60));
        Pass(0.3f);
        Check(!Map.IsContextMenuOpen, "a click on the country closes the menu");
    }

    private void JumpWithoutMoney()
    {
        int money = Company.PlayerMoney;
        Company.AdjustPlayerMoney(-money);
        OpenMenu(() => IconOf(KrLocationType.GravelPlant));
        Choose(KrText.jumpToLocation);
        Until(static () => KrUIManager.ActiveWindow, "the player is told that money is missing", 3);
        Pass(0.5f);
        Picture("6 refused");
        PressOkay();
        Pass(1);
        Check(KrAdministration.MapActive && !KrUIManager.ActiveWindow, "the map is still open");
        Company.AdjustPlayerMoney(money);
    }

    private void Jump()
    {
        int money = Company.PlayerMoney;
        if (!Map.IsContextMenuOpen) OpenMenu(() => IconOf(KrLocationType.GravelPlant));
        Choose(KrText.jumpToLocation);
        Until(static () => KrAdministration.GameRunning, "the machine has been brought there", LoadingTime);
        KrLocation plant = KrLocationManager.Instance.staticLocations.Values.First(static place => place.type == KrLocationType.GravelPlant);
        float missed = KrUtil.Distance2d(KrMachineManager.CurrentMachine!.GetPosition(), plant.center);
        Check(missed < 150, $"the machine is at the gravel plant, {missed} m from its middle");
        Check(Company.PlayerMoney < money, "the way was paid");
    }

    private void LookAtAMission()
    {
        Hold(KeyCode.M, 0.8f);
        AwaitIcons();
        Zoom(-12);
        OpenMenu(static () => IconOf(static holder => holder.itemType == MapItemType.SITE));
        See("7 mission");
        Choose(KrText.missionDetails);
        Arrive(KrUIScreen.ScreenType.MissionDetails);
        Check(!KrAdministration.MapActive, "the map is closed");
        Picture("8 details");
    }
}
