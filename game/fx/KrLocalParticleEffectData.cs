/*
 * Keeps the type and the pose of an effect, copied from its marker or filled in later, and
 * compares them by value.
 */
namespace Kr.VisualFx;

/// <summary>Smoke, steam or a fountain of a tile or of a construction site.</summary>
public sealed class KrLocalParticleEffectData
{
    public KrPoint posRot;
    public ParticleType effect = ParticleType.CitySteam;

    public KrLocalParticleEffectData() { }

    public KrLocalParticleEffectData(KrLocalParticleEffect source)
    {
        posRot = new KrPoint(source.Transform.Position, source.Transform.Rotation);
        effect = source.effect;
    }

    public bool Equals(KrLocalParticleEffectData? other) => other is not null && effect == other.effect && posRot.Equals(other.posRot);

    public override bool Equals(object? obj) => obj is KrLocalParticleEffectData other && Equals(other);

    /// <summary>
    /// Equal data have equal types, so this suffices; Equals tells the rest apart. Changing the
    /// type of a key in a hash table would lose it.
    /// </summary>
    public override int GetHashCode() => (int)effect;
}
