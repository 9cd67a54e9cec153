/*
 * Copies companies from the streaming assets into the profile slots, depending on the kind of
 * build. Each copy checks that the preset exists, deletes the profile in the slot, writes the new
 * files and reloads the profile data. The closed beta fills only new slots, while the GamesCom
 * build replaces all three each time.
 */
using Kr.FileSystem;
using Kr.Persistence;

namespace Kr.UI;

// Builds for testers and trade fairs bring companies along, which take the place of the player's own.
public sealed partial class KrUIStartScreenProfileSelection
{
    private static readonly KrProfileSlot[] allSlots = [KrProfileSlot.Slot01, KrProfileSlot.Slot02, KrProfileSlot.Slot03];

    private static void CopyPresetProfiles()
    {
        if (KrAdministration.ClosedBeta)
        {
            // A slot that is already in use keeps its progress.
            foreach (KrProfileSlot slot in allSlots)
                if (KrProfileManager.GetProfile(slot).newProfile) LoadClosedBetaProfile(slot);
        }
        else if (KrAdministration.GamesComBuild) foreach (KrProfileSlot slot in allSlots) LoadGamesComProfile(slot);
    }

    private static void LoadDefinedDebugProfile(KrProfileSlot slot, string fileName)
    {
        string file = $"{KrFileManager.StreamingAssetsPath}/{fileName}.krp";
        // Checked before deleting, so a missing preset leaves the slot untouched.
        if (!File.Exists(file)) return;
        KrProfileManager.DeleteProfile(slot);
        File.Copy(file, KrProfileManager.GetActiveProfileDataPath(slot), overwrite: true);
        KrProfileManager.LoadProfileData();
    }

    /// <summary>
    /// Every slot gets a copy of the same company.
    /// </summary>
    private static void LoadClosedBetaProfile(KrProfileSlot slot) =>
        LoadDefinedDebugProfile(slot, "ClosedBetaProfile/ClosedBetaProfile");

    /// <summary>Each slot has a company of its own for whoever works on the game.</summary>
    [Unused] public static void LoadDebugProfile(KrProfileSlot slot) => LoadDefinedDebugProfile(slot, $"DebugProfile/{slot}");

    /// <summary>A company with all its files.</summary>
    private static void LoadGamesComProfile(KrProfileSlot slot)
    {
        string folder = $"{KrFileManager.StreamingAssetsPath}/GamesComProfile/{slot}";
        if (!Directory.Exists(folder)) return;
        // Must come before the copying, or it would delete the new files.
        KrProfileManager.DeleteProfile(slot);
        foreach (string file in Directory.EnumerateFiles(folder))
        {
            // The .krp file gets the path the slot expects, the others keep their names. Of
            // several .krp files the last one copied would remain.
            bool isProfile = Path.GetExtension(file) == ".krp";
            string target = isProfile
                ? KrProfileManager.GetActiveProfileDataPath(slot)
                : KrProfileManager.GetProfilePath(slot) + Path.GetFileName(file);
            File.Copy(file, target, overwrite: true);
        }
        KrProfileManager.LoadProfileData();
    }

    private void LoadGamescomProfiles()
    {
        foreach (KrProfileSlot slot in allSlots) LoadGamesComProfile(slot);
        // The slots on screen still show the replaced companies until this.
        RefreshImmediate();
    }
}
