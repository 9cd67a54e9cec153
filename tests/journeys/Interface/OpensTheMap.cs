using System.Diagnostics;
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIMapItemHolder;

namespace Journeys;

/// <summary>
/// The map shows the real country from above. By mouse it is moved, zoomed and filtered, a group of machines is opened, the way to a place
/// is shown, a mission is looked at, and a machine is brought somewhere for money, but not without.
/// </summary>
public sealed class OpensTheMap : MapJourney
{
    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        PressTheMapButton();
        See("1 opened");
        ShowTheWay();
        LookFromHighAbove();
        Filter();
        UseKeys();
        OpenAGroup();
        JumpWithoutMoney();
        Jump();
        FollowTheWay();
        LookAtAMission();
    }

    private void PressTheMapButton()
    {
        PointAt(Middle(KrUIHUDController.Instance!.buttonOpenMap));
        Press(KeyCode.MouseLeft);
        Pass(0.1f);
        Release(KeyCode.MouseLeft);
        var watch = new Stopwatch();
        long longest = 0;
        while (!KrAdministration.MapActive)
        {
            watch.Restart();
            Step();
            longest = watch.ElapsedMilliseconds;
        }
        Console.WriteLine($"The frame that opens the map takes {longest} ms.");
        PointAt(new(640, 200));
        AwaitIcons();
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
        Click(Middle(EntryOf(entry)));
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

    /// <summary>The letters bring a place under the cross-hair, and Enter chooses it.</summary>
    private void UseKeys()
    {
        Tap(KeyCode.S);
        Check(Map.crossHair.ActiveSelf && !Map.toggleShowLegend.IsOn, "whoever uses keys sees a cross-hair, and the filters close");
        KrUIMapItem bank = IconOf(KrLocationType.Bank);
        for (double end = Clock.UnscaledNow + 20; EventSystem.Current!.Selected != bank.Object;)
        {
            Check(Clock.UnscaledNow < end, "the keys bring the bank under the cross-hair");
            Vector2 way = bank.Holder.IconCenter;
            bool isAside = MathF.Abs(way.X) > MathF.Abs(way.Y);
            Hold(isAside ? way.X > 0 ? KeyCode.D : KeyCode.A : way.Y > 0 ? KeyCode.W : KeyCode.S, 0.03f);
            if (EventSystem.Current!.Selected == bank.Object) Pass(0.5f); // the map may glide on
        }
        Tap(KeyCode.Return);
        Check(Map.IsContextMenuOpen, "Enter opens the menu");
        Tap(KeyCode.Escape);
        Check(!Map.IsContextMenuOpen && KrAdministration.MapActive, "Escape closes the menu, not the map");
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
        CheckIsAt(KrLocationType.GravelPlant);
        Check(Company.PlayerMoney < money, "the way was paid");
    }

    /// <summary>The way to the merchant is still marked. Only its last part is driven.</summary>
    private void FollowTheWay()
    {
        const int LastPart = (int)(160 / RoadDriver.Spacing);
        KrUIMinimap minimap = KrUIHUDController.Instance!.minimap!;
        Check(minimap.IsNavigationActive, "the way is still shown");
        KrMachine machine = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        List<Vector3> way = [.. Layout.Shared.Network.Route(machine.GetPosition().OnMap(), minimap.TargetLocation!.center.OnMap())];
        way = way[^Math.Min(LastPart, way.Count)..];
        machine.SetObject(way[0] + new Vector3(0, 0.3f, 0), Turn.Look((way[3] - way[0]) with { Y = 0 }), SetObjectParams.Reset,
            ResetObjectType.SetPosition);
        Pass(1);
        Until(() => machine.IsStarted, "the engine runs");
        Picture("9 under way");
        var driver = new RoadDriver(machine, Step, way);
        Until(() =>
        {
            driver.Steer();
            return !minimap.IsNavigationActive || driver.IsThere;
        }, "the way is driven to its end", 60);
        driver.Stop();
        Check(!minimap.IsNavigationActive, "the player has arrived");
        Picture("10 arrived");
    }

    /// <summary>A farther one may be held at the edge, behind the icon of this one.</summary>
    private static KrUIMapItem NearestSite()
    {
        KrUIMapItem? icon = Map.MapItems.Where(static item => item.Holder.itemType == MapItemType.SITE)
            .MinBy(static item => item.Position.LengthSquared());
        Check(icon, "a building site is on the map");
        return icon!;
    }

    private void LookAtAMission()
    {
        Tap(KeyCode.M);
        AwaitIcons();
        Zoom(-12);
        OpenMenu(NearestSite);
        See("7 mission");
        Choose(KrText.missionDetails);
        Arrive(KrUIScreen.ScreenType.MissionDetails);
        Check(!KrAdministration.MapActive, "the map is closed");
        Picture("8 details");
    }
}
