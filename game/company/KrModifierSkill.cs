using Kr.Localization;

namespace Kr;

/// <summary>A skill that changes a factor, such as a price.</summary>
public sealed class KrModifierSkill : KrSkill
{
    public delegate void SkillAction(float modValue);

    public float modValue;
    public SkillAction? onLearn;

    public override string GetSkillName() => skillName.Translate();

    /// <summary>The text names the change in percent.</summary>
    public override string GetTooltipp() => skillTooltipp.Translate((int)MathF.Round(Math.Abs(modValue) * 100));

    public override void OnLearn() => onLearn?.Invoke(modValue);

    public override void Reset()
    {
        level = 0;
        modValue = 0;
    }

    [Unused] public float GetModifierValue() => modValue;
}
