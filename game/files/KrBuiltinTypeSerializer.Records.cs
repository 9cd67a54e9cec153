using System.Reflection;

namespace Kr.FileSystem;

// The records that can be read by their declared type: every class that implements ISerializableData and has a CreateInstance.
public static partial class KrBuiltinTypeSerializer
{
    internal static readonly Dictionary<Type, Func<ISerializableData>> typeObjectStuffMapping = FindRecords();

    /// <summary>A kind of record with all classes that derive from it, by the full names that files hold.</summary>
    internal static Dictionary<string, Type> NamedRecords<T>() => typeof(T).Assembly.GetTypes()
        .Where(static type => type.IsAssignableTo(typeof(T)) && !type.IsAbstract).ToDictionary(static type => type.FullName!);

    private static Dictionary<Type, Func<ISerializableData>> FindRecords()
    {
        var found = new Dictionary<Type, Func<ISerializableData>>();
        foreach (Type type in typeof(ISerializableData).Assembly.GetTypes())
        {
            if (type.IsAbstract || !type.IsAssignableTo(typeof(ISerializableData))) continue;
            MethodInfo? create = type.GetMethod("CreateInstance",
                BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy, []);
            if (create is not null) found.Add(type, create.CreateDelegate<Func<ISerializableData>>());
        }
        return found;
    }
}
