/*
 * Checks when reminders appear, by calling the manager's OnTick by hand and noting which callbacks
 * run at which tick. Game loop, settings and administration state are static, so the constructor
 * sets them up and Dispose puts them back for the next test.
 */
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.UI;
using static Kr.KrGameSettings;

namespace Game.Tests;

public sealed class ReminderTests : IDisposable
{
    private readonly List<string> shown = [];
    private readonly KrUINotificationManager reminders;

    public ReminderTests()
    {
        GameLoop.Reset();
        DataInstance = new();
        reminders = new SceneObject("reminders").Add<KrUINotificationManager>(static manager => manager.messageDelay = 3);
        // The manager gets its first frames before the state changes and the event is fired.
        for (int i = 0; i < 5; i++)
        {
            GameLoop.Frame(Clock.Step);
            GameLoop.EndFrame();
        }
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrEvents.LevelUp.Fire(this, new(1)); // the first tutorial is over
    }

    public void Dispose()
    {
        KrAdministration.CurrentState = KrAdministration.State.None;
        DataInstance = new();
        GameLoop.Reset();
    }

    /// <summary>
    /// The condition is true at every tick, so only interval, importance and the player's setting
    /// decide what is shown.
    /// </summary>
    private void Add(string name, int interval, bool important = false) =>
        reminders.AddReminder(new(static () => true, () => shown.Add(name), interval, initialCheck: false, important));

    /// <summary>What is shown at which tick.</summary>
    private string[] Play(int ticks)
    {
        var told = new List<string>();
        // Counts from 1 in each call, while the manager keeps its own count between calls.
        for (int tick = 1; tick <= ticks; tick++)
        {
            shown.Clear();
            reminders.OnTick();
            told.AddRange(shown.Select(name => $"{name} {tick}"));
        }
        return [.. told];
    }

    /// <summary>
    /// A delay of 3 leaves three silent ticks between two messages, hence 2, 6, 10 and 14. The
    /// reminders take turns, and at 14 only the important one may repeat under JustOnce. With Never
    /// set before they are added, even that one stays silent.
    /// </summary>
    [Theory]
    [InlineData(KrRepetitionSettings.Always, "points 2, idle 6, rate 10, points 14")]
    [InlineData(KrRepetitionSettings.JustOnce, "points 2, idle 6, rate 10, rate 14")]
    [InlineData(KrRepetitionSettings.Never, "")]
    public void One_reminder_at_a_time_as_often_as_the_player_wants(KrRepetitionSettings option, string expected)
    {
        ReminderNotificationShowings = option;
        Add("never due", 0);
        Add("points", 2);
        Add("idle", 2);
        Add("rate", 2, important: true);

        Assert.Equal(expected, string.Join(", ", Play(14)));
    }

    [Fact]
    public void Who_has_enough_of_them_gets_only_the_important_ones_from_then_on()
    {
        Add("idle", 2);
        Add("rate", 2, important: true);
        Assert.Equal(["idle 2"], Play(2));
        ReminderNotificationShowings = KrRepetitionSettings.Never;
        // Ticks 4 and 8 are the sixth and tenth overall, so the pause after "idle 2" still holds.
        Assert.Equal(["rate 4", "rate 8"], Play(8));
    }

    [Fact]
    public void One_that_takes_itself_off_the_list_does_not_hold_up_the_others()
    {
        // Declared before it is built because Leave captures it; Leave reads it only once a tick
        // asks for the condition.
        KrUIReminderNotification? gone = null;
        gone = new(Leave, () => shown.Add("gone"), 2, initialCheck: false, important: true);
        // Added ahead of "idle", so it leaves the list while the manager may still have "idle" to
        // check in the same tick.
        reminders.AddReminder(gone);
        Add("idle", 2);

        Assert.Equal(["idle 2"], Play(3));

        bool Leave()
        {
            reminders.RemoveReminder(gone!);
            return false;
        }
    }
}
