namespace Kr.UI;

/// <summary>Names the thing that is chosen in the construction sight.</summary>
public partial class KrUIConstructionSightObjectLabel : KrBehaviour
{
    public void ShowLabel(Vector3 position, string text) { }
}
