using Kr.MachineSystem;

namespace Kr;

/// <summary>One way of looking at a machine in one of its states.</summary>
public abstract partial class KrCameraTarget : KrMachineComponent
{
    public static int Compare(KrCameraTarget a, KrCameraTarget b) => a.GetOrder().CompareTo(b.GetOrder());

    /// <summary>Place of this kind of view among the others.</summary>
    public abstract int GetOrder();
}
