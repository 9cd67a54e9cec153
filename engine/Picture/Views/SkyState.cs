using System.Numerics;

namespace Kr.Engine;

/// <summary>What a painted sky depends on.</summary>
internal struct SkyState
{
    private static readonly ShaderValue sunPos = "_SunPos", clouds = "_CloudsThreshold", top = "_SkyColor1", horizon = "_SkyColor2",
        front = "_CloudsColorFront", back = "_CloudsColorBack";

    /// <summary>Direction to the visible sun, also when it has set.</summary>
    public Vector3 Sun;

    public Vector3 Top, Horizon, CloudFront, CloudBack;

    /// <summary>What moon and stars add.</summary>
    public Vector3 Night;

    public float Clouds;
    public Vector2 Drift;

    public static SkyState Now()
    {
        ShaderValues v = Sky.Values;
        Vector4 light = v.GetVector(sunPos);
        Vector3 sun = v.Has(sunPos) && light != Vector4.Zero ? -Vector3.Normalize(new(light.X, light.Y, light.Z)) : SunLight.Towards;
        return new SkyState
        {
            Sun = sun, Top = Tint(top), Horizon = Tint(horizon), CloudFront = Tint(front), CloudBack = Tint(back),
            Night = new Vector3(0.010f, 0.016f, 0.031f) * Math.Clamp((0.02f - sun.Y) / 0.16f, 0, 1),
            Clouds = v.Has(clouds) ? v.GetFloat(clouds) : 0.3f, Drift = Sky.Drift,
        };
    }

    private static Vector3 Tint(ShaderValue name)
    {
        if (!Sky.Values.Has(name)) return Vector3.One;
        Vector4 c = Sky.Values.GetVector(name);
        return new(c.X, c.Y, c.Z);
    }

    /// <summary>Around sunset the sky changes so quickly that only small steps go unseen.</summary>
    public readonly bool DiffersFrom(in SkyState other) =>
        Vector3.Dot(Sun, other.Sun) < (MathF.Abs(Sun.Y) < 0.2f ? 0.999999f : 0.99999f) || MathF.Abs(Clouds - other.Clouds) > 0.005f
        || Vector2.Distance(Drift, other.Drift) > 20
        || Vector3.Distance(Top, other.Top) + Vector3.Distance(Horizon, other.Horizon) + Vector3.Distance(CloudFront, other.CloudFront)
            + Vector3.Distance(CloudBack, other.CloudBack) > 0.02f;

    /// <summary>
    /// A leap, such as another time of day: the sky has to follow at once. While time races, that is so every few frames.
    /// </summary>
    public readonly bool IsFarFrom(in SkyState other, bool isRacing) =>
        Vector3.Dot(Sun, other.Sun) < (isRacing ? 0.9992f : 0.985f) || MathF.Abs(Clouds - other.Clouds) > 0.2f
        || Vector2.Distance(Drift, other.Drift) > 1500;
}
