using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using Question = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData;

namespace Game.Tests;

public sealed class CloudSaveTests : CloudFixture
{
    private const KrProfileSlot First = KrProfileSlot.Slot01, Second = KrProfileSlot.Slot02, Third = KrProfileSlot.Slot03;

    private string CloudFile => Path.Combine(Cloud, "Slot01.savegame");

    /// <summary>Both computers have company 1. Then this one does 2, the other 7, or something happens to the file in the cloud.</summary>
    [Theory]
    [InlineData("", "", " 1")]
    [InlineData("", "7", " 1 7")]
    [InlineData("2", "", " 1 2")]
    [InlineData("2", "7", " 1 2", true)]
    [InlineData("only local", "7", " 1 1", true)]
    [InlineData("deleted", "", "")]
    [InlineData("deleted", "7", " 1 7")]
    [InlineData("2", "older copy", " 1 2")]
    [InlineData("2", "half a file", " 1 2", true)]
    [InlineData("2", "empty file", " 1 2", true)]
    [InlineData("only local", "half a file", " 1 1")]
    public void A_company_gives_way_only_to_one_that_has_gone_on_from_it(string here, string there, string done, bool isAsked = false)
    {
        Play(5, Second); // somebody has played here: nobody is asked whether to fetch anything
        Play(1);
        Assert.True(Upload());
        byte[] old = File.ReadAllBytes(CloudFile);
        Move(There);
        Play(5, Second);
        Synchronise();
        if (there == "7") Play(7);
        Assert.True(Upload());
        Move(Here);
        if (here == "deleted") Delete();
        else if (here == "only local") Play(1, usesCloud: false);
        else if (here == "2") Play(2);
        if (there == "older copy") Assert.True(Upload());
        if (there.Length > 1) File.WriteAllBytes(CloudFile, there == "older copy" ? old : there == "empty file" ? [] : old[..^500]);

        Synchronise();

        Assert.Equal(done, Look().Done);
        Assert.Equal(5, Look(Second).Money);
        Assert.Equal(isAsked, Asked is not null);
    }

    /// <summary>It is in memory already: saved from there, it would pass for one that has gone on from the other.</summary>
    [Fact]
    public void A_company_that_has_just_been_chosen_is_not_replaced_any_more()
    {
        Play(1);
        Assert.True(Upload());
        Move(There);
        Synchronise();
        Asked!.actionAccept!();
        AwaitSync();
        Play(7);
        Assert.True(Upload());
        Move(Here);
        int before = Told.Count;
        KrProfileManager.SetActiveSlot(First);
        KrGameServices.LoadCloudProfile(First);
        Await(() => Told.Count > before);
        KrProfileManager.SetInitialValues();
        Assert.Equal(" 1", Look().Done);
        Synchronise();
        Assert.Equal((" 1 7", null), (Look().Done, Asked));
    }

    /// <summary>A new computer, or one whose player signs in late: the company in the cloud has never been seen there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_new_company_replaces_an_unseen_one_only_when_the_player_says_so(bool takesOther)
    {
        Play(7, name: "Old");
        Assert.True(Upload());
        Move(There);
        Synchronise();
        Asked!.actionCancel!(); // no, don't fetch my games
        Play(1, name: "New");

        BeRefused();
        Assert.Equal([" 7"], DoneIn(Cloud));
        Answer(takesOther);

        Assert.Equal(takesOther ? " 7" : " 1", Look().Done);
        Assert.Equal([takesOther ? " 7" : " 1"], DoneIn(Cloud));
        Assert.Equal([takesOther ? " 1" : " 7"], SetAside);
        Assert.Single(SetAsideCompany.FindAll()).BringBack(Second);
        Assert.Equal(takesOther ? " 1" : " 7", Look(Second).Done);
        Move(Here);
        Synchronise();
        Assert.Equal(" 7", Look().Done);
        Assert.Equal(!takesOther, Asked is not null);
    }

