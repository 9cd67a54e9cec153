/*
 * Runs the map as a whole, with its managers, camera, icons and context menu, over a world that
 * holds little more than a parked machine. The constructor brings the game into its running state;
 * a test then calls Open, adds icons through KrUIMapItemHolder and Map.Add, and lets frames pass
 * before it reads the result. The waiting matters, because icons are grouped, moved aside and put
 * at the edge while frames run. The last used input device is shared state that decides whether
 * the filters open, so tests that depend on it set it before opening the map.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIMapItemHolder;

namespace Game.Tests;

/// <summary>The map over an empty world: its camera looks down on parked machines.</summary>
public sealed class MapTests : CameraFixture
{
    /// <summary>
    /// The order counts: the managers must be ready before a profile is loaded and a slot chosen,
    /// and the state must be Game because the map refuses to open from the start menu.
    /// </summary>
    public MapTests()
    {
        EventSystem.Device = UsedDevice.Pointer; // as for a new player: what was used last decides whether the filters are open
        new SceneObject("map").Add<KrMapManager>();
        new SceneObject("UI").Add<KrUIManager>();
        // The limit of 200 frames turns a manager that never gets ready into a failed assertion
        // instead of an endless loop.
        for (int i = 0; i < 200 && !KrManagerBase.AllManagersInitialized; i++) Frames(1);
        Assert.True(KrManagerBase.AllManagersInitialized);
        KrProfileManager.LoadProfileData();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Clock.Scale = 1;
        // A plane holds the points whose dot product with its normal, plus D, is zero. With D =
        // -Place.Y that is the level at the height of Place.
        Manager.mapCamConfiguration.groundPlane = new(Vector3.UnitY, -Place.Y);
        // Both pairs of bounds are the same square from -900 to 900, so the pins at 800 in the
        // edge test lie inside it.
        Manager.mapCamConfiguration.floorBoundsMin = Manager.mapCamConfiguration.highBoundsMin = new(-900, 0, -900);
        Manager.mapCamConfiguration.floorBoundsMax = Manager.mapCamConfiguration.highBoundsMax = new(900, 0, 900);
    }

    /// <summary>
    /// The active slot is set through a static call and would outlast this test, so it is put back
    /// before the base class clears up.
    /// </summary>
    public override void Dispose()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        base.Dispose();
    }

    private static KrUIMapController Map => KrUIMapController.Instance;

    /// <summary>
    /// Three seconds give the map time to open and its icons time to find their places. A test that
    /// needs the very moment of opening passes 0.
    /// </summary>
    private static void Open(float seconds = 3)
    {
        KrUIManager.ShowMap(show: true, counterEnableHUD: false, playSound: false, fadeToBlack: false);
        Pass(seconds);
    }

    /// <summary>Puts a hint on the map. Like parked machines, hints that crowd become one icon.</summary>
    private static KrUIMapItemHolder Hint(Vector3 place)
    {
        // The holder gets its item before it is added to the map. The title is the X coordinate,
        // which tells hints apart in a failure message.
        var holder = new KrUIMapItemHolder(Map.rectMap);
        holder.SetupItem(new KrUIMapInfoItem(place, $"{place.X}", ""));
        Map.Add(holder);
        return holder;
    }

    /// <summary>
    /// Counts icons and not the hints put in: a group of hints has the type INFO too, so three
    /// hints of which two are merged count as 2.
    /// </summary>
    private static int Hints => Map.MapItems.Count(static item => item.Holder.itemType == MapItemType.INFO);

    [Fact]
    public void The_world_stands_still_while_it_is_a_map()
    {
        KrAdministration.CurrentState = KrAdministration.State.StartMenu;
        // Asked for from the start menu, the map must stay closed. The same manager opens it below
        // once the state is Game.
        KrMapManager.Instance.EnableMap(enable: true, sound: false);
        Assert.False(KrMapManager.Instance.MapActive);

        KrAdministration.CurrentState = KrAdministration.State.Game;
        Open();
        Assert.True(KrMapManager.Instance.MapActive && KrAdministration.GamePaused && Manager.MapCameraActive);
        Assert.Single(Map.MapItems, static item => item.Holder.LinkedObject is KrLocation);
        // Closing has to undo all that opening did: the pause, the map camera and the icons.
        KrUIManager.CloseMap(fadeToBlack: false, counterEnableHUD: false, playSound: false);
        Assert.False(KrMapManager.Instance.MapActive || KrAdministration.GamePaused || Manager.MapCameraActive);
        Assert.Empty(Map.MapItems);
    }

    [Fact]
    public void A_gamepad_opens_the_map_but_not_behind_the_black_screen_of_a_mission()
    {
        KrUIWindowController.ShowFadeToBlackWindow("", static () => { }, static () => { });
        Pass(1);
        // The handler is called directly, as if the button had just been let go. The same call
        // succeeds after the black screen has closed, so it was the screen that held it back.
        KrUIManager.Instance.OnControllerSelectButton(KrInputManager.ButtonState.Up);
        Pass(2);
        Assert.False(KrAdministration.MapActive);
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(2);
        KrUIManager.Instance.OnControllerSelectButton(KrInputManager.ButtonState.Up);
        Pass(3);
        Assert.True(KrAdministration.MapActive);
    }

    /// <summary>With the stick alone, one had to steer a cross-hair over each icon.</summary>
    [Fact]
    public void The_dpad_leads_from_icon_to_icon()
    {
        int pad = Gamepads.Connect("Pad");
        // Support is switched on and the gamepad made the last used device before the map opens,
        // so that the icons can be selected from the start.
        KrInputManager.Instance.SetActiveControllerSupport(true);
        EventSystem.Device = UsedDevice.Gamepad;
        Open();
        // Two hints lie to the east, at 200 and 380, so a push to the right must take the nearer
        // one first and not leap to the farther.
        KrUIMapItemHolder east = Hint(Place + 200 * Vector3.UnitX), farEast = Hint(Place + 380 * Vector3.UnitX);
        Hint(Place + 200 * Vector3.UnitZ);
        Pass(0.5f);
        Assert.Equal(east, Push(5, 1));
        Assert.Equal(farEast, Push(5, 1));
        Assert.Equal(east, Push(5, -1));
        // Which icon this is stays open; it need only lie west of the first hint. Axis 5 leads
        // sideways, axis 6 up and down.
        KrUIMapItemHolder middle = Push(5, -1)!;
        Assert.True(middle.WorldPosition.X < east.WorldPosition.X);
        Assert.True(Push(6, 1)!.WorldPosition.Z > middle.WorldPosition.Z);

        // Pressed again and again, one direction leads to all, and comes round.
        Map.ClearMapItems();
        // The places lie off one line on purpose: (10, 0, 250) and (0, 0, 500) are almost straight
        // above the middle and must still be reached by pushes to the right.
        Vector3[] ways = [new(0, 0, 0), new(250, 0, 0), new(-250, 0, 20), new(10, 0, 250), new(0, 0, 500)];
        KrUIMapItemHolder?[] all = [.. ways.Select(static way => Hint(Place + way))];
        Pass(0.5f);
        // Five pushes for five icons leave no room for a repeat, so equal sets mean that each was
        // visited once. The sixth push must land on one of them again instead of on nothing.
        KrUIMapItemHolder?[] seen = [.. all.Select(_ => Push(5, 1))];
        Assert.Equal(all.ToHashSet(), seen.ToHashSet());
        Assert.Contains(Push(5, 1), all);

        KrUIMapItemHolder? Push(int axis, float way)
        {
            // The axis goes back to zero after a moment, so that it counts as one push. The long
            // wait lets the step finish before the selection is read; null means that no icon on
            // the map is selected.
            Gamepads.MoveAxis(pad, axis, way);
            Pass(0.1f);
            Gamepads.MoveAxis(pad, axis, 0);
            Pass(4);
            return Map.MapItemHolders.FirstOrDefault(static holder =>
                holder.visualItem is { } item && item && item.Object == EventSystem.Current!.Selected);
        }
    }

    /// <summary>Whoever looks north already has the icons at once, and with them the map's keys.</summary>
    [Fact]
    public void The_key_that_opens_the_map_does_not_close_it_in_the_same_moment()
    {
        Buttons.Press(KeyCode.M);
        Frames(1);
        // No time passes between opening and the two calls below, which are made by hand so that
        // the map reads its keys while M still counts as just pressed.
        Open(0);
        Map.RegisterUpdate();
        Map.OnLateUpdate();
        Pass(1);
        Assert.True(KrAdministration.MapActive && !KrAdministration.GameLoading);
        Buttons.Release(KeyCode.M);
    }

    [Fact]
    public void Icons_that_crowd_become_one_and_part_again()
    {
        Open();
        Map.ClearMapItems(); // what tells how other parts of the country are opened
        // Two hints 1 apart must merge, while the third, 100 away, stays by itself: three hints,
        // two icons.
        KrUIMapItemHolder first = Hint(Place), second = Hint(Place + new Vector3(1, 0, 0)), far = Hint(Place - new Vector3(100, 0, 0));
        Frames(2);
        Assert.Equal(2, Hints);
        KrUIMapItem group = Assert.Single(Map.MapItems, static item => item.Holder.isItemGroup);
        Assert.Equal([second, first], group.Holder.subItems);
        // The group stands at the mean of its members: offsets 0 and 1 give 0.5.
        Assert.Equal(Place.X + 0.5f, group.Holder.WorldPosition.X, 0.01f);
        Assert.True(far.IsVisible);

        // Moving a member 60 away must dissolve the group by itself, without the icons being added
        // anew.
        second.SetupPosition(Place + new Vector3(60, 0, 0));
        Frames(3);
        Assert.Equal(3, Hints);
        Assert.DoesNotContain(Map.MapItemHolders, static holder => holder.isItemGroup);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    [InlineData(5)]
    [InlineData(12)]
    public void A_row_of_icons_settles(float distance)
    {
        Open();
        Map.ClearMapItems();
        // The steps of i % 3 make a zigzag: at distance 2, hint 4 lies at (8, 0, 2). Neighbours
        // then sit near the limit of merging in several directions at once.
        for (int i = 0; i < 30; i++) Hint(Place + new Vector3(i * distance, 0, i % 3 * distance));
        Frames(40);
        KrUIMapItemHolder[] settled = [.. Map.MapItemHolders];
        Frames(10);
        // Same holders in the same order after ten more frames: groups that form and part by turns
        // would show up here.
        Assert.Equal(settled, Map.MapItemHolders);
    }

    [Fact]
    public void What_lies_beyond_the_picture_waits_at_its_edge()
    {
        Open();
        KrLocation east = Location(new(800, Place.Y, Place.Z)), north = Location(new(Place.X, Place.Y, 800));
        Assert.Equal((Direction.RIGHT, Direction.TOP), (HolderOf(east).blockDirection, HolderOf(north).blockDirection));
        float before = Map.FrustrumTopLeft.X;
        // Choosing an icon that waits at the edge moves the map towards it instead of opening its
        // menu.
        Map.OnEnableContextMenu(true, HolderOf(east).visualItem, east);
        Assert.False(Map.IsContextMenuOpen);
        Pass(3);
        Assert.True(Map.FrustrumTopLeft.X > before + 300, "the map has gone there");

        KrLocation Location(Vector3 place)
        {
            var location = new KrLocation { uid = $"{place}", type = KrLocationType.Custom, center = place };
            var holder = new KrUIMapItemHolder(Map.rectMap);
            holder.SetupItem(location);
            Map.Add(holder);
            Frames(2);
            return location;
        }

        // The cast to object compares references, so the very location that was put in is found.
        static KrUIMapItemHolder HolderOf(KrLocation location) =>
            Map.MapItemHolders.Single(holder => holder.LinkedObject == (object)location);
    }

    /// <summary>At the lower right, the last entry lay under the way back; a long menu jumped up and down.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(8)]
    public void A_menu_stays_in_one_place_clear_of_the_way_back(int entries)
    {
        Open();
        Map.ClearMapItems();
        // The pin climbs from near the lower edge to near the upper one in steps of a tenth, since
        // the room for the menu differs with its height.
        for (float up = 0.1f; up < 1; up += 0.1f)
        {
            Vector3 seen = new(float.Lerp(Map.FrustrumTopLeft.X, Map.FrustrumTopRight.X, 0.5f), Place.Y,
                float.Lerp(Map.FrustrumBottomLeft.Z, Map.FrustrumTopLeft.Z, up));
            KrUIMapItemHolder pin = Hint(seen);
            Frames(3);
            // The height is set by hand to that of a menu with so many entries, which saves
            // building them. It has to be set before the menu is given to the pin.
            Map.contextMenu.Height = entries * Kit.ButtonHeight + 150;
            pin.visualItem!.SetContextMenu(Map.contextMenu);
            Frames(1);
            Rect menu = Map.contextMenu.OnScreen, wayBack = Map.buttonCloseMap.UiRect.OnScreen;
            // The lowest point of the menu must lie above the top of the button that closes the
            // map.
            Assert.True(menu.Y > wayBack.YMax, $"{menu}, {wayBack}");
            Frames(1);
            // One frame later the menu must be at the same height; a menu that is pushed to and
            // fro would differ.
            Assert.Equal(menu.Y, Map.contextMenu.OnScreen.Y, 0.1f);
            // Without this, the pin of the next round could merge with the old one.
            Map.ClearMapItems();
        }
    }

    [Theory]
    [InlineData(300, 75, true)] // to the upper right, where the filters lie
    [InlineData(-600, 150, true)]
    [InlineData(-600, -300, true)] // below, where the picture shows less ground
    [InlineData(60, 15, false)]
    public void Whoever_is_far_from_the_job_finds_its_menu_open_beside_the_machine(float toRight, float up, bool isOpened)
    {
        // The job must run before the map opens, because the menu is opened as part of opening.
        // (300, 75) is about 309 away and counts as far, (60, 15) is about 62 away and doesn't.
        StartJob(Place + new Vector3(toRight, 0, up));
        Open();
        KrUIMapItemHolder pin = Map.MapItemHolders.Single(static holder => holder.itemType == MapItemType.SITE);
        Assert.Equal(isOpened, Map.IsContextMenuOpen);
        Assert.Equal(isOpened, pin.visualItem!.HasContextMenu);
        // FREE means that the pin isn't held at the edge. With the check of the machine below,
        // both ends of the way must be in the picture, even at 600 to the left.
        Assert.Equal(Direction.FREE, pin.blockDirection);
        Vector2 machine = Map.PlaceOnMap(Machine.GetPosition());
        Assert.True(Map.rectMap.Local.Contains(machine), $"the machine is at {machine}");
    }

    /// <summary>The filters opened for the mouse, the menu jumped out of their way, and the click went into the filters.</summary>
    [Fact]
    public void The_menu_of_the_job_stays_in_its_place_while_the_mouse_comes_to_it()
    {
        // With the keyboard as last device the filters stay closed, which leaves the menu its
        // place. Changing to the pointer would normally open them.
        EventSystem.Device = UsedDevice.Keyboard;
        StartJob(Place + new Vector3(300, 0, 75));
        Open();
        Assert.True(Map.IsContextMenuOpen && !Map.toggleShowLegend.IsOn);
        Vector2 menu = Map.contextMenu.ToScreen(Vector2.Zero);
        EventSystem.Device = UsedDevice.Pointer;
        Frames(3);
        Assert.InRange(Vector2.Distance(menu, Map.contextMenu.ToScreen(Vector2.Zero)), 0, 0.5f); // the map comes to rest meanwhile
        Assert.False(Map.toggleShowLegend.IsOn);
        // Once the menu is closed, the filters open for the pointer after all: they were held
        // back, not switched off.
        Map.OnEnableContextMenu(false, null, null);
        Assert.True(Map.toggleShowLegend.IsOn);
    }

    /// <summary>Also where the filters lie: they opened for the mouse and took the click.</summary>
    [Theory]
    [InlineData(0.5f, 0.4f)]
    [InlineData(0.75f, 0.65f)]
    public void Who_has_moved_the_map_by_keys_can_click_each_place(float across, float up)
    {
        Open();
        // A short press of D makes the keyboard the last used device, so the cross-hair shows and
        // the filters close.
        Buttons.Press(KeyCode.D);
        Pass(0.1f);
        Buttons.Release(KeyCode.D);
        Pass(1);
        Assert.True(Map.crossHair.ActiveSelf && !Map.toggleShowLegend.IsOn);
        // The place is worked out from the corners of the visible ground, so the icon lies at that
        // share of the picture wherever the map has moved to.
        Vector3 seen = new(float.Lerp(Map.FrustrumTopLeft.X, Map.FrustrumTopRight.X, across), Place.Y,
            float.Lerp(Map.FrustrumBottomLeft.Z, Map.FrustrumTopLeft.Z, up));
        var holder = new KrUIMapItemHolder(Map.rectMap);
        holder.SetupItem(new KrLocation { uid = "place", type = KrLocationType.Custom, center = seen });
        Map.Add(holder);
        Frames(3);
        Mouse.MoveTo(holder.visualItem!.Place.ToScreen(Vector2.Zero));
        Frames(5);
        // Press and release are some frames apart, as in a real click, and the mouse already rests
        // on the icon. Filters that opened meanwhile would take the click.
        Buttons.Press(KeyCode.MouseLeft);
        Frames(3);
        Buttons.Release(KeyCode.MouseLeft);
        Frames(3);
        Assert.True(holder.visualItem.HasContextMenu, $"{EventSystem.TopObjectAt(Mouse.Position)} was clicked");
    }

    /// <summary>Runs a job on a site there.</summary>
    private static void StartJob(Vector3 place)
    {
        KrConstructionSite site = new SceneObject("site").Add<KrConstructionSite>();
        site.Transform.Position = place;
        // The centre is taken from the site's position, so that must be set first. Site and
        // mission share this one location object.
        site.location = new KrLocation { uid = "site", type = KrLocationType.MissionLocation, center = site.Transform.Position };
        KrMission mission = new SceneObject("mission").Add<KrMission>();
        mission.metaData = new() { missionID = "Job" };
        mission.site = site;
        mission.location = site.location;
        new SceneObject("missions").Add<KrMissionManager>().currentMission = mission;
        // The mission manager has just been added, so the managers get up to 20 frames to be ready
        // before the mission becomes active.
        for (int i = 0; i < 20 && !KrManagerBase.AllManagersInitialized; i++) Frames(1);
        mission.State = KrMissionState.Active;
    }

    /// <summary>A digger that stood on the site hid it, and a click offered only the digger.</summary>
    [Fact]
    public void Machines_on_the_site_leave_the_icon_of_the_job_free()
    {
        StartJob(Machine.GetPosition());
        Open();
        var machine = new KrUIMapItemHolder(Map.rectMap);
        machine.SetupItem(Machine);
        Map.Add(machine);
        Frames(3);
        KrUIMapItem site = Map.MapItems.Single(static item => item.Holder.itemType == MapItemType.SITE);
        // Machine and site share one position, so any distance between the icons comes from the
        // map moving them apart.
        Assert.True(Vector2.Distance(site.Position, machine.visualItem!.Position) > 80, $"{site.Position}, {machine.visualItem.Position}");
        // The highest sibling index puts the site's icon over the others, where it also gets the
        // click.
        Assert.Same(site, Map.MapItems.MaxBy(static item => item.Place.SiblingIndex));
    }

    /// <summary>The home base couldn't be pressed where one's own machine stood, and a truck was shown on the wrong side.</summary>
    [Theory]
    [InlineData(-4)]
    [InlineData(4)]
    public void A_machine_stands_beside_the_icon_of_its_place_on_the_side_where_it_is(float aside)
    {
        Open();
        var machine = new KrUIMapItemHolder(Map.rectMap);
        machine.SetupItem(Machine);
        Map.Add(machine);
        var home = new KrUIMapItemHolder(Map.rectMap);
        // With aside = 4 the machine stands 4 east of the place, so its icon must be more than 80
        // to the right; with -4, as far to the left.
        Vector3 place = Machine.GetPosition() - aside * Vector3.UnitX;
        home.SetupItem(new KrLocation { uid = "home", type = KrLocationType.Custom, center = place });
        Map.Add(home);
        Frames(4);
        float way = machine.visualItem!.Position.X - home.visualItem!.Position.X;
        Assert.Equal((Math.Sign(aside), true), (Math.Sign(way), MathF.Abs(way) > 80));
    }

    [Fact]
    public void Each_kind_of_icon_can_be_filtered()
    {
        Open();
        Hint(Place);
        // Switching off one kind also switches off the toggle for all, which must not take the
        // other kinds with it: the filter keeps every bit but LOCATION.
        Map.filterLocation.IsOn = false;
        Assert.Equal(MapItemType.ALL & ~MapItemType.LOCATION, Map.MapFilter);
        Assert.False(Map.filterAll.IsOn);
        Map.filterAll.IsOn = true;
        Assert.Equal(MapItemType.ALL, Map.MapFilter);
        Map.filterAll.IsOn = false;
        Frames(2);
        Assert.Empty(Map.MapItems);
    }

    /// <summary>
    /// The mesh shows in the state Pre, and in Locked unless the site blocks it; under construction
    /// there is none, and isPlaced is false as well.
    /// </summary>
    [Theory]
    [InlineData(KrConstructionSiteState.Pre, false, true)]
    [InlineData(KrConstructionSiteState.Locked, false, true)]
    [InlineData(KrConstructionSiteState.Locked, true, false)]
    [InlineData(KrConstructionSiteState.Construction, false, false)]
    public void Building_sites_show_what_they_are(KrConstructionSiteState state, bool isBlocked, bool isShown)
    {
        var own = new Mesh("own");
        // The last part of the path is the site's ID, which is how the mesh and the site below
        // find each other.
        Resources.Register<Mesh>("_MapMeshes/Pre/MapSite", () => own);
        KrConstructionSite site = new SceneObject("site").Add<KrConstructionSite>(s =>
        {
            s.siteID = "MapSite";
            s.state = state;
            s.blockMapPreStateWhenLocked = isBlocked;
        });
        Assert.Equal(isShown ? own : null, KrMapManager.FindMesh(site, out bool isPlaced));
        Assert.Equal(isShown, isPlaced);
    }

    [Fact]
    public void An_open_map_makes_no_garbage()
    {
        Open();
        // The hints lie 40 apart from -600 to 560. D is held down, so the map is moving while it
        // is measured.
        for (int i = 0; i < 30; i++) Hint(Place + new Vector3(i * 40 - 600, 0, 0));
        Buttons.Press(KeyCode.D);
        // These frames come before the measurement so that lists and pools can grow to their size
        // first.
        Frames(60);
        Assert.Equal(0, Garbage.Of(static () =>
        {
            for (int i = 0; i < 50; i++) Map.OnLateUpdate();
        }));
    }
}
