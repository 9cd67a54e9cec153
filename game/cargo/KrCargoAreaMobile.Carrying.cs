/*
 * Moves pieces on and off the truck's bed. CanConnect or the marking of a hovering piece leaves
 * cells in freeCargoGrid, and Connect uses them up: it blocks them, lets the piece down and files
 * it. cargoObjects and cargoLoadingIndices run in parallel, so both must change together and keep
 * the same order. Connect and Disconnect end by weighing the load anew and updating which pieces a
 * hook can reach.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Taking cargo, releasing it and handing it over.
public partial class KrCargoAreaMobile
{
    /// <summary>Where a piece is let down from, above the floor of its cells.</summary>
    private const float DropsFrom = 1;

    /// <summary>
    /// Shared by all areas, so the hits have to be read before the next cast.
    /// </summary>
    private static readonly List<RayHit> cachedHits = new(10);

    /// <summary>
    /// Inverted: the cast passes through these layers and can land on any other.
    /// </summary>
    private static readonly int landsOn = ~KrLayerManager.Mask(
        KrLayer.MachineTrigger, KrLayer.HookTrigger, KrLayer.CargoTrigger, KrLayer.ForkLiftTrigger, KrLayer.ForkLiftCollision);

    public List<KrCargoObject?> CargoObjects => cargoObjects;

    public KrMachineCategoryRank CargoRank => cargoRank;

    public KrMachineCategory MachineCategory => KrMachineCategory.TransportGoods;

    private bool CarriesMachine => machine.OwnTransportArea && machine.OwnTransportArea.InUse;

    public bool CanConnect(KrCargoObject? target)
    {
        if (!target) return false;
        // Refuses if the piece has a rank bit that the area lacks: with 011 here, a piece of 101
        // leaves 100 and is refused, while 001 leaves 0 and passes.
        if ((target.CargoRank & ~cargoRank) != 0) return Refuse(KrText.wrongCargoAreaRank);
        if (CarriesMachine) return Refuse(KrText.machineHasMachineLoaded);
        // Not a mere test: the cells found stay in freeCargoGrid for Connect.
        GetFreeCargoGrid(target);
        return freeCargoGrid is not null || Refuse(KrText.cargo_noRoom);
    }

    private static bool Refuse(KrText reason)
    {
        KrUIWindowController.ShowMessageWindow(reason, 2, RefusalMessageID, true);
        return false;
    }

    public bool CanDisconnect(KrCargoObject? target) => target && target.triggeredLoadingComponent.IsAlive() && target.TriggerActive;

    public bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) =>
        this.CanHandOver(targetObject, targetLoadingComponent);

    /// <summary>A piece that has just been lifted off can be put back at once.</summary>
    public void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent)
    {
        // Marks the piece by hand, as no new enter event need come while it is still inside the
        // trigger.
        if (this.HandOver(targetObject, targetLoadingComponent) && targetObject.cargoTrigger) OnTriggerEnter(targetObject.cargoTrigger);
    }

    public void Connect(KrCargoObject? target)
    {
        if (!target || cargoObjects.Contains(target)) return;
        if (freeCargoGrid is null) GetFreeCargoGrid(target);
        // Without room nothing has been changed yet.
        if (freeCargoGrid is not { } cells) return;
        if (CargosFixated) FixateCargosToggle();
        Occupy(cells, target);
        // Level -1 averages all cells. Only X and Z of this count, as the next line replaces the
        // height.
        Vector3 place = Transform.ToWorldPoint(MiddleOf(cells, level: -1));
        place.Y = FindLanding(target, Transform.ToWorldPoint(MiddleOf(cells, LowestOf(cells))));
        target.owningLoadingComponent = this;
        target.SetObject(place, Transform.Rotation, SetObjectParams.None, ResetObjectType.SetPosition);
        target.IsLoaded = true;
        target.AttachToParent(Transform);
        cargoObjects.Add(target);
        cargoLoadingIndices.Add(cells);
        Weigh();
        ForgetMarked();
        UpdateConnectedCargoTrigger();
    }

    /// <summary>The truck feels what stands on it, also what lies in a rack there.</summary>
    internal void Weigh()
    {
        float sum = 0;
        Vector3 middle = Vector3.Zero;
        foreach (KrCargoObject? cargo in cargoObjects)
        {
            if (!cargo) continue;
            float tonnes = cargo.TonnesWithContents;
            sum += tonnes;
            middle += tonnes * cargo.Transform.Position;
        }
        // The centre is weighted by tonnes: 2 t at X 0 and 6 t at X 4 give 24 / 8 = 3. An empty
        // bed reports its own position, which avoids dividing by zero.
        KrLoadWeight.Set(this, sum, sum > 0 ? middle / sum : Transform.Position);
    }

    private static int LowestOf(Int3[] cells)
    {
        int lowest = int.MaxValue;
        foreach (Int3 cell in cells) lowest = Math.Min(lowest, cell.y);
        return lowest;
    }

    /// <summary>The height at which a piece comes to stand when it is let down on its cells.</summary>
    private float FindLanding(KrCargoObject cargo, Vector3 floor)
    {
        bool wasActive = cargo.Object.ActiveSelf;
        // Switched off during the cast, or the piece could land on itself.
        cargo.SetActive(false);
        Vector3 cell = KrCargoManager.cargoGridDimension;
        Physics.BoxCastAll(floor + new Vector3(0, DropsFrom, 0), cargo.triggerSize / 2, -Vector3.UnitY, cachedHits,
            Transform.Rotation, cell.Y * cell.Y + 1, landsOn, TriggerQuery.Ignore);
        cargo.SetActive(wasActive);
        float highest = float.MinValue;
        foreach (RayHit hit in cachedHits) if (!IsAboveBed(hit, floor)) highest = MathF.Max(highest, hit.Point.Y);
        // Without a usable hit the floor of the cells counts.
        return highest > float.MinValue ? highest : floor.Y;
    }

    /// <summary>The truck's own crane may hang over its bed.</summary>
    private bool IsAboveBed(in RayHit hit, Vector3 floor)
    {
        const float Uneven = 0.3f;
        // With the floor at 1.2, a hit on this truck at 2.0 is ignored and one at 1.3 counts. Hits
        // that belong to no machine or another one count at any height.
        return hit.Point.Y > floor.Y + Uneven && hit.Collider.GetInParents<KrMachine>() == machine;
    }

    /// <summary>Puts a piece into certain cells.</summary>
    public void ConnectAtIndex(KrCargoObject target, Int3[] idx)
    {
        // Connect searches only when this is null, so the caller must have made sure that the
        // cells are free.
        freeCargoGrid = idx;
        Connect(target);
    }

    public void Disconnect(KrCargoObject? target)
    {
        int index = target ? cargoObjects.IndexOf(target) : -1;
        if (index < 0) return;
        target!.owningLoadingComponent = null;
        target.RemoveFromParent();
        target.IsLoaded = false;
        target.SetHookTriggerActive(true);
        cargoObjects.RemoveAt(index);
        // Frees the cells before their entry goes, at the index that both lists shared.
        Occupy(cargoLoadingIndices[index], null);
        cargoLoadingIndices.RemoveAt(index);
        Weigh();
        UpdateConnectedCargoTrigger();
    }

    public void ForceDisconnect(KrCargoObject? target)
    {
        // Disconnect itself doesn't look at fixation, so a tied load is released here first.
        if (target && target.IsFixated && CargosFixated) FixateCargosToggle();
        Disconnect(target);
    }
}
