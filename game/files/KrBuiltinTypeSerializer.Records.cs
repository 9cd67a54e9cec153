using Kr.Mission;
using Kr.Persistence;

namespace Kr.FileSystem;

/// <summary>
/// The records that can be read by their declared type. Add a line for each class that implements <see cref="ISerializableData"/>.
/// </summary>
public static partial class KrBuiltinTypeSerializer
{
    internal static readonly Dictionary<Type, Func<ISerializableData>> typeObjectStuffMapping = new()
    {
        [typeof(KrMachinePersistence)] = KrMachinePersistence.CreateInstance,
        [typeof(KrVehiclePersistence)] = KrMachinePersistence.CreateInstance,
        [typeof(KrMachineComponentPersistence)] = KrMachineComponentPersistence.CreateInstance,
        [typeof(KrCargoPersistence)] = KrCargoPersistence.CreateInstance,
        [typeof(KrProfile)] = KrProfile.CreateInstance,
        [typeof(KrMissionPersistence)] = KrMissionPersistence.CreateInstance,
        [typeof(KrMissionMetaData)] = KrMissionMetaData.CreateInstance,
        [typeof(KrFinanceSheet)] = KrFinanceSheet.CreateInstance,
    };
}
