using System.Collections;
using Kr.MachineSystem;

namespace Kr;

/// <summary>Knows all locations and who stands on them.</summary>
public partial class KrLocationManager : KrManager<KrLocationManager>
{
    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Finds out on which locations a machine stands now.</summary>
    public void CheckLocations(KrMachine.MachineData machineData) { }
}
