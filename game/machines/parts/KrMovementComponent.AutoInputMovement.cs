namespace Kr.MachineSystem;

public partial class KrMovementComponent
{
    /// <summary>Which way a part moves by itself. The values are stored in saved games.</summary>
    public enum AutoInputMovement { Extend = 0, Retract = 1, None = 99 }
}