    /// <summary>Escape, B, or its button: it is no answer.</summary>
    [Fact]
    public void Whoever_closes_the_question_has_chosen_nothing_and_is_asked_again()
    {
        Play(7);
        Assert.True(Upload());
        byte[] before = File.ReadAllBytes(CloudFile);
        Move(There);
        Play(1);
        for (int occasion = 0; occasion < 2; occasion++)
        {
            Synchronise();
            DecideLater();
            Frames(20);
            Assert.Equal(" 1", Look().Done);
            Assert.Equal(before, File.ReadAllBytes(CloudFile));
        }
        BeRefused();
    }

    [Fact]
    public void Both_companies_stay_where_there_is_a_free_place()
    {
        Play(7, name: "Old");
        Assert.True(Upload());
        Move(There);
        Play(5, Second);
        foreach (int money in (int[])[1, 2]) Play(money, name: "New");
        Synchronise();

        KeepBoth();

        string[] done = [" 7", " 5", " 1 2"];
        KrProfileSlot[] slots = [First, Second, Third];
        Assert.Equal(done, slots.Select(static slot => Look(slot).Done));
        Assert.Single(KrSerializableObjectManager.GetBackupInfos(Third));
        Assert.Empty(SetAside);
        Assert.True(Upload(Second));
        Move(Here);
        Synchronise();
        Assert.Equal(done, slots.Select(static slot => Look(slot).Done));
        Assert.Null(Asked);
    }

    /// <summary>Each time both have gone on without the other. Whoever has only what gave way goes on with what was chosen.</summary>
    [Fact]
    public void What_was_decided_on_one_computer_is_not_asked_on_the_other()
    {
        Play(1);
        Assert.True(Upload());
        Move(There);
        Play(5, Second);
        Synchronise();
        string[] computers = [Here, There, Here];
        for (int round = 0; round < computers.Length; round++)
        {
            string decides = computers[round], other = decides == Here ? There : Here;
            Move(other);
            Play(10 + round);
            Assert.True(Upload());
            string givenUp = Look().Done;
            Move(decides);
            Play(20 + round);
            BeRefused();
            Answer(takesOther: false);
            string chosen = Look().Done;
            Assert.EndsWith($" {20 + round}", chosen);
            Assert.Equal([chosen], DoneIn(Cloud));
            Assert.Contains(givenUp, SetAside);

            Move(other);
            Synchronise();
            Assert.Equal((chosen, null), (Look().Done, Asked));
            Assert.Single(Windows.OfType<KrUIMessageWindow.KrUIMessageWindowData>()); // tells why it looks different now
        }
    }

    /// <summary>It was chosen again: the one that it gave way to is no later state of it any more.</summary>
    [Fact]
    public void A_company_that_was_brought_back_is_not_replaced_without_a_question()
    {
        Play(1);
        Assert.True(Upload());
        Move(There);
        Play(5, Second);
        Synchronise();
        Play(7);
        Assert.True(Upload());
        Move(Here);
        Play(2);
        BeRefused();
        Answer(takesOther: false);
        byte[] chosen = File.ReadAllBytes(CloudFile);
        Delete();
        Assert.Single(SetAsideCompany.FindAll()).BringBack(First);
        File.WriteAllBytes(CloudFile, chosen); // another computer has kept it

        Synchronise();

        Assert.Equal(" 1 7", Look().Done);
        Assert.NotNull(Asked);
    }

    /// <summary>Other computers may play the cloud's company: it stays there.</summary>
    [Fact]
    public void A_company_that_is_kept_here_only_stays_and_the_question_does_not_come_back()
    {
        Play(7);
        Assert.True(Upload());
        Move(There);
        Play(1, usesCloud: false);
        Synchronise();
        Answer(takesOther: false);
        Synchronise();

        Assert.Equal((" 1", null), (Look().Done, Asked));
        Assert.Equal([" 7"], DoneIn(Cloud));
        Assert.Single(SetAsideCompany.FindAll()).BringBack(Second);
        Assert.Equal(" 7", Look(Second).Done);

        KrProfileManager.DeleteProfile(First);
        Synchronise();
        Assert.Equal(" 7", Look().Done);
        Assert.Equal([" 7"], DoneIn(Cloud));
    }

