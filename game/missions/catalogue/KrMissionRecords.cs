using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The record classes of conditions, under the names by which mission files and saved games know them: never rename one.</summary>
public static class KrMissionRecords
{
    private static readonly Dictionary<string, Type> metaData = NamedRecords<KrMissionConditionMetaData>();
    private static readonly Dictionary<string, Type> restoreData = NamedRecords<KrMissionConditionRestoreData>();

    /// <summary>The version that decides which fields a catalogue record has.</summary>
    internal static float VersionOf(KrFile? file) => file?.Version ?? float.MaxValue;

    public static string NameOf(object record) => record.GetType().FullName!;

    /// <summary>Nothing tells how long an unknown record is, so what holds it can't be read on.</summary>
    public static KrMissionConditionMetaData CreateMetaData(string name) => (KrMissionConditionMetaData)Create(metaData, name);

    public static KrMissionConditionRestoreData CreateRestoreData(string name) => (KrMissionConditionRestoreData)Create(restoreData, name);

    /// <summary>A record of another class with what both have.</summary>
    internal static KrMissionConditionMetaData CreateMetaData(Type type, KrMissionConditionMetaData old)
    {
        KrMissionConditionMetaData record = CreateMetaData(type.FullName!);
        record.CopyAuthoredFrom(old);
        return record;
    }

    private static object Create(Dictionary<string, Type> classes, string name) =>
        classes.TryGetValue(name, out Type? record)
            ? Activator.CreateInstance(record)!
            : throw new SerializerException("Can't find type " + name);
}
