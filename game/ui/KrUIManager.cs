using System.Collections;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>Owns the game's interface.</summary>
public partial class KrUIManager : KrManager<KrUIManager>
{
    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Shows a machine's condition over a place.</summary>
    public static void RegisterMachineCondition(KrMachine machine, Transform target) { }

    public static void UnregisterMachineCondition(KrMachine machine) { }

    /// <summary>Shows over a place how full something is.</summary>
    public static void RegisterFillState(IKrFillState fillStateProvider, Transform target) { }
}
