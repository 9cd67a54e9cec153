namespace Kr.VisualFx;

/// <summary>Rain, and how wet it has made the roads.</summary>
public sealed class KrRain : KrAtmosphereValue
{
    /// <summary>Shares by which roads dry, and get wet, in a second.</summary>
    public float wetnessDecrease = 0.1f, wetnessIncrease = 1;

    /// <summary>How wet the roads are, from 0 to 1.</summary>
    public float roadWettness;

    public override void Update(float deltaTime, float weatherTime)
    {
        intensity = activeAtmosphereSequence?.Rain ?? 0;
        roadWettness = Math.Clamp(roadWettness + (intensity * wetnessIncrease - wetnessDecrease) * deltaTime, 0, 1);
    }
}
