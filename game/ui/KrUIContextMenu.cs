namespace Kr.UI;

/// <summary>A ring of buttons around an object of the world.</summary>
public partial class KrUIContextMenu : KrBehaviour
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

    public enum State { Closed = 0, Open = 1, Transition = 2, Setup = 3 }

    public State CurrentState { get; private set; }

    public bool IsOpen => CurrentState == State.Open;

    /// <summary>Gets ready at a point of the window layer, while the player still holds the press.</summary>
    public void SetupMenu(float x, float y, bool showLoadingAnimation) { }

    public void OpenMenu(IKrContextMenu provider) { }

    public void CloseMenu() { }

    public void CancelSetup() { }
}
