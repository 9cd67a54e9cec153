namespace Kr.MachineSystem;

/// <summary>Lets the forks pass through a piece that they have just put down, until they are out of it.</summary>
public sealed class KrForkLiftForkTrigger : KrMachineComponent, ITriggerEnter, ITriggerExit
{
    /// <summary>The solid forks.</summary>
    public BoxCollider? forkCollider;

    private bool cargoTriggered;
    private string triggeredCargoID = "";
    private KrCargoObject? putDown;

    public void OnTriggerEnter(Collider other)
    {
        if (cargoTriggered || !other || other.Object.Get<KrCargoObject>() is not { } cargo || !cargo) return;
        cargoTriggered = true;
        triggeredCargoID = cargo.CargoUID;
    }

    public void OnTriggerExit(Collider other)
    {
        if (!cargoTriggered || !other || other.Object.Get<KrCargoObject>() is not { } cargo || cargo.CargoUID != triggeredCargoID) return;
        MakeSolid();
    }

    /// <summary>The piece may also be stored or sold where it stands: then nobody tells that it has left.</summary>
    public override void UpdateComponent()
    {
        if (putDown is not null && putDown.IsDestroyed) MakeSolid();
    }

    public void DisconnectCargo(KrCargoObject cargo)
    {
        putDown = cargo;
        cargoTriggered = true;
        triggeredCargoID = cargo.CargoUID;
        if (forkCollider) forkCollider.Enabled = false;
    }

    private void MakeSolid()
    {
        cargoTriggered = false;
        triggeredCargoID = "";
        putDown = null;
        if (forkCollider) forkCollider.Enabled = true;
    }
}
