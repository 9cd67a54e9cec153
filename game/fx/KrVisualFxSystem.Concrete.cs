namespace Kr.VisualFx;

public partial class KrVisualFxSystem
{
    /// <summary>Shows in the construction sight how high forms still have to be filled.</summary>
    public Material? concreteHighlightMaterial;
}
