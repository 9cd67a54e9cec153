namespace Kr.UI;

/// <summary>A ring of buttons around an object of the world.</summary>
public partial class KrUIContextMenu
{
    /// <summary>Which object a tap on a collider means.</summary>
    private static readonly Dictionary<Collider, IKrContextMenu> contextColliders = [];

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
