/*
 * Holds one condition and tests values against it, with a method for each kind of value. The
 * caller picks the method, and the condition field picks the operator within it. Text and date
 * tests log a warning and fail on an operator that they don't know, while tests that go through
 * IsPassed just fail.
 */
using System.Globalization;

namespace Kr;

/// <summary>One condition of a filter: an operator and a value to compare with, one for each kind of value.</summary>
public partial class KrSearchFilter
{
    // Day, month, year, whatever the computer's language.
    private static readonly DateTimeFormatInfo germanDates = new()
    {
        ShortDatePattern = "dd.MM.yyyy", DateSeparator = ".", ShortTimePattern = "HH:mm", LongTimePattern = "HH:mm:ss",
    };

    /// <summary>
    /// No comparison here reads this; it only travels with the condition.
    /// </summary>
    public LogicOperator connection = LogicOperator.AND;
    public ConditionOperator condition = ConditionOperator.CONTAINS;
    public bool caseSensitive = true;
    public string compareStringValue = "";
    [Unused] public float compareFloatValue;
    [Unused] public int compareIntValue;
    [Unused] public EngineObject? compareObjectValue;
    [Unused] public Enum? enumCompareValue;
    public bool compareBoolValue = true;

    public KrSearchFilter() { }

    /// <summary>Copies the condition and its text.</summary>
    public KrSearchFilter(KrSearchFilter other)
    {
        // Only these four fields are taken over. The other reference values start at their
        // defaults, such as true for compareBoolValue.
        connection = other.connection;
        condition = other.condition;
        caseSensitive = other.caseSensitive;
        compareStringValue = other.compareStringValue;
    }

    public bool StringCompare(string value)
    {
        string reference = compareStringValue;
        if (!caseSensitive)
        {
            // Both sides are lowered by the current culture's rules, and only in local variables,
            // so the stored text keeps its case.
            value = value.ToLower();
            reference = reference.ToLower();
        }
        // Greater and less have no meaning for text here and end in FallThrough.
        return condition switch
        {
            ConditionOperator.EQUALS => value == reference,
            ConditionOperator.NOT_EQUALS => value != reference,
            ConditionOperator.CONTAINS => value.Contains(reference),
            ConditionOperator.NOT_CONTAINS => !value.Contains(reference),
            _ => FallThrough(),
        };
    }

    /// <summary>Compares dates written as "24.12.2024", with or without a time of day. Greater and less include equal dates.</summary>
    public bool DateCompare(string value)
    {
        // A date that can't be read on either side fails the test under every operator, NOT_EQUALS
        // included. A date without a time means midnight, so "24.12.2024" differs from "24.12.2024
        // 10:00".
        if (!TryReadDate(value, out DateTime date) || !TryReadDate(compareStringValue, out DateTime reference)) return false;
        return condition switch
        {
            ConditionOperator.EQUALS => date == reference,
            ConditionOperator.NOT_EQUALS => date != reference,
            ConditionOperator.GREATER_THAN => date >= reference,
            ConditionOperator.LESS_THAN => date <= reference,
            _ => FallThrough(),
        };
    }

    /// <summary>
    /// Equals needs the same enum type as well as the same value. Without a reference nothing is
    /// equal, so NOT_EQUALS passes.
    /// </summary>
    public bool EnumCompare(Enum value) => IsPassed(value.Equals(enumCompareValue));

    /// <summary>
    /// Any operator but these two gives false, whether the values are equal or not.
    /// </summary>
    private bool IsPassed(bool isEqual) =>
        condition == ConditionOperator.EQUALS && isEqual || condition == ConditionOperator.NOT_EQUALS && !isEqual;

    private bool FallThrough()
    {
        Log.Warning($"Fall through: ConditionOperator not found.{condition}");
        return false;
    }

    private static bool TryReadDate(string text, out DateTime date)
    {
        if (DateTime.TryParse(text, germanDates, out date)) return true;
        Log.Info($"DATE PARSE DIDN'T WORK....{text}");
        return false;
    }
}
