namespace Kr.UI;

// Which object of the world a press on a collider means.
public partial class KrUIContextMenu
{
    public static readonly Dictionary<Collider, IKrContextMenu> contextColliders = [];

    public static void RegisterCollider(IKrContextMenu contextMenu) => RegisterCollider(contextMenu, contextMenu.ContextColliders);

    /// <summary>A collider that is known already keeps its object.</summary>
    public static void RegisterCollider(IKrContextMenu contextMenu, Collider[] colliders)
    {
        foreach (Collider collider in colliders) contextColliders.TryAdd(collider, contextMenu);
    }

    public static void UnregisterCollider(IKrContextMenu contextMenu) => UnregisterCollider(contextMenu.ContextColliders);

    public static void UnregisterCollider(Collider[] colliders)
    {
        foreach (Collider collider in colliders) contextColliders.Remove(collider);
    }
}
