namespace Kr;

/// <summary>
/// The space over a frame in which it finds cargo. Physics tells a frame of it only while the frame has a body of its own; on a truck or on
/// forks it has none.
/// </summary>
public sealed class KrCargoFrameTrigger : Component, ITriggerEnter, ITriggerExit
{
    public KrCargoFrameComponent frame = null!;

    private bool IsCarried => frame && !frame.Object.Get<Body>();

    public void OnTriggerEnter(Collider other)
    {
        if (IsCarried) frame.OnTriggerEnter(other);
    }

    public void OnTriggerExit(Collider other)
    {
        if (IsCarried) frame.OnTriggerExit(other);
    }
}
