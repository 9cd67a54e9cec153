namespace Kr.VisualFx;

/// <summary>The particle systems of earth that falls out of something.</summary>
public sealed class KrUnloadParticleReference : KrBehaviour
{
    /// <summary>The falling stream, clods, dust at the outlet, and dust where the stream lands.</summary>
    public Particles? main, rocks, dust, groundDust;
}
