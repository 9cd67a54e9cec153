namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    /// <summary>When a machine that leaves the world is taken away.</summary>
    public enum UnloadTime { Instant = 0, EndOfFrame = 1, NextFrame = 2 }
}
