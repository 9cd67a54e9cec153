namespace Kr.VisualFx;

/// <summary>Marks a lamp of the world where it is built; its data goes into that of its tile or site.</summary>
public sealed class KrStreetLamp : Component
{
    [Unused] public bool drawLightCone = true, rayCastShadows = true, quellum = true, alwaysOn;
    public FlareType falreType = FlareType.StreetLamp;
    public Color color = Color.White;
    public float intensityScale = 1, rangeScale = 1;
}
