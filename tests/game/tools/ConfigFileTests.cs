/*
 * Tests the sectioned settings file and the editor preferences kept in one. Each test works in a
 * temporary folder of its own, but the preferences are static, so Forget is called before they are
 * used and again on disposal.
 */
using Kr;
using Kr.Editor;

namespace Game.Tests;

public sealed class ConfigFileTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("config").FullName;

    /// <summary>
    /// The folder "new" does not exist at first, so saving has to create it.
    /// </summary>
    private string Place => Path.Combine(folder, "new", "prefs.ini");

    public void Dispose()
    {
        KrEditorPrefs.Forget();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void KeepsValuesInSections()
    {
        var file = new KrConfigFile(Place, create: true);
        file.AddSetting("Editor", "Path", "a=b ");
        file.AddSetting("Editor", "Bare");
        file.AddSetting("Other", "Key", "1");
        file.DeleteSection("OTHER");
        file.Save();

        // Names added in code are written in lower case, and just the first "=" divides key from
        // value. The trailing space is written but trimmed on reading, and a bare key comes back
        // as null.
        Assert.Equal("[editor]\r\npath=a=b \r\nbare\r\n\r\n", File.ReadAllText(Place));
        var read = new KrConfigFile(Place, create: false);
        Assert.True(read.GetSetting("EDITOR", "PATH", out string? path));
        Assert.Equal("a=b", path);
        Assert.True(read.GetSetting("editor", "bare", out string? none));
        Assert.Null(none);
        Assert.False(read.HasSetting("other", "key"));
    }

    [Fact]
    public void KeepsWhatWasWrittenByHandAndRefusesDoubles()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Place)!);
        File.WriteAllText(Place, "x=1\n[Editor]\nKey=Value\n");
        var file = new KrConfigFile(Place, create: false);
        Assert.False(file.HasSetting("ROOT", "x"));
        file.Save();
        // Keys above the first header are saved under [ROOT]. A header keeps its case while its
        // keys are lowered, and line ends become \r\n.
        Assert.Equal("[ROOT]\r\nx=1\r\n\r\n[Editor]\r\nkey=Value\r\n\r\n", File.ReadAllText(Place));

        File.WriteAllText(Place, "a=1\na=2\n");
        Assert.Throws<ArgumentException>(() => new KrConfigFile(Place, create: false));
    }

    [Fact]
    public void PreferencesKeepListsAndMarkedMembers()
    {
        KrEditorPrefs.Forget();
        KrEditorPrefs.FilePath = Place;
        Assert.True(KrEditorPrefs.Set("n", new List<int> { 3, 4, 5 }));
        Assert.Equal([3, 4, 5], (List<int>)KrEditorPrefs.Get("n", typeof(List<int>), null)!);
        Assert.True(KrEditorPrefs.DeleteList("n"));
        Assert.False(KrEditorPrefs.DeleteList("n"));
        Assert.False(KrEditorPrefs.Set("date", DateTime.Now));

        var tool = new Tool { Speed = 2.5f, Names = ["b"] };
        KrEditorPrefs.SaveAttributePreferences(tool);
        // Drops what is held in memory, so that the second tool has to be filled from the file.
        KrEditorPrefs.Forget();
        var again = new Tool();
        KrEditorPrefs.LoadAttributePreferences(again);
        Assert.Equal(2.5f, again.Speed);
        Assert.Equal(["b"], again.Names);

        // Values equal to their defaults are not kept: saving a fresh tool removes the keys stored
        // before, including the count that belongs to the list.
        KrEditorPrefs.SaveAttributePreferences(new Tool());
        Assert.False(KrEditorPrefs.HasKey("tool", "speed"));
        Assert.False(KrEditorPrefs.HasKey("names_count"));
    }

    private sealed class Tool
    {
        /// <summary>
        /// The last argument repeats the initial value. If the two differed, a new Tool would no
        /// longer count as holding its defaults.
        /// </summary>
        [KrEditorPreference("tool", "speed", 1.5f)] public float Speed = 1.5f;

        [KrEditorPreference("", "names", "a")] public List<string> Names { get; set; } = ["a"];
    }
}
