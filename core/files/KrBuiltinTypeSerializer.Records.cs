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
        // The game's own records lie above this project, and saved games hold records of both.
        IEnumerable<Assembly> own = AppDomain.CurrentDomain.GetAssemblies().Where(static a => a.GetName().Name is "Kr.Core" or "Kr.Game");
        foreach (Type type in own.SelectMany(static one => one.GetTypes()))
        {
            if (type.IsAbstract || !type.IsAssignableTo(typeof(ISerializableData))) continue;
            MethodInfo? create = type.GetMethod("CreateInstance",
                BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy, []);
            if (create is not null) found.Add(type, create.CreateDelegate<Func<ISerializableData>>());
        }
        return found;
    }
}
