namespace Kr.VisualFx;

/// <summary>Rain, and how wet it has made the roads.</summary>
public sealed class KrRain : KrAtmosphereValue
{
    /// <summary>Shares by which roads dry, and get wet, in a second.</summary>
    public float wetnessDecrease = 0.1f, wetnessIncrease = 1;

    /// <summary>How wet the roads are, from 0 to 1.</summary>
    public float roadWettness;

    /// <summary>How dry earth and roads are, from 0 to 1. Where there is no weather, nothing is wet.</summary>
    public static float Dryness => KrVisualFxSystem.Instance ? 1 - KrVisualFxSystem.Instance.rain.roadWettness : 1;

    public override void Update(float deltaTime, float weatherTime)
    {
        intensity = activeAtmosphereSequence?.Rain ?? 0;
        roadWettness = Math.Clamp(roadWettness + (intensity * wetnessIncrease - wetnessDecrease) * deltaTime, 0, 1);
    }
}
