using Kr.FileSystem;

namespace Kr.Mission;

/// <summary>
/// The record classes of conditions, under the names by which mission files and saved games know them. A kind of condition with records of its own
/// adds a line for each in <see cref="Register"/>. Never rename such a class.
/// </summary>
public static class KrMissionRecords
{
    private static readonly Dictionary<string, Func<KrMissionConditionMetaData>> metaData = [];
    private static readonly Dictionary<string, Func<KrMissionConditionRestoreData>> restoreData = [];

    static KrMissionRecords() => Register();

    private static void Register()
    {
        Add<KrMissionConditionMetaData>();
        Add<KrConditionCurrentMachine.KrConditionCurrentMachineMetaData>();
        Add<KrConditionMachineTrigger.KrConditionMachineTriggerMetaData>();
        AddRestore<KrMissionConditionRestoreData>();
    }

    public static string NameOf(object record) => record.GetType().FullName!;

    /// <summary>Nothing tells how long an unknown record is, so what holds it can't be read on.</summary>
    public static KrMissionConditionMetaData CreateMetaData(string name) => Find(metaData, name)();

    public static KrMissionConditionRestoreData CreateRestoreData(string name) => Find(restoreData, name)();

    /// <summary>A record of another class with what both have.</summary>
    internal static KrMissionConditionMetaData CreateMetaData(Type type, KrMissionConditionMetaData old)
    {
        KrMissionConditionMetaData record = CreateMetaData(type.FullName!);
        record.CopyAuthoredFrom(old);
        return record;
    }

    private static void Add<T>() where T : KrMissionConditionMetaData, new() => metaData[typeof(T).FullName!] = static () => new T();

    private static void AddRestore<T>() where T : KrMissionConditionRestoreData, new() => restoreData[typeof(T).FullName!] = static () => new T();

    private static Func<T> Find<T>(Dictionary<string, Func<T>> classes, string name) =>
        classes.GetValueOrDefault(name) ?? throw new SerializerException("Can't find type " + name);
}
