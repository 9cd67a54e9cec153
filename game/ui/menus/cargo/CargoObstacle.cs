using Kr.Localization;

namespace Kr.UI;

/// <summary>Why something can't be done with cargo now.</summary>
/// <param name="Skill">The player has to learn it first, and is led to it.</param>
public sealed record CargoObstacle(string Words, KrText? Skill = null)
{
    public static implicit operator CargoObstacle?(string? words) => words is null ? null : new(words);

    public static CargoObstacle ToLearn(KrText skill) => new(KrText.cargo_needsSkill.Translate(skill.Translate()), skill);
}
