using Kr.MachineSystem;

namespace Kr;

/// <summary>A view that the player moves freely, for recordings.</summary>
public partial class KrCameraTargetFree : KrCameraTarget
{
    public Transform? forwardTarget;

    public override int GetOrder() => 5;

    public void InitData(KrMachineState state) => machineState = state;
}
