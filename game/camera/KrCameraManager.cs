using System.Collections;
using Kr.MachineSystem;

namespace Kr;

/// <summary>Owns the view of the game.</summary>
public partial class KrCameraManager : KrManager<KrCameraManager>
{
    /// <summary>The view in use.</summary>
    public KrCameraTarget? CurrentTarget { get; private set; }

    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Takes over the views of the machine that the player now drives.</summary>
    public static void SetCameraTargets(Dictionary<KrMachineState, List<KrCameraTarget>> targets) { }

    public static void ActivateDefaultTarget() { }

    /// <summary>The machine has been placed somewhere else.</summary>
    public void UpdateMachineTarget(bool instant) { }
}
