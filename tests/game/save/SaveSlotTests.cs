/*
 * Saves, loads, restores, damages and deletes companies on a real disk. SaveGame gives money and
 * ground the same number, so a profile that comes back with the ground of another time shows at
 * once. Ground is written through ActiveFiles and waits until a save takes it along; Reload then
 * tells what is really on disk. Yard joins the save as a manager and can make it fail or spoil its
 * file, while Damage and Block do harm from outside.
 */
using System.Collections;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Persistence;

namespace Game.Tests;

public class SaveSlotTests : SaveFixture
{
    /// <summary>
    /// Two ground files: the first is written by default, the second comes and goes, so that
    /// missing files are tested too.
    /// </summary>
    private const string Ground = "gr_0_0.td", Bed = "Ostrin_T66_Dumper6x4_bed.td";

    [Fact]
    public void Three_companies_live_side_by_side()
    {
        Assert.True(KrProfileManager.AllProfilesNew);
        foreach (KrProfileSlot slot in (KrProfileSlot[])[KrProfileSlot.Slot01, KrProfileSlot.Slot03])
        {
            KrProfileManager.SetActiveSlot(slot);
            Profile.profileName = "Owner of " + slot;
            // The number of the slot is added to the starting 50000, which gives 50001 and 50003
            // and shows mixed-up slots.
            Profile.AdjustPlayerMoney((int)slot);
            Assert.True(KrSerializableObjectManager.SerializeProfile());
        }

        KrProfileManager.SetInitialValues();

        Assert.Contains(Logged, text => text.EndsWith(
            $"Name: 'Owner of Slot03' | Slot: Slot03 | Profile Version: {SaveFiles.Version}"));
        Assert.Equal(50001, Reload(KrProfileSlot.Slot01).PlayerMoney);
        Assert.Equal(50003, Reload(KrProfileSlot.Slot03).PlayerMoney);
        Assert.True(Reload(KrProfileSlot.Slot02).newProfile);
    }

    [Fact]
    public void A_deleted_company_is_gone_with_all_its_files()
    {
        SaveGame(1);
        // The second save leaves a backup, so the deletion has files in the subfolders to remove
        // as well.
        SaveGame(2);

        KrProfileManager.DeleteProfile(KrProfileSlot.Slot01);

        Assert.True(Reload().newProfile);
        Assert.Empty(Directory.GetFiles(KrProfileManager.GetProfilePath(KrProfileSlot.Slot01), "*", SearchOption.AllDirectories));
    }

    /// <summary>The game was killed when only the mark was left to delete, and the company was copied without its empty folders.</summary>
    [Fact]
    public void The_mark_of_a_finished_save_does_not_complete_the_next()
    {
        SaveGame(1);
        string slot = KrProfileManager.GetProfilePath(KrProfileSlot.Slot01);
        Directory.Delete(slot + "next", recursive: true);
        // A mark without waiting files, as the summary tells. The ground written next must not be
        // taken for the rest of a finished save, so loading gives the old ground and no bed.
        File.Create(slot + "complete-").Dispose();

        WriteGround(2);
        WriteGround(2, Bed);

        Reload();
        Assert.Equal((1, 0), (ReadGround(), ReadGround(Bed)));
    }

    [Fact]
    public void Backups_are_kept_in_a_ring()
    {
        // The first save has nothing to back up, so 24 saves make 23 backups. They take the
        // numbers 1 to 21, then 1 and 2 again. Number 3 is therefore the oldest and the next to be
        // overwritten.
        for (int money = 1; money <= 24; money++) SaveGame(money);

        List<KrSerializableObjectManager.BackupWrapper> backups = KrSerializableObjectManager.GetBackupInfos(KrProfileSlot.Slot01);

        Assert.Equal(21, backups.Count);
        Assert.Equal(3, KrSerializableObjectManager.CurrentBackupID);
        Assert.EndsWith("Data01.krp.bak3", backups[0].pathToFile);
        Assert.EndsWith("Data01.krp.bak2", backups[^1].pathToFile);
    }

