/*
 * Classifies a type by reflection and keeps the answer in a shared cache, from which the
 * collection checks read single flags. Constructed generic types are compared by their open
 * definition, so lists of int and of string are classified alike.
 */
using System.Collections.Concurrent;

namespace Kr;

/// <summary>Tells how a value of a type is stored: as one piece, or as the pieces of a collection.</summary>
public static partial class SystemTypeExtensions
{
    public sealed record TypeProperties(
        bool IsHashSet, bool IsGenericList, bool IsGenericCollection, bool IsGenericDictionary,
        bool IsNullable, bool IsAtomic, bool IsSerializableEngineType);

    private static readonly ConcurrentDictionary<Type, TypeProperties> typePropertiesCache = [];

    private static readonly HashSet<Type> engineTypes =
    [
        typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Matrix4x4), typeof(Plane), typeof(Resolution),
        typeof(Color), typeof(Color32), typeof(Rect), typeof(Bounds),
    ];

    /// <summary>
    /// Threads that miss at the same moment may each run Classify, but one result is stored and all
    /// of them get it.
    /// </summary>
    public static TypeProperties GetCachedTypeProperty(this Type type) => typePropertiesCache.GetOrAdd(type, Classify);

    public static bool IsGenericCollection(this Type type) => type.GetCachedTypeProperty().IsGenericCollection;

    public static bool IsGenericDictionary(this Type type) => type.GetCachedTypeProperty().IsGenericDictionary;

    private static TypeProperties Classify(Type type)
    {
        Type? definition = DefinitionOf(type);
        bool isNullable = definition == typeof(Nullable<>);
        // The flags overlap: a Dictionary is also a generic collection, since it implements
        // ICollection of its pairs, so test for the dictionary first where the two differ. An
        // int[] counts as a collection too, but ICollection<int> itself does not, because
        // GetInterfaces leaves out the type that is asked.
        return new(
            IsHashSet: definition == typeof(HashSet<>),
            IsGenericList: definition == typeof(List<>),
            IsGenericCollection: type.GetInterfaces().Any(static i => DefinitionOf(i) == typeof(ICollection<>)),
            IsGenericDictionary: definition == typeof(Dictionary<,>),
            IsNullable: isNullable,
            IsAtomic: isNullable || type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(decimal),
            IsSerializableEngineType: engineTypes.Contains(type));
    }

    /// <summary>
    /// GetGenericTypeDefinition throws for a type that is not generic, hence the check; null then
    /// equals none of the definitions.
    /// </summary>
    private static Type? DefinitionOf(Type type) => type.IsGenericType ? type.GetGenericTypeDefinition() : null;
}
