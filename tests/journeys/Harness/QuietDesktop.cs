using Kr.Engine;

namespace Journeys;

/// <summary>Answers message boxes with their first button, since nobody is there to press it.</summary>
internal sealed class QuietDesktop : IDesktop
{
    public int Ask(string title, string text, IReadOnlyList<string> buttons)
    {
        Log.Info($"Message box \"{title}\": {text} [{string.Join("] [", buttons)}]");
        return 0;
    }

    public bool Open(Uri address)
    {
        Log.Info($"Opened {address}");
        return true;
    }
}
