using System.Collections;
using System.Runtime.CompilerServices;

namespace Kr.FileSystem;

/// <summary>Finds out how a value is written by looking at its type.</summary>
public static partial class KrBuiltinTypeSerializer
{
    /// <summary>Writes a value by what it is; the declared type only matters when it is missing.</summary>
    public static void WriteInternal(BinaryWriter writer, Type declaredType, object? instance)
    {
        Type type = instance?.GetType() ?? declaredType;
        if (instance is ISerializableData record) WriteRecord(writer, declaredType, record);
        else if (HasType(type)) WriteAtom(writer, instance, type);
        else if (type.IsGenericDictionary()) WriteDictionary(writer, (IDictionary)instance!);
        else if (type.IsGenericCollection()) WriteCollection(writer, type, (IEnumerable?)instance);
    }

    /// <summary>
    /// Reads a value; <paramref name="existingInstance"/> is the collection, dictionary or record to fill, if there is one.
    /// </summary>
    public static object? ReadInternal(BinaryReader reader, Type declaredType, object? existingInstance, KrFile? file)
    {
        if (declaredType.IsGenericDictionary()) return ReadDictionary(reader, declaredType, (IDictionary?)existingInstance, file);
        if (HasType(declaredType)) return ReadAtom(reader, declaredType);
        if (declaredType.IsGenericCollection()) return ReadArray(reader, declaredType, (IList?)existingInstance, file);
        if (!typeof(ISerializableData).IsAssignableFrom(declaredType)) return existingInstance;
        return ReadRecord(reader, declaredType, (ISerializableData?)existingInstance, file);
    }

    /// <summary>The number of elements, then the elements. Missing ones have no form in the files and are left out.</summary>
    public static void WriteArray(BinaryWriter writer, Type type, IEnumerable instance)
    {
        Type elementType = ElementType(type);
        uint count = 0;
        foreach (object? element in instance) count += HasForm(element, elementType) ? 1u : 0;
        WriteLength(writer, count);
        foreach (object? element in instance)
        {
            if (HasForm(element, elementType)) WriteInternal(writer, elementType, element);
        }
    }

    /// <summary>Appends the stored elements to <paramref name="instance"/> or to a new collection of the declared type.</summary>
    public static IList ReadArray(BinaryReader reader, Type type, IList? instance = null, KrFile? file = null)
    {
        int count = ReadLength(reader);
        Type elementType = ElementType(type);
        if (type.IsArray && count == 0) return Array.CreateInstance(elementType, 0);
        if (type.IsArray) throw new NotSupportedException("Find a way to store Arrays");
        instance ??= Activator.CreateInstance(type) as IList ?? throw new NotSupportedException($"{type} can't be read: it is no list.");
        for (int i = 0; i < count; i++) instance.Add(ReadInternal(reader, elementType, null, file));
        return instance;
    }

    public static void WriteDictionary(BinaryWriter writer, IDictionary instance)
    {
        Type[] types = instance.GetType().GetGenericArguments();
        WriteLength(writer, (uint)instance.Count);
        foreach (DictionaryEntry entry in instance)
        {
            WriteInternal(writer, types[0], entry.Key);
            WriteInternal(writer, types[1], entry.Value);
        }
    }

    public static IDictionary ReadDictionary(BinaryReader reader, Type type, IDictionary? instance = null, KrFile? file = null)
    {
        instance ??= (IDictionary)Activator.CreateInstance(type)!;
        Type[] types = instance.GetType().GetGenericArguments();
        int count = ReadLength(reader);
        for (int i = 0; i < count; i++)
        {
            object key = ReadInternal(reader, types[0], null, file)!;
            instance.Add(key, ReadInternal(reader, types[1], null, file));
        }
        return instance;
    }

    private static void WriteRecord(BinaryWriter writer, Type declaredType, ISerializableData record)
    {
        try { record.Write(writer, declaredType, record); }
        catch
        {
            Log.Error("failed to write ISerializable of type " + record.GetType().FullName);
            throw;
        }
    }

    private static ISerializableData ReadRecord(BinaryReader reader, Type type, ISerializableData? record, KrFile? file)
    {
        if (!typeObjectStuffMapping.ContainsKey(type)) Log.Error(type.FullName!);
        record ??= typeObjectStuffMapping[type]();
        // Records hold records: a damaged file must not nest them until the stack is full.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        record.Read(reader, type, file);
        return record;
    }

    private static void WriteCollection(BinaryWriter writer, Type type, IEnumerable? instance)
    {
        if (instance is null) Log.Error("Collection: " + type.FullName + " was null");
        foreach (object? element in instance!)
        {
            if (element is null) Log.Error("writing object of type: " + ElementType(type).FullName + " was null");
        }
        WriteArray(writer, type, instance);
    }

    /// <summary>A missing text is written as an empty one.</summary>
    private static bool HasForm(object? element, Type elementType) => element is not null || elementType == typeof(string);

    private static Type ElementType(Type type) =>
        type.GetInterfaces().First(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(ICollection<>)).GetGenericArguments()[0];
}
