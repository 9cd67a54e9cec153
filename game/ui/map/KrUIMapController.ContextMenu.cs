using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.TrafficSystem;
using static Kr.UI.KrUIMapContextMenuItem;

namespace Kr.UI;

// The menu that opens beside an icon.
public sealed partial class KrUIMapController
{
    private const float MenuGap = 10, MenuPadding = 24, MenuHead = 92, MenuNote = 34;

    /// <summary>The plate, and the column of buttons on it.</summary>
    public UiRect contextMenu = null!, contextMenuBody = null!;

    public KrUIText contextMenuHeaderText = null!, contextMenuPlaceText = null!, contextMenuMachineText = null!;

    private readonly List<KrUIMapContextMenuItem> contextMenuEntries = [];
    private readonly Stack<KrUIMapContextMenuItem> contextMenuButtonPool = new();
    private bool contextMenuEnabled;

    /// <summary>Whose way the menu tells.</summary>
    private KrUIMapItemHolder? described;

    [Unused] public bool IsContextMenuOpen => contextMenuEnabled;

    /// <summary>The buttons of the menu, from the top down.</summary>
    public IReadOnlyList<KrUIMapContextMenuItem> ContextMenuEntries => contextMenuEntries;

    /// <summary>Opens the menu of an icon, or closes it. An icon that is held at the edge only leads there.</summary>
    public void OnEnableContextMenu(bool enable, KrUIMapItem? caller, object? contextObject)
    {
        if (enable && (!caller || contextObject is null)) return;
        if (enable && caller!.Holder.blockDirection != KrUIMapItemHolder.Direction.FREE)
        {
            KrCameraManager.Instance.MapCamJumpToPosition(caller.Holder.WorldPosition, 0);
            return;
        }
        if (enable && contextObject is KrUIMapInfoItem hint)
        {
            hint.ShowInfo();
            return;
        }
        if (enable) Open(caller!, contextObject!);
        else Close(caller);
        BlockCamera(enable || IsFilterInUse);
    }

    private void Open(KrUIMapItem caller, object contextObject)
    {
        Describe(caller.Holder);
        switch (contextObject)
        {
            case KrMachine machine: SetupMachineContextMenu(machine); break;
            case KrLocation location: SetupLocationContextMenu(location); break;
            case KrMissionMetaData mission: SetupSiteContextMenu(mission); break;
            case List<KrUIMapItemHolder> group: SetupListContextMenu(group); break;
        }
        contextMenuEnabled = true;
        contextMenu.Object.SetActive(true);
        ShowCrossHair();
        foreach (KrUIMapItem item in mapItems)
            if (item != caller && item.HasContextMenu) item.SetContextMenu(null);
        caller.SetContextMenu(contextMenu);
        LinkEntries();
    }

    private void Close(KrUIMapItem? caller)
    {
        contextMenuEnabled = false;
        contextMenu.Object.SetActive(false);
        ShowCrossHair();
        if (caller) caller.SetContextMenu(null);
        else
            foreach (KrUIMapItem item in mapItems) item.SetContextMenu(null);
        lastSelected = null;
        OpenWaitingFilters();
    }

    /// <summary>Keys and gamepad walk up and down through the entries that can be chosen.</summary>
    private void LinkEntries()
    {
        KrUIButton? before = null;
        foreach (KrUIMapContextMenuItem entry in contextMenuEntries)
        {
            entry.button.Navigation = Navigation.None;
            if (!entry.button.IsActiveAndEnabled || !entry.button.IsInteractable) continue;
            entry.button.Navigation = new(NavigationMode.Explicit) { Up = before };
            if (!before) entry.button.Select();
            else before.Navigation = before.Navigation with { Down = entry.button };
            before = entry.button;
        }
    }

    /// <summary>What kind of thing it is, and how far away as soon as that is known.</summary>
    private void Describe(KrUIMapItemHolder holder)
    {
        string kind = KindOf(holder);
        described = holder;
        contextMenuPlaceText.Content = kind;
        if (KrMachineManager.CurrentMachine is not { } driven) return;
        if (ReferenceEquals(holder.LinkedObject, driven)) contextMenuPlaceText.Content = $"{kind}, {KrText.map_Driven.Translate()}";
        else
            GuidedWay.Measure(driven.GetPosition(), holder.WorldPosition, metres =>
            {
                if (described == holder && contextMenuPlaceText) contextMenuPlaceText.Content = DescribeWay(holder, kind, metres);
            });
    }

