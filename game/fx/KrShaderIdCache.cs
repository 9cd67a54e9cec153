/*
 * Holds the names of shader values as ready ShaderValue fields, so that callers share them instead
 * of spelling out strings.
 */
namespace Kr.Shading;

/// <summary>Shader values that are called here as in the shaders.</summary>
public static class KrShaderIdCache
{
    /// <summary>
    /// Each name comes from the field itself through nameof, so renaming a field also changes the
    /// name looked for in the shaders. Keep the mixed spellings, such as _SunPos beside fogHeight,
    /// unless the shaders change with them.
    /// </summary>
    public static readonly ShaderValue
        _starFieldRotation = nameof(_starFieldRotation), _CloudsThreshold = nameof(_CloudsThreshold), _SkyColor1 = nameof(_SkyColor1),
        _SkyColor2 = nameof(_SkyColor2), _SunColor = nameof(_SunColor), _SunPos = nameof(_SunPos), _SkyExponent1 = nameof(_SkyExponent1),
        _SunIntensity = nameof(_SunIntensity), _CloudsColorFront = nameof(_CloudsColorFront), _CloudsColorBack = nameof(_CloudsColorBack),
        _CubeMap = nameof(_CubeMap), _Input = nameof(_Input), isBack = nameof(isBack), _InteriorLight = nameof(_InteriorLight),
        playerLightPos = nameof(playerLightPos), evoUnlocked = nameof(evoUnlocked), _CityInput = nameof(_CityInput),
        _TintColor = nameof(_TintColor), KR_FOGCOLOR = nameof(KR_FOGCOLOR), KR_FOGDENSITY = nameof(KR_FOGDENSITY),
        KR_GROUND_FOGDENSITY = nameof(KR_GROUND_FOGDENSITY), fogHeight = nameof(fogHeight),
        _cameraRollCorrection = nameof(_cameraRollCorrection);
}