    /// <summary>Saves, digs, fills, fails and goes back again and again, and compares with what a plain list of all states says.</summary>
    [Fact]
    public void A_backup_brings_back_the_ground_of_its_time()
    {
        // The fixed seed gives the same course in each run, so a failure can be repeated.
        var random = new Random(1);
        // The plain list of what the backups should hold, oldest first, in the same order as
        // GetBackupInfos.
        var kept = new List<(int Money, int Ground, int Bed)>();
        (int Money, int Ground, int Bed) state = (1, 1, 0);
        SaveGame(1);
        KrManagerBase.managerList = [new SceneObject("Yard").Add<Yard>()];
        for (int number = 2; number < 80; number++)
        {
            (int, int, int) before = state;
            // A failed save must leave no trace. It adds nothing to the list, and the checks below
            // would notice a change of state or an extra backup.
            if (number % 5 == 0)
            {
                Yard.Instance.Failure = new IOException("No space left on device");
                Assert.False(KrSerializableObjectManager.SerializeProfile());
                Yard.Instance.Failure = null;
            }
            // Three times out of four the game is saved, otherwise a backup is restored. The first
            // round has to save, because there is no backup yet.
            if (random.Next(4) > 0 || kept.Count == 0)
            {
                state.Money = number;
                if (random.Next(3) == 0) WriteGround(state.Ground = number);
                if (random.Next(3) == 0) WriteGround(state.Bed = number, Bed);
                else if (random.Next(3) == 0)
                {
                    state.Bed = 0;
                    KrProfileManager.ActiveFiles!.Delete(Bed);
                }
                // The ground was written above or left alone on purpose, and SaveGame must not
                // write it again.
                SaveGame(number, writesGround: false);
            }
            else
            {
                List<KrSerializableObjectManager.BackupWrapper> backups = KrSerializableObjectManager.GetBackupInfos(KrProfileSlot.Slot01);
                Assert.Equal(kept.Count, backups.Count);
                int wanted = random.Next(backups.Count);
                state = kept[wanted];
                Assert.True(KrSerializableObjectManager.RestoreBackup(KrProfileSlot.Slot01, backups[wanted]));
            }
            // Restoring backs up the state it replaces, just as saving does, so both ways add the
            // state from before. Beyond 21 the oldest goes, as in the ring.
            kept.Add(before);
            if (kept.Count > 21) kept.RemoveAt(0);
            Assert.Equal(state, (Reload().PlayerMoney, ReadGround(), ReadGround(Bed)));
        }
    }

    /// <summary>A cell is dug before each save, and never again: money n belongs to the cells 1 to n.</summary>
    [Theory]
    [InlineData("played here")]
    [InlineData("copied to a computer that has played in that slot")]
    [InlineData("copied there by an older version")]
    [InlineData("preferences lost, and the clock was a year ahead once")]
    [InlineData("moved to another slot by hand")]
    [InlineData("saved by an older version since")]
    [InlineData("one save had no room for a backup")]
    [InlineData("one save could not write its backup's number")]
    public void Backups_never_mix_money_and_ground(string how)
    {
        // The disturbances come at saves 6 and 7 or later, after the wanted state has its backup,
        // so its place in the list stays the same.
        const int Saves = 12, Wanted = 4;
        // Position in the saved profile at which its date begins, as eight bytes of ticks.
        const long StampOffset = 26;
        var slot = KrProfileSlot.Slot01;
        for (int number = 1; number <= Saves; number++)
        {
            if (number > 1) WriteGround(number, $"gr_{number}_0.td");
            // Save 7 alone is hindered in the two cases that begin with "one save". A using
            // statement accepts null, so the others run freely.
            using (number == Wanted + 3 && how.StartsWith("one save", StringComparison.Ordinal) ? Block(how) : null)
                SaveGame(number, writesGround: false);
            // After save 6 the date in the file is set a year ahead. The stream is closed at the
            // end of the round, before the next save needs the file.
            if (number != Wanted + 2 || !how.Contains("clock")) continue;
            using FileStream saved = File.OpenWrite(KrProfileManager.GetActiveProfileDataPath());
            saved.Position = StampOffset;
            saved.Write(BitConverter.GetBytes(DateTime.Now.AddYears(1).Ticks));
        }
        // The words of the case choose what happens, and one case may match several conditions:
        // "copied there by an older version" sets the preference and also deletes the file "next".
        // Rewording a case can thus change what it tests.
        if (how.Contains("lost")) KrPlayerPrefs.DeleteKey("bkid1");
        if (how.Contains("copied")) KrPlayerPrefs.SetInt("bkid1", Wanted + 2);
        string next = Path.Combine(KrProfileManager.GetBackupProfilePath(slot), "next");
        if (how.Contains("copied there by")) File.Delete(next);
        if (how.Contains("since")) File.WriteAllText(next, $"{Wanted + 2}");
        if (how.Contains("moved"))
        {
            string from = KrProfileManager.GetProfilePath(slot);
            slot = KrProfileSlot.Slot02;
            // Directory.Move needs a target that does not exist.
            Directory.Delete(KrProfileManager.GetProfilePath(slot), recursive: true);
            Directory.Move(from, KrProfileManager.GetProfilePath(slot));
        }

        Assert.Equal(Saves, Reload(slot).PlayerMoney);
        // The first save makes no backup, so the backup at index 0 holds money 1 and the one at
        // index 3 holds money 4.
        KrSerializableObjectManager.BackupWrapper backup = KrSerializableObjectManager.GetBackupInfos(slot)[Wanted - 1];
        Assert.True(KrSerializableObjectManager.RestoreBackup(slot, backup));

        Assert.Equal(Wanted, Reload(slot).PlayerMoney);
        // Cell 1 is not dug, because the first save comes without ground. Cells 2 to 4 must be
        // back, and the later ones must be gone, although their saves were written.
        Assert.Equal([2, 3, 4], Enumerable.Range(1, Saves).Where(static number => ReadGround($"gr_{number}_0.td") == number));
    }

