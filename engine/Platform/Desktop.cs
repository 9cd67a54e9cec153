namespace Kr.Engine;

/// <summary>What the game asks of the system around it. Tests put their own in place of it.</summary>
public interface IDesktop
{
    /// <summary>Shows a message box and waits; gives the number of the pressed button, or -1 when it was closed otherwise.</summary>
    int Ask(string title, string text, IReadOnlyList<string> buttons);

    /// <summary>Opens an address in the player's browser or mail program.</summary>
    bool Open(Uri address);

    /// <summary>All ways to other computers lead through a phone network.</summary>
    bool IsOnMobileData => false;
}

/// <summary>Message boxes outside the game's window, and links.</summary>
public static class Desktop
{
    public static IDesktop Current { get; set; } = new SdlDesktop();

    public static int Ask(string title, string text, params string[] buttons) => Current.Ask(title, text, buttons is [] ? ["OK"] : buttons);

    /// <summary>Opens a web or mail address. Nothing else is opened, as some addresses come from outside.</summary>
    public static bool Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && uri.Scheme is "https" or "http" or "mailto") return Current.Open(uri);
        Log.Warning($"Not an address to open: \"{address}\".");
        return false;
    }
}
