namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    /// <summary>The catalogue entry of one model, and the state of the player's own machine of that model.</summary>
    public partial class MachineData;
}
