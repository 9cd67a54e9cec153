/*
 * Checks when KrRestOfWork.IsToBeShown says yes, judged from the progress it is given and the game
 * time that passes between calls. The game loop is shared state, so it is reset before and after
 * each test.
 */
using Kr.Engine;
using Kr.Mission;

namespace Game.Tests;

public sealed class RestOfWorkTests : IDisposable
{
    private readonly KrRestOfWork rest = new();

    public RestOfWorkTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void What_is_left_is_shown_from_two_thirds_on_or_when_the_work_stalls()
    {
        Assert.False(After(60, 0)); // nobody has begun
        Assert.False(After(20, 0.4f));
        Assert.False(After(20, 0.5f));
        Assert.True(After(31, 0.5f));
        Assert.True(After(1, 0.52f)); // he goes on, and still sees where
        Assert.True(After(1, 0.67f));
        Assert.True(After(1, 0.9f));
        Assert.False(After(60, 1));
    }

    [Fact]
    public void What_is_left_of_work_that_is_hard_to_see_is_shown_from_its_beginning()
    {
        var ripping = new KrRestOfWork(KrRestOfWork.BEGUN);
        Assert.False(ripping.IsToBeShown(0));
        Assert.True(ripping.IsToBeShown(0.2f));
        Assert.False(ripping.IsToBeShown(1));
    }

    /// <summary>
    /// Asks twice with the same progress, so the second answer includes the stall. The object
    /// remembers earlier calls, hence the order of the asserts matters.
    /// </summary>
    private bool After(float seconds, float progress)
    {
        rest.IsToBeShown(progress);
        GameLoop.Run(seconds, 0.25f);
        return rest.IsToBeShown(progress);
    }
}
