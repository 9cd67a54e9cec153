namespace Kr.Mission;

/// <summary>Base of conditions for which cargo is brought to marked slots.</summary>
public abstract class KrConditionDeliverObjectsBase : KrMissionCondition
{
    public enum ObjectSource { Bought = 1, Loaded = 2 }

    /// <summary>Pieces that hang over one of the slots: each lights only one.</summary>
    public readonly List<KrCargoObject> triggeredCargos = [];

    /// <summary>What stands in the slots that are done.</summary>
    public readonly List<SceneObject> connectedObjects = [];

    /// <summary>The slots that are still open.</summary>
    public readonly List<KrConditionDeliverObjectsTrigger> triggers = [];

    /// <summary>The uids of the pieces that count.</summary>
    public readonly List<string> connectedCargoObjects = [];

    /// <summary>
    /// Takes one piece out of the world: of the mission's own, or of the player's. Rather one that nobody holds. False when there is none.
    /// </summary>
    public bool RemoveCargo(string cargoID, ObjectSource objectSource)
    {
        KrCargoManager cargo = KrCargoManager.Instance;
        List<KrCargoManager.CargoRef> pieces = objectSource == ObjectSource.Loaded
            ? cargo.GetAllMissionCargos(MissionID).FindAll(piece => piece.data.cargoID == cargoID) : cargo.GetCargosById(cargoID,
                excludeMissionObjects: true);
        if ((pieces.FindLast(static piece => piece.IsFree) ?? pieces.FirstOrDefault()) is not { } chosen) return false;
        if (chosen.obj) chosen.obj.ForceDisconnect();
        cargo.DestroyCargoObject(chosen.data.cargoUID);
        return true;
    }
}
