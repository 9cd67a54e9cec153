namespace Kr;

/// <summary>The player's skills.</summary>
public static partial class KrSkillSystem
{
    public static KrSkillProperties SkillProperties { get; private set; } = new();
}
