using Groundwork;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// A play through the real game or one small scene, written like instructions to a person. Time passes only where the script
/// lets it pass, in frames of 1/60 s, as fast as the machine can. Run one with ./journeys NAME, or try its scene yourself
/// with ./journeys --try NAME. An error in the log fails the journey.
/// </summary>
public abstract partial class Journey
{
    protected const float FrameLength = 1f / 60;

    private readonly List<string> allowedErrors = [];
    private readonly List<string> errors = [];

    /// <summary>The class's name; also begins the names of its pictures.</summary>
    public string Name => GetType().Name;

    /// <summary>Too long for ./test: runs only when it is asked for by name.</summary>
    public virtual bool IsLong => false;

    /// <summary>In pixels.</summary>
    public virtual (int Width, int Height) WindowSize => (1280, 720);

    protected GameWindow Window { get; private set; } = null!;

    /// <summary>Shows every frame at the speed of the game.</summary>
    internal bool IsWatched { get; set; }

    /// <summary>Builds what is played. Unless overridden: the real game, from its first scene.</summary>
    protected virtual void Begin() => Game.Begin();

    /// <summary>The script.</summary>
    protected abstract void Play();

    /// <summary>Plays the script; gives what went wrong, or null.</summary>
    internal string? Run(GameWindow window)
    {
        Window = window;
        Log.Received += Note;
        try
        {
            Begin();
            Play();
            return errors.Count == 0 ? null : string.Join('\n', errors);
        }
        catch (JourneyException e) { return Explain(e.Message); }
        catch (Exception e) { return Explain(e.ToString()); }
        finally { Log.Received -= Note; }
    }

    /// <summary>Plays the scene for a person.</summary>
    internal void Try(GameWindow window)
    {
        Window = window;
        Begin();
        window.Run();
    }

    /// <summary>Errors in the log that contain this text belong to the play.</summary>
    protected void AllowError(string text) => allowedErrors.Add(text);

    protected static void Check(bool holds, string what)
    {
        if (!holds) throw new JourneyException($"not so: {what}");
    }

    protected static void CheckNear(float expected, float actual, float tolerance, string what)
    {
        if (!(MathF.Abs(expected - actual) <= tolerance)) throw new JourneyException($"{what} is {actual}, not {expected} ± {tolerance}");
    }

    private string Explain(string reason)
    {
        try { Picture("failed"); }
        catch (Exception) { } // the reason matters more than its picture
        return string.Join('\n', [$"{reason} ({Clock.UnscaledNow:0.00} s into the play)", .. errors]);
    }

    private void Note(LogMessage message)
    {
        if (message.Kind is LogKind.Info or LogKind.Warning || allowedErrors.Exists(message.Text.Contains)) return;
        lock (errors) if (errors.Count < 10) errors.Add($"{message.Kind}: {message.Text}\n{message.Stack}");
    }
}

internal sealed class JourneyException(string message) : Exception(message);
