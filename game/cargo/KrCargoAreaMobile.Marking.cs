using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// The piece that hangs over the cells, and the ghost that shows where it would stand.
public partial class KrCargoAreaMobile
{
    public void OnTriggerEnter(Collider other)
    {
        if (!other || triggeredCargo || other.Object.Layer != (int)KrLayer.CargoTrigger) return;
        KrCargoObject? cargo = other.Object.Get<KrCargoObject>();
        if (!cargo || cargoObjects.Contains(cargo)) return;
        if (IsParked && RequestActivation is { } ask && !ask()) return;
        if (cargo.IsFixated || cargo.IsLoaded)
        {
            // What another holder has tied down is not offered. What merely stands there, as it came with a saved game, needs no word.
            if (cargo.owningLoadingComponent.IsAlive()) KrUIWindowController.ShowMessageWindow(KrText.cargoAlreadyFixated, 2);
            return;
        }
        RegisterForUpdate(Manager);
        triggeredCargo = cargo;
        // A rack that stands on the truck takes what hangs over it.
        if (cargo.triggeredLoadingComponent is not KrCargoFrameComponent rack || !rack) cargo.triggeredLoadingComponent = this;
    }

    public void OnTriggerExit(Collider other)
    {
        if (!other || !triggeredCargo || other.Object.Layer != (int)KrLayer.CargoTrigger) return;
        if (other.Object.Get<KrCargoObject>() != triggeredCargo) return;
        triggeredCargo.LeaveTriggerOf(this);
        ForgetMarked();
    }

    private void ForgetMarked()
    {
        UnregisterFromUpdate();
        triggeredCargo = null;
        freeCargoGrid = null;
    }

    /// <summary>The piece hangs over cells that are free, and comes to stand there when it is let go.</summary>
    public bool HasPlaceFor(KrCargoObject piece) => triggeredCargo == piece && freeCargoGrid is not null;

    /// <summary>While a piece is marked.</summary>
    public override void OnUpdate()
    {
        if (!triggeredCargo)
        {
            ForgetMarked();
            return;
        }
        if (StandsBeside(triggeredCargo))
        {
            triggeredCargo.LeaveTriggerOf(this);
            freeCargoGrid = null;
            return;
        }
        if (!triggeredCargo.IsFree && !triggeredCargo.triggeredLoadingComponent.IsAlive()) triggeredCargo.triggeredLoadingComponent = this;
        DrawGhost(triggeredCargo);
        GetFreeCargoGrid(triggeredCargo);
    }

    /// <summary>
    /// It is on a hook, and its foot is lower than the floor: let go, it stays on the ground, however close to the truck that is. Forks
    /// look for themselves whether they are over the floor.
    /// </summary>
    private bool StandsBeside(KrCargoObject cargo)
    {
        const float HangsUneven = 0.3f; // metres
        return cargo.owningLoadingComponent is KrHookComponent
            && Transform.ToLocalPoint(cargo.Transform.Position).Y < -HangsUneven;
    }

    private void DrawGhost(KrCargoObject cargo)
    {
        if (freeCargoGrid is null) return;
        cargo.DrawGhost(Transform.ToWorldPoint(MiddleOf(freeCargoGrid, LowestOf(freeCargoGrid))), Transform.Rotation);
    }
}
