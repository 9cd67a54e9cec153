namespace Kr.UI;

// The gamepad's D-pad leads from one icon to the next; the stick goes anywhere.
public sealed partial class KrUIMapController
{
    /// <summary>Units on the map from the middle from which on an icon lies to a side of it.</summary>
    private const float BesideMiddle = 30;

    /// <summary>How much more it counts that an icon lies off the way than that it lies far along it.</summary>
    private const float OffTheWay = 2;

    private void ListenToCross(bool listens)
    {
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
        KrUIMapItemHolder? next = null;
        float least = float.MaxValue;
        foreach (KrUIMapItemHolder holder in mapItemHolders)
        {
            if (!holder.IsVisible || holder == lastSelected) continue;
            Vector2 from = holder.IconCenter - rectMap.Local.Center;
            float along = Vector2.Dot(from, way), aside = (from - along * way).Length();
            if (along < BesideMiddle || aside > OffTheWay * along || along + OffTheWay * aside >= least) continue;
            least = along + OffTheWay * aside;
            next = holder;
        }
        if (next is not null) KrCameraManager.Instance.MapCamJumpToPosition(next.WorldPosition + BelowIcon, 0);
    }

    /// <summary>From the place of an icon to the ground behind its head, which comes to lie in the middle.</summary>
    private Vector3 BelowIcon =>
        (FrustrumTopLeft - FrustrumBottomLeft) with { X = 0, Y = 0 } * (KrUIMapItemHolder.ICON_OFFSET / rectMap.Local.Height);
}
