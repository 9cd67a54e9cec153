namespace Kr.MachineSystem;

/// <summary>Knows whether a hanging load leans on anything. One that only lags behind its hook must not get more rope.</summary>
internal sealed class KrLoadTouch : Component, ICollisionStay
{
    /// <summary>Seconds: what is dragged along a wall bounces off it now and then.</summary>
    private const float Lasts = 0.3f;

    private double last = double.NegativeInfinity;

    public bool IsTouching => Clock.PhysicsNow - last < Lasts;

    public void OnCollisionStay(Collision collision) => last = Clock.PhysicsNow;
}
