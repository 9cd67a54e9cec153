namespace Kr.Engine;

/// <summary>How a sound grows quieter with distance.</summary>
public enum RollOff
{
    /// <summary>As in nature: half as loud at twice the minimum distance. Silent at the maximum.</summary>
    Logarithmic,
    Linear,

    /// <summary>By <see cref="SoundSource.RollOffCurve"/>.</summary>
    Custom,
}
