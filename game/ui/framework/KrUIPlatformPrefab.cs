namespace Kr.UI;

/// <summary>The variants of one part of the interface; each is a method that builds it.</summary>
public sealed class KrUIPlatformPrefab<T>(Func<T>? tablet = null) where T : Component
{
    /// <summary>Builds the element on all devices but consoles.</summary>
    public Func<T>? tablet = tablet;

    /// <summary>Builds the element for consoles, inside the edges that a television may cut off.</summary>
    [Unused] public Func<T>? titleSafe;

    public Func<T>? GetCurrentPrefab() => KrAdministration.IsConsole && titleSafe is not null ? titleSafe : tablet;
}
