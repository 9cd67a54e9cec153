namespace Kr;

/// <summary>How much the picture may cost on this device.</summary>
public static partial class KrQualitySettings
{
    /// <summary>Things cast shadows.</summary>
    public static bool Shadow { get; set; } = true;
}
