namespace Kr.UI;

// Where things lie on the map, and which of them become one icon.
public sealed partial class KrUIMapItemHolder
{
    /// <summary>Members that leave the group which is being looked at.</summary>
    private static readonly List<KrUIMapItemHolder> ungroupItems = [];

    /// <summary>
    /// Finds the place on the map. What lies beyond is held at the edge; a hint only as far as the ground is seen.
    /// </summary>
    public void UpdateTargetPosition()
    {
        KrUIMapController map = KrUIMapController.Instance;
        Vector3 seen = WorldPosition with
        {
            X = MathF.Max(map.FrustrumTopLeft.X, MathF.Min(WorldPosition.X, map.FrustrumTopRight.X)),
            Z = MathF.Max(map.FrustrumBottomLeft.Z, MathF.Min(WorldPosition.Z, map.FrustrumTopLeft.Z)),
        };
        Vector2 place = map.PlaceOnMap(seen);
        blockDirection = Direction.FREE;
        if (itemType != MapItemType.INFO) HoldAtEdge(ref place, map.iconsBorderDistance, map.pinOfset.Y, map.iconsFootHeight);
        TargetPosition = place;
        foreach (KrUIMapItemHolder member in subItems) member.UpdateTargetPosition();
    }

    /// <summary>A free icon stands above its place, so it must not come too near to the upper edge.</summary>
    private void HoldAtEdge(ref Vector2 place, float border, float pin, float foot)
    {
        Rect area = rectMap.Local;
        if (place.X > area.XMax - border)
        {
            place.X = area.XMax - border;
            blockDirection = Direction.RIGHT;
        }
        if (place.X < area.X + border)
        {
            place.X = area.X + border;
            blockDirection = Direction.LEFT;
        }
        if (place.Y > area.YMax - border - pin)
        {
            place.Y = area.YMax - border;
            blockDirection = Direction.TOP;
        }
        if (place.Y < area.Y + foot + border - pin)
        {
            place.Y = area.Y + foot + border;
            blockDirection = Direction.BOTTOM;
        }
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
        if (ungroupItems.Count == 0) return;
        map.AddMapItemHolders(ungroupItems);
        foreach (KrUIMapItemHolder leaving in ungroupItems) subItems.Remove(leaving);
        if (subItems.Count > 1)
        {
            CalculateCombinedWorldPosition();
            if (visualItem) visualItem.SetupSprites();
            return;
        }
        map.AddMapItemHolders(subItems);
        map.RemoveMapItemHolder(this);
    }
}
