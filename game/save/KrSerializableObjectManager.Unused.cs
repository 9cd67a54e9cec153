using Kr.MachineSystem;

namespace Kr.Persistence;

// What the delivered game never uses.
public static partial class KrSerializableObjectManager
{
    [Unused]
    public static List<KrProfile> LoadProfile() =>
        [LoadProfile(KrProfileSlot.Slot01), LoadProfile(KrProfileSlot.Slot02), LoadProfile(KrProfileSlot.Slot03)];

    [Unused] public static KrProfile LoadActiveProfile() => LoadProfile(KrProfileManager.ActiveSlot);

    [Unused]
    public static List<KrMachine.MachineID> LoadStoredMachineData() =>
        ReadActive(static file => file.StoredVehicleData.ReadFirst<List<KrMachine.MachineID>>()) ?? [];

    /// <summary>When the slot was last saved; the latest date when it never was.</summary>
    [Unused] public static DateTime GetDateFromProfile(KrProfileSlot slot) => GetDateFromProfileBytes(GetBytesForProfile(slot));
}
