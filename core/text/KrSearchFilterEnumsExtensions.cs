/*
 * Turns operators into short signs by a fixed table for each enum. A value without an entry throws
 * instead of giving an empty label, so a new operator needs its line here.
 */
namespace Kr;

/// <summary>The short labels under which operators are shown.</summary>
[Unused]
public static class KrSearchFilterEnumsExtensions
{
    public static string ToLabelString(this LogicOperator op) => op switch
    {
        LogicOperator.AND => "&&",
        LogicOperator.OR => "||",
        _ => throw new ArgumentOutOfRangeException(nameof(op), op, null),
    };

    /// <summary>
    /// The exclamation mark negates the sign behind it: CONTAINS is "{}" and NOT_CONTAINS is "!{}".
    /// </summary>
    public static string ToLabelString(this ConditionOperator op) => op switch
    {
        ConditionOperator.EQUALS => "==",
        ConditionOperator.CONTAINS => "{}",
        ConditionOperator.GREATER_THAN => ">",
        ConditionOperator.LESS_THAN => "<",
        ConditionOperator.NOT_EQUALS => "!=",
        ConditionOperator.NOT_CONTAINS => "!{}",
        _ => throw new ArgumentOutOfRangeException(nameof(op), op, null),
    };
}