    private static string KindOf(KrUIMapItemHolder holder) => holder.LinkedObject switch
    {
        KrLocation location when location.type != KrLocationType.CheckPoint => KrUIHelper.GetLocationName(location),
        KrMissionMetaData => KrTextManager.GetTranslation(KrLocationType.MissionLocation),
        KrMachine machine => machine.data.KindName,
        _ => "",
    };

    private static string DescribeWay(KrUIMapItemHolder holder, string kind, float metres)
    {
        string way = metres < 1000
            ? KrText.map_Metres.Translate((int)MathF.Round(metres / 10) * 10)
            : KrText.map_Kilometres.Translate(Written.Number(metres / 1000, "0.0"));
        // Else nobody would know why most of its menu can't be chosen.
        bool isUnknown = holder.LinkedObject is KrLocation { Discovered: false, type: not KrLocationType.CheckPoint };
        if (isUnknown) return $"{way}, {KrText.map_NotVisited.Translate()}";
        return kind.Length > 0 ? $"{kind}, {way}" : way;
    }

    private void SetupMachineContextMenu(KrMachine machine)
    {
        bool canEnter = machine != KrMachineManager.CurrentMachine && MayLeaveMachine;
        bool isDrivable = machine.MachineType is not (KrMachineType.Trailer or KrMachineType.Undefined);
        UpdateContextMenu(KrTextManager.GetTranslation(machine.data.machineID), isDrivable
            ? [new(KrText.enterVehicle.Translate(), KrSprite.x50_Icons_SwitchMachine, canEnter, () => EnterMachine(machine))]
            : [], TowerCraneWay.FindMission(machine.data) is var mission && mission ? TellPad(mission.metaData.Header) : "");
    }

    /// <summary>One that drives is braked on leaving it, and its legs are taken in.</summary>
    private static bool MayLeaveMachine =>
        KrMachineManager.CurrentMachine is { } driven && (driven.StabilizersMoving || driven.CanExitOnceHalted());

    private void SetupLocationContextMenu(KrLocation location)
    {
        List<ButtonContent> entries = [WayTo(location, location.VisibleOnMap)];
        if (location.type != KrLocationType.CheckPoint)
        {
            if (CanJump) entries.Add(JumpTo(location, location.Discovered));
            if (location.type is KrLocationType.Homebase or KrLocationType.BuildingMerchant or KrLocationType.VehicleTrader
                or KrLocationType.SteelFactory or KrLocationType.Bank)
                entries.Add(new(Free(KrText.enterLocation), KrSprite.x50_Icons_Enter, location.Discovered,
                    () => EnterLocation(location)));
        }
        UpdateContextMenu(KrTextManager.GetTranslation(location.type), entries, TellMachine());
    }

    private void SetupSiteContextMenu(KrMissionMetaData mission)
    {
        if (!KrMissionManager.IsMissionActive)
        {
            UpdateContextMenu(mission.Header,
                [new(KrText.missionDetails.Translate(), KrSprite.x38_Icons_Contract, true, () => ShowMissionDetails(mission))]);
            return;
        }
        List<ButtonContent> entries = [];
        if (KrMissionManager.CurrentMission!.site is { } site && site && site.location is { } location)
        {
            entries.Add(WayTo(location, isEnabled: true));
            if (CanJump) entries.Add(JumpTo(location, isEnabled: true));
        }
        entries.Add(new(KrText.missionProgress.Translate(), KrSprite.x50_Icons_Job, true, ShowMissionProgress));
        bool isForCrane = KrMachineManager.CurrentMachineData is { } driven && TowerCraneWay.FindMission(driven);
        UpdateContextMenu(mission.Header, entries,
            isForCrane ? TellPad(KrTextManager.GetTranslation(KrMachineManager.CurrentMachineID)) : TellMachine());
    }

