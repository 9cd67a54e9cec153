namespace Kr.JSON;

/// <summary>A number without a fraction.</summary>
public sealed class JSONInt(int value) : JSONValue
{
    public readonly int value = value;
}