    /// <summary>A folder in the place of a file stands for a file that another program holds.</summary>
    private static Undo Block(string how)
    {
        // Either the file for the next number or the backup that the coming save would write.
        string file = how.Contains("number") ? "next.new" : $"Data01.krp.bak{KrSerializableObjectManager.CurrentBackupID}";
        string place = Path.Combine(KrProfileManager.GetActiveBackupProfilePath(), file);
        Directory.CreateDirectory(place);
        // This deletes an empty folder alone, so it would throw if something had been put into it.
        return new(() => Directory.Delete(place));
    }

    /// <summary>
    /// Lets the end of a using block run an action, here to take the obstacle away.
    /// </summary>
    private sealed record Undo(Action Action) : IDisposable
    {
        public void Dispose() => Action();
    }

    /// <summary>A folder in the place of a file stands for a disk that takes no more.</summary>
    [Fact]
    public void What_is_only_noted_on_the_side_hinders_neither_a_save_nor_a_deletion()
    {
        SaveGame(1);
        // Two obstacles: one where the number of the next backup is written, one at the note about
        // a given-up slot. Neither may stop the save or the deletion.
        Directory.CreateDirectory(Path.Combine(KrProfileManager.GetBackupProfilePath(KrProfileSlot.Slot01), "next.new"));
        Directory.CreateDirectory(KrProfileManager.GetSavegamePath() + "GivenUp01.txt");
        SaveGame(2);
        Assert.Equal(2, Reload().PlayerMoney);
        KrProfileManager.DeleteProfile(KrProfileSlot.Slot01);
        Assert.True(Reload().newProfile);
    }

    /// <summary>It lies there under its old name, beside the company that has that slot now.</summary>
    [Fact]
    public void A_profile_of_another_slot_is_not_deleted()
    {
        SaveGame(1);
        string foreign = KrProfileManager.GetProfilePath(KrProfileSlot.Slot02) + "Data01.krp";
        // This makes slot 2 the active one, so the next SaveGame writes there and leaves slot 1
        // with money 1.
        Reload(KrProfileSlot.Slot02);
        SaveGame(2);
        File.Copy(KrProfileManager.GetActiveProfileDataPath(KrProfileSlot.Slot01), foreign);

        byte[] other = KrSerializableObjectManager.GetBytesForProfile(KrProfileSlot.Slot01);
        Assert.True(KrSerializableObjectManager.CreateProfileFromBytes(other, KrProfileSlot.Slot02));

        Assert.Equal(1, Reload(KrProfileSlot.Slot02).PlayerMoney);
        // The company in slot 2 was replaced, but the file with the name of slot 1 must still be
        // there byte for byte.
        Assert.Equal(other, File.ReadAllBytes(foreign));
    }

