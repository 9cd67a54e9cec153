/*
 * Parses an empty command line, a crowded one and one that breaks off, and compares the flags, the
 * saved game and the list of unknown words.
 */
using Kr;

namespace Game.Tests;

public sealed class AppLaunchTests
{
    [Fact]
    public void Each_switch_sets_what_it_says_and_others_are_told()
    {
        LaunchOptions plain = LaunchOptions.Parse([]);
        // The misspelt switch must end among the unknown words and leave LoadsTestTrack off. So
        // must "yes", because --capture takes no value.
        LaunchOptions all = LaunchOptions.Parse(
            ["--console", "--tset-track", "--development", "--low-memory", "--capture", "yes", "--show-save", "my.krp"]);

        Assert.False(plain.IsDevelopmentBuild || plain.LoadsTestTrack || plain.IsConsole || plain.HasLowMemory || plain.WantsHelp);
        Assert.True(all.IsDevelopmentBuild && all.IsConsole && all.HasLowMemory && all.IsForRecordings);
        Assert.False(all.LoadsTestTrack);
        Assert.Equal(["--tset-track", "yes"], all.Unknown);
        Assert.Equal("my.krp", all.SavedGame);
        Assert.Equal(["--show-save"], LaunchOptions.Parse(["--show-save"]).Unknown); // of what?
    }
}
