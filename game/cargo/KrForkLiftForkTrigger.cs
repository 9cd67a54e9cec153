namespace Kr.MachineSystem;

/// <summary>
/// Keeps the solid forks out of the way of cargo under which they can slide, and of what they have just put down, until they are out of it.
/// </summary>
public sealed class KrForkLiftForkTrigger : KrMachineComponent, ITriggerEnter, ITriggerExit
{
    /// <summary>Metres above the foot of a piece in which there is room for forks.</summary>
    private const float RoomBelow = 0.22f;

    /// <summary>The solid forks.</summary>
    public BoxCollider? forkCollider;

    private bool cargoTriggered;
    private string triggeredCargoID = "";
    private KrCargoObject? tracked;

    public void OnTriggerEnter(Collider other)
    {
        if (cargoTriggered || !other || other.Object.Get<KrCargoObject>() is not { } cargo) return;
        Track(cargo);
        LetThrough(cargo);
    }

    public void OnTriggerExit(Collider other)
    {
        if (cargoTriggered && other && other.Object.Get<KrCargoObject>() is { } cargo && cargo.CargoUID == triggeredCargoID) MakeSolid();
    }

    /// <summary>
    /// The forks may still be lowered before a piece. And one that is stored or sold where it stands never tells that it has left.
    /// </summary>
    public override void UpdateComponent()
    {
        if (!cargoTriggered) return;
        if (tracked) LetThrough(tracked);
        else MakeSolid();
    }

    public override void OnComponentDisconnected() => MakeSolid();

    /// <summary>The forks have put a piece down.</summary>
    public void DisconnectCargo(KrCargoObject cargo)
    {
        Track(cargo);
        if (forkCollider) forkCollider.Enabled = false;
    }

    private void Track(KrCargoObject cargo)
    {
        cargoTriggered = true;
        triggeredCargoID = cargo.CargoUID;
        tracked = cargo;
    }

    private void LetThrough(KrCargoObject cargo)
    {
        if (!forkCollider || !forkCollider.Enabled) return;
        float above = forkCollider.Transform.Position.Y - cargo.Transform.Position.Y;
        if (above < RoomBelow) forkCollider.Enabled = false;
    }

    private void MakeSolid()
    {
        cargoTriggered = false;
        triggeredCargoID = "";
        tracked = null;
        if (forkCollider) forkCollider.Enabled = true;
    }
}
