namespace Kr.MachineSystem;

/// <summary>Pours concrete.</summary>
public partial class KrConcretePouringComponent : KrMachineComponent
{
    /// <summary>The chute or hose, if that can be moved.</summary>
    public IKrPouringExtension? Extension { get; set; }

    public bool IsPouring { get; private set; }

    public void TogglePouring() => IsPouring = !IsPouring;
}
