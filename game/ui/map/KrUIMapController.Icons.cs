using static Kr.UI.KrUIMapItemHolder;

namespace Kr.UI;

// In each frame icons are placed, those of equal kind that crowd are made one, and groups with room between their members are split.
public sealed partial class KrUIMapController
{
    /// <summary>Distances on the map at which icons become a group and part again.</summary>
    public float iconsGroupingDistance = 70, iconsUnGroupingDistance = 71;

    /// <summary>Distance from the edge at which icons are held.</summary>
    public float iconsBorderDistance = 58;

    /// <summary>The row of keys below, on which no icon may lie, and the room above it.</summary>
    public float iconsFootHeight = 170;

    /// <summary>From this height on, as a share of the whole, all parts of the country show their icons.</summary>
    public float showAllEVOsZoomThreshold = 0.4f;

    /// <summary>How far from the cross-hair an icon is chosen, squared.</summary>
    public float sprSelectionRange = 110 * 110;

    private readonly List<KrUIMapItemHolder> mapItemHolders = [], mapItemHoldersToAdd = [], mapItemHoldersToRemove = [];
    private readonly List<KrUIMapItemHolder> crowd = [];
    private Matrix4x4 picture;
    private KrUIMapItemHolder? lastSelected;

    internal float UnGroupingDistanceSquared { get; private set; }

    /// <summary>All icons and groups, also those that are not shown now.</summary>
    public IReadOnlyList<KrUIMapItemHolder> MapItemHolders => mapItemHolders;

    public void AddMapItemHolder(KrUIMapItemHolder holder) => mapItemHoldersToAdd.Add(holder);

    public void RemoveMapItemHolder(KrUIMapItemHolder holder)
    {
        holder.isLeaving = true;
        mapItemHoldersToRemove.Add(holder);
    }

    /// <summary>From the world to the rectangle of the icons.</summary>
    internal Vector2 PlaceOnMap(Vector3 world)
    {
        Vector4 seen = Vector4.Transform(new Vector4(world, 1), picture);
        float depth = seen.W > 0.001f ? seen.W : 0.001f;
        Rect area = rectMap.Local;
        return new(area.X + (seen.X / depth / 2 + 0.5f) * area.Width, area.Y + (seen.Y / depth / 2 + 0.5f) * area.Height);
    }

    private void UpdateMapIcons(Camera camera)
    {
        picture = camera.View * camera.Projection;
        float near = iconsGroupingDistance * iconsGroupingDistance;
        UnGroupingDistanceSquared = iconsUnGroupingDistance * iconsUnGroupingDistance;
        mapItemHoldersToAdd.Clear();
        mapItemHoldersToRemove.Clear();
        FindStops();
        foreach (KrUIMapItemHolder holder in mapItemHolders) holder.UpdateTargetPosition();
        foreach (KrUIMapItemHolder holder in mapItemHolders)
            if (!holder.isLeaving && !holder.itemIsUngroupable && holder.itemType != MapItemType.SITE)
                Regroup(holder, near);
        mapItemHolders.AddRange(mapItemHoldersToAdd);
        foreach (KrUIMapItemHolder holder in mapItemHoldersToRemove)
        {
            holder.IsVisible = false;
            holder.isLeaving = false;
            mapItemHolders.RemoveBySwap(holder);
        }
        ShowIcons();
    }

    /// <summary>
    /// Where places and the running job's site have their icons now. Machines that stand there step aside, or nobody could press those.
    /// </summary>
    private readonly List<Vector2> stops = [];

    /// <summary>Where the player's machine really is.</summary>
    private Vector2 driven;

    private void FindStops()
    {
        stops.Clear();
        foreach (KrUIMapItemHolder holder in mapItemHolders)
        {
            if (holder is { itemType: MapItemType.MACHINE, itemIsActive: true }) driven = PlaceOnMap(holder.WorldPosition);
            bool isStop = holder is { itemType: MapItemType.SITE, itemIsActive: true }
                || holder is { itemType: MapItemType.LOCATION, IsVisible: true };
            if (!isStop || (mapFilter & holder.itemType) == 0) continue;
            holder.UpdateTargetPosition();
            if (holder.blockDirection == Direction.FREE) stops.Add(holder.TargetPosition);
        }
    }

