using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The cargo on a hook.</summary>
public sealed class KrHookComponentPersistence : KrAttachedCargoPersistence
{
    /// <summary>The concrete that a hooked bucket holds.</summary>
    public float currentFillState;

    /// <summary>All that is known of the piece, also what lies in it. Null in old saves.</summary>
    public KrCargoPersistence? cargo;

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

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        if (isConnected) KrCarriedCargo.Write(writer, cargo);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        if (isConnected) cargo = KrCarriedCargo.Read(reader, file);
        return this;
    }

    protected override void WriteContent(BinaryWriter writer) => WriteSingle(writer, currentFillState);

    protected override void ReadContent(BinaryReader reader, KrFile? file)
    {
        if (VersionOf(file) > 1.0f) currentFillState = ReadSingle(reader);
    }
}
