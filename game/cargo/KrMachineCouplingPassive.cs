namespace Kr.MachineSystem;

/// <summary>The half on the machine that is towed.</summary>
public abstract partial class KrMachineCouplingPassive : KrMachineCoupling;
