using System.Numerics;

namespace Kr.Engine;

public enum SunShadows { None, Hard, Soft }

/// <summary>The sun, at night the moon: shines along its object's forward axis. Without one the sun stands at 35 degrees.</summary>
public sealed class SunLight : Component
{
    private static readonly List<SunLight> all = [];

    public static SunLight? Current => all.Count > 0 ? all[^1] : null;

    /// <summary>Tints the light that the air lets through; white leaves it as it is.</summary>
    public Color Color { get; set; } = Color.White;

    public float Strength { get; set; } = 1;

    public SunShadows Shadows { get; set; } = SunShadows.Soft;

    /// <summary>Direction from the ground to the sun.</summary>
    internal static Vector3 Towards => Current ? -Current.Transform.Forward : Vector3.Normalize(new(-0.62f, 0.57f, -0.54f));

    protected internal override void OnEnable() => all.Add(this);

    protected internal override void OnDisable() => all.Remove(this);
}
