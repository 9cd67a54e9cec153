/*
 * Fills the bed without a hook or fork, and saves and restores what stands on it. LoadFromStorage
 * searches for the first fit, creates the piece and passes it to ConnectAtIndex, so it is let down
 * like any other. OnStore writes parallel lists in which one index means one piece. OnRestore
 * doesn't go through Connect: it fills the lists and the grid itself, then weighs the load and
 * updates the hook triggers once at the end.
 */
using Kr.Localization;
using Kr.Persistence;

namespace Kr.MachineSystem;

// Cargo that comes out of the warehouse or out of a saved game.
public partial class KrCargoAreaMobile
{
    /// <summary>Brings a new piece onto the first cells that are free. False when there are none.</summary>
    public bool LoadFromStorage(KrCargoObject.CargoData cData)
    {
        if (CarriesMachine) return Refuse(KrText.machineHasMachineLoaded);
        if (IsTooLarge(cData.dimensions) || !Manager || FindFirstFit(cData.dimensions) is not { } cells) return false;
        // Asked only once room is certain, so a parked truck isn't activated in vain.
        if (IsParked && RequestActivation is { } ask && !ask()) return false;
        if (CargosFixated) FixateCargosToggle();
        Vector3 place = Transform.ToWorldPoint(MiddleOf(cells, LowestOf(cells)));
        KrCargoManager.CargoRef? piece = Manager.GetCargoByUID(Manager.InstantiateCargoObject(cData.id, place, Transform.Rotation));
        if (piece is null) return false;
        // The entry can exist without an object in the world, which is then created here.
        if (!piece.obj) piece.data.InstantiateCargoObject(initRigidbody: false, piece);
        if (!piece.obj) return false;
        piece.obj.SetObject(place, Transform.Rotation, SetObjectParams.None, ResetObjectType.SetPosition);
        // Drops a piece that was marked until now, as the new one may take its cells.
        ForgetMarked();
        ConnectAtIndex(piece.obj, cells);
        return true;
    }

    /// <summary>How many pieces of a size would find room, as they are loaded one after the other.</summary>
    public int CountRoomFor(Int3 size)
    {
        if (CarriesMachine || IsTooLarge(size)) return 0;
        var taken = new List<Int3[]>();
        // Plays the loading through by blocking cells, so that later pieces can also stand on
        // earlier ones. On a bed of 2 x 2 x 5 cells, pieces of 1 x 1 x 2 fit four to a level, 8 in
        // all. The size must be at least 1 each way, as each round has to block something for the
        // loop to end.
        while (FindFirstFit(size) is { } cells)
        {
            taken.Add(cells);
            Block(cells, true);
        }
        // These cells were all free before, so clearing them restores the grid.
        foreach (Int3[] cells in taken) Block(cells, false);
        return taken.Count;
    }

    /// <summary>
    /// Changes only the flag; Occupy also enters the piece.
    /// </summary>
    private void Block(Int3[] cells, bool isBlocked)
    {
        foreach (Int3 cell in cells) loadingGrid[cell.x, cell.y, cell.z].isBlocked = isBlocked;
    }

    /// <summary>
    /// Fills the floor from the front edge backwards before it goes up a level. The upper bounds
    /// keep the whole box on the grid.
    /// </summary>
    private Int3[]? FindFirstFit(Int3 size)
    {
        for (int y = 0; y <= loadingDimensions.y - size.y; y++)
            for (int z = 0; z <= loadingDimensions.z - size.z; z++)
                for (int x = 0; x <= loadingDimensions.x - size.x; x++)
                    if (CanStandIn(x, y, z) && GetFreeSpaceAt(new Int3(x, y, z), size) is { } cells) return cells;
        return null;
    }

    public override void OnStore()
    {
        var record = new KrCargoAreaMobilePersistence();
        componentData = record;
        base.OnStore();
        List<KrCargoObject> pieces = [.. cargoObjects.OfType<KrCargoObject>().Where(static piece => !piece.IsDestroyed)];
        // The record then keeps no pieces, and OnRestore stops at its empty cargoIDs.
        if (pieces.Count == 0) return;
        record.fixated = CargosFixated;
        record.cargoIDs = [.. pieces.Select(static piece => piece.cargoID)];
        record.cargoUIDs = [.. pieces.Select(static piece => piece.CargoUID)];
        record.cargoType = [.. pieces.Select(static piece => piece.AdditionalCargoType)];
        record.localPositions = [.. pieces.Select(static piece => piece.Transform.LocalPosition)];
        record.fillStates = [.. pieces.Select(static piece => piece.GetFillstate())];
        // Looks each piece up in cargoObjects, because destroyed ones are left out and the
        // positions in the two lists may differ.
        record.loadingIndicies = [.. pieces.Select(CellsOf)];
        record.cargos = [.. pieces.Select(static piece => piece.GeneratePersistenceData(isInstantiated: true))];
    }

    /// <summary>By column, level and row.</summary>
    private List<Int3> CellsOf(KrCargoObject cargo) =>
        [.. cargoLoadingIndices[cargoObjects.IndexOf(cargo)].OrderBy(static cell => cell.x).ThenBy(static cell => cell.y)
            .ThenBy(static cell => cell.z)];

    /// <summary>The pieces stand where they stood, without a word to the player.</summary>
    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrCargoAreaMobilePersistence { cargoIDs.Length: > 0 } record || !Manager) return;
        // Has to come before the loop, where each piece takes its fixation from it.
        CargosFixated = record.fixated;
        for (int i = 0; i < record.cargoIDs.Length; i++) Restore(record, i, Manager);
        Weigh();
        UpdateConnectedCargoTrigger();
    }

    private void Restore(KrCargoAreaMobilePersistence record, int i, KrCargoManager manager)
    {
        // Uses the whole record of a piece if there is one, otherwise puts it together from the
        // separate lists.
        KrCargoPersistence data = i < record.cargos.Length && record.cargos[i] is { } whole ? whole : new KrCargoPersistence
        {
            cargoID = record.cargoIDs[i],
            cargoUID = record.cargoUIDs[i],
            additionalType = record.cargoType[i],
            currentFillState = record.fillStates[i],
        };
        // Local position and present pose of the truck decide, whatever world position the record
        // holds.
        data.currentPosition = Transform.ToWorldPoint(record.localPositions[i]);
        data.currentRotation = Transform.Rotation;
        data.isInstantiated = true;
        KrCargoManager.CargoRef? piece = manager.AddFromPersistence(data, Transform, isLoaded: true);
        // Leaves before either list grows, so they stay parallel.
        if (piece is null || !piece.obj || cargoObjects.Contains(piece.obj)) return;
        piece.obj.Transform.SetPose(data.currentPosition, data.currentRotation);
        piece.obj.owningLoadingComponent = this;
        piece.IsLoaded = true;
        cargoObjects.Add(piece.obj);
        // Occupy indexes the grid unchecked, so cells outside it are dropped: with 5 rows, z 4
        // stays and z 5 goes.
        Int3[] cells = [.. record.loadingIndicies[i].Where(IsOnGrid)];
        cargoLoadingIndices.Add(cells);
        Occupy(cells, piece.obj);
        piece.IsFixated = CargosFixated;
    }

    private bool IsOnGrid(Int3 cell) =>
        cell.x >= 0 && cell.x < loadingDimensions.x && cell.y >= 0 && cell.y < loadingDimensions.y && cell.z >= 0
        && cell.z < loadingDimensions.z;
}
