/*
 * Plays through mishaps with saved files, such as locks, a later version, lost or cut ground and
 * flipped bits, and checks that no work is lost and nothing given up returns. Most tests save
 * several times with different money or depth, so that the value found after Reload tells which
 * save it came from. The last two stand apart: one compares a file with copies that differ in one
 * bit, the other takes the lock of a folder twice.
 */
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Localization;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Game.Tests;

/// <summary>What happens to a player's files outside the game must not cost any work.</summary>
public sealed class SaveLostWorkTests : TerrainFixture
{
    private const int X = 3, Y = 1;

    private static string GroundFile => KrProfileManager.GetProfilePath(KrProfileSlot.Slot01) + KrTerrain.GetFileName(X, Y);

    /// <summary>As a virus scanner or a backup program does.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_company_whose_files_are_locked_is_neither_new_nor_replaced(bool isDamagedWithLockedBackups)
    {
        // Two saves are needed: the second leaves the first behind as a backup.
        SaveWithMoney(1);
        SaveWithMoney(2);
        string profile = KrProfileManager.GetActiveProfileDataPath();
        string locked = profile;
        if (isDamagedWithLockedBackups)
        {
            File.WriteAllBytes(profile, [1, 2, 3]);
            locked = KrSerializableObjectManager.GetBackupInfos(KrProfileSlot.Slot01)[^1].pathToFile;
        }

        // No one else can open the file while this stream lives. The company must then be out of
        // reach and refuse to save; if it passed for new, an empty one could be written over it.
        using (new FileStream(locked, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            KrProfile away = Reload();
            Assert.True(away.IsOutOfReach);
            Assert.False(away.newProfile);
            Assert.False(KrSerializableObjectManager.SerializeProfile());
        }

        // With the lock gone the profile gives 2; where it was damaged, the backup gives 1.
        Assert.Equal(isDamagedWithLockedBackups ? 1 : 2, Reload().PlayerMoney);
    }

    /// <summary>As when an older copy of the game is started once more.</summary>
    [Fact]
    public void A_company_that_a_later_game_has_saved_is_left_alone()
    {
        SaveWithMoney(1);
        SaveWithMoney(2);
        string path = KrProfileManager.GetActiveProfileDataPath();
        // Raises the main version in the bytes by one and leaves the company as it is.
        byte[] later = OfLaterGame(File.ReadAllBytes(path));
        File.WriteAllBytes(path, later);

        KrProfile found = Reload();

        Assert.True(found is { IsOutOfReach: true, IsOfLaterGame: true });
        Assert.False(KrSerializableObjectManager.SerializeProfile());
        Assert.Equal(later, File.ReadAllBytes(path));
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("missing")]
    public void Lost_ground_comes_from_the_newest_backup_and_the_player_hears_of_it(string fate)
    {
        // The heights saved are Ground - 1, Ground - 2 and Ground - 3. The third is lost below, so
        // the newest backup holds Ground - 2.
        foreach (float depth in (float[])[-1, -1, -1])
        {
            KrTerrain cell = Load(X, Y);
            Add(cell, 5, 5, depth);
            Assert.True(KrSerializableObjectManager.SerializeProfile());
        }
        Reload();
        if (fate == "missing") File.Delete(GroundFile);
        else File.WriteAllBytes(GroundFile, File.ReadAllBytes(GroundFile)[..50]);

        Assert.Equal(Ground - 2, Load(X, Y).GetHeightAtIndex(5, 5), 0.01f);
        Assert.Equal([KrText.restoreError_groundRestored.Translate()], KrAdministration.Instance.RestoreErrors);

        // Saves and loads once more, to show that the restored ground has become part of the
        // company.
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        Reload();
        Assert.Equal(Ground - 2, Load(X, Y).GetHeightAtIndex(5, 5), 0.01f);
    }

    [Fact]
    public void Ground_that_was_given_up_does_not_come_back()
    {
        Add(Load(X, Y), 5, 5, -1);
        SaveWithMoney(1);
        Add(Load(X, Y), 5, 5, -1);
        SaveWithMoney(2);
        // Unloads without saving before the deletion, so that the cell in memory is not written
        // again.
        Manager.UnLoadTerrain(X, Y, save: false);
        Assert.True(Manager.DeleteTerrainFromProfile(X, Y));
        SaveWithMoney(3);
        Reload();

        // The backups still hold dug ground for this cell. A file that is merely missing is
        // restored from them, as the test above shows, so a deletion must be told apart from a
        // loss.
        Assert.Equal(Ground, Load(X, Y).GetHeightAtIndex(5, 5));
    }

    [Fact]
    public void Ground_restored_from_a_missions_backup_and_heaps_that_were_cleared_stay_so()
    {
        KrTerrain cell = Load(X, Y);
        // Taken before the digging, so this backup has the height Ground while the save that
        // follows has Ground - 3.
        Manager.SaveTerrain(KrTerrainManager.GetTerrainId(X, Y), asBackup: true);
        Add(cell, 5, 5, -3);
        SaveWithMoney(1);
        Manager.LoadTerrain(X, Y, 0, true, GroundType.SOIL, Ground, fromBackup: true);
        SaveWithMoney(2);
        Assert.Equal(Ground, Load(X, Y).GetHeightAtIndex(5, 5));

        cell = Load(X, Y);
        Add(cell, 7, 7, 2, GroundType.GRAVEL);
        SaveWithMoney(3);
        // Drops the heap of gravel without saving it. The save before still has that layer, which
        // must not come back.
        cell.TopTerrain.Unload(false);
        SaveWithMoney(4);
        Assert.Equal([GroundType.SOIL], Layers(Load(X, Y)));
    }

    [Fact]
    public void A_section_that_cannot_be_restored_is_told()
    {
        SaveWithMoney(1);
        KrManagerBase.managerList.Add(new SceneObject("Yard").Add<Broken>());

        KrSerializableObjectManager.RestoreSections();
        // The second failure adds no second message: the list below has one entry.
        KrSerializableObjectManager.RestoreSections();

        Assert.Equal([KrText.restoreError_section.Translate()], KrAdministration.Instance.RestoreErrors);
    }

    /// <summary>Counts, positions and versions have no checksum of their own.</summary>
    [Fact]
    public void No_single_flipped_bit_drops_anything_from_a_profile_that_passes_as_sound()
    {
        var file = new KrProfileFile();
        file.Create("");
        // The last byte differs from chunk to chunk, so a swapped or repeated chunk changes the
        // content.
        for (int i = 0; i < 5; i++) file.VehicleData.Add(new byte[] { 1, 2, 3, (byte)i });
        file.ProfileData.Add("profile");
        file.CargoData.AddSublist().Add("cargo");
        using var stream = new MemoryStream();
        file.Write(stream);
        byte[] whole = stream.ToArray();
        string expected = Content(whole)!;
        // Fails if the untouched file is not read as sound, since a null here would take the
        // meaning from the comparison in the loop.
        Assert.Contains("|", expected);

        // Bit 11 is bit 3 of byte 1. The same XOR at the end of the round turns it back, so each
        // copy differs from the whole file in one bit.
        for (int bit = 0; bit < whole.Length * 8; bit++)
        {
            whole[bit / 8] ^= (byte)(1 << bit % 8);
            string? content = Content(whole);
            Assert.True(content is null || content == expected, $"Byte {bit / 8}, bit {bit % 8}: {content}");
            whole[bit / 8] ^= (byte)(1 << bit % 8);
        }
    }

    /// <summary>Null when the file tells that it is damaged.</summary>
    private static string? Content(byte[] bytes)
    {
        using var file = new KrProfileFile();
        try
        {
            file.Open(bytes);
            if (!file.IsSound()) return null;
        }
        catch (Exception e) when (e is SerializerException or EndOfStreamException or ArgumentException) { return null; }
        KrFile.KrFileDataList[] lists = [file.VehicleData, file.CargoData, file.ProfileData, file.MissionData, file.LocationData];
        // The count stands before the chunks of each list, so even a lost empty chunk would be
        // seen.
        return string.Join('|', lists.Select(static list =>
            $"{list.Count}:" + string.Concat(list.Select(static chunk => Convert.ToHexString(chunk.GetBytes())))));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Two_copies_of_the_game_cannot_hold_one_folder(bool isWriteProtected)
    {
        string folder = Path.Combine(Folders.Persistent, "new");
        // Taking and releasing the lock leaves one file in the folder, which the next line can
        // make read-only; that must not prevent the lock from being taken.
        FolderLock.Take(folder)?.Dispose();
        if (isWriteProtected) File.SetAttributes(Assert.Single(Directory.GetFiles(folder)), FileAttributes.ReadOnly);
        using (FolderLock? first = FolderLock.Take(folder))
        {
            Assert.NotNull(first);
            Assert.Null(FolderLock.Take(folder));
        }
        using FolderLock? next = FolderLock.Take(folder);
        Assert.NotNull(next);
    }

    private static void SaveWithMoney(int money)
    {
        // Money is changed by a difference: from 1 to 2 this adds 1.
        Profile.AdjustPlayerMoney(money - Profile.PlayerMoney);
        Assert.True(KrSerializableObjectManager.SerializeProfile());
    }

    /// <summary>
    /// Throws on restoring and saves nothing, to stand for a section whose data does not fit.
    /// </summary>
    private sealed class Broken : KrManager<Broken>, IKrSavedSection
    {
        public override System.Collections.IEnumerator Init() { yield break; }

        public void OnSave(KrProfileFile file) { }

        public void OnRestore(KrProfileFile file) => throw new InvalidOperationException("It does not fit.");
    }
}
