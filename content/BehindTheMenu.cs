namespace Kr.Content;

/// <summary>Background work that nobody needs yet: the start menu would come later if it were done before.</summary>
internal static class BehindTheMenu
{
    private const int LookAgain = 100;                // milliseconds

    /// <summary>Begins it when the start menu is open, or when a game has begun without one.</summary>
    public static Task Run(Action work) => Task.Run(async () =>
    {
        while (!KrAdministration.StartMenuActive && !KrAdministration.GameStarted) await Task.Delay(LookAgain);
        work();
    });
}
