/*
 * Passes its flag to a callback when IncreaseLevel has raised the level and calls OnLearn; without
 * a callback only the level changes.
 */
using Kr.Localization;

namespace Kr;

/// <summary>A skill that makes something possible.</summary>
public sealed class KrUnlockSkill : KrSkill
{
    public delegate void SkillAction(bool enable);

    public bool enable = true;
    public SkillAction? onLearn;

    public override string GetSkillName() => skillName.Translate();

    public override string GetTooltipp() => skillTooltipp.Translate();

    public override void OnLearn() => onLearn?.Invoke(enable);

    public override void Reset() => level = 0;
}
