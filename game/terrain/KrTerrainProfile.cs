namespace Kr.Scene.Terrain;

/// <summary>What the ground is made of at one texel.</summary>
public struct KrTerrainProfile
{
    /// <summary>Height in whole metres.</summary>
    public record struct GroundTypeHeight(GroundType groundType, ushort height);

    public byte textureX, textureY;
    public GroundTypeHeight[] groundTypeHeights;
}
