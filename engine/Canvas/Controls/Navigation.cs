namespace Kr.Engine;

public enum NavigationMode { None, Horizontal, Vertical, Automatic, Explicit }

/// <summary>Where the arrow keys and the gamepad lead from a control. Automatic looks for the nearest one in each direction.</summary>
public record struct Navigation(NavigationMode Mode)
{
    public Selectable? Up { get; set; }

    public Selectable? Down { get; set; }

    public Selectable? Left { get; set; }

    public Selectable? Right { get; set; }

    public static Navigation Automatic => new(NavigationMode.Automatic);

    public static Navigation None => new(NavigationMode.None);
}
