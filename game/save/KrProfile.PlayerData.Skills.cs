namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerData
    {
        /// <summary>Kept in saved games but never asked: the points that are left follow from the level.</summary>
        private int availableSkillPoints, usedSkillPoints;

        /// <summary>The learned level of each branch. Saved games keep the branches in this order.</summary>
        public Dictionary<SkillBranchID, int> LearnedSkills { get; } = new()
        {
            [SkillBranchID.Business] = 0,
            [SkillBranchID.MoneyXP] = 0,
            [SkillBranchID.Earthmoving] = 0,
            [SkillBranchID.Transport] = 0,
            [SkillBranchID.Abrasion] = 0,
        };

        public int LearnedSkillsCount => LearnedSkills.Values.Sum();

        public int AvailableSkillPoints { get => Level - LearnedSkillsCount; set => availableSkillPoints = value; }

        [Unused] public int UsedSkillPoints => LearnedSkillsCount;

        public void SetSkillbranchLevel(SkillBranchID branchID, int lvl, bool fromFile)
        {
            string skill = KrSkillSystem.GetSkillFromBranch(branchID, lvl).GetSkillName();
            Log.Info($"[PlayerData]: Skill {(LearnedSkills.ContainsKey(branchID) ? "improved" : "learned")}: {skill} ({lvl})");
            LearnedSkills[branchID] = lvl;
            if (!fromFile) KrAnalytics.LogSkillAcquired($"{branchID}_{lvl:00}", 1 + LearnedSkillsCount, 1);
        }
    }
}
