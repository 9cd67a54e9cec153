namespace Kr.UI;

// The gamepad's D-pad leads from one icon to the next; the stick goes anywhere.
public sealed partial class KrUIMapController
{
    /// <summary>How much more it counts that an icon lies off the way than that it lies far along it.</summary>
    private const float OffTheWay = 2;

    /// <summary>Units on the map from the middle within which the icon that was led to is chosen, even if another is nearer.</summary>
    private const float Arrived = 20;

    /// <summary>Icons to which pushes in one direction have led. The next one leads to another, until all had their turn.</summary>
    private readonly List<KrUIMapItemHolder> passed = [];
    private Vector2 lastWay;

    private void ListenToCross(bool listens)
    {
        passed.Clear();
        if (!KrInputManager.Instance) return;
        KrInputManager.Instance.OnDpadXTrigger -= GoAcross;
        KrInputManager.Instance.OnDpadYTrigger -= GoUp;
        if (!listens) return;
        KrInputManager.Instance.OnDpadXTrigger += GoAcross;
        KrInputManager.Instance.OnDpadYTrigger += GoUp;
    }

    private void GoAcross(int step) => GoToNextIcon(step * Vector2.UnitX);

    private void GoUp(int step) => GoToNextIcon(step * Vector2.UnitY);

    private void GoToNextIcon(Vector2 way)
    {
        if (KrInputManager.Foreground != KrForeground.Map || contextMenuEnabled || IsFilterInUse) return;
        if (way != lastWay) passed.Clear();
        lastWay = way;
        if (lastSelected is not null && !passed.Contains(lastSelected)) passed.Add(lastSelected);
        if (FindNext(way) is not { } next)
        {
            passed.RemoveAll(holder => holder != lastSelected);
            next = FindNext(way);
        }
        if (next is null) return;
        // Things that crowd at the edge part again on the way there, and in the middle between them lies none.
        KrUIMapItemHolder goal = next.subItems.Find(member => !passed.Contains(member)) ?? next;
        passed.Add(goal);
        KrCameraManager.Instance.MapCamJumpToPosition(goal.WorldPosition + BelowIcon(next), 0);
    }

    /// <summary>The nearest on this side, and when there is none, the nearest of all.</summary>
    private KrUIMapItemHolder? FindNext(Vector2 way)
    {
        const float OnOtherSide = 100000;
        KrUIMapItemHolder? next = null;
        float least = float.MaxValue;
        foreach (KrUIMapItemHolder holder in mapItemHolders)
        {
            if (!holder.IsVisible || HadItsTurn(holder)) continue;
            Vector2 from = holder.IconCenter - rectMap.Local.Center;
            float along = Vector2.Dot(from, way), aside = (from - along * way).Length();
            float cost = along > 0 && aside <= OffTheWay * along ? along + OffTheWay * aside : OnOtherSide + from.Length();
            if (cost >= least) continue;
            least = cost;
            next = holder;
        }
        return next;
    }

    private bool HadItsTurn(KrUIMapItemHolder holder) =>
        passed.Contains(holder) || holder.subItems.Count > 0 && holder.subItems.TrueForAll(passed.Contains);

    /// <summary>The icon to which the D-pad has led, once it has come to the middle.</summary>
    private KrUIMapItemHolder? ArrivedAt => passed is [.., var goal] && goal.IsVisible
        && Vector2.DistanceSquared(goal.IconCenter, rectMap.Local.Center) < Arrived * Arrived ? goal : null;

    /// <summary>From the place of a thing to the ground behind its icon's head, which comes to lie in the middle.</summary>
    private Vector3 BelowIcon(KrUIMapItemHolder holder)
    {
        Vector3 up = (FrustrumTopLeft - FrustrumBottomLeft) with { X = 0, Y = 0 } * (KrUIMapItemHolder.ICON_OFFSET / rectMap.Local.Height);
        if (holder is not { itemType: KrUIMapItemHolder.MapItemType.MACHINE, blockDirection: KrUIMapItemHolder.Direction.FREE }) return up;
        // A machine's icon steps aside where a place has one.
        float aside = holder.TargetPosition.X - PlaceOnMap(holder.WorldPosition).X;
        return up + (FrustrumTopRight - FrustrumTopLeft) with { Y = 0, Z = 0 } * (aside / rectMap.Local.Width);
    }
}
