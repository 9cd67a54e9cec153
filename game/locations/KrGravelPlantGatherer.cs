using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr;

/// <summary>The hopper of a gravel plant, which buys loose material.</summary>
public partial class KrGravelPlantGatherer : KrBehaviour
{
    private float unloadedAmount;
    private KrMachine.MachineID bulkProvider;

    /// <summary>What it has taken since it last paid; NONE if nothing.</summary>
    public GroundType UnloadMaterial { get; private set; }

    /// <summary>Takes cubic metres from a machine.</summary>
    public void AddVolume(float amount, GroundType type, KrMachine.MachineID origin)
    {
        UnloadMaterial = type;
        bulkProvider = origin;
        unloadedAmount += amount;
    }
}
