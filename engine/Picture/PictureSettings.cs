namespace Kr.Engine;

/// <summary>How good the picture is: from Draft, for software rendering, up to Showcase, for pictures on the shop page.</summary>
public enum PictureLevel { Draft, Low, Medium, High, Showcase }

/// <summary>What a picture may cost. Every value can be changed while the game runs.</summary>
public static class PictureSettings
{
    static PictureSettings()
    {
        Apply(PictureLevel.Medium);
        Level = null;
    }

    /// <summary>What was applied last. While it is null the renderer chooses what the GPU can carry.</summary>
    public static PictureLevel? Level { get; private set; }

    /// <summary>
    /// Draws as on a GPU even where the processor has to do its work, which is slow: so that tests reach those branches on any computer.
    /// Only the textures stay less sharp at low angles, for that alone would take many seconds a frame.
    /// To be set before the first world is shown.
    /// </summary>
    public static bool AssumesGpu { get; set; }

    /// <summary>How much the shaders do for each pixel: 0 flat surfaces, 1 textures, 2 also soft shadows and ambient occlusion.</summary>
    public static int ShaderDetail { get; set; }

    /// <summary>The painted surfaces are half as fine, which spares a weak GPU's memory.</summary>
    public static bool HalvesTextures { get; set; }

    /// <summary>Share of the window's width and height that the world is drawn with, 0.25 to 2.</summary>
    public static float Resolution { get; set; }

    /// <summary>Samples at each pixel's edges: 0, 2, 4 or 8.</summary>
    public static int EdgeSamples { get; set; }

    /// <summary>Smooths edges in the finished picture.</summary>
    public static bool SmoothsEdges { get; set; }

    /// <summary>Bright things shine over their edges.</summary>
    public static bool Bloom { get; set; }

    /// <summary>Ambient occlusion, the darkness in corners and below things: 0 none, 1 coarse to 3 fine.</summary>
    public static int AmbientOcclusion { get; set; }

    /// <summary>Beams of the low sun between things: 0 none, 1 coarse to 3 fine.</summary>
    public static int SunBeams { get; set; }

    /// <summary>Ponds mirror what stands at them, and not only the sky.</summary>
    public static bool PondsMirror { get; set; }

    public static bool Shadows { get; set; }

    /// <summary>Width of a shadow map in texels.</summary>
    public static int ShadowSize { get; set; }

    /// <summary>Number of sun shadow maps, 1 to 4: each reaches further and is coarser.</summary>
    public static int ShadowMaps { get; set; }

    public static float ShadowDistance { get; set; }

    /// <summary>Lamps that light the world at once; the nearest come first.</summary>
    public static int Lamps { get; set; }

    /// <summary>Lamps that throw shadows, 0 to 2.</summary>
    public static int LampShadows { get; set; }

    /// <summary>Width of the painted sky in texels.</summary>
    public static int SkySize { get; set; }

    /// <summary>Factor on the distances at which things vanish.</summary>
    public static float DetailDistance { get; set; }

    /// <summary>Factor on the distances at which things become coarse.</summary>
    public static float NearDistance { get; set; }

    /// <summary>Bytes of new meshes and textures sent to the GPU in one frame. What still waits is not drawn.</summary>
    public static int UploadBudget { get; set; } = 8 << 20;

    public static void Apply(PictureLevel level)
    {
        Level = level;
        ShaderDetail = Pick(level, 0, 1, 2, 2, 2);
        HalvesTextures = false;
        Resolution = Pick(level, 0.75f, 1, 1, 1, 1);
        EdgeSamples = Pick(level, 0, 0, 4, 4, 8);
        SmoothsEdges = level <= PictureLevel.Low;
        Bloom = level >= PictureLevel.Medium;
        AmbientOcclusion = SunBeams = Pick(level, 0, 0, 1, 3, 3);
        PondsMirror = level >= PictureLevel.High;
        Shadows = true;
        ShadowSize = Pick(level, 1024, 1024, 2048, 2048, 4096);
        ShadowMaps = Pick(level, 1, 2, 3, 3, 4);
        ShadowDistance = Pick(level, 40, 150, 200, 250, 400);
        Lamps = Pick(level, 2, 4, 8, 14, 16);
        LampShadows = Pick(level, 0, 0, 1, 2, 2);
        SkySize = Pick(level, 1024, 2048, 4096, 4096, 4096);
        DetailDistance = Pick(level, 0.4f, 0.7f, 1, 1.4f, 3);
        NearDistance = Pick(level, 0.05f, 0.5f, 1, 1.4f, 4);
    }

    private static T Pick<T>(PictureLevel level, T draft, T low, T medium, T high, T showcase) => level switch
    {
        PictureLevel.Draft => draft, PictureLevel.Low => low, PictureLevel.Medium => medium, PictureLevel.High => high, _ => showcase,
    };
}
