namespace Kr.VisualFx;

/// <summary>The wind that moves leaves, smoke and dust.</summary>
public partial class KrWind : KrBehaviour
{
    /// <summary>Metres per second along the world's axes.</summary>
    public Vector3 WindVector { get; set; }
}
