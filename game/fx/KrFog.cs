/*
 * Without a spell there is no fog; with one, its fog is weighted by its effect.
 */
namespace Kr.VisualFx;

public sealed class KrFog : KrAtmosphereValue
{
    public float IntensitySquared => intensity * intensity;

    public override void Update(float deltaTime, float weatherTime) =>
        intensity = activeAtmosphereSequence is { } spell ? Follow(0, spell.Fog) : 0;
}
