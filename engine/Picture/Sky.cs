namespace Kr.Engine;

/// <summary>
/// The sky over all scenes. It is painted from the height of the sun; <see cref="Values"/> steers it by the names of a sky material:
/// "_SunPos" (the way the visible sun shines, as long as it differs from <see cref="SunLight"/>), "_CloudsThreshold" (0 clear to 1
/// covered), "_SunIntensity", "_starFieldRotation", and tints for which white is neutral: "_SkyColor1" (above), "_SkyColor2" (horizon),
/// "_SunColor", "_CloudsColorFront" and "_CloudsColorBack".
/// </summary>
public static class Sky
{
    /// <summary>Tints, clouds and the place of the sun; a value that is not set is neutral.</summary>
    public static ShaderValues Values { get; } = new();

    /// <summary>Metres that the clouds have drifted east and north.</summary>
    public static System.Numerics.Vector2 Drift { get; set; } = new(5200, 0);

    /// <summary>Brightens (above 1) or darkens the whole picture, as a camera does.</summary>
    public static float Exposure { get; set; } = 1;

    /// <summary>Share of the sun's disc that nothing in the picture hides; some frames old.</summary>
    public static float SunInSight { get; internal set; } = 1;

    /// <summary>Glow of dusty air round lamps.</summary>
    public static float LampHaze { get; set; } = 0.00003f;
}