    [Fact]
    public void Ground_that_was_not_saved_with_the_game_is_forgotten()
    {
        SaveGame(1);
        WriteGround(2);
        // Before the save, waiting ground can already be read. Loading drops it and brings back
        // the saved 1.
        Assert.Equal(2, ReadGround());

        Reload();

        Assert.Equal(1, ReadGround());
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("flipped")]
    [InlineData("empty")]
    [InlineData("gone")]
    public void A_damaged_profile_gives_way_to_its_newest_sound_backup(string damage)
    {
        // The profile then holds 4 and the backups 1, 2 and 3. With the profile and backup 3
        // damaged, 2 is the newest sound state, and the ground must go back with the money.
        for (int money = 1; money <= 4; money++) SaveGame(money);
        string path = KrProfileManager.GetActiveProfileDataPath();
        string newestBackup = KrSerializableObjectManager.GetBackupInfos(KrProfileSlot.Slot01)[^1].pathToFile;
        Damage(path, damage);
        Damage(newestBackup, "flipped");

        Assert.Equal((2, 2), (Reload().PlayerMoney, ReadGround()));
        Assert.True(KrProfile.autoRestoreDone);
        // A second load gives the same state, so the restored one stands.
        Assert.Equal(2, Reload().PlayerMoney);
    }

    [Fact]
    public void Files_of_a_company_that_cannot_be_read_stay()
    {
        // One save leaves no backup, so there is nothing to fall back on and a new company begins.
        // The unreadable file stays where it is until the next save.
        SaveGame(1);
        string path = KrProfileManager.GetActiveProfileDataPath();
        Damage(path, "cut");
        byte[] damaged = File.ReadAllBytes(path);

        Assert.True(Reload().newProfile);

        Assert.Equal(damaged, File.ReadAllBytes(path));
        Assert.Equal(0, ReadGround());
        SaveGame(2, writesGround: false);
        string[] kept = Directory.GetFiles(KrProfileManager.GetActiveBackupProfilePath(), "*", SearchOption.AllDirectories);
        // These two are notes about the backups and not files of the company, so they are left
        // out.
        string[] others = [CompanyHistory.FileName, "next"];
        IEnumerable<string> company = kept.Where(path => !others.Contains(Path.GetFileName(path))).Order();
        // Sorted by path, the damaged profile comes before its ground. Both were moved to the
        // backups when the new company was saved.
        Assert.Equal([damaged, BitConverter.GetBytes(1)], company.Select(File.ReadAllBytes));
    }

    [Fact]
    public void Managers_keep_their_records_in_the_saved_game()
    {
        KrManagerBase.managerList = [new SceneObject("Yard").Add<Yard>()];

        SaveGame(1);

        // The cargos come back in the order in which Yard added them, and the stored cargo with
        // its count.
        Assert.Equal(["a", "b"], KrSerializableObjectManager.LoadCargoData().ConvertAll(cargo => cargo.cargoUID));
        Assert.Equal(7, KrSerializableObjectManager.LoadStoredCargoData()["Wood_01"]);
    }

    [Fact]
    public void A_save_that_fails_leaves_the_saved_game_and_tells_the_player()
    {
        SaveGame(1);
        Profile.AdjustPlayerMoney(5);
        // Money and ground are both changed before the failure, so the last line shows whether
        // either of them slipped through.
        WriteGround(6);
        KrManagerBase.managerList = [new SceneObject("Yard").Add<Yard>()];
        Yard.Instance.Failure = new IOException("No space left on device");

        Assert.False(KrSerializableObjectManager.SerializeProfile());

        Assert.Equal("message for 5 s", Diary.Noted[^1]);
        Assert.Equal((1, 1), (Reload().PlayerMoney, ReadGround()));
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("flipped")]
    [InlineData("empty")]
    public void A_profile_that_the_disk_spoils_replaces_nothing(string damage)
    {
        SaveGame(1);
        Profile.AdjustPlayerMoney(5);
        WriteGround(6);
        KrManagerBase.managerList = [new SceneObject("Yard").Add<Yard>()];
        // The cargo record does its harm while the save is running, and no exception tells of it.
        // The save itself has to find the bad file.
        Yard.Instance.More = new BadDisk(damage);

        Assert.False(KrSerializableObjectManager.SerializeProfile());

        Assert.Equal("message for 5 s", Diary.Noted[^1]);
        Assert.Equal((1, 1), (Reload().PlayerMoney, ReadGround()));
        // The saved game was not replaced, so loading did not need a backup.
        Assert.False(KrProfile.autoRestoreDone);
    }

