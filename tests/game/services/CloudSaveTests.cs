using System.IO.Compression;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

/// <summary>Two copies of the game share companies through a folder.</summary>
public sealed class CloudSaveTests : ServiceFixture
{
    private const string Ground = "gr_0_0.td";

    private readonly IKrGameServicesPlatform platformBefore = KrGameServices.Platform;
    private readonly string cloud = Directory.CreateTempSubdirectory("cloud").FullName;
    private readonly string there = Directory.CreateTempSubdirectory("there").FullName;
    private readonly string here;
    private readonly FolderGameServices services;
    private readonly List<string> told = [];

    public CloudSaveTests()
    {
        here = Folders.Persistent; // the fixture has just made it
        KrGameServices.Platform = services = new FolderGameServices(cloud);
        KrEvents.CloudSaveInProgress += OnSaving;
        KrEvents.CloudSyncFinished += OnSynced;
        SignIn();
    }

    public override void Dispose()
    {
        services.Finish(TimeSpan.FromSeconds(5));
        KrEvents.CloudSaveInProgress -= OnSaving;
        KrEvents.CloudSyncFinished -= OnSynced;
        KrGameServices.Platform = platformBefore;
        Folders.Persistent = here;
        Directory.Delete(cloud, true);
        Directory.Delete(there, true);
        base.Dispose();
    }

    [Theory]
    [InlineData("new slot", 7)]
    [InlineData("older in the cloud", 3)]
    [InlineData("older in the cloud, seen from another zone", 3)]
    [InlineData("the same", 7)]
    [InlineData("newer in the cloud", 7)]
    [InlineData("damaged", 3)]
    [InlineData("empty", 3)]
    [InlineData("only local, kept", 3)]
    [InlineData("only local, replaced", 7)]
    public void The_newer_whole_company_stays(string situation, int money)
    {
        Save(KrProfileSlot.Slot02, 2); // somebody has played here: nobody is asked whether to fetch anything
        bool isOlder = situation.StartsWith("older"), isLocalOnly = situation.StartsWith("only local");
        if (situation is not ("new slot" or "the same") && !isOlder) Save(KrProfileSlot.Slot01, 3, usesCloud: !isLocalOnly);
        Move(there);
        Save(KrProfileSlot.Slot01, 7);
        Upload(KrProfileSlot.Slot01);
        if (situation == "the same") CopySlot(there, here);
        Move(here);
        if (isOlder) Save(KrProfileSlot.Slot01, 3);
        string file = Path.Combine(cloud, "Slot01.savegame");
        if (situation == "damaged") File.WriteAllBytes(file, File.ReadAllBytes(file)[..^500]);
        if (situation == "empty") File.WriteAllBytes(file, []);

        if (situation.EndsWith("another zone")) InZone("Asia/Tokyo", Synchronise);
        else Synchronise();
        if (isLocalOnly) Answer(accept: situation.EndsWith("replaced"));

        Assert.Equal("synced True", told[^1]);
        Assert.Equal(money, Reload().PlayerMoney);
        Assert.Equal(money, ReadGround());
        Assert.Equal(2, Reload(KrProfileSlot.Slot02).PlayerMoney);
    }

    [Fact]
    public void Of_two_that_were_saved_apart_the_one_played_longer_is_taken()
    {
        Save(KrProfileSlot.Slot02, 2);
        Move(there);
        Save(KrProfileSlot.Slot01, 1, seconds: 100);
        Upload(KrProfileSlot.Slot01);
        File.Move(Path.Combine(cloud, "Slot01.savegame"), Path.Combine(cloud, "Slot01 (conflict).savegame"));
        File.WriteAllText(Path.Combine(cloud, "Notes.savegame"), "of somebody else");
        Save(KrProfileSlot.Slot01, 9, seconds: -50);
        Upload(KrProfileSlot.Slot03); // there is no company in it
        Assert.Equal("saving False True", told[^1]);
        Move(here);

        Synchronise();

        Assert.Equal(1, Reload().PlayerMoney);
    }

