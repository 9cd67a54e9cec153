/*
 * Tries the cloud folder with one company's file spoiled and with the whole folder gone for a
 * while; a third test looks at how scores are shown. Spoil damages the first slot's file, in one
 * case with bytes from UnreadableCompany that Commit sends through the services.
 */
using System.Globalization;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Localization;
using Kr.Persistence;
using Question = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData;

namespace Game.Tests;

/// <summary>The folder is the player's own: anything may lie there, and at times it is away.</summary>
public sealed class CloudFolderTests : CloudFixture
{
    private const KrProfileSlot First = KrProfileSlot.Slot01, Second = KrProfileSlot.Slot02;

    private string CloudFile => Path.Combine(Cloud, "Slot01.savegame");

    /// <summary>Both companies were played further on the other computer.</summary>
    [Theory]
    [InlineData("locked by another program")]
    [InlineData("a link that leads nowhere")]
    [InlineData("3 GB of rubbish")]
    [InlineData("a profile that can't be read")]
    public void One_file_that_can_not_be_read_keeps_no_other_company_from_the_player(string what)
    {
        foreach (KrProfileSlot slot in (KrProfileSlot[])[First, Second]) Play(1, slot);
        Assert.True(Upload(First) && Upload(Second));
        Move(There);
        Synchronise();
        Asked!.actionAccept!();
        AwaitSync();
        foreach (KrProfileSlot slot in (KrProfileSlot[])[First, Second]) Play(7, slot);
        // The cloud now has " 1 7" for both slots, while the first computer still has " 1". Only
        // the first slot's file is spoiled next, so the second company must arrive there and the
        // first must stay as it was.
        Assert.True(Upload(First) && Upload(Second));
        using FileStream? held = Spoil(what);

        Move(Here);
        Synchronise();
        Assert.Equal((" 1", " 1 7"), (Look(First).Done, Look(Second).Done));
        Assert.NotNull(Asked); // the player learns that this one can't be compared
        DecideLater();
        Play(8, Second);
        Assert.True(Upload(Second));
    }

    /// <summary>
    /// The rubbish has 3L &lt;&lt; 30 = 3,221,225,472 bytes, more than one byte array can hold.
    /// </summary>
    private FileStream? Spoil(string what)
    {
        // The test holds this stream until it ends, so the file stays locked during the sync and
        // the last upload. The other cases have nothing to hold and give null.
        if (what.StartsWith("locked", StringComparison.Ordinal))
            return new FileStream(CloudFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        if (what.StartsWith("a link", StringComparison.Ordinal))
        {
            // The link can't be made while a file has its name. Its target doesn't exist, so the
            // folder lists an entry that can't be opened.
            File.Delete(CloudFile);
            File.CreateSymbolicLink(CloudFile, Path.Combine(Cloud, "nowhere"));
        }
        else if (what.StartsWith("3 GB", StringComparison.Ordinal))
            using (FileStream rubbish = File.Create(CloudFile)) rubbish.SetLength(3L << 30);
        else Commit(UnreadableCompany());
        return null;
    }

    /// <summary>Its checksums are right: a stranger has made it.</summary>
    private static byte[] UnreadableCompany()
    {
        using var file = new KrProfileFile();
        file.Create("");
        // Raw bytes take the place of a KrProfile: the file around them is written as usual, and
        // only reading the profile fails.
        file.ProfileData.Add(new byte[] { 255, 255, 255, 255 });
        using var written = new MemoryStream();
        file.Write(written);
        return written.ToArray();
    }

    private void Commit(byte[] company)
    {
        // Null means that no answer has come yet; an empty text means success.
        string? error = null;
        Services.OpenSavegame("Slot01", (_, game) =>
            Services.CommitSavegame(game, company, cover: null, setsAside: false, answer => error = answer));
        Await(() => error is not null);
        Assert.Equal("", error);
    }

    /// <summary>As when the game starts before the drive is there.</summary>
    [Fact]
    public void Whoever_was_signed_in_stays_so_when_the_folder_was_away_for_once()
    {
        KrGameServices.SignOut();
        SignIn();
        // Goes past KrGameServices, so LOGIN_KEY stays 1 and must survive the failed attempt, too.
        // Only the last sign-out, through KrGameServices, sets it to 0.
        Services.SignOut(); // as the program's end does
        Directory.Move(Cloud, Cloud + "-away");
        bool hasFailed = false;
        KrGameServices.Authenticate(failedCallback: () => hasFailed = true);
        Await(() => hasFailed);
        Directory.Move(Cloud + "-away", Cloud);
        Assert.Equal(1, KrPlayerPrefs.GetInt(KrGameServices.LOGIN_KEY));
        SignIn();
        KrGameServices.SignOut();
        Assert.Equal(0, KrPlayerPrefs.GetInt(KrGameServices.LOGIN_KEY));
    }

    [Fact]
    public void Scores_are_written_as_the_player_writes_numbers()
    {
        CultureInfo? before = KrTextManager.currentLanguage;
        KrTextManager.currentLanguage = new KrLanguage("de");
        KrProfileManager.SetActiveSlot(First);
        bool isPosted = false;
        Services.PostScore(KrGameServices.DefaultLeaderboardID, 12345, answer => isPosted = answer);
        Await(() => isPosted);
        Services.ShowLeaderboards();
        Await(() => Windows.OfType<Question>().Any());
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        KrTextManager.currentLanguage = before;
        // German groups thousands with a point, so 12345 becomes 12.345. The colon and space
        // before it rule out a longer number that ends the same.
        Assert.Contains(": 12.345", Windows.OfType<Question>().Last().text);
    }
}
