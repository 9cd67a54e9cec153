namespace Kr.UI;

/// <summary>An object of the world that offers a context menu.</summary>
public partial interface IKrContextMenu
{
    /// <summary>Where several objects are tapped at once, the menu of the one with the highest priority opens.</summary>
    int Priority => 0;

    /// <summary>Taps on an object that is not active go to what lies behind it.</summary>
    bool IsActive => true;

    Vector3 Position => default;

    /// <summary>What the player taps to open it.</summary>
    Collider[] ContextColliders { get; }
}
