using Groundwork;
using Kr;
using Kr.Content;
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

    private List<string> allowedErrors = [];
    private List<string> errors = [];

    /// <summary>The class's name and the case that is played.</summary>
    public string Name => Case.Length == 0 ? GetType().Name : $"{GetType().Name}/{Case}";

    /// <summary>
    /// The names of the machines, missions or whatever this journey is played for, each in a run of its own. Without any it is played once.
    /// </summary>
    public virtual IEnumerable<string> Cases => [];

    /// <summary>The one of <see cref="Cases"/> that is played now.</summary>
    public string Case { get; internal set; } = "";

    /// <summary>Too long for ./test: runs only when it is asked for by name. May depend on <see cref="Case"/>.</summary>
    public virtual bool IsLong => false;

    /// <summary>Takes a minute or two, so that the others had better be played meanwhile.</summary>
    public virtual bool BeginsFirst => false;

    /// <summary>False for a journey that takes no pictures: it plays without a window and a GPU.</summary>
    protected virtual bool IsSeen => true;

    /// <summary>In pixels.</summary>
    public virtual (int Width, int Height) WindowSize => (1280, 720);

    /// <summary>Companies are played in the open world. The others have the test track, which loads in a moment.</summary>
    protected virtual bool IsInOpenWorld => false;

    /// <summary>Builds what is played. Unless overridden: the real game, from its first scene.</summary>
    protected virtual void Begin() => Game.Begin();

    /// <summary>The script.</summary>
    protected abstract void Play();

    /// <summary>Plays the script; gives what went wrong, or null.</summary>
    internal string? Run(bool isWatched)
    {
        IsWatched = isWatched;
        CanvasPictures.SetScreen(Size.Width, Size.Height);
        PictureSettings.Apply(PictureLevel.Draft);
        Log.Received += Note;
        try
        {
            if (IsSeen || isWatched) OpenWindow();
            AllScenes.PlaysOnTestTrack = !IsInOpenWorld;
            if (Harness.Language is { } language) KrPlayerPrefs.SetString("Language", language);
            Begin();
            Play();
            return errors.Count == 0 ? null : string.Join('\n', errors);
        }
        catch (JourneyException e) { return Explain(e.Message); }
        catch (Exception e) when (e is not StartException) { return Explain(e.ToString()); }
        finally
        {
            Log.Received -= Note;
            App.ShutDown();
            window?.Dispose();
        }
    }

    /// <summary>Plays the scene for a person.</summary>
    internal void Try(GameWindow opened)
    {
        window = opened;
        AllScenes.PlaysOnTestTrack = !IsInOpenWorld;
        Begin();
        opened.Run();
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