    /// <summary>Its cloud saves were turned off after it had been there.</summary>
    [Fact]
    public void A_company_that_is_kept_here_only_leaves_the_cloud_as_it_is_when_it_is_deleted()
    {
        Play(9, Second, usesCloud: false);
        Play(1);
        Assert.True(Upload());
        Play(2, usesCloud: false);
        KrProfileManager.DeleteProfile(First);
        Synchronise();
        Assert.Equal([" 1"], DoneIn(Cloud));
        Assert.Equal(" 1", Look().Done);
    }

    /// <summary>The cloud's company may arrive while the player still chooses what he brings back.</summary>
    [Fact]
    public void What_is_brought_back_replaces_no_company()
    {
        Play(7);
        SetAsideCompany.TakeFrom(First);
        KrProfileManager.LoadProfileData();
        Play(5);
        SetAsideCompany company = Assert.Single(SetAsideCompany.FindAll());
        Assert.Throws<IOException>(() => company.BringBack(First));
        Assert.Equal(" 5", Look().Done);
        company.BringBack(Second);
        Assert.Equal(" 7", Look(Second).Done);
    }

    /// <summary>As by a virus scanner. Nothing has happened then, and the player can try again.</summary>
    [Fact]
    public void A_company_whose_files_are_locked_is_neither_brought_back_by_half_nor_chosen_by_half()
    {
        Play(1);
        Assert.True(Upload());
        Move(There);
        Play(5, Second);
        Synchronise();
        Play(7);
        Assert.True(Upload());
        Move(Here);
        Play(2);
        BeRefused();
        using (Lock(KrProfileManager.GetActiveProfileDataPath(First))) Asked!.choices[0].Action!();
        Assert.Equal("synced False", Told[^1]);
        Synchronise();
        Assert.NotNull(Asked);
        DecideLater();

        SetAsideCompany.TakeFrom(First);
        KrProfileManager.LoadProfileData();
        SetAsideCompany company = SetAsideCompany.FindAll().Single(static company => company.Profile.PlayerMoney == 2);
        using (Lock(Path.Combine(company.Folder, company.ProfileFile))) Assert.Throws<IOException>(() => company.BringBack(First));
        Assert.Equal("", Look().Done);
        company.BringBack(First);
        Assert.Equal(" 1 2", Look().Done);

        static FileStream Lock(string file) => new(file, FileMode.Open, FileAccess.Read, FileShare.None);
    }

    /// <summary>As when the game was updated on one of two computers only.</summary>
    /// <param name="isHere">This one has an earlier state of the company.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_company_that_a_later_game_has_saved_waits_for_that_in_the_cloud(bool isHere)
    {
        TextsFixture.Lend(("startScreen_laterGameText", "Needs a newer game", ""));
        Play(5, Second);
        Play(1);
        byte[] later = OfLaterGame(CompanyPackage.Pack(First));
        string? error = null;
        Services.OpenSavegame("Slot01", (_, game) =>
            Services.CommitSavegame(game, later, cover: null, setsAside: false, answer => error = answer));
        Await(() => error is not null);
        byte[] inCloud = File.ReadAllBytes(CloudFile);
        if (!isHere)
        {
            Move(There);
            Play(5, Second);
        }

        Synchronise();
        Assert.Equal(isHere ? " 1" : "", Look().Done);
        Play(2);
        Assert.False(Upload());
        Await(() => Windows.Count == 2);
        AwaitSync();

        Assert.All(Windows, static window => Assert.Contains(KrText.startScreen_laterGameText.Translate(), ((Question)window).text));
        Assert.Null(Asked); // nothing can be done that would replace it
        Assert.Equal(inCloud, File.ReadAllBytes(CloudFile));
    }

