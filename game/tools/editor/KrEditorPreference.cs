namespace Kr.Editor;

/// <summary>Keeps the value of a field or property among the developer's preferences.</summary>
/// <param name="defaultValue">With this value nothing is kept. For a list, its elements.</param>
[Unused]
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KrEditorPreference(string section, string key, params object[] defaultValue) : Attribute
{
    public readonly string section = section;
    public readonly string key = key;
    public readonly object[] defaultValue = defaultValue;

    public KrEditorPreference(string key, params object[] defaultValue) : this("", key, defaultValue) { }
}
