using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using static Kr.UI.KrUIMapItemHolder;

namespace Kr.UI;

/// <summary>
/// What lies over the world while it is shown as a map: an icon for each machine, place and building site, filters, and the name of the
/// part of the country that is looked at.
/// </summary>
public sealed partial class KrUIMapController : KrUIRootElement
{
    /// <summary>The icons lie in this rectangle.</summary>
    public UiRect rectMap = null!;

    public KrUIButton buttonCloseMap = null!;

    /// <summary>Shows the filters. With keys or a gamepad they also get the focus, and the map stands still.</summary>
    public KrUIToggle toggleShowLegend = null!;

    /// <summary>Marks the middle for those who do not point with a mouse.</summary>
    public SceneObject crossHair = null!;

    public KrUIText labelEvoStage = null!;

    /// <summary>From a thing's place on the map to the middle of its icon's head.</summary>
    public Vector2 pinOfset = new(0, 104);

    private readonly Stack<KrUIMapItem> mapItemsPool = new();
    private readonly List<KrUIMapItem> mapItems = [];
    private bool updateRegistered, initialFilter = true;
    private KrEVOStage lookAtStage = KrEVOStage.None;

    public static KrUIMapController Instance { get; private set; } = null!;

    public KrUIButton? CloseButton => buttonCloseMap;

    /// <summary>The icons in use.</summary>
    public IReadOnlyList<KrUIMapItem> MapItems => mapItems;

    /// <summary>Corners of the ground that is seen. The map's camera looks north, so they are those of an upright rectangle.</summary>
    public Vector3 FrustrumTopLeft { get; private set; }

    public Vector3 FrustrumTopRight { get; private set; }

    public Vector3 FrustrumBottomLeft { get; private set; }

    /// <summary>The part of the country in the middle of the map.</summary>
    public KrEVOStage LookAtStage
    {
        get => lookAtStage;
        private set
        {
            if (lookAtStage == value) return;
            lookAtStage = value;
            labelEvoStage.Content = value == KrEVOStage.None ? "" : KrTextManager.GetTranslation(value);
            labelEvoStage.Object.Parent!.SetActive(value != KrEVOStage.None);
        }
    }

    /// <summary>Whoever uses keys or a gamepad chooses what lies under the cross-hair.</summary>
    private static bool UsesCrossHair => EventSystem.Device != UsedDevice.Pointer;

    /// <summary>Its arms would stick out from under an open menu.</summary>
    private void ShowCrossHair() => crossHair.SetActive(UsesCrossHair && !contextMenuEnabled);

    public override void Init()
    {
        Instance = this;
        buttonCloseMap.onClick += KrUIManager.LeaveMap;
        toggleShowLegend.onValueChanged.Add(OnToggleLegend);
        ListenToFilters();
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
        Object.SetActive(false);
    }

    protected override void OnDestroy()
    {
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
        base.OnDestroy();
    }

    /// <summary>The frame in which the map was opened: its key is still pressed then, and must not close it again.</summary>
    private int openedIn;

