using Kr.Shading;

namespace Kr.Content.World;

/// <summary>Turns in the wind, in the plane before which it stands.</summary>
internal sealed class Rotor : Component, IFrameHook
{
    private System.Numerics.Quaternion stand;

    protected override void OnCreate() => stand = Transform.LocalRotation;

    public void OnFrame()
    {
        float turned = ShaderGlobals.Values.GetVector(KrStandardShader.WindRotorRoationID).X;
        Transform.LocalRotation = stand * Turn.Euler(turned * (180 / MathF.PI) % 360, 0, 0);
    }
}
