namespace Kr;

/// <summary>Keys and their values, side by side. Whoever needs it makes both arrays.</summary>
[Unused]
public sealed class KrFixLengthDictionary<TKey, TValue>
{
    public TKey[]? keys;
    public TValue[]? values;
}