    /// <summary>While a profile is being written, a damaged one takes its place, so that nobody hears of an error.</summary>
    private sealed class BadDisk(string damage) : ISerializableData
    {
        public void Write(BinaryWriter writer, Type declaredType, object instance)
        {
            string saved = KrProfileManager.GetActiveProfileDataPath();
            // The new profile waits in the folder "next" under its own name with ".new" added. The
            // copy has to lie exactly there to be taken for the one just written.
            string written = Path.Combine(Path.GetDirectoryName(saved)!, "next", Path.GetFileName(saved) + ".new");
            File.Delete(written);
            File.Copy(saved, written);
            Damage(written, damage);
        }

        /// <summary>
        /// The record holds nothing, so reading gives back the same object.
        /// </summary>
        public object Read(BinaryReader reader, Type declaredType, KrFile? file) => this;
    }

    [Fact]
    public void Bytes_from_elsewhere_are_taken_only_when_they_are_a_profile()
    {
        SaveGame(1);
        byte[] other = KrSerializableObjectManager.GetBytesForProfile(KrProfileSlot.Slot01);
        SaveGame(2);
        byte[] damaged = [.. other];
        // One changed bit is enough, and the copy made above keeps the sound bytes for the end of
        // the test.
        damaged[^40] ^= 1;

        // Nothing, another kind of file, a profile without its last nine bytes and one with a
        // wrong bit: none may replace the company with money 2.
        foreach (byte[] bytes in (byte[][])[[], "<html>"u8.ToArray(), other[..^9], damaged])
        {
            KrSerializableObjectManager.CreateProfileFromBytes(bytes, KrProfileSlot.Slot01);
            Assert.Equal(2, Reload().PlayerMoney);
        }
        // Bytes that are no whole profile have the latest possible date instead of an exception.
        Assert.Equal(DateTime.MaxValue, KrSerializableObjectManager.GetDateFromProfileBytes(other[..^9]));
        KrSerializableObjectManager.CreateProfileFromBytes(other, KrProfileSlot.Slot01);
        Assert.Equal(1, Reload().PlayerMoney);
    }

    /// <summary>As a virus scanner does, which wants to see what was just written.</summary>
    [Fact]
    public void A_file_that_is_held_for_a_moment_does_not_fail_a_save()
    {
        SaveGame(1);
        string written = KrProfileManager.GetProfilePath(KrProfileSlot.Slot01) + "next/Data01.krp.new";
        // The save must not start before the other thread holds the file, or it would meet no
        // obstacle. The thread keeps it for 200 milliseconds, and the save has to wait that out.
        using var isHeld = new ManualResetEventSlim();
        var scanner = new Thread(() =>
        {
            // FileShare.None refuses every other opening of the file while the stream is open.
            using var held = new FileStream(written, FileMode.Create, FileAccess.Write, FileShare.None);
            isHeld.Set();
            Thread.Sleep(200);
        });
        scanner.Start();
        isHeld.Wait();
        SaveGame(2, writesGround: false);
        scanner.Join();
        Assert.Equal(2, Reload().PlayerMoney);
    }

    /// <summary>Windows neither replaces nor deletes them, and the ring of backups would stand still.</summary>
    [Fact]
    public void A_company_that_was_copied_from_a_disc_is_not_write_protected_any_more()
    {
        // Three saves leave backups as well, so files in the subfolders are write-protected too.
        for (int money = 1; money <= 3; money++) SaveGame(money);
        string[] files = Directory.GetFiles(KrProfileManager.GetProfilePath(KrProfileSlot.Slot01), "*", SearchOption.AllDirectories);
        foreach (string file in files) File.SetAttributes(file, FileAttributes.ReadOnly);
        // Makes sure that the protection took hold, as the check at the end would prove nothing
        // without it.
        Assert.All(files, static file => Assert.True(new FileInfo(file).IsReadOnly));

        Assert.Equal(3, Reload().PlayerMoney);
        Assert.All(files, static file => Assert.False(new FileInfo(file).IsReadOnly));
    }

