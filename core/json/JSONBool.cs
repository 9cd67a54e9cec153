namespace Kr.JSON;

/// <summary>A truth value.</summary>
public sealed class JSONBool(bool value) : JSONValue
{
    public readonly bool value = value;
}