    [Fact]
    public void One_operation_at_a_time_and_each_failure_leaves_the_services_ready()
    {
        Save(KrProfileSlot.Slot01, 1);
        services.Fails = static operation => operation == nameof(services.CommitSavegame);
        KrGameServices.SaveCloudProfile(KrProfileSlot.Slot01);
        KrGameServices.SaveCloudProfile(KrProfileSlot.Slot01);
        Await(() => told.Count > 3); // the second begins when the first is over
        Assert.Equal(["saving True False", "saving False True", "saving True False", "saving False True"], told);

        services.Fails = static _ => false;
        string company = KrProfileManager.GetActiveProfileDataPath(KrProfileSlot.Slot01);
        using (new FileStream(company, FileMode.Open, FileAccess.Read, FileShare.None)) Upload(KrProfileSlot.Slot01);
        Assert.Equal("saving False True", told[^1]);

        services.Fails = static operation => operation == nameof(services.ReadSavegame);
        Upload(KrProfileSlot.Slot01);
        Synchronise();
        Assert.Equal("synced False", told[^1]);

        services.Fails = static _ => false;
        KrGameServices.DeleteCloudProfile(KrProfileSlot.Slot01);
        Await(() => told[^1] == "synced True");
        Assert.Empty(Directory.GetFiles(cloud));
    }

    /// <summary>The file tells the time of the computer's clock, which is put right, or shows another zone.</summary>
    [Theory]
    [InlineData("Asia/Tokyo")]
    [InlineData("America/Los_Angeles")]
    public void Who_travels_keeps_the_newer_company(string zone)
    {
        Save(KrProfileSlot.Slot01, 1);
        Upload(KrProfileSlot.Slot01);
        Save(KrProfileSlot.Slot01, 2);
        InZone(zone, () =>
        {
            Synchronise();
            Assert.Equal(2, Reload().PlayerMoney);
            KrProfileManager.SetInitialValues();
            Upload(KrProfileSlot.Slot01);
        });

        Move(there);
        Save(KrProfileSlot.Slot02, 5); // somebody has played there: nobody is asked whether to fetch anything
        Synchronise();
        Assert.Equal(2, Reload().PlayerMoney);
        InZone(zone, () => Save(KrProfileSlot.Slot01, 3));
        Upload(KrProfileSlot.Slot01);
        Move(here);
        Synchronise();
        Assert.Equal(3, Reload().PlayerMoney);
    }

    [Theory]
    [InlineData(true, 7, 3)]
    [InlineData(false, 3, 7)]
    public void Where_both_have_gone_on_the_player_chooses_and_the_other_becomes_a_backup(bool takesOther, int money, int kept)
    {
        GoOnApart();

        Upload(KrProfileSlot.Slot01); // would replace what nobody here has seen
        Assert.Equal("saving False True", told[^1]);
        Synchronise();
        Await(() => Windows.OfType<KrUIConfirmWindow.KrUIConfirmWindowData>().Any(static question => question.actionCancel is not null));
        KrUIConfirmWindow.KrUIConfirmWindowData question = Windows.OfType<KrUIConfirmWindow.KrUIConfirmWindowData>().Last();
        Assert.Equal(3, Reload().PlayerMoney);
        KrProfileManager.SetInitialValues();
        (takesOther ? question.actionAccept : question.actionCancel)!();

        Assert.Equal((money, money), (Reload().PlayerMoney, ReadGround()));
        KrProfileManager.SetInitialValues();
        Upload(KrProfileSlot.Slot01);
        Assert.Equal("saving False False", told[^1]);
        Synchronise();
        Assert.Equal(money, Reload().PlayerMoney);
        List<KrSerializableObjectManager.BackupWrapper> backups = KrSerializableObjectManager.GetBackupInfos(KrProfileSlot.Slot01);
        Assert.Contains(backups, backup =>
            KrSerializableObjectManager.RestoreBackup(KrProfileSlot.Slot01, backup) && Reload().PlayerMoney == kept);
    }

    /// <summary>The places of all backups are blocked, as by a program that holds the files.</summary>
    [Fact]
    public void The_company_that_the_player_keeps_stays_without_room_for_a_backup()
    {
        GoOnApart();
        string backups = KrProfileManager.GetBackupProfilePath(KrProfileSlot.Slot01);
        for (int number = 0; number <= KrSerializableObjectManager.MAX_BACKUPS; number++)
        {
            string backup = Path.Combine(backups, $"Data01.krp.bak{number}");
            if (!File.Exists(backup)) Directory.CreateDirectory(backup);
        }
        Synchronise();
        Await(() => Windows.OfType<KrUIConfirmWindow.KrUIConfirmWindowData>().Any(static question => question.actionCancel is not null));
        Windows.OfType<KrUIConfirmWindow.KrUIConfirmWindowData>().Last().actionCancel!();
        Assert.Equal((3, 3), (Reload().PlayerMoney, ReadGround()));
    }

