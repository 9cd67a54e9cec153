namespace Kr.UI;

// Where things lie on the map, and which of them become one icon.
public sealed partial class KrUIMapItemHolder
{
    /// <summary>Members that leave the group which is being looked at.</summary>
    private static readonly List<KrUIMapItemHolder> ungroupItems = [];

    /// <summary>It has become part of a group, or is a group without members: the map forgets it at the end of the frame.</summary>
    internal bool isLeaving;

    public void UpdateTargetPosition()
    {
        TargetPosition = FindPlace(WorldPosition, out blockDirection);
        foreach (KrUIMapItemHolder member in subItems) member.UpdateTargetPosition();
    }

    /// <summary>
    /// Finds the place on the map. What lies beyond is held at the edge; a hint only as far as the ground is seen.
    /// </summary>
    private Vector2 FindPlace(Vector3 world, out Direction held)
    {
        KrUIMapController map = KrUIMapController.Instance;
        Vector2 place = map.PlaceOnMap(world with
        {
            X = MathF.Max(map.FrustrumTopLeft.X, MathF.Min(world.X, map.FrustrumTopRight.X)),
            Z = MathF.Max(map.FrustrumBottomLeft.Z, MathF.Min(world.Z, map.FrustrumTopLeft.Z)),
        });
        held = Direction.FREE;
        if (itemType == MapItemType.INFO) return place;
        HoldAtEdge(ref place, ref held, map.iconsBorderDistance, map.pinOfset.Y, map.iconsFootHeight);
        HoldBesideFilters(ref place, ref held, map.FilterCorner + new Vector2(map.iconsBorderDistance), map.pinOfset.Y);
        return itemType == MapItemType.MACHINE && held == Direction.FREE ? map.BesideStop(place, itemIsActive) : place;
    }

    /// <summary>A free icon stands above its place, so it must not come too near to the upper edge.</summary>
    private void HoldAtEdge(ref Vector2 place, ref Direction held, float border, float pin, float foot)
    {
        Rect area = rectMap.Local;
        if (place.X > area.XMax - border)
        {
            place.X = area.XMax - border;
            held = Direction.RIGHT;
        }
        if (place.X < area.X + border)
        {
            place.X = area.X + border;
            held = Direction.LEFT;
        }
        if (place.Y > area.YMax - border - pin)
        {
            place.Y = area.YMax - border;
            held = Direction.TOP;
        }
        if (place.Y < area.Y + foot + border - pin)
        {
            place.Y = area.Y + foot + border;
            held = Direction.BOTTOM;
        }
    }

    /// <summary>Below the filters an icon could neither be seen nor pressed.</summary>
    private void HoldBesideFilters(ref Vector2 place, ref Direction held, Vector2 corner, float pin)
    {
        Rect area = rectMap.Local;
        float height = held == Direction.FREE ? place.Y + pin : place.Y;
        if (place.X <= area.XMax - corner.X || height <= area.YMax - corner.Y) return;
        place = new(area.XMax - corner.X, height);
        held = Direction.RIGHT;
    }

    /// <summary>Makes one icon of several. The first thing decides what it looks like; groups among them are taken apart.</summary>
    public static KrUIMapItemHolder? GroupItemHolders(List<KrUIMapItemHolder>? subItems)
    {
        if (subItems is null || subItems.Count == 0) return null;
        var group = new KrUIMapItemHolder(subItems[0].RectMap) { isItemGroup = true };
        foreach (KrUIMapItemHolder item in subItems)
        {
            if (item.subItems.Count == 0)
            {
                group.subItems.Add(item);
                continue;
            }
            group.subItems.AddRange(item.subItems);
            item.subItems.Clear();
        }
        group.itemType = group.subItems[0].itemType;
        group.itemIcon = group.subItems[0].itemIcon;
        group.LinkedObject = group.subItems;
        group.CalculateCombinedWorldPosition();
        group.UpdateTargetPosition();
        return group;
    }

    private UiRect RectMap => rectMap;

    /// <summary>A group stands in the middle of its members.</summary>
    public void CalculateCombinedWorldPosition()
    {
        Vector3 sum = Vector3.Zero;
        foreach (KrUIMapItemHolder member in subItems) sum += member.WorldPosition;
        SetupPosition(sum / subItems.Count);
    }

    /// <summary>Gives members back to the map that now have room for an icon of their own.</summary>
    public void CheckForUngrouping()
    {
        if (subItems.Count == 0) return;
        KrUIMapController map = KrUIMapController.Instance;
        ungroupItems.Clear();
        foreach (KrUIMapItemHolder one in subItems)
        {
            if (ungroupItems.Contains(one)) continue;
            foreach (KrUIMapItemHolder other in subItems)
            {
                if (other == one || ungroupItems.Contains(other)) continue;
                bool isApart = Vector2.DistanceSquared(one.TargetPosition, other.TargetPosition) >= map.UnGroupingDistanceSquared;
                if (isApart) ungroupItems.Add(other);
            }
        }
        if (ungroupItems.Count == 0 || !CanPart()) return;
        foreach (KrUIMapItemHolder leaving in ungroupItems) subItems.Remove(leaving);
        map.AddMapItemHolder(ungroupItems.Count == 1 ? ungroupItems[0] : GroupItemHolders(ungroupItems)!);
        if (subItems.Count > 1)
        {
            CalculateCombinedWorldPosition();
            if (visualItem) visualItem.SetupSprites();
            return;
        }
        map.AddMapItemHolder(subItems[0]);
        map.RemoveMapItemHolder(this);
    }

    /// <summary>
    /// Each half gets an icon in its own middle. If these stood too near to each other they would be joined again at once, and flicker.
    /// </summary>
    private bool CanPart()
    {
        Vector3 staying = Vector3.Zero, leaving = Vector3.Zero;
        foreach (KrUIMapItemHolder member in subItems)
        {
            if (ungroupItems.Contains(member)) leaving += member.WorldPosition;
            else staying += member.WorldPosition;
        }
        Vector2 one = FindPlace(staying / (subItems.Count - ungroupItems.Count), out _);
        Vector2 other = FindPlace(leaving / ungroupItems.Count, out _);
        return Vector2.DistanceSquared(one, other) >= KrUIMapController.Instance.UnGroupingDistanceSquared;
    }
}
