/*
 * Saving runs from SerializeProfile through Save to Check. The profile, its sheets and the
 * sections of the managers are gathered in one KrProfileFile, written among the slot's waiting
 * files, read back, and only then made the saved game. An exception on that path ends in
 * SerializeProfile, which turns it into a log entry, a message and false.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.UI;

namespace Kr.Persistence;

/// <summary>Writes the running game to the active slot and reads it back.</summary>
public static partial class KrSerializableObjectManager
{
    private const int SavedMessageId = -666;

    /// <summary>
    /// Saves the active slot. Tells whether it worked; when it did not, the player hears of it and the saved game before it stays.
    /// </summary>
    public static bool SerializeProfile()
    {
        try
        {
            Save(KrProfileManager.ActiveSlot, KrProfileManager.ActiveProfile);
            Log.Info("Profile saved...");
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            KrUIWindowController.ShowMessageWindow(KrText.profileNotSaved, 5, SavedMessageId);
            return false;
        }
    }

    /// <summary>
    /// A manager joins the save by implementing IKrSavedSection; one that tests as false is
    /// skipped.
    /// </summary>
    private static IEnumerable<IKrSavedSection> Sections() =>
        KrManagerBase.managerList.Where(static manager => manager).OfType<IKrSavedSection>();

    private static void Save(KrProfileSlot slot, KrProfile profile)
    {
        // Stands before the first write, so a refused save leaves nothing waiting in the slot.
        if (profile.IsOutOfReach) throw new IOException("The company in this slot could not be read: nothing may replace it.");
        KrSlotFiles files = KrProfileManager.GetFiles(slot);
        profile.ResetTimeTracking(true);
        profile.Data.StoreCurrentSheet();

        using var file = new KrProfileFile();
        string name = KrProfileManager.GetProfileFileName(slot);
        file.Create(KrProfileManager.GetActiveProfileDataPath(slot));
        file.ProfileData.Add(profile);
        file.ProfileEcoData.Add(profile.Data.AllSheets);
        foreach (IKrSavedSection section in Sections()) section.OnSave(file);
        files.Write(name, file.Write);
        // Must stay between Write and files.Save: OpenRead prefers the waiting version, so this
        // reads the new bytes, and a throw keeps them from becoming the saved game.
        Check(files, name, profile);
        CompanyHistory.NoteSave(slot, files);
        files.Save(TakeBackupName(slot));
        profile.ProfileVersion = file.Version;
    }

    /// <summary>Reads what was written before it replaces anything.</summary>
    private static void Check(KrSlotFiles files, string name, KrProfile profile)
    {
        using Stream stream = files.OpenRead(name)!;
        using var written = new KrProfileFile();
        written.Open(stream);
        if (!written.IsSound()) throw new IOException("The profile on the disk is not what was written.");
        // Players' builds stop here; the comparison below only logs a mismatch and doesn't fail
        // the save.
        if (!KrAdministration.DevelopmentBuild) return;
        if (!profile.Equals(written.ProfileData[0]!.GetData<KrProfile>())) Log.Error("Saved and loaded Profile mismatch!");
        KrUIWindowController.ShowMessageWindow(KrText.profileSaved, 2, SavedMessageId, soundOnOpen: false);
    }
}
