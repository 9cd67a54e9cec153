namespace Kr.MachineSystem;

/// <summary>Holds the main body of a machine that never moves.</summary>
public sealed class KrStationaryController : KrMachineComponent
{
    public Transform? centerOfMass;

    public override void InitComponent()
    {
        if (centerOfMass is null) Log.Error("No CenterOfMass set!", Object);
        SetStaysKinematicFlag();
        SetMainComponent();
    }

    /// <summary>The body stays where it is, whatever is asked.</summary>
    public void PrepareRigidbody(bool prepareForManipulation)
    {
        if (cachedRigidbody)
        {
            cachedRigidbody.IsKinematic = true;
            cachedRigidbody.Interpolate = false;
        }
    }
}
