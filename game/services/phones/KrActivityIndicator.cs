namespace Kr;

/// <summary>The phone's own sign that something is being done.</summary>
public static class KrActivityIndicator
{
    private static bool started;

    public static void StartActivityIndicator() => Show(true);

    public static void StopActivityIndicator() => Show(false);

    private static void Show(bool isShown)
    {
        if (started == isShown) return;
        started = isShown;
        NativeBridge.Phone.ShowSpinner(isShown);
    }
}
