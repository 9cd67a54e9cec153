namespace Kr.JSON;

/// <summary>Named values in the order in which they were added.</summary>
public sealed class JSONObject : JSONValue
{
    private readonly OrderedDictionary<string, JSONValue> values = [];

    public int Count => values.Count;

    public IReadOnlyList<string> Keys => values.Keys;

    public override JSONValue this[string key] => GetValue(key);

    /// <summary>Fails when the key is there already.</summary>
    public void Add(string key, JSONValue? value) => values.Add(key, value ?? JSONNull.Null);

    /// <summary>Replaces a value in its place, or adds it.</summary>
    [Unused] public void SetValue(string key, JSONValue? value) => values[key] = value ?? JSONNull.Null;

    public JSONValue GetValue(string key)
    {
        if (!values.TryGetValue(key, out JSONValue? value)) throw new KeyNotFoundException($"Key {key} is not present in jsonobject");
        return value is JSONLazyValue lazy ? values[key] = lazy.ReplaceWithValue() : value;
    }

    public bool ContainsKey(string key) => values.ContainsKey(key);
}
