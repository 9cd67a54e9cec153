using Kr.Engine;

namespace Kr.Content.World;

/// <summary>Turns in the wind, in the plane before which it stands.</summary>
internal sealed class Rotor : Component, IFrameHook
{
    private const float DegreesPerSecond = 48;

    private System.Numerics.Quaternion stand;

    private bool hasBegun;

    public void OnFrame()
    {
        if (!hasBegun) stand = Transform.LocalRotation;
        hasBegun = true;
        Transform.LocalRotation = stand * Turn.Euler((float)(Clock.Now * DegreesPerSecond % 360), 0, 0);
    }
}
