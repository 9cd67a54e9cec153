namespace Kr;

// What the delivered game never uses.
public static partial class SystemTypeExtensions
{
    [Unused] public static bool IsHashSet(this Type type) => type.GetCachedTypeProperty().IsHashSet;

    [Unused] public static bool IsGenericList(this Type type) => type.GetCachedTypeProperty().IsGenericList;

    [Unused] public static bool IsNullable(this Type type) => type.GetCachedTypeProperty().IsNullable;

    /// <summary>Numbers, truth values, characters, texts, enumerations, and any of them that may be missing.</summary>
    [Unused] public static bool IsAtomic(this Type type) => type.GetCachedTypeProperty().IsAtomic;

    [Unused] public static bool IsSerializableEngineType(this Type type) => type.GetCachedTypeProperty().IsSerializableEngineType;

    [Unused]
    public static bool ImplementsInterface(this Type type, Type interfaceType) =>
        interfaceType.IsInterface && interfaceType.IsAssignableFrom(type);
}
