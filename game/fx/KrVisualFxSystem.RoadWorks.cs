namespace Kr.VisualFx;

// The road that is to be worked, in the colour of what it is to become.
public partial class KrVisualFxSystem
{
    private const float RoadWorksStrength = 0.5f;

    public Material? roadWorksHighlightMaterial;

    /// <summary>Shows it in this frame through whatever stands before it.</summary>
    public void ShowRoadWorks(Mesh road, in Matrix4x4 at, Color targetColor)
    {
        if (!roadWorksHighlightMaterial)
            roadWorksHighlightMaterial = new Material("Highlight", "road works") { Blend = Blend.Alpha, TestsDepth = false };
        Vector4 shown = new(targetColor.R, targetColor.G, targetColor.B, RoadWorksStrength);
        roadWorksHighlightMaterial.Values.Set("TargetColor", shown);
        roadWorksHighlightMaterial.Values.Set("_Color", shown);
        Draw.Mesh(road, at, roadWorksHighlightMaterial, shadows: ShadowCasting.Off);
    }
}
