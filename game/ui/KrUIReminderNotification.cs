namespace Kr.UI;

/// <summary>Reminds the player of something worth doing, as long as it applies.</summary>
/// <param name="evaluate">Whether it applies now.</param>
/// <param name="execute">Shows the reminder.</param>
/// <param name="interval">Seconds between two checks.</param>
/// <param name="initialCheck">Also checked when a game starts.</param>
/// <param name="important">Still comes when the player wants no more reminders, and again when they want each only once.</param>
public sealed class KrUIReminderNotification(Func<bool> evaluate, Action execute, int interval, bool initialCheck, bool important)
{
    public Func<bool> Evaluate { get; } = evaluate;

    public Action Execute { get; } = execute;

    public int Interval { get; } = interval;

    public bool HasInitalCheck { get; } = initialCheck;

    public bool Important { get; } = important;
}