    /// <summary>Its backups go with it, and the other's deletion takes none of them along.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_company_that_gave_way_outlives_the_other_and_comes_back_to_a_free_place(bool takesOther)
    {
        Play(7);
        Assert.True(Upload());
        Move(There);
        foreach (KrProfileSlot slot in (KrProfileSlot[])[Second, Third]) Play(5, slot);
        foreach (int money in (int[])[1, 2]) Play(money);
        Synchronise();
        Assert.Equal("", Asked!.textAccept); // there is no room for both
        Answer(takesOther);
        Delete();

        SetAsideCompany company = Assert.Single(SetAsideCompany.FindAll());
        company.BringBack(First);

        Assert.Equal(takesOther ? " 1 2" : " 7", Look().Done);
        Assert.Equal(takesOther ? 1 : 0, KrSerializableObjectManager.GetBackupInfos(First).Count);
        Assert.Empty(SetAsideCompany.FindAll());
        Assert.True(Upload());
        Synchronise();
        Assert.Equal(takesOther ? " 1 2" : " 7", Look().Done);
    }

    /// <summary>Only the heads of companies are in memory there, but by this the player and the cloud tell two states apart.</summary>
    [Fact]
    public void Playing_time_is_known_in_the_start_menu()
    {
        Play(1, seconds: 3600);
        Assert.True(Upload());
        Assert.Equal(60, FetchLabel().PlayedTime.TotalMinutes, tolerance: 1);
    }

    /// <summary>A slow cloud takes a save only when the player has long gone on.</summary>
    [Fact]
    public void A_company_in_the_cloud_is_labelled_as_it_was_saved()
    {
        Play(1234, seconds: 3600);
        KrProfileManager.SetActiveSlot(First);
        KrGameServices.SaveCloudProfile(First);
        Profile.AdjustPlayerMoney(5678 - Profile.PlayerMoney);
        Profile.Data.PlayerStats.overallTime += 3600;
        Await(() => Told.Contains("saving False False"));
        CloudSavegame label = FetchLabel();
        Assert.Equal(60, label.PlayedTime.TotalMinutes, tolerance: 1);
        Assert.EndsWith(MoneyText.Plain(1234), label.Description);
    }

    private CloudSavegame FetchLabel()
    {
        IReadOnlyList<CloudSavegame>? games = null;
        Services.FetchSavegames((_, found) => games = found);
        Await(() => games is not null);
        return Assert.Single(games!);
    }

    /// <summary>Afterwards he could only be told that his company stays on this computer.</summary>
    [Theory]
    [InlineData("nothing", true)]
    [InlineData("another company", false)]
    [InlineData("another company, and the player decides later", true)]
    [InlineData("an earlier state", true)]
    [InlineData("a later state", false)]
    [InlineData("another company, but this one is kept here only", true)]
    public void A_player_learns_of_a_company_in_the_cloud_before_he_starts(string inCloud, bool starts)
    {
        if (inCloud.Contains("state")) Play(1);
        else Play(7);
        if (inCloud != "nothing") Assert.True(Upload());
        if (inCloud == "a later state")
        {
            byte[] before = CompanyPackage.Pack(First);
            Play(2);
            Assert.True(Upload());
            Assert.True(KrSerializableObjectManager.CreateProfileFromBytes(before, First));
        }
        else if (inCloud == "an earlier state") Play(2);
        else
        {
            Move(There);
            Play(5, Second);
            Play(1, usesCloud: !inCloud.Contains("here only"));
        }
        if (inCloud.Contains("later") && starts)
        {
            Synchronise();
            DecideLater();
        }

        string? answer = null;
        KrProfileManager.SetActiveSlot(First);
        KrGameServices.LookBeforeStart(() => answer = "starts", (_, free) => answer = $"{free} is free");
        Await(() => answer is not null);

        Assert.Equal(starts ? "starts" : inCloud == "another company" ? "Slot03 is free" : "Slot02 is free", answer);
    }