    /// <summary>A machine keeps the side on which it stands. Beside the same icon, the others come after the driven one.</summary>
    internal Vector2 BesideStop(Vector2 machine, bool isDriven)
    {
        foreach (Vector2 stop in stops)
        {
            if (!IsAt(machine, stop)) continue;
            int side = SideOf(machine, stop);
            bool isBehindDriven = !isDriven && IsAt(driven, stop) && SideOf(driven, stop) == side;
            return stop + new Vector2(side * (isBehindDriven ? 2 : 1) * MapPin.Width, 0);
        }
        return machine;
    }

    private static bool IsAt(Vector2 machine, Vector2 stop) => Vector2.DistanceSquared(machine, stop) < MapPin.Width * MapPin.Width;

    private static int SideOf(Vector2 machine, Vector2 stop) => machine.X < stop.X ? -1 : 1;

    private void Regroup(KrUIMapItemHolder holder, float near)
    {
        crowd.Clear();
        foreach (KrUIMapItemHolder other in mapItemHolders)
            if (other != holder && !other.isLeaving && !other.itemIsUngroupable && other.itemType == holder.itemType
                && other.EvoStage == holder.EvoStage && Vector2.DistanceSquared(other.TargetPosition, holder.TargetPosition) < near)
                crowd.Add(other);
        if (crowd.Count == 0)
        {
            holder.CheckForUngrouping();
            return;
        }
        crowd.Add(holder);
        foreach (KrUIMapItemHolder member in crowd) RemoveMapItemHolder(member);
        mapItemHoldersToAdd.Add(GroupItemHolders(crowd)!);
    }

    /// <summary>From near by, only the part of the country that is looked at shows its icons.</summary>
    private void ShowIcons()
    {
        KrCameraManager view = KrCameraManager.Instance;
        float height = KrMath.InverseLerp(view.mapCamConfiguration.zoomMin, view.mapCamConfiguration.zoomMax, view.ZoomDistance);
        bool showsAll = height >= showAllEVOsZoomThreshold;
        KrUIMapItemHolder? nearest = null;
        float least = sprSelectionRange;
        bool hasChanged = false;
        foreach (KrUIMapItemHolder holder in mapItemHolders)
        {
            bool isLookedAt = showsAll || lookAtStage == holder.EvoStage || lookAtStage == holder.additionalEvoStage;
            bool isShown = isLookedAt && (mapFilter & holder.itemType) == holder.itemType;
            hasChanged |= isShown != holder.IsVisible;
            holder.IsVisible = isShown;
            if (!isShown) continue;
            holder.UpdateVisuals();
            float distance = Vector2.DistanceSquared(holder.IconCenter, rectMap.Local.Center);
            if (distance >= least) continue;
            least = distance;
            nearest = holder;
        }
        if (hasChanged) SortIcons();
        if (UsesCrossHair && !KrAdministration.WindowActive) KeepFocus(ArrivedAt ?? nearest);
    }

    /// <summary>A window that was open over the map leaves nothing selected.</summary>
    private static bool HasLostFocus => EventSystem.Current && !EventSystem.Current.Selected;

    private void KeepFocus(KrUIMapItemHolder? nearest)
    {
        if (!contextMenuEnabled)
        {
            if (!IsFilterInUse) SelectIcon(nearest);
        }
        else if (HasLostFocus) LinkEntries();
    }

    private void SortIcons()
    {
        foreach (KrUIMapItemHolder holder in mapItemHolders.OrderBy(LevelOf))
            if (holder.visualItem) holder.visualItem.Place.SetAsLast();
    }

    /// <summary>Places lie below. The player's machine is seen in any crowd, and above all the site of the running job.</summary>
    private static int LevelOf(KrUIMapItemHolder holder) => holder.itemType switch
    {
        MapItemType.LOCATION => 0,
        MapItemType.INFO => 1,
        MapItemType.SITE => holder.itemIsActive ? 5 : 2,
        _ => holder.itemIsActive ? 4 : 3,
    };

    private void SelectIcon(KrUIMapItemHolder? nearest)
    {
        if (nearest is null)
        {
            // An arrow key may have chosen a button of the map again.
            if (EventSystem.Current && EventSystem.Current.Selected) EventSystem.Current.Select(null);
            lastSelected = null;
        }
        else if (nearest != lastSelected || HasLostFocus)
        {
            lastSelected = nearest;
            nearest.Select();
        }
    }
}
