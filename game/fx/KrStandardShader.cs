namespace Kr.Shading;

/// <summary>Names by which the game's shaders know their values, and the switches that all of them share.</summary>
public partial class KrStandardShader
{
    public static readonly ShaderValue
        MainColorID = "_MainColor", MainTextureID = "_MainTex", LightmapID = "LIGHTMAP_TEX", CubeMapID = "_CubeMap",
        VignetteAmountID = "VIGNETTE_AMOUNT", ColorCorrectionTextureID = "CC_Texture", ColorCorrectionTexture3DID = "CC_Texture3D",
        AmbientLightID = "KR_LIGHTMODEL_AMBIENT", StreetLampsColorID = "StreetLampsColor", WindDirectionID = "_Wind",
        WindEdgeFlutterID = "_WindEdgeFlutter", WindEdgeFlutterFreqScaleID = "_WindEdgeFlutterFreqScale",
        WindRotorRoationID = "_windRotorRoation", SplatTexture1ID = "_MainTex2", SplatTexture2ID = "_MainTex3",
        SpaltTexture1SharpnessID = "_SPLAT1_SHARPNESS", SpaltTexture2SharpnessID = "_SPLAT2_SHARPNESS", DayNightValuesID = "dayNightValues",
        LightMapIndicesID = "_LightMapIndices", BlackWhiteLerpStateID = "BlackWhiteLerpStateID",
        GlobalLightmapFloatID = "globalLightMapFloat", ShockWaveDistanceID = "shockWaveDistance",
        PlayerHeadLightPosID = "playerHeadLightPos", AdditionalLightingVarsID = "additionalLightingVars",
        VehicleShadowTexID = "vehicleShadowTex", ShadowMatrixFront = "vehicleShadowMatrixFront",
        ShadowMatrixBack = "vehicleShadowMatrixBack", CutoffDistance = "_cutoffDistance", minimapColorInverseId = "_KrColorInverse",
        unscaledTimeId = "unscaledTime";

    public static readonly ShaderKeywordToggle
        BlackWhiteRenderingToggle = new("USE_BW_RENDERING"), ComplexShadersToggle = new("USE_COMPLEX_SHADERS"),
        RealtimeShadows = new("USE_REALTIME_SHADOWS");

    /// <summary>How leaves and flags move in the wind.</summary>
    public static void SetVertexAnimationValues(Vector4 wind, float windEdgeFlutter, float windEdgeFlutterFreqScale)
    {
        ShaderGlobals.Values.Set(WindDirectionID, wind);
        ShaderGlobals.Values.Set(WindEdgeFlutterID, windEdgeFlutter);
        ShaderGlobals.Values.Set(WindEdgeFlutterFreqScaleID, windEdgeFlutterFreqScale);
    }

    /// <summary>Where a tile finds its baked light: in its own picture, or in that of the whole world.</summary>
    public static Vector4 GetGlobalLightmapFloat(bool globalLightmap, int indexX, int indexY) =>
        globalLightmap ? new Vector4(0, 0, 0.03125f, 0.5f) : new Vector4(indexX * 150, indexY * 150, 1, 0);
}
