namespace Kr.UI;

/// <summary>A ring of buttons around an object of the world.</summary>
public partial class KrUIContextMenu : KrBehaviour
{
    /// <summary>Which object a tap on a collider means.</summary>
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

    /// <summary>The places of the buttons, clockwise from the top, and the kinds of things that have a menu.</summary>
    [Flags]
    public enum ContextMenuParam
    {
        Item00 = 1,
        Item01 = 2,
        Item02 = 4,
        Item03 = 8,
        Item04 = 16,
        Item05 = 32,
        Item06 = 64,
        Item07 = 128,
        Machine = 256,
        Location = 512,
        Cargo = 1024,
        CraneArea = 2048,
        DisableOtherItems = 4096,
        Collectible = 8192,
    }

    public enum State { Closed = 0, Open = 1, Transition = 2, Setup = 3 }

    public State CurrentState { get; private set; }

    public bool IsOpen => CurrentState == State.Open;

    /// <summary>Gets ready at a point of the window layer, while the player still holds the press.</summary>
    public void SetupMenu(float x, float y, bool showLoadingAnimation) { }

    public void OpenMenu(IKrContextMenu provider) { }

    public void CloseMenu() { }

    public void CancelSetup() { }

    /// <summary>Chooses one button with the gamepad, and no other.</summary>
    public void SetButtonSelected(ContextMenuParam itemIndex) { }

    public void DeselectAllButtons() { }

    public bool AnySelected() => false;

    /// <summary>Does what the chosen button offers.</summary>
    public void ExecuteSelected() { }
}
