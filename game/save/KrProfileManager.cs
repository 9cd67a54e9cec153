using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>Knows the three slots, the profile in each, and the one that is played. The whole game reaches the player through it.</summary>
public static partial class KrProfileManager
{
    private static readonly KrProfileSlot[] slots = [KrProfileSlot.Slot01, KrProfileSlot.Slot02, KrProfileSlot.Slot03];

    private static KrProfile[] profiles = [];

    /// <summary>Undefined at the start menu.</summary>
    public static KrProfileSlot ActiveSlot { get; private set; }

    /// <summary>A company is played. Machines on show belong to none.</summary>
    public static bool IsAnyActive => ActiveSlot != KrProfileSlot.Undefined;

    /// <summary>Only to be read while a slot is active.</summary>
    public static KrProfile ActiveProfile => GetProfile(ActiveSlot);

    /// <summary>The files beside the profile that belong to the game in play; null while no slot is active.</summary>
    public static KrSlotFiles? ActiveFiles => ActiveSlot == KrProfileSlot.Undefined ? null : GetFiles(ActiveSlot);

    public static bool AllProfilesNew => profiles.All(static profile => profile.newProfile);

    public static bool HasCloudSyncProfiles => profiles.Any(static profile => profile.useCloudSync);

    private static KrProfile.PlayerData? ActiveData => ActiveSlot == KrProfileSlot.Undefined ? null : ActiveProfile.Data;

    /// <summary>Called once, at the start of the program.</summary>
    public static void Init()
    {
        try
        {
            MkDir(GetSavegamePath());
            foreach (KrProfileSlot slot in slots) CreateProfileFolder(GetProfilePath(slot));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, GetSavegamePath()); }
        SetInitialValues();
        KrEvents.ConditionStateChanged += OnConditionStateChange;
        KrEvents.SubmissionStateChanged += OnSubMissionStateChange;
        KrEvents.MissionStateChanged += OnMissionStateChange;
    }

    /// <summary>Leaves the game in play and reads the heads of all profiles for the start menu.</summary>
    public static void SetInitialValues()
    {
        ActiveSlot = KrProfileSlot.Undefined;
        LoadProfileData();
        string found = string.Concat(
            from profile in profiles
            where profile.profileSlot != KrProfileSlot.Undefined
            select $"\nName: '{profile.profileName}' | Slot: {profile.profileSlot} | Profile Version: {profile.ProfileVersion}");
        if (found.Length > 0) Log.Info("[KrProfileManager]: Found Profiles:" + found);
    }

    /// <summary>Reads all slots again. Needed whenever something else has changed their files.</summary>
    public static void LoadProfileData() => profiles = Array.ConvertAll(slots, KrSerializableObjectManager.LoadProfile);

    public static KrProfile GetProfile(KrProfileSlot slot) => profiles[(int)slot - 1];

    /// <summary>Chooses the company to play and reads all of its profile.</summary>
    public static void SetActiveSlot(KrProfileSlot slot)
    {
        ActiveSlot = slot;
        if (slot == KrProfileSlot.Undefined) return;
        profiles[(int)slot - 1] = KrSerializableObjectManager.LoadProfile(slot);
        ActiveProfile.Data.Activate();
    }

    /// <summary>Deletes a company with its backups and its ground, and puts a new profile in its place.</summary>
    public static void DeleteProfile(KrProfileSlot slot)
    {
        string folder = GetProfilePath(slot), deleted = $"{GetSavegamePath()}deleted";
        if (Directory.Exists(deleted)) Directory.Delete(deleted, true);
        // Moved away first: a company that is half deleted must not come back from its backups.
        if (Directory.Exists(folder)) Directory.Move(folder, deleted);
        CreateProfileFolder(folder);
        if (Directory.Exists(deleted)) Directory.Delete(deleted, true);
        profiles[(int)slot - 1] = new KrProfile(true);
    }

    public static bool HomebaseExtensionWorkshopBuilt(KrEVOStage evoStage) => ActiveData?.WorkshopBuilt(evoStage) ?? false;

    public static bool HomebaseExtensionGasstationBuilt(KrEVOStage evoStage) => ActiveData?.GasstationBuilt(evoStage) ?? false;

    public static int HomebaseExtensionWorkshopsBuilt() => ActiveData?.WorkshopsBuilt ?? 0;

    public static int HomebaseExtensionGasstationsBuilt() => ActiveData?.GasstationsBuilt ?? 0;
}
