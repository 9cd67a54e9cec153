using Kr.UI;
using static Kr.KrAdministration;

namespace Kr;

/// <summary>A long press on something in the world opens its menu.</summary>
internal sealed class LongPressMenus
{
    private const float LongestReach = 80;

    /// <summary>Radius of the ring of buttons, in units of the interface.</summary>
    private const float MenuRadius = 256 * 0.7f;

    private readonly RayHit[] contextHits = new RayHit[8];
    private IKrContextMenu? hitContextMenu;

    /// <summary>Where a menu has room around it.</summary>
    private static Rect ValidPositionRect
    {
        get
        {
            KrUICanvasScaler? scaler = KrUIWindowController.Instance ? KrUIWindowController.Instance.CanvasScaler : null;
            float radius = MenuRadius * (scaler ? scaler.GetScaleFactor() : 1);
            return new(radius, radius, Display.Width - 2 * radius, Display.Height - 2 * radius);
        }
    }

    /// <summary>Not while the player only looks around with the free camera.</summary>
    private static bool IsWorldInReach =>
        GameRunning && !(KrCameraManager.Instance && KrCameraManager.Instance.CurrentTarget is KrCameraTargetFree);

    public void OnLongPress(KrLongPressArgs args)
    {
        if (!IsWorldInReach) return;
        IKrContextMenu? provider = ValidPositionRect.Contains(args.screenPosition) ? GetContextMenuAtPosition(args.screenPosition) : null;
        switch (args.state)
        {
            case KrGestureState.Began when provider.IsAlive():
                hitContextMenu = provider;
                KrUIWindowController.PrepareContextMenu(args.screenPosition, showLoadingAnimation: true);
                break;
            case KrGestureState.Recognized when provider.IsAlive() && provider == hitContextMenu:
                KrUIWindowController.OpenContextMenu(provider);
                break;
            case KrGestureState.Recognized or KrGestureState.Failed:
                hitContextMenu = null;
                KrUIWindowController.CancelContextMenu();
                break;
        }
    }

    /// <summary>A medal has no menu to wait for: a tap is enough.</summary>
    public void PickUpAt(Vector2 position)
    {
        if (!IsWorldInReach) return;
        if (GetContextMenuAtPosition(position) is KrCollectibleItem medal)
            KrUIWindowController.OpenContextMenu(medal);
    }

    /// <summary>The most important thing with a menu under a point of the screen. A medal is meant when nothing lies before it.</summary>
    internal IKrContextMenu? GetContextMenuAtPosition(Vector2 position)
    {
        Camera? camera = KrCameraManager.CurrentCamera;
        if (position.IsNaN() || !camera) return null;
        Ray ray = camera.ViewRay(position / Display.Size);
        int count = Physics.RaycastAll(ray.Origin, ray.Direction, contextHits, LongestReach, KrLayerManager.ContextMenuObjects,
            TriggerQuery.Hit);
        IKrContextMenu? best = null;
        for (int i = 0; i < count; i++)
        {
            if (!KrUIContextMenu.contextColliders.TryGetValue(contextHits[i].Collider, out IKrContextMenu? provider)) continue;
            if (!provider.IsActive) continue;
            if (best == null && provider is KrCollectibleItem) return provider;
            if (best == null || provider.Priority > best.Priority) best = provider;
        }
        return best;
    }
}
