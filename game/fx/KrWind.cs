using Kr.Shading;

namespace Kr.VisualFx;

/// <summary>The wind that moves leaves, smoke, dust and clouds.</summary>
public sealed class KrWind : KrAtmosphereValue
{
    /// <summary>Speed of the wind in metres per second, in a calm and in a storm.</summary>
    public float minW, maxW = 6;

    public float windEdgleFlutter = 2.5f, windEdgeFlutterFrequencyScale = 2.5f;

    /// <summary>How much the wind freshens and drops by itself.</summary>
    public float randomWindIntensityAmount = 0.3f;

    /// <summary>Direction in which the wind blows; w is its speed.</summary>
    public Vector4 windDirection = Vector4.One;

    /// <summary>Metres per second along the world's axes.</summary>
    public Vector3 WindVector { get; private set; }

    public override void Update(float deltaTime, float weatherTime)
    {
        var (sin, cos) = MathF.SinCos(Noise.Perlin(weatherTime, 0) * MathF.Tau);
        var way = new Vector3(-cos, 0, sin);
        float own = Noise.Perlin(5 * weatherTime, 1.23f) * randomWindIntensityAmount + 0.1f;
        intensity = activeAtmosphereSequence is { } spell ? Follow(own, spell.Wind) : own;
        windDirection = new(way, float.Lerp(minW, maxW, intensity));
        WindVector = way * windDirection.W;
        KrStandardShader.SetVertexAnimationValues(windDirection, windEdgleFlutter, windEdgeFlutterFrequencyScale);
    }
}
