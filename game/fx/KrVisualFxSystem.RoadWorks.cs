namespace Kr.VisualFx;

// The road that is to be worked, in the colour of what it is to become.
public partial class KrVisualFxSystem
{
    private const float RoadWorksStrength = 0.5f;

    /// <summary>Metres over the road, so that it doesn't hide what lies on it.</summary>
    private const float OverRoad = 0.03f;

    private static readonly ShaderValue doneColor = "DoneColor";

    public Material? roadWorksHighlightMaterial;

    private readonly Material restOfRoadMaterial = new("Unfinished", "rest of the road") { Blend = Blend.Alpha };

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

    /// <summary>Shows in this frame what isn't done yet, quietly and in the colours of the world.</summary>
    public void ShowRestOfRoad(Mesh road, Matrix4x4 at, Color done)
    {
        if (KrAdministration.CinematicActive) return;
        restOfRoadMaterial.Values.Set(doneColor, new Vector4(done.R, done.G, done.B, 1));
        at.Translation += new Vector3(0, OverRoad, 0);
        Draw.Mesh(road, at, restOfRoadMaterial, shadows: ShadowCasting.Off);
    }
}
