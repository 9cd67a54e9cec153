using Kr.Localization;

namespace Kr;

/// <summary>Skills that are learned one after the other.</summary>
public sealed class KrSkillBranch(SkillBranchID skillBranchID, KrText titel, KrText info, int capacity)
{
    private readonly List<KrSkill> skills = [];

    public SkillBranchID SkillBranchID { get; } = skillBranchID;

    public KrText Titel { get; } = titel;

    [Unused] public KrText Info { get; } = info;

    /// <summary>How many of its skills the player has learned.</summary>
    public int Level { get; private set; }

    public int MaxLevel => skills.Count;

    public bool Mastered => Level >= MaxLevel;

    /// <summary>The skill of a level; the first is 1.</summary>
    public KrSkill GetSkill(int level) => skills[level - 1];

    /// <summary>False when the branch has no room for another skill.</summary>
    public bool AddSkill(KrSkill skill)
    {
        if (skills.Count == capacity)
        {
            Log.Info($"Level Overflow <{skill.GetSkillName()}> Cannot add Skill.");
            return false;
        }
        skills.Add(skill);
        return true;
    }

    /// <summary>Learns the next skill, which counts for achievements. Not for a mastered branch.</summary>
    public void IncreaseLevel()
    {
        LearnNext();
        if (!Mastered) return;
        KrAchievementManager.IncreaseAchievement(KrAchievements.CompleteSkillBranch, 1);
        if (KrSkillSystem.AllSkillBranches.TrueForAll(static branch => branch.Mastered))
            KrAchievementManager.IncreaseAchievement(KrAchievements.GetAllSkills, 1);
    }

    /// <summary>Also used for skills that the company has learned before, which must not be celebrated again.</summary>
    internal void LearnNext()
    {
        skills[Level].IncreaseLevel();
        Level++;
    }
}
