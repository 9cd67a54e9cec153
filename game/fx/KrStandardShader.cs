namespace Kr.Shading;

/// <summary>Names by which the game's shaders know their values.</summary>
public partial class KrStandardShader
{
    public static readonly ShaderValue CubeMapID = "_CubeMap", LightmapID = "LIGHTMAP_TEX", GlobalLightmapFloatID = "globalLightMapFloat";

    /// <summary>Where a tile finds its baked light: in its own picture, or in that of the whole world.</summary>
    public static Vector4 GetGlobalLightmapFloat(bool globalLightmap, int indexX, int indexY) =>
        globalLightmap ? new Vector4(0, 0, 0.03125f, 0.5f) : new Vector4(indexX * 150, indexY * 150, 1, 0);
}