    /// <summary>They came with a company from elsewhere, and every later save waited for them.</summary>
    [Fact]
    public void Waiting_files_with_the_names_of_folders_hold_up_no_save()
    {
        SaveGame(1);
        string slot = KrProfileManager.GetProfilePath(KrProfileSlot.Slot01);
        Directory.CreateDirectory(slot + "next");
        // The mark below says that the waiting save is complete, so loading tries to put these
        // files in place, where folders of the same names belong.
        foreach (string name in (string[])["bak", "next"]) File.WriteAllText(slot + "next/" + name, "x");
        File.Create(slot + "complete-").Dispose();

        Assert.False(Reload().IsOutOfReach);
        SaveGame(2);
        Assert.Equal(2, Reload().PlayerMoney);
    }

    [Fact]
    public void Sections_of_a_slot_without_a_file_are_empty()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);

        // The slot is active but was not saved, and the sections come back empty instead of
        // failing.
        Assert.Empty(KrSerializableObjectManager.LoadMachineData());
        Assert.Empty(KrSerializableObjectManager.LoadStoredCargoData());
        Assert.False(KrSerializableObjectManager.LoadMissionPersistence().isActiveMission);
    }

    /// <summary>
    /// Takes part in a save once it is in KrManagerBase.managerList, which the tests set
    /// themselves.
    /// </summary>
    private sealed class Yard : KrManager<Yard>, IKrSavedSection
    {
        public Exception? Failure;

        public ISerializableData? More;

        public override IEnumerator Init() { yield break; }

        public void OnSave(KrProfileFile file)
        {
            // Failure is thrown before anything is added. More comes ahead of the two cargos, so
            // it is written while the rest is still to come.
            if (Failure is not null) throw Failure;
            if (More is not null) file.CargoData.Add(More);
            file.CargoData.Add(new KrCargoPersistence { cargoUID = "a" });
            file.CargoData.Add(new KrCargoPersistence { cargoUID = "b" });
            file.StoredCargoData.Add(new Dictionary<string, int> { ["Wood_01"] = 7 });
        }
    }

    /// <summary>Saves a game whose money and ground tell the same number.</summary>
    private static void SaveGame(int money, bool writesGround = true)
    {
        // The first save of a test chooses slot 1. Later ones keep the active slot, on which the
        // tests with two companies rely.
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        // Money can be changed by an amount alone, so the difference is passed: from 50000 to 1 it
        // is -49999.
        Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
        // The ground has to be written before the save that takes it along.
        if (writesGround) WriteGround(money);
        Assert.True(KrSerializableObjectManager.SerializeProfile());
    }

    /// <summary>
    /// Writes the number as four bytes, which ReadGround reads back. It reaches the saved game with
    /// the next save.
    /// </summary>
    private static void WriteGround(int value, string name = Ground) =>
        KrProfileManager.ActiveFiles!.Write(name, stream => stream.Write(BitConverter.GetBytes(value)));

    /// <summary>0 when there is no such file.</summary>
    private static int ReadGround(string name = Ground)
    {
        using Stream? stream = KrProfileManager.ActiveFiles!.OpenRead(name);
        return stream is null ? 0 : new BinaryReader(stream).ReadInt32();
    }

    private static void Damage(string path, string damage)
    {
        byte[] bytes = File.ReadAllBytes(path);
        // Changes one bit in the middle, so an empty file would throw here. "cut" keeps the half
        // before that byte and so holds unchanged data, while "flipped" keeps the full length.
        bytes[bytes.Length / 2] ^= 4;
        if (damage == "gone") File.Delete(path);
        else File.WriteAllBytes(path, damage switch { "cut" => bytes[..(bytes.Length / 2)], "empty" => [], _ => bytes });
    }
}
