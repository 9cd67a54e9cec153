using Kr.Core;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>The player's skills, and what they have changed.</summary>
public static class KrSkillSystem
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

    /// <summary>The whole earthmoving branch. Buckets and beds lack as much of their capacity while nothing of it is learned.</summary>
    internal const float FullEarthCapacity = 0.2f;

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
        SkillReminder ??= new(HasSkillPoints, ShowReminder, ReminderInterval, initialCheck: false, important: false);
        KrUINotificationManager reminders = KrUINotificationManager.Instance;
        if (!reminders.IsReminderRegistered(SkillReminder)) reminders.AddReminder(SkillReminder);
    }

    [Unused]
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

    // How the player spends skill points, and finds the skills again in the next game.

    /// <summary>Points that are left to spend.</summary>
    public static int FreePoints =>
        Math.Min(KrProfileManager.ActiveProfile.Data.AvailableSkillPoints, KrBalancingManager.Instance.MaxSkillPoints);

    /// <summary>There is a point for the next skill of the branch.</summary>
    public static bool CanLearn(KrSkillBranch branch) => !branch.Mastered && FreePoints > 0;

    /// <summary>Learns the next skill of a branch for a point. False when the branch is mastered or no point is left.</summary>
    public static bool Learn(KrSkillBranch branch)
    {
        if (!CanLearn(branch)) return false;
        branch.IncreaseLevel();
        KrProfileManager.ActiveProfile.Data.SetSkillbranchLevel(branch.SkillBranchID, branch.Level, fromFile: false);
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (machine) machine.NotifySkillTreeChange();
        KrAdministration.SaveCompany();
        return true;
    }

    /// <summary>Begins with what the company that is played now has learned.</summary>
    internal static void Restore()
    {
        ResetSkillSystem();
        foreach ((SkillBranchID branch, int level) in KrProfileManager.ActiveProfile.Data.LearnedSkills) SetBranchLevel(branch, level);
    }

    // What can be learned: five branches of four skills each.

    private static List<KrSkillBranch> MakeTree(KrSkillProperties now) =>
    [
        Branch(SkillBranchID.MoneyXP, KrText.Skill_Branch_MoneyXP_Titel, KrText.Skill_Branch_MoneyXP_Info,
            Modifier(KrText.Skill_MoneyXP_01_Titel, KrText.Skill_MoneyXP_01_Tooltipp, now.SetMoneyXpBonus, 0.05f),
            Modifier(KrText.Skill_MoneyXP_01_Titel, KrText.Skill_MoneyXP_01_Tooltipp, now.SetMoneyXpBonus, 0.1f),
            Modifier(KrText.Skill_MoneyXP_01_Titel, KrText.Skill_MoneyXP_01_Tooltipp, now.SetMoneyXpBonus, 0.15f),
            Modifier(KrText.Skill_MoneyXP_01_Titel, KrText.Skill_MoneyXP_01_Tooltipp, now.SetMoneyXpBonus, 0.2f)),

        Branch(SkillBranchID.Business, KrText.Skill_Branch_Business_Titel, KrText.Skill_Branch_Business_Info,
            Modifier(KrText.Skill_Business_01_Titel, KrText.Skill_Business_01_Tooltipp, now.SetCargoDiscount, -0.2f),
            Modifier(KrText.Skill_Business_02_Titel, KrText.Skill_Business_02_Tooltipp, now.SetBulkReturnBonus, 0.25f),
            Modifier(KrText.Skill_Business_03_Titel, KrText.Skill_Business_03_Tooltipp, now.SetMachineRentalDiscount, -0.1f),
            Modifier(KrText.Skill_Business_04_Titel, KrText.Skill_Business_04_Tooltipp, now.SetMachinePurchaseDiscount, -0.1f)),

        Branch(SkillBranchID.Earthmoving, KrText.Skill_Branch_Earthmoving_Titel, KrText.Skill_Branch_Earthmoving_Info,
            Modifier(KrText.Skill_Earthmoving_01_Titel, KrText.Skill_Earthmoving_01_Tooltipp, now.SetEarthCapacity, 0.05f),
            Modifier(KrText.Skill_Earthmoving_01_Titel, KrText.Skill_Earthmoving_01_Tooltipp, now.SetEarthCapacity, 0.1f),
            Modifier(KrText.Skill_Earthmoving_01_Titel, KrText.Skill_Earthmoving_01_Tooltipp, now.SetEarthCapacity, 0.15f),
            Modifier(KrText.Skill_Earthmoving_01_Titel, KrText.Skill_Earthmoving_01_Tooltipp, now.SetEarthCapacity, FullEarthCapacity)),

        Branch(SkillBranchID.Transport, KrText.Skill_Branch_Transport_Titel, KrText.Skill_Branch_Transport_Info,
            Unlock(KrText.Skill_Transport_01_Titel, KrText.Skill_Transport_01_Tooltipp, now.UnlockVirtualAssistantWorker),
            Unlock(KrText.Skill_Transport_02_Titel, KrText.Skill_Transport_02_Tooltipp, now.UnlockCargoMerchantLoad),
            Unlock(KrText.Skill_Transport_03_Titel, KrText.Skill_Transport_03_Tooltipp, now.UnlockCargoSiteDelivery),
            Modifier(KrText.Skill_Transport_04_Titel, KrText.Skill_Transport_04_Tooltipp, now.SetMachineDeliveryDiscount, -0.5f)),

        Branch(SkillBranchID.Abrasion, KrText.Skill_Branch_Abrasion_Titel, KrText.Skill_Branch_Abrasion_Info,
            Modifier(KrText.Skill_Abrasion_01_Titel, KrText.Skill_Abrasion_01_Tooltipp, now.SetMachineRepairCostReduction, -0.25f),
            Modifier(KrText.Skill_Abrasion_02_Titel, KrText.Skill_Abrasion_02_Tooltipp, now.SetExtensionCostReduction, -0.25f),
            Modifier(KrText.Skill_Abrasion_03_Titel, KrText.Skill_Abrasion_03_Tooltipp, now.SetMachineRepairSpeed, 0.3f),
            Modifier(KrText.Skill_Abrasion_04_Titel, KrText.Skill_Abrasion_04_Tooltipp, now.SetMachineMaintainanceCost, -0.25f)),
    ];

    private static KrSkillBranch Branch(SkillBranchID id, KrText title, KrText info, params ReadOnlySpan<KrSkill> skills)
    {
        var branch = new KrSkillBranch(id, title, info, MaxSkillBranchLevel);
        foreach (KrSkill skill in skills) branch.AddSkill(skill);
        return branch;
    }

    private static KrModifierSkill Modifier(KrText name, KrText tooltip, KrModifierSkill.SkillAction onLearn, float value) =>
        new() { skillName = name, skillTooltipp = tooltip, onLearn = onLearn, modValue = value };

    private static KrUnlockSkill Unlock(KrText name, KrText tooltip, KrUnlockSkill.SkillAction onLearn) =>
        new() { skillName = name, skillTooltipp = tooltip, onLearn = onLearn };
}
