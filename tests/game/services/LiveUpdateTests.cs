/*
 * Checks when KrTextManager replaces its language file with one from a server. The test builds a
 * file for each situation, serves it through a FileServer and looks at a single text, which reads
 * Fine if the new file was taken and Okay if not. The words in the situation's name steer how the
 * file is made, so renaming a case changes what it tests.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;

namespace Game.Tests;

public sealed class LiveUpdateTests : TextsFixture
{
    [Theory]
    [InlineData("newer", "Fine")]
    [InlineData("newer, but its texts are older", "Okay")]
    [InlineData("newer, but broken", "Okay")]
    [InlineData("newer, but without some texts", "Okay")]
    [InlineData("newer, but short of German", "Okay")]
    [InlineData("older", "Okay")]
    public void Only_a_newer_whole_language_file_is_taken(string situation, string shown)
    {
        Start(("okay", "Okay", "Okay"), ("cancel", "Cancel", "Abbrechen"));
        string made = WorkingCopy + ".made";
        (string, string, string)[] rows = [("okay", "Fine", "Gut"), ("cancel", "Cancel", "Abbrechen")];
        // Both cases with "older" get texts from yesterday, but only the plain one is also older
        // by the server's date.
        Write(made, Today.AddDays(situation.Contains("older") ? -1 : 1).ToString("O"), situation.Contains("without") ? rows[..1] : rows,
            germanTexts: situation.Contains("short") ? 1 : 2);
        byte[] file = File.ReadAllBytes(made);
        // One flipped bit leaves the length as it was, so only a look at the content can reveal
        // the damage.
        if (situation.Contains("broken")) file[^20] ^= 1;
        using var server = new FileServer(file) { Modified = DateTime.UtcNow.AddHours(situation == "older" ? -1 : 1), CutsLeft = 1 };
        ServiceSettings.Forget();
        File.WriteAllLines(ServiceSettings.FilePath, ["[texts]", "url=" + new Uri(server.Address).GetLeftPart(UriPartial.Authority)]);

        KrTextManager.LiveUpdateLoca();
        // Ends either with the noted server date or with the message that nothing is outdated.
        ServiceFixture.Await(() =>
            KrPlayerPrefs.HasKey("locaServerDate") || Logged.Messages.Exists(static message => message.Text.Contains("not outdated")));

        Assert.Equal(shown, KrText.okay.Translate());
        Assert.False(File.Exists(WorkingCopy + "_new"));
        // The choice must hold after loading from disk again, not just in memory.
        KrTextManager.Init(force: true); // the next start
        Assert.Equal(shown, KrText.okay.Translate());
        ServiceSettings.Forget();
        GameLoop.Reset();
    }
}
