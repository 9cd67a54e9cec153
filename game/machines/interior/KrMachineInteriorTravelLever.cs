namespace Kr.MachineSystem;

/// <summary>The lever of one track, which leans the way that the track runs.</summary>
public sealed class KrMachineInteriorTravelLever : KrMachineInteriorComponent
{
    public bool isRight;

    /// <summary>Degrees at full speed.</summary>
    public float maxRotation = 14;

    private KrTrackInput? tracks;

    protected override Quaternion Turned =>
        tracks ? Turn.Euler(maxRotation * (isRight ? tracks.RightTrackValue : tracks.LeftTrackValue), 0, 0) : Quaternion.Identity;

    protected override void OnActivate() => tracks = Machine.GetInChildren<KrTrackInput>();
}
