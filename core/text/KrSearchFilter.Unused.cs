/*
 * Tests booleans, numbers, objects and flags against the filter's reference values, under the same
 * condition field as texts and dates. Operators that a method doesn't handle itself end in
 * IsPassed, which gives false for them without a warning.
 */
namespace Kr;

// What the delivered game never uses.
public partial class KrSearchFilter
{
    [Unused] public bool BoolCompare(bool value) => IsPassed(value == compareBoolValue);

    [Unused]
    public bool IntCompare(int value) => condition switch
    {
        ConditionOperator.GREATER_THAN => value > compareIntValue,
        ConditionOperator.LESS_THAN => value < compareIntValue,
        _ => IsPassed(value == compareIntValue),
    };

    [Unused]
    public bool FloatCompare(float value) => condition switch
    {
        ConditionOperator.GREATER_THAN => value > compareFloatValue,
        ConditionOperator.LESS_THAN => value < compareFloatValue,
        _ => IsPassed(AreClose(value, compareFloatValue)),
    };

    [Unused] public bool ObjectCompare(EngineObject? value) => IsPassed(value == compareObjectValue);

    [Unused]
    public bool FlagsEnumCompare(Enum value) => condition switch
    {
        ConditionOperator.CONTAINS => HasReferenceFlags(value),
        ConditionOperator.NOT_CONTAINS => !HasReferenceFlags(value),
        _ => EnumCompare(value),
    };

    /// <summary>
    /// All bits of the reference must be set: 6 has the flags of 2, but 5 lacks those of 3, as 5
    /// &amp; 3 is 1. A missing reference converts to 0, which any value contains.
    /// </summary>
    private bool HasReferenceFlags(Enum value)
    {
        long flags = Convert.ToInt64(enumCompareValue);
        return (Convert.ToInt64(value) & flags) == flags;
    }

    /// <summary>
    /// The tolerance grows with the larger number, about 0.001 at 1000. The tiny floor lets 0 equal
    /// 0, since the test is strict.
    /// </summary>
    private static bool AreClose(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);
}
