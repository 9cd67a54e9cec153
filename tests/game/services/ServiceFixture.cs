using Kr;
using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

/// <summary>Gives a test its own services.ini, and notes the windows that a player would see.</summary>
public abstract class ServiceFixture : SaveFixture
{
    /// <summary>Real time passes at the other end, so a test waits a millisecond a frame.</summary>
    private const int MostFrames = 8_000;

    /// <summary>In development builds each save tells so.</summary>
    private const int SavedMessage = -666;

    protected ServiceFixture() => KrUIWindowController.Requested += OnWindow;

    /// <summary>Texts of messages and questions.</summary>
    protected List<KrUIWindowData> Windows { get; } = [];

    public override void Dispose()
    {
        KrUIWindowController.Requested -= OnWindow;
        ServiceSettings.Forget();
        base.Dispose();
    }

    protected static void Configure(params string[] lines)
    {
        ServiceSettings.Forget();
        File.WriteAllLines(ServiceSettings.FilePath, lines);
    }

    protected internal static void Await(Func<bool> isOver, int mostFrames = MostFrames)
    {
        for (int i = 0; i < mostFrames && !isOver(); i++)
        {
            Frames(1);
            Thread.Sleep(1);
        }
        Assert.True(isOver());
    }

    /// <summary>Runs a routine to its end.</summary>
    protected static void Run(System.Collections.IEnumerator steps)
    {
        Routine routine = ServiceRoutines.Start(steps);
        Await(() => routine.IsDone);
        Assert.False(routine.HasFailed);
    }

    private void OnWindow(KrUIWindowData data)
    {
        if (data.windowID != SavedMessage) Windows.Add(data);
    }
}