    /// <summary>The places of all backups are blocked, as by a program that holds the files.</summary>
    [Fact]
    public void The_company_that_the_player_keeps_stays_without_room_for_a_backup()
    {
        Play(7);
        Assert.True(Upload());
        Move(There);
        Play(1);
        for (int number = 0; number <= KrSerializableObjectManager.MAX_BACKUPS; number++)
            Directory.CreateDirectory(Path.Combine(KrProfileManager.GetBackupProfilePath(First), $"Data01.krp.bak{number}"));
        Synchronise();
        Answer(takesOther: false);
        Assert.Equal(" 1", Look().Done);
        Assert.Equal([" 7"], SetAside);
    }

    /// <summary>A folder in the place of the new file stands for a disk that is full.</summary>
    [Fact]
    public void What_gives_way_stays_in_the_cloud_until_the_other_has_arrived()
    {
        Play(7);
        Assert.True(Upload());
        Move(There);
        Play(1);
        Synchronise();
        DirectoryInfo full = Directory.CreateDirectory(CloudFile + ".arrived");
        Answer(takesOther: false);
        Assert.Equal([" 7"], DoneIn(Cloud));
        full.Delete();
        Assert.True(Upload());
        Assert.Equal([" 1"], DoneIn(Cloud));
        Assert.Equal([" 7"], SetAside);
    }

    /// <summary>A program that synchronises folders keeps both files when two computers have written one.</summary>
    [Fact]
    public void Where_the_cloud_holds_two_games_the_player_chooses_and_one_is_left()
    {
        Play(1);
        Assert.True(Upload());
        Move(There);
        Play(5, Second);
        Synchronise();
        Play(7);
        Assert.True(Upload());
        File.Move(CloudFile, Path.Combine(Cloud, "Slot01 (conflict).savegame"));
        File.WriteAllText(Path.Combine(Cloud, "Notes.savegame"), "of somebody else");
        Move(Here);
        Play(2);

        BeRefused();
        Answer(takesOther: true);

        Assert.Equal(" 1 7", Look().Done);
        Assert.Equal([" 1 2"], SetAside);
        Play(8);
        Assert.True(Upload());
        Assert.Equal([" 1 7 8"], DoneIn(Cloud));
    }

    /// <summary>Its save arrives after this computer has looked at what is there, and before it writes.</summary>
    [Fact]
    public void A_save_of_another_computer_is_not_replaced_unseen()
    {
        Play(1);
        Assert.True(Upload());
        Move(There);
        Synchronise();
        Asked!.actionAccept!();
        AwaitSync();
        Play(7);
        Assert.True(Upload());
        byte[] other = File.ReadAllBytes(CloudFile);
        File.Delete(CloudFile);
        Move(Here);
        Play(2);
        Services.Fails = operation =>
        {
            if (operation == nameof(Services.CommitSavegame)) File.WriteAllBytes(CloudFile, other);
            return false;
        };

        BeRefused();

        Assert.Equal([" 1 7"], DoneIn(Cloud));
        Assert.Equal(" 1 2", Look().Done);
    }

    /// <summary>Else the state that the player has left would come back with the next sync.</summary>
    [Fact]
    public void A_company_that_went_back_to_a_backup_goes_on_from_there_on_all_computers()
    {
        foreach (int money in (int[])[1, 2, 3]) Play(money);
        Assert.True(Upload());
        Move(There);
        Play(5, Second);
        Synchronise();
        Move(Here);
        Assert.True(KrSerializableObjectManager.RestoreBackup(First, KrSerializableObjectManager.GetBackupInfos(First)[0]));
        KrProfileManager.SetInitialValues();

        Synchronise();
        Assert.Equal((" 1", null), (Look().Done, Asked));
        Assert.True(Upload());
        Move(There);
        Synchronise();
        Assert.Equal((" 1", null), (Look().Done, Asked));
    }

