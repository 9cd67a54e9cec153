using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>
/// One thing on the map, or a group of things whose icons would lie over each other. It borrows an icon from the map only while it is
/// shown.
/// </summary>
public sealed partial class KrUIMapItemHolder(UiRect rectMap)
{
    [Flags]
    public enum MapItemType { NONE = 0, LOCATION = 1, MACHINE = 2, SITE = 4, INFO = 8, ALL = 15 }

    /// <summary>The edges of the map at which an icon is held; at none it stands on its place.</summary>
    [Flags]
    public enum Direction { FREE = 0, LEFT = 1, RIGHT = 2, TOP = 4, BOTTOM = 8 }

    /// <summary>From the tip of a pin to its middle.</summary>
    public const float ICON_OFFSET = 60;

    /// <summary>The icon, while there is one.</summary>
    public KrUIMapItem? visualItem;

    /// <summary>Several things as one; empty for a single one.</summary>
    public readonly List<KrUIMapItemHolder> subItems = [];

    public MapItemType itemType;
    public KrSprite itemIcon;

    /// <summary>Drawn in strong colours: the player's machine, the mission in play, the place to which the way is shown.</summary>
    public bool itemIsActive;
    public bool itemIsUngroupable, isItemGroup;
    public KrEVOStage additionalEvoStage = KrEVOStage.None;
    public Direction blockDirection;

    /// <summary>Replaces what a click on the icon does.</summary>
    [Unused] public Action? clickHandler;

    /// <summary>A machine, location, mission or hint; for a group, the list of its members.</summary>
    public object? LinkedObject { get; private set; }

    public Vector3 WorldPosition { get; private set; }

    /// <summary>None outside all stages.</summary>
    public KrEVOStage EvoStage { get; private set; } = KrEVOStage.None;

    /// <summary>Where the thing lies on the map.</summary>
    public Vector2 TargetPosition { get; private set; }

    public Vector2 IconCenter => TargetPosition + new Vector2(0, blockDirection == Direction.FREE ? ICON_OFFSET : 0);

    public bool IsVisible
    {
        get => visualItem;
        set
        {
            if (value == IsVisible) return;
            KrUIMapController map = KrUIMapController.Instance;
            if (value)
            {
                visualItem = map.GetMapItem();
                visualItem.SetupItem(this);
                visualItem.UpdatePosition(TargetPosition);
                return;
            }
            KrUIMapItem item = visualItem!;
            if (item.HasContextMenu) map.OnEnableContextMenu(false, item, null);
            map.QueueMapItem(item);
            visualItem = null;
        }
    }

    public void SetupItem(KrMachine machine)
    {
        Setup(machine, MapItemType.MACHINE, KrSprite.x50_Icons_Vehicle, machine.MainTransform?.Position ?? machine.GetPosition());
        itemIsActive = itemIsUngroupable = machine.IsActive;
    }

    /// <param name="mission">An offer, or the mission in play.</param>
    /// <param name="isCurrentMission">Which of the two.</param>
    public void SetupItem(KrMissionMetaData mission, bool isCurrentMission)
    {
        KrConstructionSite? site = isCurrentMission
            ? KrMissionManager.CurrentMission!.site
            : SiteOf(mission);
        if (!site) Log.Warning("Site not found: " + mission.definedSite);
        Setup(mission, MapItemType.SITE, KrSprite.x50_Icons_Job, site ? site.Transform.Position : default);
        itemIsActive = isCurrentMission;
        itemIsUngroupable = true;
    }

    /// <summary>Null while the site is still locked.</summary>
    internal static KrConstructionSite? SiteOf(KrMissionMetaData offer) =>
        KrConstructionSiteManager.GetSite(offer.useDefinedSite ? offer.definedSite : offer.constructionSiteID, includeLockedSites: false);

    public void SetupItem(KrLocation location)
    {
        Setup(location, MapItemType.LOCATION, IconOf(location.type), location.center);
        additionalEvoStage = location.additionalEvoStage;
        itemIsActive = location.IsActiveWaypoint;
        itemIsUngroupable = true;
    }

    public void SetupItem(KrUIMapInfoItem hint) => Setup(hint, MapItemType.INFO, hint.Icon, hint.Position);

    private void Setup(object linked, MapItemType type, KrSprite icon, Vector3 position)
    {
        LinkedObject = linked;
        itemType = type;
        itemIcon = icon;
        SetupPosition(position);
    }

    public void SetupPosition(Vector3 worldPosition)
    {
        WorldPosition = worldPosition;
        EvoStage = KrLocationManager.Instance ? KrLocationManager.Instance.GetStageOfPoint(worldPosition) : KrEVOStage.None;
    }

    private static KrSprite IconOf(KrLocationType type) => type switch
    {
        KrLocationType.Homebase => KrSprite.x50_Icons_Homebase,
        KrLocationType.GravelPlant => KrSprite.x50_Icons_GravelPlant,
        KrLocationType.BuildingMerchant => KrSprite.x50_Icons_BuildingMerchant,
        KrLocationType.VehicleTrader => KrSprite.x50_Icons_VehicleTrader,
        KrLocationType.SteelFactory => KrSprite.x50_Icons_SteelFactory,
        KrLocationType.Bank => KrSprite.x50_Icons_Bank,
        KrLocationType.TutorialArea => KrSprite.x50_Icons_TutorialCourse,
        KrLocationType.CheckPoint => KrSprite.x50_Icons_Map,
        _ => KrSprite.x50_Icons_World,
    };

    /// <summary>Gives the icon to the keys and the gamepad, and shows it before all others.</summary>
    public void Select()
    {
        if (!visualItem) return;
        visualItem.Place.SetAsLast();
        visualItem.buttonItem.Select();
    }

    public void UpdateVisuals() { if (visualItem) visualItem.UpdatePosition(TargetPosition); }

    /// <summary>Takes over what has changed since the map was opened.</summary>
    public void RefreshItem()
    {
        if (isItemGroup) return;
        if (LinkedObject is KrMachine machine) itemIsActive = itemIsUngroupable = machine.IsActive;
        else if (LinkedObject is KrLocation location) itemIsActive = location.VisibleOnMap && location.IsActiveWaypoint;
    }

    public override string ToString() => isItemGroup
        ? $"Group ( {string.Concat(subItems.Select(static item => item + ", "))} )"
        : LinkedObject switch
        {
            KrMachine machine => KrTextManager.GetTranslation(machine.data.machineID),
            KrLocation location => location.uid,
            KrMissionMetaData mission => mission.missionID,
            KrUIMapInfoItem hint => hint.Header,
            _ => itemType.ToString(),
        };
}
