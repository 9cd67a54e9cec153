/*
 * Turns a live piece into the record that saved games keep. Pose, fill state and force-static
 * state are read from the piece itself, the mission fields are carried over from the record
 * already in cargoRef, and a frame repeats this for the pieces it holds.
 */
namespace Kr;

public sealed partial class KrCargoObject
{
    /// <summary>A new record of the piece as it stands now, with the pieces in it if it is a frame.</summary>
    public KrCargoPersistence GeneratePersistenceData(bool isInstantiated)
    {
        KrCargoPersistence known = cargoRef.data;
        var record = new KrCargoPersistence
        {
            cargoID = cargoID,
            cargoUID = CargoUID,
            currentPosition = Transform.Position,
            currentRotation = Transform.Rotation,
            currentFillState = GetFillstate(),
            isInstantiated = isInstantiated,
            isMissionObject = known.isMissionObject,
            missionStructureUID = known.missionStructureUID,
            missionID = known.missionID,
            additionalType = AdditionalCargoType,
            isForceStatic = initState == CargoState.IsForceStatic,
        };
        if (CargoFrame) AddFramed(record, CargoFrame);
        return record;
    }

    private static void AddFramed(KrCargoPersistence record, KrCargoFrameComponent frame)
    {
        record.framedCargos = [];
        record.framedCargosFixated = frame.CargosFixated;
        foreach (KrCargoObject? piece in frame.CargoObjects)
        {
            if (!piece) continue;
            // One and the same record goes into the piece's cargoRef and the frame's list. The
            // outermost record is only returned; its own cargoRef keeps the old one.
            piece.cargoRef.data = piece.GeneratePersistenceData(record.isInstantiated);
            record.framedCargos.Add(piece.cargoRef.data);
        }
    }
}
