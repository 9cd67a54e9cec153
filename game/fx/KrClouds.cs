/*
 * Cloudiness drifts with noise scaled by 0.4; a spell pulls it towards its own clouds by its
 * effect.
 */
namespace Kr.VisualFx;

public sealed class KrClouds : KrAtmosphereValue
{
    public KrClouds() => intensity = 0.7f;

    public override void Update(float deltaTime, float weatherTime)
    {
        float own = Noise.Perlin(20 * weatherTime, 4.56f) * 0.4f;
        intensity = activeAtmosphereSequence is { } spell ? Follow(own, spell.Clouds) : own;
    }
}