    private void SetupListContextMenu(List<KrUIMapItemHolder> items)
    {
        if (items.Count == 0)
        {
            Log.Error("Should not happen. Please Check!");
            return;
        }
        List<ButtonContent> entries = [];
        foreach (KrUIMapItemHolder item in items)
        {
            if (item.LinkedObject is KrLocation location)
                entries.Add(JumpTo(location, KrTextManager.GetTranslation(location.type), KrSprite.x50_Icons_Homebase, isEnabled: true));
            if (item.LinkedObject is not KrMachine machine || !machine) continue;
            if (machine.MachineType is KrMachineType.Trailer or KrMachineType.Undefined) continue;
            entries.Add(new(KrTextManager.GetTranslation(machine.data.machineID), KrSprite.x50_Icons_Vehicle,
                machine == KrMachineManager.CurrentMachine || MayLeaveMachine, () => EnterMachine(machine)));
        }
        bool arePlaces = items[0].itemType == KrUIMapItemHolder.MapItemType.LOCATION;
        UpdateContextMenu((arePlaces ? KrText.jumpToLocation : KrText.vehicles).Translate(), entries);
    }

    private ButtonContent WayTo(KrLocation location, bool isEnabled)
    {
        bool isShown = KrUIHUDController.Instance!.minimap!.IsMarked(location);
        return isShown
            ? new(KrText.stopNavigation.Translate(), KrSprite.x50_Icons_Map, isEnabled, ClearWaypoint)
            : new(Free(KrText.startNavigation), KrSprite.x50_Icons_Map, isEnabled, () => SetWaypoint(location));
    }

    /// <summary>Told beside the jump, which has a price.</summary>
    private static string Free(KrText entry) => $"{entry.Translate()} ({KrText.map_Free.Translate()})";

    private static bool CanJump => KrMachineManager.CurrentMachine is { } driven && driven.CanBeDelivered;

    private ButtonContent JumpTo(KrLocation location, bool isEnabled) =>
        JumpTo(location, KrText.jumpToLocation.Translate(), KrSprite.x50_Icons_SwitchMachine, isEnabled);

    /// <summary>An entry that tells its price.</summary>
    private ButtonContent JumpTo(KrLocation location, string label, KrSprite icon, bool isEnabled)
    {
        int cost = CalculateJumpCosts(location);
        string price = cost == 0
            ? KrText.map_Free.Translate()
            : KrUIHelper.GetMoneyString(cost, KrUIHelper.KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);
        return new($"{label} ({price})", icon, isEnabled, () => JumpToLocation(location, cost));
    }

    /// <summary>The player may have another machine in mind than the one that he would take along.</summary>
    private static string TellMachine() =>
        CanJump ? KrText.map_GoesWith.Translate(KrTextManager.GetTranslation(KrMachineManager.CurrentMachineID)) : "";

    /// <summary>A tower crane isn't brought anywhere.</summary>
    /// <param name="other">The site for the crane, or the crane for the site.</param>
    private static string TellPad(string other) => KrText.map_CranePad.Translate(other);

    /// <param name="note">Says in which machine the player goes there, or where a tower crane is set up.</param>
    private void UpdateContextMenu(string headerText, List<ButtonContent> items, string note = "")
    {
        contextMenuHeaderText.Content = headerText;
        contextMenuMachineText.Content = note;
        float head = MenuPadding + MenuHead + (note.Length > 0 ? MenuNote : 0);
        contextMenuBody.AnchoredPosition = new(MenuPadding, -head);
        while (contextMenuEntries.Count > items.Count)
        {
            KrUIMapContextMenuItem last = contextMenuEntries[^1];
            last.DisableItem();
            contextMenuButtonPool.Push(last);
            contextMenuEntries.RemoveAt(contextMenuEntries.Count - 1);
        }
        for (int i = 0; i < items.Count; i++)
        {
            if (i == contextMenuEntries.Count)
            {
                bool isIdle = contextMenuButtonPool.TryPop(out KrUIMapContextMenuItem? idle);
                contextMenuEntries.Add(isIdle ? idle! : KrUIMapContextMenuItem.Build(contextMenuBody));
            }
            KrUIMapContextMenuItem entry = contextMenuEntries[i];
            entry.SetupItem(items[i], i == 0 ? Rank.Main : Rank.Other);
            entry.rTrans.AnchoredPosition = new(0, -i * (Kit.ButtonHeight + MenuGap));
        }
        float height = items.Count * (Kit.ButtonHeight + MenuGap);
        contextMenuBody.Height = height;
        contextMenu.Height = head + height + (items.Count > 0 ? MenuPadding - MenuGap : 0);
    }
}
