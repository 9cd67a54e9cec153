/*
 * Feeds the spreadsheet connector from two CSV files on disk and checks the language table that
 * comes out. Import writes both files, points the service settings at their folder and runs frames
 * until the update ends; the tests then read the static state of the connector and of
 * KrTextManager. That state outlives a test, so Dispose has to put it back.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;

namespace Game.Tests;

public sealed class TranslationTableTests : SaveFixture
{
    /// <summary>
    /// The second row tells the totals, 3 ids and 2 languages. "okay" stands twice, hence
    /// dublicateID, and the space in "ca ncel" is what gets logged.
    /// </summary>
    private const string Master = "id,number,section,description,,ids,languages\n,,,,,3,2\nokay,1,,\nca ncel,x,,\nokay,3,,\n";
    private const string All = "id,en,de\nokay,Fine,Gut\ncancel,\"Stop, now\",\n";

    private string Table => Path.Combine(Folders.Persistent, "table");

    public override void Dispose()
    {
        KrGoogleSpreadsheetConnector.CancelUpdate();
        ServiceSettings.Forget();
        KrTextManager.LoadLanguageFromFile(new KrLanguage("en"), displayMessage: false);
        base.Dispose();
    }

    [Fact]
    public void ATableBecomesALanguageFile()
    {
        Import(All, complete: true);
        Assert.False(KrGoogleSpreadsheetConnector.HasFailed);
        Assert.True(KrGoogleSpreadsheetConnector.dublicateID);
        Assert.Equal(9, KrGoogleSpreadsheetConnector.sumAllCells);
        Assert.Contains("ID contains spaces: 'ca ncel'. Please fix this!", Logged);
        Assert.Equal(["okay", "cancel"], KrTextManager.Entries.Keys);
        Assert.Equal(("Fine", "Gut"), (KrTextManager.Entries["okay"]["en"], KrTextManager.Entries["okay"]["de"]));

        Assert.True(KrTextManager.WriteLocaFile(usePersistentPath: true));
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrTextManager.LoadAllLanguages();
        Assert.Equal("Stop, now", KrTextManager.Entries["cancel"]["en"]);
        Assert.Equal("", KrTextManager.Entries["cancel"]["de"]);
    }

    [Fact]
    public void ALanguageThatTheTableLacksKeepsItsTexts()
    {
        Import(All, complete: true);
        Assert.True(KrTextManager.WriteLocaFile(usePersistentPath: true));
        KrAdministration.CurrentState = KrAdministration.State.Game;
        // With German gone from the table the total of languages drops to 1 too, so "Gut" can come
        // only from the file written before.
        Import("id,en\nokay,Splendid\n", complete: true, master: Master.Replace("3,2", "3,1"));
        KrTextManager.KeepOtherLanguages();
        Assert.Equal(("Splendid", "Gut"), (KrTextManager.Entries["okay"]["en"], KrTextManager.Entries["okay"]["de"]));
    }

    [Fact]
    public void ABrokenTableIsNotUsed()
    {
        // The count is no number, and the quote is left open until the end of the file.
        Import("id,en\n\"open", complete: true, master: Master.Replace("3,2", "three,2"));
        Assert.True(KrGoogleSpreadsheetConnector.HasFailed);
        Assert.False(KrGoogleSpreadsheetConnector.isUpdating);
    }

    private void Import(string all, bool complete, string master = Master)
    {
        Directory.CreateDirectory(Table);
        File.WriteAllText(Path.Combine(Table, "master.csv"), master);
        File.WriteAllText(Path.Combine(Table, "all.csv"), all);
        ServiceSettings.Forget();
        File.WriteAllText(ServiceSettings.FilePath, $"[translations]\nplace={Table}\n");
        KrGoogleSpreadsheetConnector.UpdateData(complete);
        // Gives up after 5000 rounds, so a hanging update leaves isUpdating true instead of
        // blocking the test run.
        for (int i = 0; i < 5000 && KrGoogleSpreadsheetConnector.isUpdating; i++)
        {
            Frames(1);
            Thread.Sleep(1);
        }
    }
}
