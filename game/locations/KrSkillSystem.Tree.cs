/*
 * Builds the skill tree as one table, in which each entry ties texts to a method of the
 * KrSkillProperties object that it changes. AllSkillBranches has it made on first use, and
 * building it only hands the methods over without calling them. Learning, or restoring a saved
 * company, then goes through a branch skill by skill. A save holds just a level for each branch,
 * so the order of skills within a branch is part of the saved data.
 */
using Kr.Localization;

namespace Kr;

// What can be learned: five branches of four skills each.
public static partial class KrSkillSystem
{
    /// <summary>The whole earthmoving branch. Buckets and beds lack as much of their capacity while nothing of it is learned.</summary>
    internal const float FullEarthCapacity = 0.2f;

    /// <summary>
    /// The methods are bound to the object passed in, so tree and properties belong together;
    /// ResetSkillSystem drops both, as an old tree would go on changing old properties. Where a
    /// branch repeats one method, the values are totals and not steps: the fourth earthmoving skill
    /// sets 0.2, which is the whole branch, while adding all four up would give 0.5.
    /// </summary>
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

    /// <summary>
    /// Skills take their levels in the order given, the first being level 1. The highest level is
    /// fixed at MaxSkillBranchLevel and not counted from the skills, so a branch with three or five
    /// would still compile but no longer fit it.
    /// </summary>
    private static KrSkillBranch Branch(SkillBranchID id, KrText title, KrText info, params ReadOnlySpan<KrSkill> skills)
    {
        var branch = new KrSkillBranch(id, title, info, MaxSkillBranchLevel);
        foreach (KrSkill skill in skills) branch.AddSkill(skill);
        return branch;
    }

    /// <summary>
    /// The value carries its sign: what lowers a price or a cost is negative, such as -0.1 for
    /// renting machines, and what raises a gain or a speed is positive.
    /// </summary>
    private static KrModifierSkill Modifier(KrText name, KrText tooltip, KrModifierSkill.SkillAction onLearn, float value) =>
        new() { skillName = name, skillTooltipp = tooltip, onLearn = onLearn, modValue = value };

    /// <summary>
    /// Has no modValue, so the method alone decides what is gained: a company saved at level 2 of
    /// Transport gets the first two unlocks again.
    /// </summary>
    private static KrUnlockSkill Unlock(KrText name, KrText tooltip, KrUnlockSkill.SkillAction onLearn) =>
        new() { skillName = name, skillTooltipp = tooltip, onLearn = onLearn };
}
