using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>The player's skills, and what they have changed.</summary>
public static partial class KrSkillSystem
{
    public const int MaxSkillBranchLevel = 4;

    /// <summary>Seconds between two reminders of free skill points, and for which one is shown.</summary>
    private const int ReminderInterval = 420;
    private const int ReminderDuration = 3;

    public static readonly IReadOnlyDictionary<SkillBranchID, KrSprite> skillIcons = new Dictionary<SkillBranchID, KrSprite>
    {
        [SkillBranchID.MoneyXP] = KrSprite.x60_Icon_Skill_MoneyXP,
        [SkillBranchID.Business] = KrSprite.x60_Icon_Skill_Business,
        [SkillBranchID.Earthmoving] = KrSprite.x60_Icon_Skill_Earthmoving,
        [SkillBranchID.Transport] = KrSprite.x60_Icon_Skill_Transport,
        [SkillBranchID.Abrasion] = KrSprite.x60_Icon_Skill_Abrasion,
    };

    private static List<KrSkillBranch>? allSkillBranches;
    private static KrSkillProperties? skillproperties;

    public static List<KrSkillBranch> AllSkillBranches => allSkillBranches ??= MakeTree(SkillProperties);

    /// <summary>Everything counts as untrained until skills are learned.</summary>
    public static KrSkillProperties SkillProperties => skillproperties ??= new();

    /// <summary>Reminds the player of free skill points. Null before the first game.</summary>
    public static KrUIReminderNotification? SkillReminder { get; private set; }

    /// <summary>The skill at a level of a branch; the first level is 1.</summary>
    public static KrSkill GetSkillFromBranch(SkillBranchID id, int level) =>
        AllSkillBranches.Find(branch => branch.SkillBranchID == id)!.GetSkill(level);

    /// <summary>Learns the next skills of a branch again, as many as a saved company has.</summary>
    public static void SetBranchLevel(SkillBranchID id, int level)
    {
        if (AllSkillBranches.Find(branch => branch.SkillBranchID == id) is not { } found)
        {
            Log.Warning($"SkillBranch {id} was not found. This should not happen!");
            return;
        }
        for (int i = 0; i < level && !found.Mastered; i++) found.LearnNext();
    }

    /// <summary>Forgets everything that was learned.</summary>
    public static void ResetSkillSystem()
    {
        skillproperties = null;
        allSkillBranches = null;
    }

    /// <summary>Lets the player be reminded of free skill points.</summary>
    public static void RegisterNotification()
    {
        SkillReminder ??= new(HasSkillPoints, ShowReminder, ReminderInterval, initialCheck: false, important: true);
        KrUINotificationManager reminders = KrUINotificationManager.Instance;
        if (!reminders.IsReminderRegistered(SkillReminder)) reminders.AddReminder(SkillReminder);
    }

    public static void UnregisterNotification()
    {
        if (SkillReminder is not null) KrUINotificationManager.Instance.RemoveReminder(SkillReminder);
    }

    private static bool HasSkillPoints() => KrProfileManager.ActiveProfile.Data.AvailableSkillPoints > 0;

    private static void ShowReminder()
    {
        string text = KrText.SkillPointReminder_Description.Translate(KrProfileManager.ActiveProfile.Data.AvailableSkillPoints);
        KrUIWindowController.ShowMessageWindow(text, ReminderDuration, windowID: 0, soundOnOpen: false);
    }
}
