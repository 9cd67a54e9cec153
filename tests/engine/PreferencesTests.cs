/*
 * Checks that Preferences keeps values by key and kind in a JSON file and loses none of them when
 * that file is damaged, held by someone else or cannot be written. Set changes a value in memory,
 * and the file follows after a delay while frames run, or at once through Save or Reload. Reload
 * stands for a restart: the next access reads the file again. That is why the tests can put their
 * own text into the file after the constructor has run.
 */
using System.Text;
using Kr.Engine;

namespace Engine.Tests;

public sealed class PreferencesTests : EngineTest
{
    private static string File => Path.Combine(Folders.Persistent, "preferences.json");

    public PreferencesTests()
    {
        // Reload writes changes that are still waiting, so it has to come before the deletion. The
        // other way round, values of an earlier test could end up in the new file.
        Preferences.Reload();
        Directory.CreateDirectory(Folders.Persistent);
        System.IO.File.Delete(File);
    }

    [Fact]
    public void Values_of_every_kind_survive_a_restart_and_a_key_has_one_kind()
    {
        Preferences.Set("count", 3);
        Preferences.Set("share", float.NaN);
        Preferences.Set("Language", "日本語 \"ja\"");
        Preferences.Set("changed", "text");
        // The same key with another kind: the number replaces the text, so GetString finds nothing
        // under it further down.
        Preferences.Set("changed", 0.1f);
        Preferences.Reload();
        Assert.Equal((3, "日本語 \"ja\"", 0.1f),
            (Preferences.GetInt("count"), Preferences.GetString("Language"), Preferences.GetFloat("changed")));
        Assert.True(float.IsNaN(Preferences.GetFloat("share")));
        // Reading a key as the wrong kind gives the default, just as for a missing key.
        Assert.Equal(("", 7, 0), (Preferences.GetString("changed"), Preferences.GetInt("none", 7), Preferences.GetInt("Language")));
        Preferences.Delete("count");
        Preferences.Reload();
        Assert.False(Preferences.Has("count"));
        Assert.True(Preferences.Has("changed"));
    }

    [Fact]
    public void A_change_is_written_a_moment_later_without_being_asked()
    {
        Preferences.Set("count", 3);
        Frame();
        Assert.False(System.IO.File.Exists(File));
        // Waits at least 5 seconds in all (500 times 10 ms), but stops as soon as the file is
        // there. The delay runs in real time, hence the sleep, and the frames are what gets the
        // writing done.
        for (int i = 0; i < 500 && !System.IO.File.Exists(File); i++)
        {
            Thread.Sleep(10);
            Frame();
        }
        Assert.Contains("\"count\": 3", System.IO.File.ReadAllText(File));
    }

    /// <summary>
    /// Good entries survive next to bad ones: a file cut off in the middle still gives 3, and 1.5
    /// or 1e30 are passed over as they are no whole numbers that fit. The 9 sits deeper inside an
    /// unknown group and must not be taken for the real count.
    /// </summary>
    [Theory]
    [InlineData("", 5)]
    [InlineData("{ \"Ints\": null }", 5)]
    [InlineData("{ \"Ints\": { \"count\": \"many\" } }", 5)]
    [InlineData("{ \"Ints\": { \"count\": 3, \"cut o", 3)]
    [InlineData("{ \"Ints\": { \"odd\": 1.5, \"count\": 3, \"huge\": 1e30 }, \"Texts\": { \"odd\": null } }", 3)]
    [InlineData("{ \"Lists\": { \"odd\": [1, { \"count\": 9 }] }, \"Ints\": { \"count\": 3 } }", 3)]
    public void What_can_be_read_of_a_damaged_file_is_kept_and_the_file_set_aside(string content, int count)
    {
        System.IO.File.WriteAllText(File, content);
        Assert.Equal(count, Preferences.GetInt("count", 5));
        Preferences.Set("next", 6);
        Preferences.Reload();
        Assert.Equal((count, 6), (Preferences.GetInt("count", 5), Preferences.GetInt("next")));
        // The copy must hold the damaged text unchanged, even though a sound file has been written
        // since.
        Assert.Equal(content, System.IO.File.ReadAllText(File + ".damaged"));
    }

    [Fact]
    public void A_file_that_other_programs_have_saved_is_sound()
    {
        // The constructor does not delete this copy, and another test may have left one.
        System.IO.File.Delete(File + ".damaged");
        var withMark = new UTF8Encoding(encoderShouldEmitUTF8Identifier: true);
        // A byte order mark, trailing commas and a comment are all accepted and do not count as
        // damage.
        System.IO.File.WriteAllText(File, "{ \"Ints\": { \"count\": 3, }, } // edited", withMark);
        Assert.Equal(3, Preferences.GetInt("count"));
        Assert.False(System.IO.File.Exists(File + ".damaged"));
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(1.5)]
    public async Task A_file_that_is_held_at_the_start_loses_nothing(double seconds)
    {
        System.IO.File.WriteAllText(File, "{ \"Ints\": { \"count\": 3, \"changed\": 1 } }");
        // FileShare.None makes every other attempt to open the file fail until this stream is
        // disposed.
        var held = new FileStream(File, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        Task letGo = Task.Delay(TimeSpan.FromSeconds(seconds)).ContinueWith(_ => held.Dispose());
        // Set is called while the file may still be unreadable. The new 2 must win over the 1 in
        // the file, and count, which was never set here, must still come through.
        Preferences.Set("changed", 2);
        await letGo;
        Preferences.Reload();
        Assert.Equal((3, 2), (Preferences.GetInt("count"), Preferences.GetInt("changed")));
    }

    [Fact]
    public void A_write_that_fails_is_tried_again()
    {
        // Saving goes through a file of this name, so a directory in its place makes the write
        // fail.
        string blocked = File + ".new";
        Directory.CreateDirectory(blocked);
        Preferences.Set("count", 3);
        Preferences.Save();
        Assert.False(System.IO.File.Exists(File));
        Directory.Delete(blocked);
        // Nothing has been set since the failure: the change must still count as unsaved.
        Preferences.Save();
        Assert.Contains("\"count\": 3", System.IO.File.ReadAllText(File));
    }
}
