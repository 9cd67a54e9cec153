using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr;

// Pieces come from records and go back into records.
public partial class KrCargoManager : IKrSavedSection, IKrLoadingPart
{
    void IKrSavedSection.OnSave(KrProfileFile file)
    {
        foreach (KrCargoPersistence record in GetCargoPersistence()) file.CargoData.Add(record);
        file.StoredCargoData.Add(storedCargoObjects);
    }

    /// <summary>Machines have taken what they carry by then.</summary>
    void IKrLoadingPart.OnLoadCargo() => LoadCargoFromPersistence(clear: false);

    /// <summary>All pieces that nobody carries. What a machine or a frame holds is saved with its holder.</summary>
    public List<KrCargoPersistence> GetCargoPersistence()
    {
        var records = new List<KrCargoPersistence>();
        foreach (CargoRef piece in cargoObjects.Values)
        {
            if (piece.Frame is not null) continue;
            if (piece.obj)
            {
                bool isHeld = !piece.IsFree || piece.IsFixated;
                if (isHeld && KeepsRecord(piece.obj.owningLoadingComponent)) continue;
                piece.data = piece.obj.GeneratePersistenceData(isInstantiated: true);
            }
            records.Add(piece.data);
        }
        return records;
    }

    /// <summary>Machines do not save the tools on their couplers, so what lies on these is saved as if it lay loose.</summary>
    private static bool KeepsRecord(IKrLoadComponent? holder) =>
        holder.IsAlive() && holder is not KrMachineComponent { componentUID: >= KrMachine.MAX_MACHINECOMPONENT_UID };

    public void LoadCargoFromPersistence(bool clear)
    {
        List<KrCargoPersistence> records = KrSerializableObjectManager.LoadCargoData();
        storedCargoObjects = KrSerializableObjectManager.LoadStoredCargoData();
        if (KrProfileManager.ActiveProfile.IsFromFormerCountry) TakeHome(records);
        if (clear && records.Count > 0) cargoObjects.Clear();
        foreach (KrCargoPersistence record in records)
        {
            var piece = new CargoRef(record);
            // A piece that a machine has brought along is there already.
            if (!cargoObjects.TryAdd(record.cargoUID, piece)) continue;
            AddFramedRecords(piece);
            if (!record.isForceStatic) continue;
            KrCargoObject? cargo = record.InstantiateCargoObject(initRigidbody: true, piece);
            if (!cargo) continue;
            cargo.SetForceStatic(true);
            InstatiateFramedCargos(piece);
        }
    }

    /// <summary>What lay about in a former country waits in the warehouse. A mission finds places for its own pieces.</summary>
    private void TakeHome(List<KrCargoPersistence> records)
    {
        foreach (KrCargoPersistence record in records.FindAll(static record => record.missionID.Length == 0))
        {
            records.Remove(record);
            if (cargoObjects.ContainsKey(record.cargoUID)) continue; // a machine has brought it along
            AddCargoToStorage(record.cargoID, 1);
            foreach (KrCargoPersistence framed in record.framedCargos ?? []) AddCargoToStorage(framed.cargoID, 1);
        }
    }

    /// <summary>What lies in a frame is in the book from the start, also while the frame is far away.</summary>
    private void AddFramedRecords(CargoRef frame)
    {
        foreach (KrCargoPersistence record in frame.data.framedCargos ?? [])
        {
            var piece = new CargoRef(record) { Frame = frame, IsLoaded = true, IsFixated = frame.data.framedCargosFixated };
            cargoObjects.TryAdd(record.cargoUID, piece);
        }
    }

    /// <summary>Brings back a piece that a carrier has kept in its own record. The carrier then takes it with Connect.</summary>
    public CargoRef? AddFromPersistence(KrCargoPersistence record, Transform parent, bool isLoaded)
    {
        CargoRef? piece = GetCargoByUID(record.cargoUID);
        if (piece is null) cargoObjects.Add(record.cargoUID, piece = new CargoRef(record));
        piece.Frame = null;
        if (!piece.obj) piece.data.InstantiateCargoObject(initRigidbody: false, piece);
        if (!piece.obj) return piece;
        if (isLoaded) piece.IsLoaded = true;
        piece.obj.AttachToParent(parent);
        if (piece.obj.CargoFrame && piece.obj.CargoFrame.CargoObjects.Count == 0) InstatiateFramedCargos(piece);
        return piece;
    }

    /// <summary>Brings back what lies in a frame.</summary>
    public void InstatiateFramedCargos(CargoRef cRef)
    {
        if (!cRef.obj || !cRef.obj.CargoFrame || cRef.data.framedCargos is not { } framed) return;
        KrCargoFrameComponent frame = cRef.obj.CargoFrame;
        frame.CargosFixated = cRef.data.framedCargosFixated;
        foreach (KrCargoPersistence record in framed)
        {
            CargoRef? piece = AddFromPersistence(record, cRef.obj.Transform, isLoaded: false);
            if (piece is null || !piece.obj) continue;
            frame.Connect(piece.obj);
            if (cRef.data.framedCargosFixated) piece.IsFixated = true;
        }
    }

    /// <summary>What lies in a frame stays in the world when the frame goes.</summary>
    private void ReleaseFramed(CargoRef frame)
    {
        if (frame.obj && frame.obj.CargoFrame)
            foreach (KrCargoObject? framed in frame.obj.CargoFrame.CargoObjects.ToArray()) frame.obj.CargoFrame.ForceDisconnect(framed);
        foreach (CargoRef piece in cargoObjects.Values) if (piece.Frame == frame) piece.LeaveFrame();
    }
}
