/*
 * Keeps typed preferences as texts under a section and a key in one settings file. The typed
 * setters turn values into text and end in SetString, the getters start from GetString and parse.
 * Set and Get choose among them by type and spread a list over several keys. On top of that,
 * SaveAttributePreferences and LoadAttributePreferences carry marked members of an object to and
 * from these keys. Changes stay in the shared data until Save is called, which only the saving of
 * marked members does by itself.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Kr.Editor;

/// <summary>A developer's own preferences, in a text file of the project's folder. Nothing is written before <see cref="Save"/>.</summary>
[Unused]
public static class KrEditorPrefs
{
    /// <summary>
    /// Ends the key that holds a list's length. The list "a", "b" under key k becomes k_count = 2,
    /// k_0 = a and k_1 = b.
    /// </summary>
    private const string CountKey = "_count";

    /// <summary>
    /// Null until a preference is first used, and again after Forget.
    /// </summary>
    private static KrConfigFile? data;

    private const BindingFlags Anywhere =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    /// <summary>Where the preferences are kept. Tests keep theirs elsewhere.</summary>
    internal static string FilePath { get; set; } =
        Path.Combine(AppContext.BaseDirectory, "_privateTesting", "KrEditorPrefs", "Resources", "prefs.ini");

    /// <summary>
    /// Opened late, so FilePath can be set beforehand. Once the file is open, a new path counts
    /// only after Forget.
    /// </summary>
    private static KrConfigFile Data => data ??= new KrConfigFile(FilePath, create: true);

    public static void SetString(string section, string key, string? value)
    {
        // Null and empty texts aren't stored, and what the key held before stays.
        if (!string.IsNullOrEmpty(value)) Data.AddSetting(section, key, value);
    }

    public static void SetString(string key, string? value) => SetString("", key, value);

    /// <summary>
    /// Written as True or False, which bool.Parse reads back.
    /// </summary>
    public static void SetBool(string section, string key, bool value) => SetString(section, key, value.ToString());

    public static void SetBool(string key, bool value) => SetBool("", key, value);

    public static void SetInt(string section, string key, int value) =>
        SetString(section, key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetInt(string key, int value) => SetInt("", key, value);

    /// <summary>
    /// The invariant culture keeps 0.5 from becoming 0,5 on a computer with other number habits,
    /// where the file could then not be read elsewhere.
    /// </summary>
    public static void SetFloat(string section, string key, float value) =>
        SetString(section, key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetFloat("", key, value);

    public static string? GetString(string section, string key, string? defaultValue = null) =>
        Data.GetSetting(section, key, out string? value) && value is not null ? value : defaultValue;

    public static string? GetString(string key) => GetString("", key);

    /// <summary>
    /// The default stands in only for a missing key; a text that is neither true nor false makes
    /// Parse throw.
    /// </summary>
    public static bool GetBool(string section, string key, bool defaultValue = false) =>
        GetString(section, key) is { } text ? bool.Parse(text) : defaultValue;

    public static bool GetBool(string key, bool defaultValue = false) => GetBool("", key, defaultValue);

    /// <summary>
    /// As with GetBool, a stored text that isn't a whole number throws and doesn't give the
    /// default.
    /// </summary>
    public static int GetInt(string section, string key, int defaultValue = 0) =>
        GetString(section, key) is { } text ? int.Parse(text, CultureInfo.InvariantCulture) : defaultValue;

    public static int GetInt(string key, int defaultValue = 0) => GetInt("", key, defaultValue);

    public static float GetFloat(string section, string key, float defaultValue = 0) =>
        GetString(section, key) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) => GetFloat("", key, defaultValue);

    /// <summary>Stores a text, a number, a yes or no, or a list of these. False for anything else.</summary>
    public static bool Set(string section, string key, object? value)
    {
        // The type of the value itself decides, so null matches no case and gives false.
        switch (value)
        {
            case string text: SetString(section, key, text); return true;
            case bool choice: SetBool(section, key, choice); return true;
            case int number: SetInt(section, key, number); return true;
            case float number: SetFloat(section, key, number); return true;
            case IList list: return SetList(section, key, list);
            default: return false;
        }
    }

    public static bool Set(string key, object? value) => Set("", key, value);

    private static bool SetList(string section, string key, IList list)
    {
        // The length is stored even for an empty list, which lets GetList tell an empty list from
        // one that was never stored.
        SetInt(section, key + CountKey, list.Count);
        bool areAllStored = true;
        // One element of an unsupported type makes the result false, but those after it are still
        // stored.
        for (int i = 0; i < list.Count; i++) areAllStored &= Set(section, ElementKey(key, i), list[i]);
        return areAllStored;
    }

    /// <summary>Reads a value of one of the types that <see cref="Set(string, string, object)"/> stores.</summary>
    public static object? Get(string section, string key, Type type, object? defaultValue)
    {
        if (type == typeof(string)) return GetString(section, key, (string?)defaultValue);
        // A default of another type counts as false here and as 0 for numbers, whereas for a text
        // the cast would throw.
        if (type == typeof(bool)) return GetBool(section, key, defaultValue is true);
        if (type == typeof(int)) return GetInt(section, key, defaultValue is int number ? number : 0);
        if (type == typeof(float)) return GetFloat(section, key, defaultValue is float number ? number : 0);
        // An array is an IList too but not generic, so it goes on to the error: GetList needs a
        // type argument to know the elements.
        if (typeof(IList).IsAssignableFrom(type) && type.IsGenericType) return GetList(section, key, type, defaultValue);
        Log.Error($"[KrEditorPrefs]: Can't load value of key '{key}'. Type isn't supported: '{type}'.");
        return null;
    }

    public static object? Get(string key, Type type, object? defaultValue) => Get("", key, type, defaultValue);

    private static object? GetList(string section, string key, Type type, object? defaultValue)
    {
        // Only the length key shows whether a list was stored. A stored length of 0 gives an empty
        // list, not the default; without a default a missing list comes out empty as well.
        if (defaultValue is not null && !HasKey(section, key + CountKey)) return defaultValue;
        var list = (IList)Activator.CreateInstance(type)!;
        int count = GetInt(section, key + CountKey);
        // Elements are read by the type argument of the list. One whose key is missing becomes
        // null for texts, false or 0 otherwise.
        for (int i = 0; i < count; i++) list.Add(Get(section, ElementKey(key, i), type.GetGenericArguments()[0], null));
        return list;
    }

    public static bool HasKey(string section, string key) => Data.HasSetting(section, key);

    public static bool HasKey(string key) => HasKey("", key);

    /// <summary>False when there was none.</summary>
    public static bool DeleteKey(string section, string key) => Data.DeleteSetting(section, key);

    public static bool DeleteKey(string key) => DeleteKey("", key);

    /// <summary>False when there was nothing of a list.</summary>
    public static bool DeleteList(string section, string key)
    {
        // Read before anything is deleted, since it tells how many element keys to look for.
        int count = GetInt(section, key + CountKey);
        bool hasExisted = false;
        for (int i = 0; i < count; i++) hasExisted |= DeleteKey(section, ElementKey(key, i));
        // The deletion stands first so that it runs even when elements were found; the other way
        // round the length key could remain.
        return DeleteKey(section, key + CountKey) || hasExisted;
    }

    public static bool DeleteList(string key) => DeleteList("", key);

    public static void DeleteSection(string section) => Data.DeleteSection(section);

    public static void DeleteAll() => Data.DeleteAllSettings();

    public static void Save() => Data.Save();

    /// <summary>
    /// Covers single values only. Set and Get also take lists of them.
    /// </summary>
    public static bool IsSavable(Type type) =>
        type == typeof(string) || type == typeof(int) || type == typeof(float) || type == typeof(bool);

    /// <summary>Reads the file anew when it is next needed.</summary>
    internal static void Forget() => data = null;

    /// <summary>
    /// Must give the same key for storing, reading and deleting; indices start at 0.
    /// </summary>
    private static string ElementKey(string key, int index) => $"{key}_{index}";

    // Members that keep their values by themselves, marked by KrEditorPreference.

    /// <summary>Stores all marked members. What has its default value is removed.</summary>
    public static void SaveAttributePreferences(object targetObject)
    {
        bool hasChanged = false;
        foreach (Member member in MembersOf(targetObject)) hasChanged |= Keep(member, member.Get());
        // The file is left alone when no member was stored or removed. Storing counts even if the
        // value is the same as before.
        if (hasChanged) Save();
    }

    public static void LoadAttributePreferences(object targetObject)
    {
        // Members without a stored value are set too: to the default of their mark, or, without
        // one, to null, false, 0 or an empty list by their type.
        foreach (Member member in MembersOf(targetObject))
            member.Set(Get(member.Mark.section, member.Mark.key, member.Type, DefaultOf(member)));
    }

    private static bool Keep(Member member, object? value)
    {
        string section = member.Mark.section;
        string key = member.Mark.key;
        if (member.Mark.defaultValue.Length == 0) return Set(section, key, value);
        // For a single value only the first default counts. A value equal to it has its key
        // deleted, so a default that is changed later reaches everyone who never chose another
        // value.
        if (value is not IList list)
            return Equals(value, member.Mark.defaultValue[0]) ? DeleteKey(section, key) : Set(section, key, value);
        var usual = (IList)DefaultOf(member)!;
        bool isUsual = list.Cast<object?>().SequenceEqual(usual.Cast<object?>());
        // A list at its default needs DeleteList, because it lies under several keys.
        return isUsual ? DeleteList(section, key) : Set(section, key, value);
    }

    private static object? DefaultOf(Member member)
    {
        object[] usual = member.Mark.defaultValue;
        // Null tells Get that the mark names no default.
        if (usual.Length == 0) return null;
        if (!typeof(IList).IsAssignableFrom(member.Type)) return usual[0];
        // A new list on each call, so members never share one that somebody could change. The
        // member's type must be a list class that can be created without arguments.
        var list = (IList)Activator.CreateInstance(member.Type)!;
        Type element = member.Type.GetGenericArguments()[0];
        foreach (object value in usual) list.Add(Convert.ChangeType(value, element, CultureInfo.InvariantCulture));
        return list;
    }

    private static IEnumerable<Member> MembersOf(object target)
    {
        // GetMembers also returns methods, events and constructors, which hold no value and are
        // skipped here.
        foreach (MemberInfo info in target.GetType().GetMembers(Anywhere))
            if (info is FieldInfo or PropertyInfo && info.GetCustomAttributes<KrEditorPreference>().FirstOrDefault() is { } mark)
                yield return new Member(target, info, mark);
    }

    /// <summary>
    /// Ties a mark to the place where its value lives, so that Keep and the loading needn't tell
    /// fields from properties. A marked property must be readable to be saved and writable to be
    /// loaded.
    /// </summary>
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