    /// <summary>Called by the interface's manager, when the world has become a map.</summary>
    public void OpenMap()
    {
        openedIn = Clock.Frame;
        Object.SetActive(true);
        SetupMapItems();
        OnEnableContextMenu(false, null, null);
        if (KrInputManager.Instance) KrInputManager.Instance.OnSingleTapNoDelay += OnSingleTapNoDelayEvent;
        ListenToCross(true);
        KrEvents.MissionsGenerated += OnMissionGenerated;
        SetFilterButtons();
        KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.Map_Open));
        // Left open by a mouse, the filters would hold keys and gamepad without showing a focus.
        if (initialFilter || UsesCrossHair) toggleShowLegend.IsOn = !UsesCrossHair;
        initialFilter = false;
        LookAtJob(); // beside the filters
        ShowCrossHair();
        ShowLegend(canMove: !contextMenuEnabled && !IsFilterInUse);
    }

    /// <param name="canMove">False while a menu or the filters have the sticks.</param>
    private static void ShowLegend(bool canMove)
    {
        if (KrUIManager.LegendPanel is not { } legend) return;
        legend.ClearLegend();
        if (canMove)
        {
            legend.AddEntry(KrMenuControllerButtons.LeftStick, KrText.UILegend_Move);
            legend.AddEntry(KrMenuControllerButtons.Dpad, KrText.UILegend_ChangePOI);
            legend.AddEntry(KrMenuControllerButtons.TriggerLeft, KrMenuControllerButtons.TriggerRight, KrUILegend.Seperator.SLASH,
                KrText.UILegend_Zoom);
        }
        legend.AddEntry(KrMenuControllerButtons.X, KrText.UILegend_Filter);
        legend.AddEntry(KrMenuControllerButtons.A, KrText.UILegend_Confirm);
        legend.AddEntry(KrMenuControllerButtons.B, KrText.UILegend_Back);
        legend.EnableLegend(useDarkSkin: false);
    }

    public void CloseMap()
    {
        if (KrInputManager.Instance) KrInputManager.Instance.OnSingleTapNoDelay -= OnSingleTapNoDelayEvent;
        ListenToCross(false);
        KrEvents.MissionsGenerated -= OnMissionGenerated;
        UnregisterFromLateUpdate();
        updateRegistered = false;
        OnEnableContextMenu(false, null, null);
        ClearMapItems();
        if (EventSystem.Current) EventSystem.Current.Select(null);
        if (KrUIManager.LegendPanel is { } legend) legend.DisableLegend();
        Object.SetActive(false);
        KrEvents.UIEvent.Fire(this, new(KrUIEventArgs.KrUIEventType.Map_Close));
    }

    /// <summary>
    /// The camera calls this once it looks north. The icons follow it in late frames, when it has moved, or they would lag behind the
    /// ground.
    /// </summary>
    public void RegisterUpdate()
    {
        if (updateRegistered || !Object.ActiveSelf) return;
        updateRegistered = true;
        RegisterForLateUpdate(KrUIManager.Instance);
    }

    public override void OnLateUpdate()
    {
        if (KrCameraManager.CurrentCamera is not { } camera) return;
        ReadKeys();
        FrustrumTopRight = OnGround(camera, new(1, 1), FrustrumTopRight);
        FrustrumTopLeft = OnGround(camera, new(0, 1), FrustrumTopLeft);
        FrustrumBottomLeft = OnGround(camera, new(0, 0), FrustrumBottomLeft);
        if (KrLocationManager.Instance)
            LookAtStage = KrLocationManager.Instance.GetStageOfPoint(OnGround(camera, new(0.5f), FrustrumTopLeft));
        UpdateMapIcons(camera);
        OpenPlaceOfJob();
    }

    /// <summary>Where the ground is seen at a point of the picture; the old place if the sky is there.</summary>
    private static Vector3 OnGround(Camera camera, Vector2 point, Vector3 old)
    {
        Plane ground = KrCameraManager.Instance.mapCamConfiguration.groundPlane;
        Ray ray = camera.ViewRay(point);
        float slope = Plane.DotNormal(ground, ray.Direction);
        return slope >= 0 ? old : ray.Origin - ray.Direction * (Plane.DotCoordinate(ground, ray.Origin) / slope);
    }

    /// <summary>Takes an icon out of the pool, or makes a new one.</summary>
    public KrUIMapItem GetMapItem()
    {
        KrUIMapItem item = mapItemsPool.TryPop(out KrUIMapItem? idle) ? idle : KrUIMapItem.Build(rectMap);
        item.Object.SetActive(true);
        mapItems.Add(item);
        return item;
    }

    public void QueueMapItem(KrUIMapItem item)
    {
        item.Object.SetActive(false);
        item.SetContextMenu(null);
        item.ResetRotation();
        mapItems.Remove(item);
        mapItemsPool.Push(item);
    }

    public void SetupMapItems()
    {
        if (MachineSystem.KrMachineManager.Instance)
            foreach (MachineSystem.KrMachine.MachineData entry in MachineSystem.KrMachineManager.Instance.ActiveMachineData)
                if (entry.machineInstance is { } machine && machine && !machine.disabled) Add(holder => holder.SetupItem(machine));
        if (KrLocationManager.Instance)
        {
            foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values)
                if (location.VisibleOnMap) Add(holder => holder.SetupItem(location));
            foreach (KrLocation location in KrLocationManager.Instance.customLocations.Values)
                if (location.type == KrLocationType.CheckPoint) Add(holder => holder.SetupItem(location));
        }
        if (KrMissionManager.Instance) AddSites();
        AddHints();
    }

    private void Add(Action<KrUIMapItemHolder> setup)
    {
        var holder = new KrUIMapItemHolder(rectMap);
        setup(holder);
        Add(holder);
    }

    /// <summary>Puts one more hint on the map until it closes.</summary>
    public void Show(KrUIMapInfoItem hint) => Add(holder => holder.SetupItem(hint));

    internal void Add(KrUIMapItemHolder holder) => mapItemHolders.Add(holder);

    /// <summary>Whoever is at work sees only that site; all others see what is on offer.</summary>
    private void AddSites()
    {
        if (KrMissionManager.IsMissionActive)
        {
            KrMission current = KrMissionManager.CurrentMission!;
            if (current.site && current.site.location is { IsHidden: false })
                Add(holder => holder.SetupItem(current.metaData, isCurrentMission: true));
            return;
        }
        foreach (KrMissionMetaData offer in KrMissionManager.Instance.missionMetaData)
        {
            // Without its site, an icon would lie in the middle of the country.
            if (offer.missionType != KrMissionType.Tutorial && offer.needsTerrains && SiteOf(offer))
                Add(holder => holder.SetupItem(offer, isCurrentMission: false));
        }
    }

    /// <summary>Parts of the country that are still closed tell how they are opened.</summary>
    private void AddHints()
    {
        if (!KrMapManager.Instance) return;
        string[] gatekeepers = ["", KrMissionManager.EVOI_GATEKEEPER_MISSION, KrMissionManager.EVOII_GATEKEEPER_MISSION];
        for (int stage = 1; stage <= gatekeepers.Length; stage++)
        {
            if ((int)KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers >= stage) continue;
            string mission = gatekeepers[stage - 1];
            string body = KrText.UnlockEvoStageHint.Translate(KrTextManager.GetTranslation((KrEVOStage)stage), 5 * (stage - 1),
                KrTextManager.HasTranslation(mission) ? KrTextManager.GetTranslation(mission) : KrText.map_BorderMission.Translate());
            Show(new KrUIMapInfoItem(KrMapManager.Instance.mapInfoPoints[stage - 1], KrText.Information.Translate(), body));
        }
    }

    public void ClearMapItems()
    {
        for (int i = mapItems.Count - 1; i >= 0; i--) QueueMapItem(mapItems[i]);
        foreach (KrUIMapItemHolder holder in mapItemHolders) holder.visualItem = null;
        mapItemHolders.Clear();
        lastSelected = null;
        placeOfJob = null;
    }

    public void RefreshMapItems()
    {
        for (int i = mapItems.Count - 1; i >= 0; i--) mapItems[i].RefreshItem();
    }

    private void OnSingleTapNoDelayEvent(object sender, KrInputManager.KrVector2EventArgs args)
    {
        if (contextMenuEnabled) OnEnableContextMenu(false, null, null);
    }

    private void OnMissionGenerated(KrMissionGeneratedArgs args)
    {
        if (!KrAdministration.MapActive) return;
        ClearMapItems();
        OnEnableContextMenu(false, null, null);
        SetupMapItems();
    }
}