    /// <summary>It has no history, or an earlier version on the other computer has not kept that. Both go on with it.</summary>
    [Theory]
    [InlineData("saved")]
    [InlineData("fetched")]
    public void A_company_of_an_earlier_version_is_known_by_its_content(string how)
    {
        Play(1);
        if (how == "saved") File.Delete(KrProfileManager.GetProfilePath(First) + CompanyHistory.FileName);
        Assert.True(Upload());
        Move(There);
        Play(5, Second);
        Synchronise();
        if (how == "fetched") File.Delete(KrProfileManager.GetProfilePath(First) + CompanyHistory.FileName);
        Synchronise();
        Play(7);
        Assert.True(Upload());
        Move(Here);
        Synchronise();
        Assert.Equal((" 1 7", null), (Look().Done, Asked));
    }

    [Fact]
    public void One_operation_at_a_time_and_each_failure_leaves_the_services_ready()
    {
        Play(1);
        Services.Fails = static operation => operation == nameof(Services.CommitSavegame);
        KrGameServices.SaveCloudProfile(First);
        KrGameServices.SaveCloudProfile(First);
        Await(() => Told.Count > 3); // the second begins when the first is over
        Assert.Equal(["saving True False", "saving False True", "saving True False", "saving False True"], Told);

        Services.Fails = static _ => false;
        string company = KrProfileManager.GetActiveProfileDataPath(First);
        using (new FileStream(company, FileMode.Open, FileAccess.Read, FileShare.None)) Assert.False(Upload());
        Assert.False(Upload(KrProfileSlot.Slot03)); // there is no company in it

        Assert.True(Upload());
        Services.Fails = static operation => operation == nameof(Services.ReadSavegame);
        Synchronise();
        Assert.Equal("synced False", Told[^1]);

        Services.Fails = static _ => false;
        Delete();
        Assert.Equal("synced True", Told[^1]);
        Assert.Equal([" 1"], SetAside);
        Assert.Empty(DoneIn(Cloud));
    }

    /// <summary>The first is still on its way when the player saves again and leaves.</summary>
    [Fact]
    public void The_last_save_reaches_a_slow_cloud()
    {
        bool isWriting = false;
        Services.Fails = operation =>
        {
            isWriting |= operation == nameof(Services.CommitSavegame);
            return false;
        };
        Play(1);
        KrGameServices.SaveCloudProfile(First);
        while (!isWriting) Frames(1);
        Play(2);
        KrGameServices.SaveCloudProfile(First);
        KrGameServices.Finish();
        Assert.Equal([" 1 2"], DoneIn(Cloud));
    }

    /// <summary>Whoever changes between companies faster than a slow cloud takes them.</summary>
    [Fact]
    public void All_companies_that_wait_for_the_cloud_get_there()
    {
        KrProfileSlot[] slots = [First, Second, KrProfileSlot.Slot03];
        foreach (KrProfileSlot slot in slots) Play(1, slot);
        foreach (KrProfileSlot slot in slots) KrGameServices.SaveCloudProfile(slot);
        KrGameServices.Finish();
        Assert.Equal(slots.Length, Directory.GetFiles(Cloud).Length);
    }

    /// <summary>As on a network drive whose server is gone.</summary>
    [Fact]
    public void Nobody_waits_for_a_folder_that_does_not_answer()
    {
        Services.Delay = TimeSpan.FromSeconds(20);
        string? fault = null;
        Services.ReadSavegame(new CloudSavegame("Slot01"), (error, _) => fault = error);
        Services.Finish(TimeSpan.FromMilliseconds(50));
        Assert.Contains("does not answer", fault);
    }