    /// <summary>Both computers have company 1; then this one has saved 3, and the other 7, which is in the cloud.</summary>
    private void GoOnApart()
    {
        Save(KrProfileSlot.Slot01, 1);
        Upload(KrProfileSlot.Slot01);
        Move(there);
        Save(KrProfileSlot.Slot02, 2);
        Synchronise();
        Save(KrProfileSlot.Slot01, 7);
        Upload(KrProfileSlot.Slot01);
        Move(here);
        Save(KrProfileSlot.Slot01, 3);
    }

    private static void InZone(string zone, Action act)
    {
        string? before = Environment.GetEnvironmentVariable("TZ");
        SetZone(zone);
        try { act(); }
        finally { SetZone(before); }

        static void SetZone(string? name)
        {
            Environment.SetEnvironmentVariable("TZ", name);
            TimeZoneInfo.ClearCachedData();
        }
    }

    /// <summary>The first is still on its way when the player saves again and leaves.</summary>
    [Fact]
    public void The_last_save_reaches_a_slow_cloud()
    {
        bool isWriting = false;
        services.Fails = operation =>
        {
            isWriting |= operation == nameof(services.CommitSavegame);
            return false;
        };
        Save(KrProfileSlot.Slot01, 1);
        KrGameServices.SaveCloudProfile(KrProfileSlot.Slot01);
        while (!isWriting) Frames(1);
        Save(KrProfileSlot.Slot01, 2);
        KrGameServices.SaveCloudProfile(KrProfileSlot.Slot01);
        KrGameServices.Finish();
        Move(there);
        Save(KrProfileSlot.Slot02, 2);

        Synchronise();

        Assert.Equal(2, Reload().PlayerMoney);
    }

    /// <summary>Whoever changes between companies faster than a slow cloud takes them.</summary>
    [Fact]
    public void All_companies_that_wait_for_the_cloud_get_there()
    {
        KrProfileSlot[] slots = [KrProfileSlot.Slot01, KrProfileSlot.Slot02, KrProfileSlot.Slot03];
        foreach (KrProfileSlot slot in slots) Save(slot, 1);
        foreach (KrProfileSlot slot in slots) KrGameServices.SaveCloudProfile(slot);
        KrGameServices.Finish();
        Assert.Equal(slots.Length, Directory.GetFiles(cloud).Length);
    }

    /// <summary>As on a network drive whose server is gone.</summary>
    [Fact]
    public void Nobody_waits_for_a_folder_that_does_not_answer()
    {
        services.Delay = TimeSpan.FromSeconds(20);
        string? fault = null;
        services.ReadSavegame(new CloudSavegame("Slot01"), (error, _) => fault = error);
        services.Finish(TimeSpan.FromMilliseconds(50));
        Assert.Contains("does not answer", fault);
    }

    [Fact]
    public void A_player_is_told_when_a_save_has_not_reached_the_cloud()
    {
        Save(KrProfileSlot.Slot01, 1);
        Directory.Move(cloud, cloud + "-away");
        Upload(KrProfileSlot.Slot01);
        Directory.Move(cloud + "-away", cloud);
        Assert.Equal("saving False True", told[^1]);
        Await(() => Windows.Count > 0);
    }

    /// <param name="hours">By how much the clock of the computer that saved the company is ahead, as in another time zone.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(9)]
    public void What_was_deleted_while_the_cloud_was_out_of_reach_stays_deleted(int hours)
    {
        Save(KrProfileSlot.Slot02, 2);
        Save(KrProfileSlot.Slot01, 1);
        DateTime saved = DateTime.UtcNow;
        PutClockAhead(KrProfileSlot.Slot01, hours);
        Upload(KrProfileSlot.Slot01);
        if (hours > 0) TellTime(saved);
        services.Fails = static _ => true;
        KrGameServices.DeleteCloudProfile(KrProfileSlot.Slot01);
        KrProfileManager.DeleteProfile(KrProfileSlot.Slot01);
        Await(() => told[^1] == "synced False");
        Assert.Single(Directory.GetFiles(cloud));

        services.Fails = static _ => false;
        Synchronise();
        Assert.True(KrProfileManager.GetProfile(KrProfileSlot.Slot01).newProfile);
        Assert.Empty(Directory.GetFiles(cloud));
    }

