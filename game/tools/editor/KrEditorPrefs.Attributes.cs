/*
 * Saves and loads the fields and properties of an object that carry the KrEditorPreference mark.
 * MembersOf finds them by reflection and wraps each in a Member, which hides whether it is a field
 * or a property. Saving compares each value with the default of its mark and stores or removes it;
 * loading reads it back and falls back to the same default.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Kr.Editor;

// Members that keep their values by themselves, marked by KrEditorPreference.
public static partial class KrEditorPrefs
{
    private const BindingFlags Anywhere =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    /// <summary>Stores all marked members. What has its default value is removed.</summary>
    public static void SaveAttributePreferences(object targetObject)
    {
        bool hasChanged = false;
        // The operator doesn't stop at the first true, so the remaining members are kept too.
        foreach (Member member in MembersOf(targetObject)) hasChanged |= Keep(member, member.Get());
        if (hasChanged) Save();
    }

    public static void LoadAttributePreferences(object targetObject)
    {
        foreach (Member member in MembersOf(targetObject))
            member.Set(Get(member.Mark.section, member.Mark.key, member.Type, DefaultOf(member)));
    }

    private static bool Keep(Member member, object? value)
    {
        string section = member.Mark.section;
        string key = member.Mark.key;
        // Without a default there is nothing to compare with, so the value goes straight to Set.
        if (member.Mark.defaultValue.Length == 0) return Set(section, key, value);
        if (value is not IList list)
            return Equals(value, member.Mark.defaultValue[0]) ? DeleteKey(section, key) : Set(section, key, value);
        var usual = (IList)DefaultOf(member)!;
        // Lists are compared by their elements in order, as two separate lists with equal contents
        // aren't Equals.
        bool isUsual = list.Cast<object?>().SequenceEqual(usual.Cast<object?>());
        return isUsual ? DeleteList(section, key) : Set(section, key, value);
    }

    private static object? DefaultOf(Member member)
    {
        object[] usual = member.Mark.defaultValue;
        if (usual.Length == 0) return null;
        if (!typeof(IList).IsAssignableFrom(member.Type)) return usual[0];
        var list = (IList)Activator.CreateInstance(member.Type)!;
        Type element = member.Type.GetGenericArguments()[0];
        // The mark may hold another number type than the list: 1 and 2 become 1f and 2f for a list
        // of float.
        foreach (object value in usual) list.Add(Convert.ChangeType(value, element, CultureInfo.InvariantCulture));
        return list;
    }

    private static IEnumerable<Member> MembersOf(object target)
    {
        // Private members that a base class declares aren't among these.
        foreach (MemberInfo info in target.GetType().GetMembers(Anywhere))
            if (info is FieldInfo or PropertyInfo && info.GetCustomAttributes<KrEditorPreference>().FirstOrDefault() is { } mark)
                yield return new Member(target, info, mark);
    }

    private sealed record Member(object Target, MemberInfo Info, KrEditorPreference Mark)
    {
        public Type Type => Info is FieldInfo member ? member.FieldType : ((PropertyInfo)Info).PropertyType;

        public object? Get() => Info is FieldInfo member ? member.GetValue(Target) : ((PropertyInfo)Info).GetValue(Target);

        public void Set(object? value)
        {
            if (Info is FieldInfo member) member.SetValue(Target, value);
            else ((PropertyInfo)Info).SetValue(Target, value);
        }
    }
}
