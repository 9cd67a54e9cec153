/*
 * Holds a text that may be null, which JSONWriter then writes as null.
 */
namespace Kr.JSON;

/// <summary>A text.</summary>
public sealed class JSONString(string? value) : JSONValue
{
    public readonly string? value = value;
}
