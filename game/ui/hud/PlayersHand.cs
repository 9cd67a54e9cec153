namespace Kr.UI;

/// <summary>With what the player moves his machine.</summary>
internal static class PlayersHand
{
    /// <summary>He uses the controls on the screen: texts name those until he takes a key or the gamepad.</summary>
    public static bool IsAtScreen { get; private set; }

    /// <summary>Whoever comes next may hold something else.</summary>
    public static void Forget() => IsAtScreen = false;

    public static void Note(bool isAtScreen)
    {
        if (isAtScreen == IsAtScreen) return;
        IsAtScreen = isAtScreen;
        ControlIcons.CrossChanged.Invoke();
    }
}
