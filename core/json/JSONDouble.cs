namespace Kr.JSON;

/// <summary>A number with a fraction.</summary>
public sealed class JSONDouble(double value) : JSONValue
{
    public readonly double value = value;
}
