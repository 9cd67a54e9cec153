namespace Kr.MachineSystem;

// A bucket is a piece of cargo and belongs to no machine until a crane has it on its hook.
public partial class KrConcreteGathererComponent
{
    /// <summary>Gets the holder ready on a piece of cargo.</summary>
    public void CargoInit() => Object.Layer = (int)KrLayer.PavingGround;
}
