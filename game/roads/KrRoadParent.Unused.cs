namespace Kr.Roads;

// What the delivered game never uses.
public partial class KrRoadParent
{
    [Unused] public Color32[] Colors => colors;

    /// <summary>Square metres as seen from above.</summary>
    [Unused] public float SurfaceArea => surfaceArea;

    /// <summary>The asphalt of the whole section and that of one vertex, in shares of a hopper.</summary>
    [Unused] public float CubicVolume => cubicVolume;

    /// <summary>What a vertex would weigh if the section took so much.</summary>
    [Unused]
    public float CalculateVertexWeight(float cubicVolume) => this.cubicVolume > 0 ? vertexWeight * (cubicVolume / this.cubicVolume) : 0;
}
