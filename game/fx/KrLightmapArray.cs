namespace Kr.VisualFx;

/// <summary>The baked light of the tiles around the player.</summary>
public partial class KrLightmapArray
{
    public Texture? lightMapTextureArray;
}