    [Fact]
    public void A_company_still_reaches_the_cloud_when_the_game_ends()
    {
        Save(KrProfileSlot.Slot01, 1);
        KrGameServices.SaveCloudProfile(KrProfileSlot.Slot01);
        KrGameServices.Finish();
        Assert.Single(Directory.GetFiles(cloud));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"first\": 40, \"sec")]
    [InlineData("{\"first\": \"many\"}")]
    [InlineData("\0\0\0\0")]
    public void A_damaged_list_of_achievements_is_set_aside_and_begins_anew(string damaged)
    {
        string list = Path.Combine(cloud, "achievements.json");
        File.WriteAllText(list, damaged);
        bool? isKept = null;

        services.ReportProgress("first", 60, answer => isKept = answer);
        Await(() => isKept is not null);

        Assert.True(isKept);
        Assert.Contains("60", File.ReadAllText(list));
        Assert.Equal(damaged, File.ReadAllText(list + ".damaged"));
    }

    private static void SignIn()
    {
        bool isIn = false;
        KrGameServices.Authenticate(() => isIn = true);
        Await(() => isIn);
    }

    /// <summary>Goes to the other copy of the game.</summary>
    private static void Move(string folder)
    {
        Folders.Persistent = folder;
        Preferences.Reload();
        foreach (KrProfileSlot slot in (KrProfileSlot[])[KrProfileSlot.Slot01, KrProfileSlot.Slot02, KrProfileSlot.Slot03])
            KrProfileManager.CreateProfileFolder(KrProfileManager.GetProfilePath(slot));
        KrProfileManager.SetInitialValues();
    }

    /// <summary>The file tells a later hour than it was.</summary>
    private static void PutClockAhead(KrProfileSlot slot, int hours)
    {
        const int TimeInHeader = 26;
        using FileStream file = File.Open(KrProfileManager.GetActiveProfileDataPath(slot), FileMode.Open);
        file.Position = TimeInHeader;
        file.Write(BitConverter.GetBytes(DateTime.Now.AddHours(hours).Ticks));
    }

    /// <summary>The other computer knew when it saved.</summary>
    private void TellTime(DateTime saved)
    {
        using ZipArchive archive = ZipFile.Open(Path.Combine(cloud, "Slot01.savegame"), ZipArchiveMode.Update);
        archive.GetEntry("saved.txt")!.Delete();
        using var writer = new StreamWriter(archive.CreateEntry("saved.txt").Open());
        writer.Write(saved.ToString("O"));
    }

    private static void CopySlot(string from, string to)
    {
        foreach (string file in Directory.GetFiles(Path.Combine(from, "Profiles/01")))
            File.Copy(file, Path.Combine(to, "Profiles/01", Path.GetFileName(file)), overwrite: true);
    }

    private static void Save(KrProfileSlot slot, int money, bool usesCloud = true, float seconds = 0)
    {
        KrProfileManager.SetActiveSlot(slot);
        Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
        Profile.useCloudSync = usesCloud;
        Profile.Data.PlayerStats.overallTime += seconds;
        KrProfileManager.ActiveFiles!.Write(Ground, stream => stream.Write(BitConverter.GetBytes(money)));
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        KrProfileManager.SetInitialValues();
    }

    private void Upload(KrProfileSlot slot)
    {
        int before = told.Count;
        KrGameServices.SaveCloudProfile(slot);
        Await(() => told.Count == before + 2);
    }

    private void Synchronise()
    {
        int before = told.Count;
        KrGameServices.SyncAllSavegames();
        Await(() => told.Count > before);
    }

    private void Answer(bool accept)
    {
        Await(() => Windows.OfType<KrUIConfirmWindow.KrUIConfirmWindowData>().Any());
        if (accept) Windows.OfType<KrUIConfirmWindow.KrUIConfirmWindowData>().Last().actionAccept!();
    }

    private static int ReadGround()
    {
        using Stream stream = KrProfileManager.ActiveFiles!.OpenRead(Ground)!;
        return new BinaryReader(stream).ReadInt32();
    }

    private void OnSaving(KrCloudSaveInProgressArgs args) => told.Add($"saving {args.inProgress} {args.error}");

    private void OnSynced(KrCloudSyncFinishedArgs args) => told.Add($"synced {args.success}");
}
