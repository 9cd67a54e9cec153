/*
 * Holds a hooked piece twice: as the flat fields that the base class stores, and as a whole cargo
 * record after them. Take fills both from a piece. ToCargo gives the piece back, built from the
 * flat fields when there is no whole record.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The cargo on a hook.</summary>
public sealed class KrHookComponentPersistence : KrAttachedCargoPersistence
{
    /// <summary>The concrete that a hooked bucket holds.</summary>
    public float currentFillState;

    /// <summary>All that is known of the piece, also what lies in it. Null in old saves.</summary>
    public KrCargoPersistence? cargo;

    /// <summary>
    /// Leaves isConnected alone: unless the caller sets it, Fields stops after the flag and nothing
    /// of the piece is saved.
    /// </summary>
    public void Take(KrCargoPersistence piece)
    {
        cargo = piece;
        cargoID = piece.cargoID;
        cargoUID = piece.cargoUID;
        worldPosition = piece.currentPosition;
        worldRotation = piece.currentRotation;
        currentFillState = piece.currentFillState;
        isMissionObject = piece.isMissionObject;
        missionID = piece.missionID;
        missionStructureUID = piece.missionStructureUID;
    }

    public KrCargoPersistence ToCargo()
    {
        KrCargoPersistence piece = cargo ?? new KrCargoPersistence
        {
            cargoID = cargoID,
            cargoUID = cargoUID,
            currentPosition = worldPosition,
            currentRotation = worldRotation,
            currentFillState = currentFillState,
            isMissionObject = isMissionObject,
            missionID = missionID,
            missionStructureUID = missionStructureUID,
        };
        piece.isInstantiated = true;
        return piece;
    }

    protected override void Fields(KrRecordFields fields)
    {
        base.Fields(fields);
        // Must follow base.Fields, which has set isConnected from the file by now when reading.
        if (isConnected) KrCargoPersistence.Fields(fields, ref cargo);
    }

    /// <summary>
    /// Stands between the pose and the mission flag, where the base class calls Content.
    /// </summary>
    protected override void Content(KrRecordFields fields) => fields.After(1.0f).Of(ref currentFillState);
}
