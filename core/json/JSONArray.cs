/*
 * Keeps values in order, with JSONNull in place of null, and reads a lazy element when it is first
 * asked for.
 */
namespace Kr.JSON;

public sealed class JSONArray : JSONValue
{
    private readonly List<JSONValue> values = [];

    public int Count => values.Count;

    public override JSONValue this[int index] => GetValue(index);

    public void Add(JSONValue? value) => values.Add(value ?? JSONNull.Null);

    public JSONValue GetValue(int index)
    {
        if (index < 0 || index >= Count)
            throw new IndexOutOfRangeException($"Given index {index} is not in the possible range from 0 to {Count}");
        // The value read takes the lazy one's place, so later calls give the same object.
        return values[index] is JSONLazyValue lazy ? values[index] = lazy.ReplaceWithValue() : values[index];
    }
}
