namespace Kr;

public static class DictionaryExtension
{
    /// <summary>Whether both hold the same keys with equal values.</summary>
    public static bool DictEquals<K, V>(this Dictionary<K, V> a, Dictionary<K, V> b) where K : notnull =>
        a.Count == b.Count && a.All(pair => b.TryGetValue(pair.Key, out V? other) && EqualityComparer<V>.Default.Equals(pair.Value, other));
}
