namespace Kr.MachineSystem;

/// <summary>Wheels and brakes under the front body of an articulated machine.</summary>
public partial class KrArticulatedController : KrMachineComponent
{
    public KrWheelState[] wheelState = [];
}
