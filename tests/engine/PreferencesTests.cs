using Kr.Engine;

namespace Engine.Tests;

public sealed class PreferencesTests : EngineTest
{
    private static string File => Path.Combine(Folders.Persistent, "preferences.json");

    public PreferencesTests()
    {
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
        Preferences.Set("changed", 0.1f);
        Preferences.Reload();
        Assert.Equal((3, "日本語 \"ja\"", 0.1f),
            (Preferences.GetInt("count"), Preferences.GetString("Language"), Preferences.GetFloat("changed")));
        Assert.True(float.IsNaN(Preferences.GetFloat("share")));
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
        for (int i = 0; i < 500 && !System.IO.File.Exists(File); i++)
        {
            Thread.Sleep(10);
            Frame();
        }
        Assert.Contains("\"count\": 3", System.IO.File.ReadAllText(File));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ \"Ints\": { \"count\": 3")]
    [InlineData("{ \"Ints\": null }")]
    [InlineData("{ \"Ints\": { \"count\": \"many\" } }")]
    public void A_damaged_file_is_set_aside_and_defaults_are_used(string content)
    {
        System.IO.File.WriteAllText(File, content);
        Assert.Equal(5, Preferences.GetInt("count", 5));
        Preferences.Set("count", 6);
        Preferences.Reload();
        Assert.Equal(6, Preferences.GetInt("count"));
        Assert.Equal(content, System.IO.File.ReadAllText(File + ".damaged"));
    }
}
