namespace Kr.Engine;

/// <summary>What the last frame asked of the GPU, shadows and all cameras included.</summary>
public static class PictureStatistics
{
    public static int DrawCalls { get; internal set; }

    public static long Triangles { get; internal set; }

    /// <summary>Meshes and textures that wait for their turn to be uploaded.</summary>
    public static int Waiting { get; internal set; }

    /// <summary>Meshes and textures that are on the GPU now.</summary>
    public static int Uploaded { get; internal set; }

    /// <summary>Bytes that these take there. Where the processor draws, they are part of the process.</summary>
    public static long UploadedBytes { get; internal set; }

    /// <summary>Milliseconds on the processor for finding, sorting and sending what is seen.</summary>
    public static double PrepareTime { get; internal set; }
}