    /// <summary>It may only be slow: the game gives it up after a while, but doesn't wait for ever.</summary>
    [Fact]
    public void Whoever_signs_in_to_a_folder_that_does_not_answer_is_told_and_may_try_again()
    {
        KrGameServices.SignOut();
        TimeSpan patience = Services.Patience;
        Services.Delay = TimeSpan.FromSeconds(20);
        Assert.True(Services.IsReachable);

        Services.Patience = TimeSpan.FromMilliseconds(50);
        int failures = 0;
        for (int attempt = 1; attempt <= 2; attempt++)
        {
            KrGameServices.Authenticate(failedCallback: () => failures++);
            Await(() => failures == attempt);
        }
        Assert.False(Services.IsReachable);

        Services.Patience = patience;
        Services.Delay = TimeSpan.Zero;
        SignIn();
        Assert.True(Services.IsReachable);
    }

    [Fact]
    public void A_player_is_told_when_a_save_has_not_reached_the_cloud()
    {
        Play(1);
        Directory.Move(Cloud, Cloud + "-away");
        Assert.False(Upload());
        Directory.Move(Cloud + "-away", Cloud);
        Await(() => Windows.Count > 0);
    }

    /// <summary>In the place of a drive that is away, no other computer would see what the game writes there.</summary>
    [Fact]
    public void A_missing_folder_is_never_made_anew()
    {
        Play(1);
        Directory.Delete(Cloud);
        bool? isKept = null;
        Services.ReportProgress("first", 60, answer => isKept = answer);
        Await(() => isKept is not null);
        Assert.False(isKept);
        Assert.False(Upload());
        Assert.False(Directory.Exists(Cloud));
        Directory.CreateDirectory(Cloud); // for the fixture, which deletes it
    }

    /// <summary>Its last save is still on its way when the player deletes it.</summary>
    [Fact]
    public void What_was_deleted_during_its_upload_does_not_come_back()
    {
        using var mayArrive = new ManualResetEventSlim();
        bool isOnItsWay = false;
        Services.Fails = operation =>
        {
            if (operation != nameof(Services.CommitSavegame)) return false;
            isOnItsWay = true;
            mayArrive.Wait();
            return false;
        };
        Play(5, Second);
        Play(1);
        KrGameServices.SaveCloudProfile(First);
        Await(() => isOnItsWay);
        KrProfileManager.DeleteProfile(First);
        KrGameServices.DeleteCloudProfile(First);
        mayArrive.Set();
        Await(() => Told.Contains("saving False False"));
        Assert.Equal([" 1"], DoneIn(Cloud));

        Synchronise();
        Assert.Equal("", Look().Done);
        Assert.Equal([" 1"], SetAside);
    }

    [Fact]
    public void What_was_deleted_while_the_cloud_was_out_of_reach_stays_deleted()
    {
        Play(5, Second);
        Play(1);
        Assert.True(Upload());
        Services.Fails = static _ => true;
        Delete();
        Assert.Equal([" 1"], DoneIn(Cloud));

        Services.Fails = static _ => false;
        Synchronise();
        Assert.Equal("", Look().Done);
        Assert.Empty(DoneIn(Cloud));
        Assert.Equal([" 1"], SetAside);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"first\": 40, \"sec")]
    [InlineData("{\"first\": \"many\"}")]
    [InlineData("\0\0\0\0")]
    public void A_damaged_list_of_achievements_is_set_aside_and_begins_anew(string damaged)
    {
        string list = Path.Combine(Cloud, "achievements.json");
        File.WriteAllText(list, damaged);
        bool? isKept = null;

        Services.ReportProgress("first", 60, answer => isKept = answer);
        Await(() => isKept is not null);

        Assert.True(isKept);
        Assert.Contains("60", File.ReadAllText(list));
        Assert.Equal(damaged, File.ReadAllText(list + ".damaged"));
    }
}
