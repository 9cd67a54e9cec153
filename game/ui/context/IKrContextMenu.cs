namespace Kr.UI;

/// <summary>An object of the world that offers a context menu.</summary>
public partial interface IKrContextMenu
{
    /// <summary>Of several things under one finger, the one with the highest opens.</summary>
    int Priority => 0;

    /// <summary>Others are passed over.</summary>
    bool IsActive => true;

    Vector3 Position => default;

    /// <summary>What the player taps to open it.</summary>
    Collider[] ContextColliders { get; }
}
