using Kr.Mission;

namespace Kr;

// Pieces that have left the world are put back to where they are of use.
public partial class KrCargoManager
{
    /// <summary>Seconds until a piece is tried again for which there was no place at all: looking for one costs much.</summary>
    private const double RescuePause = 1;

    /// <summary>The part of the map whose homebase takes what has no other place.</summary>
    private static KrEVOStage RescueStage
    {
        get
        {
            if (KrMissionManager.IsMissionActive) return KrMissionHelper.GetEvoStage(KrMissionManager.CurrentMission!);
            return KrLocationManager.Instance ? KrLocationManager.Instance.GetCurrentStage() : KrEVOStage.None;
        }
    }

    private static void BringBack(CargoRef piece)
    {
        if (Clock.Now < piece.NextRescue || !KrLocationManager.Instance) return;
        if (PutBackForMission(piece) || piece.ResetToCurrentLocation() || PutOnJumpPoint(piece)) return;
        if (!piece.ResetToHomebaseMerchant(RescueStage)) piece.NextRescue = Clock.Now + RescuePause;
    }

    /// <summary>The mission's own place for the piece, or any free one on its site.</summary>
    private static bool PutBackForMission(CargoRef piece)
    {
        if (!KrMissionManager.IsMissionActive) return false;
        KrMission mission = KrMissionManager.CurrentMission!;
        return PutBackByMissionStep(piece, mission) || piece.data.isMissionObject && piece.ResetToLocation(mission.location);
    }

    private static bool PutBackByMissionStep(CargoRef piece, KrMission mission)
    {
        KrCargoPersistence record = piece.data;
        if (record.missionStructureUID.Length == 0) return false;
        if (mission.GetStructureObjectByID(record.missionStructureUID, searchActions: true) is not KrActionLoadObject step) return false;
        int index = step.guids.IndexOf(record.cargoUID);
        if (index < 0) return false;
        Vector3 place = step.positions[index];
        Quaternion rotation = step.rotations[index];
        if (!step.useWorldPosition)
        {
            place = step.Transform.ToWorldPoint(place);
            rotation = step.Transform.Rotation * rotation;
        }
        if (!Instance.IsPointFree(record.cargoID, place, rotation)) return false;
        piece.SetPosition(place, rotation, SetObjectParams.None);
        return true;
    }

    private static bool PutOnJumpPoint(CargoRef piece)
    {
        KrPoint free = KrLocationManager.Instance.GetFreeGlobalJumpPoint(piece.data.cargoID, piece.Position);
        if (free.position == Vector3.Zero) return false;
        piece.SetPosition(free, SetObjectParams.None);
        return true;
    }
}
