using Kr.Localization;

namespace Kr;

/// <summary>Something that the player can learn for a skill point.</summary>
public abstract class KrSkill
{
    /// <summary>0 until it is learned.</summary>
    public int level;
    public int maxLevel = 1;
    public KrText skillName;
    public KrText skillTooltipp;

    public abstract string GetTooltipp();

    public abstract string GetSkillName();

    public abstract void OnLearn();

    [Unused] public abstract void Reset();

    /// <summary>Learns the skill. False when there is no more to learn.</summary>
    public bool IncreaseLevel()
    {
        if (level >= maxLevel)
        {
            Log.Info("Max. Skill Level reached. Cannot increase anymore.");
            return false;
        }
        level++;
        OnLearn();
        return true;
    }
}
