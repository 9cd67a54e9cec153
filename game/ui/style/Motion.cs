namespace Kr.UI;

/// <summary>
/// Moves parts of the interface on unscaled time, since many screens pause the game. A motion whose host is switched off arrives at once;
/// one whose host is destroyed just ends.
/// </summary>
public static class Motion
{
    public const float Press = 0.08f, Focus = 0.12f, Menu = 0.18f, Page = 0.2f, Hud = 0.2f, Window = 0.25f, Value = 0.4f, Highlight = 0.6f,
        LoadingScreen = 0.75f;

    private static readonly List<Run> running = [];

    private sealed class Run(Component host, object? key, float seconds, Func<float, float> ease, Action<float> move, Action? arrived)
    {
        public readonly Component Host = host;
        public readonly object? Key = key;
        public readonly Action? Arrived = arrived;
        public bool IsOver;
        private float passed;

        public void Advance(float by)
        {
            passed += by;
            IsOver = passed >= seconds || !Host.IsActiveAndEnabled;
            move(IsOver ? 1 : ease(passed / seconds));
        }
    }

    static Motion() => GameLoop.FrameIsSet += Advance;

    /// <summary>
    /// Calls a method in each frame with the way covered, from above 0 to exactly 1. A new motion of the same host and key takes the
    /// place of the old one.
    /// </summary>
    public static void Start(Component host, float seconds, Func<float, float> ease, Action<float> move, Action? arrived = null,
        object? key = null)
    {
        if (key is not null) Stop(host, key);
        var run = new Run(host, key, seconds, ease, move, arrived);
        if (seconds <= 0 || !host.IsActiveAndEnabled)
        {
            run.Advance(seconds);
            arrived?.Invoke();
            return;
        }
        running.Add(run);
    }

    /// <summary>Ends a motion where it is now.</summary>
    public static void Stop(Component host, object? key = null)
    {
        foreach (Run run in running) if (ReferenceEquals(run.Host, host) && (key is null || Equals(run.Key, key))) run.IsOver = true;
    }

    private static void Advance()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            Run run = running[i];
            if (run.IsOver) continue;
            if (run.Host.IsDestroyed)
            {
                run.IsOver = true;
                continue;
            }
            run.Advance(Clock.UnscaledDelta);
            if (run.IsOver) run.Arrived?.Invoke();
        }
        if (count > 0) running.RemoveAll(static run => run.IsOver);
    }

    public static void Fade(CanvasGroup group, float to, float seconds, Func<float, float>? ease = null, Action? arrived = null)
    {
        float from = group.Alpha;
        Start(group, seconds, ease ?? Ease.Linear, t => group.Alpha = float.Lerp(from, to, t), arrived, "fade");
    }

    /// <summary>A page or tab comes in from the side that was chosen: -1 left, 1 right.</summary>
    public static void Turn(CanvasGroup group, int side)
    {
        Vector2 place = group.UiRect.AnchoredPosition;
        Start(group, Page, Ease.Out, t =>
        {
            group.Alpha = t;
            group.UiRect.AnchoredPosition = place + new Vector2(side * 24 * (1 - t), 0);
        }, key: "fade");
    }
}
