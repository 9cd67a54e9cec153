using static Kr.UI.KrUIMapItemHolder;

namespace Kr.UI;

// Which kinds of icons are shown, and what keys and gamepad do on the map.
public sealed partial class KrUIMapController
{
    private const KeyCode KeyFilter = KeyCode.F;

    public KrUIToggle filterAll = null!, filterLocation = null!, filterVehicle = null!, filterSite = null!;

    /// <summary>The filters with their names.</summary>
    public SceneObject filterPanel = null!;

    /// <summary>Kept from one opening to the next.</summary>
    private MapItemType mapFilter = MapItemType.ALL;
    private bool ignoreFilterButtonEvent, filtersWait;

    public MapItemType MapFilter => mapFilter;

    /// <summary>Keys or a gamepad walk through the filters.</summary>
    private bool IsFilterInUse => UsesCrossHair && toggleShowLegend.IsOn;

    private KrUIToggle[] Filters => [filterAll, filterLocation, filterVehicle, filterSite];

    private void ListenToFilters()
    {
        filterAll.onValueChanged.Add(on => ToggleFilter(MapItemType.ALL, on));
        filterLocation.onValueChanged.Add(on => ToggleFilter(MapItemType.LOCATION, on));
        filterVehicle.onValueChanged.Add(on => ToggleFilter(MapItemType.MACHINE, on));
        filterSite.onValueChanged.Add(on => ToggleFilter(MapItemType.SITE, on));
    }

    public void ToggleFilter(MapItemType type, bool enable)
    {
        if (ignoreFilterButtonEvent) return;
        mapFilter = enable ? mapFilter | type : mapFilter & ~type;
        SetFilterButtons();
    }

    /// <summary>Hints have no switch of their own: they go and come with all others.</summary>
    private void SetFilterButtons()
    {
        ignoreFilterButtonEvent = true;
        filterAll.IsOn = mapFilter == MapItemType.ALL;
        filterSite.IsOn = mapFilter.HasFlag(MapItemType.SITE);
        filterVehicle.IsOn = mapFilter.HasFlag(MapItemType.MACHINE);
        filterLocation.IsOn = mapFilter.HasFlag(MapItemType.LOCATION);
        ignoreFilterButtonEvent = false;
    }

    private void OnToggleLegend(bool enable)
    {
        filterPanel.SetActive(enable);
        filtersWait = false;
        // While keys move the map, they must not stray into the filters.
        Navigation way = enable && UsesCrossHair ? new(NavigationMode.Vertical) : Navigation.None;
        foreach (KrUIToggle filter in Filters) filter.Navigation = way;
        if (!Object.ActiveInHierarchy) return;
        BlockCamera(contextMenuEnabled || IsFilterInUse);
        // The menu or a window may have the focus.
        if (!UsesCrossHair || contextMenuEnabled || KrAdministration.WindowActive) return;
        lastSelected = null;
        if (enable) filterAll.Select();
        else if (EventSystem.Current) EventSystem.Current.Select(null);
    }

    /// <summary>
    /// Keys and gamepad open the filters when they want them. For a mouse they come back, but not while it is on its way to a place or to a
    /// button of the menu: they would open over it and take the click. So they wait until a menu is closed.
    /// </summary>
    private void OnDeviceChanged(UsedDevice device)
    {
        if (!Object.ActiveInHierarchy) return;
        ShowCrossHair();
        if (UsesCrossHair && toggleShowLegend.IsOn) toggleShowLegend.IsOn = false;
        else OnToggleLegend(toggleShowLegend.IsOn);
        filtersWait = !UsesCrossHair && !toggleShowLegend.IsOn;
    }

    private void OpenWaitingFilters()
    {
        if (!filtersWait) return;
        filtersWait = false;
        toggleShowLegend.IsOn = true;
    }

    private void BlockCamera(bool blocks)
    {
        if (KrAdministration.MapActive) ShowLegend(canMove: !blocks);
        if (KrCameraManager.Instance) KrCameraManager.Instance.mapCamConfiguration.blockControllerInput = blocks;
    }

    /// <summary>The filters take the place of an open menu.</summary>
    public void OnControllerFilterButton()
    {
        bool wasMenuOpen = contextMenuEnabled;
        if (wasMenuOpen) OnEnableContextMenu(false, null, null);
        toggleShowLegend.IsOn = wasMenuOpen || !toggleShowLegend.IsOn;
    }

    /// <summary>Back out of the menu, then out of the filters, then out of the map.</summary>
    public void OnControllerBackButton(KrInputManager.ButtonState state)
    {
        if (state != KrInputManager.ButtonState.Up) return;
        if (contextMenuEnabled) OnEnableContextMenu(false, null, null);
        else if (IsFilterInUse) toggleShowLegend.IsOn = false;
        else KrUIManager.LeaveMap();
    }

    [Unused] public void InputModeChanged(bool controllerActive) { }

    /// <summary>Whoever moves the map by keys needs the cross-hair.</summary>
    private void ReadKeys()
    {
        if (!Buttons.AnyWentDown || KrAdministration.WindowActive || KrAdministration.GameLoading) return;
        if (KrCameraManager.IsMapKeyPressed && EventSystem.Device == UsedDevice.Pointer) EventSystem.Device = UsedDevice.Keyboard;
        if (KrKeys.WentDown(KeyFilter)) OnControllerFilterButton();
        if (Clock.Frame > openedIn && KrKeys.WentDown(KrUIHUDController.KeyMap))
            KrUIManager.CloseMap(fadeToBlack: true, counterEnableHUD: true, playSound: true);
    }
}
