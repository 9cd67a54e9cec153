namespace Kr;

/// <summary>
/// What can lie before the player, from the top down. The topmost hears keys and gamepad, and nothing below it hears any
/// (<see cref="KrInputManager.Foreground"/>).
/// </summary>
public enum KrForeground
{
    /// <summary>The screen is black, or the game loads.</summary>
    Darkness,

    /// <summary>A window of the developers'.</summary>
    Tool,
    Film,

    /// <summary>A window that wants an answer.</summary>
    Question,

    /// <summary>The short list of machines, views or places.</summary>
    List,

    /// <summary>The ring of entries round a machine or a place.</summary>
    Ring,

    /// <summary>A page of a menu.</summary>
    Page,
    Map,
    Garage,

    /// <summary>The things nearby that have a menu, one after the other.</summary>
    Surroundings,

    /// <summary>Nothing lies over the world, but it stands still: a lesson waits for one certain button.</summary>
    Standstill,
    World,
}
