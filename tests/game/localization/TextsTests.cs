/*
 * Checks how texts are looked up, how marks and Korean particles are filled in, which of two
 * language files is read, and how the language changes. Most tests call Start with a few rows and
 * compare what Translate returns. A test about the player's copy has to write it before the
 * manager is initialised again, since that is when the choice between the copy and the delivered
 * file is made. The outcome rests on static state that the fixture sets up.
 */
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class TextsTests : TextsFixture
{
    [Fact]
    public void Texts_are_found_by_id_and_by_name()
    {
        // "okay" stands twice to show that the first row wins, and "cancel" is there with empty
        // texts. "confirm" has no row at all, which gives a different message.
        Start(("okay", "Okay", "Gut"), ("NoSuchText", "lost", "weg"), ("homebase", "Home base", "Stützpunkt"),
            ("okay", "second", "zweiter"), ("cancel", "", ""));

        Assert.Equal("Okay", KrText.okay.Translate());
        Assert.Equal("Home base", KrTextManager.GetTranslation(KrLocationType.Homebase));
        Assert.Equal(KrText.Homebase, KrTextManager.GetTranslationId(KrLocationType.Homebase));
        // An unknown name comes back inside the message; the row called NoSuchText is not used in
        // its place.
        Assert.Equal("[LOCA]: 'nothing'", KrTextManager.GetTranslation("nothing"));
        Assert.Equal("[LOCAERROR]: Could not find id 'confirm'.", KrText.confirm.Translate());
        Assert.Equal("[LOCAERROR]: Empty Translation: cancel | en", KrText.cancel.Translate());
    }

    /// <summary>
    /// Braces and brackets can be mixed, even within one pair. Icon names ignore case, but the
    /// prefix "Machine" does not. EVO counts from zero, so {EVO.2} reads the row EVO3, while
    /// {EVO.7}, which has no row, stays as written. An unknown machine is shown by its bare name.
    /// </summary>
    [Theory]
    [InlineData("{B}Hello{/B}", "Hello")]
    [InlineData("[C_Y]A{/C} and {C_B}B[/C]", "<color=#FFCC00FF>A</color> and <color=#00B9EEFF>B</color>")]
    [InlineData(@"one\ntwo{NL}three", "one\ntwo\nthree")]
    [InlineData("{ICON.AButton} or {ICON.abutton}", "<sprite= name=\"xbox_btn_A\"/> or <sprite= name=\"xbox_btn_A\"/>")]
    [InlineData("{EVO.2} {EVO.7} {EVO.x}", "Harbour {EVO.7} {EVO.x}")]
    [InlineData("{Machine.KR_SUV} {Machine.Foo} {machine.KR_SUV}", "<color=#FFCC00FF>Car</color> Foo {machine.KR_SUV}")]
    [InlineData("{Location.mission}", "<color=#00B9EEFF>site</color>")]
    [InlineData("{Cargo.SAND} {0}", "<color=#009640FF>sand</color> {0}")]
    public void Marks_become_tags(string written, string shown)
    {
        Start(("okay", written, written), ("EVO3", "Harbour", ""), ("KR_SUV", "Car", ""), ("constructionSite", "site", ""),
            ("SAND", "sand", ""));
        Assert.Equal(shown, KrText.okay.Translate());
    }

    /// <summary>
    /// The particle depends on how the name ends: 흙 closes with a consonant and takes 을, 모래 ends in
    /// a vowel and takes 를. For (으)로 a final ㄹ counts like a vowel, hence 교실로. Tags and quotation
    /// marks after the name are passed over, and digits go by their Korean reading: 5 ends in a
    /// vowel, 0 in a consonant.
    /// </summary>
    [Theory]
    [InlineData("{0}을(를) 실으세요", "<color=#009640FF>흙</color>", "<color=#009640FF>흙</color>을 실으세요")]
    [InlineData("{0}을(를) 실으세요", "모래", "모래를 실으세요")]
    [InlineData("{0}(으)로 가세요", "현장", "현장으로 가세요")]
    [InlineData("{0}(으)로 가세요", "교실", "교실로 가세요")]
    [InlineData("‘{0}’이(가) 기다립니다", "Kobbin E05", "‘Kobbin E05’가 기다립니다")]
    [InlineData("{0}은(는) 비쌉니다", "TREVA Z20", "TREVA Z20은 비쌉니다")]
    public void Korean_particles_fit_what_is_filled_in(string written, string name, string shown)
    {
        Start(("okay", written, ""));
        Assert.Equal(shown, KrText.okay.Translate(name));
    }

    [Theory]
    [InlineData(-1, true)]
    [InlineData(1, true)]    // another version of the game, built later, has left it there
    [InlineData(null, true)]
    [InlineData(0, true)]    // its date is no date
    [InlineData(1, false, true)]
    public void The_players_copy_stays_only_when_it_corrects_the_delivered_one(int? days, bool isReplaced, bool isCorrection = false)
    {
        // The earlier start is the one difference between the two cases with days = 1. The newer
        // copy is kept when this delivered file had been read before the copy was changed, and
        // replaced otherwise.
        if (isCorrection) Start(("okay", "delivered", ""));
        Write(WorkingCopy, days switch { null => null, 0 => "yesterday", _ => Today.AddDays(days.Value).ToString("O") },
            ("okay", "mine", ""));
        Start(("okay", "delivered", ""));
        Assert.Equal(isReplaced ? "delivered" : "mine", KrText.okay.Translate());
    }

    [Fact]
    public void A_damaged_copy_is_replaced_and_a_damaged_file_leaves_the_texts_as_they_are()
    {
        // The fixture names the player's folder without creating it, so the test has to.
        Directory.CreateDirectory(Path.GetDirectoryName(WorkingCopy)!);
        File.WriteAllText(WorkingCopy, "no texts");
        Start(("okay", "Okay", "Gut"));
        Assert.Equal("Okay", KrText.okay.Translate());

        // Start has replaced the broken copy with a good one, which is now cut to two thirds of
        // its length.
        byte[] file = File.ReadAllBytes(WorkingCopy);
        File.WriteAllBytes(WorkingCopy, file[..(file.Length * 2 / 3)]);
        KrTextManager.LoadLanguageFromFile(new KrLanguage("de"), displayMessage: true);
        // English is still shown, so the failed load of German has not touched the texts in
        // memory.
        Assert.Equal("Okay", KrText.okay.Translate());
        Assert.Contains(Logged.Errors, error => error.Contains("Error while loading language"));
    }

    [Fact]
    public void No_flipped_bit_of_the_copy_reaches_the_player()
    {
        Start(("okay", "Okay", "Gut"), ("cancel", "Cancel", "Abbrechen"));
        byte[] whole = File.ReadAllBytes(WorkingCopy);
        // One bit is flipped in each byte from the ninth on. The bit moves along with the index:
        // byte 8 has bit 0 flipped, byte 13 has bit 5.
        for (int i = 8; i < whole.Length; i++)
        {
            // A fresh copy each time, so that exactly one bit differs from the good file.
            byte[] damaged = [.. whole];
            damaged[i] ^= (byte)(1 << i % 8);
            File.WriteAllBytes(WorkingCopy, damaged);
            // The delivered file is intact throughout, so the right texts can still be had
            // whatever the copy holds.
            KrTextManager.Init(force: true);
            Assert.Equal(("Okay", "Cancel"), (KrText.okay.Translate(), KrText.cancel.Translate()));
        }
    }

    /// <summary>As on a full disk, or in a folder that belongs to somebody else.</summary>
    [Fact]
    public void Without_room_for_a_copy_the_delivered_texts_are_read()
    {
        // A file at this path keeps the folder from being created, so no copy can be written.
        // Changing the language afterwards has to manage without a copy as well.
        File.WriteAllText(Folders.Persistent, "A file stands where the folder should be.");
        Start(("okay", "Okay", "Gut"));
        Assert.Equal("Okay", KrText.okay.Translate());
        KrTextManager.ChangeLanguage(new KrLanguage("de"));
        Assert.Equal("Gut", KrText.okay.Translate());
    }

    [Fact]
    public void Another_language_is_told_kept_and_writes_its_own_numbers()
    {
        Start(("okay", "Okay {0:0.0}", "Gut {0:0.0}"));
        List<string> told = [];
        KrEventManager.KrEventHandler<KrLanguageChangedArgs> note = args =>
            told.Add($"{args.oldLanguage.NativeName} > {args.newLanguage.NativeName}");
        // The event is static, so the handler is taken off again below and doesn't hear later
        // tests.
        KrEvents.LanguageChanged += note;

        KrTextManager.ChangeLanguage(new KrLanguage("de"));
        Assert.Equal("Gut 1,5", KrText.okay.Translate(1.5));
        // Neither choosing the current language again nor asking for one that the file lacks
        // raises the event, so a single change is told.
        KrTextManager.ChangeLanguage(KrTextManager.currentLanguage!);
        KrTextManager.ChangeLanguage(new KrLanguage("fr"));
        KrEvents.LanguageChanged -= note;

        Assert.Equal(["English > Deutsch"], told);
        Assert.Equal("de", KrTextManager.GetLanguage().Name);
        Assert.Contains(Logged.Errors, error => error.Contains("Could not find language: fr"));
    }

    [Theory]
    [InlineData("zh-Hans", "Okay")] // isn't in this file
    [InlineData("Klingon", "Okay")]
    [InlineData("de", "Gut")]
    public void The_stored_language_is_used(string stored, string shown)
    {
        KrPlayerPrefs.SetString("Language", stored);
        // The fixture has set English. Without this line the stored language would not be put to
        // the test.
        KrTextManager.currentLanguage = null;
        Start(("okay", "Okay", "Gut"));
        Assert.Equal(shown, KrText.okay.Translate());
    }
}
