using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Writes a tree of objects, a line for each value that can be set from outside. Members are sorted by name, so that it doesn't matter
/// where in its class one stands.
/// </summary>
internal sealed class TemplateText(StringBuilder text, SceneObject root)
{
    private const BindingFlags Settable = BindingFlags.Public | BindingFlags.Instance;

    /// <summary>Of a longer list, such as the heights of a site, there is only a fingerprint.</summary>
    private const int LongestLine = 1000;

    private static readonly Dictionary<Type, MemberInfo[]> members = [];

    /// <summary>Numbers of the records that were written. Several things may hold the same one, also one that they lie in.</summary>
    private readonly Dictionary<object, int> written = new(ReferenceEqualityComparer.Instance);

    public void Write() => WriteObject(root);

    private void WriteObject(SceneObject thing)
    {
        Transform place = thing.Transform;
        text.Append(PathOf(thing)).Append('\n');
        Line(1, "place", $"{Plain(place.LocalPosition)} {Plain(place.LocalRotation)} {Plain(place.LocalScale)}");
        Line(1, "active, layer, tag", $"{thing.ActiveSelf} {thing.Layer} \"{thing.Tag}\"");
        foreach (Component component in thing.Components)
        {
            Line(1, component.GetType().Name, component.Enabled ? "" : "disabled");
            WriteMembers(component, 2);
        }
        for (int i = 0; i < place.ChildCount; i++) WriteObject(place.GetChild(i).Object);
    }

    private void WriteMembers(object owner, int depth)
    {
        foreach (MemberInfo member in MembersOf(owner.GetType())) WriteValue(member.Name, ValueOf(member, owner), depth);
    }

    private void WriteValue(string name, object? value, int depth)
    {
        if (InOneWord(value) is { } word)
        {
            Line(depth, name, word);
            return;
        }
        if (value is IDictionary table) WriteTable(name, table, depth);
        else if (value is IEnumerable list) WriteList(name, [.. list], depth);
        else WriteRecord(name, value!, depth);
    }

    private void WriteRecord(string name, object record, int depth)
    {
        string kind = record.GetType().Name;
        if (!record.GetType().IsValueType)
        {
            bool isNew = written.TryAdd(record, written.Count + 1);
            kind += $" #{written[record]}";
            if (!isNew)
            {
                Line(depth, name, $"{kind}, see above");
                return;
            }
        }
        Line(depth, name, kind);
        WriteMembers(record, depth + 1);
    }

    private void WriteTable(string name, IDictionary table, int depth)
    {
        var rows = new SortedDictionary<string, object?>(StringComparer.Ordinal);
        foreach (DictionaryEntry row in table) rows.Add(InOneWord(row.Key) ?? row.Key.ToString()!, row.Value);
        Line(depth, name, $"{rows.Count} rows");
        foreach (var (key, value) in rows) WriteValue(key, value, depth + 1);
    }

    private void WriteList(string name, object?[] items, int depth)
    {
        string?[] words = Array.ConvertAll(items, InOneWord);
        if (!words.Contains(null))
        {
            string line = string.Join(", ", words);
            Line(depth, name, line.Length <= LongestLine ? $"[{line}]" : $"{items.Length} values, {FingerprintOf(line)}");
            return;
        }
        Line(depth, name, $"{items.Length} items");
        for (int i = 0; i < items.Length; i++) WriteValue($"{i}", items[i], depth + 1);
    }

    private static string FingerprintOf(string line) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(line)));

    /// <summary>Null for what has parts that are worth lines of their own.</summary>
    private string? InOneWord(object? value) => value switch
    {
        null => "null",
        string words => $"\"{words.ReplaceLineEndings("\\n")}\"",
        EngineObject { IsDestroyed: true } => "null",
        SceneObject thing => $"-> {PathOf(thing)}",
        Transform place => $"-> {PathOf(place.Object)}",
        Component part => $"-> {PathOf(part.Object)} ({part.GetType().Name})",
        EngineObject asset => asset.ToString(),
        Delegate or Type or Task => value.GetType().Name, // compilers name methods as they like
        Enum or bool => value.ToString(),
        IFormattable or Quaternion => Plain(value),
        Color tint => Plain(new Vector4(tint.R, tint.G, tint.B, tint.A)),
        ICollection { Count: 0 } => "none",
        IEnumerable => null,
        _ => MembersOf(value.GetType()).Length == 0 ? value.GetType().Name : null,
    };

    private static string Plain(object value) => value switch
    {
        Quaternion turn => string.Create(CultureInfo.InvariantCulture, $"<{turn.X}, {turn.Y}, {turn.Z}, {turn.W}>"),
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString()!,
    };

    private void Line(int depth, string name, string value) =>
        text.Append(' ', depth * 2).Append(name).Append(value.Length > 0 ? ": " : "").Append(value).Append('\n');

    /// <summary>From the root of the template. What lies outside of it has its whole path.</summary>
    private string PathOf(SceneObject thing) => thing == root ? "." : thing.Path.Replace(root.Path + "/", "./");

    private static object? ValueOf(MemberInfo member, object owner) =>
        member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner);

    /// <summary>Public fields, and properties with a public setter, but for those that the engine gives to every component.</summary>
    private static MemberInfo[] MembersOf(Type type)
    {
        if (members.TryGetValue(type, out MemberInfo[]? known)) return known;
        IEnumerable<MemberInfo> fields = type.GetFields(Settable);
        IEnumerable<MemberInfo> properties = type.GetProperties(Settable)
            .Where(static property => property.GetMethod?.IsPublic == true && property.SetMethod?.IsPublic == true
                && property.GetIndexParameters().Length == 0);
        return members[type] = [.. fields.Concat(properties)
            .Where(static member => member.DeclaringType != typeof(Component) && member.DeclaringType != typeof(EngineObject))
            .OrderBy(static member => member.Name, StringComparer.Ordinal)];
    }
}
