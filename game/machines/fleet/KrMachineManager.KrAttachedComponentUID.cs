using System.Collections.Frozen;

namespace Kr.MachineSystem;

public partial class KrMachineManager
{
    /// <summary>Parts that a machine carries as a tool.</summary>
    public enum KrAttachedComponentUID { Undefined = 0, ConcreteBucket01_ConcreteGatherer = 1, ConcreteBucket01_ConcretePouring = 2 }

    /// <summary>Their numbers in saved games.</summary>
    public static readonly FrozenDictionary<KrAttachedComponentUID,
        uint> attachedMachineComponentUIDs = new Dictionary<KrAttachedComponentUID, uint>
        {
            [KrAttachedComponentUID.ConcreteBucket01_ConcreteGatherer] = 1_000_001,
            [KrAttachedComponentUID.ConcreteBucket01_ConcretePouring] = 1_000_002,
        }.ToFrozenDictionary();
}
