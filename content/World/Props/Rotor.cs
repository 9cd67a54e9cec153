using Kr.Mission;
using Kr.Shading;

namespace Kr.Content.World;

/// <summary>Turns in the wind, in the plane before which it stands.</summary>
internal sealed class Rotor : Component, IFrameHook
{
    private System.Numerics.Quaternion stand;

    /// <summary>Degrees that it has turned so many seconds after a film has begun, besides what the weather does.</summary>
    public Func<double, double>? Driven { get; set; }

    protected override void OnCreate() => stand = Transform.LocalRotation;

    public void OnFrame()
    {
        float turned = ShaderGlobals.Values.GetVector(KrStandardShader.WindRotorRoationID).X;
        float driven = (float)((Driven?.Invoke(KrFilmClock.Seconds) ?? 0) % 360);
        Transform.LocalRotation = stand * Turn.Euler(turned * (180 / MathF.PI) % 360 + driven, 0, 0);
    }
}
