namespace Kr.UI;

/// <summary>An object of the world that offers a context menu.</summary>
public partial interface IKrContextMenu
{
    /// <summary>What the player taps to open it.</summary>
    Collider[] ContextColliders { get; }
}
