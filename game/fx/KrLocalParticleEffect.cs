namespace Kr.VisualFx;

/// <summary>Marks the place of smoke, steam or a fountain where it is built; its data goes into that of its tile or site.</summary>
public sealed class KrLocalParticleEffect : Component
{
    public ParticleType effect = ParticleType.CitySteam;
}
