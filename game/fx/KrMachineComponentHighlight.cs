namespace Kr.VisualFx;

/// <summary>Draws chosen parts of machines in strong colours.</summary>
public partial class KrMachineComponentHighlight : KrBehaviour
{
    public void UnregisterAllMesh() { }
}
