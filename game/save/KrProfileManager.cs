using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Kr.Persistence;

/// <summary>Knows the three slots, the profile in each, and the one that is played. The whole game reaches the player through it.</summary>
public static class KrProfileManager
{
    private static readonly KrProfileSlot[] slots = [KrProfileSlot.Slot01, KrProfileSlot.Slot02, KrProfileSlot.Slot03];

    private static KrProfile[] profiles = [];

    /// <summary>Begins the line of the log that has the players' names.</summary>
    internal const string FoundProfiles = "[KrProfileManager]: Found Profiles:";

    private const int ReminderInterval = 900, ReminderLevel = 2, ReminderMoney = 150000;

    private static readonly KrUIReminderNotification notificationReminder =
        new(HomebaseExtensionEval, NotificationCallback, ReminderInterval, initialCheck: false, important: false);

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
        if (found.Length > 0) Log.Info(FoundProfiles + found);
    }

    /// <summary>Reads all slots again. Needed whenever something else has changed their files.</summary>
    public static void LoadProfileData() => profiles = Array.ConvertAll(slots, KrSerializableObjectManager.LoadProfile);

    public static KrProfile GetProfile(KrProfileSlot slot) => profiles[(int)slot - 1];

    /// <summary>
    /// A slot without a single file, as a company that can't be read leaves its own there; Undefined when there is none.
    /// </summary>
    internal static KrProfileSlot FindFree(Predicate<KrProfileSlot> isWanted) =>
        Array.Find(slots, slot => isWanted(slot) && IsFree(slot));

    internal static bool IsFree(KrProfileSlot slot)
    {
        if (GetProfile(slot) is not { newProfile: true, IsOutOfReach: false }) return false;
        return !HoldsFiles(GetProfilePath(slot));
    }

    private static bool HoldsFiles(string folder) =>
        Directory.Exists(folder) && Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Any();

    /// <summary>Moves a company into a free slot with all that belongs to it. At any moment it is whole in one of the two.</summary>
    internal static void MoveInto(KrProfileSlot slot, string company)
    {
        string place = GetProfilePath(slot);
        if (HoldsFiles(place)) throw new IOException($"{slot} isn't free any more."); // the cloud's may have come while the player chose
        if (Directory.Exists(place)) Directory.Delete(place, recursive: true);
        HeldFile.Await(() => Directory.Move(company, place));
    }

    /// <summary>Chooses the company to play and reads all of its profile.</summary>
    public static void SetActiveSlot(KrProfileSlot slot)
    {
        ActiveSlot = slot;
        if (slot == KrProfileSlot.Undefined) return;
        profiles[(int)slot - 1] = KrSerializableObjectManager.LoadProfile(slot);
        ActiveProfile.Data.Activate();
    }

    /// <summary>
    /// Deletes a company with its backups and its ground, and puts a new profile in its place. Where its files can't be moved it fails, and
    /// the company stays whole.
    /// </summary>
    public static void DeleteProfile(KrProfileSlot slot)
    {
        NoteDeletion(slot);
        string folder = GetProfilePath(slot), deleted = $"{GetSavegamePath()}deleted";
        if (Directory.Exists(deleted)) Directory.Delete(deleted, true);
        // Moved away first: a company that is half deleted must not come back from its backups.
        if (Directory.Exists(folder)) Directory.Move(folder, deleted);
        profiles[(int)slot - 1] = new KrProfile(true);
        try
        {
            CreateProfileFolder(folder);
            if (Directory.Exists(deleted)) Directory.Delete(deleted, true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, deleted); // the company is gone all the same; what is left goes with the next one
        }
    }

    private static void NoteDeletion(KrProfileSlot slot)
    {
        try
        {
            // The cloud stays as it is when a company goes that was kept here only: other computers may play what lies there.
            if (!GetProfile(slot).useCloudSync) KrGameServices.ForgetGivenUp(slot);
            else if (CompanyHistory.Read(slot) is { } company) KrGameServices.GiveUp(slot, company);
        }
        // On a full disk the player deletes a company to make room. At worst it comes back from the cloud.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, slot); }
    }

    public static bool HomebaseExtensionWorkshopBuilt(KrEVOStage evoStage) => ActiveData?.WorkshopBuilt(evoStage) ?? false;

    public static bool HomebaseExtensionGasstationBuilt(KrEVOStage evoStage) => ActiveData?.GasstationBuilt(evoStage) ?? false;

    [Unused] public static int HomebaseExtensionWorkshopsBuilt() => ActiveData?.WorkshopsBuilt ?? 0;

    public static int HomebaseExtensionGasstationsBuilt() => ActiveData?.GasstationsBuilt ?? 0;

    private static void OnMissionStateChange(KrMissionStateChangeArgs args)
    {
        if (args.oldState != KrMissionState.Active) return;
        KrMissionMetaData mission = args.mission.metaData;
        if (args.newState == KrMissionState.Aborted) ActiveProfile.IncreaseAbortedMission(mission.missionID);
        if (args.newState == KrMissionState.Finished)
            ActiveProfile.IncreaseFinishedMission(mission.missionID, args.mission.PlayedTime,
                mission.missionType == KrMissionType.Tutorial);
    }

    private static void OnSubMissionStateChange(KrSubmissionStateChangeArgs args)
    {
        if (args.oldState != KrSubmissionState.Active) return;
        KrSubmission submission = args.submission;
        string missionID = submission.Mission.metaData.missionID;
        if (args.newState is KrSubmissionState.Finished or KrSubmissionState.PartiallyFinished)
            ActiveProfile.IncreaseFinishedSubMissions(missionID, submission.UID, submission.PlayedTime);
        if (args.newState == KrSubmissionState.Aborted) ActiveProfile.IncreaseAbortedSubMission(missionID, submission.UID);
    }

    private static void OnConditionStateChange(KrMissionConditionStateChangeArgs args)
    {
        if (args.oldState != KrMissionConditionState.Active) return;
        KrMissionCondition condition = args.condition;
        string missionID = condition.Mission.metaData.missionID;
        string submissionID = condition.Submission.UID;
        if (args.newState == KrMissionConditionState.Fulfilled)
            ActiveProfile.IncreaseFinishedConditions(missionID, submissionID, condition.UID, condition.PlayedTime, KrMachineCategory.None);
        if (args.newState == KrMissionConditionState.Aborted)
            ActiveProfile.IncreaseAbortedConditions(missionID, submissionID, condition.UID);
    }

    /// <summary>All folders end with a separator, the system's own: players read these paths.</summary>
    public static string GetSavegamePath() => FolderIn(KrFileManager.PersistentDataPath, "Profiles");

    public static string GetControllerMappingPath() => FolderIn(KrFileManager.PersistentDataPath, "ControllerMappings");

    public static string GetProfilePath(KrProfileSlot slot) => FolderIn(GetSavegamePath(), $"0{(int)slot}");

    private static string FolderIn(string parent, string name) => Path.Combine(parent, name) + Path.DirectorySeparatorChar;

    /// <summary>The folder of the active slot; null without one. Files in it are written through <see cref="ActiveFiles"/>.</summary>
    public static string? GetCurrentProfilePath() => ActiveSlot == KrProfileSlot.Undefined ? null : GetProfilePath(ActiveSlot);

    public static string GetActiveProfileDataPath(KrProfileSlot slot) => GetProfilePath(slot) + GetProfileFileName(slot);

    public static string GetActiveProfileDataPath() => GetActiveProfileDataPath(ActiveSlot);

    /// <summary>The path of a profile within the folder of persistent data.</summary>
    public static string GetRelativProfileDataPath(KrProfileSlot slot) => $"Profiles/0{(int)slot}/{GetProfileFileName(slot)}";

    [Unused] public static string GetRelativProfileDataPath() => GetRelativProfileDataPath(ActiveSlot);

    public static string GetBackupProfilePath(KrProfileSlot slot) => GetProfilePath(slot) + "bak";

    [Unused] public static string GetActiveBackupProfilePath() => GetBackupProfilePath(ActiveSlot);

    internal static string GetProfileFileName(KrProfileSlot slot) => $"Data0{(int)slot}.krp";

    internal static KrSlotFiles GetFiles(KrProfileSlot slot) => new(GetProfilePath(slot), GetProfileFileName(slot));

    public static void MkDir(string path) => Directory.CreateDirectory(path);

    public static void CreateProfileFolder(string path) => MkDir(Path.Combine(path, "bak"));

    /// <summary>Lets the player be reminded of home-base extensions that can be built.</summary>
    public static void RegisterNotification()
    {
        if (!KrUINotificationManager.Instance.IsReminderRegistered(notificationReminder))
            KrUINotificationManager.Instance.AddReminder(notificationReminder);
    }

    internal static bool HomebaseExtensionEval()
    {
        KrProfile profile = ActiveProfile;
        if (profile.PlayerLevel <= ReminderLevel && profile.PlayerMoney < ReminderMoney) return false;
        foreach (KrHomebaseExtension extension in profile.Data.AllHomeBaseExtensions)
        {
            if (extension.Location > profile.PlayerUnlockedEVOStage) continue;
            extension.InitUIElements();
            if (!extension.IsBuilt() && !extension.IsLocked()) return true;
        }
        return false;
    }

    private static void NotificationCallback() =>
        KrUIWindowController.ShowMessageWindow(KrText.AvailableExtension_Description.Translate(), 3);
}
